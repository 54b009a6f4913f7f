/*
 * Puts together Tembra's order wizard from Vorlan's data page and an items page of its own, which
 * has the kits segment but not Vorlan's margin button.
 */
import { Component } from '@angular/core';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';
import { ItensPedidoComponent } from '../../pages/pedido/base/itens-pedido.component';
import { segmentoDosKits } from '../vorlan/kits-das-empresas.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { DadosVorlanPage } from '../vorlan/dados-vorlan.page';

@Component({ selector: 'app-itens-tembra', imports: [ItensPedidoComponent], template: '<itens-pedido [p]="this" />' })
export class ItensTembraPage extends ItensPedidoBase {
  /**
   * Undefined when the account has no kits.
   */
  override readonly segmentoProprio = segmentoDosKits(this.flags);
}

export default rotasDoPedido({ dados: DadosVorlanPage, itens: ItensTembraPage });
