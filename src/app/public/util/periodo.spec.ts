/*
 * Checks that March 2026 holds its first and last day whole, in either date format, and that
 * without a period even a missing date counts as inside.
 */
import { esteMes, noPeriodo } from './periodo';

it.each([
  { caso: 'the first day', data: '2026-03-01', dentro: true },
  { caso: 'a time on the last day', data: '2026-03-31 23:59:59', dentro: true },
  { caso: 'a Brazilian date', data: '31/03/2026', dentro: true },
  { caso: 'the day after', data: '2026-04-01', dentro: false },
  { caso: 'no date', data: null, dentro: false },
])('a period holds whole days: $caso', ({ data, dentro }) => {
  expect(noPeriodo(data, esteMes(new Date(2026, 2, 10)))).toBe(dentro);
  expect(noPeriodo(data, undefined)).toBe(true);
});
