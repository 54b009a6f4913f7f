import { Service } from '@angular/core';
import { type Colunas, criaTabela } from '../../esquema/tabela';
import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { BancoSqlite, type GrupoDeTabelas, marcaDaSync, NAO_BAIXADA } from './banco/banco-sqlite';
import type { ResultadoSql } from './banco/driver-sqlite';
import type { Trecho, ValorSql } from './banco/trecho';
import { GRUPOS_VENDAS } from './tabelas-de-trabalho';

/** As SQLite says it, and SQL Server in English and in Portuguese. */
const FALTA_TABELA = /(?:no such table: |Invalid object name '|Nome de objeto ')(\w+)/;

/** The sales database of the chosen seller. */
@Service()
export class SQLiteBrivaloProvider extends BancoSqlite {
  protected readonly gruposDeTrabalho = [marcaDaSync('CLIENTE'), ...GRUPOS_VENDAS];
  /** The `geracao` in which a full download was found. Every screen asks. */
  private sincronizada?: number;

  protected override async tabelasDoServidor(): Promise<GrupoDeTabelas['tabelas']> {
    const { VENDAS_SERVIDOR } = await import('../../esquema/vendas-servidor');
    return { ...VENDAS_MANTIDAS, ...VENDAS_SERVIDOR };
  }

  /** Whether a full download has ever ended in this database. Half of one is nothing to sell with. */
  async jaSincronizado(): Promise<boolean> {
    const { geracao } = this;
    if (this.sincronizada !== geracao && (await this.ultimaSync()) !== undefined) this.sincronizada = geracao;
    return this.sincronizada === geracao;
  }

  /** After a full download: what the server has sent at other times, and sends no more, must not go on counting. */
  async apagaTabelasAlheias(baixadas: readonly string[]): Promise<void> {
    const { VENDAS_SERVIDOR } = await import('../../esquema/vendas-servidor');
    const vieram = new Set(baixadas.map((tabela) => tabela.toLowerCase()));
    const alheias = Object.keys(VENDAS_SERVIDOR).filter((tabela) => !vieram.has(tabela.toLowerCase()));
    await this.executeBatch(alheias.map((tabela) => `DROP TABLE IF EXISTS ${tabela}`));
  }

  override executeSql(comando: string | Trecho, valores?: readonly ValorSql[]): Promise<ResultadoSql> {
    return this.comTabelas(() => super.executeSql(comando, valores));
  }

  override executeBatch(comandos: readonly (string | Trecho)[]): Promise<void> {
    return this.comTabelas(() => super.executeBatch(comandos));
  }

  /** Few accounts have every table. A statement that does not ask for one first finds it without rows. */
  private async comTabelas<R>(executa: () => Promise<R>): Promise<R> {
    try {
      return await executa();
    } catch (erro) {
      const [, tabela] = FALTA_TABELA.exec(String(erro)) ?? [];
      if (!tabela || !(await this.criaVazia(tabela))) throw erro;
      return this.comTabelas(executa);
    }
  }

  private async criaVazia(tabela: string): Promise<boolean> {
    const { VENDAS_SERVIDOR } = await import('../../esquema/vendas-servidor');
    const todas = Object.entries<Colunas>(VENDAS_SERVIDOR);
    const [nome, colunas] = todas.find(([outra]) => outra.toLowerCase() === tabela.toLowerCase()) ?? [];
    if (!nome || !colunas || !(await this.jaSincronizado())) return false;
    // Several statements may miss it at once.
    await super.executeSql(
      criaTabela(nome, { ...colunas, [NAO_BAIXADA]: 'INTEGER' }).replace('TABLE', 'TABLE IF NOT EXISTS'),
    );
    return true;
  }
}
