/*
 * Pins the rounding of net prices, where the step at which a value is rounded decides the last
 * digits.
 */
import { precoComDescontoFinanceiro, precoDaLinha, precoNoPrazo } from './preco-com-desconto';

// 3.3 % of 12.37 is 0.40821, rounded to 0.4082 before it is taken off: 11.9618, not 11.96179. Ten
// places in the comparison tell the two apart.
it.each([
  { precoProduto: 10, percentualDesconto: 3.333, esperado: 9.6667 },
  { precoProduto: 12.5, percentualDesconto: 7.5, esperado: 11.5625 },
  { precoProduto: 12.37, percentualDesconto: 3.3, esperado: 11.9618 },
  { precoProduto: 10, percentualDesconto: null, esperado: 10 },
  { precoProduto: null, percentualDesconto: 10, esperado: 0 },
])('nets $precoProduto at $percentualDesconto %', ({ esperado, ...linha }) => {
  expect(precoDaLinha(linha)).toBeCloseTo(esperado, 10);
});

// The price is rounded to 2 places before `casas` applies, so 10.1234 gives 10.12 even with 4.
it.each([
  { precoTabela: 50, acrescimoPrazo: 10, casas: 2, esperado: 45 },
  { precoTabela: 50, acrescimoPrazo: -10, casas: 2, esperado: 55 },
  { precoTabela: 45.5, acrescimoPrazo: 0, casas: 0, esperado: 46 },
  { precoTabela: 45.5, acrescimoPrazo: null, casas: 4, esperado: 45.5 },
  { precoTabela: 10.1234, acrescimoPrazo: 0, casas: 4, esperado: 10.12 },
])('prices $precoTabela at a term of $acrescimoPrazo %', ({ precoTabela, acrescimoPrazo, casas, esperado }) => {
  expect(precoNoPrazo(precoTabela, acrescimoPrazo, casas)).toBe(esperado);
});

// A negative percentage counts as 0 here, while one of a term raises the price.
it.each([
  { precoVenda: 100, percentual: 2, esperado: 98 },
  { precoVenda: 57.3, percentual: 3, esperado: 55.58 },
  { precoVenda: 100, percentual: 0, esperado: 100 },
  { precoVenda: 100, percentual: -5, esperado: 100 },
  { precoVenda: null, percentual: 2, esperado: 0 },
])('takes a financial discount of $percentual % off $precoVenda', ({ precoVenda, percentual, esperado }) => {
  expect(precoComDescontoFinanceiro(precoVenda, percentual, 2)).toBe(esperado);
});
