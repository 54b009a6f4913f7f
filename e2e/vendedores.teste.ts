/*
 * Checks what happens to unsent work when the seller changes, and that a browser tab keeps to its
 * own seller. The first test stores two orders and a checkout as seller 57, moves to seller 58 and
 * back, and then has the server take 57 from the login; the notices must name the work left behind
 * at each stage. The second runs two tabs of one sign-in side by side.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, entra, escolhe, fotografa, lePdf, responde } from './app.ts';
import { guardaPedidos } from './guarda-pedidos.ts';

const app = await abreApp();

/**
 * Goes through the menu to the same choice of seller that follows a login, which is why escolhe
 * serves for both.
 */
async function trocaPara(pagina: Page, vendedor: string): Promise<void> {
  await pagina.getByRole('button', { name: 'Menu' }).last().click();
  await pagina.locator('ion-menu').getByText('Trocar vendedor').click();
  await escolhe(pagina, vendedor);
}

test('an order stays in sight when its seller is changed, and when the server takes him from the login', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'HEITOR');
  await app.comDados(pagina);
  await trocaPara(pagina, 'MARINA');
  await app.comDados(pagina);
  guardaPedidos(app.vendas(), {}, {});
  // With using, the connection is closed when the test function ends, also after a failure.
  using vendas = app.vendas();
  vendas.exec("INSERT INTO CHECKOUT_TEMP (uuid, finalizado) VALUES ('a', 1)");
  // The rows were written past the app, so only a reload makes it notice them.
  await pagina.reload();
  await pagina.getByText('Guardado neste aparelho').waitFor();
  await pagina.getByRole('button', { name: 'Menu' }).last().click();
  await pagina.locator('ion-menu').getByText('Trocar vendedor').click();
  // The warning comes before the choice is made and counts both kinds of work: two orders by
  // number, one checkout.
  await pagina.getByText('Ainda não foram enviados como 57 - MARINA DUARTE: 2 pedidos (#1, #2), 1 checkout.').waitFor();
  await fotografa(pagina, 'vendedores-troca');
  await escolhe(pagina, 'HEITOR');
  // Hidden earlier pages may hold the same notice, hence :visible. The locator is evaluated anew
  // on each use, so it also serves after the seller has changed.
  const deixado = pagina.locator('app-trabalho-deixado:visible', { hasText: '2 pedidos (#1, #2)' });
  await fotografa(pagina, 'vendedores-deixado');
  // What stands below is his own.
  await pagina.getByText('Guardado neste aparelho').waitFor({ state: 'detached' });
  await deixado.getByText('Trocar').click();
  await pagina.getByText('Prontos para enviar').waitFor();
  // Back as the owner of the orders, the notice about work left behind has no place any more.
  assert.equal(await deixado.count(), 0);

  // From now on the server grants this login seller 58 only, while the page still works as 57;
  // sending is what brings it to light.
  await app.mudaVendedores('demo', [58]);
  await pagina.getByRole('button', { name: 'Enviar', exact: true }).first().click();
  await pagina.getByText('Este vendedor não pertence ao seu login').waitFor();
  await responde(pagina);
  await pagina.getByText('Seu login não trabalha mais como').waitFor();
  await fotografa(pagina, 'vendedores-perdido');
  // The orders can no longer be sent, so the way out is a PDF, and both must be in it.
  const texto = (await lePdf(pagina, () => responde(pagina, 'Pedidos em PDF'))).join('\n');
  for (const pedido of ['Pedido 1', 'Pedido 2']) assert.ok(texto.includes(pedido), texto);
  await deixado.getByText('Ver').waitFor();
  await fotografa(pagina, 'vendedores-sem-acesso');
});

test('each tab keeps its seller through a reload', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'comercial', 'comercial');
  await escolhe(pagina, 'MARINA');
  // A page of the same context shares cookies and localStorage with the first, but has its own
  // sessionStorage.
  const outra = await pagina.context().newPage();
  await outra.goto(pagina.url());
  await trocaPara(outra, 'HEITOR');
  // Both tabs are reloaded after the second one has switched; if the choice were shared, the first
  // would now name the other seller.
  for (const [aba, vendedor] of [
    [pagina, 'MARINA'],
    [outra, 'HEITOR'],
  ] as const) {
    await aba.reload();
    await aba.getByText(new RegExp(`Você trabalha como .*${vendedor}`)).waitFor();
  }
  await outra.getByRole('button', { name: 'Menu' }).last().click();
  await outra.locator('ion-menu').getByText('Sair').click();
  await responde(outra, 'Sair');
  // Signing out, unlike the seller, holds for both tabs: the first goes to the login without being
  // touched.
  await pagina.waitForURL('**/login**');
});
