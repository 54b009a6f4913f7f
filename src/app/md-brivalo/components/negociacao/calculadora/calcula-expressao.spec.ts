/*
 * Checks values and refusals; in 100-10%-10% the second percentage is taken of 90, which gives 81.
 */
import { calculaExpressao } from './calcula-expressao';

it.each([
  ['2+3*4', 14],
  ['-5+2,5', -2.5],
  ['0,1+0,2', 0.3],
  ['100-10%', 90],
  ['100-10%-10%', 81],
  ['200*10%', 20],
  ['12/5/2', 1.2],
  ['5/0', undefined],
  ['1,2,3', undefined],
  ['5+', undefined],
  ['', undefined],
])('%s = %s', (expressao, valor) => {
  expect(calculaExpressao(expressao)).toBe(valor);
});
