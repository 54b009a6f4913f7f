/*
 * Imports a customer's list into a draft order, first as text, then as spreadsheets, and
 * reconciles one in the end. The main run takes 500 products and is stopped halfway, with a
 * database request held back so that the moment is certain. Later steps count on what earlier ones
 * left: the rows already in the order are skipped when the second import is checked. Stock and
 * quantities are set beforehand so that the expected numbers can be worked out.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, entra, escolhe, espera, fotografa, fotografaNosDois, segura } from './app.ts';
import { criaRascunho } from './guarda-pedidos.ts';

const app = await abreApp();

/** A draft order, and products that it can take. Of the third, 2 units are left. */
function preparaPedido() {
  const banco = app.vendas();
  const pedido = criaRascunho(banco, 57);
  // Barcode, price in table 1 and more than 50 units in stock: each product can be found and taken
  // in full for the quantities used here, which end at 21.
  const produtos = banco
    .prepare(
      `SELECT prod.id, prod.nome, prod.codigoBarra FROM PRODUTO prod
         JOIN TABELA_PRECO_PRODUTO tpp ON tpp.produtoId = prod.id AND tpp.tabelaPrecoId = 1 AND tpp.empresaId = 1
        WHERE prod.codigoBarra <> ''
          AND 50 < (SELECT SUM(quantidade) FROM estoque_lote est WHERE est.produtoId = prod.id AND est.empresaId = 1)
        ORDER BY prod.id LIMIT 500`,
    )
    .all() as { id: number; nome: string; codigoBarra: string }[];
  // The first lot gets 2 units and the others 0, so the product's stock is exactly 2 however many
  // lots it has. ?1 stands for the same id in each place.
  banco
    .prepare(
      `UPDATE estoque_lote SET quantidade = CASE id WHEN (SELECT MIN(id) FROM estoque_lote WHERE produtoId = ?1 AND empresaId = 1)
                                                    THEN 2 ELSE 0 END
        WHERE produtoId = ?1`,
    )
    .run(produtos[2].id);
  banco.close();
  return { pedido, produtos };
}

function linhasDoPedido(): Record<string, unknown>[] {
  const banco = app.vendas();
  // Ordered by id, new rows come last, which lets the test cut off those of an earlier import.
  const linhas = banco.prepare('SELECT produtoNomeStr, quantidadeComprada FROM item_pedido_temp ORDER BY id').all();
  banco.close();
  return linhas;
}

async function escolhePlanilha(pagina: Page, botao: string, linhas: readonly string[]): Promise<void> {
  // Waiting has to begin before the click, or the event could pass unnoticed.
  const escolha = pagina.waitForEvent('filechooser');
  await pagina.getByText(botao).click();
  // One byte for each letter and Windows line ends, as spreadsheets often save them; the accents
  // in the titles test the decoding.
  const buffer = Buffer.from(linhas.join('\r\n'), 'latin1');
  await (await escolha).setFiles({ name: 'cotação.csv', mimeType: 'text/csv', buffer });
}

