/*
 * Works out from the temporary lines of an order what it still needs for its promotions. One query
 * finds the mandatory products that are missing, the other compares the number of different
 * products bought from a supplier with the number that the promotion requires. Both keep to one
 * order and match lines to promotions by company as well, since a promotion id can occur in
 * several companies.
 */
import { Service } from '@angular/core';
import { sql, valor } from '../../public/providers/banco/trecho';
import { repositorioDe } from './generic.repository';
import { type PromocoesDaLinha, promocoesDoItem } from './promocoes-do-item';

/** What an order still lacks of one supplier's products to earn a promotion. */
export interface StatusProdutoMix {
  nomePromocao: string;
  produtoFabricanteNomeStr: string;
  /**
   * Not below 0, even when the order has more products than required.
   */
  faltaMixFabricantePromocao: number;
  statusFabricantePromocaoMix: boolean;
}

@Service()
export class ProdutoMixRepository extends repositorioDe('PRODUTO_MIX') {
  /** Mandatory products of a company's promotion that the order does not take from it yet. */
  findAllProdutoObrigatorioNaPromocao(promocaoId: number, empresaId: number, pedidoTempId: number) {
    // `IN` and `NOT EXISTS` keep a product to one row, however many promotion or order rows it
    // has.
    return this.findGeneric<{ id: number; nome: string }>(
      sql`SELECT prod.id, prod.nome FROM PRODUTO prod
           WHERE prod.id IN (SELECT produtoId FROM promocao_produto
                              WHERE promocaoId = ${valor(promocaoId)} AND empresaId = ${valor(empresaId)}
                                AND itemObrigatorio > 0)
             AND NOT EXISTS (SELECT 1 FROM item_pedido_temp it
                              WHERE it.pedidoTempId = ${valor(pedidoTempId)} AND it.produtoId = prod.id
                                AND it.empresaId = ${valor(empresaId)})`,
    );
  }

  /** One line for each promotion of a company and supplier of the order, those met included. */
  async findAllStausPedidoComProdutoMix(
    pedidoTempId: number,
    integracao: PromocoesDaLinha,
  ): Promise<StatusProdutoMix[]> {
    const promocoes = promocoesDoItem(integracao);
    // The lines with a promotion decide which groups appear, but `comprados` counts the different
    // products of that supplier and company over all lines of the order. `MAX` reduces the rows
    // that the joins repeat to one value for each group.
    const linhas = await this.findGeneric<StatusProdutoMix & { exigidos: number; comprados: number }>(
      `WITH itens AS (SELECT it.produtoId, it.empresaId, it.promocaoId, it.promocaoCmvId, prod.fabricanteId
                        FROM item_pedido_temp it JOIN PRODUTO prod ON prod.id = it.produtoId WHERE it.pedidoTempId = ?)
       SELECT MAX(pro.descricao) AS nomePromocao, MAX(fab.nome) AS produtoFabricanteNomeStr,
              MAX(pp.mixObrigatorioFab) AS exigidos,
              (SELECT COUNT(DISTINCT produtoId) FROM itens
                WHERE fabricanteId = it.fabricanteId AND empresaId = it.empresaId) AS comprados
         FROM itens it
         JOIN fabricante fab ON fab.id = it.fabricanteId
         JOIN promocao_produto pp
           ON pp.produtoId = it.produtoId AND pp.empresaId = it.empresaId AND pp.promocaoId IN (${promocoes})
         JOIN promocao pro ON pro.id = pp.promocaoId AND pro.empresaId = pp.empresaId
        WHERE pp.mixObrigatorioFab > 0
        GROUP BY pp.promocaoId, it.empresaId, it.fabricanteId
        ORDER BY nomePromocao, produtoFabricanteNomeStr`,
      [pedidoTempId],
    );
    // With 3 required and 2 bought, 1 is lacking and the status is true; with 1 and 1 it is 0 and
    // false. The two helper counts are dropped from the result.
    return linhas.map(({ exigidos, comprados, ...linha }) => ({
      ...linha,
      faltaMixFabricantePromocao: Math.max(exigidos - comprados, 0),
      statusFabricantePromocaoMix: exigidos > comprados,
    }));
  }
}
