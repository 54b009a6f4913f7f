import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import { numeroDe } from '../../../public/util/numero-de';

/** How many the customer wants, as far as his words say it in units. */
export interface QuantidadeLida {
  unidades?: number;
  /** What he wrote where it is no number of units. */
  escrita?: string;
}

/** A product of a list, as the customer names it. */
export interface ItemEscrito extends QuantidadeLida {
  codigo: string;
  nome: string;
  /** A heading above it, such as the shop that it is for. */
  parte?: string;
}

/** A medicine is sold by the bottle or the tube, so that each of these is one. */
const UNIDADE =
  'u(?:n(?:id(?:ades?|s)?|ds?|s|i)?)?|p[çc]s?|pe[çc]as?|frascos?|frs?|vidros?|latas?|potes?|tubos?|bisnagas?';
/** Of a medicine "12 cx" may mean 12 packs, or 12 boxes of many packs. */
const EMBALAGEM =
  'cxs?|cxa|caixas?|caixinhas?|pcts?|pacotes?|packs?|pck|fds?|fardos?|dzs?|d[uú]zias?|embs?|embal|embalagens|embalagem|' +
  'displays?|disp|dps?|dsp|kits?|cart(?:elas?)?|blisters?|pares?|par|amp|ampolas?|sacos?|mil|cento';

/** So many boxes, and what the customer says that each of them holds. */
export interface Caixas {
  quantas: number;
  /** His word for them. */
  quais: string;
  cada?: number;
}

/** "UN", "UN/1" or "UN 1X1" */
const SO_UNIDADE = new RegExp(`^(?:${UNIDADE})\\.?(?:\\s?[/-]\\s?1|\\s?1\\s?x\\s?1)?$`, 'i');
const SO_EMBALAGEM = new RegExp(`^(?:${EMBALAGEM})\\.?$`, 'i');
/** "12 cx", "2 cx c/ 12", "1/2 cx", "10+2" or "meia dúzia". */
const EM_PALAVRAS = new RegExp(
  `^(?:\\d+(?:[.,/+xX]\\s?\\d+)?|\\d+\\s*\\+\\s*\\d+|½|meia|uma?|dois|duas)\\s*(?:(?:${EMBALAGEM}|${UNIDADE})\\.?)?(?:\\s*(?:c/?|com|de|x)\\s*\\d+(?:\\s*(?:${UNIDADE})\\.?)?)?$`,
  'i',
);
/** Of a pack that says what it holds: "C/12", "/12", "1X12" or "12X1". */
const CONTEUDO = '(?:c/?|com|de|x|[/-])?\\s*(?:1\\s*x\\s*)?(\\d+)(?:\\s*x\\s*1)?';
const cheia = (palavra: string) =>
  new RegExp(`^(?:(?:${palavra})\\.?\\s*|(?=\\d+\\s*x))${CONTEUDO}(?:\\s*(?:${UNIDADE})\\.?)?$`, 'iu');
/** "CX C/12", "FD 6" or "12X1" */
const EMBALAGEM_CHEIA = cheia(EMBALAGEM);
/** Systems of shops shorten in ways of their own: "BDJ/12". */
const ALGO_CHEIO = cheia('\\p{L}{2,12}');
/** "10 CX", but no bales and dozens. */
const CAIXAS = /^(\d+)\s*(cxs?|cxa|caixas?|caixinhas?|pcts?|pacotes?|embs?|embalagens|embalagem)\.?$/i;
/** "2 cx c/ 12 comprimidos" or "2 12X1" */
const CAIXAS_CHEIAS = new RegExp(
  `^(\\d+)(?:\\s*(${EMBALAGEM})\\.?\\s*|\\s+(?=\\d+\\s*x))${CONTEUDO}\\s*\\p{L}*\\.?$`,
  'iu',
);
/** In a line of text a number alone is none. */
const NA_LINHA_COM = '\\s*(?:c/|com|/|1\\s*x(?=\\s*\\d))\\s*\\d+';
/** "… 2 caixas com 10" */
export const CAIXAS_NO_FIM = new RegExp(
  `[\\s:=–-]+(\\d+\\s*(?:${EMBALAGEM})\\.?(?:${NA_LINHA_COM}|\\s*de\\s*\\d+)(?:\\s*(?:${UNIDADE})\\.?)?)$`,
  'i',
);
const NUMERO = '\\d{1,3}(?:\\.\\d{3})+|\\d{1,5}';

/** A number with the word that may stand at it, for a line of text: "12", "12 un", "3 cx c/ 12", "10+2". */
export const NA_LINHA =
  `(?:${NUMERO})(?:,00?0?)?(?:\\s*\\+\\s*\\d+|/\\d+)?` +
  `(?:\\s*(?:${EMBALAGEM}|${UNIDADE})(?!\\p{L}|/(?!\\d))\\.?(?:${NA_LINHA_COM}(?:\\s*(?:${UNIDADE})(?![\\p{L}/]))?)?)?`;

