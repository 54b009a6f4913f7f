import { Component } from '@angular/core';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import {
  comissao,
  condicaoQb,
  gordura,
  minimaMaxima,
  precoDaTabela,
  quantidadeMinima,
} from '../../components/negociacao/fatos-da-tabela';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';

@Component({
  selector: 'app-negociacao-pc-sistemas',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export class NegociacaoPcSistemasComponent extends NegociacaoBase {
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_PADRAO,
    fatosDaTabela: [comissao, minimaMaxima, quantidadeMinima, condicaoQb],
    fatosDaEscolhida: [precoDaTabela, gordura, condicaoQb, comissao, minimaMaxima, quantidadeMinima],
  };
}

export default NegociacaoPcSistemasComponent;
