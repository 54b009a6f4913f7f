/*
 * Checks downloads in the browser: the shared interruption tests, the repeated download of
 * pictures, and a session that ends on the way. The picture test counts requests rather than
 * looking at the screen. The session test makes the server answer 401 once at two different
 * moments and expects the same way back through the login both times.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, avisou, baixou, entra, fotografa, responde } from './app.ts';
import { interrompeDownload } from './interrompe-download.ts';

const app = await abreApp();

interrompeDownload({ app, onde: 'navegador', abre: () => app.aparelho(), vendas: () => app.vendas() });

test("pictures that are all there come again only at the seller's word", async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'heitor', 'heitor');
  await app.comDados(pagina);
  const pedidas: string[] = [];
  // The dot after the slash asks for at least one more character, so a request for the bare folder
  // doesn't count.
  pagina.on('request', (pedido) => /imgAws\/./.test(pedido.url()) && pedidas.push(pedido.url()));
  const sincroniza = async () => {
    await pagina.goto(new URL('/conexao', pagina.url()).href);
    await pagina.getByText('Sincronize as Imagens').click();
  };
  await sincroniza();
  await baixou(pagina);
  const todas = pedidas.length;
  // Without this, a first run that asked for no picture would make the comparison at the end pass
  // with 0 and 0.
  assert.ok(todas > 0);
  await sincroniza();
  // The second run asks first; after "Não" the number of requests must stand where the first run
  // left it.
  await responde(pagina, 'Não');
  await pagina.getByText('Sincronize as Imagens').waitFor();
  assert.equal(pedidas.length, todas);
});

test('an ended session leads back to the login and nothing else, also in the middle of a download', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'heitor', 'heitor');
  await pagina.waitForURL('**/home');
  const termina = (caminho: string) =>
    app.falha({ metodo: 'POST', caminho, vezes: 1, status: 401, mensagem: 'Sessão encerrada.' });
  /** A dialog over the login would be in the way. */
  const volta = async () => {
    await avisou(pagina, 'Sua sessão terminou');
    await pagina.waitForURL('**/login**');
    await fotografa(pagina, 'sessao-encerrada');
    await pagina.getByLabel('Senha', { exact: true }).fill('heitor');
    await pagina.getByRole('button', { name: 'Entrar' }).click();
    await pagina.waitForURL('**/home');
  };
  const abreConexao = () => pagina.goto(new URL('/conexao', pagina.url()).href);
  // The failure has to be set before the page opens, because opening it is what renews the
  // session.
  await termina('api/tokentovtx/renovar');
  await abreConexao();
  await volta();
  // Here the renewal succeeds and the 401 strikes the download itself, in the request for one
  // table.
  await termina('api/sync/tabela?tabela=TABELA_PRECO');
  await abreConexao();
  await pagina.getByRole('button', { name: 'Sincronizar', exact: true }).click();
  await volta();
});
