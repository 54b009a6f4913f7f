import type { Trecho } from '../providers/banco/trecho';
import { carimboDoDia, dataDoBanco } from './dia';

/** First and last day, yyyy-mm-dd. */
export interface Periodo {
  inicio: string;
  fim: string;
}

/** Whole days, yyyy-mm-dd, from the start of the first to the end of the last, whether or not the column holds a time. */
export function periodo(coluna: string, inicio: string, fim: string): Trecho {
  // "z" sorts after whatever can follow the day, and after every day. In SQL Server a sign stands before the digits.
  return { sql: `${coluna} BETWEEN ? AND ?`, valores: [inicio, `${fim}z`] };
}

/** The same for a date that is already read. Without a period every date is in it. */
export function noPeriodo(data: string | null | undefined, dias: Periodo | undefined): boolean {
  const dia = carimboDoDia(data);
  return !dias || (dia >= carimboDoDia(dias.inicio) && dia <= carimboDoDia(dias.fim));
}

export function esteMes(agora: Date): Periodo {
  const [ano, mes] = [agora.getFullYear(), agora.getMonth()];
  return { inicio: dataDoBanco(new Date(ano, mes, 1)), fim: dataDoBanco(new Date(ano, mes + 1, 0)) };
}
