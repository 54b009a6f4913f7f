/*
 * Shows one negotiation window that reads its state and sends its input through this page, which
 * adds the standard content to the inherited negotiation.
 */
import { Component } from '@angular/core';
import { CONTEUDO_PADRAO } from './conteudo-padrao';
import { JanelaNegociacaoComponent } from './janela-negociacao.component';
import { NegociacaoBase } from './negociacao-base';

@Component({
  selector: 'app-detalhe-produto',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export class DetalheProdutoPage extends NegociacaoBase {
  readonly conteudo = CONTEUDO_PADRAO;
}
