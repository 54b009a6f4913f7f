import { numeroDe } from '../../../public/util/numero-de';
import { ehConta, isLikelyEAN } from './colunas-da-folha';
import { ehEmbalagem, ehUnidade, NA_LINHA, type QuantidadeLida } from './quantidade-escrita';

/** What is known of the products while a list is read. */
export interface ConheceProdutos {
  procura(texto: string): readonly number[];
  /** Whether the words and numbers of a text stand in the name of any product. */
  cabe(texto: string): boolean;
}

/** A product of a list, as the customer names it. */
export interface ItemEscrito extends QuantidadeLida {
  codigo: string;
  nome: string;
  /** A heading above it, such as the shop that it is for. */
  parte?: string;
}

interface Leitura {
  quantidade: QuantidadeLida;
  resto: string;
}

/** A line that may be read in several ways, of which the list as a whole decides. */
interface LinhaAberta {
  codigo: string;
  inteira: string;
  frente?: Leitura;
  atras?: Leitura;
  /** The number in front can be that of the line: "1) …". */
  contada: boolean;
}

type Lado = 'frente' | 'atras';

const ENVIO = [
  /^\[[^\]]*\d{1,2}:\d{2}[^\]]*\]\s*[^:]{1,40}:\s*/,
  /^\d{1,2}\/\d{1,2}\/\d{2,4},?\s+(?:às\s+)?\d{1,2}:\d{2}(?::\d{2})?(?:\s*[ap]m)?\s*[-–]\s*[^:]{1,40}:\s*/i,
];
/** Signs in front of a line, and what makes letters bold in a chat. */
const SINAIS =
  /^[^\p{L}\d½(["'+]+|[*_~`]+(?=\s|$)|(?<=^|\s)[*_~`]+|\p{Extended_Pictographic}|[\u200b-\u200f\u202a-\u202e\u2060-\u2069\ufe0f\u20e3]/gu;
const CODIGO = /(?<![\d.,/])(\d{12,14}|\d{8}|\d \d{6} \d{6})(?![\d/]|[.,]\d)/;
const ROTULO_DO_CODIGO =
  /\(?\b(?:c[oó]d(?:igo)?\.?(?:\s*(?:de\s*)?barras?)?|ean(?:\s*13)?|gtin|barras?)\b\s*[:.-]?\s*$/i;
const ROTULO = /\b(?:qtde?s?|qntd?|quant(?:idade)?|qt|pedido|pedir)\b\.?\s*[:=.-]?\s*/i;
const NA_FRENTE = new RegExp(
  `^(${NA_LINHA})\\s*(?:x(?=[\\s\\d])|\\bde\\b|[.):=–-]+(?!\\d))?\\s*(?=[^\\s\\d.,%/+])(.*)$`,
  'iu',
);
const POR_EXTENSO =
  /^((?:meia|½|uma?|duas|dois|tr[eê]s)\s+(?:caixas?|cxs?|d[uú]zias?|pacotes?|fardos?))\s+(?:de\s+)?(.+)$/i;
/** Behind these words a number belongs to the name. */
const DO_NOME = /^(?:c\/?|com|fps|fase|etapa|n[º°o]?|tam\.?|tamanho|\+|e|de|x|leve|pague|em|f)$/i;
const CONVERSA =
  /^(?:bom dia|boa tarde|boa noite|ol[aá]|oi+|obrigad[oa]|grat[oa]|att|segue|abra[cç]os?|por favor|favor|(?:sub)?total(?: (?:geral|do pedido|de itens|r\$))?)\b[^\d]*[\d.,]*$/i;
const PARTE = /^(?:loja|filial|matriz|lj|farm[aá]cia|drogaria|drogasil|mercado|semana)\b[^\d]*\d{0,3}[^\d]*$/i;

/** Lines of text, each of which names a product and, in front of it or behind, how many are wanted. */
export function leLinhas(linhas: readonly string[], produtos: ConheceProdutos): ItemEscrito[] {
  const abertas = linhas.map(abre);
  const semContagem = abertas.some(({ frente }) => frente) && saoContadas(abertas) ? abertas.map(semFrente) : abertas;
  const lado = ladoDaLista(semContagem, produtos);
  const itens: ItemEscrito[] = [];
  let parte: string | undefined;
  for (const linha of semContagem) {
    const item = { ...decide(linha, lado, produtos), ...(parte && { parte }) };
    const antes = itens.at(-1);
    if (!item.codigo && !item.nome) {
      // The quantity has a line of its own.
      if (antes && !temQuantidade(antes) && temQuantidade(item))
        itens[itens.length - 1] = { ...antes, ...quantidadeDo(item) };
      continue;
    }
    const solta = !item.codigo && !temQuantidade(item);
    if (solta && PARTE.test(item.nome) && !produtos.cabe(item.nome)) parte = item.nome.replace(/[\s:]+$/, '');
    if (!item.codigo && CONVERSA.test(linha.inteira) && !produtos.cabe(item.nome)) continue;
    if (antes && mesmo(antes, item, produtos)) {
      itens[itens.length - 1] = {
        ...antes,
        codigo: antes.codigo || item.codigo,
        nome: antes.nome || item.nome,
        ...quantidadeDo(temQuantidade(item) ? item : antes),
      };
    } else itens.push(item);
  }
  return itens;
}

export function temQuantidade({ unidades, escrita }: QuantidadeLida): boolean {
  return unidades !== undefined || escrita !== undefined;
}

function quantidadeDo({ unidades, escrita }: QuantidadeLida): QuantidadeLida {
  return { ...(unidades !== undefined && { unidades }), ...(escrita !== undefined && { escrita }) };
}

/** A barcode and a name in two lines, which belong together as far as the product is known. */
function mesmo(antes: ItemEscrito, item: ItemEscrito, produtos: ConheceProdutos): boolean {
  if (temQuantidade(antes) && temQuantidade(item)) return false;
  const [comCodigo, comNome] = antes.codigo ? [antes, item] : [item, antes];
  if (!comCodigo.codigo || comCodigo.nome || comNome.codigo || !comNome.nome) return false;
  const [id] = produtos.procura(comCodigo.codigo);
  return id !== undefined && produtos.procura(comNome.nome).includes(id);
}

function abre(linha: string): LinhaAberta {
  const limpa = ENVIO.reduce((texto, envio) => texto.replace(envio, ''), linha.trim())
    .replace(SINAIS, ' ')
    .replace(/\.{3,}|_{2,}|-{2,}|…/g, ' ')
    .replace(/[([{]\s*(\d[^)\]}]{0,12})[)\]}]\s*$/, ' $1')
    .replace(/^[([{]\s*(\d[^)\]}]{0,12})[)\]}]/, '$1 ')
    .replace(/\s+/g, ' ')
    .trim();
  const [achado = '', escrito = ''] = CODIGO.exec(limpa) ?? [];
  const codigo = isLikelyEAN(escrito) || escrito.length === 13 ? escrito.replaceAll(' ', '') : '';
  const [antes, depois] = codigo
    ? [limpa.slice(0, limpa.indexOf(achado)), limpa.slice(limpa.indexOf(achado) + achado.length)]
    : [limpa, ''];
  const inteira = apara(`${apara(antes.replace(ROTULO_DO_CODIGO, ''))} ${apara(depois)}`);
  const atras = leAtras(inteira);
  const frente = leFrente(inteira);
  return { codigo, inteira, frente, atras, contada: /^\d{1,3}\s*[.)ºª°-]/.test(inteira) };
}

