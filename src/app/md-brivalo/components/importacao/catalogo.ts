import type { ProdutoRepository } from '../../repositories/produto.repository';
import { getQueryOnlyInteger, normalizeSearch } from './normalize-search';

export type ProdutoDoCatalogo = Awaited<ReturnType<ProdutoRepository['findCatalogo']>>[number];

interface Verbete extends ProdutoDoCatalogo {
  termos: string;
}

const MEDIDA = /(\d+(?:[.,]\d+)?)\s*(?:(mcg|mg|kg|g|ml|l|ui)\b)?/g;
/** How long the screen may stand still. */
const FATIA_MS = 12;

/** All products, so that the rows of a long list are looked up without a query each. */
export class Catalogo {
  private readonly porId: ReadonlyMap<number, ProdutoDoCatalogo>;
  private readonly porCodigo = new Map<string, number[]>();

  private constructor(private readonly verbetes: readonly Verbete[]) {
    this.porId = new Map(verbetes.map((verbete) => [verbete.id, verbete]));
    for (const { id, codigoBarra } of verbetes) {
      const codigo = semZeros(codigoBarra ?? '');
      if (codigo) this.porCodigo.set(codigo, [...(this.porCodigo.get(codigo) ?? []), id]);
    }
  }

  static async de(produtos: readonly ProdutoDoCatalogo[]): Promise<Catalogo> {
    return new Catalogo(await emFatias(produtos, (produto) => ({ ...produto, termos: normalizeSearch(produto.nome) })));
  }

  produto(id: number): ProdutoDoCatalogo {
    return this.porId.get(id)!;
  }

  /**
   * The product that a text names: by its barcode, else by its name. An account may keep one product under several ids;
   * different products that fit alike are none.
   */
  procura(texto: string): number[] {
    const codigo = texto.replace(/[\s.-]/g, '');
    if (/^\d*$/.test(codigo)) return this.porCodigo.get(semZeros(codigo)) ?? [];
    const termos = normalizeSearch(texto);
    const palavras = palavrasDe(termos);
    const medidas = medidasDe(texto);
    const achados = this.verbetes.filter(
      (verbete) =>
        palavras.length > 0 &&
        palavras.every((palavra) => verbete.termos.includes(palavra)) &&
        medidas.every((medida) => medidasDe(verbete.nome).includes(medida)),
    );
    const iguais = achados.filter((verbete) => verbete.termos === termos);
    if (iguais.length) return iguais.map(({ id }) => id);
    // A single word may stand in the name of anything: "TOTAL" under a list is no toothpaste.
    return achados.length === 1 && termos.includes(' ') ? [achados[0].id] : [];
  }

  /** What the seller may have meant, the most similar first. */
  parecidos(texto: string, maximo: number): number[] {
    const termos = normalizeSearch(texto);
    const temNumero = getQueryOnlyInteger(termos);
    const palavras = palavrasDe(termos);
    const medidas = medidasDe(texto);
    const medidasIguais = (verbete: Verbete) =>
      temNumero?.(verbete) ? medidasDe(verbete.nome).filter((medida) => medidas.includes(medida)).length : 0;
    return this.verbetes
      .map((verbete) => {
        const letras = palavras.filter((palavra) => verbete.termos.includes(palavra)).join('').length;
        return { id: verbete.id, semelhanca: letras && letras + 2 * medidasIguais(verbete) };
      })
      .filter(({ semelhanca }) => semelhanca > 0)
      .sort((a, b) => b.semelhanca - a.semelhanca)
      .slice(0, maximo)
      .map(({ id }) => id);
  }
}

/** Goes through a long list and lets the screen draw in between. `anda` gets the number of rows done. */
export async function emFatias<L, R>(
  linhas: readonly L[],
  passo: (linha: L) => R,
  anda?: (feitas: number) => void,
): Promise<R[]> {
  const resultados: R[] = [];
  let inicio = performance.now();
  for (const linha of linhas) {
    resultados.push(passo(linha));
    if (performance.now() - inicio < FATIA_MS) continue;
    anda?.(resultados.length);
    await new Promise((pronto) => setTimeout(pronto));
    inicio = performance.now();
  }
  return resultados;
}

/** Spreadsheets drop the zeros in front of a code. */
function semZeros(codigo: string): string {
  return codigo.trim().replace(/^0+/, '');
}

function palavrasDe(termos: string): string[] {
  return termos.split(' ').filter((termo) => /\D/.test(termo));
}

/** Each dose with its unit and without, as far as it has one: "2,5MG" gives "2.5mg" and "2.5". */
function medidasDe(texto: string): string[] {
  return [...texto.toLowerCase().matchAll(MEDIDA)].flatMap(([, numero, unidade]) => {
    const valor = numero.replace(',', '.');
    return unidade ? [valor, valor + unidade] : [valor];
  });
}
