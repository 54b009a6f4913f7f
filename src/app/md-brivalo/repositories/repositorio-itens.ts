import { inject } from '@angular/core';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { fixo, onde, sql, type Trecho } from '../../public/providers/banco/trecho';
import { GenericRepository } from './generic.repository';
import { condicaoDe } from '../../public/providers/banco/condicao';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { COLUNAS_DA_LISTAGEM } from '../model/produto-listagem.dto';
import type { ProdutoModel } from '../model/produto.model';
import { colunaUnidades } from '../regras/unidades';
import type { TabelaDePrecos, TabelaDePrecosDoProduto } from './repositorio-tabela-preco';
import { type Agrupamento, resumoDeItens, type ResumoItens } from './resumo-de-itens';
import type { PromocoesDaLinha } from './promocoes-do-item';

export type TabelaDeItens =
  | 'item_pedido_temp'
  | 'item_pedido_negociacao_temp'
  | 'item_pedido_super_oferta_temp'
  | 'ITEM_PEDIDO_BONIFICACAO_TEMP'
  | 'item_troca_pedido_temp';

/** A line as the lists show it; `id` is that of the product. */
export type ItemDaLista = Omit<ItemPedidoTempModel, 'id'> &
  Pick<ProdutoModel, (typeof COLUNAS_DA_LISTAGEM)[number]> & {
    itemPedidoTempId: number;
    nomeFabricante: string | null;
    descricaoTabelaPreco: string;
    /** 1 for a product that the last download did not bring any more. */
    foraDeVenda: number;
  };

/** Sums over lines, null when there are none. The commission is that of whole lines, the other values are per unit. */
export interface TotalPedido {
  totalBruto: number | null;
  valorLiquido: number | null;
  valorST: number | null;
  valorProdutoRessarcimento: number | null;
  totalComissao: number | null;
  totalFinanceiro: number | null;
  empresaId: number | null;
  /** Only with the flag `utilizaRegraZonaFranca`. */
  somaDespAcessoriasItem?: number | null;
  /** Only with the flag `calculaStIpiPesoProduto`. */
  ipiTotal?: number | null;
  pesoTotal?: number | null;
}

export interface SomaItens {
  quantidadeItens: number;
  /** Net value with ST. */
  totalPedido: number | null;
  stTotal: number | null;
  totalVerbaGerada: number | null;
  totalVerbaConsumida: number | null;
  /** Only with the flag `utilizaRegraZonaFranca`. */
  despAcessoriasItem?: number | null;
}

const COLUNAS = [
  ...Object.keys(VENDAS_MANTIDAS.item_pedido_temp).flatMap((coluna) => (coluna === 'id' ? [] : `it.${coluna}`)),
  ...COLUNAS_DA_LISTAGEM.flatMap((coluna) => (coluna === 'id' || coluna === 'nome' ? [] : `prod.${coluna}`)),
].join(', ');

/** What the lines of the orders and of their sub-orders have in common. In all of them `pedidoTempId` is the order. */
export class RepositorioItens<T extends TabelaDeItens> extends GenericRepository<T> {
  protected readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  constructor(
    tabela: T,
    private readonly tabelas: TabelaDePrecos = 'TABELA_PRECO',
    private readonly precos: TabelaDePrecosDoProduto = 'TABELA_PRECO_PRODUTO',
  ) {
    super(tabela);
  }

  /** The lines of an order, in the order in which they were added. */
  findAllItemPedidoTemp(pedidoTempId: number): Promise<ItemDaLista[]> {
    // LEFT: a line must not vanish from the order when its product is gone from the last download.
    return this.findGeneric(
      `SELECT it.produtoId AS id, it.id AS itemPedidoTempId, COALESCE(NULLIF(prod.nome, ''), it.produtoNomeStr) AS nome,
              fab.nome AS nomeFabricante, it.tabelaPrecoNomeStr AS descricaoTabelaPreco,
              prod.id IS NULL AS foraDeVenda, ${COLUNAS}
         FROM ${this.tableName} it
         LEFT JOIN PRODUTO prod ON prod.id = it.produtoId
         LEFT JOIN fabricante fab ON fab.id = prod.fabricanteId
        WHERE it.pedidoTempId = ? ORDER BY it.id`,
      [pedidoTempId],
    );
  }

  /** One row, or one for each company. */
  getTotalPedido(pedidoTempId: number, multiEmpresa = false): Promise<TotalPedido[]> {
    return this.totais(pedidoTempId, multiEmpresa);
  }