/** Without the signs that stood between the parts. */
function apara(texto: string): string {
  return texto.replace(/^[\s:;,|=–>-]+|[\s:;,|=–>(-]+$/g, '');
}

function leFrente(texto: string): Leitura | undefined {
  const extenso = POR_EXTENSO.exec(texto);
  if (extenso) return { quantidade: { escrita: extenso[1] }, resto: extenso[2] };
  const rotulada = new RegExp(`^${ROTULO.source}(${NA_LINHA})\\s+(.*\\p{L}{3}.*)$`, 'iu').exec(texto);
  const [numero = '', resto = ''] = rotulada?.slice(1) ?? NA_FRENTE.exec(texto)?.slice(1) ?? [];
  if (!numero || !/\p{L}{3}/u.test(resto)) return undefined;
  const quantidade = leNumero(numero);
  return quantidade && { quantidade, resto: apara(resto) };
}

/** The last words of a line as far as they are numbers, units and prices. */
function leAtras(texto: string): Leitura | undefined {
  const palavras = texto
    .replace(/([=:*–>;|-]|(?<=[\s\p{L})])x)\s*(?=\d[^\p{L}]*(?:\p{L}{1,8}\.?)?$)/giu, ' ')
    .replace(new RegExp(`${ROTULO.source}(?=\\d[^\\p{L}]*(?:\\p{L}+\\.?)?$)`, 'iu'), ' ')
    .split(' ')
    .filter(Boolean);
  let comeco = palavras.length;
  while (comeco > 0 && ehDeNumero(palavras[comeco - 1])) comeco--;
  if (comeco > 0 && DO_NOME.test(palavras[comeco - 1])) {
    comeco++;
    while (comeco < palavras.length && !/\d/.test(palavras[comeco])) comeco++;
  }
  while (comeco < palavras.length && !/\d/.test(palavras[comeco]) && !ehEmbalagem(palavras[comeco])) comeco++;
  const cauda = palavras.slice(comeco);
  const numeros = cauda.flatMap((palavra, i) => {
    const [, digitos, unidade = ''] = /^(?:R\$)?(\d[\d.,/+]*)(\D*)$/.exec(palavra) ?? [];
    if (!digitos) return [];
    const dinheiro = /^R\$/.test(palavra) || cauda[i - 1] === 'R$';
    const seguinte = /^\p{L}+\.?$/u.test(cauda[i + 1] ?? '') ? cauda[i + 1] : '';
    return [
      {
        i,
        digitos,
        unidade: unidade || seguinte || (i === 1 && /^\p{L}+$/u.test(cauda[0]) ? cauda[0] : ''),
        valor: numeroDe(digitos, !digitos.includes(',')),
        dinheiro,
      },
    ];
  });
  const inteiros = numeros.filter(
    ({ valor, dinheiro, digitos }) =>
      !dinheiro &&
      (valor === undefined || (Number.isInteger(valor) && valor > 0 && valor < 100_000)) &&
      !/,\d$/.test(digitos),
  );
  const conta = inteiros.find(({ valor: q, i }) =>
    numeros.some((p) => numeros.some((t) => new Set([i, p.i, t.i]).size === 3 && ehConta(q, p.valor, t.valor))),
  );
  // Before the prices, or else the last one: what stands in front of it belongs to the name.
  const pedida = conta ?? inteiros.filter(({ digitos }) => !digitos.includes(',')).at(-1) ?? inteiros.at(0);
  const quantidade = pedida && leNumero(`${pedida.digitos} ${pedida.unidade}`);
  if (!quantidade) return undefined;
  const doNome = inteiros.filter(({ i, digitos }) => i < pedida.i && !digitos.includes(',')).at(-1)?.i ?? -1;
  return { quantidade, resto: apara(palavras.slice(0, comeco + doNome + 1).join(' ')) };
}

