import { carimboDoDia } from '../util/dia';
import { reais } from '../util/reais';

/** A `codigo` is a text that is never broken into two lines. */
export type Formato = 'texto' | 'codigo' | 'reais' | 'numero' | 'porcento' | 'data';

/** A column of an exported list. */
export interface Coluna<L> {
  titulo: string;
  campo: keyof L & string;
  formato?: Formato;
  /** Decimals of money, 2 unless told otherwise. */
  casas?: number;
  /** Left out where every row is without a value, or with 0. */
  opcional?: boolean;
}

/** Entries without a value are left out. */
export type Dado = readonly [rotulo: string, valor: string | number | null | undefined];
/** A number is money. */
export type Total = readonly [rotulo: string, valor: string | number];

/** Rows that belong together, under the columns of their document. */
export interface Bloco<L> {
  titulo?: string;
  /** What holds for these rows alone: price table, term. */
  dados?: readonly Dado[];
  linhas: readonly L[];
  totais?: readonly Total[];
}

/** What a PDF and a spreadsheet hold alike. */
export interface Documento<L> {
  titulo: string;
  /** Name of the file, without its ending, when it is not the title. */
  arquivo?: string;
  /** Whom it is about. Each page but the first says so beside the title. */
  assunto?: string;
  /** What stands over the tables: client, period, seller. */
  dados?: readonly Dado[];
  colunas: readonly Coluna<L>[];
  /** One table each. */
  blocos: readonly Bloco<L>[];
  /** What stands under the last table. */
  totais?: readonly Total[];
}

const NUMERO = new Intl.NumberFormat('pt-BR', { maximumFractionDigits: 4 });
const PORCENTO = new Intl.NumberFormat('pt-BR', { maximumFractionDigits: 2 });

export function eNumerico(formato: Formato = 'texto'): boolean {
  return formato === 'reais' || formato === 'numero' || formato === 'porcento';
}

export function colunasDe<L>({ colunas, blocos }: Documento<L>): readonly Coluna<L>[] {
  const temValor = (campo: keyof L) => blocos.some(({ linhas }) => linhas.some((linha) => linha[campo]));
  return colunas.filter(({ campo, opcional }) => !opcional || temValor(campo));
}

export function comValor(dados: readonly Dado[] = []): readonly (readonly [rotulo: string, valor: string | number])[] {
  return dados.filter((dado): dado is [string, string | number] => dado[1] != null && dado[1] !== '');
}

/** A value as it is read; empty when there is none. */
export function textoDe(valor: unknown, formato: Formato = 'texto', casas?: number): string {
  if (valor === null || valor === undefined || valor === '') return '';
  if (formato === 'data') return dataDe(valor)?.split('-').reverse().join('/') ?? String(valor);
  const numero = Number(valor);
  if (!eNumerico(formato) || Number.isNaN(numero)) return String(valor);
  if (formato === 'reais') return reais(numero, casas);
  return formato === 'porcento' ? `${PORCENTO.format(numero)}%` : NUMERO.format(numero);
}

export function textoDaCelula<L>(linha: L, { campo, formato, casas }: Coluna<L>): string {
  return textoDe(linha[campo], formato, casas);
}

/** Under each page of a PDF. */
export function numeroDaPagina(pagina: number, paginas: number): string {
  return `Página ${pagina} de ${paginas}`;
}

/** yyyy-mm-dd of a text that begins with a day, in either order. */
export function dataDe(valor: unknown): string | undefined {
  const dia = carimboDoDia(String(valor));
  return dia > 0 ? String(dia).replace(/(\d{4})(\d{2})(\d{2})/, '$1-$2-$3') : undefined;
}
