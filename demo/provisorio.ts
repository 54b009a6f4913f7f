/*
 * Fills two open databases with the tables of the app's schema and, in the sales one, a handful of
 * fixed rows plus a price list whose length depends on `escala`. Tables come first, since the
 * indices and the inserts need them; the agenda stays empty.
 */
import type { DatabaseSync } from 'node:sqlite';
import { AGENDA_SERVIDOR } from '../src/app/esquema/agenda.ts';
import { INDICES_VENDAS } from '../src/app/esquema/indices-vendas.ts';
import { VENDAS_MANTIDAS } from '../src/app/esquema/vendas-aparelho.ts';
import { criaIndices, criaTabela } from '../src/app/esquema/tabela.ts';
import { VENDAS_SERVIDOR } from '../src/app/esquema/vendas-servidor.ts';

export function geraConta(
  { vendas, agenda }: { vendas: DatabaseSync; agenda: DatabaseSync },
  opcoes: { conta: unknown; escala: 'normal' | 'grande'; hoje: Date },
): void {
  // Where both schemas name a table, the definition in VENDAS_MANTIDAS wins and the table is
  // created once.
  for (const [t, c] of Object.entries({ ...VENDAS_SERVIDOR, ...VENDAS_MANTIDAS })) vendas.exec(criaTabela(t, c));
  for (const [t, i] of Object.entries(INDICES_VENDAS)) criaIndices(t, i).forEach((c) => vendas.exec(c));
  for (const [t, c] of Object.entries(AGENDA_SERVIDOR)) agenda.exec(criaTabela(t, c));
  for (const [id, vendedor] of [
    [1, 57],
    [2, 57],
    [3, 58],
  ]) {
    // The doubled apostrophe is SQL's escape, so the stored name has a single one.
    vendas.exec(
      `INSERT INTO CLIENTE (id, razaoSocial, cpfCnpj) VALUES (${id}, 'Farmácia d''Ávila ${id}', '11.222.333/000${id}-81')`,
    );
    // No column names are given, so the values must follow the table's column order and count.
    vendas.exec(`INSERT INTO CLIENTE_VENDEDOR VALUES (${id}, ${id}, ${vendedor})`);
  }
  vendas.exec("INSERT INTO PRODUTO (id, nome) VALUES (1, 'Dipirona'), (2, 'Soro'), (3, 'Gaze')");
  vendas.exec("INSERT INTO VENDEDOR VALUES (57, 'Ana Souza', 1, 157, 1), (58, 'Beto Dias', 1, 158, 1)");
  // Counts up inside SQLite, in one statement. Row 25 gets table 5, product 25 and a price of 2.5.
  vendas.exec(`WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < ${opcoes.escala === 'grande' ? 300_000 : 2_000})
    INSERT INTO TABELA_PRECO_PRODUTO (id, tabelaPrecoId, produtoId, empresaId, precoProduto) SELECT i, i % 10, i, 1, i * 0.1 FROM n`);
}
