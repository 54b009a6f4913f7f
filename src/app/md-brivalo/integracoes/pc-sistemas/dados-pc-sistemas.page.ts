/*
 * Sets up the order data page with a credit block and a choice of seller. A chosen term goes to
 * escolherPrazoComTipos, as the operation types on offer depend on the term here.
 */
import { Component } from '@angular/core';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import { InformacaoDeCreditoComponent } from './informacao-de-credito.component';

@Component({
  selector: 'app-dados-pc-sistemas',
  imports: [DadosPedidoComponent],
  template: '<dados-pedido [p]="this" />',
})
export class DadosPcSistemasPage extends DadosPedidoBase {
  override readonly blocos = [InformacaoDeCreditoComponent];

  protected override escolheVendedor(): boolean {
    return true;
  }

  protected override escolherPrazo(codigoPrazo: number): Promise<void> {
    return this.escolherPrazoComTipos(codigoPrazo);
  }
}
