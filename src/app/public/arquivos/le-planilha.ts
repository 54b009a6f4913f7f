import type { CellObject, utils, WorkSheet } from '@e965/xlsx';
import { dataDoBanco } from '../util/dia';
import { FalhaArquivo } from './falha-arquivo';

/** A text is as it was typed: "1.234,56" and the leading zeros of a bar code stay. `numeroDe` reads it as a number. */
export type CelulaLida = string | number | boolean;

export interface PlanilhaLida {
  nomePlanilha: string;
  /** Those that the customer sees, as he sees them: what he has hidden is no part of his list. */
  nomeFolhas: string[];
  /** Of each sheet its rows, without those that are empty. */
  dadosPlanilha: CelulaLida[][][];
}

/**
 * An Excel or CSV file, recognised by its content: many a file is named .xls and holds text or a web page. Fails with
 * `FalhaArquivo`.
 */
export async function lePlanilha(arquivo: File): Promise<PlanilhaLida> {
  const conteudo = new Uint8Array(await arquivo.arrayBuffer());
  const texto = textoDe(conteudo);
  if (texto !== undefined && !/^\s*</.test(texto)) {
    return { nomePlanilha: arquivo.name, nomeFolhas: ['Planilha'], dadosPlanilha: [await leTexto(texto)] };
  }
  const { read, utils } = await import('@e965/xlsx');
  try {
    // Whether a row is hidden counts among its styles. Some programs state the range of a sheet wrongly: `nodim` looks for
    // itself.
    const livro =
      texto === undefined
        ? read(conteudo, { dense: true, cellStyles: true, cellDates: true, nodim: true })
        : read(texto, { type: 'string', raw: true });
    const nomeFolhas = livro.SheetNames.filter((_, i) => !livro.Workbook?.Sheets?.[i]?.Hidden);
    const forma = { header: 1, raw: true, defval: '', blankrows: false, skipHidden: true } as const;
    return {
      nomePlanilha: arquivo.name,
      nomeFolhas,
      dadosPlanilha: nomeFolhas.map((nome) =>
        semVazias(
          utils
            .sheet_to_json<(CelulaLida | Date)[]>(comNomesRepetidos(soEscritas(livro.Sheets[nome], utils)), forma)
            .map(semDatas),
        ),
      ),
    };
  } catch (erro) {
    console.warn(arquivo.name, erro);
    throw new FalhaArquivo(/password/i.test(String(erro)) ? 'planilhaComSenha' : 'planilhaIlegivel');
  }
}

/** Rows of a CSV text or of cells pasted from a spreadsheet; a plain list gives one cell a row. */
export async function leTexto(texto: string): Promise<CelulaLida[][]> {
  const { default: Papa } = await import('papaparse');
  // Commas also stand in names and numbers, so they separate only where nothing else does.
  const delimiter = [';', '\t', '|', ','].find((sinal) => separa(texto, sinal)) ?? ';';
  const linhas = delimiter === ',' ? texto.replace(VIRGULA_DA_DOSE, '.') : texto;
  return semVazias(Papa.parse<string[]>(linhas, { delimiter }).data);
}

/** That of "Carvedilol 12,5mg", which separates no cells. */
const VIRGULA_DA_DOSE = /(?<=\s\d+),(?=\d+\s?(?:mc?g|g|ml|l|ui|%))/gi;
/** "6,34" between blanks: of lines that came from a PDF, the comma separates nothing else. */
const DECIMAIS = /(?<=\s)(?:\d{1,3}\.)*\d{1,6},\d{1,4}(?=[\s%]|$)/g;

/** Whether the sign stands between cells, not just somewhere in a sentence. */
export function separa(texto: string, sinal: string): boolean {
  const linhas = (sinal === ',' ? texto.replace(DECIMAIS, '') : texto).split(/\r?\n/).filter((linha) => linha.trim());
  return linhas.filter((linha) => linha.includes(sinal)).length > linhas.length / 2;
}

/** Undefined for a file that is no text. Excel saves CSV in the letters of Windows, other programs in UTF-8. */
function textoDe(conteudo: Uint8Array): string | undefined {
  const marca = conteudo[0] * 256 + conteudo[1];
  if (marca === 0xfffe || marca === 0xfeff)
    return new TextDecoder(marca === 0xfffe ? 'utf-16le' : 'utf-16be').decode(conteudo);
  if (conteudo.subarray(0, 1024).includes(0)) return undefined;
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(conteudo);
  } catch {
    return new TextDecoder('windows-1252').decode(conteudo);
  }
}

/** A format may reach the last of Excel's 16384 columns. */
function soEscritas(folha: WorkSheet, { decode_range, encode_range }: typeof utils): WorkSheet {
  const linhas = folha['!data'];
  if (!linhas || !folha['!ref']) return folha;
  const { s, e } = decode_range(folha['!ref']);
  // Goes over the cells that there are.
  const ultima = (linha: readonly CellObject[] = []) =>
    linha.reduce((coluna, celula, i) => (textoDaCelula(celula).trim() ? i : coluna), s.c);
  const c = linhas.reduce((coluna, linha) => Math.max(coluna, ultima(linha)), s.c);
  return { ...folha, '!ref': encode_range(s, { r: e.r, c }) };
}

/** "12" or "12 cx". */
const INTEIRO = /^\s*\d+(\s*\p{L}+\.?)?\s*$/u;

/**
 * A name or a code that stands in a cell over several rows belongs to each that has a whole number of its own, such as
 * what each shop of the customer orders. A number counts once, and a price orders nothing.
 */
function comNomesRepetidos(folha: WorkSheet): WorkSheet {
  const linhas = folha['!data'] ?? [];
  const nomes = (folha['!merges'] ?? []).filter(({ s, e }) => e.r > s.r && ehNome(linhas[s.r]?.[s.c]));
  const comNumero = linhas.map((linha) =>
    linha?.some((celula) => INTEIRO.test(textoDaCelula(celula)) && !ehNome(celula)),
  );
  for (const { s, e } of nomes) {
    for (let r = s.r + 1; r <= e.r; r++) if (comNumero[r]) linhas[r][s.c] = linhas[s.r][s.c];
  }
  return folha;
}

function ehNome(celula: CellObject | undefined): boolean {
  return /\p{L}{3}|\d{7}/u.test(textoDaCelula(celula));
}

function textoDaCelula(celula: CellObject | undefined): string {
  return String(celula?.v ?? '');
}

/** A day as a text: as a number it could be a quantity. A hidden column leaves a gap in the row, which closes. */
function semDatas(linha: readonly (CelulaLida | Date)[]): CelulaLida[] {
  return Object.values(linha).map((celula) => (celula instanceof Date ? dataDoBanco(celula) : celula));
}

function semVazias(linhas: CelulaLida[][]): CelulaLida[][] {
  return linhas
    .map((linha) => linha.map((celula) => (typeof celula === 'string' ? celula.trim() : celula)))
    .filter((linha) => linha.some((celula) => celula !== ''));
}
