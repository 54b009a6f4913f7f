/*
 * Generates the catalogue by pairing presentations with suppliers, and stores makers, products and
 * pictures. The returned products carry base cost and list price; other code passes them through
 * produtoNa to get a company's prices. Names, brands, weights and costs are all derived from the
 * presentation, in part with the supplier, so products of the same article stay alike across
 * makers.
 */
import { type Apresentacao, APRESENTACOES, type Grupo } from './catalogo.ts';
import { semAcentos } from './cidades.ts';
import { ean13 } from './documentos.ts';
import type { Empresa } from './empresas.ts';
import { type Fornecedor, FORNECEDORES } from './fornecedores.ts';
import type { Gerador, LinhaDe } from './gerador.ts';
import { centavos, Sorteio } from './sorteio.ts';

/**
 * Cost and price are either the base ones or those of one company; nothing in the type tells
 * which, so the caller has to keep track.
 */
export interface Produto {
  id: number;
  nome: string;
  apresentacao: Apresentacao;
  fornecedor: Fornecedor;
  custo: number;
  /** List price of the distributor. */
  preco: number;
  /** Units in a closed box. */
  caixa: number;
  /** PRODUTO.statusVencimento: the batch on sale expires 2 soon, 3 within a year, 1 later. */
  vencimento: number;
}

/**
 * Also the ICMS group of the product and the key with which the orders compute their ST.
 */
export const CODIGO_DO_GRUPO: Record<Grupo, string> = {
  GENÉRICOS: '10',
  SIMILARES: '20',
  CONTROLADOS: '30',
  'HIGIENE E BELEZA': '40',
};
/**
 * Ids run on from here without gaps, so a product's id is its position plus 101.
 */
const PRIMEIRO_ID = 101;
/** The first products have a picture on the server. */
const COM_FOTO = 60;
/** Prime, so that stepping by it through all combinations meets each one once. */
const PASSO = 104_729;

export function geraProdutos(gerador: Gerador): Produto[] {
  const sorteio = new Sorteio('produtos');
  const produtos = Array.from({ length: gerador.grande ? 30_000 : 3_000 }, (_, i) => {
    // Number of the pair in a grid of presentations by suppliers. With 40 presentations and 10
    // suppliers, i = 1 gives 104729 % 400 = 329, which is presentation 9 of supplier 8, both
    // counted from 0. Pairs repeat once there are more products than combinations.
    const combinacao = (i * PASSO) % (APRESENTACOES.length * FORNECEDORES.length);
    const apresentacao = APRESENTACOES[combinacao % APRESENTACOES.length];
    const fornecedor = FORNECEDORES[Math.floor(combinacao / APRESENTACOES.length)];
    // Each maker strays up to 12% from the common cost of the article: around 10.00, from 8.80 to
    // 11.20.
    const custo = centavos(custoMedio(apresentacao) * sorteio.valor(0.88, 1.12));
    // Values repeated in the lists below are drawn more often: six of the nine expiry entries are
    // 1, and only one is 2.
    return {
      id: PRIMEIRO_ID + i,
      nome: nomeDe(apresentacao, fornecedor),
      apresentacao,
      fornecedor,
      custo,
      preco: centavos(custo * 1.4),
      caixa: sorteio.um([1, 1, 6, 12, 24]),
      vencimento: sorteio.um([1, 1, 1, 1, 1, 1, 3, 3, 2]),
    };
  });
  gerador.insere('fabricante', FORNECEDORES);
  const emVolumes = gerador.conta.flags.usaRegraVolumeSankhya;
  // The volume columns are spread last because they must replace the factor and multiple of 1 set
  // by linhaDe; without the flag nothing is added.
  gerador.insere(
    'PRODUTO',
    produtos.map((produto, i) => ({ ...linhaDe(produto, i), ...(emVolumes && volumesDe(produto)) })),
  );
  // The same limit decides in linhaDe which products name a picture, so the two tables agree.
  gerador.insere(
    'PRODUTO_URL_IMAGEM',
    produtos.slice(0, COM_FOTO).map(({ id }) => ({ produtoId: id, urlImagem: fotoDe(id) })),
  );
  return produtos;
}

/** The product at the cost and the list price of a company. */
export function produtoNa({ fatorPreco }: Empresa, produto: Produto): Produto {
  // Returns a copy and leaves the base product alone. Apply it once only, since a second call
  // would multiply by the factor again.
  return {
    ...produto,
    custo: centavos(produto.custo * fatorPreco),
    preco: centavos(produto.preco * fatorPreco),
  };
}

/**
 * The second argument is the position in the list, not the id. It decides on picture and barcode:
 * position 49, which is id 150, is the first without a barcode.
 */
