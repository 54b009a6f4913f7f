import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { emLista, fixo, onde, type Opcional, sql, valor } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import { EnumStatusPedido } from '../model/pedido.model';
import { repositorioDe } from './generic.repository';
import { CESTAS_DA_VEZ, LINHA_NA_CESTA } from './por-enviar';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { totaisPorFabricante, type TotalPorFabricante } from './totais-por-fabricante';

type ItemOl = LinhaDe<'item_pedido_temp_ol'>;

/** A line as it is mailed. */
export type ItemOlEmail = Omit<ItemOl, 'id' | 'pedidoTempId' | 'pedidoTempOlId'> & {
  produtoNome: string;
  fabricanteNome: string;
  codigoBarra: string;
};

/** A line as it is exported: `id` and `descricao` of the product, `nome` of the supplier. */
export type ItemOlExportado = Omit<ItemOl, 'pedidoTempId' | 'pedidoTempOlId' | 'produtoId' | 'tabelaPrecoId'> & {
  descricao: string;
  nome: string;
  fabricanteId: number;
  codigoBarra: string;
  principioAtivo: string;
  valorProdutoRessarcimento: number;
};

const comProduto = (itens: string) => sql`${fixo(itens)} ol
         JOIN PRODUTO prod ON prod.id = ol.produtoId
         JOIN fabricante fab ON fab.id = prod.fabricanteId`;

const TOTAL = 'item.quantidadeComprada * (item.valorLiquidoItem + item.valorSt)';
/** What the baskets of each order come to, those that are still here and those that have left. */
export const VALOR_DAS_CESTAS = `SELECT cesta.pedidoTempId, SUM(CASE WHEN ${LINHA_NA_CESTA} THEN ${TOTAL} END) AS porEnviar,
                         SUM(CASE WHEN ${LINHA_NA_CESTA} THEN NULL ELSE ${TOTAL} END) AS enviado
                    FROM pedido_temp_ol cesta JOIN item_pedido_temp_ol item ON item.pedidoTempOlId = cesta.id
                   GROUP BY cesta.pedidoTempId`;

const DA_VEZ = `(SELECT * FROM item_pedido_temp_ol WHERE pedidoTempOlId IN (${CESTAS_DA_VEZ}))`;

/** The basket that a logistics operator delivers. */
@Service()
export class ItemPedidoTempOlRepository extends repositorioDe('item_pedido_temp_ol') {
  async marcaExportados(cestasIds: readonly number[]): Promise<void> {
    const dasCestas = emLista('pedidoTempOlId', cestasIds);
    await this.sqliteProvider.executeSql(sql`UPDATE ${this.tabela} SET exportado = 1 WHERE ${dasCestas}`);
  }

  /** Out of these baskets. A file that has taken one of them names the product: the basket has to leave in a new one. */
  async excluiProduto(produtoId: number, cestasIds: readonly number[]): Promise<void> {
    const dasCestas = emLista('pedidoTempOlId', cestasIds);
    const doProduto = sql`${dasCestas} AND produtoId = ${valor(produtoId)}`;
    await this.sqliteProvider.executeBatch([
      sql`UPDATE ${this.tabela} SET exportado = NULL
           WHERE pedidoTempOlId IN (SELECT pedidoTempOlId FROM ${this.tabela} WHERE ${doProduto})`,
      sql`DELETE FROM ${this.tabela} WHERE ${doProduto}`,
    ]);
  }

  /** The line of a product in a basket that was not sent. */
  async findAberta({
    pedidoTempId,
    produtoId,
  }: Pick<ItemOl, 'pedidoTempId' | 'produtoId'>): Promise<ItemOl | undefined> {
    const [linha] = await this.findGeneric<ItemOl>(
      sql`SELECT item.* FROM item_pedido_temp_ol item JOIN pedido_temp_ol cesta ON cesta.id = item.pedidoTempOlId
           WHERE item.pedidoTempId = ${valor(pedidoTempId)} AND item.produtoId = ${valor(produtoId)}
             AND cesta.statusPedido <> ${valor(EnumStatusPedido.ENVIADO)}`,
    );
    return linha as ItemOl | undefined;
  }

  /** Of the lines of an order that have not left the device yet. */
  async valorPorEnviar(pedidoTempId: number): Promise<number> {
    const [{ total }] = await this.findGeneric<{ total: number }>(
      `SELECT COALESCE(SUM(porEnviar), 0) AS total FROM (${VALOR_DAS_CESTAS}) WHERE pedidoTempId = ?`,
      [pedidoTempId],
    );
    return total;
  }