  /** Lines sold by price tables of the company: a row for each table or supplier, or one row for the supplier named. */
  findAllResumoItensPoliticasFornecedor(
    empresaId: number,
    agrupamento: Agrupamento | '',
    pedidoTempId?: number,
    nomeFabricante?: string,
  ): Promise<(ResumoItens & { totalVerbaGeradaConsumida: number | null; valorST: number | null })[]> {
    return this.findGeneric(
      resumoDeItens({
        itens: this.tableName,
        politica: {
          nome: sql`tabPreco.descricao`,
          juncao: sql`JOIN ${fixo(this.tabelas)} tabPreco
                        ON tabPreco.id = it.tabelaPrecoId AND tabPreco.empresaId = it.empresaId`,
        },
        somas:
          fixo(`SUM(${this.unidades}) AS qutPedidos, SUM(${this.unidades} * it.valorLiquidoItem) AS valorTotalItens,
                     SUM(${this.unidades} * it.valorSt) AS valorST,
                     SUM(it.valorVerbaGerado) + SUM(it.valorVerbaConsumido) AS totalVerbaGeradaConsumida`),
        condicoes: [
          condicaoDe('it.empresaId', empresaId),
          pedidoTempId !== undefined && condicaoDe('it.pedidoTempId', pedidoTempId),
        ],
        agrupamento,
        nomeFabricante,
      }),
    );
  }

  /** What the lines of each price table of a company with a minimum order value come to. Bonus units alone buy nothing. */
  getValorMinimoCondicao(pedidoTempId: number): Promise<
    (Pick<ItemPedidoTempModel, 'empresaId' | 'tabelaPrecoId' | 'tabelaPrecoNomeStr'> & {
      valorLiquido: number;
      valorST: number;
      valorMinimoPedido: number;
    })[]
  > {
    return this.findGeneric(
      `SELECT it.empresaId, it.tabelaPrecoId, it.tabelaPrecoNomeStr,
              SUM(${this.unidades} * it.valorLiquidoItem) AS valorLiquido,
              SUM(${this.unidades} * it.valorSt) AS valorST, MAX(t.valorMinimoPedido) AS valorMinimoPedido
         FROM ${this.tableName} it
         JOIN ${this.tabelas} t ON t.id = it.tabelaPrecoId AND t.empresaId = it.empresaId
        WHERE it.pedidoTempId = ? AND it.quantidadeComprada > 0 AND t.valorMinimoPedido > 0
        GROUP BY it.empresaId, it.tabelaPrecoId, it.tabelaPrecoNomeStr`,
      [pedidoTempId],
    );
  }

  /** The average term of the order in days, weighted by value. Null without lines. */
  findPrazoMedioPedidoSAP(
    pedidoTempId: number,
    _integracao?: PromocoesDaLinha,
  ): Promise<{ prazoMedio: number | null }[]> {
    return this.prazoMedio(pedidoTempId);
  }

  /**
   * The term of a line is that of its promotion, else that of its price, else the client's. It never exceeds the
   * client's average term, unless `semLimite` holds for the line.
   */
  protected prazoMedio(
    pedidoTempId: number,
    promocaoCmv = 'it.promocaoCmvId',
    semLimite = '0 = 1',
  ): Promise<{ prazoMedio: number | null }[]> {
    return this.findGeneric(
      `WITH linhas AS (
         SELECT ${this.unidades} * it.valorLiquidoItem AS peso, fin.prazoMedio AS limite,
                CASE WHEN ${semLimite} THEN 1 ELSE 0 END AS semLimite, tpp.quantidadePrazoMaximo AS daTabela,
                (SELECT MAX(pp.prazo) FROM promocao_produto pp
                  WHERE pp.promocaoId = COALESCE(NULLIF(${promocaoCmv}, 0), it.promocaoId)
                    AND pp.produtoId = it.produtoId AND pp.empresaId = it.empresaId) AS daPromocao
           FROM ${this.tableName} it
           JOIN pedido_temp ped ON ped.id = it.pedidoTempId
           JOIN cliente_financeiro fin ON fin.clienteId = ped.clienteId
           JOIN ${this.precos} tpp
             ON tpp.id = (SELECT MIN(id) FROM ${this.precos}
                           WHERE produtoId = it.produtoId AND tabelaPrecoId = it.tabelaPrecoId AND empresaId = it.empresaId)
          WHERE it.pedidoTempId = ?
       ), prazos AS (
         SELECT peso, limite, semLimite,
                CASE WHEN daPromocao > 0 THEN daPromocao WHEN daTabela > 0 THEN daTabela ELSE limite END AS prazo
           FROM linhas
       )
       SELECT SUM(peso * CASE WHEN prazo > limite AND semLimite = 0 THEN limite ELSE prazo END) / NULLIF(SUM(peso), 0)
              AS prazoMedio
         FROM prazos`,
      [pedidoTempId],
    );
  }

