import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import type { ItemEscrito } from './linha-escrita';

const ANTES = '(?:opa|ops|oi|ah?|e|agora|desculp[ae]|por favor|pf|pode|favor|ent[aã]o)';
const MUDA =
  '(?:troc|mud|alter|tir|retir|cancel|desconsider|aument)(?:a|ar|e|ue)|corrig(?:e|ir|indo)|exclu[ai]r?|esque[cç]e[r]?|' +
  'diminu[ai]r?|reduz(?:a|ir)?|substitu[ai]r?';
/** "Troca o de 10 por 12", "tira a dipirona" or "são 8 e não 6" speaks of what stands elsewhere in the list. */
const CORRIGE = new RegExp(
  `^\\W*(?:${ANTES}[\\s,!.]+)*(?:${MUDA})\\s+\\p{L}|` +
    '(?<!\\p{L})(?:na verdade|ali[aá]s|em vez d|ao inv[eé]s d|no lugar d|corre[cç][aã]o|corrigindo|errei|me enganei|' +
    'n[aã]o (?:precisa|quero|vou querer|mand[ae])|agora s[aã]o|e n[aã]o \\d)',
  'iu',
);

export function ehCorrecao(linha: string): boolean {
  return CORRIGE.test(linha);
}

/** The seller sees at a product what the customer wrote about it later. What names none stands as a line of its own. */
export function comCorrecao<I extends ItemEscrito>(itens: readonly I[], correcao: string): (I | ItemEscrito)[] {
  const palavras = new Set(semCaixaNemAcento(correcao).match(/[a-z]{4,}/g));
  // Of "o de 10 por 12" the first number is the one that stands in the list.
  const numero = (correcao.match(/\d+/g) ?? []).map(Number).find((n) => itens.some(({ unidades }) => unidades === n));
  const peloNome = itens.filter(({ nome }) => palavras.has(/[a-z]{4,}/.exec(semCaixaNemAcento(nome))?.[0] ?? ''));
  const ditos = peloNome.length ? peloNome : itens.filter(({ unidades }) => unidades && unidades === numero);
  if (!ditos.length) return [...itens, { codigo: '', nome: correcao }];
  return itens.map((item) => (ditos.includes(item) ? { ...item, escrita: correcao } : item));
}
