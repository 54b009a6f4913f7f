/*
 * Follows the money of one order from the product list to the server. Two items go in under one
 * payment condition, the condition is changed, and the amounts on screen are checked before and
 * after. The order is then split into two instalments, finished and sent, and its rows are
 * compared in the device's database and in the server's. The steps build on one another: each
 * awaited amount depends on the quantities, the discount and the condition set before it.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, entra, escolhe, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, leitor, novoPedido, voltaDosProdutos } from './pedido.ts';

const CONTA = 'wendro';
const app = await abreApp();

test('another payment condition changes every price of an order, which reaches the server exactly once', async () => {
  const pagina = await app.aparelho();
  const resumo = pagina.locator('app-detalhe-pedido .resumo');
  await entra(pagina, CONTA, CONTA, CONTA);
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);

  await novoPedido(pagina, CONTA, 1012);
  await pagina.getByText('Cliente sem prazo ético cadastrado.').waitFor();
  await fotografa(pagina, 'wendro-sem-prazo-etico');
  await responde(pagina);

  // He buys no medicines on plans, and so needs no ethical term.
  await novoPedido(pagina, CONTA, 1035);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await marca(pagina, 'Classificação do pedido', 'LICITAÇÃO');
  await fotografaNosDois(pagina, 'wendro-dados');

  // The condition adds 0,5 %: 87,15 becomes 87,59, less 10 % 78,83. The fixed price of 12,62 becomes 12,68.
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  const lista = pagina.locator('app-produto');
  const negociacao = pagina.locator('app-negociacao-wendro');
  await lista.locator('ion-searchbar input').fill('NAPROQUIL 550MG C/ 10 COMP');
  // Finding the row by 87,59 also checks the list, since the click waits until a row shows the
  // raised price.
  await lista.locator('produto-listagem', { hasText: '87,59' }).click();
  await negociacao.getByLabel('Quantidade').fill('12');
  await negociacao.getByLabel('Desconto %').fill('10');
  await fotografa(pagina, 'wendro-negociacao');
  // The total is part of the button's name, so the click checks it too: 12 × 78,83 = 945,96.
  await negociacao.getByRole('button', { name: 'Inserir · R$ 945,96' }).click();
  await negociacao.waitFor({ state: 'detached' });
  await lista.locator('ion-searchbar input').fill('GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA');
  await lista.locator('produto-listagem', { hasText: 'RIACHUVA' }).click();
  await negociacao.getByLabel('Quantidade').fill('24');
  await negociacao.getByRole('button', { name: 'Inserir · R$ 304,32' }).click();
  await negociacao.waitFor({ state: 'detached' });
  await voltaDosProdutos(pagina);
  // 945,96 plus 24 × 12,68 = 304,32 makes 1.250,28.
  await resumo.getByText('R$ 1.250,28').waitFor();

  // This one takes 1,5 % off: 85,84 less 10 % is 77,26, and the fixed price 12,43.
  await abreAba(pagina, 'Dados');
  await marca(pagina, 'Prazo', 'Prazo - FLEXIVEL');
  // 12 × 77,26 = 927,12 and 24 × 12,43 = 298,32 make 1.225,44. Waiting for the sum here means that
  // both items have their new prices before one of them is opened again.
  await resumo.getByText('R$ 1.225,44').waitFor();
  await abreAba(pagina, 'Itens');
  await fotografa(pagina, 'wendro-itens');
  await pagina.locator('app-itens produto-listagem', { hasText: 'NAPROQUIL' }).click();
  await negociacao.getByText('Desconto do prazo').waitFor();
  await fotografaNosDois(pagina, 'wendro-alteracao');
  await negociacao.getByRole('button', { name: 'Alterar · R$ 927,12' }).click();
  await negociacao.waitFor({ state: 'detached' });

  await abreAba(pagina, 'Totais');
  await pagina.getByText('PARCELAR PEDIDO').click();
  const parcelas = pagina.locator('parcelamento-do-pedido');
  // Typed with the longer term first, while the rows read back below have 30 days as instalment 1
  // and 60 as instalment 2, each with half of 1225.44.
  for (const dias of ['60', '30']) {
    await parcelas.locator('input').fill(dias);
    await parcelas.locator('input').press('Enter');
    await parcelas.getByText(`${dias} dias`).first().waitFor();
  }
  await fotografa(pagina, 'wendro-parcelas');
  await pagina.getByText('Confirmar').click();
  await fotografaNosDois(pagina, 'wendro-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');
  await app.enviaSemResposta(pagina);

  const banco = app.vendas('wendro');
  const le = leitor(banco);
  // The id is split off because it is needed to find the order on the server; the other columns
  // are compared as a whole.
  const [{ id, ...pedido }] = le(
    'SELECT id, codigoPrazo, codigoPrazoEtico, codigoTipoPedido, valorTotal FROM pedido_temp',
  );
  assert.deepEqual(pedido, { codigoPrazo: 107, codigoPrazoEtico: 6, codigoTipoPedido: 13, valorTotal: 1225.44 });
  assert.deepEqual(le('SELECT parcela, dias, valorParcela FROM parcela_pedido_temp ORDER BY id'), [
    { parcela: '1', dias: 30, valorParcela: 612.72 },
    { parcela: '2', dias: 60, valorParcela: 612.72 },
  ]);
  banco.close();
  // Reads all matching rows instead of one, so that an order stored twice would fail the
  // comparison below.
  const noServidor = (await app.noServidor('pedido', CONTA))
    .prepare('SELECT round(valor, 2) AS valor, prazoMedio FROM pedido WHERE pedidoTempId = ? AND clienteId = 1035')
    .all(id as number);
  // Rows from node:sqlite have no prototype, which a strict comparison tells apart from an object
  // literal; spreading them makes them plain.
  assert.deepEqual(
    noServidor.map((linha) => ({ ...linha })),
    [{ valor: 1225.44, prazoMedio: 60 }],
  );
});
