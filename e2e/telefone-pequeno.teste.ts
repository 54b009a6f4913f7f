/*
 * Checks that lists, product names and buttons stay usable on a small phone with changed letters
 * and an open keyboard. The keyboard is imitated by a lower window, and room is measured in pixels
 * from the boxes the browser reports. All tests share one page signed in as one seller, and each
 * opens its own screen through abre, while the window size carries over from the test before.
 */
import assert from 'node:assert/strict';
import { before, test } from 'node:test';
import type { Locator, Page } from 'playwright-core';
import { abreApp, entra, espera } from './app.ts';
import { criaRascunho } from './guarda-pedidos.ts';
import { mudaLetras } from './letras-do-telefone.ts';

const TELA = { width: 320, height: 640 };
/**
 * The same phone with 260 of its 640 px of height taken by the keyboard.
 */
const COM_TECLADO = { width: 320, height: 380 };
/** Of a list in which something can still be found, in pixels. */
const ALTURA_UTIL = 150;

const app = await abreApp();
let pagina: Page;

before(async () => {
  pagina = await app.aparelho(TELA);
  await entra(pagina, 'heitor', 'heitor');
  await app.comDados(pagina);
});

/**
 * Loads the route anew and changes the letters afterwards, so every screen measured here has the
 * same setting.
 */
async function abre(rota: string): Promise<void> {
  await pagina.goto(new URL(rota, pagina.url()).href);
  await mudaLetras(pagina, 130);
}

async function temLugar(lista: Locator, altura = ALTURA_UTIL): Promise<void> {
  // An element that is not visible has no box, and the destructuring then throws; callers wait for
  // something on the screen first.
  const { height } = (await lista.boundingBox())!;
  assert.ok(height >= altura, `Sobram ${height} px para a lista`);
}

/** Products of one name differ in strength and pack; the maker, who comes after, is named below. */
async function ateAEmbalagem(linhas: Locator): Promise<void> {
  const nomes = linhas.filter({ hasText: /CLAVULANATO/ }).locator('.nome');
  await nomes.first().waitFor();
  // Returns the names that are cut off, not a yes or no, so a failure tells which products are
  // concerned.
  const cortados = () =>
    nomes.evaluateAll((todos) =>
      todos.flatMap((nome) => {
        const texto = nome.firstChild as Text;
        const embalagem = document.createRange();
        embalagem.setStart(texto, 0);
        // The range ends just before ' COMP', so for 'X 500MG C/ 10 COMP Y' it measures up to the
        // 10 and leaves the maker out. A name without ' COMP' gives -1, and setEnd throws.
        embalagem.setEnd(texto, texto.data.indexOf(' COMP'));
        // Positive when the last line of the measured text ends below the visible box of the name,
        // which is where it is clipped.
        const falta = embalagem.getBoundingClientRect().bottom - nome.getBoundingClientRect().bottom;
        // Up to 5 px are let pass, as the line box reaches somewhat below the letters. The empty
        // array makes flatMap drop the name.
        return falta > 5 ? texto.data : [];
      }),
    );
  await espera(cortados, []);
}

test('budgets of companies with long names leave the orders in sight', async () => {
  const vendas = app.vendas('demo', 58);
  // The id at the end keeps the long names distinct, and the wait below finds company 2 by it.
  // This is written before the screen is opened, so that it reads the new names.
  vendas.exec("UPDATE empresa SET fantasia = 'DISTRIBUIDORA SOLVÉRIA DO BRASIL CURITIBA ' || id");
  vendas.close();
  await abre('/pedido');
  await pagina.locator('app-saldos-de-verba').getByText('CURITIBA 2').waitFor();
  await temLugar(pagina.locator('app-pedido app-lista'));
});

test('a product is found while the keyboard is open, and told apart from the next', async () => {
  const pedido = criaRascunho(app.vendas('demo', 58), 58);
  await abre(`/pedido-generico/${pedido}/itens`);
  await pagina.getByText('Adicionar produtos').click();
  const busca = pagina.locator('app-produto');
  await busca.getByRole('searchbox').fill('clavulanato');
  await pagina.setViewportSize(COM_TECLADO);
  await ateAEmbalagem(busca.locator('produto-listagem'));
  await temLugar(busca.locator('app-lista'));
  // The full height is restored before leaving the search; the import that follows reaches a
  // second product list, which must show names just as completely.
  await pagina.setViewportSize(TELA);
  await busca.getByText('Voltar ao pedido').click();

  await pagina.getByRole('button', { name: 'Importar Cotação' }).click();
  await pagina.getByRole('button', { name: 'Importar Texto' }).click();
  await pagina.getByRole('textbox', { name: 'Lista de produtos' }).fill('Amox clav 3');
  await pagina.getByRole('button', { name: 'Importar', exact: true }).click();
  await pagina.getByText('Amox clav').click();
  await pagina.locator('app-altera-item').getByRole('searchbox').fill('clavulanato');
  await ateAEmbalagem(pagina.locator('app-altera-item produto-listagem'));
});

test('the tap that leaves a note answers, though the buttons of the order come back there', async () => {
  await abre(`/pedido-generico/${criaRascunho(app.vendas('demo', 58), 58)}/totais`);
  await pagina.locator('notas-do-pedido textarea').first().focus();
  // Only after the note has the focus, in the order in which a real keyboard would appear.
  await pagina.setViewportSize(COM_TECLADO);
  const prazo = pagina.locator('pagamento-do-pedido button.prazo');
  // Puts the button at the lower edge, the very place where the buttons of the order return once
  // the note loses the focus through the tap.
  await prazo.evaluate((botao) => botao.scrollIntoView({ block: 'end' }));
  await prazo.tap();
  await pagina.locator('ion-modal').getByText('Prazo de pagamento').waitFor();
});

test('beside the keyboard of a larger phone a search shows several rows', async () => {
  await pagina.setViewportSize({ width: 390, height: 540 });
  // The word serves as route and as part of the tag name, so /cliente is looked for in
  // app-cliente.
  for (const tela of ['cliente', 'produto']) {
    await abre(`/${tela}`);
    const lista = pagina.locator(`app-${tela} app-lista`);
    await lista.locator('.linha').first().waitFor();
    await pagina.locator(`app-${tela}`).getByRole('searchbox').fill('far');
    // Twice the usual minimum, 300 of the 540 px.
    await temLugar(lista, 2 * ALTURA_UTIL);
  }
});
