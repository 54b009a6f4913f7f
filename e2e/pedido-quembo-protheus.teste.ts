/*
 * Checks two orders in accounts with different rules, from the price at the chosen term to the
 * rows on the device and on the server. The first mixes a sale, an exchange and a bonus in one
 * order, each entered under its own segment, and expects three orders on the server. The second
 * shows how the value of an order decides which terms it is offered, and that declining a new term
 * leaves the old one in place. The helpers above the tests do the insertion, the sending and the
 * reading of local rows, and one app serves all of them.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, abrePedido, abreSegmento, voltaDosProdutos } from './pedido.ts';

const app = await abreApp();

/** Through the product search. `digita` fills in what else the window asks. */
async function insere(
  pagina: Page,
  produto: string,
  quantidade: number,
  total: string,
  digita?: () => Promise<void>,
): Promise<void> {
  // Starts from the items of the order and ends there again, in whichever segment is open. The
  // segment therefore decides whether the line is a sale, an exchange or a bonus.
  await pagina.getByText('Adicionar produtos').click();
  const lista = pagina.locator('app-produto');
  await lista.locator('ion-searchbar input').fill(produto);
  await lista.locator('produto-listagem', { hasText: produto }).click();
  await pagina.getByLabel('Quantidade').fill(String(quantidade));
  // Runs after the quantity and before the total is looked for, because what it fills in can
  // change the price, as a discount does, or be required for the insertion, as the reason of an
  // exchange is.
  await digita?.();
  await pagina.getByRole('button', { name: `Inserir · ${total}` }).click();
  await pagina.getByLabel('Quantidade').waitFor({ state: 'detached' });
  await voltaDosProdutos(pagina);
}

async function finalizaEEnvia(pagina: Page): Promise<void> {
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');
  await app.enviaSemResposta(pagina);
}

/**
 * The rows are fetched completely before the database is closed. Their values come in the order of
 * the SELECT, which the expected lists have to follow.
 */
function noAparelho(conta: string, sql: string): unknown[] {
  const banco = app.vendas(conta);
  const linhas = banco.prepare(sql).all();
  banco.close();
  return linhas.map((linha) => Object.values(linha));
}

test('a sale with exchange and bonus, delivered to another client, reaches the server exactly once', async () => {
  const pagina = await abrePedido(app, 'quembo-protheus', 'quembo-protheus');
  // The term makes every price 2,5 % higher, and brings the operation type.
  await marca(pagina, 'Prazo', 'Prazo - 30/60/90 DIAS');
  await pagina.locator('app-escolha', { hasText: 'VENDA FUTURA' }).waitFor();
  const entrega = pagina.locator('cliente-de-entrega');
  const escolheEntrega = async () => {
    await entrega.getByText('Clique aqui').click();
    await pagina.locator('ion-modal').getByRole('searchbox').fill('JURITI FIGUEIRÓ');
    await pagina.locator('ion-modal').getByText('JURITI FIGUEIRÓ').click();
    await entrega.getByText('1021 - CLÍNICA JURITI').waitFor();
  };
  await escolheEntrega();
  // The choice is undone and made again, so that what is stored at the end shows that the client
  // can still be replaced after a return to the order's own.
  await entrega.getByText('Entregar ao próprio cliente').click();
  await escolheEntrega();
  await fotografaNosDois(pagina, 'quembo-dados');
  await pagina.getByText('Ir para os itens').click();

  // 56,03 at the term is 57,43. Fifty units and more take 17 % off: 47,67.
  await insere(pagina, 'ENALABERON 5MG', 70, 'R$ 3.336,90', async () => {
    await pagina.getByLabel('Número do item').fill('30');
    await pagina.getByText('Última Contagem: 6 un.').waitFor();
    await fotografaNosDois(pagina, 'quembo-venda');
  });
  await pagina.getByText('desc. 17% de até 17%').waitFor();
  await fotografaNosDois(pagina, 'quembo-itens');

  // 61,04 at the term is 62,57, less 10 % 56,31.
  await abreSegmento(pagina, 'Trocas');
  await insere(pagina, 'ROSUVAMECI 5MG', 2, 'R$ 112,62', async () => {
    // The first attempt has no reason and is refused with the window still open. After the reason
    // is chosen, insere presses the same button again: 2 × 56,31 = 112,62.
    await pagina.getByRole('button', { name: 'Inserir · ' }).click();
    await pagina.getByText('Escolha o motivo da troca!').waitFor();
    await responde(pagina);
    await marca(pagina, 'Motivo da troca', '02 - EMBALAGEM AVARIADA');
  });
  // 36,06 at the term is 36,96, less 10 % 33,26.
  await abreSegmento(pagina, 'Bonificação');
  await insere(pagina, 'ESPIRORINO 50MG', 3, 'R$ 99,78', () => fotografaNosDois(pagina, 'quembo-bonificacao'));
  await pagina.locator('app-linha', { hasText: 'ESPIRORINO' }).waitFor();
  await abreSegmento(pagina, 'NF-e');
  const notas = pagina.locator('notas-do-cliente ion-checkbox');
  await notas.nth(0).click();
  await pagina.locator('notas-do-cliente ion-checkbox.checkbox-checked', { hasText: 'NF-e 402401' }).waitFor();
  // The second note is ticked after the first, and it is the second whose number is expected in
  // the database below.
  await notas.nth(1).click();
  await pagina.locator('notas-do-cliente ion-checkbox.checkbox-checked', { hasText: 'NF-e 403189' }).waitFor();
  await fotografaNosDois(pagina, 'quembo-nfe');

  await abreAba(pagina, 'Totais');
  await marca(pagina, 'Tipo de frete', 'FOB - POR CONTA DO DESTINATÁRIO');
  await marca(pagina, 'Tipo de faturamento', 'ENTREGA FUTURA');
  await fotografaNosDois(pagina, 'quembo-totais');
  await finalizaEEnvia(pagina);

  // The sale comes first with 70 × 47,67 = 3.336,90. The bonus of 3 units and the exchange of 2
  // follow as orders of their own with the value 0, although they had prices on the screen.
  assert.deepEqual(await app.recebidos('quembo-protheus'), [
    [3336.9, [110, 70]],
    [0, [103, 3]],
    [0, [102, 2]],
  ]);
  // In the access key of an NF-e the nine digits of the note's number begin at position 26. The
  // join gives a row for each item, so the single row expected means that only the sold line is in
  // item_pedido_temp.
  const sql = `SELECT clienteEntregaId, substr(clienteNfe, 26, 9), tipoFrete, tipoFaturamento, codigoPrazo, nItem
                 FROM pedido_temp JOIN item_pedido_temp ON pedidoTempId = pedido_temp.id`;
  assert.deepEqual(noAparelho('quembo-protheus', sql), [[1021, '000403189', 2, 2, 6, 30]]);
});

