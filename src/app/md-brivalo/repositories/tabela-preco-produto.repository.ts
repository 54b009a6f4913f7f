import { inject, Service } from '@angular/core';
import { emLista, onde, type Trecho } from '../../public/providers/banco/trecho';
import { DateUtil } from '../../public/util/date.util';
import type { PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import type { TabelaPrecoProdutoModel } from '../model/produto.model';
import { RepositorioPreco, type PrecoDoProduto } from './repositorio-preco';
import { abertaAoCliente } from './repositorio-tabela-preco';

type ParteDoPedido = Pick<PedidoTempMultiEmpresaModel, 'empresaId' | 'tabelaPrecoId'>;

const COLUNAS_DO_PRECO = [
  'produtoId',
  'precoProduto',
  'percentualDesconto',
  'percentualDesconto1',
  'percentualgordura',
] as const;

export type PrecoDaLista = Pick<TabelaPrecoProdutoModel, (typeof COLUNAS_DO_PRECO)[number]>;

@Service()
export class TabelaPrecoProdutoRepository extends RepositorioPreco<'TABELA_PRECO_PRODUTO'> {
  private readonly dateUtil = inject(DateUtil);

  constructor() {
    super('TABELA_PRECO_PRODUTO', 'TABELA_PRECO');
  }

  /**
   * The prices offered when the product is negotiated for a company part of an order: that of the part's own table
   * and, when it gives access to others, those of the tables that can be reached. A part without a table offers every
   * table open to the client.
   */
  findAllParaNegociacao(produtoId: number, clienteId: number, parte: ParteDoPedido): Promise<PrecoDoProduto[]> {
    return this.findAllPrecos([{ sql: 'tpp.produtoId = ?', valores: [produtoId] }, ...this.daParte(clienteId, parte)]);
  }

  /** The same prices for the products of a list. `soDaTabela`: of the part's own table alone, when it has one. */
  findAllDaLista(
    produtoIds: readonly number[],
    clienteId: number,
    parte: ParteDoPedido,
    soDaTabela: boolean,
  ): Promise<PrecoDaLista[]> {
    const { sql, valores } = onde([
      emLista('tpp.produtoId', produtoIds),
      ...(soDaTabela && parte.tabelaPrecoId
        ? [{ sql: 'tpp.tabelaPrecoId = ? AND tpp.empresaId = ?', valores: [parte.tabelaPrecoId, parte.empresaId] }]
        : this.daParte(clienteId, parte)),
    ]);
    return this.findGeneric(
      `SELECT ${COLUNAS_DO_PRECO.map((coluna) => `tpp.${coluna}`).join(', ')}
         FROM TABELA_PRECO_PRODUTO tpp
         JOIN TABELA_PRECO t ON t.id = tpp.tabelaPrecoId AND t.empresaId = tpp.empresaId${sql}`,
      valores,
    );
  }

  /** The lowest price of each product in the tables of that name; products without a price are left out. */
  findMenoresPrecos(produtoIds: readonly number[], nomeDaTabela: string) {
    const { sql, valores } = onde([
      emLista('tpp.produtoId', produtoIds),
      { sql: 't.descricao = ?', valores: [nomeDaTabela] },
    ]);
    return this.findGeneric<{ produtoId: number; precoProduto: number }>(
      `SELECT tpp.produtoId, MIN(tpp.precoProduto) AS precoProduto
         FROM TABELA_PRECO_PRODUTO tpp
         JOIN TABELA_PRECO t ON t.id = tpp.tabelaPrecoId AND t.empresaId = tpp.empresaId${sql}
        GROUP BY tpp.produtoId`,
      valores,
    );
  }

  private daParte(clienteId: number, { empresaId, tabelaPrecoId }: ParteDoPedido): Trecho[] {
    const aberta = abertaAoCliente(clienteId, this.dateUtil.getDataHoraFormatadaUSA());
    const alcancavel: Trecho = {
      sql: `t.id = ? OR t.acessivelOutrasCondicoes = 1 AND ${aberta.sql} AND EXISTS (
              SELECT 1 FROM TABELA_PRECO propria
               WHERE propria.id = ? AND propria.empresaId = t.empresaId AND propria.acessaOutrasCondicoes = 1)`,
      valores: [tabelaPrecoId, ...aberta.valores, tabelaPrecoId],
    };
    return [{ sql: 'tpp.empresaId = ?', valores: [empresaId] }, tabelaPrecoId ? alcancavel : aberta];
  }
}
