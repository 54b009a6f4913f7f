/*
 * Compares the cards of the home screen with figures that SQL works out from the same local
 * database, so no amounts are written down here. The first account has tables of ready figures,
 * the second lacks them and has its month added up from the orders, and the third has an agenda
 * without sales. The tests share one app, but each has its own device.
 */
import assert from 'node:assert/strict';
import type { DatabaseSync } from 'node:sqlite';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, baixou, entra, escolhe, espera, fotografaNosDois } from './app.ts';

const app = await abreApp();

const reais = (valor: unknown) => Number(valor).toLocaleString('pt-BR', { style: 'currency', currency: 'BRL' });

const rotuloDaCategoria = ({ categoria, valor }: Record<string, unknown>) => `${String(categoria)}: ${String(valor)}`;

/** What a card says, without its breaks and blanks of odd kinds. */
async function diz(pagina: Page, cartao: string, texto: string): Promise<void> {
  // `toLocaleString` puts a no-break space after R$. `\s` matches it, and Playwright evens out the
  // blanks of the page in the same way, so both sides meet.
  const procurado = texto.replace(/\s+/g, ' ');
  await pagina.locator('.cartao', { hasText: cartao }).getByText(procurado).first().waitFor();
}

test('the home screen shows what the ERP has worked out', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  const banco = app.vendas();
  const linhas = (sql: string) => banco.prepare(sql).all();

  for (const { status, descricao } of linhas('SELECT * FROM COCKPIT')) {
    await diz(pagina, 'CockPit', String(status));
    await diz(pagina, 'CockPit', String(descricao));
  }
  // `localtime` comes before `start of month`, so that the month turns at local midnight. At 22:00
  // on 31 March, three hours behind UTC, the UTC date is already in April.
  const [{ vendas }] = linhas(
    "SELECT sum(valor) AS vendas FROM pedido WHERE vendedorId = 57 AND dataPedido >= date('now', 'localtime', 'start of month')",
  );
  await diz(pagina, 'CockPit', reais(vendas));
  const [canais] = linhas('SELECT canaldescricao, vendacanal, vendatotal FROM COCKPIT_VENDA_CANAL');
  await diz(pagina, 'Vendas por canal', reais(canais['vendacanal']));
  await diz(pagina, 'Vendas por canal', reais(canais['vendatotal']));
  const [promotores] = linhas('SELECT SUM(valor_mercadoria) AS total FROM mapa_sucesso_promovend_2023');
  await diz(pagina, 'Vendas dos promotores', reais(promotores['total']));
  // A product with several rows in the table counts as one goal.
  const [{ metas }] = linhas('SELECT COUNT(DISTINCT produto) AS metas FROM META_PRODUTO WHERE vendedorId = 57');
  await diz(pagina, 'Metas Produtos', `de ${String(metas)} atingidas`);

  for (const titulo of ['Metas Produtos', 'OURO']) {
    await pagina.getByText(titulo).first().click();
    await fotografaNosDois(pagina, `painel-${titulo.toLowerCase().replaceAll(' ', '-')}`);
  }

  // An order with status 2 has to appear as open in the chart, and the reload makes the page read
  // it.
  banco.exec(
    "INSERT INTO pedido_temp (clienteId, clienteIdStr, statusPedido, vendedorId) VALUES (1001, '1001', 2, 57)",
  );
  await pagina.reload();
  for (const [titulo, valores] of [
    ['GRÁFICO PEDIDOS', 'Pedidos em Aberto: 1, Pedidos Não Enviados: 0, Pedidos Enviados: 0'],
    ['GRÁFICO CATEGORIA VENDA', linhas('SELECT * FROM CARD_CATEGORIA_VENDA').map(rotuloDaCategoria).join(', ')],
  ]) {
    // A chart has no text to look for, but its accessible name carries the title and the values,
    // so the numbers are checked there.
    const grafico = pagina.getByRole('img', { name: `${titulo}. ${valores}` });
    // It is only drawn once its place is in sight.
    const noFim = () => pagina.locator('app-paineis').evaluate((paineis) => paineis.scrollIntoView({ block: 'end' }));
    // Each try scrolls again before it counts, until the chart exists.
    await espera(() => noFim().then(() => grafico.count()), 1);
    await grafico.scrollIntoViewIfNeeded();
    await fotografaNosDois(pagina, `painel-${titulo.toLowerCase().replaceAll(' ', '-')}`);
  }
});

