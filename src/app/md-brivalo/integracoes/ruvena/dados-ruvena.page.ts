/*
 * The page for the order's data, built on the shared base and template. It adds a block for the
 * form of payment and keeps the client fixed when the order comes from a visit.
 */
import { Component } from '@angular/core';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import { PortadorDoPedidoComponent } from './portador-do-pedido.component';

@Component({ selector: 'app-dados-ruvena', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosRuvenaPage extends DadosPedidoBase {
  override readonly blocos = [PortadorDoPedidoComponent];

  /** A visit is paid to its own client. */
  protected override async escolherCliente(): Promise<void> {
    // Without an agendaId the usual choice of client goes ahead.
    if (!this.pedidoTemp()?.agendaId) return super.escolherCliente();
    await this.messageService.errorLoading('Você não pode alterar o cliente de um agendamento!');
  }
}
