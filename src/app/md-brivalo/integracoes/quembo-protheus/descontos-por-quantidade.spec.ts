/*
 * Checks how the discount bands of a row and those from elsewhere merge into one ascending list.
 */
import { comDescontosPorQuantidade } from './descontos-por-quantidade';

it.each([
  {
    caso: 'a row without bands',
    daLinha: [],
    outros: [[10, 12]],
    faixas: [
      [1, 8],
      [10, 12],
    ],
  },
  { caso: 'a row that gives more', daLinha: [], outros: [[10, 5]], faixas: [[1, 8]] },
  {
    caso: 'a row whose bands overtake the others',
    daLinha: [
      [1, 10],
      [24, 12],
      [96, 20],
    ],
    outros: [
      [10, 11],
      [50, 17],
    ],
    faixas: [
      [1, 10],
      [10, 11],
      [24, 12],
      [50, 17],
      [96, 20],
    ],
  },
])('of two discounts the higher one counts: $caso', ({ daLinha, outros, faixas }) => {
  // Zero on purpose: a right `valor` in the result can then only have been calculated by the
  // merge.
  const deste = ([quantidade, desconto]: number[]) => ({ quantidade, desconto, valor: 0 });
  // The 8 becomes the band from quantity 1 if the row has none, and a band of 5 from 10 on is
  // dropped as lower.
  const preco = { precoProduto: 100, descontoMaximo: 8 };
  const juntas = comDescontosPorQuantidade(daLinha.map(deste), outros.map(deste), preco);
  expect(juntas.map(({ quantidade, desconto }) => [quantidade, desconto])).toEqual(faixas);
  // Price less discount: 100 - 8 = 92 in the first two cases, 100 - 10 = 90 in the last.
  expect(juntas[0].valor).toBe(100 - faixas[0][1]);
});
