import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import { soma } from '../../../public/util/soma';
import type { ConheceProdutos } from './catalogo';
import { isLikelyEAN } from './coluna';
import { semEnfeites } from './enfeites-da-linha';
import { apara, type FimDaLinha, type Leitura, leFim, ROTULO } from './fim-da-linha';
import { comPedidaNaFrente, semCodigoProprio } from './numeros-na-frente';
import { ehEmbalagem, ehUnidade, leNumero, NA_LINHA } from './quantidade-escrita';

/** A line that may be read in several ways, of which the list as a whole decides. */
export interface LinhaAberta {
  codigo: string;
  inteira: string;
  frente?: Leitura;
  atras?: Leitura;
  fim: FimDaLinha;
  /** The number in front can be that of the line: "1) …". */
  contada: boolean;
}

/** A barcode, but no part of a longer number, a price or a CNPJ. */
const CODIGO = /(?<![\d.,/])(\d{12,14}|\d{8}|\d \d{6} \d{6})(?![\d/]|[.,]\d)/;
const ROTULO_DO_CODIGO =
  /\(?\b(?:c[oó]d(?:igo)?\.?(?:\s*(?:de\s*)?barras?)?|ean(?:\s*13)?|gtin|barras?)\b\s*[:.-]?\s*$/i;
/**
 * "12 …", "12x …", "12 un de …" or "12) …"; the x of "12xarope" and the l of "10 l-carnitina" belong to the name, and
 * "100mcg …" is a dose.
 */
const NA_FRENTE = new RegExp(
  `^(${NA_LINHA})\\s*(?:(?<=\\d)x(?!ar|am|pe)|x(?=[\\s\\d])|\\bde\\b|[.):=–-]+(?!\\d))?\\s*` +
    "(?!(?:mc?g|g|ml|l|ui)(?![\\p{L}'’-]))(?=[^\\s\\d.,%/+])(.*)$",
  'iu',
);
const ROTULADA = new RegExp(`^${ROTULO.source}(${NA_LINHA})\\s+(.*\\p{L}{3}.*)$`, 'iu');
export const SO_QUANTIDADE = new RegExp(`^${NA_LINHA}$`, 'iu');
const NUMEROS: Readonly<Record<string, number>> = {
  ...{ um: 1, uma: 1, dois: 2, duas: 2, tres: 3, quatro: 4, cinco: 5, seis: 6, sete: 7, oito: 8, nove: 9, dez: 10 },
  ...{
    onze: 11,
    doze: 12,
    treze: 13,
    quatorze: 14,
    catorze: 14,
    quinze: 15,
    dezesseis: 16,
    dezessete: 17,
    dezoito: 18,
  },
  ...{ dezenove: 19, vinte: 20, trinta: 30, quarenta: 40, cinquenta: 50, sessenta: 60, setenta: 70, oitenta: 80 },
  ...{ noventa: 90, cem: 100 },
};
const ALGUM_NUMERO = `(?:${Object.keys(NUMEROS).join('|').replace('tres', 'tr[eê]s')})`;
/** "dez …", "quero vinte e quatro …" or "… e dez …" */
const EM_PALAVRAS = new RegExp(
  '(?<=^\\s*|[,;.]\\s*|(?<!\\p{L})(?:e|mais|quer\\p{L}*|mand[ae]r?|precis\\p{L}*|de)\\s+)' +
    `(?:(?:vinte|(?:tri|quare|cinque|sesse|sete|oite|nove)nta)\\s+e\\s+)?${ALGUM_NUMERO}(?=\\s+\\p{L}{3})`,
  'giu',
);
/** "meia dúzia de …" */
const MEIA = /^((?:meia|½)\s+(?:caixa|cx|d[uú]zia|pacote|fardo))\s+(?:de\s+)?(.+)$/i;
/** What stands between two products of one line. */
const SEPARA = '(?:\\s*(?:[;+]|\\.(?=\\s)|,(?!(?<=\\d,)\\d))|\\s+/\\s|\\s+e\\s)\\s*(?:e\\s+)?(?:mais\\s+)?';
/** "12 …, 6 … e 3 …" or "… 12, … 6 e … 3" */
const ENTRE_VARIOS = new RegExp(
  `${SEPARA}(?=\\d+\\s*(?:x|un)?\\s*\\p{L}{3})|(?<=\\s\\d+\\s?(?:un)?)${SEPARA}(?=\\p{L}{3})`,
  'iu',
);

/** The barcode in a text, and what else stands there. */
export function separaCodigo(texto: string): { codigo: string; antes: string; depois: string } {
  const [achado = '', escrito = ''] = CODIGO.exec(texto) ?? [];
  if (!isLikelyEAN(escrito) && escrito.length !== 13) return { codigo: '', antes: texto, depois: '' };
  const onde = texto.indexOf(achado);
  return {
    codigo: escrito.replaceAll(' ', ''),
    antes: apara(texto.slice(0, onde).replace(ROTULO_DO_CODIGO, '')),
    depois: apara(texto.slice(onde + achado.length)),
  };
}

export function abre(linha: string): LinhaAberta {
  const emAlgarismos = linha.replace(EM_PALAVRAS, emNumeros);
  const limpa = semEnfeites(emAlgarismos);
  const { codigo, antes, depois } = separaCodigo(comPedidaNaFrente(limpa));
  // "1 789… 12 UN …": in front of the barcode stands the number of the row.
  const contado = codigo !== '' && /^\d+$/.test(antes) && /^\d/.test(depois);
  const inteira = semCodigoProprio(apara(contado ? depois : `${apara(antes).replace(/ de$/i, '')} ${depois}`));
  return { ...abreNome(codigo, inteira), contada: /^\d{1,3}\s*[.)ºª°-]/.test(inteira) };
}

