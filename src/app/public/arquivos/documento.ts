import { dataBrasileira } from '../util/date.util';
import { reais } from '../util/reais';

export type Formato = 'texto' | 'reais' | 'numero' | 'porcento' | 'data';

/** A column of an exported list. */
export interface Coluna<L> {
  titulo: string;
  campo: keyof L & string;
  formato?: Formato;
}

/** What a PDF and a spreadsheet hold alike. */
export interface Documento<L> {
  /** Also the name of the file. */
  titulo: string;
  /** What stands over the table: client, period, seller. Entries without a value are left out. */
  dados?: readonly (readonly [rotulo: string, valor: string | number | null | undefined])[];
  colunas: readonly Coluna<L>[];
  linhas: readonly L[];
  /** What stands under the table. A number is money. */
  totais?: readonly (readonly [rotulo: string, valor: string | number])[];
}

const NUMERO = new Intl.NumberFormat('pt-BR', { maximumFractionDigits: 4 });

export function eNumerico(formato: Formato = 'texto'): boolean {
  return formato === 'reais' || formato === 'numero' || formato === 'porcento';
}

/** A value as it is read; empty when there is none. */
export function textoDe(valor: unknown, formato: Formato = 'texto'): string {
  if (valor === null || valor === undefined || valor === '') return '';
  if (formato === 'data') return dataDe(valor)?.split('-').reverse().join('/') ?? String(valor);
  const numero = Number(valor);
  if (!eNumerico(formato) || Number.isNaN(numero)) return String(valor);
  if (formato === 'reais') return reais(numero);
  return NUMERO.format(numero) + (formato === 'porcento' ? '%' : '');
}

/** yyyy-mm-dd of a text that begins with a day, in either order. */
export function dataDe(valor: unknown): string | undefined {
  const texto = valor instanceof Date ? dataBrasileira(valor) : String(valor);
  const [, dia, mes, ano] = /^(\d{2})\/(\d{2})\/(\d{4})/.exec(texto) ?? [];
  return ano ? `${ano}-${mes}-${dia}` : /^\d{4}-\d{2}-\d{2}/.exec(texto)?.[0];
}
