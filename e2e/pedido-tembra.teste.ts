/*
 * Takes an order for a client in another state on the tembra account through single items, a kit
 * and a super offer, and checks that the server receives three separate orders. Finalising is
 * tried three times: first a minimum value refuses it, then a question about highlighted products
 * leads to one more item, and at last it goes through. The running total in the summary is
 * compared after the changes, so each amount rests on the steps before it.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, avisou, entra, escolhe, fotografaNosDois, lePdf, marca, responde } from './app.ts';
import { abreAba, abreSegmento, voltaDosProdutos } from './pedido.ts';

const CONTA = 'tembra';
const app = await abreApp();

test('an order into another state, with kit and super offer, reaches the server exactly once', async () => {
  const pagina = await app.aparelho();
  const resumo = pagina.locator('app-detalhe-pedido .resumo');
  const lista = pagina.locator('app-produto');
  const negociacao = pagina.locator('janela-negociacao');
  // Leaves the negotiation window open for the caller, who sets the quantity and closes it through
  // the function below.
  const procura = async (produto: string) => {
    await lista.locator('ion-searchbar input').fill(produto);
    await lista.locator('produto-listagem', { hasText: produto }).first().click();
  };
  // The button's name holds the expected total, so a wrong price keeps it from being found.
  // Waiting for the window to go frees the search for the next product.
  const grava = async (botao: string) => {
    await negociacao.getByRole('button', { name: botao }).click();
    await negociacao.waitFor({ state: 'detached' });
  };
  await entra(pagina, CONTA, CONTA, CONTA);
  await escolhe(pagina, 'HEITOR');
  await app.comDados(pagina);

  // Goes straight to the page of a new order, keeping the origin of the current address; the
  // client is chosen there by hand.
  await pagina.goto(new URL('/pedido-tembra/0/dados', pagina.url()).href);
  await pagina.getByText('Escolher o cliente').click();
  await pagina.locator('ion-modal ion-searchbar input').fill('JACARANDÁ SCHMITT');
  await pagina.locator('ion-modal .cliente button', { hasText: 'JACARANDÁ SCHMITT' }).first().click();
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await pagina.locator('app-escolha', { hasText: 'VENDA PARA OUTRO ESTADO' }).waitFor();
  await pagina.locator('metas-do-cliente', { hasText: 'Objetivo' }).waitFor();
  await fotografaNosDois(pagina, 'tembra-dados');
  // The click is passed in as a function, so the helper can get ready for the PDF before it is
  // triggered. Just the first text it returns is used.
  const [folha] = await lePdf(pagina, () => pagina.getByLabel('PDF dos melhores preços').click());
  assert.match(folha, /^Melhores preços.*JACARANDÁ SCHMITT/);

  // 61,04 less 10 % is 54,94; 18 % on its margin of 38 % make 3,76 of ST.
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  await procura('ROSUVAMECI 5MG C/ 60 COMP');
  await negociacao.getByLabel('Quantidade').fill('6');
  await fotografaNosDois(pagina, 'tembra-negociacao');
  await grava('Inserir · R$ 352,20');
  // 6,21 less 9 % is 5,65, with 0,22 of ST.
  const acebrofilina = 'ACEBROFILINA 5MG/ML XPE 120ML GENÉRICO ORVANTE';
  await procura(acebrofilina);
  await negociacao.getByLabel('Trocar a tabela de preço').click();
  // This table brings the minimum value that refuses the order further down.
  await negociacao.locator('button.tabela', { hasText: 'GENÉRICOS EM QUANTIDADE' }).click();
  await negociacao.getByLabel('Quantidade').fill('12');
  await grava('Inserir · R$ 70,44');

  // 24 at 5,58 less 12 %, with 0,19 of ST, and four at 53,72 less 10 %, with 3,31. The gift costs nothing.
  await lista.locator('ion-segment-button[value=kits]').click();
  await pagina.locator('kit-vorlan', { hasText: 'KIT BALCÃO' }).click();
  const kit = pagina.locator('app-detalhe-kit-vorlan');
  // Boxes are typed for this product alone; the 24 of the other one and the gift come with the
  // kit.
  await kit.locator('.cartao', { hasText: 'ROSUVAMECI' }).locator('input').fill('4');
  await marca(pagina, 'Prazo', 'À VISTA');
  await fotografaNosDois(pagina, 'tembra-kit');
  await kit.getByRole('button', { name: 'Adicionar · R$ 329,04' }).click();
  await kit.waitFor({ state: 'detached' });
  await voltaDosProdutos(pagina);
  // 352.20, 70.44 and the kit's 329.04.
  await resumo.getByText('R$ 751,68').waitFor();
  await abreSegmento(pagina, 'Kits');
  await pagina.locator('kit-vorlan', { hasText: 'Total Inserido: R$ 329,04' }).waitFor();
  await fotografaNosDois(pagina, 'tembra-kits');

  // 23,53 less 3 % is 22,82, with 2,57 of ST.
  await abreSegmento(pagina, 'Super Oferta');
  await pagina.getByText('Adicionar produtos').click();
  await procura('ABSORVENTE KORVALDI');
  await negociacao.getByLabel('Quantidade').fill('10');
  await grava('Inserir · R$ 253,90');
  await voltaDosProdutos(pagina);
  // The super offer has its own payment term, apart from that of the order chosen on the totals
  // tab.
  await marca(pagina, 'Prazo da super oferta', 'Prazo - À VISTA');
  await fotografaNosDois(pagina, 'tembra-super-oferta');

  await abreAba(pagina, 'Totais');
  await pagina.locator('pagamento-do-pedido button.prazo').click();
  await pagina.locator('ion-modal').getByText('28 DIAS', { exact: true }).click();
  await pagina.locator('button.prazo', { hasText: '28 DIAS' }).waitFor();
  await fotografaNosDois(pagina, 'tembra-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  // The 70,44 are the one item from the exchanged table. The order as a whole is worth far more,
  // but that does not count towards this minimum.
  await avisou(pagina, 'exige um valor mínimo de R$ 150,00 em produtos. O pedido tem APENAS R$ 70,44');

  // The third step of the promotion: 6,34 less 18 % is 5,20, with 0,21 of ST.
  await abreAba(pagina, 'Itens');
  await abreSegmento(pagina, 'Itens');
  // Opening an item already in the order changes it instead of adding a second line, which is why
  // the button below reads differently.
  await pagina.locator('app-linha', { hasText: acebrofilina }).locator('produto-listagem').click();
  await negociacao.getByLabel('Quantidade').fill('60');
  await negociacao.getByRole('button', { name: 'Promoção CMV' }).click();
  await pagina.locator('app-filtro button', { hasText: 'LEVE MAIS GENÉRICOS' }).click();
  await fotografaNosDois(pagina, 'tembra-promocao');
  // 60 × (5.20 + 0.21) is 324.60, now above the minimum of 150.00.
  await grava('Alterar · R$ 324,60');
  // 751.68 less the old 70.44, plus 324.60 and the super offer's 253.90.
  await resumo.getByText('R$ 1.259,74').waitFor();

  await abreAba(pagina, 'Totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.getByText('Há produtos em destaque que ele ainda não tem.').waitFor();
  await fotografaNosDois(pagina, 'tembra-splash');
  // Saying yes halts the finalising and opens the list of highlighted products.
  await responde(pagina, 'Sim');
  await pagina.getByText('Produtos em destaque na Distribuidora!').waitFor();
  await pagina.getByLabel('Filtrar por grupo').click();
  await pagina.locator('app-filtro button', { hasText: 'GENÉRICOS' }).click();
  // Waits for the filtered count, so that the click below does not hit a list still changing.
  await pagina.getByText('15 produtos').waitFor();
  await fotografaNosDois(pagina, 'tembra-check');
  // 19,25 less 10 % is 17,33, with 0,69 of ST.
  await pagina.locator('app-check produto-listagem', { hasText: 'SIMETICONA' }).click();
  await negociacao.getByLabel('Quantidade').fill('10');
  await grava('Inserir · R$ 180,20');
  await resumo.getByText('R$ 1.439,94').waitFor();

  await abreAba(pagina, 'Totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  // The question comes again although a product was added; this time a no lets the order go.
  await responde(pagina, 'Não');
  await pagina.waitForURL('**/pedido');
  await app.enviaSemResposta(pagina);
  // One entry per order: its value, then pairs of product and quantity. The 857 are 352.20, 324.60
  // and 180.20. Products 101 and 102 appear twice because the kit's units stay apart from those
  // sold singly, and the gift 111 adds nothing to the 329.04.
  assert.deepEqual(await app.recebidos(CONTA), [
    [857, [102, 6], [101, 60], [270, 10]],
    [329.04, [101, 24], [102, 4], [111, 1]],
    [253.9, [2360, 10]],
  ]);
});
