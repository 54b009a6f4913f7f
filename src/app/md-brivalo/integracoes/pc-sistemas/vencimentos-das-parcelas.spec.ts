/*
 * Fixes today at 28 December 2026, 23h, and checks the due-date rules against days that can be
 * counted by hand from there.
 */
import { primeiroVencimento, venceCedoDemais, venceTardeDemais, vencimentoRepetido } from './vencimentos-das-parcelas';

it('lets an instalment fall due seven days from today, across the end of the year', () => {
  // Month 11 is December. The late hour must not matter: 28 + 7 is 35 December, which Date turns
  // into 4 January.
  const hoje = new Date(2026, 11, 28, 23);
  expect(venceCedoDemais('2027-01-04', hoje)).toBe(false);
  expect(venceCedoDemais('2027-01-03T10:00:00', hoje)).toBe(true);
});

it('lets it fall due no later than the account allows, if that says so', () => {
  const hoje = new Date(2026, 11, 28, 23);
  const tarde = (vencimento: string, prazoMaximo = 28) => venceTardeDemais(vencimento, hoje, prazoMaximo);
  // 28 December plus 28 days is 25 January, which is still allowed. A limit of 0 means none, so
  // even 2037 passes.
  expect([tarde('25/01/2027'), tarde('26/01/2027'), tarde('26/01/2037', 0)]).toEqual([false, true, false]);
});

it.each([
  { marcados: [], proposto: '2027-01-04' },
  { marcados: ['20/01/2027', '05/01/2027', null], proposto: '2027-01-27' },
  { marcados: ['20/01/2027'], prazoMaximo: 28, proposto: '2027-01-25' },
])('proposes a due date of its own beside $marcados', ({ marcados, prazoMaximo, proposto }) => {
  // The latest mark counts, not the last in the list: 20 + 7 is 27 January, unless a limit of 28
  // days stops it at the 25th.
  expect(primeiroVencimento(new Date(2026, 11, 28, 23), marcados, prazoMaximo)).toBe(proposto);
});

it.each([
  { vencimentos: ['05/01/2027', '12/01/2027', '05/01/2027'], repetida: 2 },
  { vencimentos: ['05/01/2027', null, null], repetida: undefined },
])('finds the due date that comes twice in $vencimentos', ({ vencimentos, repetida }) => {
  const parcelas = vencimentos.map((vencimentoParcela, i) => ({ vencimentoParcela, i }));
  expect(vencimentoRepetido(parcelas)?.i).toBe(repetida);
});
