/*
 * Pins down how an order is split into instalments and which due dates are accepted or proposed.
 * Dates are marked as dd/mm/yyyy in the plan, while the calendar works with yyyy-mm-dd.
 */
import {
  opcoesDeParcelamento,
  parcelasDoPlano,
  primeiroVencimento,
  venceCedoDemais,
  vencimentoRepetido,
} from './opcoes-de-parcelamento';

const flags = (valorMinimoParcelaPedido: number, valorBoletoParcelaPedido = 0) => {
  return { valorMinimoParcelaPedido, valorBoletoParcelaPedido, casasDecimais: 2 };
};

// The total over the minimum sets the number of plans: 3.33, 2.5 and even 2.4996 give three, 2
// gives two, and exactly 1 gives an empty list. The boleto fee is added after the split: 1000 / 2
// + 2.50 = 502.50.
it.each([
  { total: 1000, minimo: 300, boleto: 0, valores: [1000, 500, 333.33] },
  { total: 250, minimo: 100, boleto: 0, valores: [250, 125, 83.33] },
  { total: 2499.6, minimo: 1000, boleto: 0, valores: [2499.6, 1249.8, 833.2] },
  { total: 1000, minimo: 500, boleto: 2.5, valores: [1002.5, 502.5] },
  { total: 100, minimo: 100, boleto: 0, valores: [] },
])('splits $total in instalments of about $minimo, each with $boleto', ({ total, minimo, boleto, valores }) => {
  const opcoes = opcoesDeParcelamento(total, flags(minimo, boleto));
  expect(opcoes).toEqual(valores.map((valorParcela, i) => ({ parcela: i + 1, valorParcela })));
});

it('offers ten plans without a minimum', () => expect(opcoesDeParcelamento(5, flags(0))).toHaveLength(10));

it('keeps number and due dates when the order comes to something else', () => {
  // Two due dates make two instalments whatever the new total: 500 / 2 + 3 = 253 each.
  const vencimentos = ['10/01/2027', null];
  expect(parcelasDoPlano(vencimentos, 500, flags(100, 3), 9)).toMatchObject([
    { parcela: '1', dias: 1, vencimentoParcela: '10/01/2027', valorParcela: 253 },
    { parcela: '2', dias: 2, vencimentoParcela: null, valorParcela: 253 },
  ]);
});

it('lets an instalment fall due seven days from today, across the end of the year', () => {
  // At 23:00 on 28 December the start of 4 January is less than seven full days away, yet it is
  // accepted: days count, not hours.
  const hoje = new Date(2026, 11, 28, 23);
  expect(venceCedoDemais('2027-01-04', hoje)).toBe(false);
  expect(venceCedoDemais('2027-01-03T10:00:00', hoje)).toBe(true);
});

// Without marked dates the proposal is today plus seven days. Otherwise it is seven days after the
// latest one, 20 January, although that comes first in the list; null is passed over.
it.each([
  { marcados: [], proposto: '2027-01-04' },
  { marcados: ['20/01/2027', '05/01/2027', null], proposto: '2027-01-27' },
])('proposes a due date of its own beside $marcados', ({ marcados, proposto }) => {
  expect(primeiroVencimento(new Date(2026, 11, 28, 23), marcados)).toBe(proposto);
});

// The later of two equal dates is returned, here the third instalment, index 2. Instalments still
// without a date do not count as equal.
it.each([
  { vencimentos: ['05/01/2027', '12/01/2027', '05/01/2027'], repetida: 2 },
  { vencimentos: ['05/01/2027', null, null], repetida: undefined },
])('finds the due date that comes twice in $vencimentos', ({ vencimentos, repetida }) => {
  const parcelas = vencimentos.map((vencimentoParcela, i) => ({ vencimentoParcela, i }));
  expect(vencimentoRepetido(parcelas)?.i).toBe(repetida);
});
