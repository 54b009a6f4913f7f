/*
 * Builds one order for two companies, each with its own price table and payment term, plus a bonus
 * item. A table's minimum value first holds it back, then a larger quantity lets it through. It is
 * sent twice because the first answer is lost, and the last query looks for duplicates among the
 * orders that the download brought back.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, avisou, baixou, entra, escolhe, fotografa, marca, responde } from './app.ts';
import { abreAba, novoPedido, voltaDosProdutos } from './pedido.ts';

const CONTA = 'hadrel-multi-empresas';
const app = await abreApp();

/** From the open list of products into the order, at the price of its first table or another. */
async function insere(pagina: Page, produto: string, quantidade: number, desconto = '', tabela = ''): Promise<void> {
  const lista = pagina.locator('app-produto');
  await lista.locator('ion-searchbar input').fill(produto);
  await lista.locator('produto-listagem', { hasText: produto }).click();
  const negociacao = pagina.locator('app-detalhe-produto');
  // An empty `tabela` keeps the table that the window opens with, and an empty `desconto` leaves
  // its field untouched.
  if (tabela) {
    await negociacao.getByLabel('Trocar a tabela de preço').click();
    await negociacao.locator('button', { hasText: tabela }).click();
  }
  await negociacao.getByLabel('Quantidade').fill(String(quantidade));
  if (desconto) await negociacao.getByLabel('Desconto %').fill(desconto);
  // The quantity is part of the picture's name, so the calls with 12, 30 and 5 give three separate
  // pictures.
  await fotografa(pagina, `hadrel-negociacao-${quantidade}`);
  await negociacao.getByRole('button', { name: /^Inserir · R\$ [1-9]/ }).click();
  await negociacao.waitFor({ state: 'detached' });
}

test('an order of two companies reaches the server exactly once', async () => {
  const pagina = await app.aparelho();
  const resumo = pagina.locator('app-detalhe-pedido .resumo');
  await entra(pagina, CONTA, CONTA, CONTA);
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);

  await novoPedido(pagina, CONTA, 1006);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await marca(pagina, 'Estabelecimento 2', 'SOLVÉRIA FILIAL SC');
  // Each company has a field with this label, and the 2 picks the second.
  await marca(pagina, 'Tabela de preço', 'ATACADO', 2);
  await fotografa(pagina, 'hadrel-dados');

  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  // 87,15 less 10 %, and 14,65 less 5 %.
  await insere(pagina, 'NAPROQUIL 550MG C/ 10 COMP', 12, '10');
  await insere(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 30, '5', 'ATACADO');
  await voltaDosProdutos(pagina);
  // Prices are rounded to cents before they are multiplied: 87,15 less 10 % is 78,44, times 12 is
  // 941,28; 14,65 less 5 % is 13,92, times 30 is 417,60. Together they make 1.358,88.
  await resumo.getByText('R$ 1.358,88').waitFor();
  await fotografa(pagina, 'hadrel-itens');

  await abreAba(pagina, 'Bonificações');
  await pagina.getByText('Bonificar Produtos').click();
  await insere(pagina, 'ABSORVENTE PLENAVIX SECO C/ 8 UN', 5);
  await voltaDosProdutos(pagina);

  await abreAba(pagina, 'Totais');
  // The term is chosen for each company apart, and the wait makes sure that one choice has arrived
  // before the next window opens.
  for (const empresa of ['MATRIZ', 'FILIAL']) {
    await pagina.locator('pagamento-do-pedido section', { hasText: empresa }).locator('button.prazo').click();
    await pagina.locator('ion-modal').getByText('À VISTA').click();
    await pagina.locator('pagamento-do-pedido section', { hasText: empresa }).getByText('À VISTA').waitFor();
  }
  await fotografa(pagina, 'hadrel-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  // The minimum is held against the items of that table alone: 417,60 is too little, although the
  // whole order is above 1.000,00.
  await avisou(pagina, 'A tabela de preço ATACADO exige um valor mínimo de R$ 1.000,00, e os produtos de');
  await fotografa(pagina, 'hadrel-recusa');

  await abreAba(pagina, 'Itens');
  await pagina.locator('app-itens produto-listagem', { hasText: 'GLICLAZIDA' }).click();
  const negociacao = pagina.locator('app-detalhe-produto');
  // 72 is the first quantity that is enough: 71 × 13,92 = 988,32, but 72 × 13,92 = 1.002,24. With
  // the 941,28 of the other item the order comes to 1.943,52.
  await negociacao.getByLabel('Quantidade').fill('72');
  await negociacao.getByRole('button', { name: 'Alterar · R$ 1.002,24' }).click();
  await abreAba(pagina, 'Totais');
  await resumo.getByText('R$ 1.943,52').waitFor();
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');

  const sincroniza = async () => {
    await pagina.goto(new URL('/conexao', pagina.url()).href);
    await pagina.getByText('Selecionar todos').click();
    await pagina.getByRole('button', { name: 'Enviar 1 pedido e sincronizar' }).click();
  };
  // The order stays in the app after the lost answer, so the second round sends it again. Each
  // round also ends in a download, which must be over before the next step.
  await app.falha({ metodo: 'POST', caminho: 'api/pedidoTemp/salvar', vezes: 1, perdeResposta: true });
  await sincroniza();
  await pagina.getByText('Não foram enviados e continuam aqui').waitFor();
  await responde(pagina);
  await baixou(pagina);
  await sincroniza();
  await baixou(pagina);

  const banco = app.vendas('hadrel-multi-empresas');
  // The join keeps the server's orders that go back to this one and to its client. Quantities are
  // real numbers, which SQLite writes as 12.0 when it joins them into text.
  const noServidor = banco.prepare(
    `SELECT p.valor, group_concat(i.quantidade || ' × ' || i.valorLiquidoItem || ' na tabela ' || i.tabelaPrecoId) AS itens
       FROM pedido p JOIN item_pedido i ON i.pedidoId = p.id JOIN pedido_temp ped ON ped.id = p.pedidoTempId
      WHERE p.clienteId = ped.clienteId
      GROUP BY p.id ORDER BY p.id`,
  );
  // One sending makes two orders, the sale of both companies and the bonus at value 0. A repeated
  // one would add rows here.
  assert.deepEqual(
    noServidor.all().map((linha) => ({ ...linha })),
    [
      { valor: 1943.52, itens: '12.0 × 78.44 na tabela 1,72.0 × 13.92 na tabela 2' },
      { valor: 0, itens: '5.0 × 4.34 na tabela 1' },
    ],
  );
  banco.close();
});
