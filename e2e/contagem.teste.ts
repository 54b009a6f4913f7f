/*
 * Counts two products on a shelf and sends the count through a chain of failures: a refusal, no
 * connection, a foreign web page as answer, and an answer that gets lost. After each one the count
 * must still be there, and in the end the server must hold it only once. The steps build on each
 * other, and the phone's database is read directly to see what has been stored.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page, Route } from 'playwright-core';
import { abreApp, entra, espera, fotografaNosDois, responde } from './app.ts';

/**
 * Both the failure set up on the server and the routes set up in the browser use this path.
 */
const ENVIO = 'protheus/rest/UWSA003/incluiest';

const app = await abreApp();

const linhas = (pagina: Page) => pagina.locator('app-produto-contagem');

/**
 * Types key by key, unlike fill, so the field handles the text as it would a person's typing. Rows
 * count from 0.
 */
async function digita(pagina: Page, linha: number, campo: 'Qtd.' | 'Gôndola R$', texto: string): Promise<void> {
  await linhas(pagina).nth(linha).getByLabel(campo).click();
  await pagina.keyboard.type(texto);
}

test('a shelf is counted and reaches the ERP, whatever goes wrong on the way', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'heitor', 'heitor', 'quembo-protheus');
  await app.comDados(pagina);
  await pagina.getByRole('button', { name: 'Menu' }).click();
  await pagina.locator('ion-menu').getByText('Contagem').click();
  await pagina.getByText('Nenhum produto inserido na contagem.').waitFor();
  await fotografaNosDois(pagina, 'contagem-vazia');

  await pagina.getByText('Contar produtos').click();
  const busca = pagina.getByRole('searchbox');
  await busca.fill('dipirona');
  await linhas(pagina).getByText('DIPIRONA').first().waitFor();
  // The dot separates thousands in a quantity: this must arrive as 1200.
  await digita(pagina, 0, 'Qtd.', '1.200');
  await digita(pagina, 0, 'Gôndola R$', '1234,5');
  // The other company's row of the same product.
  await espera(() => linhas(pagina).nth(1).getByLabel('Qtd.').inputValue(), '1.200');
  await busca.fill('fralda');
  await linhas(pagina).getByText('FRALDA').first().waitFor();
  // In a price the dot is a decimal point, just as the comma is above: 7.9 arrives as 7.9 and
  // 1234,5 as 1234.5.
  await digita(pagina, 0, 'Gôndola R$', '7.9');
  await fotografaNosDois(pagina, 'contagem-produtos');

  // The app is closed in the middle of it.
  const guardado = app
    .vendas('quembo-protheus', 58)
    .prepare('SELECT valorGondola FROM CONTAGEM_PRODUTO_TEMP ORDER BY id DESC');
  // The reload must wait until the price is in the database, or it could come before the value was
  // stored. The statement runs anew on each get and returns the newest row.
  await espera(() => guardado.get()?.valorGondola, 7.9);
  await pagina.reload();
  await pagina.getByText('Falta a quantidade').first().waitFor();
  // Dipirona's two company rows count as one product, fralda is the second.
  await pagina.getByText('Enviar contagem de 2 produtos').click();
  await pagina.getByText('Escolha o cliente para contagem!').waitFor();
  await responde(pagina);
  await pagina.getByText('Selecionar um cliente!').click();
  await pagina.locator('ion-modal app-clientes .linha button').first().click();
  await pagina.locator('ion-modal').waitFor({ state: 'detached' });
  await pagina.getByLabel('Contar produtos').click();
  await busca.fill('fralda');
  await linhas(pagina).getByText('FRALDA').first().waitFor();
  // Zero is a valid count, unlike an empty field: the missing quantity is settled by it and it is
  // sent as 0.
  await digita(pagina, 0, 'Qtd.', '0');
  await pagina.getByText('Ver a contagem').click();
  await fotografaNosDois(pagina, 'contagem-pronta');

  await app.falha({ metodo: 'POST', caminho: ENVIO, vezes: 1, status: 422, mensagem: 'Inventário em andamento.' });
  const enviar = pagina.getByText('Enviar contagem de 2 produtos');
  await enviar.click();
  await pagina.getByText('Inventário em andamento.').waitFor();
  await fotografaNosDois(pagina, 'contagem-recusada');
  await responde(pagina);

  // No server is in reach: nothing has left the phone, and a mistake can be put right.
  const guardada = pagina.getByText('guardada! Ela será enviada na próxima sincronização.');
  // The route removes itself after one use, so later attempts get through again.
  await pagina.route(`**/${ENVIO}`, (rota) => rota.abort(), { times: 1 });
  await enviar.click();
  await guardada.waitFor();
  await responde(pagina);
  await fotografaNosDois(pagina, 'contagem-a-corrigir');
  await pagina.getByRole('button', { name: 'Corrigir' }).click();

  // A hotspot wants its login first, and answers for any server.
  const headers = { 'Access-Control-Allow-Origin': '*' };
  // Without a status the reply is a 200, and the header lets the app read it across origins. The
  // app must therefore judge by the content that this was not the ERP.
  const hotspot = { contentType: 'text/html', headers, body: '<!doctype html><html>Wi-Fi grátis! Entre.</html>' };
  await pagina.route(`**/${ENVIO}`, (rota) => rota.fulfill(hotspot), { times: 2 });
  await enviar.click();
  await guardada.waitFor();
  await responde(pagina);
  // The next shelf can be counted.
  await pagina.getByText('Selecionar um cliente!').waitFor();
  await pagina.getByText('Aguardam envio').waitFor();
  await fotografaNosDois(pagina, 'contagem-aguarda');

  // The ERP takes it, but its answer gets lost.
  const perdido = pagina.waitForRequest(`**/${ENVIO}`);
  // The request does reach the server, which stores the count. Only its answer is dropped, so the
  // app has to take the sending as failed.
  const perde = async (rota: Route) => {
    await rota.fetch();
    await rota.abort();
  };
  await pagina.route(`**/${ENVIO}`, perde, { times: 1 });
  // Loading the app again makes it send what is waiting.
  await pagina.reload();
  await perdido;
  await pagina.getByText('Aguardam envio').waitFor();

  const envio = pagina.waitForRequest(`**/${ENVIO}`);
  await pagina.reload();
  // Equal bodies mean that the repeat carries nothing new by which it could pass for a second
  // count.
  assert.equal((await envio).postData(), (await perdido).postData(), 'it comes again as the same count');
  // get returns undefined when there are no rows: the stored count is cleared once its sending is
  // confirmed.
  await espera(() => guardado.get(), undefined);
  const { clienteId, itens } = (await envio).postDataJSON() as { clienteId: number; itens: object[] };
  // The product ids depend on the data, so they are blanked. The key itself stays, because a
  // strict deepEqual tells a missing key from an undefined one.
  const valores = itens.map((item) => ({ ...item, produtoId: undefined }));
  assert.deepEqual(valores, [
    { produtoId: undefined, quantidade: 1200, valorGondola: 1234.5 },
    { produtoId: undefined, quantidade: 0, valorGondola: 7.9 },
  ]);
  const servidor = await app.noServidor('CLIENTE_CONTAGEM_ESTOQUE', 'quembo-protheus');
  const contagem = servidor.prepare('SELECT qnt FROM CLIENTE_CONTAGEM_ESTOQUE WHERE clienteId = ? ORDER BY id');
  // The server has received the count twice, yet there is one row per product: a doubled count
  // would give four values.
  assert.deepEqual(
    contagem.all(clienteId).map(({ qnt }) => qnt),
    [1200, 0],
  );
  // The order that follows in the same shop goes by it.
  const noAparelho = app
    .vendas('quembo-protheus', 58)
    .prepare('SELECT qnt FROM CLIENTE_CONTAGEM_ESTOQUE WHERE clienteId = ? AND produtoId = ?');
  // The first item is the dipirona, so its quantity of 1200 is expected on the phone, and in a
  // single row.
  const [{ produtoId }] = itens as { produtoId: number }[];
  assert.deepEqual(
    noAparelho.all(clienteId, produtoId).map(({ qnt }) => qnt),
    [1200],
  );
});
