/*
 * Checks what the order list does with orders written straight into the device's database:
 * sending, deleting, filtering and cloning. The tests share one page and one database, and orders
 * from an earlier test are still there in the next. So each test stores its own orders through
 * abreLista, works on them by id or by status, and then reads the screen or the table again.
 */
import assert from 'node:assert/strict';
import { before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, avisou, entra, escolhe, fotografa, responde, TABLET, TELEFONE } from './app.ts';
import { guardaPedidos } from './guarda-pedidos.ts';

const app = await abreApp();
let pagina: Page;

before(async () => {
  pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
});

/** The order list with these orders besides those that are there. */
async function abreLista(...pedidos: Parameters<typeof guardaPedidos>[1][]): Promise<number[]> {
  // Needs at least one order, because the wait below looks for the card of the first id. Once that
  // card shows, the list has read the new rows.
  const ids = guardaPedidos(app.vendas(), ...pedidos);
  await pagina.goto(new URL('/pedido', pagina.url()).href);
  await cartao(`#${ids[0]} -`).waitFor();
  return ids;
}

/**
 * The text is matched as a substring, so callers add the " -" after an id: "#1 -" does not match
 * the card of "#12 -".
 */
const cartao = (texto: string) => pagina.locator('app-pedido .linha', { hasText: texto });
const toca = (nome: string) => pagina.getByRole('button', { name: nome, exact: true }).click();

async function faz(acao: string, pedidoId: number): Promise<void> {
  await cartao(`#${pedidoId} -`).getByRole('button', { name: 'Opções de Pedido' }).press('Enter');
  const folha = pagina.locator('ion-action-sheet');
  await folha.getByRole('button', { name: acao }).click();
  // The sheet must be gone before the next step, or it would still lie over the list.
  await folha.waitFor({ state: 'detached' });
}

/**
 * Opens and closes the database on each call, so the rows are those of that moment. They are
 * spread into plain objects for the strict comparisons.
 */
function pedidos(colunas: string) {
  const banco = app.vendas();
  const linhas = banco.prepare(`SELECT ${colunas} FROM pedido_temp ORDER BY id`).all();
  banco.close();
  return linhas.map((linha) => ({ ...linha }));
}

test('an order whose answer got lost stays, and deleting it finds out that the server has it', async () => {
  const [id] = await abreLista({});
  // One POST reaches the server but its answer is dropped, so the device still takes the order as
  // unsent.
  await app.falha({ metodo: 'POST', caminho: 'api/pedidoTemp/salvar', vezes: 1, perdeResposta: true });
  await faz('Enviar', id);
  await pagina.getByText('O pedido ficou salvo para envio.').waitFor();
  await responde(pagina);
  await faz('Excluir', id);
  await pagina.getByText('já tinha chegado ao servidor').waitFor();
  await responde(pagina);
  await pagina.getByText('- ENVIADO').waitFor();
  const [{ statusPedido, retornoPedidoId }] = pedidos('statusPedido, retornoPedidoId');
  assert.equal(statusPedido, 1);
  assert.ok(retornoPedidoId);
});

test('the chips say what the list shows, also after it was read again', async () => {
  // The third order gets no status and falls back to the default, so the filter for open orders
  // leaves the two with status 2.
  await abreLista({ statusPedido: 2, valorTotal: 10 }, { statusPedido: 2, valorTotal: 20 }, { clienteId: 1003 });
  await fotografa(pagina, 'pedidos');
  await toca('Filtrar');
  await pagina.getByRole('radio', { name: 'EM ABERTO' }).click();
  await pagina.getByRole('radio', { name: 'Maior valor' }).click();
  await toca('Aplicar');
  await pagina.getByText('2 pedidos', { exact: true }).waitFor();
  await toca('Retorno: atualizar a situação dos pedidos');
  await pagina.getByText('2 pedidos', { exact: true }).waitFor();
  // With the highest value first, 20,00 must stand before 10,00, even after the refresh. \s also
  // matches a non-breaking space after R$.
  assert.match(await pagina.locator('app-pedido .linha').first().innerText(), /R\$\s20,00/);
  await pagina.setViewportSize(TABLET);
  await fotografa(pagina, 'pedidos-filtrados');
  // The page is shared, so the phone size is put back for the steps that follow.
  await pagina.setViewportSize(TELEFONE);
  await toca('Limpar EM ABERTO');
  await cartao('1003 -').waitFor();
});

test('a copy goes to each client that may have it, as an open order of its own', async () => {
  const [id] = await abreLista({ obs2: 'Só de manhã' });
  await faz('Clonar', id);
  const clientes = pagina.locator('ion-modal app-lista').getByRole('checkbox');
  // Who ordered it is ticked, until the seller ticks others.
  await pagina.getByRole('button', { name: 'Selecionar 1 cliente', exact: true }).waitFor();
  await fotografa(pagina, 'clone-clientes');
  // Starts at 1 to skip the first client. The count becomes 3 and not 4, because the client ticked
  // beforehand drops out.
  for (const i of [1, 2, 3]) await clientes.nth(i).click();
  await toca('Selecionar 3 clientes');
  await responde(pagina, 'Sim');
  await pagina.getByText('Cliente bloqueado.').waitFor();
  await responde(pagina);
  await pagina.locator('ion-alert', { hasText: 'Ficou fora da cópia:' }).getByText('Observações').waitFor();
  await responde(pagina);
  await avisou(pagina, 'Pedido clonado para 2 clientes!');
  // Leaves out orders of earlier tests. The original comes first, having the lowest id; of the
  // three clients one is blocked, which leaves two copies. They have a total of 20 instead of
  // 12345.67 and no remark.
  const copias = pedidos('id, statusPedido, valorTotal, obs2').filter((pedido) => Number(pedido.id) >= id);
  assert.deepEqual(
    copias.map(({ statusPedido, valorTotal, obs2 }) => [statusPedido, valorTotal, obs2]),
    [
      [0, 12345.67, 'Só de manhã'],
      [2, 20, ''],
      [2, 20, ''],
    ],
  );
});
