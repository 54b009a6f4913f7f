import { Component } from '@angular/core';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';
import { ItensPedidoComponent } from '../../pages/pedido/base/itens-pedido.component';
import { MargemBotaoComponent } from '../../pages/pedido/blocos/margem-botao.component';

@Component({ selector: 'app-itens-vorlan', imports: [ItensPedidoComponent], template: '<itens-pedido [p]="this" />' })
export class ItensVorlanPage extends ItensPedidoBase {
  override readonly ferramentas = [MargemBotaoComponent];
}