/** "Vinte e quatro" is 24. */
function emNumeros(palavras: string): string {
  const partes = semCaixaNemAcento(palavras).split(/\s+e\s+/);
  return String(soma(partes, (parte) => NUMEROS[parte]));
}

function abreNome(codigo: string, texto: string): LinhaAberta {
  const fim = leFim(texto);
  // In front of a row that has its prices stands its number, or the shop's own code.
  if (fim.leitura && fim.naConta) {
    const { resto } = fim.leitura;
    const atras = { ...fim.leitura, resto: leFrente(resto)?.resto ?? resto };
    return { codigo, inteira: fim.semPrecos, atras, fim, contada: false };
  }
  return { codigo, inteira: fim.semPrecos, frente: leFrente(fim.semPrecos), atras: fim.leitura, fim, contada: false };
}

/** Several products of one message, each with its number. */
export function separadas(linha: LinhaAberta, produtos: ConheceProdutos): readonly LinhaAberta[] {
  const leituras = [linha.frente, linha.atras].flatMap((leitura) => leitura ?? []);
  if (linha.codigo || !leituras.length || leituras.some(({ resto }) => produtos.cabe(resto))) return [linha];
  const partes = linha.inteira.split(ENTRE_VARIOS);
  const temSoNumero = partes.some((parte) => SO_QUANTIDADE.test(parte.trim()));
  return partes.length > 1 && !temSoNumero ? partes.map(abre) : [linha];
}

/** "… 12 (só se tiver oferta)": what is said behind the number is no part of the name, and the seller has to see it. */
export function comRecado(linha: LinhaAberta, produtos: ConheceProdutos): LinhaAberta {
  const { codigo, inteira, frente, atras } = linha;
  if (codigo || frente || atras || produtos.cabe(inteira)) return linha;
  const [, antes = '', recado] = /^(.*\s\d+(?:\s?un\p{L}*)?)[^\p{L}\d]+(\p{L}\D*)$/u.exec(inteira) ?? [];
  const { leitura } = leFim(antes);
  if (!leitura || !produtos.cabe(leitura.resto)) return linha;
  const { unidades, escrita = unidades } = leitura.quantidade;
  return { ...linha, atras: { ...leitura, quantidade: { unidades, escrita: `${escrita} ${recado}` } } };
}

export function leFrente(texto: string): Leitura | undefined {
  if (SO_QUANTIDADE.test(texto)) return undefined;
  const meia = MEIA.exec(texto);
  if (meia) return { quantidade: { escrita: meia[1] }, resto: meia[2] };
  const rotulada = ROTULADA.exec(texto);
  const [numero = '', resto = ''] = rotulada?.slice(1) ?? NA_FRENTE.exec(texto)?.slice(1) ?? [];
  if (!numero || !/\p{L}{3}/u.test(resto)) return undefined;
  const quantidade = leNumero(numero);
  return quantidade && { quantidade, resto: apara(resto) };
}

export function semPreco(linha: LinhaAberta): LinhaAberta {
  return { ...linha, ...(linha.atras && abreNome(linha.codigo, linha.atras.resto)) };
}

/** "Simeticona 52,00" asks for 52 or names the price. In a longer list the other lines tell; else the seller has to see it. */
export function comCentavos(linha: LinhaAberta): LinhaAberta {
  const { inteira, frente, atras, fim } = linha;
  const [escrita] = /\d[\d.]*[.,]\d\d$/.exec(inteira) ?? [];
  return escrita && atras && !frente && !fim.seguida && !fim.certa
    ? { ...linha, atras: { ...atras, quantidade: { escrita } } }
    : linha;
}

export function semFrente(linha: LinhaAberta): LinhaAberta {
  if (!linha.frente) return linha;
  // What stood at the end is still to be read with its prices.
  const { atras } = linha;
  const semNumero = atras && { ...atras, resto: leFrente(atras.resto)?.resto ?? atras.resto };
  return { ...linha, inteira: linha.frente.resto, frente: leFrente(linha.frente.resto), atras: semNumero };
}

export function pedeComUnidade({ inteira }: LinhaAberta): boolean {
  const [, palavra = ''] = /^[\d.,]+\s*(\p{L}+)/u.exec(inteira) ?? [];
  return /^x$/i.test(palavra) || ehUnidade(palavra) || ehEmbalagem(palavra);
}
