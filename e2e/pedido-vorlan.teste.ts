/*
 * Sends two orders on the vorlan account and checks how the server receives them: one with items,
 * kit, super offer and bonus, which arrives as four orders, and one made of a kit alone. The
 * helpers share a single app and follow the order of the screens: header, product search, kit,
 * finalising. The ones that insert leave the product search open, so the test itself goes back to
 * the order. The second order runs on the same page after the first is sent, without a new login.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import type { Page } from 'playwright-core';
import { abreApp, avisou, entra, escolhe, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, abreSegmento, novoPedido, voltaDosProdutos } from './pedido.ts';

const app = await abreApp();

async function abreItens(pagina: Page): Promise<void> {
  await novoPedido(pagina, 'vorlan', 1022);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await pagina.getByText('Ir para os itens').click();
}

/** Through the product search, which stays open. `tabela`: not that of the order. */
async function insere(pagina: Page, produto: string, quantidade: number, total: string, tabela?: string) {
  const lista = pagina.locator('app-produto');
  await lista.locator('ion-searchbar input').fill(produto);
  await lista.locator('produto-listagem', { hasText: produto }).first().click();
  const negociacao = pagina.locator('janela-negociacao');
  // Typed before the table is changed, so the total expected below also shows that the quantity
  // survives the change.
  await negociacao.getByLabel('Quantidade').fill(String(quantidade));
  if (tabela) {
    await negociacao.getByLabel('Trocar a tabela de preço').click();
    await fotografa(pagina, 'vorlan-tabelas');
    // The window must return to the negotiation with the new price, which the total in the next
    // button's name confirms.
    await negociacao.locator('button.tabela', { hasText: tabela }).click();
  }
  await negociacao.getByRole('button', { name: `Inserir · ${total}` }).click();
  await negociacao.waitFor({ state: 'detached' });
}

/** In boxes, from the list of the product search. */
async function adicionaKit(pagina: Page, kit: string, caixas: Record<string, number>, total: string): Promise<void> {
  await pagina.locator('app-produto ion-segment-button[value=kits]').click();
  await pagina.locator('kit-vorlan', { hasText: kit }).click();
  const janela = pagina.locator('app-detalhe-kit-vorlan');
  // Keys are parts of the product names on the kit's cards. Cards not named here keep the quantity
  // that the kit gives them.
  for (const [produto, quantas] of Object.entries(caixas)) {
    await janela.locator('.cartao', { hasText: produto }).locator('input').fill(String(quantas));
  }
  // The first attempt is made without a payment term on purpose: the kit has to ask for one and
  // stay open. The same button works after the term is set.
  await janela.getByRole('button', { name: `Adicionar · ${total}` }).click();
  await pagina.getByText('Escolha um prazo para o').waitFor();
  await responde(pagina);
  await marca(pagina, 'Prazo', 'À VISTA');
  await fotografaNosDois(pagina, `vorlan-${kit}`);
  await janela.getByRole('button', { name: `Adicionar · ${total}` }).click();
  await janela.waitFor({ state: 'detached' });
}

async function finalizaEEnvia(pagina: Page): Promise<void> {
  await pagina.getByText('FINALIZAR PEDIDO').click();
  // Expects a question during finalising, so this helper does not suit an order that is refused
  // before it.
  await responde(pagina, 'Não');
  await pagina.waitForURL('**/pedido');
  await app.enviaSemResposta(pagina);
}

