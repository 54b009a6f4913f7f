/*
 * Defines the price tables of the distributor and turns them into rows, both of the tables
 * themselves and of each product's price in them. The head office's tables are the base, and the
 * branch's differences are laid over them when tabelasDe is asked for that company. A price takes
 * two steps: produtoNa first adjusts the product to the company, then precoNaTabela applies the
 * table's factor. The generated orders use the same two functions, so their prices agree with the
 * stored ones.
 */
import { type Empresa, EMPRESAS, FILIAL, MATRIZ } from './empresas.ts';
import type { Gerador, LinhaDe } from './gerador.ts';
import { type Produto, produtoNa } from './produtos.ts';
import { centavos, umEmCada } from './sorteio.ts';

/** From this quantity on, at most this discount in percent. */
type Faixa = readonly [quantidade: number, desconto: number];

/**
 * Entries of TABELAS serve the head office as they stand and are shared between calls, so they
 * must not be changed in place.
 */
export interface TabelaPreco {
  id: number;
  descricao: string;
  /** On the product's list price. */
  fator: number;
  /**
   * In rising order of quantity, the first from 1 unit on. At least one is needed, because
   * linhaDePreco and the orders read the first without a check; a row has room for five.
   */
  faixas: readonly Faixa[];
  /**
   * Percent of the net value. Several columns of the rows are derived from it too, such as the
   * minimum price.
   */
  comissao: number;
  /** Names the operation type of its orders; missing: 1. */
  valorPacote?: number;
  valorMinimoPedido: number;
  /** Validity in days from today. */
  dias: number;
  /** Only clients of a chain. */
  restrita?: boolean;
  /** Reached from another table, not chosen in the header. */
  complementar?: boolean;
  promocional?: boolean;
  soNaGrande?: boolean;
  /**
   * Tells which products the table prices; missing: all of them.
   */
  precifica?: (produto: Produto) => boolean;
}

/** Ids of the tables that other data speak of. */
export const GERAL = 1;
/**
 * These ids are also keys of the overrides by table in prazos.ts and by branch below, so a new
 * number must suit both.
 */
export const ATACADO = 2;
export const GENERICOS = 3;
export const REDES = 5;

/**
 * As the head office has them; ids must be unique, since tables are looked up by id.
 */
const TABELAS: readonly TabelaPreco[] = [
  {
    id: GERAL,
    descricao: 'TABELA GERAL',
    fator: 1,
    faixas: [
      [1, 10],
      [24, 12],
      [96, 14],
    ],
    comissao: 3,
    valorMinimoPedido: 150,
    dias: 180,
  },
  {
    id: ATACADO,
    descricao: 'ATACADO',
    fator: 0.95,
    faixas: [[1, 6]],
    comissao: 2,
    valorPacote: 2,
    valorMinimoPedido: 800,
    dias: 180,
  },
  {
    id: GENERICOS,
    descricao: 'GENÉRICOS EM QUANTIDADE',
    fator: 0.98,
    faixas: [
      [1, 5],
      [12, 9],
      [36, 13],
      [72, 17],
      [144, 20],
    ],
    comissao: 2.5,
    valorMinimoPedido: 150,
    dias: 60,
    complementar: true,
    // Reads only the presentation, which is the same in both companies, so it does not matter
    // whether the product has been priced for one yet.
    precifica: ({ apresentacao }) => apresentacao.generico,
  },
  {
    id: 4,
    descricao: 'OFERTA DA SEMANA',
    fator: 0.88,
    faixas: [[1, 0]],
    comissao: 1.5,
    valorMinimoPedido: 150,
    dias: 3,
    complementar: true,
    promocional: true,
    // Ids 108, 120 and so on. The branch takes a remainder of 6 instead (102, 114), so no product
    // is in this table at both.
    precifica: ({ id }) => id % 12 === 0,
  },
  {
    id: REDES,
    descricao: 'REDES ASSOCIADAS',
    fator: 0.93,
    faixas: [[1, 8]],
    comissao: 2,
    valorPacote: 2,
    valorMinimoPedido: 1500,
    dias: 365,
    restrita: true,
  },
  {
    id: 6,
    descricao: 'HOSPITALAR',
    fator: 0.97,
    faixas: [[1, 7]],
    comissao: 2,
    valorMinimoPedido: 500,
    dias: 180,
    soNaGrande: true,
  },
  {
    id: 7,
    descricao: 'CONVÊNIOS',
    fator: 1.02,
    faixas: [[1, 12]],
    comissao: 3.5,
    valorPacote: 2,
    valorMinimoPedido: 150,
    dias: 180,
    soNaGrande: true,
  },
];

