/*
 * Starts an order in three steps: asks whether one may begin, lets the seller choose a client,
 * then opens it; a missing answer ends it quietly.
 */
import { inject, Service } from '@angular/core';
import { AbrePedido } from '../pedido/abre-pedido';
import { EscolheClientes } from './escolhe-clientes';

/** An order that begins with the choice of its client. */
@Service()
export class NovoPedido {
  private readonly abrePedido = inject(AbrePedido);
  private readonly escolheClientes = inject(EscolheClientes);

  async comCliente(): Promise<void> {
    if (!(await this.abrePedido.podeComecar())) return;
    const cliente = await this.escolheClientes.um();
    if (cliente) await this.abrePedido.novoPedido(cliente);
  }
}
