import type { ConheceProdutos } from './catalogo';

const UN = 'un(?:ds?|i|ids?|idades?)?|cx';
/** "004510 …" is too long for a quantity, and "1 4510 …" or "12 UN 4510 …" has two numbers. */
const CODIGO_PROPRIO = new RegExp(
  `^(?:(\\d{1,4}(?:,000?)?(?:\\s*(?:${UN}|x)\\.?)?\\s+)\\d{4,}|\\d{6,})\\s+(?=\\p{L}{3})`,
  'iu',
);
/** The number of "12 UN …", "12 gaze" or "12x 4510 soro", and not that of "500 mg". */
const PEDIDOS =
  `(?:(?:${UN})\\.?\\s+)?\\d{1,3}(?:\\.\\d{3})?(?:,000?)?(?![\\d.,/%]|\\s*(?:mc?g|g|ml|l|ui)(?!\\p{L}))` +
  '\\s*(?:x\\s*)?(?:\\d{4,7}\\s+)?\\p{L}{2}';
/** "4510 12 UN …" */
const CODIGO_ANTES = new RegExp(`^\\s*\\d{4,7}\\s+(?=${PEDIDOS})`, 'iu');
/** "1 12 …" or "1 4510 12 …" */
const NUMERADA = new RegExp(`^\\s*(\\d{1,3})[.)ºª°-]?\\s+(?=(?:\\d{4,14}\\s+)?${PEDIDOS})`, 'iu');
/** "10 12 UN …": the unit says which of both is wanted. */
const ANTES_DAS_UNIDADES = new RegExp(
  `^\\s*\\d{1,6}[.)ºª°-]?\\s+(?=(?:\\d{4,14}\\s+)?\\d[\\d.]*(?:,000?)?\\s*(?:${UN})(?!\\p{L}))`,
  'iu',
);
/** "UN 12 …" */
const UNIDADE_ANTES = new RegExp(`^\\s*(${UN})\\.?\\s+(\\d{1,5}(?:,000?)?)\\s+(?=(?:\\d{4,}\\s+)?\\p{L}{3})`, 'iu');

/** Numbers that count up in front of other numbers are those of the rows. */
export function semNumeroDaLinha(linhas: readonly string[], produtos: ConheceProdutos): readonly string[] {
  const comUnidade = linhas.map((linha) => linha.replace(ANTES_DAS_UNIDADES, ''));
  const numeros = comUnidade.flatMap((linha) => NUMERADA.exec(linha)?.[1] ?? []);
  const comNumero = comUnidade.filter((linha) => /^\s*\d/.test(linha));
  if (numeros.length <= comNumero.length / 2 || numeros.some((numero, i) => Number(numero) !== i + 1))
    return comUnidade;
  const semNumero = comUnidade.map((linha) => linha.replace(NUMERADA, ''));
  // Few rows count up by chance: "1 3 em 1 …" names a product.
  return numeros.length < 3 && semNumero.some((linha) => produtos.cabe(linha)) ? comUnidade : semNumero;
}

/** "4510 UN 12 …" is "12 UN …". */
export function comPedidaNaFrente(texto: string): string {
  return texto.replace(CODIGO_ANTES, '').replace(UNIDADE_ANTES, '$2 $1 ');
}

export function semCodigoProprio(texto: string): string {
  return texto.replace(CODIGO_PROPRIO, '$1');
}
