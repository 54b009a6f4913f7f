/*
 * Binds the shared line queries of RepositorioItens to item_pedido_negociacao_temp and adds a sum
 * for a single request.
 */
import { Service } from '@angular/core';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { RepositorioItens, type SomaItens } from './repositorio-itens';

@Service()
export class ItemPedidoNegociacaoTempRepository extends RepositorioItens<'item_pedido_negociacao_temp'> {
  constructor() {
    super('item_pedido_negociacao_temp');
  }

  /** The totals of one request of an order. */
  getSomaTotalItensPedidoMultiEmpresa(pedidoTempId: number, pedidoNegociacaoTempId: number): Promise<SomaItens[]> {
    // The order alone would also take in the lines of its other requests.
    return this.soma([
      condicaoDe('pedidoTempId', pedidoTempId),
      condicaoDe('pedidoNegociacaoTempId', pedidoNegociacaoTempId),
    ]);
  }
}
