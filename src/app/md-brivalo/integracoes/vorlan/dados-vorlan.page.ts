/*
 * Extends the order's data tab with a button for the best prices and a block with the client's
 * targets. Tembra's wizard uses the same page, so changes show there too.
 */
import { Component } from '@angular/core';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import { MelhoresPrecosBotaoComponent } from './melhores-precos-botao.component';
import { MetasDoClienteComponent } from './metas-do-cliente.component';

@Component({ selector: 'app-dados-vorlan', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosVorlanPage extends DadosPedidoBase {
  override readonly ferramentas = [MelhoresPrecosBotaoComponent];
  override readonly blocos = [MetasDoClienteComponent];
}