/** Where the branch differs. */
const NA_FILIAL: Record<number, Partial<TabelaPreco>> = {
  [GERAL]: {
    faixas: [
      [1, 8],
      [48, 11],
    ],
    comissao: 2.8,
    valorPacote: 2,
    valorMinimoPedido: 250,
  },
  2: { fator: 0.96, faixas: [[1, 5]], comissao: 1.8, valorMinimoPedido: 1000 },
  [GENERICOS]: {
    faixas: [
      [1, 4],
      [24, 10],
    ],
    comissao: 2.2,
    valorMinimoPedido: 250,
  },
  4: { descricao: 'QUEIMA DE ESTOQUE', fator: 0.9, precifica: ({ id }) => id % 12 === 6 },
  [REDES]: { fator: 0.94, faixas: [[1, 6]], valorMinimoPedido: 1200 },
};

/**
 * The overlay is shallow: a list of bands replaces the whole base list, so the general table has
 * three bands at the head office but two at the branch. Tables without an entry in NA_FILIAL keep
 * their base values. The branch is recognised by identity, so pass FILIAL itself and not a copy.
 * Without a company the values are the head office's, while the ids are the same for both.
 */
export function tabelasDe({ grande }: Gerador, empresa: Empresa = MATRIZ): readonly TabelaPreco[] {
  return TABELAS.filter(({ soNaGrande }) => grande || !soNaGrande).map((tabela) =>
    empresa === FILIAL ? { ...tabela, ...NA_FILIAL[tabela.id] } : tabela,
  );
}

/** Of a product; each company has its own. */
const CLASSES_DE_PRECO = ['A', 'B', 'C'];

export function geraPrecos(gerador: Gerador, produtos: readonly Produto[]): void {
  // A complementary table is reachable from others but does not lead to them, hence the two
  // opposite flags. The minimum instalment grows with commission and company id: 3% and id 1 give
  // 50 + 60 + 10 = 120.
  gerador.insere(
    'TABELA_PRECO',
    EMPRESAS.flatMap((empresa) =>
      tabelasDe(gerador, empresa).map((tabela) => ({
        id: tabela.id,
        descricao: tabela.descricao,
        empresaId: empresa.id,
        dataHoraFim: `${gerador.dia(tabela.dias)} 23:59:59`,
        restringeCliente: Number(tabela.restrita ?? false),
        acessaOutrasCondicoes: Number(!tabela.complementar),
        acessivelOutrasCondicoes: Number(tabela.complementar ?? false),
        promocional: Number(tabela.promocional ?? false),
        negociaDesconto: Number(!tabela.promocional),
        valorMinimoPedido: tabela.valorMinimoPedido,
        valorMinimoParcela: 50 + tabela.comissao * 20 + 10 * empresa.id,
        valorPacote: tabela.valorPacote ?? 1,
        consideraPrazoCadastroCliente: Number(tabela.id === 2),
      })),
    ),
  );
  // Passed as a generator, so this code never holds the rows for every company, table and product
  // in one array.
  gerador.insere('TABELA_PRECO_PRODUTO', precos(gerador, produtos));
  // The company's position shifts the class: product 101 gets C in the first company (101 % 3 = 2)
  // and A in the second.
  gerador.insere(
    'PRECO',
    EMPRESAS.flatMap((empresa, i) =>
      produtos.map((produto) => ({
        produtoId: produto.id,
        empresaId: empresa.id,
        classePreco: CLASSES_DE_PRECO[(produto.id + i) % CLASSES_DE_PRECO.length],
        preco: produtoNa(empresa, produto).preco,
      })),
    ),
  );
}

