/*
 * Journeys through the product search in a real browser, on one phone-sized page that a login
 * opens once for the whole file. The tests share that page, so each starts by going to its own
 * address. Those that need an order write a draft straight into the sales database of seller 58
 * and open it by its number. What they then do on the screen is checked there, and twice also by
 * counting rows in that same database.
 */
import assert from 'node:assert/strict';
import { before, test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, entra, espera, fotografa, TABLET, TELEFONE } from './app.ts';
import { criaRascunho } from './guarda-pedidos.ts';

const app = await abreApp();
let pagina: Page;

before(async () => {
  pagina = await app.aparelho();
  await entra(pagina, 'heitor', 'heitor');
  await app.comDados(pagina);
});

/**
 * Functions and not constants, because `pagina` has no value until the `before` hook has run.
 */
const busca = () => pagina.locator('app-produto');
const linhas = () => busca().locator('produto-listagem');
const procura = (texto: string) => busca().getByRole('searchbox').fill(texto);

/** Types a search and waits until the list shows nothing else: the former rows stay until the new ones are there. */
async function acha(texto: string, nomes: RegExp): Promise<void> {
  await procura(texto);
  // The wait for a match comes first: in an empty list there is no other row either, and the next
  // wait would pass at once.
  await linhas().filter({ hasText: nomes }).first().waitFor();
  await linhas().filter({ hasNotText: nomes }).first().waitFor({ state: 'detached' });
}

test('finds products for an order, and puts one and several into it', async () => {
  const vendas = app.vendas('demo', 58);
  const pedido = criaRascunho(vendas, 58);
  const lista = busca().locator('cdk-virtual-scroll-viewport');
  // The app's port is chosen at each start, so the address is built on that of the open page.
  await pagina.goto(new URL(`/pedido-generico/${pedido}/itens`, pagina.url()).href);
  await pagina.getByText('Adicionar produtos').click();
  await busca().getByText('Existem 3.000 produtos').waitFor();

  // Each word, whatever its accents.
  await acha('500mg acido', /ÁCIDO.*500MG/);
  await fotografa(pagina, 'busca-produto');

  await busca().getByRole('checkbox', { name: 'Com estoque' }).click();
  await acha('dipirona', /DIPIRONA/);
  // The tenth row lies far enough down that the list has to scroll. A virtual list reuses its
  // rows, so from here on the product is found by name and not by its place.
  const nome = await linhas().nth(9).locator('.nome').innerText();
  const produto = linhas().filter({ hasText: nome });
  await produto.scrollIntoViewIfNeeded();
  const posicao = await lista.evaluate((janela) => janela.scrollTop);
  // At 0 the comparison after the dialog would prove nothing, since a list that jumped back to its
  // top would pass too.
  assert.ok(posicao > 0);
  await produto.click();
  const negociacao = pagina.locator('app-detalhe-produto');
  await negociacao.getByText(nome).first().waitFor();
  await negociacao.getByLabel('Quantidade').fill('2');
  // The button counts only once its total starts with a digit from 1 to 9, so the tap waits until
  // the price is there.
  await negociacao.getByRole('button', { name: /^Inserir · R\$ [1-9]/ }).click();
  await negociacao.waitFor({ state: 'detached' });
  await produto.getByText(/^2 × R\$/).waitFor();
  assert.equal(await lista.evaluate((janela) => janela.scrollTop), posicao);
  assert.equal(await busca().getByRole('searchbox').inputValue(), 'dipirona');
  await fotografa(pagina, 'busca-produto-inserido');

  await acha('soro', /SORO/);
  // The checkbox picks a product; a tap on the row itself would open the negotiation of that one
  // alone, as above.
  for (const i of [0, 1]) await linhas().nth(i).locator('ion-checkbox').click();
  await busca().getByText('INSERIR 2 PRODUTOS').click();
  await negociacao.getByLabel('Quantidade de cada produto').fill('1');
  await negociacao.getByText('INSERIR 2 PRODUTOS').click();
  await negociacao.getByText(/Inseridos: 2/).waitFor();
  await fotografa(pagina, 'busca-produto-varios');
  await negociacao.getByText('Concluir').click();
  await negociacao.waitFor({ state: 'detached' });
  // The list still shows the search for soro, so the dipirona in the order is not among these two.
  await espera(() => busca().getByRole('img', { name: 'No pedido' }).count(), 2);
  const { itens } = vendas.prepare('SELECT COUNT(*) AS itens FROM item_pedido_temp').get() as { itens: number };
  // One dipirona and two of soro. The count takes in the lines of all drafts, so it needs this one
  // to be the only draft with lines.
  assert.equal(itens, 3);
});

