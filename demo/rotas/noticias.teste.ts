/*
 * Marks one piece of news as read and deleted and checks, in freshly downloaded databases, that
 * the mark shows for that login and not for another.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

test('read and deleted news are marked in the next download of the login that did it', async () => {
  const marcas = async (c: typeof cliente) => {
    const noticias = (await c.baixa('NOTICIA')).prepare('SELECT id, isLida, isExcluida FROM NOTICIA ORDER BY id DESC');
    return noticias.all().map(({ id, isLida, isExcluida }) => [id, isLida, isExcluida]);
  };
  const heitor = await entra('heitor');
  // The newest one is taken, whatever its id, and the others serve to show that nothing else
  // changes.
  const [antes, ...outras] = await marcas(cliente);
  const [id] = antes;
  // Unmarked at first, or the test would prove nothing.
  assert.deepEqual(antes, [id, 0, 0]);
  await cliente.json('POST api/noticia/lida', { corpo: [id] });
  await cliente.json('POST api/noticia/excluida', { corpo: [id] });
  assert.deepEqual(await marcas(cliente), [[id, 1, 1], ...outras]);
  assert.deepEqual(await marcas(heitor), [antes, ...outras]);
});
