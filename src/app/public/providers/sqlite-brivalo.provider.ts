import { Service } from '@angular/core';
import { type Colunas, criaTabela } from '../../esquema/tabela';
import { BancoSqlite, NAO_BAIXADA } from './banco/banco-sqlite';
import type { ResultadoSql } from './banco/driver-sqlite';
import type { ValorSql } from './banco/trecho';
import { GRUPOS_VENDAS } from './tabelas-de-trabalho';

/** As SQLite says it, and SQL Server in English and in Portuguese. */
const FALTA_TABELA = /(?:no such table: |Invalid object name '|Nome de objeto ')(\w+)/;

/** The sales database of the chosen seller. */
@Service()
export class SQLiteBrivaloProvider extends BancoSqlite {
  protected readonly gruposDeTrabalho = GRUPOS_VENDAS;

  /** Whether the account's tables have ever come to this seller's database. */
  jaSincronizado(): Promise<boolean> {
    return this.existeTabela('CLIENTE');
  }

  /** Few accounts have every table. A statement that does not ask for one first finds it without rows. */
  override async executeSql(sql: string, valores: readonly ValorSql[] = []): Promise<ResultadoSql> {
    try {
      return await super.executeSql(sql, valores);
    } catch (erro) {
      const [, tabela] = FALTA_TABELA.exec(String(erro)) ?? [];
      if (!tabela || !(await this.criaVazia(tabela))) throw erro;
      return this.executeSql(sql, valores);
    }
  }

  private async criaVazia(tabela: string): Promise<boolean> {
    if (!(await this.jaSincronizado())) return false;
    const { VENDAS_SERVIDOR } = await import('../../esquema/vendas-servidor');
    const todas = Object.entries<Colunas>(VENDAS_SERVIDOR);
    const [nome, colunas] = todas.find(([outra]) => outra.toLowerCase() === tabela.toLowerCase()) ?? [];
    if (!nome || !colunas) return false;
    // Several statements may miss it at once.
    await super.executeSql(
      criaTabela(nome, { ...colunas, [NAO_BAIXADA]: 'INTEGER' }).replace('TABLE', 'TABLE IF NOT EXISTS'),
    );
    return true;
  }
}
