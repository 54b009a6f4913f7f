/*
 * Covers both readings of a single point: decimals by default, thousands when asked for.
 */
import { numeroDe } from './numero-de';

it.each([
  ['1.234,50', 1234.5],
  ['1234.5', 1234.5],
  ['12,50', 12.5],
  ['1.234', 1.234],
  ['1.234.567', 1234567],
  ['R$ 9,90', 9.9],
  ['-5', -5],
  [',5', 0.5],
  ['0', 0],
  ['', undefined],
  [null, undefined],
  ['abc', undefined],
  ['1,2,3', undefined],
  ['12.34,5', undefined],
])('reads %j as %s', (texto, numero) => {
  expect(numeroDe(texto)).toBe(numero);
});

// "0.500" stays a half, since a group of thousands can't begin with 0.
it.each([
  ['1.500', 1500],
  ['-1.500', -1500],
  ['0.500', 0.5],
  ['1.500,25', 1500.25],
  ['12.5', 12.5],
])('reads the amount %j as %s', (texto, numero) => {
  expect(numeroDe(texto, true)).toBe(numero);
});
