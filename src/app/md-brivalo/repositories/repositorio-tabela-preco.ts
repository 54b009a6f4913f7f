import { inject } from '@angular/core';
import { onde, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { Relogio } from '../../public/relogio';
import { dataDoBanco } from '../../public/util/dia';
import type { LinhaDe } from '../model/linha';
import { GenericRepository } from './generic.repository';

/** The price tables of the orders and those of the super offers have the same form. */
export type TabelaDePrecos = 'TABELA_PRECO' | 'TABELA_PRECO_SO';
export type TabelaDePrecosDoProduto = 'TABELA_PRECO_PRODUTO' | 'tabela_preco_produto_so';

/** Of a price table `t`: for its last day to the end. */
export function valida(hoje: Date): Trecho {
  return sql`(COALESCE(t.dataHoraFim, '') = '' OR t.dataHoraFim >= ${valor(dataDoBanco(hoje))})`;
}

/** Conditions on a price table `t`: valid today, and open to everyone or to the client. */
export function abertaAoCliente(clienteId: number, hoje: Date): Trecho {
  // The "+" has SQLite begin with the few tables of the client, and not with all clients of the table.
  return sql`${valida(hoje)} AND (COALESCE(t.restringeCliente, 0) = 0 OR t.restringeCliente = 1 AND EXISTS (
            SELECT 1 FROM CLIENTE_TABELA_PRECO ctp
             WHERE +ctp.tabelaPrecoId = t.id AND ctp.empresaId = t.empresaId AND ctp.clienteId = ${valor(clienteId)}))`;
}

/** What the price tables and their super-offer twins have in common. */
export class RepositorioTabelaPreco<T extends TabelaDePrecos> extends GenericRepository<T> {
  private readonly relogio = inject(Relogio);

  constructor(
    tabela: T,
    private readonly precos: TabelaDePrecosDoProduto,
  ) {
    super(tabela);
  }

  /** The valid tables that the client can choose in a company. Some are only reached from another table. */
  findAllWithClienteVorlan(clienteId: number, empresaId: number): Promise<LinhaDe<T>[]> {
    const oferecidas = onde([
      sql`t.empresaId = ${valor(empresaId)}`,
      sql`t.acessaOutrasCondicoes = 1 OR COALESCE(t.acessivelOutrasCondicoes, 0) = 0`,
      abertaAoCliente(clienteId, this.relogio.agora()),
    ]);
    return this.findGeneric(sql`SELECT t.* FROM ${this.tabela} t${oferecidas}`);
  }

  /** The valid tables that the client may buy from, in whichever way they are reached. */
  findAllAbertas(clienteId: number): Promise<{ id: number; empresaId: number }[]> {
    const aberta = abertaAoCliente(clienteId, this.relogio.agora());
    return this.findGeneric(sql`SELECT t.id, t.empresaId FROM ${this.tabela} t WHERE ${aberta}`);
  }

  /** The valid tables, whoever may buy from them. */
  findAllValidas(): Promise<{ id: number; empresaId: number }[]> {
    return this.findGeneric(sql`SELECT t.id, t.empresaId FROM ${this.tabela} t WHERE ${valida(this.relogio.agora())}`);
  }

  // For integrations: the app itself calls none of these

  /** The tables linked to the client, of every company and validity. */
  findAllWithCliente(clienteId: number): Promise<LinhaDe<T>[]> {
    return this.findGeneric(
      `SELECT t.* FROM ${this.tableName} t
         JOIN CLIENTE_TABELA_PRECO ctp ON ctp.tabelaPrecoId = t.id AND ctp.empresaId = t.empresaId
        WHERE ctp.clienteId = ?`,
      [clienteId],
    );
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
