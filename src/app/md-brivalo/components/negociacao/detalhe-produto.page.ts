import { Component } from '@angular/core';
import { JanelaNegociacaoComponent } from './janela-negociacao.component';
import { NegociacaoBase } from './negociacao-base';
import { NEGOCIACAO_PADRAO } from './variante-negociacao';

/** The negotiation window of the accounts whose integration has none of its own. */
@Component({
  selector: 'app-detalhe-produto',
  imports: [JanelaNegociacaoComponent],
  template: '<janela-negociacao [p]="this" />',
})
export class DetalheProdutoPage extends NegociacaoBase {
  override readonly v = { ...NEGOCIACAO_PADRAO, cmvDoPedidoSemQuantidade: true };
}
