/*
 * Searches, filters and opens clients on one page that all tests share, logged in and filled with
 * data once. The tests run in order and each of the first four ends on the client list, where the
 * next one starts. What a test changes for itself, such as the size of the window, it has to put
 * back. The last one writes orders straight into the app's database and reads them on the client's
 * own page.
 */
import assert from 'node:assert/strict';
import { before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, avisou, entra, escolhe, espera, fotografa, responde, TABLET, TELEFONE } from './app.ts';
import { guardaPedidos } from './guarda-pedidos.ts';

const app = await abreApp();
let pagina: Page;

before(async () => {
  pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  await pagina.getByRole('link', { name: 'Clientes' }).click();
});

const linhas = () => pagina.locator('app-lista .linha');
/** The client's own row, whatever others the former search has left. */
const linhaDe = (clienteId: number) => linhas().filter({ hasText: `${clienteId} ·` });
const busca = (texto: string) => pagina.getByRole('searchbox').fill(texto);

test('the search follows each typed key', async () => {
  await linhas().first().waitFor();
  await fotografa(pagina, 'clientes');
  await busca('1002');
  // Typing digits is expected to tick this box without a click.
  await pagina.getByRole('checkbox', { name: 'Código / CNPJ', checked: true }).waitFor();
  await linhas().first().filter({ hasText: '1002 ·' }).waitFor();
  await busca('não existe');
  await pagina.getByText('Nenhum cliente encontrado para a sua pesquisa.').waitFor();
  await fotografa(pagina, 'clientes-vazio');
  await busca('');
  await avisou(pagina, 'O campo está vazio');
  // A sixth row shows that clearing the field brings back a longer list, not just the former hit.
  await linhas().nth(5).waitFor();
});

test('an icon explains itself and leaves the client closed', async () => {
  await busca('1002');
  await linhaDe(1002).getByRole('button', { name: 'Títulos vencidos' }).click();
  await pagina.getByText('Títulos Vencidos!').waitFor();
  await responde(pagina);
  // The end of the pattern matters: had the click on the icon also opened the client, the address
  // would go on with its number.
  assert.match(pagina.url(), /\/cliente$/);
});

test('an order begins with the client on whose row it was asked for, and its arrow leads back to the search', async () => {
  await busca('1001');
  await linhaDe(1001).getByRole('button', { name: 'Novo Pedido' }).last().click();
  await pagina.waitForURL(/\/pedido-generico\/0\/dados/);
  await pagina.getByText('1001 - FARMÁCIA').waitFor();
  await pagina.locator('aba-do-pedido ion-back-button').click();
  await pagina.waitForURL('**/cliente');
  // The search text must have outlived the visit to the order.
  assert.equal(await pagina.getByRole('searchbox').inputValue(), '1001');
});

test('the related clients stay until the next search', async () => {
  await pagina.setViewportSize(TABLET);
  await busca('1001');
  await linhaDe(1001).getByRole('button', { name: 'Coligados' }).click();
  await pagina.getByText('Coligados de').waitFor();
  await fotografa(pagina, 'clientes-coligados');
  await busca('farm');
  await pagina.getByText('Coligados de').waitFor({ state: 'detached' });
  await linhas().nth(3).waitFor();
  // The page is shared, so the next test needs the phone's size again.
  await pagina.setViewportSize(TELEFONE);
});

test('a filter says what it holds, and the client opens over the list', async () => {
  await pagina.getByRole('button', { name: 'Filtrar' }).click();
  await pagina.getByRole('radio', { name: 'Código', exact: true }).click();
  await pagina.getByRole('radio', { name: 'REDE ARATIBA' }).click();
  await fotografa(pagina, 'clientes-filtro');
  await pagina.getByRole('button', { name: 'Aplicar' }).click();
  await pagina.getByText('REDE ARATIBA, por Código').waitFor();
  // Kept to compare after the way back: the filtered list must still begin with the same client.
  const antes = await linhas().first().innerText();

  await linhas().first().click();
  await pagina.waitForURL(/\/cliente\/\d+$/);
  await pagina.getByRole('button', { name: 'Voltar' }).click();
  await pagina.waitForURL(/\/cliente$/);
  await espera(() => linhas().first().innerText(), antes);
});

test('the orders of a client begin with what was sent to him today', async () => {
  // Today's date in the Brazilian form, day first, as in "05/03/2031 08:00:00".
  const dataEnvioPedido = `${new Date().toLocaleDateString('pt-BR')} 08:00:00`;
  const enviado = { statusPedido: 1, dataEnvioPedido };
  // Both orders count as sent, but only the second has a return id. 7e6 is the 7000000 of the
  // status row inserted below, so that order shows CANCELADO while the first stays ENVIADO.
  guardaPedidos(app.vendas(), { ...enviado, valorTotal: 1234.5 }, { ...enviado, valorTotal: 99, retornoPedidoId: 7e6 });
  const banco = app.vendas();
  banco.exec(
    "INSERT INTO retorno_status_pedido (pedidoTempId, status, descricaoStatus) VALUES (7000000, 9, 'CANCELADO')",
  );
  // A colleague's first order of the day for the same client.
  banco.exec(
    "INSERT INTO pedido (id, pedidoTempId, clienteId, vendedorId, valor, dataPedido) VALUES (7000001, 1, 1002, 58, 5, date('now', 'localtime'))",
  );
  banco.close();
  await pagina.goto(new URL('/cliente/1002?segmentValue=PEDIDOS', pagina.url()).href);
  // The amounts tell the rows apart: 99 is shown as 99,00 and 1234.5 as 1.234,50.
  await linhas().filter({ hasText: '99,00' }).getByText('CANCELADO').waitFor();
  await linhas().filter({ hasText: '1.234,50' }).filter({ hasText: 'ENVIADO' }).click();
  await pagina.locator('app-detalhe-pedido-leitura').getByText('1.234,50').first().waitFor();
});
