/*
 * Shows the negotiation window for bonus items: the class takes its behaviour from the sale window
 * and replaces only the content.
 */
import { Component } from '@angular/core';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { comissao, condicaoQb, quantidadeMinima, valorMinimo } from '../../components/negociacao/fatos-da-tabela';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { CONTEUDO, NegociacaoQuemboProtheusComponent } from './negociacao-quembo-protheus';

@Component({
  selector: 'app-negociacao-bonificacao',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoBonificacaoComponent extends NegociacaoQuemboProtheusComponent {
  /**
   * Built from CONTEUDO and not from the parent's content, so the tools and the last-count block
   * set there for a sale don't carry over.
   */
  override readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO,
    fatosDaEscolhida: [comissao, valorMinimo, condicaoQb, quantidadeMinima],
    compras: 1,
  };
}
