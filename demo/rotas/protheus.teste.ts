/*
 * Sends stock counts of one customer to the Protheus route and then downloads the shelf table to
 * see what stayed. That route wants headers from the login data, so they are fetched before the
 * test runs.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente } = await abreDemonstracao();
const { headersProtheus: cabecalhos } = await cliente.json<{ headersProtheus: Record<string, string> }>(
  'GET api/usuarioConta/dadosGerais',
);

/** Of seller 57. */
const CLIENTE = 1001;

async function envia(itens: object[], dados: object = {}): Promise<number> {
  // The spread comes last so that a test can replace a default, as with the seller below.
  const corpo = { clienteId: CLIENTE, vendedorId: 57, dataContagem: '2026-12-23 09:30:00', itens, ...dados };
  return (await cliente.chama('POST protheus/rest/UWSA003/incluiest', { corpo, cabecalhos })).status;
}

test('a shelf holds what was counted last, whole or not at all', async () => {
  const item = (produtoId: number, quantidade: number) => ({ produtoId, quantidade, valorGondola: 9.9 });
  assert.equal(await envia([item(101, 5), item(102, 1)]), 200);
  assert.equal(await envia([item(101, 7)]), 200);
  // Product 101 goes in before -1 is refused, so a 9 would stay without the rollback.
  assert.equal(await envia([item(101, 9), item(-1, 1)]), 422);
  assert.equal(await envia([item(101, 9)], { vendedorId: 999 }), 403);
  const sql = 'SELECT produtoId, qnt FROM CLIENTE_CONTAGEM_ESTOQUE WHERE clienteId = ?';
  const linhas = (await cliente.baixa('CLIENTE_CONTAGEM_ESTOQUE')).prepare(sql).all(CLIENTE);
  assert.deepEqual(
    linhas.map(({ produtoId, qnt }) => [produtoId, qnt]),
    [[101, 7]],
  );
});
