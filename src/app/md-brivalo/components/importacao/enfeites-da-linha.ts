type Enfeite = readonly [enfeite: RegExp, fica: string];

/** "6,34" or "1.234,50", but no "2,50ml". */
const VALOR = '\\d[\\d.]*,\\d{2,4}(?!\\d|\\s*(?:mc?g|g|ml|l|ui|%|[cm]?m)(?!\\p{L}))';
/** Of a price that was agreed, such as "por", "no valor de" or "preço:" */
const ANTES_DO_PRECO =
  '(?:(?:n[oa]s?|ao?|com|pel[oa]|fechad[oa]|sai(?:ndo)?)\\s+)*(?:por|a|à|em|pre[cç]o|valor|custo|vlr?|unit\\p{L}*)\\.?(?:\\s+(?:de|unit\\p{L}*\\.?))*';

/** What a chat adds to a line. */
const DA_CONVERSA: readonly Enfeite[] = [
  // Letters that nobody sees, and the rim of a "1" on a key.
  [/[\u200b-\u200f\u202a-\u202e\u2060-\u2069\ufe0f\u20e3]/g, ''],
  // "[10:15, 23/12/2026] Ana: "
  [/^\s*\[[^\]]*\d{1,2}:\d{2}[^\]]*\]\s*[^:]{1,40}:\s*/, ''],
  // "23/12/2026 10:15 - Ana: "
  [/^\s*\d{1,2}\/\d{1,2}\/\d{2,4},?\s+(?:às\s+)?\d{1,2}:\d{2}(?::\d{2})?(?:\s*[ap]m)?\s*[-–]\s*[^:]{1,40}:\s*/i, ''],
];
/** What a line has beside the product and its number, in the order in which it is taken off. */
const ENFEITES: readonly Enfeite[] = [
  // "Bom dia Ana, tudo bem? Segue o pedido: " in front of a product and its number
  [
    new RegExp(
      '^(?:\\s*(?:(?:bom dia|boa tarde|boa noite|ol[aá]|oi+|opa)(?: \\p{L}+(?=[,!.:]))?|tudo (?:bem|bom|certo|joia)|' +
        '(?:a[ií] )?segue(?: [oa]| meu| minha| nosso| nossa)?(?: pedido| lista)?)(?!\\p{L})[\\s,!.?:–-]+)+(?=.*\\d)',
      'iu',
    ),
    '',
  ],
  // A photo's text has "l2" and "1O".
  [/(?<=^|\s)[lI](?=\d{1,2}(?:\s|$))/g, '1'],
  [/(?<=^\s*\d{1,2})O(?=\s)/, '0'],
  // "Qtd: 12 | R$ 6,34"
  [/(?<=\d\s*)\|/g, ' '],
  // "Item 3: …"
  [/^\s*item\s*\d{1,3}\s*[:.)-]\s*/i, ''],
  // "… 6,34 reais", "… 6,34/un" and "… 35 reais cada"
  [
    new RegExp(
      `(?:R\\$\\s*)?(${VALOR}|\\d+(?=\\s*reais))(?:\\s*(?:reais|cada|/\\s*un\\p{L}*|(?:a|por|cada)\\s+un\\p{L}*)(?!\\p{L}))+`,
      'giu',
    ),
    ' R$ $1',
  ],
  // "… por 6,34", "… no valor de R$ 6,34" and "… 12x6,34", but no needle of "13x0,45"
  [
    new RegExp(
      `(?:(?<![\\p{L}\\d])(?:${ANTES_DO_PRECO}\\s*:?|@)|(?<=(?<![\\d,])\\d+\\s*(?:un\\p{L}*)?)\\s*[x/](?!0))\\s*(?:R\\$\\s*(?=\\d)|(?=${VALOR}))`,
      'giu',
    ),
    ' R$ ',
  ],
  // "… (R$ 6,34)"
  [/\(\s*(R\$\s*[\d.,]+)\s*\)/gi, ' $1 '],
  // "12 R$ 6,34 …"
  [/^(\s*\d+\s*(?:un\p{L}*)?)\s*R\$\s*[\d.,]+\s+(?=\p{L}{3})/iu, '$1 '],
  // "… (cód. 4510)"
  [/\s*\(?(?<!\p{L})c[oó]d(?:igo)?\.?\s*:?\s*\d{3,7}(?!\d)\)?/iu, ' '],
  // "… (urgente)" and "12!!"
  [/\(([^()\d]+)\)\W*$/, '$1'],
  [/[\s!]+$/, ''],
  // "12 un, total R$ 70,80"
  [/(?<=\d\D{1,12})(?<!\p{L})(?:sub)?total(?=\W+(?:R\$|\d))/iu, ''],
  // "… tenho 2, quero 12"
  [/(?<!\p{L})(?:tenho|tem(?:os)?|estoque|est\.?|saldo)\s*:?\s*\d+(?:\s*un\p{L}*)?[\s,;.]+(?=\D*\d)/iu, ''],
  // "[x] " of a list to tick off
  [/^\s*\[\s?x?\s?\]\s*/i, ''],
  // "Me manda " in front of a number
  [
    /^[^\d]{0,60}?(?<!\p{L})(?:quer(?:o|er|ia|emos)|precis(?:o|amos)|mand[ae]r?|v[eê]|coloc[ae]r?|inclu[ai]r?|separ[ae]r?|envi[ae]r?|pedir|anot[ae]r?|bot[ae]r?|p[oõ]e|mais|tamb[eé]m|tbm?|e)(?!\p{L})(?:[^\p{L}\d]|(?<!\p{L})(?:de|uns|umas|mais|a[ií]|pr?[ao]|para|mim|n[oó]s|s[oó]|por|favor|[ao]s?)(?!\p{L})){0,12}(?=\d.*\p{L}{3})/iu,
    '',
  ],
  // "Me manda " in front of a name
  [/^\s*(?:me |pode |vou )?(?:mand[ae]r?|quer(?:o|er)|preciso(?: de)?|separ[ae]r?|coloc[ae]r?)\s+(?=\p{L}{3})/iu, ''],
  // "1) 12 …": so many lines, but "1.200 …" is a thousand
  [/^\s*\d{1,3}(?!\.\d{3}(?!\d))\s?[.)º-]+\s*(?=\d{1,5}\s*(?:un\p{L}*\.?|x)?\s+\p{L}{3})/iu, ''],
  // Barcode readers write "7891000315507,12" or "07891000315507000012".
  [/^\s*(0?\d{13})(?:,(?=\d+\s*$)|(?=0\d{3,6}\s*$))/, '$1 '],
  // Bullets, "*bold*" and pictures
  [/^[^\p{L}\d½(["']+|[*_~`]+(?=\s|$)|(?<=^|\s)[*_~`]+|\p{Extended_Pictographic}/gu, ' '],
  // "por favor" and other words that mean no product
  [
    /(?:[\s,.!]+(?:por favor|por gentileza|(?:com )?\d+ ?% (?:de )?desc(?:onto)?|pf|pfv|pls|obrigad[oa]|obg|urgente|ok|blz|(?:pr[ao] )?(?:hoje|amanh[aã])|sem falta|se tiver|s[oó]))+[\s.!]*$/i,
    '',
  ],
  // "… desconto 10%"
  [/[\s,.(–-]+(?:com\s+)?desc(?:onto)?\.?\s*(?:de\s+)?\d{1,2}(?:,\d+)?\s?%[\s.!)]*$/i, ''],
  // "10 un 5%" and "9,00 5%"
  [/(?<=\s\d[\d.,]*\s?(?:un\p{L}*)?)\s+\d{1,2}(?:,\d+)?\s?%[\s.]*$/iu, ''],
  // "10 + 1 grátis"
  [/(\d)\s*\+\s*(\d+)\s*(?:un\p{L}*\s*)?(?:de\s+)?(?:gr[aá]tis|b[oô]nus|bonificad[oa]s?|brindes?)[\s.!)]*$/iu, '$1+$2'],
  // "de 10 a 12" and "10 ou 12"
  [/(?:(?<!\p{L})de\s+)?(?<!\d[\d.,]*)(\d{1,3})\s+(?:a|at[eé]|ou)\s+(\d{1,3})(?=\s*(?:un\p{L}*)?[\s.!]*$)/iu, '$1/$2'],
  // Dots and rules up to the number
  [/\.{3,}|_{2,}|-{2,}|[…—]/g, ' '],
  // "(12)" or "(x12)" at either end
  [/^\s*[([{]\s*(x?\d[^)\]}]{0,12})[)\]}]|[([{]\s*(x?\d[^)\]}]{0,12})[)\]}](?=[\sR$\d.,()=–-]*$)/gi, ' $1$2 '],
];

/** The lines as they were written, without who wrote them and when. */
export function semConversa(linhas: readonly string[]): readonly string[] {
  return semRemetente(linhas.map((linha) => sem(DA_CONVERSA, linha)));
}

/** Product and numbers alone. */
export function semEnfeites(linha: string): string {
  return sem(ENFEITES, linha).replace(/\s+/g, ' ');
}

function sem(enfeites: readonly Enfeite[], linha: string): string {
  return enfeites.reduce((texto, [enfeite, fica]) => texto.replace(enfeite, fica), linha).trim();
}

/** "Ana: 12 …", "Ana: 6 …" */
function semRemetente(linhas: readonly string[]): readonly string[] {
  const remetente = (linha: string) => /^\s*\p{L}[^:\d]{1,40}:(?=\s)/u.exec(linha)?.[0];
  const [primeiro] = linhas.flatMap((linha) => remetente(linha) ?? []);
  const deles = linhas.filter((linha) => remetente(linha) === primeiro).length;
  if (!primeiro || deles < 2 || deles < linhas.length / 2) return linhas;
  return linhas.map((linha) => (remetente(linha) === primeiro ? linha.slice(primeiro.length) : linha));
}
