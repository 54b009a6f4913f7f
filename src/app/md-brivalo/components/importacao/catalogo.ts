import { semCaixaNemAcento } from '../../../public/util/contem-texto';
import type { ProdutoRepository } from '../../repositories/produto.repository';
import { contem, leNome, type NomeLido } from './nome-de-produto';
import { getQueryOnlyInteger } from './normalize-search';
import { Vocabulario } from './palavra-errada';

export type ProdutoDoCatalogo = Awaited<ReturnType<ProdutoRepository['findCatalogo']>>[number];

interface Verbete extends ProdutoDoCatalogo {
  lido: NomeLido;
  /** Words of the maker's name, which customers write beside that of the product. */
  doFabricante: readonly string[];
}

/** What is known of the products while a list is read. */
export interface ConheceProdutos {
  procura(texto: string): readonly number[];
  /** Whether the words and numbers of a text stand in the name of any product, or of one of these. */
  cabe(texto: string, ids?: readonly number[]): boolean;
}

/** How long the screen may stand still. */
const FATIA_MS = 12;

/** All products, so that the rows of a long list are looked up without a query each. */
export class Catalogo implements ConheceProdutos {
  private readonly porId: ReadonlyMap<number, ProdutoDoCatalogo>;
  private readonly porCodigo = new Map<string, number[]>();
  /** By the first letters of each word. */
  private readonly porComeco = new Map<string, Verbete[]>();
  private readonly palavras: ReadonlySet<string>;
  private vocabulario?: Vocabulario;
  /** By text: a line is read in several ways, and each asks for the same names again. */
  private readonly lidos = new Map<string, { lido: NomeLido; achados: readonly Verbete[] }>();

  private constructor(private readonly verbetes: readonly Verbete[]) {
    this.porId = new Map(verbetes.map((verbete) => [verbete.id, verbete]));
    this.palavras = new Set(verbetes.flatMap(({ lido, doFabricante }) => [...lido.palavras, ...doFabricante]));
    for (const verbete of verbetes) {
      const codigo = semZeros(verbete.codigoBarra ?? '');
      if (codigo) junta(this.porCodigo, codigo, verbete.id);
      for (const comeco of new Set([...verbete.lido.palavras, ...verbete.doFabricante].flatMap(comecosDe)))
        junta(this.porComeco, comeco, verbete);
    }
  }

  static async de(produtos: readonly ProdutoDoCatalogo[]): Promise<Catalogo> {
    const fabricantes = new Map(
      [...new Set(produtos.map(({ fabricante }) => fabricante ?? ''))].map((nome) => [nome, leNome(nome).palavras]),
    );
    return new Catalogo(
      await emFatias(produtos, (produto) => ({
        ...produto,
        lido: leNome(produto.nome),
        doFabricante: fabricantes.get(produto.fabricante ?? '')!,
      })),
    );
  }

  tem(id: number): boolean {
    return this.porId.has(id);
  }

  produto(id: number): ProdutoDoCatalogo {
    return this.porId.get(id)!;
  }

  /**
   * The product that a text names: by its barcode, else by its name. An account may keep one product under several ids;
   * different products that fit alike are none, unless the maker tells them apart.
   */
  procura(texto: string, fabricante = ''): number[] {
    const codigo = texto.replace(/[\s.-]/g, '');
    if (/^\d*$/.test(codigo)) return this.porCodigo.get(semZeros(codigo)) ?? [];
    const { lido, achados } = this.queContem(texto);
    const iguais = achados.filter((verbete) => verbete.lido.termos === lido.termos);
    // A single word has to be the brand: "TOTAL" under a list is no toothpaste.
    const daMarca = () => achados.every(({ lido: { palavras } }) => palavras[0] === lido.termos);
    const servem = iguais.length || (!lido.termos.includes(' ') && !daMarca()) ? iguais : achados;
    if (saoUm(servem)) return servem.map(({ id }) => id);
    const dele = leNome(fabricante).palavras;
    const doFabricante = servem.filter(({ lido, doFabricante }) =>
      [...lido.palavras, ...doFabricante].some((palavra) => dele.includes(palavra)),
    );
    return saoUm(doFabricante) ? doFabricante.map(({ id }) => id) : [];
  }

  /** The text with its mistyped words put right; undefined where none is. */
  semErros(texto: string): string | undefined {
    if (!/\p{L}{6}/u.test(texto)) return undefined;
    this.vocabulario ??= new Vocabulario(this.palavras);
    const certo = semCaixaNemAcento(texto).replace(/[a-z]{6,}/g, (palavra) => this.vocabulario!.certa(palavra));
    return certo === semCaixaNemAcento(texto) ? undefined : certo;
  }

  cabe(texto: string, ids?: readonly number[]): boolean {
    const cabem = (escrito: string) => this.queContem(escrito).achados.some(({ id }) => ids?.includes(id) ?? true);
    if (cabem(texto)) return true;
    const semErros = this.semErros(texto);
    return semErros !== undefined && cabem(semErros);
  }

  private queContem(texto: string) {
    let resposta = this.lidos.get(texto);
    if (!resposta) {
      const lido = leNome(texto);
      // "Atorvavent" is a brand, and not the beginning of Atorvaventia.
      const inteiras = lido.palavras.filter((palavra) => palavra.length > 5 && this.palavras.has(palavra));
      const achados = this.candidatos(lido).filter((verbete) =>
        contem(verbete.lido, lido, verbete.doFabricante, inteiras),
      );
      this.lidos.set(texto, (resposta = { lido, achados }));
    }
    return resposta;
  }

  /** Those with the rarest of the words. */
  private candidatos({ palavras }: NomeLido): readonly Verbete[] {
    const listas = palavras.map((palavra) => this.porComeco.get(comecosDe(palavra).at(-1)!) ?? []);
    return listas.sort((a, b) => a.length - b.length).at(0) ?? [];
  }

  /** What the seller may have meant, the most similar first. */
  parecidos(texto: string, maximo: number): number[] {
    const { termos, palavras, medidas } = leNome(this.semErros(texto) ?? texto);
    const temNumero = getQueryOnlyInteger(termos);
    const numeros = medidas.map(({ numero }) => numero);
    const medidasIguais = (verbete: Verbete) =>
      temNumero?.(verbete) ? verbete.lido.medidas.filter(({ numero }) => numeros.includes(numero)).length : 0;
    return this.verbetes
      .map((verbete) => {
        const letras = palavras.filter((palavra) => ` ${verbete.lido.termos}`.includes(` ${palavra}`)).join('').length;
        return { id: verbete.id, semelhanca: letras && letras + 4 * medidasIguais(verbete) };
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

/** One product, which may have several ids. */
function saoUm(verbetes: readonly Verbete[]): boolean {
  return verbetes.every(({ lido }) => lido.inteiro === verbetes[0].lido.inteiro);
}

function junta<C, V>(mapa: Map<C, V[]>, chave: C, valor: V): void {
  const valores = mapa.get(chave);
  if (valores) valores.push(valor);
  else mapa.set(chave, [valor]);
}

/** The last one leads to the fewest products: a longer word tells more. */
function comecosDe(palavra: string): string[] {
  const curto = palavra.slice(0, 3);
  return palavra.length < 7 ? [curto] : [curto, palavra.slice(0, 7)];
}

/** Spreadsheets drop the zeros in front of a code. */
function semZeros(codigo: string): string {
  return codigo.trim().replace(/^0+/, '');
}
