/*
 * Moves an order across the threshold of 50 units in both directions and follows what this does to
 * its other item, whose lower price is paid from a budget while the discounts are closed. `abre`
 * takes a product from the list and `grava` confirms the window, which also serves the items
 * opened later from the order. At the end the order is sent, and both the local row and the
 * server's are checked.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, entra, escolhe, fotografa, fotografaNosDois, marca } from './app.ts';
import { abreAba, leitor, novoPedido, voltaDosProdutos } from './pedido.ts';

const CONTA = 'ivra';
const app = await abreApp();

test('49 units leave an order without discounts, 50 open them all, and the server gets it exactly once', async () => {
  const pagina = await app.aparelho();
  const resumo = pagina.locator('app-detalhe-pedido .resumo');
  await entra(pagina, CONTA, CONTA, CONTA);
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);

  // The package value of a price table names the operation type.
  await novoPedido(pagina, 'ivra', 1035);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  const tipo = pagina.locator('app-escolha', { hasText: 'Tipo de operação' }).locator('.select-text');
  await marca(pagina, 'Tabela de preço', 'ATACADO');
  // The match is exact, since VENDA is also a part of VENDA FUTURA and the next wait could pass
  // too early.
  await tipo.getByText('VENDA FUTURA', { exact: true }).waitFor();
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await tipo.getByText('VENDA', { exact: true }).waitFor();
  await fotografaNosDois(pagina, 'ivra-dados');

  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  const lista = pagina.locator('app-produto');
  const negociacao = pagina.locator('app-detalhe-produto');
  const abre = async (produto: string) => {
    await lista.locator('ion-searchbar input').fill(produto);
    await lista.locator('produto-listagem', { hasText: produto }).click();
  };
  const grava = async (botao: string) => {
    // The total on the button is part of its name, so the click also checks the price: 49 × 87,15
    // = 4.270,35.
    await negociacao.getByRole('button', { name: botao }).click();
    await negociacao.waitFor({ state: 'detached' });
  };
  await abre('NAPROQUIL 550MG C/ 10 COMP');
  await negociacao.getByText('Descontos a partir de 50 un. dos produtos participantes: faltam 50').waitFor();
  await negociacao.getByLabel('Quantidade').fill('49');
  // The window counts the units being typed before they are saved, so 49 leaves one to go.
  await negociacao.getByText('participantes: falta 1').waitFor();
  await fotografaNosDois(pagina, 'ivra-sem-desconto');
  await grava('Inserir · R$ 4.270,35');
  // A lower price is paid from the budget: 10 × 2,91.
  await abre('DEXCLODURA 2MG C/ 20 COMP');
  await negociacao.getByLabel('Quantidade').fill('10');
  await negociacao.getByLabel('Preço R$').fill('26,17');
  await negociacao.getByText('Consome R$ 29,10 de verba').waitFor();
  await grava('Inserir · R$ 261,70');
  await voltaDosProdutos(pagina);
  const item = (nome: string) => pagina.locator('app-itens-ivra produto-listagem', { hasText: nome });
  // The list price is 29,08, so 26,17 is 2,91 below it for each of the 10 units.
  await item('DEXCLODURA').getByText('-R$ 29,10').waitFor();
  await fotografa(pagina, 'ivra-itens-49');

  // The fiftieth unit: 12 % off 87,15 make 76,69, and 10 % off 29,08 cost nothing any more.
  await item('NAPROQUIL').click();
  await negociacao.getByLabel('Quantidade').fill('50');
  await fotografa(pagina, 'ivra-com-desconto');
  // 50 × 76,69 = 3.834,50. One unit more makes the item cheaper than the 4.270,35 of 49.
  await grava('Alterar · R$ 3.834,50');
  // Saving one item has to work out the other again: 29,08 less 10 % is 26,17, just the price it
  // already has, so nothing is left for the budget to pay.
  await item('DEXCLODURA').getByText('29,10').waitFor({ state: 'detached' });

  // Without it the budget pays for the other line again, which the seller is told.
  await item('NAPROQUIL').click();
  await negociacao.getByLabel('Quantidade').fill('49');
  await grava('Alterar · R$ 4.270,35');
  const aviso = pagina.locator('ion-alert');
  // The price of 26,17 stays, but without the discount the budget owes 10 × 2,91 once more.
  await aviso.getByText('a sua verba fica R$ 29,10 menor').waitFor();
  await fotografaNosDois(pagina, 'ivra-descontos-fechados');
  await aviso.getByRole('button', { name: 'Ok' }).click();
  await item('NAPROQUIL').click();
  await negociacao.getByLabel('Quantidade').fill('50');
  await grava('Alterar · R$ 3.834,50');
  // 3.834,50 for the first item and 261,70 for the second.
  await resumo.getByText('R$ 4.096,20').waitFor();
  await item('DEXCLODURA').getByText('até 10%').waitFor();
  await fotografaNosDois(pagina, 'ivra-itens-50');

  await abreAba(pagina, 'Totais');
  await marca(pagina, 'Tipo de transporte', 'TRANSPORTADORA');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await pagina.locator('ion-modal').getByText('28/35/42 DIAS').click();
  await pagina.locator('pagamento-do-pedido').getByText('28/35/42 DIAS').waitFor();
  await fotografaNosDois(pagina, 'ivra-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');
  await app.enviaSemResposta(pagina);

  const banco = app.vendas('ivra');
  const le = leitor(banco);
  // The id changes from run to run, so it is taken out of the comparison and kept for the query on
  // the server. `verbaConsumida` must be back at 0 after the threshold was crossed three times.
  const [{ id, ...pedido }] = le('SELECT id, valorTotal, verbaConsumida, tipoTransporte FROM pedido_temp');
  assert.deepEqual(pedido, { valorTotal: 4096.2, verbaConsumida: 0, tipoTransporte: 2 });
  banco.close();
  const noServidor = (await app.noServidor('pedido', CONTA))
    .prepare('SELECT round(valor, 2) AS valor FROM pedido WHERE pedidoTempId = ? AND clienteId = 1035')
    .all(id as number);
  // A single row with the full total shows that the repeated sending added no second order.
  assert.deepEqual(
    noServidor.map((linha) => ({ ...linha })),
    [{ valor: 4096.2 }],
  );
});
