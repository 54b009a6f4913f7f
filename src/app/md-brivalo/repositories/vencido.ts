import { fixo, sql, type Trecho, valor } from '../../public/providers/banco/trecho';

/** Bills that fell due before the day, yyyy-mm-dd. One without a date, which some ERPs write as 0000-00-00, never does. */
export function venceuAntesDe(dia: string, coluna = 'dataVencimento'): Trecho {
  return sql`${fixo(coluna)} > '0001' AND ${fixo(coluna)} < ${valor(dia)}`;
}
