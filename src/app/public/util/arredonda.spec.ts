/*
 * Checks decimal rounding where binary fractions mislead: 1.005 times 100 gives slightly less than
 * 100.5, so plain rounding would yield 1 instead of 1.01.
 */
import { arredonda } from './arredonda';

it.each([
  { valor: 1.005, casas: 2, esperado: 1.01 },
  { valor: -1.005, casas: 2, esperado: -1.01 },
  { valor: 2.675, casas: 2, esperado: 2.68 },
  { valor: 1.1 * 1.15, casas: 2, esperado: 1.27 },
  { valor: 0.1 + 0.2, casas: 1, esperado: 0.3 },
  { valor: 1.00499, casas: 2, esperado: 1 },
  { valor: 45.5, casas: 0, esperado: 46 },
  { valor: 33.33333, casas: 4, esperado: 33.3333 },
  { valor: 1234567.895, casas: 2, esperado: 1234567.9 },
  { valor: 1e-9, casas: 4, esperado: 0 },
  { valor: -0.004, casas: 2, esperado: 0 },
  { valor: NaN, casas: 2, esperado: NaN },
])('rounds $valor to $casas places', ({ valor, casas, esperado }) => {
  // toBe tells 0 from -0 and accepts NaN as equal to itself, so -0.004 must come out as a plain 0.
  expect(arredonda(valor, casas)).toBe(esperado);
});
