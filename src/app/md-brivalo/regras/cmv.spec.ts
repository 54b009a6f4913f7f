/*
 * Works through the CMV, the cost as a percentage of the sale, from one line up to the indicator
 * colour. A line's percentage comes first, then the order's against its base, and last the colour
 * and message for the gap between the two. Missing costs and sales of 0 have to give 0 rather than
 * the result of a division by 0.
 */
import {
  calculaCmvDoItem,
  calculaCmvDoPedido,
  getCmvCustoNegativo,
  indicadorDoCmv,
  somaCmvBase,
  vendaNoCmv,
} from './cmv';

/**
 * Value and cost are per unit, and a line has 2 units: `linha(1, 10, 6)` sells for 20 and costs
 * 12.
 */
const linha = (produtoId: number, valorLiquidoItem: number, precoCusto: number | null, cmv: number | null = null) => ({
  produtoId,
  unidades: 2,
  valorLiquidoItem,
  precoCusto,
  cmv,
});

// Cost over price gives the percentage, 8 / 12.5 = 64 %. The base is the total cost over the
// minimum CMV, 80 / 0.7 = 114.2857, and 0 without a minimum.
it.each([
  { precoVenda: 10, precoCusto: 6, quantidade: 3, cmvMinimo: 0, cmvItem: 60, totalBaseItem: 0 },
  { precoVenda: 12.5, precoCusto: 8, quantidade: 10, cmvMinimo: 70, cmvItem: 64, totalBaseItem: 114.2857 },
  { precoVenda: 0, precoCusto: 8, quantidade: 10, cmvMinimo: null, cmvItem: 0, totalBaseItem: 0 },
  { precoVenda: 10, precoCusto: null, quantidade: null, cmvMinimo: null, cmvItem: 0, totalBaseItem: 0 },
])('cost $precoCusto in a price of $precoVenda is $cmvItem %', ({ quantidade, cmvItem, totalBaseItem, ...item }) => {
  const resultado = calculaCmvDoItem({ ...item, unidades: quantidade ?? 0 });
  expect(resultado.cmvItem).toBe(cmvItem);
  expect(resultado.totalBaseItem).toBeCloseTo(totalBaseItem, 4);
});

it('compares the order with its base CMV, the line on screen in place of the stored one', () => {
  // Product 9 is also the line on screen: counted twice, its stored 99 would add 198 to the sale.
  // Product 2 has no CMV and enters the base with its sale of 40. The cost of 50 over the base of
  // 99 is 50.51 %.
  const linhas = [linha(1, 10, 6, 50), linha(2, 20, 5), linha(9, 99, 99)];
  const naTela = { produtoId: 9, totalVenda: 40, totalCusto: 28, totalBaseItem: 35 };
  // cost 12 + 10 + 28 over 20 + 40 + 40; base 24 (12 at 50 %) + 40 + 35
  expect(calculaCmvDoPedido(linhas, naTela)).toEqual({
    cmvPedido: 50,
    cmvBase: 50.51,
    totalBase: 99,
    totalLiquidoPedido: 100,
  });
});

it.each([
  { caso: 'an empty order', linhas: [], cmvPedido: 0 },
  { caso: 'lines without cost', linhas: [linha(1, 10, 0), linha(2, 10, null)], cmvPedido: 0 },
  { caso: 'lines given away', linhas: [linha(1, 0, 5)], cmvPedido: 0 },
])('$caso: 0', ({ linhas, cmvPedido }) => {
  expect(calculaCmvDoPedido(linhas).cmvPedido).toBe(cmvPedido);
});

it('sums one base percentage for each line that has one', () => {
  // 50 + 33.333 is rounded to 83.33; the CMV of 0 and the missing one add nothing, and the units
  // play no part.
  expect(somaCmvBase([linha(1, 10, 6, 50), linha(2, 10, 6, 33.333), linha(3, 10, 6, 0), linha(4, 10, 6)])).toBe(83.33);
});

it('finds the order value that meets a CMV', () => {
  expect(vendaNoCmv(50, 80)).toBe(62.5);
  expect(vendaNoCmv(50, 0)).toBe(0);
  // The lines cost 2 * 10 + 2 * 15 = 50, which at 80 % takes a sale of 50 / 0.8 = 62.5.
  expect(getCmvCustoNegativo([linha(1, 0, 10), linha(2, 0, 15)], 80, 2)).toBe(62.5);
});

it.each([
  { diferenca: -1, cor: '#00FF00', mensagem: 'Rentabilidade boa!' },
  { diferenca: 0, cor: '#00FF00', mensagem: 'Rentabilidade boa!' },
  { diferenca: 1.5, cor: '#FFFF00', mensagem: 'O CMV está R$\u00a015,50 acima do limite para o pedido!' },
  { diferenca: 2, cor: '#FFFF00', mensagem: 'O CMV está R$\u00a015,50 acima do limite para o pedido!' },
  { diferenca: 4, cor: '#FF0000', mensagem: 'O CMV está R$\u00a015,50 acima do limite para o pedido!' },
  { diferenca: 7, cor: '#123456', mensagem: 'antes' },
])('$diferenca points above the base: $cor', ({ diferenca, cor, mensagem }) => {
  // Limits and colours pair up by position, and a limit belongs to its own band: 2 still gets the
  // second colour, 4 the third. Above the last limit, as with 7, the current colour and message
  // stay.
  const flags = { faixasCalculoCMV: '0:2:5', coresCalculoCMV: '00FF00:FFFF00:FF0000' };
  // The amount in the message is `totalBase` less `totalLiquidoPedido`, 115.50 - 100 = 15.50,
  // whatever the gap in points.
  const cmv = { cmvPedido: 60.1 + diferenca, cmvBase: 60.1, totalBase: 115.5, totalLiquidoPedido: 100 };
  const atual = { corCalculoCMV: '#123456', mensagemCalculoCMV: 'antes' };
  expect(indicadorDoCmv(cmv, flags, atual)).toEqual({ corCalculoCMV: cor, mensagemCalculoCMV: mensagem });
  expect(indicadorDoCmv(cmv, { ...flags, coresCalculoCMV: '' }, atual).corCalculoCMV).toBe('');
});
