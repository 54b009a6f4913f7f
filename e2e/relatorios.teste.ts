/*
 * Compares the figures of the sales reports with sums that SQL finds in the same device database,
 * and opens each report tile once. The expected amounts come from noBanco and pass through real,
 * those on screen through total; both end up with plain spaces, so they can be compared as text.
 * The windows of a report lie on top of one another and have to be closed from the top down, each
 * being gone before the next step.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, avisou, entra, escolhe, fotografa, fotografaNosDois, lePdf, responde } from './app.ts';

/**
 * Each name completes a "Por …" button and also goes into the screenshot's name.
 */
const GRUPOS = ['Cliente', 'Cidade', 'Pedido', 'Produto', 'Fornecedor', 'Grupo', 'Política', 'Vendedor'];
const ANO_SEM_VENDAS = ['2019-01-01', '2019-12-31'];

const app = await abreApp();

/**
 * The pt-BR format puts a non-breaking space after R$, which is replaced by a plain one. A sum
 * over no rows is null in SQL and comes out as "R$ 0,00".
 */
const real = (valor: unknown) =>
  Number(valor).toLocaleString('pt-BR', { style: 'currency', currency: 'BRL' }).replace(/\s/g, ' ');

/** What a query written by hand finds in the seller's database. */
function noBanco(vendedorId: number, sql: string): Record<string, unknown> {
  const banco = app.vendas('demo', vendedorId);
  const linha = banco.prepare(sql).get();
  banco.close();
  return linha ?? {};
}

async function abre(pagina: Page, rota: string): Promise<void> {
  await pagina.goto(new URL(`/relatorios${rota}`, pagina.url()).href);
}

/**
 * Finds the entry by its exact label. If several places show that label, the last in the document
 * counts, which is how an open window is read rather than the page under it.
 */
async function total(pagina: Page, rotulo: string): Promise<string> {
  const valor = pagina.locator('dl > div', { has: pagina.getByText(rotulo, { exact: true }) }).locator('dd');
  return (await valor.last().innerText()).replace(/\s/g, ' ');
}

async function escolhePeriodo(pagina: Page, [inicio, fim]: readonly string[]): Promise<void> {
  await pagina.getByLabel('Trocar o período').click();
  const janela = pagina.locator('app-escolhe-periodo');
  await janela.getByLabel('Data inicial').fill(inicio);
  await janela.getByLabel('Data final').fill(fim);
  await janela.getByRole('button', { name: 'Aplicar' }).click();
  await janela.waitFor({ state: 'detached' });
}

/**
 * Returns the text of the PDF, one string per sheet. The question that the button raises is
 * answered inside lePdf.
 */
async function imprime(pagina: Page): Promise<string[]> {
  await pagina.getByLabel('Gerar PDF').last().click();
  return lePdf(pagina, () => responde(pagina, 'Sim'));
}

test('every grouping of the sales shows the total of the orders, on paper too', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  await abre(pagina, '/vendas');
  // The sum starts at the first of the current month, the period that the report shows before
  // another one is chosen.
  const { soma } = noBanco(
    57,
    `SELECT sum(valor) AS soma FROM pedido WHERE vendedorId = 57 AND dataPedido >= date('now', 'start of month')`,
  );
  await fotografaNosDois(pagina, 'relatorio-vendas');

  const janela = pagina.locator('ion-modal');
  for (const grupo of GRUPOS) {
    await pagina.getByText(`Por ${grupo}`).click();
    await janela.locator('.registro').first().waitFor();
    // Each grouping splits up the same orders, so the total must not change. The group's name is
    // the message, to tell which round failed.
    assert.equal(await total(pagina, 'Total'), real(soma), grupo);
    await fotografa(pagina, `relatorio-vendas-${grupo.toLowerCase()}`);
    // Each row leads on to what it is made of.
    await janela.locator('.registro').first().click();
    // The details open in a second window above the first, hence index 1.
    await janela.nth(1).locator('ion-title').waitFor();
    await fotografa(pagina, `relatorio-vendas-${grupo.toLowerCase()}-aberto`);
    await janela.nth(1).getByLabel('Voltar').first().click();
    // While two windows are open, the plain janela locator matches both and Playwright refuses to
    // click through it. The upper one must therefore be gone before the next line.
    await janela.nth(1).waitFor({ state: 'detached' });
    await janela.getByLabel('Voltar').click();
    await janela.waitFor({ state: 'detached' });
  }
  await pagina.getByText('Por Vendedor').click();
  await janela.locator('.registro').first().waitFor();
  await fotografaNosDois(pagina, 'relatorio-vendas-vendedor');
  const folhas = await imprime(pagina);
  // The s flag lets .* run across line breaks. The period has to begin on day 01, in line with the
  // query above.
  assert.match(folhas[0], /Vendas por Vendedor.*Período {2}01\/\d\d\/\d{4} a .*MARINA DUARTE/s);
  // The total stands on the last sheet, where the spaces are evened out as in real.
  assert.ok(folhas.at(-1)!.replace(/\s/g, ' ').includes(real(soma)));
  await janela.getByLabel('Voltar').click();

  await escolhePeriodo(pagina, ANO_SEM_VENDAS);
  await pagina.getByText('Nenhuma venda no período.').first().waitFor();
});

