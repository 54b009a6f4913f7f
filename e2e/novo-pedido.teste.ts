/*
 * Takes one order from its first field to the server, in two tests that share a page and depend on
 * their order. The hook logs in and downloads once. The first test leaves an unfinished order with
 * one item on screen, and the second completes it from there, sends it, and compares the local row
 * with the one the server holds.
 */
import assert from 'node:assert/strict';
import { before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, entra, escolhe, espera, fotografa, marca, responde } from './app.ts';

const app = await abreApp();
let pagina: Page;

before(async () => {
  pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
});

/**
 * A function, because `pagina` gets its value in the hook, after this line has run.
 */
const resumo = () => pagina.locator('app-detalhe-pedido .resumo');

test('an order grows step by step, and a reload loses nothing of it', async () => {
  const cliente = JSON.stringify({ id: 1002 });
  // The client travels as JSON in the address, so it has to be encoded: `{"id":1002}` becomes
  // `%7B%22id%22%3A1002%7D`.
  await pagina.goto(new URL(`/pedido-generico/0/dados?data=${encodeURIComponent(cliente)}`, pagina.url()).href);
  await pagina.getByText('Documentação do cliente!').waitFor();
  await responde(pagina);
  await fotografa(pagina, 'pedido-titulos-vencidos');
  await pagina.getByRole('button', { name: 'Continuar' }).click();

  await resumo().getByText('Escolha o estabelecimento').waitFor();
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await resumo().getByText('Escolha a tabela de preço').waitFor();
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await fotografa(pagina, 'pedido-dados');

  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  await pagina.locator('app-produto produto-listagem').nth(2).click();
  const negociacao = pagina.locator('app-detalhe-produto');
  await negociacao.getByLabel('Quantidade').fill('12');
  // The pattern wants a first digit from 1 to 9, so the click waits until the button carries a
  // real total and not R$ 0,00.
  await negociacao.getByRole('button', { name: /^Inserir · R\$ [1-9]/ }).click();
  await negociacao.waitFor({ state: 'detached' });
  // The browser's way back closes the window and leaves the order where it is.
  await pagina.goBack();
  await pagina.locator('app-produto').waitFor({ state: 'detached' });
  await resumo().getByText('1 item').waitFor();
  await fotografa(pagina, 'pedido-itens');

  // The whole summary is kept as text, so the comparison after the reload covers every value in it
  // and not just the number of items.
  const antes = await resumo().innerText();
  await pagina.reload();
  await resumo().getByText('1 item').waitFor();
  await espera(() => resumo().innerText(), antes);
  await espera(() => pagina.locator('app-itens produto-listagem').count(), 1);
});

test('the same order is finished once it is complete, and reaches the server exactly once', async () => {
  await pagina.locator('ion-tab-button[tab=totais]').click();
  const finaliza = pagina.getByText('FINALIZAR PEDIDO');
  await finaliza.click();
  // Without a payment term the order is not finished: the same button opens a window that asks for
  // one.
  await pagina.locator('ion-modal').getByText('Prazo de pagamento').waitFor();
  await fotografa(pagina, 'pedido-sem-prazo');
  await pagina.locator('ion-modal').getByText('28 DIAS', { exact: true }).click();
  await pagina.locator('ion-modal').waitFor({ state: 'detached' });
  // The app is closed while the seller is still typing.
  const observacao = pagina.locator('notas-do-pedido textarea').last();
  await observacao.pressSequentially('Portão azul');
  const guardadas = app.vendas().prepare('SELECT observacaoPedido FROM pedido_temp');
  // The box shows what was typed whether it was stored or not, so the check reads the row, and
  // repeats until the text is there.
  await espera(() => guardadas.get()?.observacaoPedido, 'Portão azul');
  // Pasted, it comes in one piece.
  await observacao.fill('Portão verde');
  await espera(() => guardadas.get()?.observacaoPedido, 'Portão verde');
  await pagina.reload();
  await espera(() => observacao.inputValue(), 'Portão verde');
  await finaliza.click();
  await pagina.waitForURL('**/pedido');
  // The address changes before the screen does.
  await resumo().waitFor({ state: 'detached' });
  // Going back opens the finished order again, which must still have its item; going forward
  // returns to the list.
  await pagina.goBack();
  await resumo().getByText('1 item').waitFor();
  await pagina.goForward();
  const cartao = pagina.locator('app-pedido-listagem').first();
  await cartao.getByText('NÃO ENVIADO').waitFor();

  const envia = async () => {
    await pagina.getByLabel('Opções de Pedido').first().press('Enter');
    await pagina.locator('ion-action-sheet').last().getByText('Enviar', { exact: true }).click();
  };
  const outraAba = await pagina.context().newPage();
  await outraAba.goto(new URL('/home', pagina.url()).href);
  const prontos = outraAba.getByText('Prontos para enviar');
  await prontos.waitFor();
  // The answer to the first sending is lost, so the card goes on saying NÃO ENVIADO and the order
  // is sent a second time. The two tries must leave a single row on the server.
  await app.falha({ metodo: 'POST', caminho: 'api/pedidoTemp/salvar', vezes: 1, perdeResposta: true });
  await envia();
  await responde(pagina);
  await cartao.getByText('NÃO ENVIADO').waitFor();
  await envia();
  await pagina.getByText('enviado com sucesso').waitFor();
  await fotografa(pagina, 'pedido-enviado');
  // Whoever looks at the other tab again finds nothing left to send.
  await outraAba.evaluate(() => window.dispatchEvent(new Event('focus')));
  await prontos.waitFor({ state: 'detached' });

  const banco = app.vendas();
  const pedido = banco.prepare('SELECT id, valorTotal, retornoPedidoId, statusPedido FROM pedido_temp').get()!;
  banco.close();
  assert.equal(pedido.statusPedido, 1);
  const noServidor = (await app.noServidor('pedido'))
    .prepare('SELECT id, round(valor, 2) AS valor FROM pedido WHERE pedidoTempId = ? AND clienteId = 1002')
    .all(pedido.id as number);
  // The strict comparison looks at prototypes too, and the rows of `node:sqlite` have none, so
  // each is spread into a plain object. The local total is rounded to cents as the query does:
  // 10.004 becomes 1000.4, then 1000, then 10.
  assert.deepEqual(
    noServidor.map((linha) => ({ ...linha })),
    [{ id: pedido.retornoPedidoId, valor: Math.round(Number(pedido.valorTotal) * 100) / 100 }],
  );
});
