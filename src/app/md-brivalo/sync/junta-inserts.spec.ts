/*
 * Compares the statements that go into `juntaInserts` with those that come out.
 */
import { juntaInserts } from './junta-inserts';

// The first case puts brackets, semicolons and VALUES inside texts, which must not be taken for
// SQL, and drops the closing semicolon. In the last, 501 rows give one statement of 500 and one of
// 1.
it.each([
  {
    caso: 'rows of one table',
    comandos: ["INSERT INTO a VALUES(1,'x; )')", "INSERT INTO a VALUES(2,'VALUES (');"],
    juntos: ["INSERT INTO a VALUES(1,'x; )'),(2,'VALUES (')"],
  },
  {
    caso: 'not rows with other columns, nor what is no plain insert',
    comandos: [
      'INSERT INTO a (id) VALUES (1)',
      'INSERT INTO a (id, b) VALUES (1, 2)',
      'INSERT INTO a SELECT * FROM b',
      'INSERT INTO a (id, b) VALUES (3, 4)',
    ],
    juntos: [
      'INSERT INTO a (id) VALUES (1)',
      'INSERT INTO a (id, b) VALUES (1, 2)',
      'INSERT INTO a SELECT * FROM b',
      'INSERT INTO a (id, b) VALUES (3, 4)',
    ],
  },
  {
    caso: 'a limited number of rows',
    comandos: Array.from({ length: 501 }, () => 'INSERT INTO a VALUES(1)'),
    juntos: [`INSERT INTO a VALUES${'(1),'.repeat(499)}(1)`, 'INSERT INTO a VALUES(1)'],
  },
])('joins $caso', ({ comandos, juntos }) => expect(juntaInserts(comandos)).toEqual(juntos));