test('without those tables the month is worked out for the seller, anew after a download and for another one', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'wendro', 'wendro', 'wendro');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  const confere = async (banco: DatabaseSync, vendedorId: number) => {
    // The Swedish format writes a date as 2025-03-09, whose first seven characters are the month
    // as `dataPedido` begins with it. In the query, `total` gives 0 where `sum` would give null
    // for a seller without orders.
    const mes = new Date().toLocaleDateString('sv').slice(0, 7);
    const { valor, meta } = banco
      .prepare(
        `SELECT total(valor) AS valor, (SELECT valorMeta FROM META_VENDEDOR WHERE vendedorId = ?1) AS meta
           FROM pedido WHERE vendedorId = ?1 AND substr(dataPedido, 1, 7) = ?2`,
      )
      .get(vendedorId, mes)!;
    await diz(pagina, 'CockPit', `${reais(valor)} /`);
    await diz(pagina, 'CockPit', reais(meta));
    return Number(valor);
  };
  const deMarina = await confere(app.vendas('wendro'), 57);
  assert.equal(await pagina.getByText('Metas Produtos').count(), 0, 'no card without its table');
  await fotografaNosDois(pagina, 'painel-calculado');
  // She works for two sellers, whom the reports tell apart.
  await pagina.goto(new URL('/relatorios/vendas', pagina.url()).href);
  await pagina.getByText('Por Vendedor').click();
  await pagina.locator('.registro', { hasText: 'MARINA' }).getByText(reais(deMarina)).waitFor();
  await pagina.goto(new URL('/home', pagina.url()).href);

  // Doubling the rows behind the app's back shows where its figure comes from: 100 must become 200
  // after the reload, and 100 again once a download has replaced the rows.
  app.vendas('wendro').exec('UPDATE pedido SET valor = valor * 2');
  await pagina.reload();
  // Both sides are rounded, because sums of fractions may differ in their last digits.
  assert.equal(Math.round(await confere(app.vendas('wendro'), 57)), Math.round(deMarina * 2));
  const sincronizar = pagina.getByRole('button', { name: 'Sincronizar', exact: true });
  await pagina.locator('app-home').getByText('Sincronizar', { exact: true }).click();
  await pagina.waitForURL('**/conexao');
  await sincronizar.click();
  await baixou(pagina);
  assert.equal(await confere(app.vendas('wendro'), 57), deMarina);

  await pagina.locator('ion-menu-button:visible').click();
  await pagina.getByText('Trocar vendedor').click();
  await escolhe(pagina, 'HEITOR');
  await app.comDados(pagina);
  // The other seller has a database of his own, and a figure left over from MARINA would fail
  // here.
  assert.notEqual(await confere(app.vendas('wendro', 58), 58), deMarina);
});

test('whoever only keeps an agenda finds nothing of orders and sales', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'agenda', 'agenda', 'agenda');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  await pagina.getByLabel('Menu').last().click();
  const menu = pagina.locator('ion-menu');
  await menu.getByText('Checkout').waitFor();
  // The menu is known to be open from the wait above, so an empty list means that the entries are
  // absent. Comparing texts instead of a count makes a failure name the entry.
  assert.deepEqual(await menu.getByText(/^(Pedidos|Produtos|Relatórios)$/).allInnerTexts(), []);
  await menu.getByText('Início').click();
  await fotografaNosDois(pagina, 'inicio-so-agenda');
  const inicio = pagina.locator('app-home');
  assert.deepEqual(await inicio.getByText(/Novo pedido|CockPit|Retorno/).allInnerTexts(), []);
  await inicio.locator('ion-footer').getByText('Agenda').click();
  await pagina.locator('.agendamento').first().click();
  await pagina.getByText('Finalizar a visita').waitFor();
  assert.equal(await pagina.getByText('Novo pedido').count(), 0);
});
