import { fixo, sql, type Trecho, valor } from '../providers/banco/trecho';
import { carimboDoDia, dataDoBanco } from './dia';

/** First and last day, yyyy-mm-dd. */
export interface Periodo {
  inicio: string;
  fim: string;
}

/** Whole days, yyyy-mm-dd, from the start of the first to the end of the last, whether or not the column holds a time. */
export function periodo(coluna: string, inicio: string, fim: string): Trecho {
  // "z" sorts after whatever can follow the day, and after every day. In SQL Server a sign stands before the digits.
  return sql`${fixo(coluna)} BETWEEN ${valor(inicio)} AND ${valor(`${fim}z`)}`;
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

/** Up to today, from the day that lies so many days back. */
export function ultimosDias(agora: Date, dias: number): Periodo {
  const inicio = new Date(agora.getFullYear(), agora.getMonth(), agora.getDate() - dias);
  return { inicio: dataDoBanco(inicio), fim: dataDoBanco(agora) };
}
