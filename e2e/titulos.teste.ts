/*
 * Follows one payment from the list of bills to the server and back, and proves by the balance
 * that it was booked once. The test first meets a client without bills, then has the payment
 * refused, then lets the answer to it get lost, and at last downloads the data again. Reading the
 * balance before and after turns the whole path into a single subtraction.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, baixa, baixou, entra, escolhe, fotografaNosDois, lePdf, responde } from './app.ts';

const COM_VENCIDO = 1002;
const SEM_TITULO = 1003;
/**
 * Names the request that app.falha should disturb; the two uses below add the kind of failure.
 * With vezes at 1 only one request is hit, so the next attempt goes through.
 */
const RECEBIMENTO = { metodo: 'POST', caminho: 'api/titulo/recebimento', vezes: 1 };

const app = await abreApp();

async function abreTitulos(pagina: Page, clienteId: number): Promise<void> {
  await pagina.goto(new URL(`/cliente/${clienteId}`, pagina.url()).href);
  await pagina.locator('ion-segment-button', { hasText: 'Títulos' }).click();
  await pagina.getByText('A vencer (').waitFor();
}

function saldoVencido(): number {
  const banco = app.vendas();
  // get() returns the first row only, hence the bill with the earliest due date, the one the test
  // expects on top of the list.
  const titulo = banco.prepare('SELECT saldo FROM TITULO WHERE clienteId = ? ORDER BY dataVencimento').get(COM_VENCIDO);
  banco.close();
  return titulo?.['saldo'] as number;
}

test('a payment for an overdue bill reaches the distributor exactly once', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await baixa(pagina);
  const antes = saldoVencido();

  await abreTitulos(pagina, SEM_TITULO);
  await pagina.getByText('Não existem títulos com esse filtro!').waitFor();
  await fotografaNosDois(pagina, 'titulos-nenhum');

  await abreTitulos(pagina, COM_VENCIDO);
  await pagina.getByLabel('PDF dos títulos').click();
  const [folha] = await lePdf(pagina, () => responde(pagina, 'Sim'));
  // The blanks are matched as doubles, as the text read from the PDF has two between a label and
  // its value.
  assert.match(folha, /Cliente {2}1002 - .*Vencidos.*Vencido {2}R\$/);

  const titulo = pagina.locator('app-titulo').first();
  await titulo.getByText('Venceu').click();
  await fotografaNosDois(pagina, 'titulos-vencido');

  await titulo.getByRole('button', { name: 'Receber' }).click();
  const janela = pagina.locator('app-recebimento-titulos-cliente');
  await janela.locator('input').fill('200,50');
  // Arranged before the click, as the request leaves with it.
  await app.falha({ ...RECEBIMENTO, status: 422, mensagem: 'Título em cobrança judicial.' });
  await janela.getByRole('button', { name: 'Receber' }).click();
  await pagina.getByText('Título em cobrança judicial.').waitFor();
  await fotografaNosDois(pagina, 'recebimento-recusado');
  await responde(pagina);

  // The server books the payment but the app never hears of it, so it has to keep the payment and
  // send it again. This is where a double booking could arise.
  await app.falha({ ...RECEBIMENTO, perdeResposta: true });
  await janela.getByRole('button', { name: 'Receber' }).click();
  await pagina.getByText('O recebimento ficou guardado').waitFor();
  await responde(pagina);
  await titulo.getByText('Recebimento a enviar').waitFor();
  await fotografaNosDois(pagina, 'recebimento-guardado');

  // Opening the client anew is enough for the stored payment to be sent; no button is pressed for
  // it.
  await abreTitulos(pagina, COM_VENCIDO);
  await titulo.getByText('Recebimento enviado').waitFor();
  await pagina.goto(new URL('/conexao?syncDiaria=true', pagina.url()).href);
  await baixou(pagina);
  // A balance of 1000.00 must come back as 799.50; booked twice it would be 599.00. toFixed
  // compares whole cents, since the subtraction of floating-point numbers can leave a tiny
  // remainder.
  assert.equal(saldoVencido().toFixed(2), (antes - 200.5).toFixed(2));
});
