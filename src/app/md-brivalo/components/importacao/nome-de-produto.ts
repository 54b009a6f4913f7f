import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import { FORMAS } from '../../regras/formas-do-produto';
import { normalizeSearch } from './normalize-search';

/** "2,5MG" of a name: its number, and its size in the smallest unit of its kind, where it has a unit. */
interface Medida {
  numero: string;
  valor?: string;
  unidade?: string;
  /** "C/ 30" or "30 COMP": how many are in the pack. */
  doPacote?: boolean;
}

/** What tells one product from another in its name. */
export interface NomeLido {
  termos: string;
  palavras: readonly string[];
  /** Sizes and other short marks, such as XG, or the C of a vitamin. */
  marcas: readonly string[];
  medidas: readonly Medida[];
  /** "5MG/ML", which no tablet has. */
  porVolume: boolean;
  /** How each further active ingredient, or its dose, begins. */
  outros: readonly string[];
  /** Equal for names that name the same. */
  inteiro: string;
}

/** They tell no product from another: "CPS" means tablets or capsules. */
const SEM_SENTIDO = new Set(
  'cps und unds unid caixa caixas caixinha caixinhas pacote pacotes pct pcts embalagem embalagens'.split(' '),
);
const FORMA_DE = new Map(Object.entries(FORMAS).flatMap(([forma, outras]) => outras.map((outra) => [outra, forma])));
const SOLIDOS = new Set(['comp', 'caps', 'drag']);
/** Of these alone no product is known. */
const SO_FORMA = new Set(['gen', 'comp', 'caps', 'revest', 'mast', 'tam']);

/** Short words that tell no product from another. */
const SEM_PESO = new Set(
  'a o e as os de da do em no na ao ou um com c s x n cp cx un und fr gt bg sc lt pt pc tb tp cr gl sh ap rx sp'.split(
    ' ',
  ),
);

const MEDIDA =
  /((?:\bc\/|\bcx)\s*)?(\d+(?:[.,]\d+)*)\s*(?:(mcg|mg|kg|grs?|g|ml|lts?|l|ui|%)(?![a-z])|((?:comp|cp|cap|drag|drg|un)[a-z]*))?/g;
const NA_MENOR: Readonly<Record<string, readonly [fator: number, unidade: string]>> = {
  ...{ mcg: [0.001, 'mg'], mg: [1, 'mg'], g: [1000, 'mg'], gr: [1000, 'mg'], grs: [1000, 'mg'], kg: [1e6, 'mg'] },
  ...{ ml: [1, 'ml'], l: [1000, 'ml'], lt: [1000, 'ml'], lts: [1000, 'ml'], ui: [1, 'ui'], '%': [1, '%'] },
};

/** "Fraldas" are a "FRALDA". */
export function semPlural(palavra: string): string {
  return palavra.length > 5 && palavra.endsWith('s') ? palavra.slice(0, -1) : palavra;
}

/** How sizes are run together, or spoken. */
const ESCRITAS: readonly (readonly [escrita: RegExp, certa: string])[] = [
  // "atorvanova20mg" and "20mg30cp", but not "b12"
  [/([a-z]{3})(?=\d)/g, '$1 '],
  [/(\d\s?(?:mc?g|ml|ui))(?=\d)/g, '$1 '],
  // "25mgc/30"
  [/(\d\s?(?:mc?g|g|ml|ui))(?=c\/?\s?\d)/g, '$1 '],
  // "c30", but not "vitamina c500mg"
  [/(?<![a-z\d])c(?=\d{1,3}(?![\d.,]|\s*(?:mc?g|g|ml|ui)\b))/g, 'c/ '],
  [/(?<![a-z])com(?=\s+\d)/g, 'c/'],
  // "50mg por ml"
  [/\s+por\s+(?=\d*\s*ml\b)/g, '/'],
];

