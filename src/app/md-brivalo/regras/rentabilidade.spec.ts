/*
 * Pins down each margin formula by hand-checkable numbers, then the choice of colour and the list
 * of excluded ids. The formulas are pure functions, so every case stands alone. Many rows exist
 * for zero or missing prices and costs, where a plain division would give infinity or NaN; the
 * rounding steps are fixed by the expected values too.
 */
import { corDaRentabilidade, foraDaRentabilidade, rentabilidade1, rentabilidade10 } from './rentabilidade';
import { rentabilidade3, rentabilidade6, rentabilidadeAcumulada, rentabilidadeDasLinhas } from './rentabilidade';
import { rentabilidadeEtica, rentabilidadeEticaDoPedido, rentabilidadeZavrin } from './rentabilidade';

// ST counts as part of the price: (2 + 10 - 8) / 8 is 50 %. A cost of 0 or null is replaced by the
// price, so the second row measures 1 over 10.
it.each([
  { st: 2, precoVenda: 10, custo: 8, esperada: 50 },
  { st: 1, precoVenda: 10, custo: 0, esperada: 10 },
  { st: 0, precoVenda: 0, custo: null, esperada: 0 },
])('version 1: cost $custo, price $precoVenda and ST $st give $esperada %', ({ custo, esperada, ...venda }) => {
  expect(rentabilidade1(venda, { precoCustoMedioComercial: custo }, 2)).toBe(esperada);
});

// Cost is 4 × 2 = 8, so the margin of 2 is 25 % of the cost and 20 % of the price. At price 0 the
// margin itself is multiplied by 100, giving -800 for either version. A factor of null or 0 counts
// as 1.
it.each([
  { precoVenda: 10, custo: 4, fator: 2, sobreCusto: 25, sobrePreco: 20 },
  { precoVenda: 0, custo: 4, fator: 2, sobreCusto: -800, sobrePreco: -800 },
  { precoVenda: 10, custo: 0, fator: 2, sobreCusto: 0, sobrePreco: 100 },
  { precoVenda: 10, custo: 8, fator: null, sobreCusto: 25, sobrePreco: 20 },
  { precoVenda: 10, custo: 8, fator: 0, sobreCusto: 25, sobrePreco: 20 },
])(
  'versions 2 and others: $precoVenda over $custo × $fator',
  ({ precoVenda, custo, fator, sobreCusto, sobrePreco }) => {
    const [produto, lote] = [{ fatorConversao: fator }, { precoCustoMedio: custo }];
    expect(rentabilidadeEtica(precoVenda, produto, lote, 2)).toBe(sobreCusto);
    expect(rentabilidadeEtica(precoVenda, produto, lote, 5)).toBe(sobrePreco);
  },
);

it('gives the order in whole percent, without the lines that have no stock row', () => {
  // The line without a cost drops out with its price of 90. What remains is 2.23 of margin on a
  // price of 10 and a cost of 7.77: 0.223 and 0.287, rounded to two places before they become 22
  // and 29.
  const linhas = [
    { valorLiquidoItem: 4, precoCustoMedioComercial: 3.77 },
    { valorLiquidoItem: 6, precoCustoMedioComercial: 4 },
    { valorLiquidoItem: 90, precoCustoMedioComercial: null },
  ];
  expect(rentabilidadeEticaDoPedido(linhas, 1)).toBe(22);
  expect(rentabilidadeEticaDoPedido(linhas, 2)).toBe(29);
  expect(rentabilidadeEticaDoPedido([], 2)).toBe(0);
});

it.each([
  { codigoClatri: '', esperada: 30 },
  { codigoClatri: 'F', esperada: 40 },
])('version 3 with tax class "$codigoClatri" gives $esperada %', ({ codigoClatri, esperada }) => {
  // Class F skips the selling expenses: 100 - 60 = 40, against 100 - 10 - 60 = 30 for the other.
  const lote = { percentualDespesasVenda: 10, precoCustoMedio: 60, codigoClatri };
  expect(rentabilidade3(100, lote, 2)).toBe(esperada);
  expect(rentabilidade3(0, lote, 2)).toBe(0);
});

it.each([
  { venda: 1000, custo: 750, esperada: 25 },
  { venda: 0, custo: 750, esperada: 0 },
  { venda: 1000, custo: 0, esperada: 0 },
])('version 6: $venda over $custo gives $esperada %', ({ venda, custo, esperada }) => {
  expect(rentabilidade6(venda, custo, 2)).toBe(esperada);
});

it('measures lines over their cost', () => {
  // Units weigh here: sales of 12 + 11 = 23 over a cost of 20 give 15 %.
  const linhas = [
    { unidades: 2, valorLiquidoItem: 6, vlrCusto: 5 },
    { unidades: 1, valorLiquidoItem: 11, vlrCusto: 10 },
  ];
  expect(rentabilidadeDasLinhas(linhas, 2)).toBe(15);
  expect(rentabilidadeDasLinhas([{ unidades: 3, valorLiquidoItem: 10, vlrCusto: 8 }])).toBe(25);
  expect(rentabilidadeDasLinhas([{ unidades: 1, valorLiquidoItem: 5, vlrCusto: 0 }], 2)).toBe(0);
  expect(rentabilidadeAcumulada({ vlrLiqItemTotal: 1500, prcCusMedComTotal: 1000 })).toBe(50);
  expect(rentabilidadeAcumulada(undefined)).toBe(0);
});

it('takes taxes, freight and commission as fractions of the price in version 10', () => {
  const chave = { id: 1, empresaId: 1, produtoId: 1, uf: 'MT' };
  // The fractions with the commission add up to 0.3225, so 50 + 32.25 is taken from 100. The
  // formula does not round, hence the comparison by closeness.
  const dados = { ...chave, custoFinanceiro: 50, icms: 0.18, pis: 0.0165, confins: 0.076, frete: 0.02 };
  expect(rentabilidade10(100, dados, { perComissao: 0.03 })).toBeCloseTo(17.75, 10);
  expect(rentabilidade10(100, dados, undefined)).toBe(0);
});

it('takes both expenses off in the Zavrin formula', () => {
  const lote = { percentualDespesasVenda: 10, percentualDesFed: 5, precoCustoMedioComercial: 60 };
  expect(rentabilidadeZavrin(100, lote)).toBe(25);
});

// The index of the colour is the number of limits reached, and a limit counts as reached when
// equalled: 10 reaches two, so it takes the third colour. From 20 on the account's list of three
// is too short and gives undefined.
it.each([
  { valor: -5, padrao: '#FF0000', propria: '#a' },
  { valor: 10, padrao: '#008000', propria: '#c' },
  { valor: 15, padrao: '#008000', propria: '#c' },
  { valor: 20, padrao: '#0000FF', propria: undefined },
  { valor: 99, padrao: '#FF00FF', propria: undefined },
])('colours $valor %', ({ valor, padrao, propria }) => {
  const faixasRentabilidade = '0:10:20:30';
  expect(corDaRentabilidade(valor, { faixasRentabilidade, coresRentabilidade: '' })).toBe(padrao);
  for (const coresRentabilidade of ['#a:#b:#c', 'a:b:c']) {
    expect(corDaRentabilidade(valor, { faixasRentabilidade, coresRentabilidade })).toBe(propria);
  }
});

it('knows excluded suppliers by their whole id', () => {
  expect(foraDaRentabilidade('12:40', 40)).toBe(true);
  // 4 is part of the text "40", yet must not match.
  expect(foraDaRentabilidade('12:40', 4)).toBe(false);
  expect(foraDaRentabilidade(undefined, 4)).toBe(false);
});
