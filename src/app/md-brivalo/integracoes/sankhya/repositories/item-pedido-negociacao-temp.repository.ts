import { Service } from '@angular/core';
import { condicaoDe } from '../../../../public/providers/banco/condicao';
import { sql, type Trecho, valor } from '../../../../public/providers/banco/trecho';
import { EnumStatusPedido } from '../../../model/pedido.model';
import type { ItemPedidoNegociacaoTempModel, PedidoNegociacaoTempModel } from '../negociacao.model';
import { RepositorioItens, type SomaItens } from '../../../repositories/repositorio-itens';

/** With what became of its request. */
export type ItemPedido = Pick<
  ItemPedidoNegociacaoTempModel,
  'produtoId' | 'produtoNomeStr' | 'quantidadeComprada' | 'fatorConversao' | 'valorLiquidoItem'
> &
  Pick<PedidoNegociacaoTempModel, 'statusPedido' | 'dataEnvioPedido' | 'mensagemDeErro'>;

/** The ids of an order's requests in one state, but for those that were made for its former client. */
export function negociacoesDoPedido(pedidoTempId: number, statusPedido: number): Trecho {
  return sql`SELECT neg.id
               FROM pedido_negociacao_temp neg
               JOIN pedido_temp ped ON ped.id = neg.pedidoTempId AND ped.clienteId = neg.clienteId
              WHERE neg.pedidoTempId = ${valor(pedidoTempId)} AND neg.statusPedido = ${valor(statusPedido)}`;
}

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
    const abertas = negociacoesDoPedido(pedidoTempId, EnumStatusPedido.ABERTO);
    return this.findOneWithWhere(sql`produtoId = ${valor(produtoId)} AND pedidoNegociacaoTempId IN (${abertas})`);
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
      sql`SELECT produtoId, valorLiquidoItem FROM item_pedido_negociacao_temp
           WHERE pedidoNegociacaoTempId IN (${negociacoesDoPedido(pedidoTempId, EnumStatusPedido.ENVIADO)})`,
    );
  }

  /** What the order asks or has asked for its client, the newest last. */
  findAllPedidosParaOCliente(pedidoTempId: number): Promise<ItemPedido[]> {
    return this.findGeneric(
      sql`SELECT it.produtoId, it.produtoNomeStr, it.quantidadeComprada, it.fatorConversao, it.valorLiquidoItem,
                 neg.statusPedido, neg.dataEnvioPedido, neg.mensagemDeErro
            FROM item_pedido_negociacao_temp it
            JOIN pedido_negociacao_temp neg ON neg.id = it.pedidoNegociacaoTempId
            JOIN pedido_temp ped ON ped.id = neg.pedidoTempId AND ped.clienteId = neg.clienteId
           WHERE neg.pedidoTempId = ${valor(pedidoTempId)}
           ORDER BY neg.id`,
    );
  }
}