  /** In the order in which the seller added them; `id` and `nome` are those of the product. */
  findAllPorPedidoTemp(pedidoTempId: number) {
    // LEFT: a line must not vanish from the basket when its product is gone from the last download.
    return this.findGeneric<ItemOl & { nome: string | null }>(
      `SELECT ol.produtoId AS id, prod.nome, ol.pedidoTempId, ol.pedidoTempOlId, ol.produtoId, ol.quantidadeComprada,
              ol.valor, ol.percDescontoAplicado, ol.valorLiquidoItem, ol.valorSt, ol.tabelaPrecoId, ol.tabelaPrecoDescricao, ol.exportado
         FROM item_pedido_temp_ol ol LEFT JOIN PRODUTO prod ON prod.id = ol.produtoId
        WHERE ol.pedidoTempId = ? ORDER BY ol.id`,
      [pedidoTempId],
    );
  }

  /** What was sent before doesn't count for the next basket. */
  findTotaisPorFabricante(pedidoId: number) {
    return this.findGeneric<TotalPorFabricante>(
      totaisPorFabricante(DA_VEZ, 'COND_OL', 'pol.id = it.tabelaPrecoId', 'it.quantidadeComprada'),
      [pedidoId],
    );
  }

  /** The lines of one basket as they are sent, also those whose product is gone from the last download. */
  findAllDaCesta(pedidoTempOlId: number): Promise<ItemOlEmail[]> {
    return this.findGeneric(
      `SELECT ol.quantidadeComprada, ol.produtoId, COALESCE(prod.nome, '') AS produtoNome, ol.valor,
              ol.percDescontoAplicado, ol.valorLiquidoItem, ol.valorSt, COALESCE(fab.nome, '') AS fabricanteNome,
              ol.tabelaPrecoId, ol.tabelaPrecoDescricao, COALESCE(prod.codigoBarra, '') AS codigoBarra
         FROM item_pedido_temp_ol ol
         LEFT JOIN PRODUTO prod ON prod.id = ol.produtoId
         LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId
        WHERE ol.pedidoTempOlId = ? ORDER BY ol.id`,
      [pedidoTempOlId],
    );
  }

  getAllPedidoTempOlFornecedor(pedidoTempId: number, fabricanteIds: readonly number[]) {
    const filtro = [condicaoDe('ol.pedidoTempId', pedidoTempId), emLista('fab.id', fabricanteIds)];
    return this.itensParaExportar(filtro, DA_VEZ);
  }

  private itensParaExportar(filtro: readonly Opcional[], itens: string = this.tableName) {
    return this.findGeneric<ItemOlExportado>(
      sql`SELECT prod.id, ol.quantidadeComprada, prod.nome AS descricao, fab.nome, prod.codigoBarra, prod.principioAtivo,
                 ol.tabelaPrecoDescricao, ol.percDescontoAplicado, ol.valor, ol.valorLiquidoItem, ol.valorSt,
                 0 AS valorProdutoRessarcimento, fab.id AS fabricanteId
            FROM ${comProduto(itens)}${onde(filtro)}`,
    );
  }

  // For integrations: the app itself calls none of these

  /** The supplier's id tells apart those that share a name. */
  findAllItensEmail(pedidoId: number, nomeFornecedor: string, fabricanteId?: number) {
    const doFornecedor = onde([
      condicaoDe('ol.pedidoTempId', pedidoId),
      condicaoDe('fab.nome', nomeFornecedor),
      fabricanteId !== undefined && condicaoDe('fab.id', fabricanteId),
    ]);
    return this.findGeneric<ItemOlEmail>(
      sql`SELECT ol.quantidadeComprada, ol.produtoId, prod.nome AS produtoNome, ol.valor, ol.percDescontoAplicado,
                 ol.valorLiquidoItem, ol.valorSt, fab.nome AS fabricanteNome, ol.tabelaPrecoId, ol.tabelaPrecoDescricao,
                 prod.codigoBarra
            FROM ${comProduto(this.tableName)}${doFornecedor}
           ORDER BY fab.nome, ${fixo(semAcento('prod.nome'))}, ol.tabelaPrecoId`,
    );
  }

  getAllPedidoTempOl(pedidoTempId: number) {
    return this.itensParaExportar([condicaoDe('ol.pedidoTempId', pedidoTempId)]);
  }
}
