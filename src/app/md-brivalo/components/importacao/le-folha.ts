import { type CelulaLida, leTexto, separa } from '../../../public/arquivos/le-planilha';
import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import { numeroDe } from '../../../public/util/numero-de';

/** A row of a sheet, as far as it could be understood. */
export interface EntradaDaFolha {
  /** Undefined: the sheet has no column of barcodes. */
  ean?: string;
  /** Undefined: the sheet has no column of names. */
  name?: string;
  /** 0: the customer has left it out. */
  quantity: number;
}

/** What a row asks for. */
export interface LinhaDeBusca {
  search: string;
  quantidade: number;
  /** The name beside a barcode. */
  nome?: string;
}

export interface ListaLida {
  linhas: LinhaDeBusca[];
  /** How many rows the customer has given no quantity, while he has given others one. */
  naoPedidas: number;
  /** A sheet says nowhere which of its columns holds the quantities: 1 of each product is asked for. */
  semQuantidade: boolean;
  /** The titles of those that may hold them, one of which the seller can name. */
  colunas: readonly string[];
}

interface Colunas {
  ean: number;
  name: number;
  quantity: number;
  /** The rows before it are headings. */
  primeiraLinha: number;
  /** In the column of quantities "1.000" is a thousand. */
  milhares: boolean;
  /** Columns of whole numbers whose titles say nothing. */
  possiveis: readonly string[];
}

type Titulo = 'ean' | 'name' | 'quantity';

const PALAVRAS: Readonly<Record<Titulo, readonly string[]>> = {
  quantity: [
    ...['qtd', 'qtde', 'qnt', 'qntd', 'qt', 'qde', 'quant', 'quantidade', 'quantidades', 'unidades'],
    ...['pedir', 'pedido', 'comprar', 'cotar'],
  ],
  ean: ['ean', 'gtin', 'barra', 'barras'],
  name: ['nome', 'descricao', 'desc', 'produto', 'produtos', 'item', 'itens', 'medicamento', 'mercadoria'],
};
const AO_LADO = [
  'cod',
  'codigo',
  'de',
  'do',
  'da',
  'dos',
  'das',
  'completa',
  'comercial',
  'solicitada',
  'pedida',
  'compra',
  'necessaria',
  'desejada',
  'total',
  'para',
  'a',
  'un',
];
const DE_TITULO = new Set([...Object.values(PALAVRAS).flat(), ...AO_LADO]);
const LINHAS_COM_TITULO = 20;

/**
 * Every sheet in turn. A row is looked up by its barcode in a sheet that has them, else by its name. `quantidade` is the
 * title under which the seller has found the quantities.
 */
export function filterFromXls(dadosPlanilha: readonly CelulaLida[][][], quantidade = ''): ListaLida {
  const folhas = dadosPlanilha.map((folha) => processSheet(folha, quantidade)).filter(({ linhas }) => linhas.length);
  const entradas = folhas.flatMap(({ linhas }) => linhas);
  const pedidas = entradas.filter(({ quantity }) => quantity > 0);
  return {
    linhas: pedidas.map(({ ean, name = '', quantity }) =>
      ean === undefined ? { search: name, quantidade: quantity } : { search: ean, quantidade: quantity, nome: name },
    ),
    naoPedidas: entradas.length - pedidas.length,
    semQuantidade: folhas.some((folha) => folha.semQuantidade),
    colunas: [...new Set(folhas.flatMap(({ colunas }) => colunas))],
  };
}

interface FolhaLida extends Pick<ListaLida, 'semQuantidade' | 'colunas'> {
  linhas: EntradaDaFolha[];
}

const SEM_PRODUTOS: FolhaLida = { linhas: [], semQuantidade: false, colunas: [] };

function processSheet(sheetData: readonly CelulaLida[][], quantidade: string): FolhaLida {
  const linhas = sheetData.filter((linha) => linha.some((celula) => texto(celula)));
  if (!linhas.length) return SEM_PRODUTOS;
  const { ean, name, quantity, primeiraLinha, milhares, possiveis } = analisaColunas(linhas, quantidade);
  if (ean < 0 && name < 0) {
    console.warn('No EAN or Name column found. Cannot process the sheet.');
    return SEM_PRODUTOS;
  }
  // A list for filling in names the column in which the customer writes what he wants.
  const preenchida = quantity >= 0 && primeiraLinha > 0;
  const entradas = linhas.slice(primeiraLinha).map((linha) => ({
    ean: ean < 0 ? undefined : texto(linha[ean]),
    name: name < 0 ? undefined : texto(linha[name]),
    quantity: quantidadeDe(linha[quantity], milhares) ?? (preenchida && vazia(linha[quantity]) ? 0 : 1),
  }));
  return { linhas: entradas, semQuantidade: quantity < 0, colunas: possiveis };
}

/** "7891000315507 12", "7891000315507 - 12 un" or "7891000315507 x12". */
const CODIGO_E_QUANTIDADE = /^(\d{8,14})(?:\s*[-x*:,=]\s*|\s+)(\d+(?:\s*\p{L}+\.?)?)$/iu;

/** A pasted text: a product in each line, with or without a quantity behind its barcode, or cells of a spreadsheet. */
export async function linhasColadas(colado: string): Promise<CelulaLida[][]> {
  if ([';', '\t', '|'].some((sinal) => separa(colado, sinal))) return leTexto(colado);
  const linhas = colado.split(/\r?\n/).map((linha) => linha.trim());
  return linhas.filter((linha) => linha).map((linha) => CODIGO_E_QUANTIDADE.exec(linha)?.slice(1) ?? [linha]);
}