test('an order with kit, super offer and bonus reaches the server once, and so does a kit alone', async () => {
  const pagina = await app.aparelho();
  const resumo = pagina.locator('app-detalhe-pedido .resumo');
  await entra(pagina, 'vorlan', 'vorlan', 'vorlan');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);
  await abreItens(pagina);

  // 14,67 less 10 % is 13,20; 12 % on its margin of 33 % make 0,52 of ST.
  await pagina.getByText('Adicionar produtos').click();
  await insere(pagina, 'GLICLAZIDA 30MG C/ 30 COMP GENÉRICO RIACHUVA', 20, 'R$ 274,40');
  // 28,23 less 5 % is 26,82, with 1,06 of ST.
  const losartana = 'LOSARTANA POTÁSSICA 100MG C/ 30 COMP GENÉRICO ITAJUBEL';
  // 3 × (26.82 + 1.06) is 83.64. This table's minimum value refuses the order later on, until the
  // quantity is raised.
  await insere(pagina, losartana, 3, 'R$ 83,64', 'GENÉRICOS EM QUANTIDADE');
  // 24 at 5,58 less 12 %, with 0,19 of ST, and four at 53,72 less 10 %, with 3,31.
  await adicionaKit(pagina, 'KIT BALCÃO', { ROSUVAMECI: 4 }, 'R$ 329,04');
  await voltaDosProdutos(pagina);
  // 274.40, 83.64 and the kit's 329.04.
  await resumo.getByText('R$ 687,08').waitFor();
  await pagina.getByLabel('Margem dos itens').click();
  await pagina.locator('app-rentabilidade-modal button', { hasText: 'GLICLAZIDA' }).click();
  await pagina.getByRole('button', { name: 'Alterar · R$ 274,40' }).waitFor();
  // The negotiation lies on top of the margin list and both have a button to go back, so each is
  // sought within its own window, the upper one first.
  await pagina.locator('app-negociacao-vorlan').getByRole('button', { name: 'Voltar', exact: true }).click();
  await pagina.locator('app-negociacao-vorlan').waitFor({ state: 'detached' });
  await fotografa(pagina, 'vorlan-margem');
  await pagina.locator('app-rentabilidade-modal').getByRole('button', { name: 'Voltar', exact: true }).click();
  await abreSegmento(pagina, 'Kits');
  await pagina.locator('kit-vorlan', { hasText: 'Total Inserido: R$ 329,04' }).waitFor();
  await fotografaNosDois(pagina, 'vorlan-kits');

  // Ten at 22,82 with 2,57 of ST.
  await abreSegmento(pagina, 'Super Oferta');
  await pagina.getByText('Adicionar produtos').click();
  await insere(pagina, 'ABSORVENTE KORVALDI', 10, 'R$ 253,90');
  await voltaDosProdutos(pagina);
  await pagina.locator('fecho-da-super-oferta ion-select').click();
  // Takes the first term on offer, whichever it is; the value checked at the end does not depend
  // on its name.
  await pagina.locator('ion-action-sheet button', { hasText: 'Prazo - ' }).first().click();
  await pagina.locator('ion-action-sheet').waitFor({ state: 'detached' });

  // 31,32 less 10 % is 28,19, with 3,17 of ST, all of it paid from the budget.
  await abreAba(pagina, 'Bonificações');
  await pagina.getByText('Bonificar Produtos').click();
  // 2 × (28.19 + 3.17) is 62.72. The amount is shown while inserting but stays out of the order's
  // total.
  await insere(pagina, 'CURATIVO GUARIVEX TRANSPARENTE', 2, 'R$ 62,72');
  await voltaDosProdutos(pagina);

  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await pagina.locator('ion-modal').getByText('28 DIAS', { exact: true }).click();
  await fotografaNosDois(pagina, 'vorlan-totais');
  // Clicked directly and not through the helper, since the order is refused here and no question
  // follows.
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await avisou(pagina, 'exige um valor mínimo de R$ 150,00');
  await fotografa(pagina, 'vorlan-politica');
  await abreAba(pagina, 'Itens');
  await abreSegmento(pagina, 'Itens');
  await pagina.locator('app-linha', { hasText: losartana }).locator('produto-listagem').click();
  await pagina.getByLabel('Quantidade').fill('6');
  // Six at 27.88 make 167.28, which passes the minimum of 150.00.
  await pagina.getByRole('button', { name: 'Alterar · R$ 167,28' }).click();
  // 687.08 less 83.64, plus 167.28 and the super offer's 253.90; the bonus is not in it.
  await resumo.getByText('R$ 1.024,62').waitFor();
  await abreAba(pagina, 'Totais');
  await finalizaEEnvia(pagina);
  // One entry per order, its value followed by pairs of product and quantity. The 441.68 are
  // 274.40 and 167.28. The bonus arrives as an order of its own worth 0, and kit and super offer
  // are separate too.
  assert.deepEqual(await app.recebidos('vorlan'), [
    [441.68, [120, 20], [106, 6]],
    [0, [122, 2]],
    [329.04, [101, 24], [102, 4], [111, 1]],
    [253.9, [2360, 10]],
  ]);

  // 12 at 14,48 less 6 %, with 0,54 of ST, and 12 at 31,27 less 6 %, with 3,31.
  await abreItens(pagina);
  await pagina.getByText('Adicionar produtos').click();
  // 12 × 14.15 is 169.80 and 12 × 32.70 is 392.40. Boxes are typed for one product; the other
  // brings its twelve with the kit.
  await adicionaKit(pagina, 'KIT PRATELEIRA CHEIA', { 'FÓRMULA INFANTIL': 12 }, 'R$ 562,20');
  await voltaDosProdutos(pagina);
  await abreAba(pagina, 'Totais');
  await finalizaEEnvia(pagina);
  // With nothing outside the kit, the main order still arrives, worth 0 and without items. The two
  // units of 123 add nothing to the 562.20, which the other two products make up alone.
  assert.deepEqual(await app.recebidos('vorlan', 2), [[0], [562.2, [113, 12], [115, 12], [123, 2]]]);
});
