/*
 * Pins how an order total is cut into equal instalments: first the plans on offer, whose number
 * follows from the minimum instalment, then the rows stored for a chosen plan.
 */
import { opcoesDeParcelamento, parcelasDoPlano } from './planos-de-parcelas';

const flags = (valorMinimoParcelaPedido: number, valorBoletoParcelaPedido = 0) => {
  return { valorMinimoParcelaPedido, valorBoletoParcelaPedido, casasDecimais: 2 };
};

// The number of plans is rounded twice, first to `casasDecimais`: 2499.6 / 1000 = 2.4996 becomes
// 2.5, then 3. A total equal to the minimum gets no plan.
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
  const vencimentos = ['10/01/2027', null];
  // 500 / 2 + 3 = 253: the number of due dates divides the total, and a date still null counts
  // too.
  expect(parcelasDoPlano(vencimentos, 500, flags(100, 3), 9)).toMatchObject([
    { parcela: '1', dias: 1, vencimentoParcela: '10/01/2027', valorParcela: 253 },
    { parcela: '2', dias: 2, vencimentoParcela: null, valorParcela: 253 },
  ]);
});
