import { Service } from '@angular/core';
import { condicaoDe } from '../../../../public/providers/banco/condicao';
import { EnumStatusPedido } from '../../../model/pedido.model';
import type { ItemPedidoNegociacaoTempModel } from '../negociacao.model';
import { RepositorioItens, type SomaItens } from '../../../repositories/repositorio-itens';

/** The requests `neg` of an order in one state, but for those that were made for its former client. */
export const DO_CLIENTE_DO_PEDIDO = `pedido_negociacao_temp neg
  JOIN pedido_temp ped ON ped.id = neg.pedidoTempId AND ped.clienteId = neg.clienteId
 WHERE neg.pedidoTempId = ? AND neg.statusPedido = ?`;

@Service()
export class ItemPedidoNegociacaoTempRepository extends RepositorioItens<'item_pedido_negociacao_temp'> {
  constructor() {
    super('item_pedido_negociacao_temp');
  }

  /** The totals of one request of an order. */
  getSomaTotalItensPedidoMultiEmpresa(pedidoTempId: number, pedidoNegociacaoTempId: number): Promise<SomaItens[]> {
    return this.soma([
      condicaoDe('pedidoTempId', pedidoTempId),
      condicaoDe('pedidoNegociacaoTempId', pedidoNegociacaoTempId),
    ]);
  }

  /** The item of the open request; a product may stand in answered ones too. */
  findOneAberto(pedidoTempId: number, produtoId: number): Promise<ItemPedidoNegociacaoTempModel | undefined> {
    return this.findOneWithWhere(
      `produtoId = ? AND pedidoNegociacaoTempId IN (SELECT neg.id FROM ${DO_CLIENTE_DO_PEDIDO})`,
      [produtoId, pedidoTempId, EnumStatusPedido.ABERTO],
    );
  }

  /** In whichever order he has asked for them. */
  async findAllConcedidosAoCliente(
    clienteId: number,
  ): Promise<Pick<ItemPedidoNegociacaoTempModel, 'produtoId' | 'valorLiquidoItem'>[]> {
    if (!(await this.tableExists())) return [];
    return this.findGeneric(
      `SELECT it.produtoId, it.valorLiquidoItem
         FROM item_pedido_negociacao_temp it JOIN pedido_negociacao_temp neg ON neg.id = it.pedidoNegociacaoTempId
        WHERE neg.clienteId = ? AND neg.statusPedido = ?`,
      [clienteId, EnumStatusPedido.ENVIADO],
    );
  }

  /** At what prices the answered requests let the order take the products. */
  findAllConcedidos(
    pedidoTempId: number,
  ): Promise<Pick<ItemPedidoNegociacaoTempModel, 'produtoId' | 'valorLiquidoItem'>[]> {
    return this.findGeneric(
      `SELECT produtoId, valorLiquidoItem FROM item_pedido_negociacao_temp
        WHERE pedidoNegociacaoTempId IN (SELECT neg.id FROM ${DO_CLIENTE_DO_PEDIDO})`,
      [pedidoTempId, EnumStatusPedido.ENVIADO],
    );
  }
}
