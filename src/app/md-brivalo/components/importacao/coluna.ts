import type { CelulaLida } from '../../../public/arquivos/le-planilha';
import { numeroDe } from '../../../public/util/numero-de';
import {
  ehAlgoCheio,
  ehEmbalagem,
  ehEmbalagemCheia,
  ehNao,
  ehUnidade,
  pareceQuantidade,
  semUnidade,
  separaMilhares,
  texto,
  vazia,
} from './quantidade-escrita';
import type { Titulo } from './titulos';

/** A column that is read, and what the seller knows it by. */
export interface ColunaLida {
  i: number;
  nome: string;
}

/** What stands in a column, whatever its title says. */
export interface Coluna extends ColunaLida {
  titulo?: Titulo;
  /** How large a part of its cells is what the name says. */
  codigos: number;
  numeros: number;
  arredondados: number;
  nomes: number;
  medidas: number;
  /** As far as the title says that they are: "BDJ/12" */
  embalagens: number;
  /** Packs and doses, such as "50MG C/ 30 COMP". */
  apresentacoes: number;
  quantidades: number;
  /** "12 un" */
  comUnidade: number;
  /** Words with numbers, such as "12 agora, 5 em janeiro", and marks at what is wanted. */
  emPalavras: number;
  /** "Sim", "não" and other marks. */
  marcas: number;
  alheias: number;
  letras: number;
  milhares: boolean;
  vazia: boolean;
  /** By row, as far as they are numbers. */
  valores: readonly (number | undefined)[];
}

const APRESENTACAO =
  /^(\d+([.,]\d+)?\s*(mg|mcg|g|ml|l|kg|ui|%|comp|cp|caps)|c\/\s*\d|(com|cx|fr|tb|bg)\s+(c\/\s*)?\d)/i;
const MARCADO = /^(x|s|sim|ok|verdadeiro|true|✓|✔|✅)$/i;
/** Rows that are enough to see how columns hang together. */
const AMOSTRA = 200;

export function leColuna(dados: readonly CelulaLida[][], i: number): Coluna {
  const celulas = dados.map((linha) => texto(linha[i])).filter((celula) => celula);
  const pedidas = celulas.filter((celula) => !vazia(celula));
  const parte = (teste: (celula: string) => boolean, de = celulas) => de.filter(teste).length / (de.length || 1);
  const milhares = celulas.some(separaMilhares);
  const quantidades = parte((celula) => pareceQuantidade(celula, milhares), pedidas);
  return {
    i,
    nome: '',
    codigos: parte(isLikelyEAN),
    numeros: parte((celula) => /^\d{7,14}$/.test(semEspacos(celula))),
    arredondados: parte(codigoArredondado),
    nomes: parte((celula) => /\p{L}{3}/u.test(celula)),
    medidas: parte((celula) => ehEmbalagem(celula) || ehEmbalagemCheia(celula) || ehUnidade(celula)),
    embalagens: parte((celula) => ehEmbalagem(celula) || ehUnidade(celula) || ehAlgoCheio(celula)),
    apresentacoes: parte((celula) => APRESENTACAO.test(celula)),
    quantidades,
    comUnidade: parte((celula) => semUnidade(celula) !== celula, pedidas),
    emPalavras: parte((celula) => MARCADO.test(celula) || ehTextoComNumero(celula), pedidas),
    marcas: parte((celula) => MARCADO.test(celula) || ehNao(celula)),
    alheias: pedidas.length ? 1 - quantidades : 1,
    letras: celulas.join('').replace(/[^\p{L}]/gu, '').length,
    milhares,
    vazia: !celulas.length,
    valores: dados
      .slice(0, AMOSTRA)
      .map((linha) => numeroDe(semUnidade(texto(linha[i])), milhares && typeof linha[i] === 'string')),
  };
}

/** Neither a code nor a day. */
function ehTextoComNumero(celula: string): boolean {
  return /\d/.test(celula) && !/\d{5}|\d\/\d+\/|\d-\d+-/.test(celula);
}

/** A barcode may be written in groups: "7 891000 315507", or with points as a number. */
function semEspacos(celula: string): string {
  return celula.replace(/^\d{1,3}(\.\d{3}){4}$/, (numero) => numero.replaceAll('.', '')).replace(/\s/g, '');
}

/** A barcode has 8, 12, 13 or 14 digits, the last of which checks the others. */
export function isLikelyEAN(celula: string): boolean {
  const codigo = semEspacos(celula);
  if (!/^(\d{8}|\d{12,14})$/.test(codigo)) return false;
  const soma = [...codigo].reverse().reduce((total, digito, i) => total + Number(digito) * (i % 2 ? 3 : 1), 0);
  return soma % 10 === 0;
}

/** "7,89E+12": the spreadsheet has thrown the last digits of the barcode away. */
export function codigoArredondado(codigo: string): boolean {
  return /^\d([.,]\d+)?E\+?\d+$/i.test(codigo);
}
