/*
 * Turns a document into a spreadsheet file, either CSV or XLSX. Both kinds share one layout:
 * `tabela` settles the rows and passes the filled cells of the blocks and the totals to a
 * callback, which gives Brazilian text for CSV or a typed cell with its number format for XLSX.
 * Titles and head entries go into the rows without that callback. The library for each kind is
 * loaded when a file of that kind is made.
 */
import type { CellObject } from '@e965/xlsx';
import {
  colunasDe,
  comValor,
  type Dado,
  dataDe,
  type Documento,
  eNumerico,
  type Formato,
  type Total,
} from './documento';
import { arredonda } from '../util/arredonda';
import { nomeDeArquivo } from './nome-de-arquivo';

export const TIPO_XLSX = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';

/**
 * The quoted percent sign is plain text to Excel, so 5 shows as 5.00%; without the quotes it would
 * be multiplied by 100.
 */
const APARENCIA: Partial<Record<Formato, string>> = {
  porcento: '0.00"%"',
  data: 'dd/mm/yyyy',
};

/**
 * With `casas` 3 a price gets `"R$" #,##0.000`; totals pass no `casas` and get two places.
 */
function aparenciaDe(formato: Formato, casas = 2): string | undefined {
  return formato === 'reais' ? `"R$" #,##0.${'0'.repeat(casas)}` : APARENCIA[formato];
}

/** Excel and LibreOffice would run such a text as a formula. A negative number is none. */
const PARECE_FORMULA = /^[=+@\t\r]|^-(?![\d,.]+$)/;

/** The document as a spreadsheet. */
export async function geraPlanilha<L extends object>(
  documento: Documento<L>,
  tipo: 'xlsx' | 'csv' = 'csv',
): Promise<File> {
  return tipo === 'csv' ? geraCsv(documento) : geraXlsx(documento);
}

/** As Excel expects it in Brazil: semicolons, decimal commas, and the mark that tells its letters are UTF-8. */
async function geraCsv<L extends object>(documento: Documento<L>): Promise<File> {
  const { default: Papa } = await import('papaparse');
  const linhas = tabela(documento, (formato, valor, casas = 2) => {
    // 2026-12-24 becomes 24/12/2026; a value in which `dataDe` finds no day stays as it is.
    if (formato === 'data') return dataDe(valor)?.split('-').reverse().join('/') ?? valor;
    const exibido = formato === 'reais' ? arredonda(Number(valor), casas) : valor;
    return eNumerico(formato) ? String(exibido).replace('.', ',') : valor;
  });
  // Runs after the decimal commas are set, so the pattern must let "-1,50" through as a number,
  // while "-A1" is escaped.
  const texto = Papa.unparse(linhas, { delimiter: ';', escapeFormulae: PARECE_FORMULA });
  return new File(['\uFEFF', texto], nomeDeArquivo(documento.arquivo ?? documento.titulo, 'csv'), { type: 'text/csv' });
}

async function geraXlsx<L extends object>(documento: Documento<L>): Promise<File> {
  const { utils, write } = await import('@e965/xlsx');
  const linhas = tabela(documento, (formato, valor, casas): CellObject => {
    const dia = formato === 'data' && dataDe(valor);
    // Midnight in UTC goes with the `UTC` option of the sheet below; with one of them alone the
    // day could shift with the time zone.
    if (dia) return { t: 'd', v: new Date(`${dia}T00:00:00Z`), z: APARENCIA.data };
    const eNumero = eNumerico(formato) || typeof valor === 'number';
    return eNumero ? { t: 'n', v: Number(valor), z: aparenciaDe(formato, casas) } : { t: 's', v: String(valor) };
  });
  const folha = utils.aoa_to_sheet(linhas, { UTC: true });
  folha['!cols'] = colunasDe(documento).map(({ formato = 'texto' }) => ({ wch: formato === 'texto' ? 32 : 14 }));
  const livro = utils.book_new();
  utils.book_append_sheet(livro, folha, 'Planilha');
  const conteudo = write(livro, { type: 'array', compression: true }) as ArrayBuffer;
  return new File([conteudo], nomeDeArquivo(documento.arquivo ?? documento.titulo, 'xlsx'), { type: TIPO_XLSX });
}

/** As on paper, in rows of cells: the head, then each block with its column titles, then the totals. */
function tabela<L extends object>(
  documento: Documento<L>,
  celula: (formato: Formato, valor: NonNullable<unknown>, casas?: number) => unknown,
): unknown[][] {
  const { titulo, dados, blocos, totais } = documento;
  const colunas = colunasDe(documento);
  const cabeca = (nome: string | undefined, entradas?: readonly Dado[]) => [
    ...(nome ? [[nome]] : []),
    ...comValor(entradas).map((entrada) => [...entrada]),
  ];
  const pe = (somas: readonly Total[] = []) =>
    somas.map(([rotulo, valor]) => [rotulo, celula(typeof valor === 'number' ? 'reais' : 'texto', valor)]);
  const partes = [
    cabeca(titulo, dados),
    ...blocos.map((bloco) => [
      ...cabeca(bloco.titulo, bloco.dados),
      colunas.map((coluna) => coluna.titulo),
      ...bloco.linhas.map((linha) =>
        colunas.map(({ campo, formato = 'texto', casas }) => {
          const valor = linha[campo];
          // Zero is a value and is written; only null, undefined and an empty text leave the cell
          // blank.
          return valor == null || valor === '' ? null : celula(formato, valor, casas);
        }),
      ),
      ...pe(bloco.totais),
    ]),
    pe(totais),
  ];
  // Empty parts go first, so that one blank row stands between two parts and none at the top.
  return partes.filter(({ length }) => length).flatMap((parte, i) => (i ? [[], ...parte] : parte));
}
