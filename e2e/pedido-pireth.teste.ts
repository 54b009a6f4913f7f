/*
 * Takes two orders through the screens and checks both the refusals on the way and what leaves the
 * device. The first combines a promotion with bonus units limited by the seller's budget, and one
 * order on the device becomes a sale and a bonus on the server. The second sends an OL basket
 * first and then gives the order to a closed promotion. Limits are tried from the wrong side
 * before the right one: too many units, too long an average term, too small a basket. Each refusal
 * is answered before the next step, since the same order goes on. Both tests share one app.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, entra, escolhe, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, abrePedido, abreSegmento, negocia, novoPedido, voltaDosProdutos } from './pedido.ts';

const CONTA = 'pireth';
const app = await abreApp();

test('a promotion with its gift, a bonus within the budget and typed instalments, sent twice and kept once', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, CONTA, CONTA, CONTA);
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  await novoPedido(pagina, 'pireth', 1010);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await fotografaNosDois(pagina, 'pireth-dados');

  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  const comPromocao = await negocia(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 60);
  await comPromocao.locator('button.escolha').click();
  // The third price is 13.50; 7.5 % of it are 1.01.
  await pagina.locator('app-filtro').getByText('Preço: R$ 12,49').click();
  // 60 × 12.49 = 749.40. The wait makes sure that the chosen promotion has changed the price
  // before the picture and the insertion.
  await comPromocao.getByRole('button', { name: 'Inserir · R$ 749,40' }).waitFor();
  await fotografaNosDois(pagina, 'pireth-promocao');
  await comPromocao.getByRole('button', { name: 'Inserir · R$ 749,40' }).click();
  await comPromocao.waitFor({ state: 'detached' });

  // 87.15 less 12 % are 76.69: 50 of them cost more than the 3,070.00 that the seller has.
  const bonus = await negocia(pagina, 'NAPROQUIL 550MG C/ 10 COMP', 50);
  // At 76.69 each, fifty units cost 3,834.50 and are refused. Twenty cost 1,533.80 and fit in the
  // budget. The refusal leaves the toggle off, so it is tapped again after the quantity has been
  // corrected.
  await bonus.locator('ion-toggle').click();
  await pagina.locator('ion-alert', { hasText: 'Não pode ser bonificado!' }).waitFor();
  await fotografaNosDois(pagina, 'pireth-sem-verba');
  await responde(pagina);
  await bonus.getByLabel('Quantidade').fill('20');
  await bonus.locator('ion-toggle').click();
  await fotografaNosDois(pagina, 'pireth-bonus');
  // The button counts 78.44 for each unit, which is 87.15 less 10 %: 20 × 78.44 = 1,568.80. The
  // bonus item on the server must have the same 78.44.
  await bonus.getByRole('button', { name: 'Inserir · R$ 1.568,80' }).click();
  await bonus.waitFor({ state: 'detached' });
  await voltaDosProdutos(pagina);
  // The bonus adds nothing to the summary: it stays at the 749.40 of the sale.
  await pagina.locator('app-detalhe-pedido .resumo').getByText('R$ 749,40').waitFor();
  await fotografa(pagina, 'pireth-itens');
  await abreAba(pagina, 'Bonificações');
  await pagina.locator('app-bonificacoes produto-listagem', { hasText: 'NAPROQUIL' }).waitFor();
  await fotografaNosDois(pagina, 'pireth-bonificacoes');

  await abreAba(pagina, 'Totais');
  await pagina.getByText('Brindes', { exact: true }).click();
  await pagina.locator('app-brindes-disponiveis', { hasText: 'ACEBROFILINA' }).waitFor();
  await fotografa(pagina, 'pireth-brindes');
  await pagina.keyboard.press('Escape');
  // The gifts are only looked at, and their list has to be gone before the button of the terms is
  // used.
  await pagina.locator('app-brindes-disponiveis').waitFor({ state: 'detached' });

  // Can be called again to replace a term that was refused. With exact, "28 DIAS" does not also
  // match a longer term that contains it.
  const escolhePrazo = async (prazo: string) => {
    await pagina.locator('pagamento-do-pedido button.prazo').click();
    await pagina.locator('ion-modal').getByText(prazo, { exact: true }).click();
  };
  await escolhePrazo('28 DIAS');
  // 28 and 42 days have an average of 35, more than the 28 of the chosen term, so the order cannot
  // be finished this way.
  await pagina.getByLabel('Dias da parcela 1', { exact: true }).fill('28');
  await pagina.getByLabel('Dias da parcela 2', { exact: true }).fill('42');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.locator('ion-alert', { hasText: 'O prazo médio digitado, 35' }).waitFor();
  await fotografaNosDois(pagina, 'pireth-prazo-alto');
  await responde(pagina);

  await escolhePrazo('FLEXIVEL');
  await pagina.getByText('PARCELAR PEDIDO').click();
  const parcelas = pagina.locator('parcelamento-do-pedido');
  for (const [i, dias] of ['30', '60'].entries()) {
    await parcelas.locator('input').fill(dias);
    await parcelas.getByLabel('Incluir parcela').click();
    await parcelas.locator('li').nth(i).waitFor();
  }
  await pagina.getByRole('button', { name: 'Confirmar' }).click();
  // 30 and 60 days have an average of 45, and half of 749.40 is 374.70. Under FLEXIVEL this
  // average does not stop the order, though it is longer than the 35 refused before.
  await pagina.getByText('45 dias').waitFor();
  await pagina.getByText('2 × R$ 374,70').waitFor();
  await fotografaNosDois(pagina, 'pireth-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');

  // The listener is set up before the sending and keeps the first request to this path. Its body
  // can therefore be read after the alert has been answered.
  const envio = pagina.waitForRequest('**/api/pedidoTemp/salvar');
  await app.enviaSemResposta(pagina);
  await responde(pagina);
  const { parcelas: enviadas } = (await envio).postDataJSON() as { parcelas: { dias: number; valorParcela: number }[] };
  assert.deepEqual(
    enviadas.map(({ dias, valorParcela }) => [dias, valorParcela]),
    [
      [30, 374.7],
      [60, 374.7],
    ],
  );

  // The en-CA form of a date is year-month-day in local time. With the % it matches an order of
  // today at whatever hour, and it keeps earlier orders of the same client out of the list.
  const pedidos = (await app.noServidor('pedido', CONTA))
    .prepare('SELECT id, round(valor, 2) AS valor FROM pedido WHERE clienteId = 1010 AND dataPedido LIKE ? ORDER BY id')
    .all(`${new Intl.DateTimeFormat('en-CA').format()}%`);
  const itens = (await app.noServidor('item_pedido', CONTA)).prepare(
    'SELECT produtoId, quantidade, valorLiquidoItem FROM item_pedido WHERE pedidoId = ?',
  );
  // The sale arrives with its value and the bonus as a second order worth 0, although its item
  // keeps a unit price. Object.values follows the columns of the SELECT, so changing their order
  // there changes what is compared. A repeated order would make the list longer and fail.
  assert.deepEqual(
    pedidos.map(({ id, valor }) => [valor, ...itens.all(id as number).map((item) => Object.values(item))]),
    [
      [749.4, [120, 60, 12.49]],
      [0, [171, 20, 78.44]],
    ],
  );
});

