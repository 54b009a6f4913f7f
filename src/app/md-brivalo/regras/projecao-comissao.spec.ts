/*
 * Checks that a month's commission is projected from finished days only: 11 days count as 10, and
 * without any the commission is unchanged.
 */
import { projetaComissao } from './projecao-comissao';

it.each([
  { diasTrabalhados: 11, diasUteis: 22, projecao: 2200 },
  { diasTrabalhados: 1, diasUteis: 22, projecao: 1000 },
  { diasTrabalhados: 0, diasUteis: 22, projecao: 1000 },
  { diasTrabalhados: 11, diasUteis: 0, projecao: 1000 },
])('projects $projecao after $diasTrabalhados of $diasUteis days', ({ projecao, ...dias }) =>
  expect(projetaComissao(1000, dias)).toBe(projecao),
);
