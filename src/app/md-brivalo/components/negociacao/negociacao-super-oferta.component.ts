/*
 * Shows the shared negotiation window with the default content, but without entry fields and with
 * cells of its own. The component passes itself as p, so the window works on the state inherited
 * from NegociacaoBase.
 */
import { Component } from '@angular/core';
import { CELULAS_DA_COMISSAO, CELULAS_DO_ITEM } from './celulas';
import { CONTEUDO_PADRAO } from './conteudo-padrao';
import type { ConteudoDaJanela } from './conteudo-da-janela';
import { JanelaNegociacaoComponent } from './janela-negociacao.component';
import { NegociacaoBase } from './negociacao-base';

/**
 * Leaves out the first cell by its position, so the order of CELULAS_DO_ITEM matters here.
 */
const [, ...semVerbaDisponivel] = CELULAS_DO_ITEM;

/** The same in every ERP. */
@Component({
  selector: 'app-negociacao-super-oferta',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export default class NegociacaoSuperOfertaComponent extends NegociacaoBase {
  readonly conteudo: ConteudoDaJanela = {
    ...CONTEUDO_PADRAO,
    campos: [],
    celulas: [...semVerbaDisponivel, ...CELULAS_DA_COMISSAO],
  };
}
