/*
 * Shows what happens to an order's totals when it goes to another client, by three routes: cloning
 * it, changing the client in its header, and entering the same items anew for that client. Each
 * account gets a test of its own, which prints the summary after each route and takes screenshots
 * along the way. The figures are meant to be compared by eye, as nothing is asserted; a test fails
 * when a step cannot find its element.
 */
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, marca, responde } from './app.ts';
import { abreAba, abrePedido, leitor, negocia, novoPedido, voltaDosProdutos } from './pedido.ts';

const app = await abreApp();
/**
 * Account names separated by commas and used as they are, so without spaces around them.
 */
const CONTAS = (process.env.CONTAS ?? 'demo').split(',');
const CLIENTE = process.env.CLIENTE ?? '1012';
/**
 * The texts serve both as the search and as the match in the list, so they must appear there
 * literally. "as const" keeps each pair typed as a name and a number.
 */
const PRODUTOS = [['ROSUVAMECI 5MG C/ 60 COMP', 20], ['SHAMPOO GUARIVEX ANTICASPA', 10]] as const;
const resumo = (pagina: Page) => pagina.locator('assistente-do-pedido .resumo').innerText();

async function insereTudo(pagina: Page) {
  await abreAba(pagina, 'Itens');
  await pagina.getByRole('button', { name: 'Adicionar produtos' }).first().click();
  for (const [produto, q] of PRODUTOS) {
    const janela = await negocia(pagina, produto, q);
    await janela.getByRole('button', { name: 'Inserir' }).last().click();
    // The window must close before the next product is searched for in the list beneath.
    await janela.waitFor({ state: 'detached' });
  }
  await voltaDosProdutos(pagina);
}

for (const conta of CONTAS) {
  test(conta, async () => {
    // Two accounts use a wizard with another name; for the others the account's name is the
    // wizard's.
    const assistente = ({ demo: 'generico', 'sankhya-multi': 'sankhya' } as Record<string, string>)[conta] ?? conta;
    // Uses pagina before its declaration, which works because foto is first called after the next
    // line has run.
    const foto = (nome: string) => pagina.screenshot({ path: `e2e/imagens/rascunho-${conta}-${nome}.png` });
    const pagina = await abrePedido(app, conta, assistente);
    await insereTudo(pagina);
    await pagina.waitForTimeout(700);
    console.log(conta, 'para 1022:', await resumo(pagina));
    const vendedor = await pagina.evaluate(() => Object.entries(localStorage).map(([k, v]) => `${k}=${v}`.slice(0, 80)));
    await foto('1-itens');

    // Clone.
    await pagina.goto(new URL('/pedido', pagina.url()).href);
    await pagina.getByLabel('Opções de Pedido').first().press('Enter');
    await pagina.locator('ion-action-sheet').last().getByText('Clonar', { exact: true }).click();
    await pagina.locator('ion-modal ion-searchbar input').fill(CLIENTE);
    // Gives the search time to narrow the list, since the first checkbox is taken whatever it
    // belongs to.
    await pagina.waitForTimeout(900);
    await foto('2-clone');
    await pagina.locator('ion-modal app-lista').getByRole('checkbox').first().click();
    await pagina.getByRole('button', { name: /^Selecionar 1/ }).click();
    await responde(pagina, 'Sim');
    await pagina.waitForTimeout(2500);
    await foto('3-clonado');
    const alerta = pagina.locator('ion-alert');
    // Several alerts may follow one another. Each is printed and closed by its last button, until
    // none has come up after half a second.
    while (await alerta.count()) {
      console.log('alerta', await alerta.innerText());
      await alerta.getByRole('button').last().click();
      await pagina.waitForTimeout(500);
    }
    console.log(conta, 'clone:', pagina.url(), await resumo(pagina));

    // Header.
    await pagina.goto(new URL(`/pedido-${assistente}/1/dados`, pagina.url()).href);
    // The address has 1 where novoPedido puts 0 and a client, so here the client is changed on an
    // order that exists already.
    await pagina.locator('button.cliente').click();
    await pagina.locator('ion-modal ion-searchbar input').fill(CLIENTE);
    await pagina.waitForTimeout(900);
    await pagina.locator('ion-modal .linha, ion-modal ion-item').first().click();
    await pagina.waitForTimeout(2000);
    while (await alerta.count()) {
      console.log('alerta', await alerta.innerText());
      // A second alert overwrites the picture of the first, as the name stays the same.
      await foto('4-alerta');
      await alerta.getByRole('button').last().click();
      await pagina.waitForTimeout(700);
    }
    await foto('5-dados');
    console.log(conta, 'outro cliente:', await resumo(pagina));

    // From the start.
    await novoPedido(pagina, assistente, Number(CLIENTE));
    await pagina.waitForTimeout(1500);
    while (await alerta.count()) {
      await alerta.getByRole('button').last().click();
      await pagina.waitForTimeout(500);
    }
    // A failure here is swallowed, and the run goes on to the price table.
    if (conta !== 'ruvena') await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ').catch(() => undefined);
    await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
    // The same products and quantities as at the start, so this summary can be set against the
    // earlier ones.
    await insereTudo(pagina);
    await pagina.waitForTimeout(700);
    console.log(conta, 'do início:', await resumo(pagina));
  });
}