  /** `colunas`: further sums. */
  protected totais(pedidoTempId: number, porEmpresa: boolean, colunas = ''): Promise<TotalPedido[]> {
    return this.findGeneric(
      `SELECT SUM(${this.unidades} * it.valor) AS totalBruto,
              SUM(${this.unidades} * it.valorLiquidoItem) AS valorLiquido,
              SUM(${this.unidades} * it.valorSt) AS valorST,
              SUM(${this.unidades} * it.valorProdutoRessarcimento) AS valorProdutoRessarcimento,
              SUM(it.valorComissao) AS totalComissao,
              SUM(${this.unidades} * it.valorLiquidoItem * it.percentualDescontoFinanceiro / 100.0) AS totalFinanceiro,
              MIN(it.empresaId) AS empresaId${colunas}
         FROM ${this.tableName} it WHERE it.pedidoTempId = ?${porEmpresa ? ' GROUP BY it.empresaId' : ''}`,
      [pedidoTempId],
    );
  }

  /** One row over the lines that meet the conditions. */
  protected soma(linhas: readonly Trecho[], colunas = ''): Promise<SomaItens[]> {
    const somas = `COUNT(*) AS quantidadeItens,
                 SUM(${this.unidades} * (it.valorLiquidoItem + COALESCE(it.valorSt, 0))) AS totalPedido,
                 SUM(${this.unidades} * it.valorSt) AS stTotal, SUM(it.valorVerbaGerado) AS totalVerbaGerada,
                 SUM(it.valorVerbaConsumido) AS totalVerbaConsumida${colunas}`;
    return this.findGeneric(sql`SELECT ${fixo(somas)} FROM ${this.tabela} it${onde(linhas)}`);
  }

  /** Of a line `it`: what every sum counts. */
  protected get unidades(): string {
    return colunaUnidades(this.validaFlagsUtil);
  }

  // For integrations: the app itself calls none of these

  getItensResumoTotalMultiEmpresa(
    pedidoTempId: number,
  ): Promise<
    Pick<ItemPedidoTempModel, 'empresaId' | 'quantidadeComprada' | 'valorVerbaGerado' | 'valorVerbaConsumido'>[]
  > {
    return this.findGeneric(
      `SELECT it.empresaId, SUM(${this.unidades}) AS quantidadeComprada, SUM(it.valorVerbaGerado) AS valorVerbaGerado,
              SUM(it.valorVerbaConsumido) AS valorVerbaConsumido
         FROM ${this.tableName} it WHERE it.pedidoTempId = ? GROUP BY it.empresaId ORDER BY it.empresaId`,
      [pedidoTempId],
    );
  }

  /** The price tables of the order's lines. */
  findAllTabPrecoItemPedido(
    pedidoId: number,
  ): Promise<{ empresaId: number; tabelaPrecoId: number; descricao: string }[]> {
    return this.findGeneric(
      `SELECT DISTINCT it.empresaId, it.tabelaPrecoId, t.descricao
         FROM ${this.tableName} it
         JOIN ${this.tabelas} t ON t.id = it.tabelaPrecoId AND t.empresaId = it.empresaId
        WHERE it.pedidoTempId = ?`,
      [pedidoId],
    );
  }

  findAllByFornecedorId(pedidoTempId: number, fornecedorId: number): Promise<{ qutItensFornecedor: number }[]> {
    return this.findGeneric(
      `SELECT COUNT(*) AS qutItensFornecedor
         FROM ${this.tableName} it JOIN PRODUTO prod ON prod.id = it.produtoId
        WHERE it.pedidoTempId = ? AND prod.fabricanteId = ?`,
      [pedidoTempId, fornecedorId],
    );
  }

  /** What decides whether another client may get the lines. */
  findAllItensPedidoTempParaClone(
    pedidoTempId: number,
  ): Promise<
    (Pick<ProdutoModel, 'codigoGrupoProduto' | 'controlado'> & { pedidoTempId: number; produtoId: number })[]
  > {
    return this.findGeneric(
      `SELECT it.pedidoTempId, it.produtoId, prod.codigoGrupoProduto, prod.controlado
         FROM ${this.tableName} it JOIN PRODUTO prod ON prod.id = it.produtoId
        WHERE it.pedidoTempId = ? ORDER BY it.produtoId`,
      [pedidoTempId],
    );
  }
}
