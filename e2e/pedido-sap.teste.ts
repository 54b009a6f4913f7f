/*
 * Takes an order for a client of the free zone on the sap account, with one item under the
 * promotion of the header and one without it but with a typed discount and accessory expenses. The
 * payment is then split into instalments typed by hand, some of which are removed again. Sending
 * goes through the connection page, and the request body is checked field by field before the
 * stored order is looked up in the database.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, baixou, entra, escolhe, fotografa, fotografaNosDois, marca } from './app.ts';
import { abreAba, negocia, novoPedido, voltaDosProdutos } from './pedido.ts';

const app = await abreApp();

test('an order of the free zone, under the promotion of its price table and in typed instalments', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'sap', 'sap', 'sap');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);

  await novoPedido(pagina, 'sap', 1036);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'ATACADO');
  await marca(pagina, 'Promoção', '507 - OFERTAS DO ATACADO');
  await fotografaNosDois(pagina, 'sap-dados');

  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  // The promotion of the header, which the list shows already. The general price table has another one of this product.
  const comPromocao = await negocia(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 60);
  await comPromocao.locator('button.escolha').click();
  const escolha = pagina.locator('app-filtro');
  // The call below reads what is there at that moment and does not wait, so the first entry has to
  // be on the page already.
  await escolha.getByText('Preço:').first().waitFor();
  // Exactly one entry: the promotion of the other price table must not be offered. Raw texts keep
  // the no-break space of the currency format, which locators treat as a plain one.
  assert.deepEqual(await escolha.getByText('Preço:').allInnerTexts(), [
    '507 - OFERTAS DO ATACADO - Preço: R$\u00a011,44',
  ]);
  await escolha.getByRole('button', { name: 'Voltar' }).click();
  // 14.67 less 22 %, which is 3.23.
  await comPromocao.getByRole('button', { name: 'Inserir · R$ 686,40' }).click();
  await comPromocao.waitFor({ state: 'detached' });

  // 14.30 less the 6 % of the first band, 13.44; 20 of them with 4.5 % as expenses: 268.80 and 12.10.
  const comDespesas = await negocia(pagina, 'LEVOTICRUZ 50MCG C/ 60 COMP', 20);
  await comDespesas.locator('button.escolha').click();
  // Without this the item would keep the header's promotion; the typed 6 % is meant to stand
  // alone.
  await escolha.getByText('Nenhuma').click();
  await comDespesas.getByLabel('Desconto %').fill('6');
  await comDespesas.getByText('Total + Desp. Acess.').waitFor();
  await fotografaNosDois(pagina, 'sap-negociacao');
  await comDespesas.getByRole('button', { name: 'Inserir · R$ 280,90' }).click();
  await comDespesas.waitFor({ state: 'detached' });
  await voltaDosProdutos(pagina);
  // 686.40 and 280.90, the expenses of 12.10 included.
  await pagina.locator('app-detalhe-pedido .resumo').getByText('R$ 967,30').waitFor();
  await fotografa(pagina, 'sap-itens');

  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await pagina.locator('ion-modal').getByText('FLEXIVEL').click();
  await pagina.getByText('PARCELAR PEDIDO').click();
  const parcelas = pagina.locator('parcelamento-do-pedido');
  for (const [i, dias] of ['10', '20', '30'].entries()) {
    await parcelas.locator('input').fill(dias);
    await parcelas.getByLabel('Incluir parcela').click();
    // Waits for the new row before the next value goes into the same input.
    await parcelas.locator('li').nth(i).waitFor();
  }
  // As fast as the finger: the next one comes up under it.
  for (let vezes = 0; vezes < 2; vezes++) await parcelas.locator('li ion-button').first().tap();
  await parcelas.locator('input').fill('60');
  // The 60 was typed but not added with its button; confirming takes it along as the second
  // instalment.
  await pagina.getByRole('button', { name: 'Confirmar' }).click();
  // Twice 477.60 is 955.20, the products alone. The 12.10 of expenses are not spread over the
  // instalments.
  await pagina.getByText('2 × R$ 477,60').waitFor();
  await fotografaNosDois(pagina, 'sap-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');

  // Set up before the page changes, so the request is caught whenever the sending starts.
  const envio = pagina.waitForRequest('**/api/pedidoTemp/salvar');
  await pagina.goto(new URL('/conexao', pagina.url()).href);
  await pagina.getByText('Selecionar todos').click();
  await pagina.getByRole('button', { name: 'Enviar 1 pedido e sincronizar' }).click();
  interface Corpo {
    promocaoId: number;
    valorTotal: number;
    itemPedidoDTOs: Record<string, number>[];
    parcelas: { dias: number; valorParcela: number }[];
  }
  const corpo = (await envio).postDataJSON() as Corpo;
  assert.equal(corpo.promocaoId, 507);
  // Per item: promotion, net price, ST and expenses. The last is rounded to cents, since 4.5 % of
  // 268.80 is 12.096. The item without promotion carries a 0.
  assert.deepEqual(
    corpo.itemPedidoDTOs.map((item) => [
      item.promocaoCmvId,
      item.valorLiquidoItem,
      item.valorSt,
      Number(item.despAcessoriasItem.toFixed(2)),
    ]),
    [
      [507, 11.44, 0, 0],
      [0, 13.44, 0, 12.1],
    ],
  );
  assert.deepEqual(
    corpo.parcelas.map(({ dias, valorParcela }) => [dias, valorParcela]),
    [
      [30, 477.6],
      [60, 477.6],
    ],
  );
  await baixou(pagina);

  const banco = app.vendas('sap');
  const noServidor = banco.prepare(
    'SELECT valor FROM pedido WHERE clienteId = 1036 AND pedidoTempId IN (SELECT id FROM pedido_temp) AND valor = 967.3',
  );
  // The full total with expenses, 967.30, stored under a single order; a copy would make this 2.
  assert.equal(noServidor.all().length, 1);
  banco.close();
});
