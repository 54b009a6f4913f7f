import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, avisou, baixou, entra, escolhe, fotografa, responde } from './app.ts';
import { interrompeDownload } from './interrompe-download.ts';

const app = await abreApp();

interrompeDownload({ app, onde: 'navegador', abre: () => app.aparelho(), vendas: () => app.vendas() });

test("pictures that are all there come again only at the seller's word", async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'heitor', 'heitor');
  await app.comDados(pagina);
  const pedidas: string[] = [];
  pagina.on('request', (pedido) => /imgAws\/./.test(pedido.url()) && pedidas.push(pedido.url()));
  const sincroniza = async () => {
    await pagina.goto(new URL('/conexao', pagina.url()).href);
    await pagina.getByText('Sincronize as Imagens').click();
  };
  await sincroniza();
  await baixou(pagina);
  const todas = pedidas.length;
  assert.ok(todas > 0);
  await sincroniza();
  await responde(pagina, 'Não');
  await pagina.getByText('Sincronize as Imagens').waitFor();
  assert.equal(pedidas.length, todas);
});

test('an ended session leads back to the login, with the data still there', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await pagina.waitForURL('**/home');
  await app.falha({
    metodo: 'POST',
    caminho: 'api/tokentovtx/renovar',
    vezes: 1,
    status: 401,
    mensagem: 'Sessão encerrada.',
  });
  await pagina.goto(pagina.url().replace('/home', '/conexao'));
  await avisou(pagina, 'Sua sessão terminou');
  await pagina.waitForURL('**/login**');
  await fotografa(pagina, 'sessao-encerrada');
});
