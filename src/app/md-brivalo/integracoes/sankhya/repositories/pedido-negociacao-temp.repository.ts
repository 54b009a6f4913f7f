/*
 * Points the shared header repository at the negotiation requests: the base class gets the table,
 * its order column, the item table and the status condition.
 */
import { Service } from '@angular/core';
import { RepositorioCabecalho } from '../../../repositories/repositorio-cabecalho';

/** Requests to the server for a better price. */
@Service()
export class PedidoNegociacaoTempRepository extends RepositorioCabecalho<'pedido_negociacao_temp'> {
  constructor() {
    super('pedido_negociacao_temp', {
      pedidoId: 'pedidoTempId',
      itens: 'item_pedido_negociacao_temp',
      comStatus: 'ped.statusPedido = ?',
      separaVendedores: true,
    });
  }
}
