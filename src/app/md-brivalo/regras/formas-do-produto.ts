import { semCaixaNemAcento } from '../../public/util/contem-texto';

/** One word for what each writes in his own way. */
export const FORMAS: Readonly<Record<string, readonly string[]>> = {
  comp: ['comprimido', 'comprimidos', 'compr', 'comps', 'cpr', 'cprs', 'cpd'],
  caps: ['capsula', 'capsulas', 'cap'],
  drag: ['drg', 'drgs', 'dragea', 'drageas'],
  gotas: ['gts', 'gota', 'got'],
  xarope: ['xpe', 'xar', 'xrp', 'xarop'],
  susp: ['suspensao', 'sus'],
  sol: ['solucao', 'soluc'],
  revest: ['revestido', 'revestidos', 'rev'],
  mast: ['mastigavel', 'mastigaveis'],
  gen: ['generico', 'genericos', 'gener', 'generic'],
  creme: ['crem', 'crm'],
  pomada: ['pom', 'pda'],
  inj: ['injetavel', 'injetaveis'],
  amp: ['ampola', 'ampolas'],
  tam: ['tamanho'],
  env: ['envelope', 'envelopes'],
  shampoo: ['xampu', 'shamp'],
};

/** How else names write a word that a search has, or begins with: "got" also stands for "GTS". */
export function outrasFormas(palavra: string): readonly string[] {
  const inicio = semCaixaNemAcento(palavra);
  if (inicio.length < 3) return [];
  return Object.entries(FORMAS)
    .map(([forma, outras]) => [forma, ...outras])
    .filter((escritas) => escritas.some((escrita) => escrita.startsWith(inicio)))
    .flatMap((escritas) => escritas.filter((escrita) => !escrita.includes(inicio)));
}
