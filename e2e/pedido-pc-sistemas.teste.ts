/*
 * Places two orders through the app's screens, each in its own account, and follows their amounts
 * from the product window to what is stored or sent. The first takes a ready plan whose due dates
 * are picked in a calendar, puts other products in an OL basket that stays out of its total, and
 * is sent again after a lost response; device and server must then agree on a single order. The
 * second starts with a cash term, changes to FLEXIVEL with typed days and checks the body of the
 * request. One app, opened at the top, serves both tests.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, fotografa, fotografaNosDois, lePdf, marca, responde } from './app.ts';
import { abreAba, abrePedido, leitor, negocia, voltaDosProdutos } from './pedido.ts';

const CONTA = 'pc-sistemas';
const app = await abreApp();

/** The day offered, a week after that of the instalment before, or the 15th of the month before. */
async function vence(pagina: Page, parcela: number, noMesAnterior = false): Promise<string> {
  await pagina.locator('planos-de-parcelas button', { hasText: `${parcela}ª parcela` }).click();
  const janela = pagina.locator('dia-do-vencimento');
  const dia = new Date();
  // In the ordinary case the day that the dialog offers is accepted untouched, so this sum has to
  // give the same day: 7 days from today for instalment 1 and 14 for instalment 2.
  dia.setDate(dia.getDate() + 7 * parcela);
  if (noMesAnterior) {
    // Month and day are set in one call, because going back a month from a 31st could spill over
    // into the wrong one. The result is in the past whatever today is: on 25 February the offer
    // can be 4 March, and the 15th before it is 15 February.
    dia.setMonth(dia.getMonth() - 1, 15);
    await janela.getByRole('button', { name: 'Previous month' }).click();
    // The day buttons are found by their full date in Portuguese, so weekday, day and month must
    // all be in the name.
    const nome = dia.toLocaleDateString('pt-BR', { weekday: 'long', day: 'numeric', month: 'long' });
    await janela.getByRole('button', { name: nome }).click();
  }
  await fotografaNosDois(pagina, `pc-sistemas-vencimento-${parcela}`);
  await janela.getByText('Selecionar').click();
  await janela.waitFor({ state: 'detached' });
  // The caller compares this text with the screen and with vencimentoParcela, so both depend on
  // the pt-BR form of the date.
  return dia.toLocaleDateString('pt-BR');
}

