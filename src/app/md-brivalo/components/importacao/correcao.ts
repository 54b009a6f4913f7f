import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import type { ItemEscrito } from './quantidade-escrita';

const ANTES = '(?:opa|ops|oi|ah?|e|agora|desculp[ae]|por favor|pf|pode|favor|ent[aã]o)';
const MUDA =
  '(?:troc|mud|alter|tir|retir|cancel|desconsider|aument)(?:a|ar|e|ue)|corrig(?:e|ir|indo)|exclu[ai]r?|esque[cç]e[r]?|' +
  'diminu[ai]r?|reduz(?:a|ir)?|substitu[ai]r?';
/** "Troca o de 10 por 12", "tira a dipirona" or "são 8 e não 6" may speak of what stands elsewhere in the list. */
const CORRIGE = new RegExp(
  `^\\W*(?:${ANTES}[\\s,!.]+)*(?:${MUDA})\\s+(?=\\p{L}|\\d+\\s+(?:d[aeo]s?|n[ao]s?|por|para|pra)\\s)|` +
    '(?<!\\p{L})(?:na verdade|ali[aá]s|em vez d|ao inv[eé]s d|no lugar d|corre[cç][aã]o|corrigindo|errei|me enganei|' +
    'n[aã]o (?:precisa|quero|vou querer|mand[ae])|passa(?:r)? (?:a|pra|para) \\d|deix[ae]r? (?:s[oó]|apenas|em) |dobr(?:a|ar|e) |agora s[aã]o|e n[aã]o \\d)',
  'iu',
);
/** "o de 10", "10 por 12" or "não 10" */
const DO_NUMERO = /(?<!\p{L})[oa]s? de (\d+)|(\d+) (?:por|para|pra) \d|n[aã]o (\d+)/iu;

export function pareceCorrecao(linha: string): boolean {
  return CORRIGE.test(linha);
}

/** The seller sees at a product what the customer wrote about it later. Undefined where it speaks of none. */
export function comCorrecao<I extends ItemEscrito>(itens: readonly I[], correcao: string): I[] | undefined {
  const palavras: readonly string[] = semCaixaNemAcento(correcao.replace(CORRIGE, ' ')).match(/[a-z]{4,}/g) ?? [];
  const numero = Number(DO_NUMERO.exec(correcao)?.slice(1).find(Boolean));
  const peloNome = itens.filter(({ nome }) => {
    const [primeira = ''] = /[a-z]{4,}/.exec(semCaixaNemAcento(nome)) ?? [];
    return palavras.includes(primeira);
  });
  if (!peloNome.length && /[uú]ltim[oa](?!\p{L})/iu.test(correcao) && itens.length) {
    return [...itens.slice(0, -1), { ...itens[itens.length - 1], escrita: correcao }];
  }
  const ditos = peloNome.length ? peloNome : itens.filter(({ unidades }) => unidades === numero);
  return ditos.length ? itens.map((item) => (ditos.includes(item) ? { ...item, escrita: correcao } : item)) : undefined;
}
