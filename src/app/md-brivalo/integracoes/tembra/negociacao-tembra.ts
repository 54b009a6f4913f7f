/*
 * Builds Tembra's negotiation window from Vorlan's content, but with the default tools and the
 * plain item cells. Whatever else changes in Vorlan's content changes here too.
 */
import { Component } from '@angular/core';
import { CELULAS_DO_ITEM } from '../../components/negociacao/celulas';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { CONTEUDO_VORLAN } from '../vorlan/negociacao-vorlan';

@Component({
  selector: 'app-negociacao-tembra',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoTembraComponent extends NegociacaoBase {
  /**
   * The spread has to stay first, so that the two entries after it win.
   */
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_VORLAN,
    ferramentas: CONTEUDO_PADRAO.ferramentas,
    celulas: CELULAS_DO_ITEM,
  };
}
