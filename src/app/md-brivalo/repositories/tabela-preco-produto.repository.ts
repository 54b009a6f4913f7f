import { inject, Service } from '@angular/core';
import { emLista, onde, type Trecho } from '../../public/providers/banco/trecho';
import { DateUtil } from '../../public/util/date.util';
import type { PedidoTempMultiEmpresaModel } from '../model/pedido.model';
import { RepositorioPreco, type PrecoDoProduto } from './repositorio-preco';
import { abertaAoCliente } from './repositorio-tabela-preco';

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
  findAllParaNegociacao(
    produtoId: number,
    clienteId: number,
    { empresaId, tabelaPrecoId }: Pick<PedidoTempMultiEmpresaModel, 'empresaId' | 'tabelaPrecoId'>,
  ): Promise<PrecoDoProduto[]> {
    const aberta = abertaAoCliente(clienteId, this.dateUtil.getDataHoraFormatadaUSA());
    const daParte: Trecho = {
      sql: `t.id = ? OR t.acessivelOutrasCondicoes = 1 AND ${aberta.sql} AND EXISTS (
              SELECT 1 FROM TABELA_PRECO propria
               WHERE propria.id = ? AND propria.empresaId = t.empresaId AND propria.acessaOutrasCondicoes = 1)`,
      valores: [tabelaPrecoId, ...aberta.valores, tabelaPrecoId],
    };
    return this.findAllPrecos([
      { sql: 'tpp.produtoId = ? AND tpp.empresaId = ?', valores: [produtoId, empresaId] },
      tabelaPrecoId ? daParte : aberta,
    ]);
  }

  /** The lowest price of each product in one table; products without a price are left out. */
  findMenoresPrecos(produtoIds: readonly number[], tabelaPrecoId: number) {
    const { sql, valores } = onde([
      emLista('produtoId', produtoIds),
      { sql: 'tabelaPrecoId = ?', valores: [tabelaPrecoId] },
    ]);
    return this.findGeneric<{ produtoId: number; precoProduto: number }>(
      `SELECT produtoId, MIN(precoProduto) AS precoProduto FROM ${this.tableName}${sql} GROUP BY produtoId`,
      valores,
    );
  }
}
