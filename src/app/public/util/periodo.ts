import type { Trecho } from '../providers/banco/trecho';

/** Whole days, yyyy-mm-dd, from the start of the first to the end of the last, whether or not the column holds a time. */
export function periodo(coluna: string, inicio: string, fim: string): Trecho {
  // "~" sorts after whatever can follow the day.
  return { sql: `${coluna} BETWEEN ? AND ?`, valores: [inicio, `${fim}~`] };
}
