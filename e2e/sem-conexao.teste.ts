/*
 * Takes a promoter through a day without a connection and then sends his work. Requests to the
 * server are cut off after the first load of data, while two checkouts and one refuelling are
 * entered with photos and stay on the device. A first attempt to send fails and must lose nothing.
 * After the block is lifted a second one delivers all three, which is checked by the successful
 * answers that the page has seen.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, avisou, entra, espera, fotografa, responde } from './app.ts';

const app = await abreApp();
/** All but the databases and files of the device. */
const SERVIDOR = /\/api\/(?!banco|arquivos)/;
/**
 * A relative path, so the tests have to be started from the project's root.
 */
const FOTO = 'demo/dados/noticia-premiacao.jpg';

const toca = (pagina: Page, botao: string) => pagina.getByRole('button', { name: botao, exact: true }).click();
const abre = (pagina: Page, caminho: string) => pagina.goto(new URL(caminho, pagina.url()).href);

async function adicionaFoto(pagina: Page): Promise<void> {
  // The wait for the file chooser begins before the click; begun afterwards, it could miss the
  // event.
  const [escolha] = await Promise.all([
    pagina.waitForEvent('filechooser'),
    pagina.getByText('Adicionar foto').first().click(),
  ]);
  await escolha.setFiles(FOTO);
}

test('a promoter without a connection goes from shop to shop, and his work arrives later, once', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'heitor', 'heitor');
  await app.comDados(pagina);
  const chegaram: string[] = [];
  // Notes successful POSTs alone, as path and idempotency key. An attempt that is cut off gets no
  // response and leaves no entry.
  pagina.on('response', (resposta) => {
    const pedido = resposta.request();
    if (
      /promotorCheckout\/salvar|abastecimento\/salvar/.test(pedido.url()) &&
      pedido.method() === 'POST' &&
      resposta.ok()
    )
      chegaram.push(`${new URL(pedido.url()).pathname} ${pedido.headers()['idempotency-key']}`);
  });
  // Set up after the data has arrived, because the forms offer clients from the device. For
  // example, /api/promotorCheckout/salvar is aborted, while paths beginning with /api/banco get
  // through.
  await pagina.context().route(SERVIDOR, (pedido) => pedido.abort());

  // The index picks the client and the text fills the answers, so the two checkouts differ in
  // both.
  for (const [i, resposta] of ['limpa', 'vazia'].entries()) {
    await abre(pagina, '/promotor-checkout');
    await pagina.locator('app-promotor-checkout button.cartao').first().click();
    await pagina.getByText('Selecione um cliente').click();
    await pagina.locator('ion-modal app-clientes .linha').nth(i).getByRole('button').first().click();
    await pagina.locator('ion-modal').waitFor({ state: 'detached' });
    await adicionaFoto(pagina);
    await pagina.getByLabel('Abrir a imagem').waitFor();
    for (const campo of await pagina.locator('app-promotor-checkout textarea').all()) await campo.fill(resposta);
    await toca(pagina, 'Enviar checkout');
    await responde(pagina, 'Enviar');
    await pagina.getByText('Checkout guardado!').waitFor();
    await responde(pagina);
  }
  await pagina.getByText('Aguardam envio').waitFor();
  await fotografa(pagina, 'checkouts-aguardam');

  // Android closes the app behind the camera.
  await abre(pagina, '/abastecimento/novo');
  await pagina.getByText('Veículo particular').click();
  await pagina.getByLabel('Placa').fill('ABC1D23');
  await pagina.getByLabel('Quilometragem').fill('1200');
  await adicionaFoto(pagina);
  await pagina.getByLabel('Abrir a imagem').waitFor();
  const rascunho = app
    .vendas('demo', 58)
    .prepare("SELECT count(*) AS n FROM RASCUNHO_FORMULARIO WHERE parte = 'fotos'");
  // The photo is stored a moment after it appears. Leaving the form before its draft is in the
  // table could lose it.
  await espera(() => rascunho.get()?.n, 1);
  await abre(pagina, '/abastecimento');
  // The draft is listed by plate and mileage, with 1200 written as 1.200.
  const comecado = pagina.getByRole('button', { name: 'ABC1D23 1.200 km' });
  await comecado.waitFor();
  await fotografa(pagina, 'abastecimento-comecado');
  await comecado.click();
  // The form is filled from the draft after it opens, so the value is polled rather than read
  // once.
  await espera(() => pagina.getByLabel('Placa').inputValue(), 'ABC1D23');
  await pagina.getByLabel('Abrir a imagem').waitFor();
  await pagina.getByRole('radio', { name: 'ETANOL' }).click();
  await fotografa(pagina, 'abastecimento-de-volta');
  await toca(pagina, 'Salvar abastecimento');
  await avisou(pagina, 'Abastecimento salvo!');
  await pagina.waitForURL('**/abastecimento');

  // Home names all of it, and one tap sends it once there is a connection.
  await abre(pagina, '/home');
  const guardado = pagina.locator('app-trabalho-guardado');
  await guardado.getByText('1 abastecimento').waitFor();
  await fotografa(pagina, 'inicio-com-trabalho-guardado');
  const envia = () => guardado.getByRole('button', { name: 'Enviar', exact: true }).first().click();
  // Still without a connection: the message has to come, and the checkouts must still be listed
  // after it.
  await envia();
  await pagina.getByText('Nada se perdeu').waitFor();
  await responde(pagina);
  await guardado.getByText('2 checkouts').waitFor();
  await pagina.context().unroute(SERVIDOR);
  await envia();
  await guardado.getByText('Guardado neste aparelho').waitFor({ state: 'detached' });
  await espera(() => chegaram.length, 3);
  // Two checkouts and one refuelling make three entries. If one had been sent again under the same
  // key, the set would be smaller.
  assert.equal(new Set(chegaram).size, 3, 'each once');
  await abre(pagina, '/promotor-checkout');
  // count() does not wait, so the page has to be ready first; otherwise zero would prove nothing.
  await pagina.getByText('Por favor, escolha').waitFor();
  assert.equal(await pagina.getByText('Aguardam envio').count(), 0);
});
