/*
 * Drives the app as a supervisor and compares the amounts on its screens with sums taken by SQL
 * from the database of the same account. Each test signs in through entraComoSupervisora and moves
 * between screens by the side menu; the expected text comes from a query run by reais at that
 * moment, so no amount is written down here. Within a test the steps follow one another on one
 * page, and the screens are photographed once their figures have been confirmed. The accounts
 * differ in what they deliver, and so in what a screen has to show.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, entra, escolhe, espera, fotografaNosDois, lePdf, responde } from './app.ts';

/**
 * Awaited at the top level, so the tests below are registered only once the app is up.
 */
const app = await abreApp();

/**
 * Signs in, picks the supervisor among the names offered and waits for the data; the queries and
 * the screens can only agree once the download is there.
 */
async function entraComoSupervisora(conta: string): Promise<Page> {
  const pagina = await app.aparelho();
  await entra(pagina, 'supervisor', 'supervisor', conta);
  await escolhe(pagina, 'ROSANA');
  await app.comDados(pagina);
  return pagina;
}

/**
 * Ionic keeps earlier pages in the document, so the menu button and the title can match several
 * times and the last one is taken. The exact match keeps a title from hitting a longer entry that
 * contains it. Waiting for the new title stops the caller from acting on the page being left.
 */
async function abre(pagina: Page, titulo: string): Promise<void> {
  await pagina.getByLabel('Menu').last().click();
  await pagina.locator('ion-menu').getByText(titulo, { exact: true }).click();
  await pagina.locator('ion-title', { hasText: titulo }).last().waitFor();
}

/**
 * Waits until the action sheet has left the document, because while it closes it still lies over
 * the page and would take the next click.
 */
async function escolheVendedor(pagina: Page, nome: string): Promise<void> {
  await pagina.locator('app-vendedores ion-select').last().click();
  const opcoes = pagina.locator('ion-action-sheet');
  await opcoes.getByText(nome).click();
  await opcoes.waitFor({ state: 'detached' });
}

/** A single figure of the supervisor's database, as the screens write it. */
function reais(conta: string, sql: string): string {
  const vendas = app.vendas(conta, 50);
  // Takes the first column of the first row, so a grouped query yields its first group only. A SUM
  // without GROUP BY gives one row even when nothing matches; its NULL becomes 0 in Number() and
  // is written as zero reais. A query without any row throws here.
  const [valor] = Object.values(vendas.prepare(sql).get()!);
  vendas.close();
  // Writes 1234.5 as R$ 1.234,50, with a no-break space after the sign, which matters wherever the
  // text is compared literally.
  return Number(valor).toLocaleString('pt-BR', { style: 'currency', currency: 'BRL' });
}

test('a supervisor sees the figures of all sellers and of one', async () => {
  const pagina = await entraComoSupervisora('demo');
  // A function and not a value, since espera has to read the total again until the screen has
  // caught up.
  const total = () => pagina.locator('dl').last().locator('dd').first().textContent();
  // A piece of SQL, put into the queries below and worked out by SQLite in local time; without
  // 'localtime' the day would change at midnight UTC.
  const hoje = "date('now', 'localtime')";

  await abre(pagina, 'Indicadores');
  // From the first of the current month on, with no upper limit. It ends in a WHERE condition, so
  // that further conditions can be added with AND.
  const doMes = `SELECT SUM(valor) FROM pedido WHERE dataPedido >= strftime('%Y-%m-01', ${hoje})`;
  await pagina.locator('app-barra', { hasText: 'VENDAS NO MÊS' }).getByText(reais('demo', doMes)).waitFor();
  await fotografaNosDois(pagina, 'supervisor-indicadores');

  await abre(pagina, 'KPIs');
  // Both ends count: on 30 June this covers 1 May (60 days ago) to 30 May (31 days ago), that is
  // 30 due dates.
  const entre31e60 = `dataVencimento BETWEEN date(${hoje}, '-60 days') AND date(${hoje}, '-31 days')`;
  const emAtraso = reais('demo', `SELECT SUM(saldo) FROM TITULO WHERE ${entre31e60}`);
  await pagina.locator('tr', { hasText: '31 A 60 DIAS' }).getByText(emAtraso).waitFor();
  await fotografaNosDois(pagina, 'supervisor-kpis');

  await abre(pagina, 'Vendas por dia');
  await espera(total, reais('demo', doMes));
  await escolheVendedor(pagina, 'HEITOR');
  // Seller 58 is the one just picked on the screen; the same query narrowed to him must give the
  // new total.
  await espera(total, reais('demo', `${doMes} AND vendedorId = 58`));
  await fotografaNosDois(pagina, 'supervisor-dias');

  await abre(pagina, 'Títulos vencidos');
  // Strictly before today, so a bill due today is not overdue yet. This sums valorTitulo, whereas
  // the KPI above sums saldo.
  const vencidos = `SELECT SUM(valorTitulo) FROM TITULO WHERE dataVencimento < ${hoje}`;
  await espera(total, reais('demo', vencidos));
  await pagina.locator('ion-segment-button', { hasText: 'Consolidado' }).click();
  await pagina.getByRole('checkbox', { name: '31 A 60 DIAS' }).click();
  // The range lies wholly before today, so adding it only narrows the overdue bills to those of
  // the ticked box.
  const atrasados = `${vencidos} AND ${entre31e60}`;
  await espera(total, reais('demo', atrasados));
  await fotografaNosDois(pagina, 'supervisor-vencidos');
  await pagina.getByLabel('Gerar PDF').click();
  // The answer to the question is handed over as a function, so that lePdf is already in charge
  // when the click sets off the PDF.
  const folhas = await lePdf(pagina, () => responde(pagina, 'Sim'));
  // Pages are joined and white space is reduced to single blanks, so a line break in the PDF can't
  // split the text looked for. The no-break space from reais is replaced below for the same
  // reason.
  const papel = folhas.join(' ').replace(/\s+/g, ' ');
  for (const texto of ['Filtros 31 A 60 DIAS', `Total ${reais('demo', atrasados).replace(/\s/g, ' ')}`])
    assert.ok(papel.includes(texto), texto);

  await abre(pagina, 'Metas dos vendedores');
  await escolheVendedor(pagina, 'MARINA');
  const meta = 'SELECT SUM(falta) FROM META_FORNECEDOR WHERE vendedorId = 57 AND emQuantidade = 0 AND falta > 0';
  await pagina.locator('ion-segment-button', { hasText: 'Fornecedor' }).click();
  // Grouped and sorted by supplier, the query returns a row for each one, and reais reads the
  // first: the missing amount of the supplier whose name sorts first.
  await pagina
    .getByText(reais('demo', `${meta} GROUP BY fornecedor ORDER BY fornecedor`))
    .first()
    .waitFor();
  await fotografaNosDois(pagina, 'supervisor-metas');

  await abre(pagina, 'Verbas');
  await espera(total, reais('demo', 'SELECT SUM(valorDisponivel) FROM VERBA_VENDEDOR'));
  await fotografaNosDois(pagina, 'supervisor-verbas');

  await abre(pagina, 'Campanhas');
  await pagina.getByText('1 de ').waitFor();
  await fotografaNosDois(pagina, 'campanhas');
});

