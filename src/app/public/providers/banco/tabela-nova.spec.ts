/*
 * Feeds zipped pages of INSERT statements to each way of replacing a table, lets the new table
 * take over and reads the result under its final name. The same expectations hold for all ways, so
 * they must agree on repeated keys, trimmed texts and missing keys.
 */
import { strToU8, zipSync } from 'fflate';
import { abreBancoDeTeste } from '../../../../testes/abre-banco-de-teste';
import type { BancoSqlite } from './banco-sqlite';
import { TabelaDeUmaVez, type TabelaNova, TabelaPorPaginas } from './tabela-nova';

/**
 * Key 2 comes on both pages, so a repeat has to be noticed across pages and not just within one.
 */
const PAGINAS = [
  [
    "INSERT INTO cliente_documento VALUES(-1,7,'CRF  ',NULL,NULL)",
    "INSERT INTO cliente_documento VALUES(2,7,'a','','')",
  ],
  ["INSERT INTO cliente_documento VALUES(2,7,' AFE ','0 1',' 2026-12-24')"],
];
/**
 * Unlike the pages above, this one lists its columns, one of them in quotes.
 */
const ENDERECOS = [['INSERT INTO cliente_endereco ("id", clienteId, uf) VALUES(1, 7, \'pr \')']];

/**
 * The fourth argument of the constructors differs, a name or options, so each way adds its own.
 */
type Cria = (banco: BancoSqlite, tabela: string, createTable: string[]) => TabelaNova;
const deUmaVez: Cria = (...tabela) => new TabelaDeUmaVez(...tabela, { emSqlite: true });

async function baixa(cria: Cria, tabela: string, colunas: string, paginas: string[][]) {
  const banco = await abreBancoDeTeste();
  const nova = cria(banco, tabela, [`CREATE TABLE "${tabela}" (${colunas})`]);
  for (const [i, pagina] of paginas.entries()) {
    await nova.insere(i, zipSync({ 'a.json': strToU8(JSON.stringify(pagina)) }).buffer as ArrayBuffer);
  }
  // Before this the rows are not in the table under its own name.
  await nova.assume();
  return banco.findGeneric(`SELECT * FROM ${tabela}`);
}

// The third way uses the same test database; only the option differs, which sends the rows through
// `semRepetidas` and `juntaInserts`.
describe.each<{ como: string; cria: Cria }>([
  { como: 'page by page', cria: (...tabela) => new TabelaPorPaginas(...tabela, 'nova') },
  { como: 'at once', cria: deUmaVez },
  { como: 'at once in another database', cria: (...tabela) => new TabelaDeUmaVez(...tabela, { emSqlite: false }) },
])('rows of an ERP, $como', ({ cria }) => {
  it('of those with the same key the last one counts, texts are clean, days stay as they came', async () => {
    const colunas = `"id" INTEGER PRIMARY KEY, clienteId INT, descricaoTipoDocumento VARCHAR(40), numero VARCHAR(9),
      dataVencimento VARCHAR(20)`;
    // NULL becomes an empty text in `numero` but stays null in `dataVencimento`, whose leading
    // blank is kept too.
    expect(await baixa(cria, 'cliente_documento', colunas, PAGINAS)).toEqual([
      { id: -1, clienteId: 7, descricaoTipoDocumento: 'CRF', numero: '', dataVencimento: null },
      { id: 2, clienteId: 7, descricaoTipoDocumento: 'AFE', numero: '0 1', dataVencimento: ' 2026-12-24' },
    ]);
  });

  it('a state stands in capitals', async () => {
    const colunas = '"id" INTEGER PRIMARY KEY, clienteId INT, uf CHAR(4)';
    expect(await baixa(cria, 'cliente_endereco', colunas, ENDERECOS)).toMatchObject([{ uf: 'PR' }]);
  });

  // Both rows are equal but for the spelling of NULL, and must not be taken for repeats: SQLite
  // numbers them 1 and 2.
  it.each([
    { chave: 'NULL', linhas: ['INSERT INTO prazo VALUES(NULL,28)', 'INSERT INTO prazo VALUES( null ,28)'] },
    { chave: 'left out', linhas: ['INSERT INTO prazo (dias) VALUES(28)', 'INSERT INTO prazo (dias) VALUES(28)'] },
  ])('each is a row of its own where the key is $chave', async ({ linhas }) =>
    expect(await baixa(cria, 'prazo', 'id INTEGER PRIMARY KEY, dias INT', [linhas])).toEqual([
      { id: 1, dias: 28 },
      { id: 2, dias: 28 },
    ]),
  );
});

it('a row may come twice where its key is not the first column', async () => {
  // Both rows have the key 1 in second place; the later one, 'b', is expected to remain.
  const linhas = ['a', 'b'].map((nome) => `INSERT INTO fabricante VALUES('${nome}',1)`);
  expect(await baixa(deUmaVez, 'fabricante', 'nome TEXT, id INTEGER PRIMARY KEY', [linhas])).toEqual([
    { nome: 'b', id: 1 },
  ]);
});
