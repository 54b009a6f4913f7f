/*
 * Checks `paraSqlServer` as a plain text function: a SQLite statement goes in, and what comes out
 * is compared sign by sign. No statement is run, so a case proves the wording and not that a
 * server accepts it. Blanks matter for that reason: the writer puts one between all pieces except
 * before a comma, which gives `MAX (valor)` where the source had `MAX(valor)`, and line breaks of
 * the source vanish unless they stand within a text. Two cases build their input with `contem` and
 * `criaTabela`, so a change in what those write shows up here too.
 */
import { contem } from './trecho';
import { comLiterais } from './condicao';
import { criaTabela } from '../../../esquema/tabela';
import { paraSqlServer } from './para-sql-server';

// An inner limit is rewritten like an outer one because each pair of brackets is translated as a
// list of its own. `LIMIT 50 OFFSET 100` changes places, and `LIMIT -1` leaves no FETCH. A
// condition gets a second WHEN instead of ELSE, so that NULL stays NULL; EXISTS is never NULL and
// takes ELSE 0. In the search, GLOB's `*5% [[][bB][*]*` becomes `%5[%] [[][bB]*%`: the outer stars
// turn into percent signs, the typed percent sign goes into brackets and the typed star leaves
// them. The N is decided for a whole text, so both halves of a split one carry it.
it.each([
  {
    caso: 'a first row',
    sql: 'SELECT * FROM NOTICIA WHERE id = 7 LIMIT 1',
    esperado: 'SELECT * FROM NOTICIA WHERE id = 7 ORDER BY (SELECT NULL) OFFSET 0 ROWS FETCH NEXT 1 ROWS ONLY',
  },
  {
    caso: 'a page, and an inner limit with a condition as order',
    sql: `SELECT prod.id FROM PRODUTO prod
           WHERE prod.id = (SELECT lote.id FROM estoque_lote lote ORDER BY lote.quantidade <= 0, lote.id LIMIT 1)
           ORDER BY prod.nome LIMIT 50 OFFSET 100`,
    esperado:
      'SELECT prod.id FROM PRODUTO prod' +
      ' WHERE prod.id = (SELECT lote.id FROM estoque_lote lote ORDER BY' +
      ' CASE WHEN lote.quantidade <= 0 THEN 1 WHEN NOT (lote.quantidade <= 0) THEN 0 END, lote.id' +
      ' OFFSET 0 ROWS FETCH NEXT 1 ROWS ONLY) ORDER BY prod.nome OFFSET 100 ROWS FETCH NEXT 50 ROWS ONLY',
  },
  {
    caso: 'a list without an end',
    sql: 'SELECT id FROM PRODUTO ORDER BY nome LIMIT -1 OFFSET 0',
    esperado: 'SELECT id FROM PRODUTO ORDER BY nome OFFSET 0 ROWS',
  },
  {
    caso: 'a condition as value, beside one that has its CASE',
    sql: 'SELECT EXISTS (SELECT 1 FROM item_pedido) AS positivado, CASE WHEN a = 1 THEN 1 ELSE 0 END AS b FROM PRODUTO',
    esperado:
      'SELECT CASE WHEN EXISTS (SELECT 1 FROM item_pedido) THEN 1 ELSE 0 END AS positivado,' +
      ' CASE WHEN a = 1 THEN 1 ELSE 0 END AS b FROM PRODUTO',
  },
  {
    caso: 'joined texts',
    sql: `SELECT substr(ped.dataPedido, 7, 4) || '-' || substr(ped.dataPedido, 4, 2) AS mes FROM pedido_temp ped`,
    esperado: `SELECT SUBSTRING (ped.dataPedido, 7, 4) + '-' + SUBSTRING (ped.dataPedido, 4, 2) AS mes FROM pedido_temp ped`,
  },
  {
    caso: 'texts of the seller',
    sql: `INSERT INTO t (obs, valor) VALUES ('d''água (LIMIT 1) || ?', -5.5)`,
    esperado: `INSERT INTO t (obs, valor) VALUES (N'd''água (LIMIT 1) || ?', -5.5)`,
  },
  {
    caso: 'a search',
    sql: `SELECT id FROM PRODUTO WHERE ${comLiterais(contem(['nome'], '5% [b*'))}`,
    esperado: `SELECT id FROM PRODUTO WHERE (nome LIKE '%5\\% [[]b*%' ESCAPE '\\' AND nome LIKE '%5[%] [[][bB]*%')`,
  },
  {
    caso: 'a backslash at the end of a line',
    sql: `UPDATE pedido_temp SET observacaoPedido = 'manhã\\\ntarde' WHERE id = 7`,
    esperado: `UPDATE pedido_temp SET observacaoPedido = N'manhã\\' + N'\ntarde' WHERE id = 7`,
  },
  {
    caso: 'a table that gives its rows their ids',
    sql: criaTabela('KIT_PEDIDO_TEMP', {
      id: 'INTEGER PRIMARY KEY AUTOINCREMENT',
      valorTotalBruto: 'REAL',
      nome: 'TEXT NULL',
    }),
    esperado:
      'CREATE TABLE KIT_PEDIDO_TEMP (id INTEGER IDENTITY PRIMARY KEY, valorTotalBruto FLOAT, nome NVARCHAR(MAX))',
  },
  {
    caso: 'a table that may be there',
    sql: 'CREATE TABLE IF NOT EXISTS KIT (id INTEGER)',
    esperado: `IF OBJECT_ID ('KIT') IS NULL CREATE TABLE KIT (id INTEGER)`,
  },
  {
    caso: 'a change of a table with another name',
    sql: 'UPDATE item_pedido_temp AS item SET valor = (SELECT MAX(valor) FROM item_pedido WHERE id = item.id) WHERE id = 7',
    esperado:
      'UPDATE item SET valor = (SELECT MAX (valor) FROM item_pedido WHERE id = item.id)' +
      ' FROM item_pedido_temp item WHERE id = 7',
  },
  {
    caso: 'a new column',
    sql: 'ALTER TABLE pedido_temp ADD COLUMN itensPlanilha TEXT',
    esperado: 'ALTER TABLE pedido_temp ADD itensPlanilha NVARCHAR(MAX)',
  },
  {
    caso: 'a new column with a value for the rows that are there',
    sql: `ALTER TABLE pedido_temp ADD COLUMN obs2 TEXT DEFAULT ''`,
    esperado: `ALTER TABLE pedido_temp ADD obs2 NVARCHAR(MAX) DEFAULT '' WITH VALUES`,
  },
  {
    caso: 'the columns of a table',
    sql: `SELECT tab.name, col.name AS coluna FROM sqlite_master tab JOIN pragma_table_info(tab.name) col`,
    esperado:
      `WITH sqlite_master AS (SELECT 'table' AS type, name, name AS tbl_name FROM sys.tables)` +
      ' SELECT tab.name, col.name AS coluna FROM sqlite_master tab' +
      ' CROSS APPLY (SELECT name FROM sys.columns WHERE object_id = OBJECT_ID (tab.name)) col',
  },
])('writes $caso for SQL Server', ({ sql, esperado }) => expect(paraSqlServer(sql)).toBe(esperado));
