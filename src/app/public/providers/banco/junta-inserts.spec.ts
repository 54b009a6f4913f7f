/*
 * Checks how the inserts of a downloaded page are joined into fewer statements for another table,
 * and that a statement for any other table is refused. The cases call juntaInserts with table a
 * and destination nova and compare whole texts, so spaces count too.
 */
import { comDestino, juntaInserts } from './junta-inserts';

// Rows join only while the text before their values is the same and the limit is not reached: 501
// equal rows give one statement with 500 and one with the last.
it.each([
  {
    caso: 'rows of one table, whose name stays where it is a value',
    comandos: ["INSERT INTO a VALUES(1,'x; )','a')", "INSERT INTO a VALUES(2,'INSERT INTO a VALUES (','');"],
    juntos: ["INSERT INTO nova VALUES(1,'x; )','a'),(2,'INSERT INTO a VALUES (','')"],
  },
  {
    caso: 'rows of a server that puts names in quotes',
    comandos: ['INSERT INTO "A" ("id") VALUES (1)', 'INSERT INTO "A" ("id") VALUES (2)'],
    juntos: ['INSERT INTO nova ("id") VALUES (1),(2)'],
  },
  {
    caso: 'not rows with other columns, nor what is no plain insert',
    comandos: [
      'INSERT INTO a (id) VALUES (1)',
      'INSERT INTO a (id, a) VALUES (1, 2)',
      'INSERT OR REPLACE INTO "A" SELECT * FROM b',
      'INSERT INTO a (id, a) VALUES (3, 4)',
    ],
    juntos: [
      'INSERT INTO nova (id) VALUES (1)',
      'INSERT INTO nova (id, a) VALUES (1, 2)',
      'INSERT OR REPLACE INTO nova SELECT * FROM b',
      'INSERT INTO nova (id, a) VALUES (3, 4)',
    ],
  },
  {
    caso: 'a limited number of rows',
    comandos: Array.from({ length: 501 }, () => 'INSERT INTO a VALUES(1)'),
    juntos: [`INSERT INTO nova VALUES${'(1),'.repeat(499)}(1)`, 'INSERT INTO nova VALUES(1)'],
  },
])('joins $caso', ({ comandos, juntos }) => expect(juntaInserts(comandos, 'a', 'nova')).toEqual(juntos));

// The whole name is compared, so ab is not a. DELETE and DROP do not match TABELA at all, which
// leaves an empty name that equals no table.
it.each(['INSERT INTO ab VALUES(1)', 'DELETE FROM a', 'DROP TABLE a'])('lets no page run "%s"', (comando) =>
  expect(() => juntaInserts([comando], 'a', 'nova')).toThrow('Comando inesperado'),
);

// The name is found whatever its case, and the column of the same name stays.
it('makes the new table with the columns of the old one', () =>
  expect(comDestino('CREATE TABLE IF NOT EXISTS cliente (cliente TEXT)', 'CLIENTE', 'nova')).toBe(
    'CREATE TABLE IF NOT EXISTS nova (cliente TEXT)',
  ));
