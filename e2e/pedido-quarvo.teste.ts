/*
 * Checks how the products given by combos follow the products sold, from the first offer to the
 * orders on the server. The sale is entered first because the allowance of each combo comes from
 * it. The test then removes one sold line and halves another, so that one combo disappears and
 * another gives too much until it is corrected. After the sending the combos can be opened no
 * more, and the server must have one order for the sale and one, worth 0, for what was given.
 * Small helpers inside the test share its page and modal.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreApp, entra, escolhe, espera, fotografa, fotografaNosDois, marca, responde } from './app.ts';
import { abreAba, abreSegmento, novoPedido, voltaDosProdutos } from './pedido.ts';

const app = await abreApp();

test('what an order sells earns combos, whose products reach the server once', async () => {
  const pagina = await app.aparelho();
  const janela = pagina.locator('ion-modal');
  const combo = (nome: string) => pagina.locator('combos-do-pedido button', { hasText: nome });
  // Works on a negotiation that is already open, so it serves a new line as well as the change of
  // an existing one. The whole name of the button is passed in, because it begins with "Inserir"
  // or "Alterar".
  const negocia = async (quantidade: number, total: string) => {
    const negociacao = pagina.locator('app-negociacao-quarvo');
    await negociacao.getByLabel('Quantidade').fill(String(quantidade));
    if (quantidade > 12) {
      await fotografa(pagina, 'quarvo-negociacao');
      for (const desconto of ['10', '4']) {
        // The button switches between two discounts: the first click gives 10 and the second
        // brings back 4. The line must end at 4 %, or the total expected below would not be there.
        await negociacao.getByRole('button', { name: 'Pond. 4 %' }).click();
        await espera(() => negociacao.getByLabel('Desconto %').inputValue(), desconto);
      }
    }
    await negociacao.getByRole('button', { name: total }).click();
    await negociacao.waitFor({ state: 'detached' });
  };
  const insere = async (produto: string, quantidade: number, total: string) => {
    const lista = pagina.locator('app-produto');
    await lista.locator('ion-searchbar input').fill(produto);
    await lista.locator('produto-listagem', { hasText: produto }).click();
    await negocia(quantidade, total);
  };
  // Gives units of one product within a combo and returns when the modal is gone. An alert that
  // follows is left to the caller. The combo button must be visible, so the tab "Bonificações" has
  // to be open.
  const bonifica = async (nome: string, produto: string, quantidade: number) => {
    await combo(nome).click();
    await janela.locator('ion-checkbox', { hasText: produto }).click();
    await janela.getByLabel('Quantidade').fill(String(quantidade));
    if (quantidade > 2) await fotografaNosDois(pagina, 'quarvo-combo');
    await janela.getByRole('button', { name: /^Bonificar · / }).click();
    await janela.waitFor({ state: 'detached' });
  };
  await entra(pagina, 'quarvo', 'quarvo', 'quarvo');
  await escolhe(pagina, 'MARINA');
  await app.comDados(pagina);

  await novoPedido(pagina, 'quarvo', 1022);
  await marca(pagina, 'Estabelecimento', 'SOLVÉRIA MATRIZ');
  await marca(pagina, 'Tabela de preço', 'TABELA GERAL');
  await marca(pagina, 'Prazo', 'Prazo - 28/56 DIAS PONDERADO');
  await fotografaNosDois(pagina, 'quarvo-dados');

  // The term takes 4 % off: 26,94 is 25,86, with 12 % on the margin of 33 % (1,02). 54,45 is 52,27, with 18 % on 38 % (3,58).
  await pagina.getByText('Ir para os itens').click();
  await pagina.getByText('Adicionar produtos').click();
  await insere('ATORVASTATINA CÁLCICA 80MG C/ 30 COMP REVEST GENÉRICO QUILMAR', 24, 'Inserir · R$ 645,12');
  await insere('IBUPROKORV 600MG C/ 10 COMP', 10, 'Inserir · R$ 558,50');
  // 9,41 is 9,03, with 0,36 of ST.
  await insere('DIPIRONA MONOIDRATADA 1G C/ 10 COMP GENÉRICO MONTEZUR', 6, 'Inserir · R$ 56,34');
  await voltaDosProdutos(pagina);

  await abreAba(pagina, 'Bonificações');
  // 24 units sold allow 4 here, two for each twelve. When the line goes down to 12 units later,
  // the allowance falls to 2.
  await combo('COMPRE 12').getByText('0 de 4').waitFor();
  await fotografaNosDois(pagina, 'quarvo-combos');
  await bonifica('LEVE 10', 'LEVOTITELIA', 2);
  await combo('LEVE 10').getByText('2 de 6').waitFor();
  await bonifica('DOBRADINHA', 'METFOLUZ', 1);
  // The combo of ten sells this product, so that the order cannot have both.
  await bonifica('COMPRE 12', 'ENALAPRIL', 4);
  await pagina.locator('ion-alert', { hasText: 'LEVE 10 E GANHE 3: 2 un/cx' }).waitFor();
  await fotografa(pagina, 'quarvo-combo-excluido');
  await responde(pagina);
  // The combo given up is no longer offered at all. count does not wait, so it is asked only after
  // the alert has been answered.
  assert.equal(await combo('LEVE 10').count(), 0);
  await abreSegmento(pagina, 'Produtos');
  await pagina.locator('produto-listagem', { hasText: 'ENALAPRIL' }).waitFor();
  await fotografaNosDois(pagina, 'quarvo-bonificados');

  // Without its sale a combo goes; with less of it, it gives too much.
  await abreAba(pagina, 'Itens');
  await pagina.locator('app-linha', { hasText: 'DIPIRONA' }).locator('ion-checkbox').click();
  await pagina.getByText('Excluir 1 item').click();
  await responde(pagina, 'Excluir');
  await pagina.locator('ion-alert', { hasText: 'DOBRADINHA DA SEMANA: 1 un/cx' }).waitFor();
  await responde(pagina);
  await pagina.locator('produto-listagem', { hasText: 'ATORVASTATINA' }).click();
  // 12 × (25,86 + 1,02) = 322,56. The change itself is accepted although the combo now gives 4
  // units where 2 are allowed; the excess stops the order only when it is finished.
  await negocia(12, 'Alterar · R$ 322,56');
  await abreAba(pagina, 'Totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.locator('ion-alert', { hasText: 'e o pedido tem 4' }).waitFor();
  await fotografaNosDois(pagina, 'quarvo-combo-demais');
  await responde(pagina);

  await abreAba(pagina, 'Bonificações');
  await abreSegmento(pagina, 'Combos');
  await combo('COMPRE 12').click();
  await janela.getByLabel('Quantidade').fill('2');
  await janela.getByRole('button', { name: 'Bonificar · 2 de 2 un/cx' }).click();
  await janela.waitFor({ state: 'detached' });
  await abreAba(pagina, 'Totais');
  await fotografaNosDois(pagina, 'quarvo-totais');
  await pagina.getByText('FINALIZAR PEDIDO').click();
  await pagina.waitForURL('**/pedido');
  await app.enviaSemResposta(pagina);
  await responde(pagina);
  // The order is opened again by its address after the sending, to show that a combo then answers
  // with an alert and not with its window.
  await pagina.goto(new URL('/pedido-quarvo/1/bonificacoes', pagina.url()).href);
  await pagina.getByText('ATENÇÃO - COMBOS BONIFICADOS JÁ ENVIADO').waitFor();
  await combo('COMPRE 12').click();
  await pagina.locator('ion-alert', { hasText: 'combo de bonificação já enviado!' }).waitFor();
  await fotografa(pagina, 'quarvo-enviado');

  const hoje = new Intl.DateTimeFormat('en-CA').format();
  const pedidos = (await app.noServidor('pedido', 'quarvo'))
    .prepare('SELECT id, round(valor, 2) AS valor FROM pedido WHERE pedidoTempId = 1 AND dataPedido LIKE ? ORDER BY id')
    .all(`${hoje}%`);
  const itens = (await app.noServidor('item_pedido', 'quarvo')).prepare(
    'SELECT produtoId, quantidade FROM item_pedido WHERE pedidoId = ? ORDER BY id',
  );
  // 322,56 + 558,50 = 881,06: the removed line is gone and the reduced one has 12 units. The given
  // product is in an order of its own without value, with the corrected 2 units.
  assert.deepEqual(
    pedidos.map(({ id, valor }) => [valor, ...itens.all(id as number).map((item) => Object.values(item))]),
    [
      [881.06, [128, 12], [192, 10]],
      [0, [134, 2]],
    ],
  );
});
