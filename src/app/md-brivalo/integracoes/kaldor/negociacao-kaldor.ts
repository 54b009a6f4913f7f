/*
 * Gives the Kaldor negotiation its own window content and leaves the rest to the base class and
 * the shared window, which receives this component as `p`.
 */
import { Component } from '@angular/core';
import { CELULAS_DO_ITEM } from '../../components/negociacao/celulas';
import type { ConteudoDaJanela } from '../../components/negociacao/conteudo-da-janela';
import { CONTEUDO_PADRAO } from '../../components/negociacao/conteudo-padrao';
import { JanelaNegociacaoComponent } from '../../components/negociacao/janela-negociacao.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';

@Component({
  selector: 'app-negociacao-kaldor',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoKaldorComponent extends NegociacaoBase {
  /**
   * The spread comes first, so that the empty `campos` and the item cells replace the standard
   * ones.
   */
  readonly conteudo: ConteudoDaJanela = { ...CONTEUDO_PADRAO, campos: [], celulas: CELULAS_DO_ITEM };
}
