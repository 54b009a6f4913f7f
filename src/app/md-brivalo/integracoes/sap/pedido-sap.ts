/*
 * Adds the choice of a promotion to the order's data tab and builds the wizard's routes with that
 * page. No other tab is handed over, so rotasDoPedido decides on those.
 */
import { Component } from '@angular/core';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import { PromocaoDoPedidoComponent } from '../../pages/pedido/blocos/promocao-do-pedido.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';

@Component({ selector: 'app-dados-sap', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosSapPage extends DadosPedidoBase {
  override readonly blocos = [PromocaoDoPedidoComponent];
}

export default rotasDoPedido({ dados: DadosSapPage });
