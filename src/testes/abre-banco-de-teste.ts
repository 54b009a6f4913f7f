/*
 * Creates an indexed, empty sales database for a test and inserts rows into it. Both functions
 * reach the database through the same TestBed provider, so insere works only after
 * abreBancoDeTeste in the same test.
 */
import { TestBed } from '@angular/core/testing';
import { INDICES_VENDAS } from '../app/esquema/indices-vendas';
import { criaIndices, criaTabela, type Colunas } from '../app/esquema/tabela';
import { VENDAS_MANTIDAS } from '../app/esquema/vendas-aparelho';
import { VENDAS_SERVIDOR } from '../app/esquema/vendas-servidor';
import type { LinhaDe, TabelaDeVendas } from '../app/md-brivalo/model/linha';
import { SQLiteBrivaloProvider } from '../app/public/providers/sqlite-brivalo.provider';

/** A seller's sales database after his first download: all tables, no rows. */
export async function abreBancoDeTeste(): Promise<SQLiteBrivaloProvider> {
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  banco.nomeDataBase = 'teste.db';
  await banco.initDatabase();
  // A table named in both lists is created once, with the columns from VENDAS_MANTIDAS.
  const tabelas: Record<string, Colunas> = { ...VENDAS_SERVIDOR, ...VENDAS_MANTIDAS };
  await banco.executaComoVieram(
    Object.entries(tabelas).flatMap(([nome, colunas]) => [
      criaTabela(nome, colunas),
      ...criaIndices(nome, INDICES_VENDAS[nome] ?? []),
    ]),
  );
  await banco.guardaUltimaSync('19/12/2026');
  return banco;
}

/** Rows for any table; a test names only the columns that matter to it. */
export async function insere<T extends TabelaDeVendas>(tabela: T, ...linhas: Partial<LinhaDe<T>>[]): Promise<void> {
  // Rows of one call may name different columns, as each gets its own statement. Every row needs
  // at least one, and its values are bound in key order.
  await TestBed.inject(SQLiteBrivaloProvider).executeBatch(
    linhas.map((linha) => ({
      sql: `INSERT INTO ${tabela} (${Object.keys(linha).join(', ')}) VALUES (${Object.keys(linha)
        .map(() => '?')
        .join(', ')})`,
      valores: Object.values(linha),
    })),
  );
}