export function ehEmbalagem(texto: string): boolean {
  return SO_EMBALAGEM.test(texto);
}

export function ehEmbalagemCheia(texto: string): boolean {
  return EMBALAGEM_CHEIA.test(texto);
}

export function ehAlgoCheio(texto: string): boolean {
  return ALGO_CHEIO.test(texto);
}

export function leCaixas(escrita = ''): Caixas | undefined {
  const [, quantas, quais = '', cada] = CAIXAS.exec(escrita) ?? CAIXAS_CHEIAS.exec(escrita) ?? [];
  return quantas ? { quantas: Number(quantas), quais, ...(cada && { cada: Number(cada) }) } : undefined;
}

/** Of "10", "10 CX", "10 kits" and "10+2" the 10: what comes on top is free. */
export function quantasDitas(escrita = ''): number | undefined {
  const [quantas] = /^\d+(?=\s*(?:\+\s*\d+|\p{L}+\.?)?$)/u.exec(escrita) ?? [];
  return quantas ? Number(quantas) : leCaixas(escrita)?.quantas;
}

export function ehUnidade(texto: string): boolean {
  return SO_UNIDADE.test(texto);
}

/** Whether a cell may say how many are wanted. */
export function pareceQuantidade(celula: CelulaLida | undefined, milhares: boolean): boolean {
  return (
    quantidadeDe(celula, milhares) !== undefined ||
    (EM_PALAVRAS.test(texto(celula)) && /\D/.test(texto(celula)) && !/^\d+([.,]\d+|\/\d{4})$/.test(texto(celula)))
  );
}

/** "12", "12,00", "1.200" or "12 un". A box is no unit. */
function quantidadeDe(celula: CelulaLida | undefined, milhares: boolean): number | undefined {
  const numero = numeroDe(semUnidade(texto(celula)), milhares && typeof celula === 'string');
  return numero !== undefined && Number.isInteger(numero) && numero > 0 ? numero : undefined;
}

/** Of a line of text: "12", "12 un" or "3 cx". */
export function leNumero(escrito: string): QuantidadeLida | undefined {
  const [, digitos, unidade] = /^([\d.,]+)\s*(.*)$/.exec(escrito.trim()) ?? [];
  const numero = numeroDe(digitos, true);
  if (numero !== undefined && numero <= 0) return undefined;
  if (numero !== undefined && Number.isInteger(numero) && (!unidade || ehUnidade(unidade))) return { unidades: numero };
  return { escrita: escrito.trim() };
}

/** Of a cell, and of the one beside it that may hold "CX". Undefined: he has left it out. */
export function leQuantidade(
  celula: CelulaLida | undefined,
  milhares: boolean,
  embalagem = '',
): QuantidadeLida | undefined {
  if (vazia(celula)) return undefined;
  const unidades = quantidadeDe(celula, milhares);
  // "CX/1" is a unit.
  const emCaixas = ehEmbalagem(embalagem) || Number(ALGO_CHEIO.exec(embalagem)?.[1] ?? 1) > 1;
  if (unidades !== undefined && emCaixas) return { escrita: `${unidades} ${embalagem}` };
  return unidades === undefined ? { escrita: texto(celula) } : { unidades };
}

/**
 * Some programs write 12 as "12.000". Beside a "50" or a "1.200" the point separates thousands, since there are no parts
 * of a unit.
 */
export function separaMilhares(celula: string): boolean {
  const digitada = semUnidade(celula);
  return /^[1-9]\d*$/.test(digitada) || (/^\d{1,3}\.\d{3}$/.test(digitada) && !digitada.endsWith('.000'));
}

export function semUnidade(celula: string): string {
  const [, numero, unidade] = /^(.*\d)\s*(\D+)$/.exec(celula) ?? [];
  return unidade && ehUnidade(unidade) ? numero : celula;
}

/** Of a box to tick, a spreadsheet says "FALSO". */
export function ehNao(celula: string): boolean {
  return /^(n|n[aã]o|falso|false)$/i.test(celula);
}

/** Nothing, "não", or a 0, which a CSV file of Excel may have as a dash. */
export function vazia(celula: CelulaLida | undefined): boolean {
  return /^(R\$)?[\s-]*$/i.test(texto(celula)) || ehNao(texto(celula)) || numeroDe(semUnidade(texto(celula))) === 0;
}

/** Without the signs that keep a barcode a text: '789… and ="789…". */
export function texto(celula: CelulaLida | undefined): string {
  return String(celula ?? '')
    .trim()
    .replace(/^="(.*)"$/, '$1')
    .replace(/^'/, '');
}
