/*
 * Checks how a payment condition changes the prices of an order. Test data puts one product into
 * the table, promotion and payment rows; the tests then type into the negotiation window, save,
 * and compare the stored line with the expected amounts. Switching the condition afterwards must
 * reprice a line already stored, and a window opened later must reach the same figures.
 */
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';

/** A product at 100 with 10 % off, in an order of a condition that takes off 3 %. */
async function abre(preco = {}) {
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'WENDRO', pedido: { codigoPrazo: 101 }, preco });
  // The order's codigoPrazo is matched with the id here, not with the column codigoPrazo: 101 has
  // to find 0.97. The second row carries 101 in that column with 1.05, so a lookup by the wrong
  // column would give 105 instead of 97.
  await insere(
    'PRAZO_PAGAMENTO',
    { id: 101, codigoPrazo: 1, coeficiente: 0.97 },
    { id: 102, codigoPrazo: 101, coeficiente: 1.05 },
    { id: 103, codigoPrazo: 3, coeficiente: 0.9832 },
    { id: 104, codigoPrazo: 4 },
  );
  // Has the id 101 as well, yet its acrescimoPrazo of 50 must leave the expected prices alone.
  await insere('prazo', { id: 101, codigoPrazo: 101, acrescimoPrazo: 50, tabelaPrecoId: 10, empresaId: 1 });
  await insere('promocao', { id: 7, empresaId: 1, descricao: 'Verão' });
  const daPromocao = { id: 70, promocaoId: 7, produtoId: 1, empresaId: 1, precoProduto: 80, percentualDesconto: 5 };
  await insere('promocao_produto', daPromocao);
  return {
    ...aberto,
    async muda(codigoPrazo: number) {
      // Saving the order with another condition is what reprices its lines, so the line is read
      // after the save has finished.
      await aberto.pedidoUtil.salvarPedidoTemp({ codigoPrazo }, aberto.pedidoUtil.pedidosTempMultiempresa());
      return (await aberto.itens.findAll())[0];
    },
  };
}

it('lowers the price by the condition before the discount, and measures the budget from there', async () => {
  const { janela, itens } = await abre();
  const p = await janela();
  expect(p.dados()?.tabelasPreco[0]).toMatchObject({ precoBase: 97, precoLiquido: 87.3 });
  p.touchDigitar('quantidadeInserida', 2);
  p.touchDigitar('precoVenda', 88);
  await p.touchSalvarItemPedidoTemp();
  // The budget counts from the net price after condition and discount: 100 × 0.97 = 97, less 10 %
  // is 87.3, and (88 − 87.3) × 2 = 1.4.
  expect(await itens.findAll()).toMatchObject([{ valor: 97, valorLiquidoItem: 88, valorVerbaGerado: 1.4 }]);
});

it.each([
  // A promotion and a fixed price of 80, each less 3 %; the other condition adds 5 %.
  { caso: 'the price of a promotion', preco: {}, promocao: true, antes: [77.6, 73.72], depois: [84, 79.8] },
  {
    caso: 'a price that a quantity fixes',
    preco: { quantidade1: 2, precoFixo1: 80 },
    promocao: false,
    antes: [77.6, 77.6],
    depois: [84, 84],
  },
  { caso: 'that of the price table', preco: {}, promocao: false, antes: [97, 87.3], depois: [105, 94.5] },
])('changes $caso, and with another condition once more', async ({ preco, promocao, antes, depois }) => {
  const { janela, itens, muda } = await abre(preco);
  const p = await janela();
  // Two units reach quantidade1 of the second case, so its fixed price applies and the 10 % does
  // not.
  p.touchDigitar('quantidadeInserida', 2);
  if (promocao) p.touchPromocao('padrao', p.dados()!.promocoes[0]);
  await p.touchSalvarItemPedidoTemp();
  const precos = (linha: { valor: number; valorLiquidoItem: number }) => [linha.valor, linha.valorLiquidoItem];
  expect(precos((await itens.findAll())[0])).toEqual(antes);
  expect(precos(await muda(102))).toEqual(depois);
  // The window agrees.
  await (await janela()).touchSalvarItemPedidoTemp();
  // Saving again must not apply the condition to a price that already has it: 84 would become
  // 88.2.
  expect(precos((await itens.findAll())[0])).toEqual(depois);
});

it.each([
  { caso: 'the percentage is rounded', codigoPrazo: 103, preco: 98.32 },
  { caso: 'a condition without a coefficient changes nothing', codigoPrazo: 104, preco: 100 },
  { caso: 'nor does one that is gone', codigoPrazo: 999, preco: 100 },
])('works the price out by the coefficient: $caso', async ({ codigoPrazo, preco }) => {
  const { janela, muda } = await abre();
  await muda(codigoPrazo);
  // Row 103 gives 100 × 0.9832 = 98.32. Row 104 has no coefficient and 999 has no row, so both
  // leave 100.
  expect((await janela()).negociacao()?.item.precoBase).toBe(preco);
});