test('an order in ready instalments, beside baskets of two suppliers, reaches the server exactly once', async () => {
  const pagina = await abrePedido(app, CONTA, 'pc-sistemas');
  await fotografaNosDois(pagina, 'pc-sistemas-dados');

  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  // 14.67 less 10 % is 13.20; 12 % on a margin of 33 % make 0.52 of ST.
  const generico = await negocia(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 20);
  await fotografaNosDois(pagina, 'pc-sistemas-negociacao');
  // 20 × (13.20 + 0.52) = 274.40 here, and 10 × (78.44 + 5.37) = 838.10 for the next product.
  await generico.getByRole('button', { name: 'Inserir · R$ 274,40' }).click();
  await generico.waitFor({ state: 'detached' });
  // 87.15 less 10 % is 78.44; 18 % on a margin of 38 % make 5.37 of ST.
  const deMarca = await negocia(pagina, 'NAPROQUIL 550MG C/ 10 COMP', 10);
  await deMarca.getByRole('button', { name: 'Inserir · R$ 838,10' }).click();
  await deMarca.waitFor({ state: 'detached' });

  // 66.41 less 22 % and 3.54 of ST; 24.61 less 18 % and 1.38 of ST.
  for (const [produto, quantidade, total] of [
    ['MONTENAVI 5MG C/ 30 COMP', 10, 'R$ 553,40'],
    ['GLICLAVANTE 60MG C/ 60 COMP', 20, 'R$ 431,20'],
  ] as const) {
    const negociacao = await negocia(pagina, produto, quantidade);
    await negociacao.getByText('POLÍTICA OL').click();
    // The button carries the total at the OL price, so waiting for it shows that the policy is in
    // force before the product goes to the basket: 10 × (51.80 + 3.54) = 553.40 and 20 × (20.18 +
    // 1.38) = 431.20.
    const naCesta = pagina.getByRole('button', { name: `Pôr na cesta OL · ${total}` });
    await naCesta.waitFor();
    await fotografaNosDois(pagina, `pc-sistemas-ol-${quantidade}`);
    await naCesta.click();
    await negociacao.waitFor({ state: 'detached' });
  }
  await voltaDosProdutos(pagina);
  // Only the two lines outside the basket count: 274.40 + 838.10 = 1,112.50.
  await pagina.locator('app-detalhe-pedido .resumo').getByText('R$ 1.112,50').waitFor();
  await fotografa(pagina, 'pc-sistemas-itens');

  await pagina.locator('app-itens ion-segment-button', { hasText: 'Cesta OL' }).click();
  const cesta = pagina.locator('cesta-ol');
  for (const [fornecedor, prazo] of [
    ['ORVANTE', '30 DIAS'],
    ['TERNAVI', '30/45/60 DIAS'],
  ]) {
    const doFornecedor = cesta.locator('li', { hasText: fornecedor });
    await doFornecedor.locator('ion-checkbox').click();
    await doFornecedor.locator('ion-select').click();
    // The sheet is looked up from the page and not from the supplier's row. It must be gone before
    // the next round, because the same locator would find the sheet of the other supplier.
    const prazos = pagina.locator('ion-action-sheet');
    await prazos.getByText(prazo, { exact: true }).click();
    await prazos.waitFor({ state: 'detached' });
    await doFornecedor.locator('.select-text', { hasText: prazo }).waitFor();
  }
  await fotografaNosDois(pagina, 'pc-sistemas-cesta');
  // The click is handed over as a function, so that lePdf decides when it happens. Runs of white
  // space become one blank, or a text broken over two lines would not be found. The 984,60 looked
  // for below is the sum of both suppliers, 553,40 + 431,20.
  const folhas = (await lePdf(pagina, () => cesta.getByText('GERAR PDF').click())).join(' ').replace(/\s+/g, ' ');
  for (const texto of ['MONTENAVI', 'GLICLAVANTE', 'ORVANTE: 30 DIAS', 'TERNAVI DO BRASIL: 30/45/60 DIAS', '984,60']) {
    assert.ok(folhas.includes(texto), `${texto} is missing in: ${folhas}`);
  }

  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  // Without exact a text matches as a part of a longer one, so that "7 DIAS" would also find a
  // term like "27 DIAS".
  await pagina.locator('ion-modal').getByText('7 DIAS', { exact: true }).click();
  await pagina.getByText('PARCELAR PEDIDO').click();
  // Half of the total and 3.00 for the payment slip.
  await marca(pagina, 'Parcelar em', '2 x R$ 559,25');
  // This date is refused, so its return value is dropped. The next call for the same instalment
  // takes the offered day, and that one is kept for the comparison with the database.
  await vence(pagina, 1, true);
  await pagina.getByText('O prazo mínimo é de 7 dias!').waitFor();
  await responde(pagina);
  const vencimentos = [await vence(pagina, 1)];
  // With one of the two due dates missing the order must not be finished. The lost response is set
  // up only after this attempt, so that it meets the real sending.
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.locator('ion-alert').getByText('Escolha o vencimento da 2ª parcela!').waitFor();
  await fotografa(pagina, 'pc-sistemas-sem-vencimento');
  await responde(pagina);
  vencimentos.push(await vence(pagina, 2));
  await pagina.getByText(`Vence em ${vencimentos[1]}`).waitFor();
  await fotografaNosDois(pagina, 'pc-sistemas-totais');

  // One POST loses its response, and the second goes through. The order is then sent again with
  // the button, and the server must still have one row for it at the end.
  await app.falha({ metodo: 'POST', caminho: 'api/pedidoTemp/salvar', vezes: 1, perdeResposta: true });
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.locator('ion-alert').waitFor();
  await fotografa(pagina, 'pc-sistemas-sem-resposta');
  await responde(pagina);
  await pagina.locator('totais-pedido').getByRole('button', { name: 'Enviar' }).click();
  await pagina.getByText('foi enviado com sucesso').waitFor();
  await fotografa(pagina, 'pc-sistemas-enviado');
  await responde(pagina);
  await pagina.waitForURL('**/pedido');
  await fotografa(pagina, 'pc-sistemas-pedidos');

  const banco = app.vendas('pc-sistemas');
  const le = leitor(banco);
  // The two instalments add up to 1,118.50: the 2 × 3.00 for the slips are in them but not in the
  // order's value, which stays 1,112.50 on the server.
  assert.deepEqual(le('SELECT vencimentoParcela, valorParcela FROM parcela_pedido_temp ORDER BY dias'), [
    { vencimentoParcela: vencimentos[0], valorParcela: 559.25 },
    { vencimentoParcela: vencimentos[1], valorParcela: 559.25 },
  ]);
  const [{ id, statusPedido }] = le('SELECT id, statusPedido FROM pedido_temp');
  assert.equal(statusPedido, 1);
  banco.close();
  const noServidor = (await app.noServidor('pedido', CONTA))
    .prepare('SELECT round(valor, 2) AS valor FROM pedido WHERE pedidoTempId = ? AND clienteId = 1022')
    .all(id as number);
  assert.deepEqual(
    noServidor.map((linha) => ({ ...linha })),
    [{ valor: 1112.5 }],
  );
});