export function leNome(nome: string): NomeLido {
  const texto = ESCRITAS.reduce((lido, [escrita, certa]) => lido.replace(escrita, certa), semCaixaNemAcento(nome));
  const termos = normalizeSearch(texto)
    .split(' ')
    .filter((termo) => !SEM_SENTIDO.has(termo))
    .map((termo) => FORMA_DE.get(termo) ?? semPlural(termo))
    .join(' ');
  const palavras = termos.split(' ').filter((termo) => /\D/.test(termo));
  const medidas = medidasDe(texto);
  const marcas = marcasDe(texto);
  return {
    termos,
    palavras,
    marcas,
    medidas,
    porVolume: /\/\s*\d*\s*(?:ml|g)\b/.test(texto),
    outros: [...texto.matchAll(/\+\s*([a-z]{3,}|\d+(?:[.,]\d+)?)/g)].map(([, outro]) => outro.replace(',', '.')),
    inteiro: [termos, ...marcas, ...medidas.map(({ valor, numero }) => valor ?? numero)].join(' '),
  };
}

/**
 * Whether all that the customer has written stands in a product's name, apart from words of its maker's. A word may be
 * cut short, unless it is among the `inteiras`.
 */
export function contem(
  produto: NomeLido,
  escrito: NomeLido,
  doFabricante: readonly string[],
  inteiras: readonly string[],
): boolean {
  const termos = ` ${produto.termos} `;
  const tem = (palavra: string) => termos.includes(inteiras.includes(palavra) ? ` ${palavra} ` : ` ${palavra}`);
  const doNome = escrito.palavras.filter((palavra) => !doFabricante.includes(palavra) && !SO_FORMA.has(palavra));
  const dosOutros = doNome.filter((palavra) => produto.outros.some((outro) => outro.startsWith(palavra)));
  return (
    escrito.palavras.every((palavra) => tem(palavra) || doFabricante.includes(palavra)) &&
    // "Genérico Orvante" names no product yet.
    doNome.length > 0 &&
    escrito.marcas.every((marca) => produto.marcas.includes(marca)) &&
    temMedidas(produto, escrito) &&
    !(escrito.porVolume && produto.palavras.some((palavra) => SOLIDOS.has(palavra))) &&
    // Neither "losartana 50mg" nor "hidroclorotiazida 25mg" is the one that has both.
    (!produto.outros.length || (dosOutros.length ? dosOutros.length < doNome.length : temDuasDoses(produto, escrito)))
  );
}

/** A dose is compared with doses, as far as the name has any, and the number of tablets with no dose. */
function temMedidas(produto: NomeLido, escrito: NomeLido): boolean {
  const ditas = new Set(escrito.medidas.flatMap(({ valor }) => valor ?? []));
  return escrito.medidas.every(({ numero, valor, unidade, doPacote }) => {
    if (valor && produto.medidas.some((dele) => dele.unidade === unidade)) {
      return produto.medidas.some((dele) => dele.valor === valor);
    }
    const iguais = produto.medidas.filter((dele) => dele.numero === numero);
    if (valor) return iguais.some((dele) => !dele.doPacote);
    // "20mg 20" names the dose once.
    return iguais.some((dele) => !dele.valor || (!doPacote && !ditas.has(dele.valor)));
  });
}

/** "875/125" names both active ingredients. */
function temDuasDoses(produto: NomeLido, escrito: NomeLido): boolean {
  const ditas = produto.medidas.filter(
    ({ numero, valor }) =>
      valor &&
      escrito.medidas.some((dele) => !dele.doPacote && (dele.valor ? dele.valor === valor : dele.numero === numero)),
  );
  return ditas.some(
    (outra) =>
      produto.outros.includes(outra.numero) && ditas.some((uma) => uma !== outra && uma.unidade === outra.unidade),
  );
}

function medidasDe(texto: string): Medida[] {
  return [...texto.matchAll(MEDIDA)].map(([, antes, escrito, unidade, depois]) => {
    // "1.000UI" is a thousand, "3.125mg" is not.
    const numero = Number(
      /^\d{1,3}(\.\d\d0)+$/.test(escrito) ? escrito.replaceAll('.', '') : escrito.replace(',', '.'),
    );
    if (!unidade) return { numero: String(numero), doPacote: Boolean(antes ?? depois) };
    const [fator, menor] = NA_MENOR[unidade];
    return { numero: String(numero), valor: `${Number((numero * fator).toPrecision(9))}${menor}`, unidade: menor };
  });
}

/** A letter behind a number is a unit, and "P/" means "para". */
function marcasDe(texto: string): string[] {
  return [...texto.matchAll(/(?<!\d\s?|[a-z/])([a-z]{1,2})(?![\da-z/])/g)]
    .map(([, marca]) => marca)
    .filter((marca) => !SEM_PESO.has(marca));
}
