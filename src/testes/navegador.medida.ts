/*
 * Measures what the way through the app's provider and a back end costs against the same SQL given
 * straight to SQLite. Both sides get the same batch and the same queries on databases of their
 * own. The batch comes first, since it creates the table that the lists read. The medians are
 * written as JSON to the path in `MEDIDA_SAIDA`, which has to be set.
 */
import { TestBed } from '@angular/core/testing';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { criaIndices, criaTabela } from '../app/esquema/tabela';
import { INDICES_VENDAS } from '../app/esquema/indices-vendas';
import { VENDAS_SERVIDOR } from '../app/esquema/vendas-servidor';
import { comLiterais } from '../app/public/providers/banco/condicao';
import { ClienteRepository } from '../app/md-brivalo/repositories/cliente.repository';
import { DriverNavegador } from '../app/public/providers/banco/driver-navegador';
import { DriverSqlite } from '../app/public/providers/banco/driver-sqlite';
import { SQLiteBrivaloProvider } from '../app/public/providers/sqlite-brivalo.provider';
import { iniciaBackEndDeTeste } from './back-end-de-teste';

/* `npm run bench -- navegador` runs this file and shows the figures. */

const REPETICOES = 9;
const LINHAS = 20_000;

it('times the way through the back end beside the bare statements', { timeout: 120_000 }, async () => {
  // Silenced, so that printing takes no part in the times.
  vi.spyOn(console, 'debug').mockReturnValue();
  const backEnd = await iniciaBackEndDeTeste();
  TestBed.configureTestingModule({ providers: [{ provide: DriverSqlite, useFactory: () => new DriverNavegador() }] });
  await backEnd.entra();
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  banco.nomeDataBase = 'app.db';
  await banco.initDatabase();
  const direto = new DatabaseSync(join(backEnd.pasta, 'direto.db'));
  direto.exec('PRAGMA journal_mode = WAL');

  const clientes = TestBed.inject(ClienteRepository);
  // Built before the clock starts. The values stand in the text itself, because `exec` takes no
  // parameters and both sides have to run the same statements.
  const inserts = Array.from({ length: LINHAS }, (_, i) => comLiterais(clientes.sqlInsert(cliente(i))));
  // The table is dropped and made again at the start, so that the batch can run in every round and
  // finds it empty each time.
  const lote = [
    'DROP TABLE IF EXISTS CLIENTE',
    criaTabela('CLIENTE', VENDAS_SERVIDOR.CLIENTE),
    ...criaIndices('CLIENTE', INDICES_VENDAS['CLIENTE'] ?? []),
    ...inserts,
  ];
  const lista = (limite: number) => `SELECT * FROM CLIENTE ORDER BY razaoSocial LIMIT ${limite}`;
  const medidas = [
    await mede(
      `Lote de ${LINHAS} linhas`,
      () => banco.executeBatch(lote),
      () => {
        // One transaction around the batch. Without it each of the 20,000 inserts would commit on
        // its own, and the direct side would look far slower than it is.
        direto.exec('BEGIN');
        for (const sql of lote) direto.exec(sql);
        direto.exec('COMMIT');
      },
    ),
  ];
  for (const limite of [50, 1000, LINHAS]) {
    const sql = lista(limite);
    medidas.push(
      await mede(
        `Lista de ${limite} linhas`,
        () => clientes.findGeneric(sql),
        () => direto.prepare(sql).all(),
      ),
    );
  }
  direto.close();
  await backEnd.fecha();
  writeFileSync(process.env['MEDIDA_SAIDA']!, JSON.stringify(medidas));
});

async function mede(nome: string, peloApp: () => Promise<unknown>, semApp: () => unknown) {
  const tempos: [number, number][] = [];
  // Both ways take turns within a round, so that a machine that slows down does so for both.
  for (let i = 0; i < REPETICOES; i++) {
    const inicio = performance.now();
    await peloApp();
    const meio = performance.now();
    semApp();
    // `semApp` isn't awaited, so it has to be synchronous; a promise would be timed only until it
    // was returned.
    tempos.push([meio - inicio, performance.now() - meio]);
  }
  // With 9 rounds `9 >> 1` is 4, the fifth of the sorted times, so a few slow rounds don't move
  // the result. The comparator is needed because a plain sort compares numbers as text.
  const mediana = (qual: 0 | 1) => tempos.map((t) => t[qual]).sort((a, b) => a - b)[REPETICOES >> 1];
  return { nome, ms: mediana(0), semApp: mediana(1) };
}

function cliente(i: number) {
  return {
    razaoSocial: `Farmácia D'Água número ${(i * 7919) % LINHAS}`,
    fantasia: `Drogaria ${i}`,
    cpfCnpj: String(10_000_000_000_000 + i),
    statusAtivo: 0,
    classe: 'A',
    tipoPreco: 1,
    prazoMedioMaximo: i % 50,
    cidadeId: i % 300,
    uf: 'SP',
    nomeContatoUm: 'João',
    telefoneContatoUm: '11 99999-0000',
    quantidadeDiasSemComprar: i % 90,
  };
}