/**
 * Expects the product as produtoNa returns it; the company's factor is not applied here. A price
 * of 10.00 becomes 9.50 in the wholesale table of the head office.
 */
export function precoNaTabela(produto: Produto, tabela: TabelaPreco): number {
  return centavos(produto.preco * tabela.fator);
}

function* precos(gerador: Gerador, produtos: readonly Produto[]): Generator<LinhaDePreco> {
  // The test sees the product before company pricing, and only the products that pass it are
  // priced and yielded.
  for (const empresa of EMPRESAS)
    for (const tabela of tabelasDe(gerador, empresa))
      for (const produto of produtos)
        if (tabela.precifica?.(produto) ?? true) yield linhaDePreco(produtoNa(empresa, produto), tabela, empresa.id);
}

type LinhaDePreco = Partial<LinhaDe<'TABELA_PRECO_PRODUTO'>>;

/** `produto` as the company prices it. */
export function linhaDePreco(produto: Produto, tabela: TabelaPreco, empresaId: number): LinhaDePreco {
  const preco = precoNaTabela(produto, tabela);
  // The first band doubles as the plain discount of the row.
  const [, desconto] = tabela.faixas[0];
  // Tables with fewer than five bands leave the rest undefined, which is why the columns from the
  // second band on use optional access.
  const [f1, f2, f3, f4, f5] = tabela.faixas;
  // The minimum price lies above cost by twice the commission: cost 10.00 at 3% gives 10.60. Some
  // products get a fixed price for the second band, two points below its discount: 10.00 with a
  // 12% band becomes 8.60.
  return {
    tabelaPrecoId: tabela.id,
    produtoId: produto.id,
    empresaId,
    atacadoVarejo: 1,
    precoProduto: preco,
    precoMinimo: centavos(produto.custo * (1 + tabela.comissao / 50)),
    precoTabela: preco,
    precoCusto: produto.custo,
    cmv: 90 - 2 * tabela.comissao,
    percentualDesconto: desconto,
    percentualDescontoAVista: tabela.promocional ? 0 : tabela.comissao - 1,
    percentualgordura: desconto,
    quantidadeMinima: 1,
    quantidadeMaxima: tabela.promocional ? 60 : 0,
    quantidade1: f1[0],
    quantidade2: f2?.[0],
    quantidade3: f3?.[0],
    quantidade4: f4?.[0],
    quantidade5: f5?.[0],
    percentualDesconto1: f1[1],
    percentualDesconto2: f2?.[1],
    percentualDesconto3: f3?.[1],
    percentualDesconto4: f4?.[1],
    percentualDesconto5: f5?.[1],
    precoFixo2: f2 && umEmCada(30)(produto) ? centavos(preco * (1 - (f2[1] + 2) / 100)) : undefined,
    comissao: tabela.comissao,
    comissaoProduto: tabela.comissao,
    valorFabrica: centavos(produto.preco * 1.1),
    valorMaxConsumidor: centavos(produto.preco * 1.52),
    valorFarmaciaPopular: produto.apresentacao.generico ? centavos(produto.preco * 0.9) : 0,
    valorUltimaCompra: produto.custo,
    conta_corrente: tabela.promocional ? 'N' : 'S',
    flexivel: tabela.promocional ? 'N' : 'S',
    tipoTabelaDescricao: tabela.promocional ? 'PROMOÇÃO' : 'NORMAL',
    apresentacao: 'UN',
    quantidadePrazoMaximo: produto.apresentacao.controlado ? 35 : 0,
    linhaId: produto.apresentacao.remedio ? 1 : 2,
  };
}
