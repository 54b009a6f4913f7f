/*
 * Checks the current week and the list of days between two dates with fixed dates, so the results
 * do not depend on the day of the run.
 */
import { diasDoPeriodo } from '../pages/nova-agenda/dias-do-periodo';
import { PERIODOS } from './periodos';

// For Sunday 1 March the start is day 1 - 6 = -5, which Date turns into 23 February.
it.each([
  { caso: 'a Sunday ends its week', agora: new Date(2026, 2, 1, 23, 30), inicio: '2026-02-23', fim: '2026-03-01' },
  { caso: 'a Monday begins it', agora: new Date(2026, 2, 2, 0, 5), inicio: '2026-03-02', fim: '2026-03-08' },
])('$caso', ({ agora, inicio, fim }) => {
  expect(PERIODOS['Semana Atual'](agora)).toEqual({ inicio, fim });
});

it.each([
  { inicio: '2028-02-28', fim: '2028-03-01', dias: ['2028-02-28', '2028-02-29', '2028-03-01'] },
  { inicio: '2026-03-10', fim: '2026-03-10', dias: ['2026-03-10'] },
  { inicio: '2026-03-10', fim: '2026-03-09', dias: [] },
  { inicio: '2026-03-10', fim: '', dias: [] },
])('schedules each day from $inicio to $fim', ({ inicio, fim, dias }) => {
  expect(diasDoPeriodo(inicio, fim)).toEqual(dias);
});