function ehDeNumero(palavra: string): boolean {
  return (
    /^(?:R\$)?\d[\d.,/+]*%?$/.test(palavra) ||
    /^(?:R\$|x|=|-|–|a|à|cada|\*|@)$/i.test(palavra) ||
    ehUnidade(palavra) ||
    ehEmbalagem(palavra) ||
    (/^\d+\D+$/.test(palavra) && (ehUnidade(palavra.replace(/^\d+/, '')) || ehEmbalagem(palavra.replace(/^\d+/, ''))))
  );
}

function leNumero(escrito: string): QuantidadeLida | undefined {
  const [, digitos, unidade] = /^([\d.,]+)\s*(.*)$/.exec(escrito.trim()) ?? [];
  const numero = numeroDe(digitos, true);
  if (numero !== undefined && numero <= 0) return undefined;
  if (numero !== undefined && Number.isInteger(numero) && (!unidade || ehUnidade(unidade))) return { unidades: numero };
  return { escrita: escrito.trim() };
}

/** "1. …", "2. …": so many lines, and not so many products. */
function saoContadas(linhas: readonly LinhaAberta[]): boolean {
  const frentes = linhas.flatMap(({ frente, contada, atras }) =>
    frente ? [{ numero: frente.quantidade.unidades, contada, atras }] : [],
  );
  return (
    frentes.length > 2 &&
    frentes.every(({ numero }, i) => numero === (frentes[0].numero ?? 0) + i) &&
    (frentes.every(({ contada }) => contada) || frentes.every(({ atras }) => atras))
  );
}

function semFrente(linha: LinhaAberta): LinhaAberta {
  if (!linha.frente) return linha;
  const inteira = linha.frente.resto;
  return { ...linha, inteira, frente: leFrente(inteira), atras: leAtras(inteira) };
}

/** Where the list has its quantities, as far as some lines allow one reading only. */
function ladoDaLista(linhas: readonly LinhaAberta[], produtos: ConheceProdutos): Lado | undefined {
  const votos = { frente: 0, atras: 0 };
  for (const linha of linhas) {
    const { frente, atras, inteira } = linha;
    if (frente && !atras) votos.frente++;
    else if (atras && !frente && (linha.codigo || !produtos.cabe(inteira) || repete(atras))) votos.atras++;
    else if (frente && atras) {
      const [naFrente, noFim] = [frente, atras].map(({ resto }) => produtos.cabe(resto));
      if (naFrente && !noFim) votos.frente++;
      if (noFim && !naFrente) votos.atras++;
    }
  }
  if (votos.frente === votos.atras) return undefined;
  return votos.frente > votos.atras ? 'frente' : 'atras';
}

/** "… C/ 10 CAPS 10": the number is in the name already. */
function repete({ quantidade, resto }: Leitura): boolean {
  return quantidade.unidades !== undefined && new RegExp(`(?<!\\d)${quantidade.unidades}(?!\\d)`).test(resto);
}

function decide(linha: LinhaAberta, lado: Lado | undefined, produtos: ConheceProdutos): ItemEscrito {
  const { codigo, inteira, frente, atras } = linha;
  const com = (leitura: Leitura | undefined): ItemEscrito =>
    leitura ? { codigo, nome: leitura.resto, ...leitura.quantidade } : { codigo, nome: inteira };
  if (frente && atras) {
    const [naFrente, noFim] = [frente, atras].map(({ resto }) => produtos.cabe(resto));
    if (naFrente !== noFim) return com(naFrente ? frente : atras);
    return com(lado === 'atras' ? atras : frente);
  }
  if (frente) return com(frente);
  if (!atras) return com(undefined);
  if (codigo || lado === 'atras' || repete(atras) || !produtos.cabe(inteira)) return com(atras);
  // "Dipirona 500mg 10" may be a pack of 10, or 10 packs.
  return { codigo, nome: inteira, escrita: atras.quantidade.escrita ?? String(atras.quantidade.unidades) };
}
