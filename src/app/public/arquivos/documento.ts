import { carimboDoDia } from '../util/dia';
import { reais } from '../util/reais';

/** A `codigo` is a text that is never broken into two lines. */
export type Formato = 'texto' | 'codigo' | 'reais' | 'numero' | 'porcento' | 'data';

/** A column of an exported list. */
export interface Coluna<L> {
  titulo: string;
  campo: keyof L & string;
  formato?: Formato;
}

/** What a PDF and a spreadsheet hold alike. */
export interface Documento<L> {
  titulo: string;
  /** Name of the file, without its ending, when it is not the title. */
  arquivo?: string;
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
  const dia = carimboDoDia(String(valor));
  return dia > 0 ? String(dia).replace(/(\d{4})(\d{2})(\d{2})/, '$1-$2-$3') : undefined;
}