test('an order without a delivery client has the terms that its value reaches', async () => {
  const pagina = await abrePedido(app, 'quembo-protheus-prazos', 'quembo-protheus');
  const prazos = pagina.locator('ion-modal');
  const abrePrazos = () => pagina.locator('pagamento-do-pedido button.prazo').click();
  await marca(pagina, 'Prazo', 'Prazo - 28 DIAS');
  await pagina.getByText('Ir para os itens').click();
  await insere(pagina, 'ENALABERON 5MG', 5, 'R$ 252,15', () => pagina.getByLabel('Desconto %').fill('10'));

  // 56,03 less 10 % is 50,43. Three instalments of 100,00 take an order of 300,00.
  await abreAba(pagina, 'Totais');
  await abrePrazos();
  // FLEXIVEL shows that the list is filled. Only then does a count of 0 mean that the term is not
  // offered, because count does not wait: 5 × 50,43 = 252,15 is below the 300,00 needed.
  await prazos.getByText('FLEXIVEL').waitFor();
  assert.equal(await prazos.getByText('28/35/42 DIAS').count(), 0);
  await fotografa(pagina, 'quembo-prazos');
  await prazos.getByRole('button', { name: 'Voltar', exact: true }).click();
  await abreAba(pagina, 'Itens');
  await pagina.locator('app-linha produto-listagem').click();
  await pagina.getByLabel('Quantidade').fill('10');
  // Ten units make 504,30, so the three instalments reach their minimum and the term appears in
  // the list further down.
  await pagina.getByRole('button', { name: 'Alterar · R$ 504,30' }).click();
  await pagina.getByLabel('Quantidade').waitFor({ state: 'detached' });

  // The lines have the prices of their term: the question comes first, and "Não" leaves it as it was.
  await abreAba(pagina, 'Dados');
  await marca(pagina, 'Prazo', 'Prazo - 7 DIAS');
  await pagina.getByText('Deseja alterar o prazo ÉTICO').waitFor();
  await fotografa(pagina, 'quembo-prazo-etico');
  await responde(pagina, 'Não');
  // The choice on the screen has to go back to the former term, not merely leave the prices alone.
  await pagina.locator('app-escolha', { hasText: 'Prazo - 28 DIAS' }).waitFor();

  await abreAba(pagina, 'Totais');
  await abrePrazos();
  await prazos.getByText('28/35/42 DIAS').waitFor();
  await prazos.getByText('FLEXIVEL').click();
  await pagina.getByText('PARCELAR PEDIDO').click();
  // The longer term is typed first on purpose: the rows read by parcela at the end must have 20
  // days before 40.
  for (const dias of ['40', '20']) {
    await pagina.locator('parcelamento-do-pedido input').fill(dias);
    await pagina.locator('parcelamento-do-pedido input').press('Enter');
    await pagina.locator('parcelamento-do-pedido').getByText(`${dias} dias`).first().waitFor();
  }
  await fotografa(pagina, 'quembo-parcelas');
  await pagina.getByText('Confirmar').click();
  await fotografaNosDois(pagina, 'quembo-totais-prazos');
  await finalizaEEnvia(pagina);

  // 504,30 on the server is still the price of the former term, and its two halves are the 252,15
  // of each instalment.
  assert.deepEqual(await app.recebidos('quembo-protheus-prazos'), [[504.3, [110, 10]]]);
  assert.deepEqual(
    noAparelho('quembo-protheus-prazos', 'SELECT dias, valorParcela FROM parcela_pedido_temp ORDER BY parcela'),
    [
      [20, 252.15],
      [40, 252.15],
    ],
  );
});
