import { inject } from '@angular/core';
import { onde, type Trecho } from '../../public/providers/banco/trecho';
import { DateUtil } from '../../public/util/date.util';
import type { LinhaDe } from '../model/linha';
import { GenericRepository } from './generic.repository';

/** The price tables of the orders and those of the super offers have the same form. */
export type TabelaDePrecos = 'TABELA_PRECO' | 'TABELA_PRECO_SO';
export type TabelaDePrecosDoProduto = 'TABELA_PRECO_PRODUTO' | 'tabela_preco_produto_so';

/** Conditions on a price table `t`: not yet over (`agora`: yyyy-mm-dd hh:mm:ss), and open to everyone or to the client. */
export function abertaAoCliente(clienteId: number, agora: string): Trecho {
  return {
    // The "+" has SQLite begin with the few tables of the client, and not with all clients of the table.
    sql: `t.dataHoraFim > ? AND (t.restringeCliente = 0 OR t.restringeCliente = 1 AND EXISTS (
            SELECT 1 FROM CLIENTE_TABELA_PRECO ctp
             WHERE +ctp.tabelaPrecoId = t.id AND ctp.empresaId = t.empresaId AND ctp.clienteId = ?))`,
    valores: [agora, clienteId],
  };
}

/** What the price tables and their super-offer twins have in common. */
export class RepositorioTabelaPreco<T extends TabelaDePrecos> extends GenericRepository<T> {
  private readonly dateUtil = inject(DateUtil);

  constructor(
    tabela: T,
    private readonly precos: TabelaDePrecosDoProduto,
  ) {
    super(tabela);
  }

  /** The tables linked to the client, of every company and validity. */
  findAllWithCliente(clienteId: number): Promise<LinhaDe<T>[]> {
    return this.findGeneric(
      `SELECT t.* FROM ${this.tableName} t
         JOIN CLIENTE_TABELA_PRECO ctp ON ctp.tabelaPrecoId = t.id AND ctp.empresaId = t.empresaId
        WHERE ctp.clienteId = ?`,
      [clienteId],
    );
  }

  /** The valid tables that the client can choose in a company. Some are only reached from another table. */
  findAllWithClienteVorlan(clienteId: number, empresaId: number): Promise<LinhaDe<T>[]> {
    const { sql, valores } = onde([
      { sql: 't.empresaId = ?', valores: [empresaId] },
      { sql: 't.acessaOutrasCondicoes = 1 OR t.acessivelOutrasCondicoes = 0', valores: [] },
      abertaAoCliente(clienteId, this.dateUtil.getDataHoraFormatadaUSA()),
    ]);
    return this.findGeneric(`SELECT t.* FROM ${this.tableName} t${sql}`, valores);
  }

  /** The valid tables that the client may buy from, in whichever way they are reached. */
  findAllAbertas(clienteId: number): Promise<{ id: number; empresaId: number }[]> {
    const { sql, valores } = onde([abertaAoCliente(clienteId, this.dateUtil.getDataHoraFormatadaUSA())]);
    return this.findGeneric(`SELECT t.id, t.empresaId FROM ${this.tableName} t${sql}`, valores);
  }

  /** The tables that price the product, once for each of its prices. */
  findAllWithProduto(produtoId: number): Promise<LinhaDe<T>[]> {
    return this.findGeneric(
      `SELECT t.* FROM ${this.tableName} t
         JOIN ${this.precos} tpp ON tpp.tabelaPrecoId = t.id AND tpp.empresaId = t.empresaId
        WHERE tpp.produtoId = ?`,
      [produtoId],
    );
  }
}
