/*
 * Reads and replaces the products that an order takes from its combos. Reading puts product and
 * manufacturer beside each stored line, while writing swaps the lines of a single combo in one
 * batch and leaves the order's other combos alone.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { sql, valor } from '../../public/providers/banco/trecho';
import { repositorioDe } from './generic.repository';
import type { LinhaDe } from '../model/linha';
import type { ProdutoModel } from '../model/produto.model';

export type ProdutoDoCombo = ProdutoModel & {
  nomeFabricante: string | null;
  codigoCombo: string;
  quantidadeComprada: number;
  /** Always 0. */
  valorLiquidoItem: number;
};

@Service()
export class ItensComboPedidoTempRepository extends repositorioDe('ITENS_COMBO_PEDIDO_TEMP') {
  /** The products that the order takes from its combos; `id` is that of the product. */
  findAllWithWhereProdutosCombo(pedidoTempId: number) {
    // A product taken from two combos gives two rows with the same `id`, told apart by
    // `codigoCombo`. One without a manufacturer stays, with `nomeFabricante` null.
    return this.findGeneric<ProdutoDoCombo>(
      `SELECT prod.*, fab.nome AS nomeFabricante, itens.codigoCombo, itens.quantidadeComprada, 0 AS valorLiquidoItem
         FROM ITENS_COMBO_PEDIDO_TEMP itens
         JOIN PRODUTO prod ON prod.id = itens.produtoId
         LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId
        WHERE itens.pedidoTempId = ? ORDER BY ${semAcento('prod.nome')}, itens.id`,
      [pedidoTempId],
    );
  }

  /** The order takes these products from the combo and no others. */
  async substitui(
    { pedidoTempId, codigoCombo }: Pick<LinhaDe<'COMBO_PEDIDO_TEMP'>, 'pedidoTempId' | 'codigoCombo'>,
    produtos: readonly { id: number; quantidadeComprada: number | null }[],
  ): Promise<void> {
    // The DELETE must come first, or it would remove the new rows as well. Quantities 3, 0 and
    // null leave one row, and an empty list just clears the combo.
    await this.sqliteProvider.executeBatch([
      sql`DELETE FROM ITENS_COMBO_PEDIDO_TEMP
           WHERE pedidoTempId = ${valor(pedidoTempId)} AND codigoCombo = ${valor(codigoCombo)}`,
      ...produtos.flatMap(({ id: produtoId, quantidadeComprada }) =>
        quantidadeComprada ? this.sqlInsert({ pedidoTempId, codigoCombo, produtoId, quantidadeComprada }) : [],
      ),
    ]);
  }
}