function linhaDe({ apresentacao, fornecedor, ...produto }: Produto, i: number): Partial<LinhaDe<'PRODUTO'>> {
  const { remedio, generico, controlado, principio, grupo } = apresentacao;
  return {
    id: produto.id,
    nome: produto.nome,
    descricaoComercial: `${produto.nome} - ${fornecedor.nome}`,
    nomeGenerico: remedio ? principio : '',
    principioAtivo: remedio ? principio : '',
    produtoReferencia: remedio && !generico ? `${principio} GENÉRICO` : '',
    // A few articles are sold without a barcode.
    codigoBarra: i % 50 === 49 ? '' : ean13(fornecedor.id * 10_000_000 + produto.id),
    fabricanteId: fornecedor.id,
    codigoGrupoProduto: CODIGO_DO_GRUPO[grupo],
    nomeGrupoProduto: grupo,
    codigoLinha: remedio ? '1' : '2',
    descricaoMarca: generico ? 'GENÉRICO' : marcaDe(apresentacao, fornecedor),
    categoria: remedio ? 'MEDICAMENTOS' : 'PERFUMARIA',
    resumo: remedio ? `Medicamento com ${principio.toLowerCase()}.` : '',
    bula: remedio ? 'Siga corretamente o modo de usar. Não desaparecendo os sintomas, procure orientação médica.' : '',
    informacaoAdicional: controlado ? 'Venda sob prescrição médica, com retenção da receita.' : '',
    imagemProdutoUlr: i < COM_FOTO ? fotoDe(produto.id) : '',
    unidade: 'UN',
    unidadeVolume: 'UN',
    quantidadeCaixa: produto.caixa,
    embalagemCompra: produto.caixa,
    multiplo: 1,
    fatorConversao: 1,
    controlado: Number(controlado),
    statusVencimento: produto.vencimento,
    perfilProduto: remedio ? 1 : 2,
    grupoIcmsSaida: CODIGO_DO_GRUPO[grupo],
    ipi: remedio ? 0 : 5,
    pesoBruto: pesoDaUnidade(apresentacao),
    percRessarcimento: grupo === 'SIMILARES' ? 4.5 : 0,
    precoCusto: produto.custo,
    precoMedio: centavos(produto.custo * 1.3),
    precoVenda: produto.preco,
    precoVenda2: centavos(produto.preco * 0.97),
    precoVenda3: centavos(produto.preco * 1.03),
  };
}

/** In kg. */
export function pesoDaUnidade({ remedio }: Apresentacao): number {
  return remedio ? 0.05 : 0.3;
}

/** Some are priced by the unit and sold by the dozen or in packs of two. */
function volumesDe({ id }: Produto) {
  // Ten is tested before four, so id 120 comes by the dozen and not in twos; it also has a
  // multiple of 3. Id 104 gets a factor of 2 and a multiple of 1.
  return { fatorConversao: id % 10 === 0 ? 12 : id % 4 === 0 ? 2 : 1, multiplo: id % 3 === 0 ? 3 : 1 };
}

/** What the makers of the same article charge. */
function custoMedio({ principio, detalhe, generico }: Apresentacao): number {
  // Seeded by the article and not the supplier, so its makers share one base. Squaring spreads the
  // range to 2.56 up to 64 and favours low costs; generics cost 60% of that.
  return new Sorteio(principio + detalhe).valor(1.6, 8) ** 2 * (generico ? 0.6 : 1);
}

function fotoDe(id: number): string {
  return `imgAws/prod-${id}-1.png`;
}

function nomeDe(apresentacao: Apresentacao, fornecedor: Fornecedor): string {
  const { remedio, generico, principio, detalhe } = apresentacao;
  // Generics show the supplier's short name in place of a brand.
  if (generico) return `${principio} ${detalhe} GENÉRICO ${fornecedor.curto}`;
  const marca = marcaDe(apresentacao, fornecedor);
  return remedio ? `${marca} ${detalhe}` : `${principio} ${marca} ${detalhe}`;
}

/** A remedy's brand begins like its active ingredient. */
function marcaDe({ remedio, principio }: Apresentacao, { curto, sufixo }: Fornecedor): string {
  // Other articles use the supplier's short name as brand.
  if (!remedio) return curto;
  // LOSARTANA is cut to LOSART, loses its final consonants and becomes LOSA plus the suffix.
  // Accents must go first, because the pattern knows only plain capital vowels and would strip an
  // accented one as a consonant.
  return (
    semAcentos(principio)
      .replace('ACIDO ', '')
      .slice(0, 6)
      .replace(/[^AEIOU]+$/, '') + sufixo
  );
}
