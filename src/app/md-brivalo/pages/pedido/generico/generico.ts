import { Component } from '@angular/core';
import { AbaDoPedido } from '../base/aba-do-pedido';
import { AbaDoPedidoComponent } from '../base/aba-do-pedido.component';
import { DetalhePedidoBase } from '../base/detalhe-pedido.base';
import { DetalhePedidoComponent } from '../base/detalhe-pedido.component';
import { rotasDoPedido } from '../base/rotas-do-pedido';
import { PEDIDO_PADRAO } from '../base/variante-pedido';

@Component({
  selector: 'app-detalhe-pedido',
  imports: [DetalhePedidoComponent],
  template: '<detalhe-pedido [p]="this" />',
})
export class DetalhePedidoPage extends DetalhePedidoBase {
  readonly v = PEDIDO_PADRAO;
}

@Component({
  selector: 'app-aba-provisoria',
  imports: [AbaDoPedidoComponent],
  template: '<aba-do-pedido [p]="this" />',
})
export class AbaProvisoriaPage extends AbaDoPedido {}

export default rotasDoPedido({
  host: DetalhePedidoPage,
  dados: AbaProvisoriaPage,
  itens: AbaProvisoriaPage,
  totais: AbaProvisoriaPage,
  check: AbaProvisoriaPage,
});
