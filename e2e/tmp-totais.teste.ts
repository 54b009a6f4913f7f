/*
 * Walks through orders of three accounts up to a quotation link, the totals with one and two
 * products, and a bonus paid from a budget, and takes a picture of each. Apart from the waits
 * there are no checks: a test fails only when a step can't be carried out. The helpers insere and
 * abreProdutos carry the part the orders have in common, and the product search must be left with
 * voltaDosProdutos before the order's own tabs are used.
 */
import { test } from 'node:test';
import { abreApp, fotografa, marca, responde } from './app.ts';
import { abreAba, abrePedido, abreSegmento, negocia, voltaDosProdutos } from './pedido.ts';
import type { Page } from 'playwright-core';

const app = await abreApp();
const insere = async (pagina: Page, produto: string, quantidade: number) => {
  const janela = await negocia(pagina, produto, quantidade);
  // The name must show an amount beginning with 1 to 9, so the click waits until the price is
  // worked out: 'R$ 0,00' doesn't match, and neither would an amount below one real.
  await janela.getByRole('button', { name: /^Inserir · R\$ [1-9]/ }).click();
  await janela.waitFor({ state: 'detached' });
};
const abreProdutos = async (pagina: Page) => {
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
};

test('cotação', async () => {
  const pagina = await abrePedido(app, 'demo', 'generico');
  // If the payment term can't be chosen, the test goes on with the one already set.
  await marca(pagina, 'Prazo', 'Prazo - 28/42/56 DIAS').catch(() => undefined);
  await abreProdutos(pagina);
  await insere(pagina, 'NAPROQUIL 550MG C/ 10 COMP', 10);
  await voltaDosProdutos(pagina);
  await pagina.getByRole('button', { name: 'Cotação' }).click();
  await pagina.getByText('Criar Link').click();
  await pagina.locator('ion-alert').waitFor();
  // The alert is in the document before it has settled, so the picture waits half a second.
  await pagina.waitForTimeout(500);
  await fotografa(pagina, 't-cotacao');
  await responde(pagina, 'CANCELAR');
});

test('nexilo', async () => {
  const pagina = await abrePedido(app, 'nexilo', 'nexilo');
  await marca(pagina, 'Estabelecimento 2', 'SOLVÉRIA FILIAL SC');
  await marca(pagina, 'Tabela de preço', 'ATACADO', 2);
  await abreProdutos(pagina);
  await insere(pagina, 'NAPROQUIL 550MG C/ 10 COMP', 12);
  await voltaDosProdutos(pagina);
  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').first().click();
  await pagina.locator('ion-modal').getByText('FLEXIVEL').click();
  await pagina.getByText('PARCELAR PEDIDO').waitFor();
  await fotografa(pagina, 't-nexilo-uma');
  // Adds a second product to the same order, so that the two pictures show the totals with one
  // item and with two.
  await abreAba(pagina, 'Itens');
  await pagina.getByText('Adicionar produtos').click();
  await insere(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 72);
  await voltaDosProdutos(pagina);
  await abreAba(pagina, 'Totais');
  // No text is known here that marks the end of the recalculation, so a fixed pause stands before
  // the picture.
  await pagina.waitForTimeout(1500);
  await fotografa(pagina, 't-nexilo-duas');
});

test('quarvo', async () => {
  const pagina = await abrePedido(app, 'quarvo');
  await marca(pagina, 'Prazo', 'Prazo - 28 DIAS').catch(() => undefined);
  await abreProdutos(pagina);
  await insere(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 40);
  await voltaDosProdutos(pagina);
  await abreAba(pagina, 'Bonificações');
  await abreSegmento(pagina, 'Produtos');
  await pagina.getByText('Bonificar por verba').click();
  const janela = pagina.locator('ion-modal');
  await janela.locator('button.verba').first().click();
  await janela.getByRole('textbox').first().fill('1');
  await janela.getByText('ADICIONAR').click();
  // Until the window is gone it would cover the bonus in the picture.
  await janela.waitFor({ state: 'detached' });
  await pagina.waitForTimeout(800);
  await fotografa(pagina, 't-quarvo-bonus');
});