test('products picked together as a bonus are given and not sold', async () => {
  const vendas = app.vendas('demo', 58);
  const pedido = criaRascunho(vendas, 58);
  await pagina.goto(new URL(`/pedido-generico/${pedido}/bonificacoes`, pagina.url()).href);
  await pagina.getByText('Bonificar Produtos').click();
  await acha('soro', /SORO/);
  for (const i of [0, 1]) await linhas().nth(i).locator('ion-checkbox').click();
  await busca().getByText('INSERIR 2 PRODUTOS').click();
  const negociacao = pagina.locator('app-detalhe-produto');
  await negociacao.getByLabel('Quantidade de cada produto').fill('1');
  await negociacao.getByText('INSERIR 2 PRODUTOS').click();
  await negociacao.getByText(/Inseridos: 2/).waitFor();
  await negociacao.getByText('Concluir').click();
  // The lines of the first test are still in the database, hence the condition on this draft. No
  // retry is needed, as the dialog has already reported both as inserted.
  assert.deepEqual(
    ['item_pedido_temp', 'ITEM_PEDIDO_BONIFICACAO_TEMP'].map(
      (tabela) => vendas.prepare(`SELECT COUNT(*) AS linhas FROM ${tabela} WHERE pedidoTempId = ?`).get(pedido)?.linhas,
    ),
    [0, 2],
  );
});

test('the segment of promotions lists what the ticked ones sell', async () => {
  const pedido = criaRascunho(app.vendas('demo', 58), 58);
  await pagina.goto(new URL(`/pedido-generico/${pedido}/itens`, pagina.url()).href);
  await pagina.getByText('Adicionar produtos').click();
  await busca().locator('ion-segment-button', { hasText: 'Promoções' }).click();
  await busca().getByRole('button', { name: 'Promoção Todas' }).click();
  const escolha = pagina.locator('app-filtro');
  for (const kit of [/KIT GRIPE/, /KIT PRIMEIROS/]) await escolha.getByRole('checkbox', { name: kit }).click();
  await escolha.getByText('Aplicar').click();
  await linhas()
    .filter({ hasNotText: /KIT (GRIPE|PRIMEIROS)/ })
    .first()
    .waitFor({ state: 'detached' });
  // The wait before it would also pass with no rows at all, so this makes sure that something is
  // listed.
  assert.ok(await linhas().locator('.origem').count());
  await fotografa(pagina, 'busca-produto-promocoes');
  // Two pixels of rounding are allowed: a name 32 high with 34 of content counts as whole, one
  // with 35 as cut.
  const cortados = await linhas()
    .locator('.origem')
    .evaluateAll((nomes) => nomes.filter((nome) => nome.scrollHeight > nome.clientHeight + 2).length);
  assert.equal(cortados, 0);
  // A promotion outside the two ticked ones has to come back, which shows that the choice is gone.
  await busca().getByRole('button', { name: 'Todas as promoções' }).click();
  await linhas().filter({ hasText: 'SEMANA DA HIGIENE' }).first().waitFor();
});

test('prices and stock can be looked up without an order', async () => {
  await pagina.goto(new URL('/produto', pagina.url()).href);
  await busca().getByText('Existem 3.000 produtos').waitFor();
  // The group matters further down: with this bar code still in the search box, the filter for
  // GENÉRICOS must find nothing.
  const [{ codigoBarra, nome }] = app
    .vendas('demo', 58)
    .prepare("SELECT codigoBarra, nome FROM PRODUTO WHERE codigoBarra <> '' AND nomeGrupoProduto = 'SIMILARES' LIMIT 1")
    .all() as { codigoBarra: string; nome: string }[];
  await procura(codigoBarra);
  await busca().getByText('Existe 1 produto').waitFor();
  // The list follows the counter a moment later, so the names are read until they are exactly this
  // one.
  await espera(() => linhas().locator('.nome').allInnerTexts(), [nome]);
  await linhas().click();
  await pagina.locator('app-precos-do-produto td').first().waitFor();
  await fotografa(pagina, 'precos-do-produto');
  await pagina.locator('app-precos-do-produto').getByRole('button', { name: 'Voltar' }).click();

  await busca().getByRole('button', { name: 'Filtro' }).click();
  await pagina.getByText('Grupo de produtos').click();
  await pagina.getByRole('radio', { name: 'GENÉRICOS' }).click();
  await pagina.locator('app-busca-produto').getByText('Aplicar').click();
  await busca().getByText('Nenhum produto encontrado para a sua pesquisa.').waitFor();
  // Only the filter goes; the bar code stays and finds its product again.
  await busca().getByRole('button', { name: 'Limpar GENÉRICOS' }).click();
  await linhas().first().waitFor();

  await pagina.setViewportSize(TABLET);
  // `acha` would need names to wait for, and an empty search has none.
  await procura('');
  await fotografa(pagina, 'produtos');
  await pagina.setViewportSize(TELEFONE);
});
