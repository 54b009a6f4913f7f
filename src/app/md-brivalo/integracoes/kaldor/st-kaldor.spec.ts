/*
 * Checks which base calculaStKaldor picks for a price of 100. The ST is 18 % of the base less 12:
 * a base of 150 gives 15, 180 gives 20.40, 140 gives 13.20 and 200 gives 24.
 */
import { calculaStKaldor } from './st-kaldor';

const TAXA = { mva: 40, aliquotaNormal: 18, aliquotaRetencao: 12 };

it.each([
  { caso: 'average price of the state', precos: {}, st: 15 },
  { caso: 'reduced maximum price', precos: { pmpf: null }, st: 20.4 },
  { caso: 'margin', precos: { pmpf: 0, valorMaxConsumidor: 0 }, st: 13.2 },
  { caso: 'margin where the state reduces no maximum price', precos: { pmpf: 0, redutorPmc: undefined }, st: 13.2 },
  { caso: 'full maximum price where it takes nothing off', precos: { pmpf: 0, redutorPmc: 0 }, st: 24 },
])('Kaldor ST on the $caso', ({ precos, st }) => {
  const tributacao = { taxa: TAXA, pmpf: 150, valorMaxConsumidor: 200, redutorPmc: 10, ...precos };
  expect(calculaStKaldor(100, tributacao, 2)).toBe(st);
});
