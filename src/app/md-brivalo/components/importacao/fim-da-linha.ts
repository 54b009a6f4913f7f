import { numeroDe } from '../../../public/util/numero-de';
import { ehConta } from './coluna-da-quantidade';
import { CAIXAS_NO_FIM, ehEmbalagem, ehUnidade, leNumero, type QuantidadeLida } from './quantidade-escrita';

/** One way to read a line. */
export interface Leitura {
  quantidade: QuantidadeLida;
  /** What is left for the name. */
  resto: string;
}

/** What the numbers at the end of a line may mean. */
export interface FimDaLinha {
  leitura?: Leitura;
  /** Times a price it gives the total. */
  naConta: boolean;
  /** The quantity is written like a price: "12,00". */
  comoPreco: boolean;
  /** Behind it stands another number. */
  seguida: boolean;
  temPreco: boolean;
  /** The quantity stands behind "R$ 6,34" or behind "qtd", so that one in front of the name is something else. */
  certa: boolean;
  /** In front of it stands "6,34", a price or a dose. */
  aposDecimal: boolean;
  /** All but the discounts. */
  valores: readonly number[];
  semPrecos: string;
}

interface Numero {
  i: number;
  digitos: string;
  unidade: string;
  /** Undefined for "10+2". */
  valor?: number;
  emReais: boolean;
  preco: boolean;
}

export const ROTULO = /\b(?:qtde?s?|qntd?|quant(?:idade)?|qt|pedido|pedir)\b\.?\s*[:=.-]?\s*/i;
/** Up to the end of the line stands but one number, with its unit, and its prices. */
const SO_UM_NUMERO = '(?=\\d[^\\p{L}]*(?:\\p{L}{1,8}\\.?)?(?:[^\\p{L}]|R\\$)*$)';
const SINAL = new RegExp(`(?:[=:*–>;|-]|(?<=[\\s)]|(?:mg|ml|mcg|ui|g|comp|cp|caps|un))x)\\s*${SO_UM_NUMERO}`, 'giu');
const ROTULO_NO_FIM = new RegExp(
  `(?:${ROTULO.source}|\\b(?:quero|preciso|mandar?|colocar?|pode ser)\\s+)${SO_UM_NUMERO}`,
  'iu',
);
/** "12,00", "12.00" and "12,000" */
const CENTAVOS = /,|\.\d\d$/;
/** Behind these words a number belongs to the name. */
const DO_NOME = /^(?:c\/?|com|fps|fase|etapa|n[º°o]?|tam\.?|tamanho|\+|e|de|x|leve|pague|em|f)$/i;

export function leFim(texto: string): FimDaLinha {
  const [caixas, escrita] = CAIXAS_NO_FIM.exec(texto) ?? [];
  if (caixas) {
    const resto = apara(texto.slice(0, -caixas.length));
    return {
      leitura: { quantidade: { escrita }, resto },
      naConta: false,
      comoPreco: false,
      seguida: false,
      temPreco: false,
      certa: false,
      aposDecimal: false,
      valores: [],
      semPrecos: texto,
    };
  }
  const palavras = texto
    .replace(SINAL, ' ')
    .replace(ROTULO_NO_FIM, ' ')
    // "… 12x 6,34"
    .replace(/(?<=\s\d+)x(?=[\s,]|$)/gi, '')
    .split(/[,;]?\s/)
    .filter(Boolean);
  const comeco = comecoDaCauda(palavras);
  const numeros = numerosDe(palavras, comeco);
  const ate = (i: number) => apara(palavras.slice(0, comeco + i).join(' '));
  const inteiros = numeros.filter(({ preco, valor = 1 }) => !preco && valor > 0 && valor < 100_000);
  const semCentavos = inteiros.filter(({ digitos }) => !CENTAVOS.test(digitos));
  // Of "52,00 4 208,00" the 4: the total stands behind both.
  const naConta = [...semCentavos, ...inteiros].find(({ valor, i }) =>
    numeros.some((p) => p.i !== i && numeros.some((t) => t.i > Math.max(i, p.i) && ehConta(valor, p.valor, t.valor))),
  );
  // Before the prices, or else the last one: what stands in front of it belongs to the name.
  const pedida = naConta ?? semCentavos.at(-1) ?? inteiros.at(0);
  const quantidade = pedida && leNumero(`${pedida.digitos} ${pedida.unidade}`);
  const doNome = semCentavos.filter(({ i }) => pedida && i < pedida.i).at(-1);
  const antes = numeros.filter(({ i }) => pedida && pedida.unidade !== '%' && i < pedida.i);
  const primeiroPreco = numeros.find(({ preco }) => preco);
  return {
    ...(quantidade && { leitura: { quantidade, resto: ate(doNome ? doNome.i + 1 : 0) } }),
    naConta: naConta !== undefined,
    comoPreco: !naConta && CENTAVOS.test(pedida?.digitos ?? ''),
    seguida: numeros.some(({ i }) => pedida && i > pedida.i),
    temPreco: primeiroPreco !== undefined,
    certa: ROTULO_NO_FIM.test(texto) || antes.some(({ emReais }) => emReais),
    aposDecimal: antes.some(({ preco, digitos }) => preco || CENTAVOS.test(digitos)),
    valores: numeros.flatMap(({ valor, unidade }) => (unidade === '%' ? [] : (valor ?? []))),
    semPrecos: primeiroPreco ? ate(primeiroPreco.i) : texto,
  };
}

/** Where the last words begin that are numbers, units and prices. */
function comecoDaCauda(palavras: readonly string[]): number {
  const numero = (palavra: string) => /\d/.test(palavra);
  let comeco = palavras.length;
  while (comeco > 0 && ehDeNumero(palavras[comeco - 1])) comeco--;
  if (comeco > 0 && DO_NOME.test(palavras[comeco - 1])) comeco++;
  while (comeco < palavras.length && !numero(palavras[comeco]) && !ehEmbalagem(palavras[comeco])) comeco++;
  return comeco;
}

function ehDeNumero(palavra: string): boolean {
  const semDigitos = palavra.replace(/^\d+/, '');
  return (
    /^(?:R\$)?\d[\d.,/+]*[%?]?$/.test(palavra) ||
    /^(?:R\$|x|=|-|–|a|à|cada|\*|@)$/i.test(palavra) ||
    ehUnidade(semDigitos) ||
    ehEmbalagem(semDigitos)
  );
}

function numerosDe(palavras: readonly string[], comeco: number): Numero[] {
  const cauda = palavras.slice(comeco);
  return cauda.flatMap((palavra, i) => {
    const [, digitos, colada = ''] = /^(?:R\$)?(\d[\d.,/+]*)(\D*)$/.exec(palavra) ?? [];
    if (!digitos) return [];
    const letras = (outra = '') => (ehUnidade(outra) || ehEmbalagem(outra) ? outra : '');
    const unidade = colada || letras(cauda[i + 1]) || letras(cauda[i - 1]);
    const valor = numeroDe(digitos, !digitos.includes(','));
    const emReais = /^R\$/.test(palavra) || palavras[comeco + i - 1] === 'R$';
    const preco = emReais || (valor !== undefined && !Number.isInteger(valor));
    return [{ i, digitos, unidade, valor, emReais, preco }];
  });
}

/** Without the signs that stood between the parts, of which the "x" of "12x" and "x12" is one. */
export function apara(texto: string): string {
  return texto.replace(/^[\s:;,|=–>→-]*x\s?(?=\d)|^[\s:;,|=–>→-]+|[\s:;,|=–>→(-]+$|(?<=\d)\s*x$|\s*R\$\s*$/gi, '');
}