test('a supervisor sees the figures of one seller, and the quotations', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'supervisor', 'supervisor');
  await escolhe(pagina, 'ROSANA');
  await app.comDados(pagina);
  await pagina.getByText('ORÇAMENTOS').click();
  await pagina.locator('.registro').first().waitFor();
  // Has no condition on the seller, because the total on screen covers all quotations in the
  // supervisor's database.
  const { todos } = noBanco(50, 'SELECT sum(valor) AS todos FROM ORCAMENTO');
  assert.equal(await total(pagina, 'Total'), real(todos));

  // A refresh that breaks off leaves what was there.
  await app.falha({ metodo: 'POST', caminho: 'api/sync/tabela?tabela=ORCAMENTO', vezes: 1, status: 500 });
  await pagina.getByLabel('Atualizar').click();
  await responde(pagina, 'Sim');
  await avisou(pagina, 'Os orçamentos não foram atualizados.');
  // The same sum as before the failed refresh, so the stored quotations were not emptied first.
  assert.equal(await total(pagina, 'Total'), real(todos));

  await abre(pagina, '/positivados');
  await pagina.locator('.registro').first().waitFor();
  await pagina.locator('app-vendedores ion-select').click();
  await pagina.locator('ion-action-sheet').getByText('58 - HEITOR').click();
  const { dele } = noBanco(
    50,
    `SELECT sum(valor) AS dele FROM pedido WHERE vendedorId = 58 AND dataPedido >= date('now', 'start of month')`,
  );
  // Cuts off "R$ " and looks for the number alone: "R$ 1.234,50" becomes "1.234,50".
  await pagina.locator('dd', { hasText: real(dele).slice(3) }).waitFor();
  await escolhePeriodo(pagina, ANO_SEM_VENDAS);
  await pagina.getByText('Nenhum lançamento encontrado!').waitFor();
});

/** What the choices of a report's filter lead to: the first of each section, and back by the chip. */
async function usaFiltro(pagina: Page): Promise<void> {
  // Ionic keeps the pages left behind in the document, so the hidden ones are excluded.
  const relatorio = pagina.locator('.ion-page:not(.ion-page-hidden) app-relatorio');
  const botao = relatorio.getByLabel('Filtrar');
  // Reports without a filter are passed over.
  if (!(await botao.count())) return;
  await botao.click();
  const janela = pagina.locator('ion-modal');
  const secoes = janela.locator('[role=radiogroup], [role=group]');
  // all() does not wait and would return an empty list if the window were still being built.
  await secoes.first().waitFor();
  for (const secao of await secoes.all()) await secao.getByRole('radio').last().click();
  // A window with one section closes by itself.
  const aplicar = janela.getByRole('button', { name: 'Aplicar' });
  if (await aplicar.count()) await aplicar.click();
  await janela.waitFor({ state: 'detached' });
  // The click needs exactly one such chip, as Playwright rejects a locator with several matches.
  await relatorio.getByLabel(/^Limpar /).click();
  await relatorio.getByLabel(/^Limpar /).waitFor({ state: 'detached' });
}

test('every tile opens its report, and every filter works', async () => {
  const pagina = await app.aparelho();
  const erros: string[] = [];
  // Errors are gathered over the whole tour and compared at the end, so one of them does not keep
  // the remaining reports from being opened.
  pagina.on('console', (linha) => linha.type() === 'error' && erros.push(linha.text()));
  await entra(pagina, 'heitor', 'heitor');
  await app.comDados(pagina);
  await abre(pagina, '');
  const ladrilhos = pagina.locator('app-ladrilhos a');
  await ladrilhos.first().waitFor();
  await fotografaNosDois(pagina, 'relatorios');
  // The tiles are looked up again by position in each round, since the page is left and returned
  // to in between.
  for (let i = 0; i < (await ladrilhos.count()); i++) {
    const nome = await ladrilhos.nth(i).innerText();
    await ladrilhos.nth(i).click();
    // A report counts as loaded once it shows a list, the notice that it is empty, or a card with
    // a figure.
    await pagina
      .locator('.ion-page:not(.ion-page-hidden) :is(cdk-virtual-scroll-viewport, .vazio, .cartao .valor)')
      .first()
      .waitFor();
    await fotografaNosDois(pagina, `relatorio-${nome.toLowerCase().replace(/\s/g, '-')}`);
    await usaFiltro(pagina);
    await pagina.locator('.ion-page:not(.ion-page-hidden) ion-back-button').click();
    // The next tile can be clicked only when the overview is back.
    await pagina.waitForURL('**/relatorios');
  }
  assert.deepEqual(erros, []);
});
