/*
 * Checks that the bar reads the number after the first slash: "85,5%" stops at the comma and gives
 * 85, while text without a number gives 0.
 */
import { indicadorDe } from './indicador';

it.each([
  { descricao: '12.500,00 / 85%', perc: 85 },
  { descricao: '1.200 / 130%', perc: 130 },
  { descricao: '3 / 40% / 2', perc: 40 },
  { descricao: '3 / 85,5%', perc: 85 },
  { descricao: '3 / 12.75%', perc: 12.75 },
  { descricao: '3 / n.d.', perc: 0 },
  { descricao: '12.500,00', perc: 0 },
  { descricao: null, perc: 0 },
])('the bar of "$descricao" is filled to $perc', ({ descricao, perc }) =>
  expect(indicadorDe({ status: 'VENDAS', descricao })).toEqual({ titulo: 'VENDAS', valor: descricao ?? '', perc }),
);