test('the list of a customer goes into the order once the seller has seen what comes of it', async () => {
  const pagina = await app.aparelho();
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  const { pedido, produtos } = preparaPedido();
  await pagina.goto(new URL(`/pedido-generico/${pedido}/itens`, pagina.url()).href);
  await pagina.getByRole('button', { name: 'Importar Cotação' }).click();
  await pagina.getByText('Nenhuma informação importada').waitFor();
  await fotografaNosDois(pagina, 'importacao-vazia');
  await pagina.getByRole('button', { name: 'Importar Texto' }).click();
  // A name without a quantity, an empty line and a barcode with a quantity, all in one list.
  await pagina.getByRole('textbox', { name: 'Lista de produtos' }).fill('Água benta\n\n7890000000000 3');
  await fotografa(pagina, 'importacao-texto');
  await pagina.getByRole('button', { name: 'Importar', exact: true }).click();
  await pagina.getByText('Água benta').waitFor();

  // Quantities run from 1 to 9 and start again: index 0 gives 1, index 8 gives 9, index 9 gives 1.
  // The third product therefore asks for 3 with 2 in stock.
  const linhas = produtos.map(({ codigoBarra, nome }, i) => `${codigoBarra};${nome};${(i % 9) + 1}`);
  const titulos = 'Cód. Barras;Descrição;Qtde';
  await pagina.getByRole('button', { name: 'Importar outra lista' }).click();
  // Besides the 500 good lines come a barcode spoilt into scientific notation, a name without a
  // code and a line with quantity 0.
  await escolhePlanilha(pagina, 'Importar Planilha', [
    titulos,
    ...linhas,
    '7,89E+12;Rosuvameci 5mg;3',
    ';Água;2',
    ';Gaze;0',
  ]);
  await pagina.locator('app-import-excel-csv').getByText(produtos[0].nome).waitFor();
  await fotografaNosDois(pagina, 'importacao-disponiveis');
  // The counts add up to 502 of 503 lines, so one of the three added lines is listed nowhere.
  assert.match(await pagina.locator('app-import-excel-csv ion-segment').innerText(), /^500\D+0\D+2\D+$/);

  await pagina.locator('ion-segment-button', { hasText: 'não encontrados' }).click();
  await fotografaNosDois(pagina, 'importacao-nao-encontrados');
  await pagina.getByText('Rosuvameci 5mg').click();
  await pagina.locator('app-altera-item produto-listagem').first().waitFor();
  await fotografaNosDois(pagina, 'importacao-troca');
  // The line not found, with quantity 3, is given the second product, whose own line asks for 2.
  // Together they make the 5 expected in the order below.
  await pagina.locator('app-altera-item produto-listagem', { hasText: produtos[1].nome }).click();
  await pagina.locator('ion-segment-button', { hasText: 'Itens disponíveis' }).click();
  await fotografaNosDois(pagina, 'importacao-trocado');

  // Holds back the insertion that contains the product at index 30, so the run stands still with
  // its counter at 24 until solta is called.
  const solta = await segura(pagina, '**/banco/executeSql', (pedido) => {
    const sql = pedido.postData() ?? '';
    return sql.includes(produtos[30].nome) && /INSERT INTO item_pedido_temp/i.test(sql);
  });
  await pagina.getByRole('button', { name: 'INSERIR ITENS' }).click();
  await pagina.getByText('24 de 500').waitFor();
  await fotografaNosDois(pagina, 'importacao-inserindo');
  // Stopping comes before the release; the other way round the run could go on past the point the
  // test wants.
  await pagina.getByRole('button', { name: 'Parar' }).click();
  solta();
  await pagina.getByText('A importação parou.').waitFor();
  // This is the third product: 3 asked for, 2 in stock.
  await pagina.getByText('Pedidas 3, entraram 2').waitFor();
  await fotografaNosDois(pagina, 'importacao-parada');
  const inseridos = linhasDoPedido();
  // Well under 500, so the stop has really cut the run short.
  assert.ok(inseridos.length < 400);
  assert.deepEqual({ ...inseridos[0] }, { produtoNomeStr: produtos[1].nome, quantidadeComprada: 5 });
  await pagina.getByRole('button', { name: 'Ok' }).click();
  await fotografaNosDois(pagina, 'importacao-no-pedido');

  await pagina.getByRole('button', { name: 'Cotação' }).click();
  await pagina.getByText('Importar Cotação').click();
  await pagina.getByRole('button', { name: 'Importar outra lista' }).click();
  // Twelve products counted in boxes, with quantities 10 to 21; the 12 in the button's text is
  // their number.
  const emCaixas = produtos.slice(300, 312).map(({ codigoBarra, nome }, i) => `${codigoBarra};${nome};CX;${i + 10}`);
  await escolhePlanilha(pagina, 'Importar Planilha', ['EAN;PRODUTO;UN;QTD', ...emCaixas]);
  await pagina.getByRole('button', { name: 'Cada caixa é 1 unidade (12)' }).waitFor();
  await fotografaNosDois(pagina, 'importacao-em-caixas');
  await pagina.getByRole('button', { name: 'Cada caixa é 1 unidade (12)' }).click();
  await pagina.getByRole('button', { name: 'INSERIR ITENS' }).click();
  // Leaves out the rows of the stopped import, whose number was taken before this one began.
  const ultimas = () =>
    linhasDoPedido()
      .map(({ quantidadeComprada }) => quantidadeComprada)
      .slice(inseridos.length);
  // The quantities arrive unchanged, since the seller chose that a box counts as one unit.
  await espera(ultimas, [10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21]);
  // The next click needs the insertion window out of the way.
  await pagina.locator('app-insercao').waitFor({ state: 'detached' });

  await pagina.getByRole('button', { name: 'Cotação' }).click();
  await fotografa(pagina, 'cotacao-menu');
  await escolhePlanilha(pagina, 'Conciliação', [titulos, ...linhas.slice(0, 2)]);
  await pagina.locator('app-conciliacao').getByText(produtos[1].nome).waitFor();
  await fotografaNosDois(pagina, 'conciliacao');
});
