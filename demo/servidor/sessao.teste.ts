/*
 * Checks over HTTP how the demo server answers a failed login, ties a session to its token and
 * signature, lets it expire, guards the gateway with a second token, and limits which pages may
 * read answers. The tests share one client that is signed in from the start; a test that needs
 * another header passes it along with the single call.
 */
import assert from 'node:assert/strict';
import { mock, test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const ORIGEM = 'http://localhost:8100';
const { cliente } = await abreDemonstracao([ORIGEM]);

test('an unknown login and a wrong password get the same answer', async () => {
  const tenta = async (corpo: object) => {
    const resposta = await cliente.chama('POST api/usuarioConta/login', { corpo });
    return [resposta.status, await resposta.json()];
  };
  const semLogin = await tenta({ identificadorConta: 'demo', login: 'ninguem', senha: 'demo' });
  const semSenha = await tenta({ identificadorConta: 'demo', login: 'demo', senha: 'errada' });
  assert.equal(semLogin[0], 401);
  // Status and body are compared together, since a different message would tell which logins
  // exist.
  assert.deepEqual(semLogin, semSenha);
});

test('a session needs its token and the signature made with it', async () => {
  const dados = 'GET api/usuarioConta/dadosGerais';
  // An empty x-frase-sec is read as start 0 without a phrase, which matches no signature.
  const casos: Record<string, string>[] = [
    { Authorization: '' },
    { Authorization: 'Bearer demo.outro' },
    { 'x-frase-sec': '3.11aabb' },
    { 'x-frase-sec': '' },
  ];
  for (const cabecalhos of casos) assert.equal((await cliente.chama(dados, { cabecalhos })).status, 401);
  assert.equal((await cliente.chama(dados)).status, 200);
});

test('a session ends after a month', async () => {
  // 31 days is one more than a session lasts. Mocking Date alone leaves the timers real for the
  // request.
  mock.timers.enable({ apis: ['Date'], now: Date.now() + 31 * 24 * 60 * 60_000 });
  const { status } = await cliente.chama('GET api/usuarioConta/dadosGerais');
  // The clock goes back before the assertion, or a failure would leave the later tests in the
  // future.
  mock.timers.reset();
  assert.equal(status, 401);
});

test('the gateway wants its own token, and the session renews it', async () => {
  const tabelas = 'GET api/sync/tabelas?vendedoresIds=57';
  assert.equal((await cliente.chama(tabelas, { cabecalhos: { 'x-token-vtx': 'vencido' } })).status, 403);
  const { tokenToVtx } = await cliente.json<{ tokenToVtx: string }>('POST api/tokentovtx/renovar', { corpo: {} });
  assert.equal((await cliente.chama(tabelas, { cabecalhos: { 'x-token-vtx': tokenToVtx } })).status, 200);
});

test('only pages of the app may read answers', async () => {
  const permitida = async (Origin: string) => {
    const resposta = await cliente.chama('OPTIONS api/sync/tabela', { cabecalhos: { Origin } });
    return resposta.headers.get('Access-Control-Allow-Origin');
  };
  assert.equal(await permitida(ORIGEM), ORIGEM);
  assert.equal(await permitida('http://outro.example'), null);
});
