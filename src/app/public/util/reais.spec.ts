/*
 * Checks that an amount, an expense a hair under half a cent and their sum round consistently.
 */
import { reais } from './reais';

it('rounds halves as totals do: 829,88 and 13,28 make 843,16', () => {
  // 20 × 0.66375 lacks a little of 13.275.
  const despesas = 20 * 0.66375;
  expect([829.88, despesas, 829.88 + despesas].map((valor) => reais(valor))).toEqual([
    'R$\u00a0829,88',
    'R$\u00a013,28',
    'R$\u00a0843,16',
  ]);
});
