/*
 * Checks the bands that a quantity passes: how they are read from the numbered columns of a price
 * row or from the steps of a promotion, which one is in force, and how discounts and fixed prices
 * are merged into one list. The tables reduce bands to bare quantities or to pairs of quantity and
 * discount, and each test builds the objects from them. Expected lists are compared in order, so
 * sorting is tested too.
 */
import {
  comDescontosPorQuantidade,
  faixaEmVigor,
  faixasDaLinha,
  faixasDaPromocao,
  faixasDePrecoFixo,
  faixasQueValem,
  limitesDosPassos,
  usaFaixasDaLinha,
} from './faixas';

// The last match in list order wins, not the largest: with [20, 10], 25 units reach both and get
// 10. A null quantity counts as 0.
it.each([
  { quantidades: [10, 20], quantidade: 25, vigora: 20 },
  { quantidades: [10, 20], quantidade: 10, vigora: 10 },
  { quantidades: [10, 20], quantidade: 9, vigora: undefined },
  { quantidades: [20, 10], quantidade: 25, vigora: 10 },
  { quantidades: [10], quantidade: null, vigora: undefined },
  { quantidades: [], quantidade: 5, vigora: undefined },
])('of $quantidades, $quantidade units reach $vigora', ({ quantidades, quantidade, vigora }) => {
  const faixas = quantidades.map((q) => ({ quantidade: q }));
  expect(faixaEmVigor(faixas, quantidade)?.quantidade).toBe(vigora);
});

// Unlike with fixed prices, an empty quantity does not end the reading: the third band is still
// found, and its null discount becomes 0.
it('skips discount bands without a quantity', () => {
  const linha = {
    ...{ quantidade1: 10, percentualDesconto1: 5, quantidade2: 0, percentualDesconto2: 50 },
    ...{ quantidade3: 30, percentualDesconto3: null },
  };
  expect(faixasDaLinha(linha)).toEqual([
    { quantidade: 10, desconto: 5 },
    { quantidade: 30, desconto: 0 },
  ]);
});

// The 8 passed as maximum holds below the row's own first band, and a band from 1 is added where
// none exists. In the second case 5 never beats 8, so the band from 10 repeats the discount and is
// dropped. In the third, 17 beats the row's 12 at 50, and the row's 20 wins again at 96.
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
  const deste = ([quantidade, desconto]: number[]) => ({ quantidade, desconto });
  const juntas = comDescontosPorQuantidade(daLinha.map(deste), outros.map(deste), 8);
  expect(juntas.map(({ quantidade, desconto }) => [quantidade, desconto])).toEqual(faixas);
});

// A quantity of 0 stops the reading, so 30 is not reached in the first row; a missing price at 20
// only skips that band in the second.
it.each([
  { linha: { quantidade1: 10, precoFixo1: 4.5, quantidade2: 0, quantidade3: 30, precoFixo3: 4 }, quantidades: [10] },
  { linha: { quantidade1: 10, precoFixo1: 5, quantidade2: 20, quantidade3: 30, precoFixo3: 4 }, quantidades: [10, 30] },
  { linha: { quantidade1: 10, precoFixo1: 0 }, quantidades: [] },
  { linha: { quantidade1: null, precoFixo1: 4 }, quantidades: [] },
  {
    linha: {
      ...{ quantidade1: 1, quantidade2: 2, quantidade3: 3, quantidade4: 4, quantidade5: 5 },
      ...{ precoFixo1: 9, precoFixo2: 8, precoFixo3: 7, precoFixo4: 6, precoFixo5: 5 },
    },
    quantidades: [1, 2, 3, 4, 5],
  },
])('reads fixed prices from $quantidades units', ({ linha, quantidades }) => {
  expect(faixasDePrecoFixo(linha).map((faixa) => faixa.quantidade)).toEqual(quantidades);
});

// With no fixed price the minimum of an empty list is Infinity, which keeps all the discounts. A
// fixed price from 24 removes the discounts at 24 and 96, even though 96 lies above the last fixed
// one.
it('shows no discount from where a fixed price counts', () => {
  const descontos = [1, 24, 96].map((quantidade) => ({ quantidade, desconto: 10 }));
  const passa = (...fixas: number[]) =>
    faixasQueValem(
      fixas.map((quantidade) => ({ quantidade, precoFixo: 80 })),
      descontos,
    ).map((faixa) => [faixa.quantidade, 'precoFixo' in faixa]);
  expect(passa()).toEqual([1, 24, 96].map((quantidade) => [quantidade, false]));
  expect(passa(24, 60)).toEqual([
    [1, false],
    [24, true],
    [60, true],
  ]);
});

it.each([
  { maximas: [19, 59, 999], quantidadeMaxima: 999 },
  { maximas: [19, 0], quantidadeMaxima: 0 },
])(
  'a promotion in steps sells from 5 to $quantidadeMaxima units, 0 for any number',
  ({ maximas, quantidadeMaxima }) => {
    // The minimums grow by 15 (5, 20), so the smallest is that of the first step. One maximum of 0
    // lifts the limit for the whole promotion, even beside 19.
    const passos = maximas.map((maxima, i) => {
      return { quantidade: 5, desconto: 1, quantidadeMinima: 5 + 15 * i, quantidadeMaxima: maxima };
    });
    expect(limitesDosPassos(passos)).toEqual({ quantidadeMinima: 5, quantidadeMaxima });
  },
);

it('makes a band of each step of a promotion', () => {
  const passo = { quantidadeCombo: 6, percentualDesconto: 10, quantidadeMinima: 6, quantidadeMaxima: 60 };
  expect(faixasDaPromocao([passo])).toEqual([
    { quantidade: 6, desconto: 10, quantidadeMinima: 6, quantidadeMaxima: 60 },
  ]);
});

it.each([
  { percentualDesconto1: 0, usa: true },
  { percentualDesconto1: -1, usa: false },
  { percentualDesconto1: null, usa: false },
])('a first band of $percentualDesconto1 % turns bands on: $usa', ({ percentualDesconto1, usa }) => {
  expect(usaFaixasDaLinha({ percentualDesconto1 }, true)).toBe(usa);
  // With the switch off, the value of the first band makes no difference.
  expect(usaFaixasDaLinha({ percentualDesconto1 }, false)).toBe(false);
});