test('a basket once it reaches its minimum, and a closed promotion alone in its order', async () => {
  // The order of the two halves matters: loose products and the basket come first, since the
  // closed promotion chosen later admits no other product.
  const pagina = await abrePedido(app, CONTA);
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  const avulso = await negocia(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 10);
  // The price does not matter here, so a pattern accepts whatever total the button has.
  await avulso.getByRole('button', { name: /^Inserir · / }).click();
  await avulso.waitFor({ state: 'detached' });
  // Needs the product list open and leaves it open, so each call is followed by voltaDosProdutos
  // before the basket is looked at.
  const naCesta = async (quantidade: number) => {
    const negociacao = await negocia(pagina, 'GLICLAVANTE 60MG C/ 60 COMP', quantidade);
    await negociacao.getByText('POLÍTICA OL').click();
    await pagina.getByRole('button', { name: /^Pôr na cesta OL/ }).click();
    await negociacao.waitFor({ state: 'detached' });
  };
  // Three units stay below 300,00, where the basket has no terms yet and its sending is refused.
  // After the call with twenty it is worth 421,76, and only then can its term be chosen.
  await naCesta(3);
  await voltaDosProdutos(pagina);
  await abreSegmento(pagina, 'Cesta OL');
  await pagina.getByText('só tem prazos a partir de R$ 300,00').waitFor();
  await pagina.getByText('ENVIAR PEDIDO OL').click();
  await pagina.locator('ion-alert', { hasText: 'exige um valor mínimo' }).waitFor();
  await responde(pagina);
  await abreSegmento(pagina, 'Itens');
  await pagina.getByText('Adicionar produtos').click();
  await naCesta(20);
  await voltaDosProdutos(pagina);
  await abreSegmento(pagina, 'Cesta OL');
  await marca(pagina, 'Prazo da cesta', 'Prazo - 30 DIAS');
  await pagina.getByText('ENVIAR PEDIDO OL').click();
  await pagina.locator('ion-alert', { hasText: 'R$ 421,76' }).waitFor();
  await fotografaNosDois(pagina, 'pireth-cesta');
  // The basket leaves the device when the alert is confirmed, so the listener has to be in place
  // before that answer.
  const cesta = pagina.waitForRequest('**/pedidoOl/salvar');
  await responde(pagina, 'Enviar');
  const { codigoPrazo, valorTotal } = (await cesta).postDataJSON() as { codigoPrazo: number; valorTotal: number };
  assert.deepEqual([codigoPrazo, valorTotal], [1, 421.76]);
  await pagina.getByText('PRODUTOS OL ENVIADOS').waitFor();

  await abreAba(pagina, 'Dados');
  await marca(pagina, 'Tabela de preço', 'ATACADO');
  await marca(pagina, 'Promoção', '505 - PACOTE FECHADO DE SIMILARES');
  await responde(pagina, 'Continuar');
  await fotografaNosDois(pagina, 'pireth-pacote');
  await pagina.getByRole('button', { name: /^Adicionar Kit/ }).click();
  await pagina.locator('app-detalhe-pedido .resumo').getByText('8 itens').waitFor();
  // A tap on one of its products opens all of them: only their number can be changed.
  await abreAba(pagina, 'Itens');
  await abreSegmento(pagina, 'Itens');
  await pagina.locator('app-itens produto-listagem').first().click();
  const pacote = pagina.locator('app-detalhe-kit-kaldor');
  await pacote.getByRole('button', { name: /^Atualizar Kit/ }).waitFor();
  // isEditable answers for the present moment, so the button of the package is awaited first.
  assert.equal(await pacote.getByLabel('Desconto %').first().isEditable(), false);
  await fotografaNosDois(pagina, 'pireth-item-do-pacote');
  await pacote.getByRole('button', { name: 'Voltar' }).click();
  await abreAba(pagina, 'Check');
  await abreSegmento(pagina, 'Destaques');
  // Even a highlighted product is turned away with an alert while the order belongs to the closed
  // promotion.
  await pagina.locator('check-pedido produto-listagem').first().click();
  await pagina.locator('ion-alert', { hasText: 'A promoção do pedido é fechada.' }).waitFor();
  await responde(pagina);

  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await pagina.locator('ion-modal').getByText('28 DIAS', { exact: true }).click();
  // A single instalment of 28 days has an average of 28, which the term allows.
  await pagina.getByLabel('Dias da parcela 1', { exact: true }).fill('28');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');
  const envio = pagina.waitForRequest('**/api/pedidoTemp/salvar');
  await pagina.getByText('Enviar', { exact: true }).first().click();
  const { promocaoFechada, itemPedidoDTOs } = (await envio).postDataJSON() as {
    promocaoFechada: number;
    itemPedidoDTOs: { promocaoId: number; quantidadeComprada: number }[];
  };
  assert.equal(promocaoFechada, 1);
  // Eight lines of ten units, each with promotion 505: the loose product inserted at the start is
  // no longer in the order.
  assert.deepEqual(
    itemPedidoDTOs.map((item) => [item.promocaoId, item.quantidadeComprada]),
    Array.from({ length: 8 }, () => [505, 10]),
  );
});
