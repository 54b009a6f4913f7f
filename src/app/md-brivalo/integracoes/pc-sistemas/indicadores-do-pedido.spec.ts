/*
 * Checks both percentages on small orders, where a missing cost or rate counts as 0.
 */
import { cmvFinanceiro, comissaoMedia } from './indicadores-do-pedido';

// Costs of 10 on prices of 40 are 25 %. The product without cost adds its price alone, and 10 of
// 60 is 16.67 %.
it('weighs the cost by prices alone, and counts a product without cost', () => {
  const linhas = [
    { valorLiquidoItem: 10, custoFinanceiro: 4 },
    { valorLiquidoItem: 30, custoFinanceiro: 6 },
  ];
  expect(cmvFinanceiro(linhas, 2)).toBe(25);
  expect(cmvFinanceiro([...linhas, { valorLiquidoItem: 20, custoFinanceiro: undefined }], 2)).toBe(16.67);
  expect(cmvFinanceiro([], 2)).toBe(0);
});

// 5 and 3 earned on 400 sold are 2 %; another 400 without a rate halve that.
it('weighs the commission by the value sold', () => {
  const linhas = [
    { valorLiquidoItem: 50, unidades: 2, perComissao: 0.05 },
    { valorLiquidoItem: 100, unidades: 3, perComissao: 0.01 },
  ];
  expect(comissaoMedia(linhas, 2)).toBe(2);
  expect(comissaoMedia([...linhas, { valorLiquidoItem: 400, unidades: 1, perComissao: null }], 2)).toBe(1);
});
