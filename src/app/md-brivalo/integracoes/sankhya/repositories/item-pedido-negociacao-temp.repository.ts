import { Service } from '@angular/core';
import { condicaoDe } from '../../../../public/providers/banco/condicao';
import { EnumStatusPedido } from '../../../model/pedido.model';
import type { ItemPedidoNegociacaoTempModel } from '../negociacao.model';
import { RepositorioItens, type SomaItens } from '../../../repositories/repositorio-itens';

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
      `produtoId = ? AND pedidoNegociacaoTempId IN
         (SELECT id FROM pedido_negociacao_temp WHERE pedidoTempId = ? AND statusPedido = ?)`,
      [produtoId, pedidoTempId, EnumStatusPedido.ABERTO],
    );
  }

  /** At what prices the answered requests let the order take the products. */
  findAllConcedidos(
    pedidoTempId: number,
  ): Promise<Pick<ItemPedidoNegociacaoTempModel, 'produtoId' | 'valorLiquidoItem'>[]> {
    return this.findGeneric(
      `SELECT it.produtoId, it.valorLiquidoItem
         FROM item_pedido_negociacao_temp it JOIN pedido_negociacao_temp neg ON neg.id = it.pedidoNegociacaoTempId
        WHERE neg.pedidoTempId = ? AND neg.statusPedido = ?`,
      [pedidoTempId, EnumStatusPedido.ENVIADO],
    );
  }
}
