/*
 * Tries the cloud store and the support tasks with several logins: who may read, who may write and
 * who receives a task. The tests run against one demonstration.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

test('the account entry is readable without a login and tells nothing secret', async () => {
  const resposta = await cliente.chama('GET nuvem/appConfig/demo.json', { cabecalhos: { Authorization: '' } });
  // Compares the names in their order too, so any further field of the account fails here.
  assert.deepEqual(Object.keys((await resposta.json()) as object), ['idConta', 'identificadorConta', 'nome', 'flags']);
  assert.equal((await cliente.chama('GET nuvem/appConfig/outra.json')).status, 404);
});

test('sellers may send a database to support, only developers may change settings', async () => {
  const envia = async (login: string, caminho: string) => {
    // The cloud doesn't take the token of the session, so each login first fetches its own for it.
    const { tokenNuvem } = await (await entra(login)).json<{ tokenNuvem: string }>('GET api/usuarioConta/dadosGerais');
    const cabecalhos = { Authorization: `Bearer ${tokenNuvem}` };
    return (await cliente.chama(`PUT nuvem/${caminho}`, { corpo: ['a'], cabecalhos })).status;
  };
  assert.equal(await envia('heitor', 'suporte/erro/1_58_20261223100000_brivalo.db'), 200);
  assert.equal(await envia('heitor', 'appConfig/flagsBrivalo.json'), 403);
  assert.equal(await envia('suporte', 'appConfig/flagsBrivalo.json'), 200);
  // What was sent to support has no route for reading, not even for a file that has just arrived.
  assert.equal((await cliente.chama('GET nuvem/suporte/erro/1_58_20261223100000_brivalo.db')).status, 404);
  // Without a cloud token the answer is 401, while a valid one with too few rights gets 403.
  assert.equal((await cliente.chama('PUT nuvem/suporte/erro/a.db', { corpo: ['a'] })).status, 401);
});

test('a support task reaches the login that it is meant for, once', async () => {
  const corpo = { tipo: 'copia', banco: 'brivalo', sql: '', loginId: 158, identificadorConta: 'demo' };
  const suporte = await entra('suporte');
  const { id } = await suporte.json<{ id: number }>('POST api/suporte/tarefa', { corpo });
  const heitor = await entra('heitor');
  const busca = (c: typeof cliente) => c.chama(`GET api/suporte/tarefa/${id}`);
  // The wrong login gets 404 and doesn't use the task up: its addressee still receives it on the
  // next line.
  assert.equal((await busca(cliente)).status, 404);
  assert.equal(((await (await busca(heitor)).json()) as { autorId: number }).autorId, 199);
  // The first fetch has consumed it.
  assert.equal((await busca(heitor)).status, 404);
  assert.equal((await cliente.chama('POST api/suporte/tarefa', { corpo })).status, 403);
});
