/*
 * Downloads tables through the test client as an app would and checks the pages, their headers and
 * the refusals. The tests share one logged-in client, and the last one adds a second login to
 * compare what the two may see.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { DatabaseSync } from 'node:sqlite';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

test('the pages of every table rebuild it in SQLite', async () => {
  const banco = new DatabaseSync(':memory:');
  const tabelas = await cliente.tabelas();
  for (const { descricao } of tabelas) {
    await cliente.baixa(descricao, banco);
    const { headers } = await cliente.pagina(descricao);
    const createTable = headers.get('sqlCreateTable') ?? '';
    // The statement travels in a header, so it has to be short printable ASCII without line
    // breaks.
    assert.ok(createTable.length < 8192 && /^[\x20-\x7e]+$/.test(createTable), descricao);
    // Pages count from 0, so totalPages is the first number past the end.
    assert.equal((await cliente.pagina(descricao, Number(headers.get('totalPages')))).status, 404);
  }
  const { linhas } = banco.prepare('SELECT count(*) AS linhas FROM TABELA_PRECO_PRODUTO').get()!;
  assert.ok(Number(linhas) > 500);
  assert.ok(!tabelas.some(({ descricao }) => descricao === 'pedido_temp'));
});

test('a fault can meet a single page of a table', async () => {
  const caminho = 'api/sync/tabela?tabela=TABELA_PRECO_PRODUTO&pagina=2';
  await cliente.json('POST demo/falhas', { corpo: { metodo: 'POST', caminho, vezes: 1, status: 503 } });
  const respostas = [];
  // The fault is set for one time: page 2 fails at first and comes on the second request.
  for (const numero of [0, 1, 2, 2]) respostas.push((await cliente.pagina('TABELA_PRECO_PRODUTO', numero)).status);
  assert.deepEqual(respostas, [200, 200, 503, 200]);
});

test('tables with unsent orders come without rows, unknown ones not at all', async () => {
  const mantida = await cliente.pagina('pedido_temp');
  assert.match(mantida.headers.get('sqlCreateTable') ?? '', /^CREATE TABLE pedido_temp \(id INTEGER/);
  assert.equal((await mantida.bytes()).length, 0);
  // AGENDA exists, but not in the default database; the next line finds it under 'agenda'.
  for (const tabela of ['nenhuma', 'token', 'sqlite_master', 'AGENDA'])
    assert.equal((await cliente.pagina(tabela)).status, 404);
  assert.equal((await cliente.pagina('AGENDA', 0, 'agenda')).status, 200);
});

test('a login gets only the clients of its own sellers', async () => {
  const clientes = async (c: typeof cliente) => c.inserts(await c.pagina('CLIENTE_VENDEDOR'));
  const heitor = await entra('heitor');
  const doHeitor = await clientes(heitor);
  assert.ok(doHeitor.length > 0);
  assert.ok((await clientes(cliente)).length > doHeitor.length);
  // Naming sellers outside the login is refused, not silently narrowed.
  assert.equal((await heitor.pagina('CLIENTE', 0, 'brivalo', '57,58')).status, 403);
});
