import { type CelulaLida, leTexto, separa } from '../../../public/arquivos/le-planilha';
import { analisaColunas, listasDaFolha, quantidadeDe, temTexto, texto, vazia } from './colunas-da-folha';

/** A row of a sheet, as far as it could be understood. */
export interface EntradaDaFolha {
  /** Undefined: the sheet has no column of barcodes. */
  ean?: string;
  /** Undefined: the sheet has no column of names. */
  name?: string;
  /** 0: the customer has left it out. */
  quantity: number;
  quantidadeEscrita?: string;
}

/** What a row asks for. */
export interface LinhaDeBusca {
  search: string;
  quantidade: number;
  /** The name beside a barcode. */
  nome?: string;
  /** What the customer wrote, such as "12 cx", where it is no number of units: 1 is asked for. */
  quantidadeEscrita?: string;
}

export interface ListaLida {
  linhas: LinhaDeBusca[];
  /** How many rows the customer has given no quantity, while he has given others one. */
  naoPedidas: number;
  /** A sheet says nowhere which of its columns holds the quantities: 1 of each product is asked for. */
  semQuantidade: boolean;
  /** The titles of those that may hold them, one of which the seller can name; none where there is nothing to choose. */
  colunas: readonly string[];
  /** The title of the one that was read. */
  coluna: string;
}

/**
 * Every list of every sheet in turn. A row is looked up by its barcode in a list that has them, else by its name. `quantidade` is the
 * title under which the seller has found the quantities.
 */
export function filterFromXls(dadosPlanilha: readonly CelulaLida[][][], quantidade = ''): ListaLida {
  const folhas = dadosPlanilha
    .flatMap(listasDaFolha)
    .map((lista) => processSheet(lista, quantidade))
    .filter(({ linhas }) => linhas.length);
  const entradas = folhas.flatMap(({ linhas }) => linhas);
  const pedidas = entradas.filter(({ quantity }) => quantity > 0);
  const colunas = [...new Set(folhas.flatMap((folha) => folha.colunas))];
  const coluna = folhas.find((folha) => folha.coluna)?.coluna ?? '';
  return {
    linhas: pedidas.map(({ ean, name = '', quantity, quantidadeEscrita }) => ({
      ...(ean === undefined ? { search: name } : { search: ean, nome: name }),
      quantidade: quantity,
      ...(quantidadeEscrita && { quantidadeEscrita }),
    })),
    naoPedidas: entradas.length - pedidas.length,
    semQuantidade: folhas.some((folha) => folha.semQuantidade),
    colunas: colunas.some((outra) => outra !== coluna) ? colunas : [],
    coluna,
  };
}

interface FolhaLida extends Pick<ListaLida, 'semQuantidade' | 'colunas' | 'coluna'> {
  linhas: EntradaDaFolha[];
}

const SEM_PRODUTOS: FolhaLida = { linhas: [], semQuantidade: false, colunas: [], coluna: '' };

function processSheet(sheetData: readonly CelulaLida[][], quantidade: string): FolhaLida {
  const linhas = sheetData.filter(temTexto);
  if (!linhas.length) return SEM_PRODUTOS;
  const { ean, name, quantity, coluna, primeiraLinha, milhares, possiveis } = analisaColunas(linhas, quantidade);
  if (ean < 0 && name < 0) {
    console.warn('No EAN or Name column found. Cannot process the sheet.');
    return SEM_PRODUTOS;
  }
  // A list for filling in names the column in which the customer writes what he wants. Elsewhere only a 0 says no.
  const preenchida = quantity >= 0 && primeiraLinha > 0;
  const entradas = linhas.slice(primeiraLinha).map((linha) => {
    const pedida = quantidadeDe(linha[quantity], milhares);
    const semPedido = vazia(linha[quantity]);
    return {
      ean: ean < 0 ? undefined : texto(linha[ean]),
      name: name < 0 ? undefined : texto(linha[name]),
      quantity: pedida ?? (semPedido && (preenchida || texto(linha[quantity])) ? 0 : 1),
      quantidadeEscrita: pedida === undefined && !semPedido ? texto(linha[quantity]) : undefined,
    };
  });
  return { linhas: entradas, semQuantidade: quantity < 0, colunas: possiveis, coluna };
}

/** "7891000315507 12", "7891000315507 - 12 un" or "7891000315507 x12". */
const CODIGO_E_QUANTIDADE = /^(\d{8,14})(?:\s*[-x*:,=]\s*|\s+)(\d+(?:\s*\p{L}+\.?)?)$/iu;

/** A pasted text: a product in each line, with or without a quantity behind its barcode, or cells of a spreadsheet. */
export async function linhasColadas(colado: string): Promise<CelulaLida[][]> {
  if ([';', '\t', '|'].some((sinal) => separa(colado, sinal))) return leTexto(colado);
  const linhas = colado.split(/\r?\n/).map((linha) => linha.trim());
  return linhas.filter((linha) => linha).map((linha) => CODIGO_E_QUANTIDADE.exec(linha)?.slice(1) ?? [linha]);
}
