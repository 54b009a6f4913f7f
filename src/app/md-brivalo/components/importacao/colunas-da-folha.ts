import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import { numeroDe } from '../../../public/util/numero-de';

export interface Colunas {
  ean: number;
  name: number;
  quantity: number;
  /** Its title. */
  coluna: string;
  /** The rows before it are headings. */
  primeiraLinha: number;
  /** In the column of quantities "1.000" is a thousand. */
  milhares: boolean;
  /** The titles of those that may hold the quantities. */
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

/** The lists that stand side by side on a sheet, from left to right; as a rule there is one. */
export function listasDaFolha(linhas: readonly CelulaLida[][]): CelulaLida[][][] {
  const porTitulos = comecosPorTitulos(linhas);
  const comecos = porTitulos.length > 1 ? porTitulos : comecosPorVazias(linhas);
  return comecos.map((comeco, i) => linhas.map((linha) => linha.slice(comeco, comecos[i + 1])));
}

/** All titles come again, in the same order. */
function comecosPorTitulos(linhas: readonly CelulaLida[][]): number[] {
  const titulos = (linhas[linhaDosTitulos(linhas)] ?? []).flatMap((celula, i) => {
    const titulo = tituloDe(celula);
    return titulo ? [{ i, titulo, nome: semCaixaNemAcento(texto(celula)) }] : [];
  });
  const nomes = titulos.map(({ nome }) => nome);
  const deUma = nomes.findIndex(
    (nome, n) =>
      n > 0 && nome === nomes[0] && nomes.length % n === 0 && nomes.every((outro, i) => outro === nomes[i % n]),
  );
  if (deUma < 0 || !titulos.slice(0, deUma).some(({ titulo }) => titulo !== 'quantity')) return [0];
  return titulos.filter((_, i) => i % deUma === 0).map(({ i }) => i - titulos[0].i);
}

/** Behind an empty column stands the same kind of list once more. */
function comecosPorVazias(linhas: readonly CelulaLida[][]): number[] {
  const largura = Math.max(0, ...linhas.map((linha) => linha.length));
  const cheias = Array.from({ length: largura }, (_, i) => linhas.some((linha) => (linha[i] ?? '') !== ''));
  const forma = (comeco: number) => {
    const vazia = cheias.indexOf(false, comeco);
    const lista = linhas.map((linha) => linha.slice(comeco, vazia < 0 ? largura : vazia)).filter(temTexto);
    const { ean, name, quantity, primeiraLinha } = analisaColunas(lista);
    const completa = (ean >= 0 || name >= 0) && (quantity >= 0 || primeiraLinha === 0);
    return completa && [ean >= 0, name >= 0, quantity >= 0, primeiraLinha > 0].join();
  };
  const [primeiro, ...outros] = cheias.flatMap((cheia, i) => (cheia && !cheias[i - 1] ? [i] : []));
  if (!outros.length) return [0];
  const primeira = forma(primeiro);
  return [0, ...outros.filter((comeco) => primeira && forma(comeco) === primeira)];
}

export function temTexto(linha: readonly CelulaLida[]): boolean {
  return linha.some((celula) => texto(celula));
}

function linhaDosTitulos(linhas: readonly CelulaLida[][]): number {
  return linhas
    .slice(0, LINHAS_COM_TITULO)
    .findIndex((linha) => linha.some(tituloDe) && !linha.some((celula) => isLikelyEAN(texto(celula))));
}

/**
 * The title says what a column holds, where there is one; what stands in the column must agree with it. `quantidade` is
 * the title that the seller has named.
 */
export function analisaColunas(linhas: readonly CelulaLida[][], quantidade = ''): Colunas {
  const comTitulos = linhaDosTitulos(linhas);
  const titulos = (linhas[comTitulos] ?? []).map(tituloDe);
  const nomes = (linhas[comTitulos] ?? []).map(texto);
  // Two shops of the customer may each have a column of the same title.
  const nomeDe = (i: number) => {
    const vez = nomes.slice(0, i).filter((nome) => nome && nome === nomes[i]).length;
    return vez ? `${nomes[i]} (${vez + 1}ª)` : (nomes[i] ?? '');
  };
  const dados = linhas.slice(comTitulos + 1);
  const largura = Math.max(0, ...dados.map((linha) => linha.length));
  const colunas = Array.from({ length: largura }, (_, i) => {
    const celulas = dados.map((linha) => texto(linha[i])).filter((celula) => celula);
    const parte = (teste: (celula: string) => boolean) => celulas.filter(teste).length / (celulas.length || 1);
    const milhares = celulas.some(separaMilhares);
    const ehQuantidade = (celula: string) => EMBALADA.test(celula) || quantidadeDe(celula, milhares) !== undefined;
    return {
      i,
      titulo: titulos[i],
      nome: nomeDe(i),
      milhares,
      codigos: parte(isLikelyEAN),
      numeros: parte((celula) => /^\d{7,14}$/.test(celula)),
      arredondados: parte(codigoArredondado),
      nomes: parte((celula) => /\p{L}{3}/u.test(celula)),
      quantidades: parte(ehQuantidade),
      alheias: parte((celula) => !ehQuantidade(celula) && !vazia(celula)),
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
  const inteiras = possiveis.filter((coluna) => coluna !== name && coluna.nome && coluna.quantidades >= 0.5);
  const oferecidas = entendida?.quantidades ? inteiras.filter(({ titulo }) => titulo === 'quantity') : inteiras;
  const quantity = oferecidas.find(({ nome }) => nome === quantidade) ?? entendida;
  return {
    ean: ean?.i ?? -1,
    name: name?.i ?? -1,
    quantity: quantity?.quantidades ? quantity.i : -1,
    coluna: quantity?.quantidades ? quantity.nome : '',
    primeiraLinha: comTitulos + 1,
    milhares: quantity?.milhares ?? false,
    possiveis: oferecidas.map(({ nome }) => nome),
  };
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

/** "12 cx": of a medicine it may mean 12 packs, or 12 boxes of many packs. */
const EMBALADA = /^\d+\s*(cxs?|caixas?|pcts?|pacotes?|fds?|fardos?|dz|d[uú]zias?|emb|embalagens|displays?)\.?$/i;

/** "12", "12,00", "1.200" or "12 un". A box is no unit. */
export function quantidadeDe(celula: CelulaLida | undefined, milhares: boolean): number | undefined {
  const numero = numeroDe(semUnidade(texto(celula)), milhares && typeof celula === 'string');
  return numero !== undefined && Number.isInteger(numero) && numero > 0 ? numero : undefined;
}

/** Nothing, or a 0, which a CSV file of Excel may have as a dash. */
export function vazia(celula: CelulaLida | undefined): boolean {
  return /^(R\$)?[\s-]*$/.test(texto(celula)) || numeroDe(texto(celula)) === 0;
}

/** Without the signs that keep a barcode a text: '789… and ="789…". */
export function texto(celula: CelulaLida | undefined): string {
  return String(celula ?? '')
    .trim()
    .replace(/^="(.*)"$/, '$1')
    .replace(/^'/, '');
}