test('a supervisor orders for the client of one of her sellers', async () => {
  const pagina = await entraComoSupervisora('demo');
  await abre(pagina, 'Clientes');
  const busca = pagina.getByRole('searchbox').last();
  const linha = pagina.locator('app-lista .linha', { hasText: '1022 ·' });
  // Client 1022 must be missing under this seller and come back under all sellers, which shows
  // that the choice of seller limits the search.
  await escolheVendedor(pagina, 'HEITOR');
  await busca.fill('1022');
  await pagina.getByText('Nenhum cliente encontrado para a sua pesquisa.').waitFor();
  await fotografaNosDois(pagina, 'supervisor-clientes');
  // The search text is not typed again; changing the seller alone has to bring the row back.
  await escolheVendedor(pagina, 'Todos os vendedores');
  await linha.getByRole('button', { name: 'Novo Pedido' }).last().click();
  await pagina.waitForURL(/\/pedido-generico\/0\/dados/);
  // The new order names another seller than the one filtered by above: it goes by the client, not
  // by the last filter.
  await pagina.getByText('MARINA').last().waitFor();
});

test('an account has its indicators by month', async () => {
  const pagina = await entraComoSupervisora('quarvo');
  await abre(pagina, 'Indicadores');
  await pagina.locator('app-escolha', { hasText: 'Meses' }).locator('ion-select').click();
  // Index 1 is the second month offered, which has to be last month for the sum below to match.
  await pagina.locator('ion-action-sheet button').nth(1).click();
  await pagina.locator('ion-action-sheet').waitFor({ state: 'detached' });
  // Goes to the first of the month and one day back: 31 March becomes 1 March, then the last day
  // of February. Taking '-1 month' from 31 March would give 31 February, which SQLite carries over
  // into March.
  const mesPassado = "strftime('%Y-%m', 'now', 'localtime', 'start of month', '-1 day')";
  const vendas = reais('quarvo', `SELECT SUM(valor) FROM pedido WHERE substr(dataPedido, 1, 7) = ${mesPassado}`);
  await pagina.locator('app-barra', { hasText: 'VENDAS NO MÊS' }).getByText(vendas).waitFor();
  await fotografaNosDois(pagina, 'supervisor-indicadores-do-mes');
});

test('without the optional tables the month is worked out, and the rest is empty', async () => {
  const pagina = await entraComoSupervisora('wendro');
  await abre(pagina, 'Indicadores');
  const doMes = "SELECT SUM(valor) FROM pedido WHERE dataPedido >= strftime('%Y-%m-01', 'now', 'localtime')";
  const meta = 'SELECT SUM(valorMeta) FROM META_VENDEDOR';
  await pagina.locator('app-barra', { hasText: 'Vendas no mês' }).getByText(reais('wendro', doMes)).waitFor();
  await pagina.locator('app-barra', { hasText: 'Meta de vendas' }).getByText(reais('wendro', meta)).waitFor();
  await fotografaNosDois(pagina, 'supervisor-indicadores-calculados');
  // Two screens for which this account has no data: they must say so in words of their own instead
  // of staying blank.
  for (const [titulo, texto] of [
    ['KPIs', 'A distribuidora não informa estes indicadores.'],
    ['Metas dos vendedores', 'Nenhum resultado disponível!'],
  ]) {
    await abre(pagina, titulo);
    await pagina.getByText(texto).last().waitFor();
  }
  await fotografaNosDois(pagina, 'supervisor-metas-nenhuma');
  const total = () => pagina.locator('dl').last().locator('dd').first().textContent();
  await abre(pagina, 'Vendas por dia');
  await espera(total, reais('wendro', doMes));
  await fotografaNosDois(pagina, 'supervisor-dias-calculados');
  await abre(pagina, 'Títulos vencidos');
  await pagina.locator('ion-segment-button', { hasText: 'Consolidado' }).click();
  // Here saldo is summed, where the demo account is checked against valorTitulo.
  const vencidos = "SELECT SUM(saldo) FROM TITULO WHERE dataVencimento < date('now', 'localtime')";
  await espera(total, reais('wendro', vencidos));
  await pagina.locator('.registro').first().click();
  await pagina.locator('ion-modal').getByText('A vencer (').waitFor();
});