test('terms of the price tables set the price, and FLEXIVEL takes typed instalments', async () => {
  const pagina = await abrePedido(app, 'pc-sistemas-flexivel', 'pc-sistemas');
  const resumo = pagina.locator('app-detalhe-pedido .resumo');
  // The term is chosen before the product, so that the line starts from the cash price.
  await marca(pagina, 'Prazo', 'Prazo - À VISTA');
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  // 87.15 less 2 % for cash is 85.41, less 10 % is 76.87; with 5.26 of ST.
  const negociacao = await negocia(pagina, 'NAPROQUIL 550MG C/ 10 COMP', 10);
  // The discount must be in before the total is looked for: 10 × (76.87 + 5.26) = 821.30.
  await negociacao.getByLabel('Desconto %').fill('10');
  await negociacao.getByRole('button', { name: 'Inserir · R$ 821,30' }).click();
  await negociacao.waitFor({ state: 'detached' });
  await voltaDosProdutos(pagina);

  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await pagina.locator('ion-modal').getByText('FLEXIVEL').click();
  // The new term takes back the 2 % for cash and keeps the typed 10 %: 87.15 becomes 78.44, and 10
  // × (78.44 + 5.37) = 838.10.
  await resumo.getByText('R$ 838,10').waitFor();
  await pagina.getByText('PARCELAR PEDIDO').click();
  const parcelas = pagina.locator('parcelamento-do-pedido');
  for (const [i, dias] of ['30', '60'].entries()) {
    await parcelas.locator('input').fill(dias);
    await parcelas.getByLabel('Incluir parcela').click();
    // Entry i of the list shows that the instalment has arrived and that the input can take the
    // next one.
    await parcelas.locator('li').nth(i).waitFor();
  }
  await fotografaNosDois(pagina, 'pc-sistemas-parcelas-digitadas');
  await pagina.getByRole('button', { name: 'Confirmar' }).click();
  // Typed instalments leave ST out: 10 × 78.44 = 784.40, and half of it is 392.20. In the ready
  // plan of the first test ST is part of them.
  await pagina.getByText('2 × R$ 392,20').waitFor();
  // The promise is awaited only later, but it has to exist before the click, or a quick request
  // would be missed.
  const envio = pagina.waitForRequest('**/api/pedidoTemp/salvar');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.getByText('foi enviado com sucesso').waitFor();
  const corpo = (await envio).postDataJSON() as {
    valorTotal: number;
    parcelas: { dias: number; valorParcela: number }[];
  };
  assert.deepEqual(
    [corpo.valorTotal, ...corpo.parcelas.map(({ dias, valorParcela }) => [dias, valorParcela])],
    [838.1, [30, 392.2], [60, 392.2]],
  );
});