/** A barcode has 8, 12, 13 or 14 digits, the last of which checks the others. */
function isLikelyEAN(codigo: string): boolean {
  if (!/^(\d{8}|\d{12,14})$/.test(codigo)) return false;
  const soma = [...codigo].reverse().reduce((total, digito, i) => total + Number(digito) * (i % 2 ? 3 : 1), 0);
  return soma % 10 === 0;
}

/** "7,89E+12": the spreadsheet has thrown the last digits of the barcode away. */
export function codigoArredondado(codigo: string): boolean {
  return /^\d([.,]\d+)?E\+?\d+$/i.test(codigo);
}

/** The title says what a column holds, where there is one; what stands in the column must agree with it. */
function analisaColunas(linhas: readonly CelulaLida[][], quantidade: string): Colunas {
  const comTitulos = linhas
    .slice(0, LINHAS_COM_TITULO)
    .findIndex((linha) => linha.some(tituloDe) && !linha.some((celula) => isLikelyEAN(texto(celula))));
  const titulos = (linhas[comTitulos] ?? []).map(tituloDe);
  const dados = linhas.slice(comTitulos + 1);
  const largura = Math.max(0, ...dados.map((linha) => linha.length));
  const colunas = Array.from({ length: largura }, (_, i) => {
    const celulas = dados.map((linha) => texto(linha[i])).filter((celula) => celula);
    const parte = (teste: (celula: string) => boolean) => celulas.filter(teste).length / (celulas.length || 1);
    const milhares = celulas.some(separaMilhares);
    return {
      i,
      titulo: titulos[i],
      nome: texto(linhas[comTitulos]?.[i]),
      milhares,
      codigos: parte(isLikelyEAN),
      numeros: parte((celula) => /^\d{7,14}$/.test(celula)),
      arredondados: parte(codigoArredondado),
      nomes: parte((celula) => /\p{L}{3}/u.test(celula)),
      quantidades: parte((celula) => quantidadeDe(celula, milhares) !== undefined),
      alheias: parte((celula) => quantidadeDe(celula, milhares) === undefined && !vazia(celula)),
      letras: celulas.join('').length,
    };
  });

  const comCodigos =
    colunas.find(({ titulo, numeros }) => titulo === 'ean' && numeros > 0) ??
    colunas.filter(({ codigos }) => codigos >= 0.5).sort((a, b) => b.codigos - a.codigos)[0];
  const comNomes = colunas
    .filter((coluna) => coluna !== comCodigos && coluna.nomes >= 0.5)
    .sort((a, b) => b.letras - a.letras);
  // A name and a barcode can stand in the same column, each of which finds its product.
  const misturada = comCodigos ? undefined : colunas.find(({ codigos, nomes }) => codigos + nomes >= 0.5);
  const name = comNomes.find(({ titulo }) => titulo === 'name') ?? comNomes[0] ?? misturada;
  // Rounded barcodes find nothing; they are read only where the rows have no names either.
  const ean = comCodigos ?? (name ? undefined : colunas.find(({ arredondados }) => arredondados >= 0.5));
  const possiveis = colunas.filter(({ codigos }) => codigos < 0.5);
  // Without titles the quantity stands behind the product; what comes before is some code.
  const fim = Math.max(ean?.i ?? -1, name?.i ?? -1);
  const entendida =
    comTitulos < 0
      ? possiveis.find(({ i, quantidades }) => i > fim && quantidades >= 0.5)
      : possiveis.filter(({ titulo }) => titulo === 'quantity').sort((a, b) => a.alheias - b.alheias)[0];
  const semTitulo = entendida?.quantidades
    ? []
    : possiveis.filter((coluna) => coluna !== name && coluna.nome && coluna.quantidades >= 0.5);
  const quantity = semTitulo.find(({ nome }) => nome === quantidade) ?? entendida;
  return {
    ean: ean?.i ?? -1,
    name: name?.i ?? -1,
    quantity: quantity?.quantidades ? quantity.i : -1,
    primeiraLinha: comTitulos + 1,
    milhares: quantity?.milhares ?? false,
    possiveis: semTitulo.map(({ nome }) => nome),
  };
}

/** A title has no other words: "BARRA DE CEREAL" is a product. */
function tituloDe(celula: CelulaLida): Titulo | undefined {
  const palavras = semCaixaNemAcento(texto(celula)).match(/[a-z]+/g) ?? [];
  if (!palavras.every((palavra) => DE_TITULO.has(palavra))) return undefined;
  return (Object.keys(PALAVRAS) as Titulo[]).find((titulo) => palavras.some((p) => PALAVRAS[titulo].includes(p)));
}

/**
 * Some programs write 12 as "12.000". Beside a "50" or a "1.200" the point separates thousands, since there are no parts
 * of a unit.
 */
function separaMilhares(celula: string): boolean {
  const digitada = semUnidade(celula);
  return /^[1-9]\d*$/.test(digitada) || (/^\d{1,3}\.\d{3}$/.test(digitada) && !digitada.endsWith('.000'));
}

function semUnidade(celula: string): string {
  return celula.replace(/\s*un(id(ades?)?|d)?\.?$/i, '');
}

/** "12", "12,00", "1.200" or "12 un". A box is no unit. */
function quantidadeDe(celula: CelulaLida | undefined, milhares: boolean): number | undefined {
  const numero = numeroDe(semUnidade(texto(celula)), milhares && typeof celula === 'string');
  return numero !== undefined && Number.isInteger(numero) && numero > 0 ? numero : undefined;
}

/** Nothing, or a 0. */
function vazia(celula: CelulaLida | undefined): boolean {
  return !texto(celula) || numeroDe(texto(celula)) === 0;
}

/** Without the signs that keep a barcode a text: '789… and ="789…". */
function texto(celula: CelulaLida | undefined): string {
  return String(celula ?? '')
    .trim()
    .replace(/^="(.*)"$/, '$1')
    .replace(/^'/, '');
}
