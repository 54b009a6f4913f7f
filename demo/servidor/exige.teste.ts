/*
 * Checks that requests lacking a value the server needs are answered with status 400.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente } = await abreDemonstracao();

test('no account gets an answer to half a question', async () => {
  // The empty uuid shows that a blank value counts as missing; the request doubles as the message
  // of a failed check.
  for (const pedido of [
    'GET api/sync/tabelas',
    'GET api/agenda/online/findAll?dataInicial=2031-01-02&dataFinal=2031-01-02',
    'GET api/agenda/online/findOne',
    'GET api/agenda/online/enderecoCliente',
    'GET api/pedidoTemp/status',
    'GET api/pedidoTemp/auditoria?uuid=',
    'GET api/cotacao',
    'PUT api/versao/salvar?aparelhoId=1',
  ])
    assert.equal((await cliente.chama(pedido)).status, 400, pedido);
  // Here the gap is in the body, not in the query.
  const semVendedores = { banco: 'brivalo', tabela: 'CLIENTE', pagina: 0 };
  assert.equal((await cliente.chama('POST api/sync/tabela', { corpo: semVendedores })).status, 400);
});
