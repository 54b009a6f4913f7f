/*
 * Drives one whole sale through the app's screens and then compares the device's database and the
 * server's with the expected amounts. The steps build on each other: header choices, then products
 * and a kit, then bonus units paid from a budget, then the term and its instalments. Many locators
 * contain an expected amount, so a wrong price stops the test at the step that caused it and not
 * only at the end. The local order is read after the sending, and its id leads to the row on the
 * server.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, avisou, entra, escolhe, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, leitor, novoPedido, voltaDosProdutos } from './pedido.ts';

const CONTA = 'kaldor-multi-empresas';
const app = await abreApp();

/**
 * Looks the product up, fills in the quantity and presses the button that carries the expected
 * total, so that the price check and the insertion are one step. The total is the quantity times
 * the price with ST: 20 × (14,67 + 0,53) = 304,00. It returns once the negotiation is gone but
 * stays among the products, so the caller leaves them with voltaDosProdutos.
 */
async function insere(pagina: Page, produto: string, quantidade: number, total: string): Promise<void> {
  const lista = pagina.locator('app-produto');
  await lista.locator('ion-searchbar input').fill(produto);
  await lista.locator('produto-listagem', { hasText: produto }).click();
  const negociacao = pagina.locator('app-negociacao-kaldor');
  await negociacao.getByLabel('Quantidade').fill(String(quantidade));
  await fotografa(pagina, `kaldor-negociacao-${quantidade}`);
  await negociacao.getByRole('button', { name: `Inserir · ${total}` }).click();
  await negociacao.waitFor({ state: 'detached' });
}

test('a cash sale with kit, bonus units and instalments reaches the server exactly once', async () => {
  const pagina = await app.aparelho();
  const resumo = pagina.locator('app-detalhe-pedido .resumo');
  const janela = pagina.locator('ion-modal');
  await entra(pagina, CONTA, CONTA, CONTA);
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);

  await novoPedido(pagina, 'kaldor', 1022);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await marca(pagina, 'Agente cobrador', 'COBRANÇA BANCÁRIA');

  // 12 % on the state's 19,07 and not on the price of 14,67 make 0,53 of ST.
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  await insere(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 20, 'R$ 304,00');
  await voltaDosProdutos(pagina);

  // Cash takes 2 % off: 14,38 with 0,56 of ST.
  await abreAba(pagina, 'Dados');
  await pagina.locator('venda-avista ion-toggle').click();
  await responde(pagina, 'Vender à vista');
  await avisou(pagina, 'Os preços seguem a forma de venda');
  // The line already in the order gets the new price: 20 × (14,38 + 0,56) = 298,80. The next
  // product is inserted only after this has arrived.
  await resumo.getByText('R$ 298,80').waitFor();
  await fotografaNosDois(pagina, 'kaldor-dados');

  // 38,54 less 2 % is 37,77; 18 % on three quarters of the maximum price of 58,58 make 1,11 of ST.
  await abreAba(pagina, 'Itens');
  await pagina.getByText('Adicionar produtos').click();
  await insere(pagina, 'BUDESOZUR 64MCG', 10, 'R$ 388,80');
  await pagina.locator('app-produto ion-segment-button[value=kits]').click();
  await pagina.locator('kit-kaldor', { hasText: 'KIT GRIPE E RESFRIADO' }).first().click();
  await janela.getByText('com repasse R$ 56,92').waitFor();
  await fotografa(pagina, 'kaldor-kit');
  // With the kit the three parts are 298,80 + 388,80 + 160,36 = 847,96, the sum expected in the
  // summary below.
  await janela.getByRole('button', { name: 'Adicionar Kit · R$ 160,36' }).click();
  await pagina.locator('app-detalhe-kit-kaldor').waitFor({ state: 'detached' });
  await voltaDosProdutos(pagina);
  // The six products of the kit have 8,16 of ST.
  await resumo.getByText('R$ 847,96').waitFor();

  // Twenty units at 0,59 earn 11,80, which pays two of 4,40.
  await abreAba(pagina, 'Bonificações');
  await pagina.getByText('Bonificar por verba').click();
  await janela.getByRole('button', { name: 'VERBA DE BONIFICAÇÃO' }).click();
  const bonus = janela.locator('.produto', { hasText: 'PANTOPRAZOL' }).getByLabel('Quantidade');
  await bonus.fill('3');
  await janela.getByText('ADICIONAR').click();
  // Three units would cost 13,20 and the budget has 11,80, so they are refused and the quantity is
  // corrected in the same window. Two cost 8,80 and leave the 3,00 awaited below.
  await pagina.getByText('A verba não cobre essas bonificações').waitFor();
  await responde(pagina);
  await bonus.fill('2');
  await janela.getByText('R$ 3,00').waitFor();
  await fotografaNosDois(pagina, 'kaldor-verbas');
  await janela.getByText('ADICIONAR').click();
  // This locator matches whichever ion-modal is open, so the present one must be gone before
  // Totais opens another for the terms.
  await janela.waitFor({ state: 'detached' });
  await pagina.getByText('2 un. bonificadas por verba').waitFor();
  await fotografa(pagina, 'kaldor-bonificacoes');
  await abreAba(pagina, 'Itens');
  await fotografa(pagina, 'kaldor-itens');

  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await janela.getByText('FLEXIVEL').click();
  await pagina.getByText('PARCELAR PEDIDO').click();
  // Both terms go through the same input, so each must be in the list before the next is typed.
  for (const dias of ['30', '60']) {
    await pagina.locator('parcelamento-do-pedido input').fill(dias);
    await pagina.locator('parcelamento-do-pedido input').press('Enter');
    await pagina.locator('parcelamento-do-pedido').getByText(`${dias} dias`).first().waitFor();
  }
  await fotografa(pagina, 'kaldor-parcelas');
  await pagina.getByText('Confirmar').click();
  await fotografaNosDois(pagina, 'kaldor-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');

  await app.enviaSemResposta(pagina);

  const banco = app.vendas('kaldor-multi-empresas');
  const le = leitor(banco);
  assert.deepEqual(le('SELECT valorTotal, avista, agenteCobradorUm, statusPedido FROM pedido_temp'), [
    { valorTotal: 847.96, avista: 1, agenteCobradorUm: 2, statusPedido: 1 },
  ]);
  // ST stays out of the instalments: 20 × 0,56 + 10 × 1,11 + 8,16 = 30,46. The remaining 817,50 in
  // two parts make 408,75 each.
  assert.deepEqual(le('SELECT dias, valorParcela FROM parcela_pedido_temp ORDER BY dias'), [
    { dias: 30, valorParcela: 408.75 },
    { dias: 60, valorParcela: 408.75 },
  ]);
  assert.deepEqual(le('SELECT verbaId, valorVerbaGerado, valorVerbaConsumido FROM bonificacao_verba_pedido'), [
    { verbaId: 3, valorVerbaGerado: 11.8, valorVerbaConsumido: 8.8 },
  ]);
  // The id is read before the database is closed, because the server's rows are found by it.
  const [{ id }] = le('SELECT id FROM pedido_temp');
  banco.close();
  const noServidor = (await app.noServidor('pedido', CONTA))
    .prepare('SELECT round(valor, 2) AS valor FROM pedido WHERE pedidoTempId = ? AND clienteId = 1022')
    .all(id as number);
  // Strict deepEqual compares prototypes too, so each row is copied into a plain object. Comparing
  // the whole list catches a missing order as well as one stored twice.
  assert.deepEqual(
    noServidor.map((linha) => ({ ...linha })),
    [{ valor: 847.96 }],
  );
});
