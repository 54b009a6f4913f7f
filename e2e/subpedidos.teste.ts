/*
 * Builds an order from super offer items alone, changes and deletes items, and sends it although
 * the first answer gets lost. The amounts on screen are followed through each change, then what
 * the server received is compared. Finishing is tried once without a payment term, which must be
 * refused, and again after one has been chosen on the items tab. The helpers leave the page where
 * the next one expects it, so their order matters.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, fotografaNosDois, responde } from './app.ts';
import { abreAba, abrePedido, abreSegmento, voltaDosProdutos } from './pedido.ts';

const app = await abreApp();

async function abreItens(conta: string, assistente = 'generico'): Promise<Page> {
  const pagina = await abrePedido(app, conta, assistente);
  await pagina.getByText('Ir para os itens').click();
  return pagina;
}

/** Through the product search, which stays open. `listado` names the product, or the table that it is listed under too. */
async function insere(pagina: Page, listado: RegExp, quantidade: number): Promise<void> {
  // Matches against the whole text of a row. Where a product is listed under several tables, the
  // pattern can name the table as well, and the s flag lets it span lines.
  const linha = pagina.locator('app-produto produto-listagem', { hasText: listado });
  await linha.first().click();
  await pagina.getByLabel('Quantidade').fill(String(quantidade));
  await pagina.getByRole('button', { name: /^Inserir · / }).click();
  // The search can be used again once the quantity field is gone.
  await pagina.getByLabel('Quantidade').waitFor({ state: 'detached' });
}

/** Finishes the order and sends it twice, since the answer to the first time is lost. */
async function finalizaEEnvia(pagina: Page, comSplash = false): Promise<void> {
  await pagina.getByText('FINALIZAR PEDIDO').click();
  // For orders that raise one more question before they are finished; it is declined.
  if (comSplash) await responde(pagina, 'Não');
  await pagina.waitForURL('**/pedido');
  // The amount is fixed, so this helper fits an order of 761,70 that is alone in the list.
  await pagina.getByText('Total de pedidos R$ 761,70').waitFor();
  await app.enviaSemResposta(pagina);
}

test('an order of a super offer alone reaches the server once, at its own term', async () => {
  const pagina = await abreItens('vorlan', 'vorlan');
  await abreSegmento(pagina, 'Super Oferta');
  await pagina.getByText('Adicionar produtos').click();
  await insere(pagina, /ABSORVENTE KORVALDI/, 20);
  await insere(pagina, /PLENAVIX SUAVE.*LIMPA ESTOQUE/s, 10);
  await fotografaNosDois(pagina, 'super-oferta-produtos');
  await voltaDosProdutos(pagina);

  await pagina.locator('app-linha', { hasText: 'KORVALDI' }).locator('produto-listagem').click();
  await pagina.getByLabel('Quantidade').fill('30');
  // 30 × (22,82 + 2,57) = 761,70, so the button's total includes the ST.
  await pagina.getByRole('button', { name: 'Alterar · R$ 761,70' }).click();
  // 30 at 22,82 with 2,57 of ST; ten at 7,47 with 0,84 come and go.
  const fecho = pagina.locator('fecho-da-super-oferta');
  // 10 × (7,47 + 0,84) = 83,10 for the second item brings 761,70 up to 844,80. Deleting it below
  // must lead back to 761,70.
  await fecho.getByText('R$ 844,80').waitFor();
  await pagina.locator('app-linha', { hasText: 'PLENAVIX' }).locator('ion-checkbox').click();
  await pagina.getByText('Excluir 1 item').click();
  await responde(pagina, 'Excluir');
  await fecho.getByText('R$ 761,70').waitFor();
  await pagina.locator('app-detalhe-pedido .resumo').getByText('R$ 761,70').waitFor();
  await abreAba(pagina, 'Totais');
  await fotografaNosDois(pagina, 'super-oferta-totais');
  // No term has been chosen yet, so an alert has to come up in place of the order list.
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.locator('ion-alert', { hasText: 'prazo' }).waitFor();
  await fotografaNosDois(pagina, 'super-oferta-sem-prazo');
  await responde(pagina);
  await abreAba(pagina, 'Itens');
  await fecho.locator('ion-select').click();
  await fotografaNosDois(pagina, 'super-oferta-prazos');
  await pagina.locator('ion-action-sheet button', { hasText: 'Prazo - ' }).first().click();
  // The sheet covers the tabs, so it has to be gone before the next one is opened.
  await pagina.locator('ion-action-sheet').waitFor({ state: 'detached' });
  await fotografaNosDois(pagina, 'super-oferta-itens');
  await abreAba(pagina, 'Totais');
  await finalizaEEnvia(pagina, true);
  // The order's 761.7 appears once, although it was sent twice.
  assert.deepEqual(await app.recebidos('vorlan'), [[0], [761.7, [2360, 30]]]);
});
