import { Service } from '@angular/core';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { fixo, onde, sql, valor } from '../../public/providers/banco/trecho';
import { soma } from '../../public/util/soma';
import type { ItemPedidoTempModel, PedidoTempModel } from '../model/pedido.model';
import type { LocalDeEstoque, TabelaPrecoProdutoModel } from '../model/produto.model';
import { colunaUnidades } from '../regras/unidades';
import { promocaoCmvDoItem, type PromocoesDaLinha } from './promocoes-do-item';
import { RepositorioItens, type SomaItens, type TotalPedido } from './repositorio-itens';

/** A line with the columns of its price, null when the price is gone from the last download. */
export type LinhaDoPedido = ItemPedidoTempModel & { unidades: number } & {
  [coluna in 'precoCusto' | 'cmv']: TabelaPrecoProdutoModel[coluna] | null;
};

export const UNIDADES_PARA_DESCONTO = 50;

/** The lines of the orders. The account's rules of volume, free zone and weight hold for them. */
@Service()
export class ItemPedidoTempRepository extends RepositorioItens<'item_pedido_temp'> {
  constructor() {
    super('item_pedido_temp');
  }

  override getTotalPedido(pedidoTempId: number, multiEmpresa = false): Promise<TotalPedido[]> {
    const { utilizaRegraZonaFranca, calculaStIpiPesoProduto } = this.validaFlagsUtil;
    let colunas = '';
    if (utilizaRegraZonaFranca) colunas += ', SUM(despAcessoriasItem) AS somaDespAcessoriasItem';
    if (calculaStIpiPesoProduto) {
      // Under this rule the two columns hold the unit's IPI and weight.
      colunas += `, SUM(${this.unidades} * it.valorRepasse) AS ipiTotal,
                    SUM(${this.unidades} * it.despAcessoriasItem) AS pesoTotal`;
    }
    return this.totais(pedidoTempId, multiEmpresa, colunas);
  }

  /** The totals of a company part. */
  getSomaTotalItensPedidoMultiEmpresa(pedidoTempMultiempresaId: number): Promise<SomaItens[]> {
    return this.soma(
      [condicaoDe('pedidoTempMultiempresaId', pedidoTempMultiempresaId)],
      this.validaFlagsUtil.utilizaRegraZonaFranca ? ', SUM(despAcessoriasItem) AS despAcessoriasItem' : '',
    );
  }

  /** Cut to whole days. */
  override async findPrazoMedioPedidoSAP(
    pedidoTempId: number,
    integracao: PromocoesDaLinha,
  ): Promise<{ prazoMedio: number | null }[]> {
    const promocaoCmv = promocaoCmvDoItem(integracao);
    const [{ prazoMedio }] = await this.prazoMedio(
      pedidoTempId,
      promocaoCmv,
      `EXISTS (SELECT 1 FROM promocao promo
                WHERE promo.id = ${promocaoCmv} AND promo.empresaId = it.empresaId AND promo.ignorarLimitePrazo = 'S')`,
    );
    // A term of 30 may come out as 29.9999999996.
    return [{ prazoMedio: prazoMedio === null ? null : Math.trunc(prazoMedio + 1e-9) }];
  }

  /** In some accounts an order has discounts only once it holds enough units of certain products. */
  async descontoTotvsRmHabilitado(pedidoTemp: { id: number }): Promise<boolean> {
    if (!this.validaFlagsUtil.usaPedidoTotvsRm) return true;
    return soma(await this.queAbremDescontos(pedidoTemp.id), ({ unidades }) => unidades) >= UNIDADES_PARA_DESCONTO;
  }

  /** The lines of these products, with what counts of each. */
  queAbremDescontos(pedidoTempId: number): Promise<{ produtoId: number; kitId: number | null; unidades: number }[]> {
    return this.findGeneric(
      `SELECT it.produtoId, it.kitId, ${this.unidades} AS unidades
         FROM item_pedido_temp it
         JOIN pedido_temp ped ON ped.id = it.pedidoTempId
         JOIN PRODUTO_DESCONTO pd
           ON pd.produtoId = it.produtoId AND pd.tabelaPrecoId = it.tabelaPrecoId AND pd.empresaId = ped.empresaId
        WHERE it.pedidoTempId = ?`,
      [pedidoTempId],
    );
  }

  /** The lines with the cost and the base CMV of their prices. */
  findAllComCusto(pedidoTempId: number): Promise<LinhaDoPedido[]> {
    return this.findGeneric(
      `SELECT it.*, ${this.unidades} AS unidades, tpp.precoCusto, tpp.cmv
         FROM item_pedido_temp it
         LEFT JOIN TABELA_PRECO_PRODUTO tpp
                ON tpp.id = (SELECT MIN(id) FROM TABELA_PRECO_PRODUTO
                              WHERE produtoId = it.produtoId AND tabelaPrecoId = it.tabelaPrecoId
                                AND empresaId = it.empresaId)
        WHERE it.pedidoTempId = ? ORDER BY it.id`,
      [pedidoTempId],
    );
  }

  /** The order's line of a product that no kit has brought in. */
  async findOneForaDeKit(produtoId: number, pedidoTempId: number): Promise<ItemPedidoTempModel | undefined> {
    return (await this.findAllDaChave('produtoId', produtoId, { pedidoTempId })).find(({ kitId }) => !kitId);
  }

  /** Stock units of a product that other orders hold until the ERP has answered them, place by place. */
  getQuantidadeRetencaoEstoque(
    produtoId: number,
    pedido: Pick<PedidoTempModel, 'id' | 'empresaId'>,
  ): Promise<LocalDeEstoque[]> {
    const { negociaEstoqueDistinto } = this.validaFlagsUtil;
    const deOutros = onde([
      sql`it.produtoId = ${valor(produtoId)} AND ped.id <> ${valor(pedido.id)} AND ped.retornoPedidoId IS NULL
          AND ped.statusPedido IS NOT NULL`,
      negociaEstoqueDistinto && condicaoDe('ped.empresaId', pedido.empresaId),
    ]);
    return this.findGeneric(
      sql`SELECT COALESCE(it.codLocal, '') AS codLocal,
                 SUM(${fixo(colunaUnidades({ usaRegraVolumeSankhya: true }))}) AS unidades
            FROM item_pedido_temp it JOIN pedido_temp ped ON ped.id = it.pedidoTempId${deOutros}
           GROUP BY COALESCE(it.codLocal, '')`,
    );
  }
}
