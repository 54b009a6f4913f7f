/*
 * Offers an order of client 1022 to client 1012, who may not buy from the table REDES ASSOCIADAS.
 * The change is first called off, then the order is cloned for him, and at last the change is
 * accepted at the cost of the items he may not have. A single page goes through all of it, and the
 * end checks what reached the server.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, espera, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, abrePedido, negocia, voltaDosProdutos } from './pedido.ts';

const app = await abreApp();

test('an order that gets another client is his: what he may buy, at his taxes, up to the server', async () => {
  const pagina = await abrePedido(app, 'demo', 'generico');
  const resumo = pagina.locator('app-detalhe-pedido .resumo');
  const insere = async (produto: string, quantidade: number, total: string) => {
    await abreAba(pagina, 'Itens');
    await pagina.getByText('Adicionar produtos').click();
    const negociacao = await negocia(pagina, produto, quantidade);
    await negociacao.getByRole('button', { name: /^Inserir · R\$ [1-9]/ }).click();
    await negociacao.waitFor({ state: 'detached' });
    await voltaDosProdutos(pagina);
    await resumo.getByText(total).waitFor();
    await abreAba(pagina, 'Dados');
  };
  // Waits for the question that names REDES ASSOCIADAS before it answers with `botao`, so it fits
  // an order that holds an item from that table.
  const da = async (cliente: string, botao: string) => {
    await pagina.locator('button.cliente').click();
    const lista = pagina.locator('ion-modal');
    await lista.locator('ion-searchbar input').fill(cliente);
    await lista.locator('.linha', { hasText: cliente }).click();
    await pagina.locator('ion-alert', { hasText: 'REDES ASSOCIADAS' }).waitFor();
    await fotografaNosDois(pagina, 'outro-cliente');
    await responde(pagina, botao);
  };

  // Only chains buy from that table. Of the 10 with its reimbursement, 24,72 are ST.
  await insere('ROSUVAMECI 5MG C/ 60 COMP', 10, 'R$ 574,12');
  await marca(pagina, 'Tabela de preço', 'REDES ASSOCIADAS');
  await insere('SHAMPOO GUARIVEX ANTICASPA', 10, '2 itens');

  await da('1012', 'Manter o anterior');
  await pagina.locator('button.cliente', { hasText: '1022' }).waitFor();
  await resumo.getByText('2 itens').waitFor();
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  const tabela = app.vendas().prepare('SELECT tabelaPrecoNomeStr AS nome FROM pedido_temp_multiempresa');
  // The next step loads the page anew, so the choice of table must be in the database before it.
  await espera(() => tabela.get()?.nome, 'TABELA GERAL');

  await pagina.goto(new URL('/pedido', pagina.url()).href);
  await pagina.getByLabel('Opções de Pedido').first().press('Enter');
  await pagina.locator('ion-action-sheet').getByText('Clonar', { exact: true }).click();
  const lista = pagina.locator('ion-modal');
  await lista.locator('ion-searchbar input').fill('1012');
  await lista.locator('.linha', { hasText: '1012' }).getByRole('checkbox').click();
  await pagina.getByRole('button', { name: 'Selecionar 1 cliente' }).click();
  await responde(pagina, 'Sim');
  await pagina.locator('ion-alert', { hasText: 'Ficou fora da cópia' }).waitFor();
  await fotografa(pagina, 'clone-sem-direito');
  await responde(pagina);
  // The copy loses the shampoo, and the other item loses its ST: 574,12 − 24,72 = 549,40.
  await resumo.getByText('R$ 549,40').waitFor();

  await pagina.goto(new URL('/pedido-generico/1/dados', pagina.url()).href);
  await da('1012', 'Excluir os itens');
  // Changing the client of the first order must end at the same total as the clone did.
  await resumo.getByText('R$ 549,40').waitFor();
  await fotografaNosDois(pagina, 'outro-cliente-dados');
  await abreAba(pagina, 'Totais');
  await pagina.getByText('Clique aqui para selecionar um prazo!').click();
  await lista.getByText('28 DIAS', { exact: true }).click();
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');
  await pagina.getByRole('button', { name: 'Enviar', exact: true }).last().click();
  await pagina.locator('ion-alert', { hasText: 'enviado com sucesso' }).waitFor();
  // One order arrives, with one item of 10 units. The clone was not finished and is not in the
  // list.
  assert.deepEqual(await app.recebidos('demo'), [[549.4, [102, 10]]]);
});
