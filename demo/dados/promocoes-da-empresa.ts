import { type Empresa, FILIAL } from './empresas.ts';
import type { Gerador } from './gerador.ts';
import { ATACADO } from './precos.ts';
import { type Produto, produtoNa } from './produtos.ts';
import { umEmCada } from './sorteio.ts';

interface PromocaoDaLista {
  id: number;
  descricao: string;
  /** A open, F and S closed, L one stock batch. */
  tipo: 'A' | 'F' | 'S' | 'L';
  /** From this quantity on, this discount in percent. */
  degraus: readonly (readonly [quantidade: number, desconto: number])[];
  produtos: Produto[];
  /** Comes with the product of the promotion. */
  brinde?: Produto;
  /** The promotion sets the price itself. */
  comPreco?: CondicoesDoPreco;
  /** Products of one supplier that the order must hold. */
  mix?: number;
  /** Units that the order must hold. */
  minimo?: number;
  /** Days to pay. */
  prazo?: number;
  /** The only term of an order that gets it; missing: 28 days. */
  prazoId?: number;
  /** The only price table that it is granted under; missing: the general one. */
  tabelaPrecoId?: number;
}

interface CondicoesDoPreco {
  /** Percent. */
  desconto_comercial: number;
  desconto_financeiro: number;
  /** N: neither discount nor price can be typed. */
  flexivel: 'S' | 'N';
}

export type Promocao = PromocaoDaLista & { comissao: number; cmvMinimo: number };

/** An id names another promotion in each company, of another kind even. */
export function promocoesDa(
  empresa: Empresa,
  { conta: { emTipoIntegracao }, grande }: Gerador,
  todos: readonly Produto[],
): Promocao[] {
  const produtos = todos.map((produto) => produtoNa(empresa, produto));
  const promocoes = [
    ...(empresa === FILIAL ? daFilial(produtos) : daMatriz(produtos)),
    ...(emTipoIntegracao === 'SAP' ? [noAtacado(empresa, produtos)] : []),
    ...(grande ? [noAniversario(produtos)] : []),
  ];
  const daIntegracao =
    emTipoIntegracao === 'PIRETH'
      ? [...deUmProduto(empresa, produtos), ...promocoes.filter(({ tipo }) => tipo === 'F' || tipo === 'S')]
      : promocoes;
  const margem = empresa === FILIAL ? { comissao: 1.5, cmvMinimo: 76 } : { comissao: 2, cmvMinimo: 80 };
  return daIntegracao.map((promocao) => {
    const { id } = promocao;
    return { ...promocao, comissao: margem.comissao + (id % 4) / 10, cmvMinimo: margem.cmvMinimo - (id % 5) };
  });
}

function daMatriz(produtos: readonly Produto[]): PromocaoDaLista[] {
  return [
    {
      id: 501,
      descricao: 'LEVE MAIS GENÉRICOS',
      tipo: 'A',
      degraus: [
        [5, 12],
        [20, 15],
        [60, 18],
      ],
      produtos: doGrupo(produtos, 'GENÉRICOS', 0, 40),
      minimo: 20,
    },
    {
      id: 502,
      descricao: 'SEMANA DA HIGIENE E BELEZA',
      tipo: 'A',
      degraus: [[3, 15]],
      produtos: doGrupo(produtos, 'HIGIENE E BELEZA', 0, 60),
      mix: 3,
      prazoId: 1,
    },
    {
      id: 503,
      descricao: 'KIT GRIPE E RESFRIADO',
      tipo: 'F',
      degraus: [[1, 16]],
      produtos: doGrupo(produtos, 'GENÉRICOS', 40, 46),
    },
    {
      id: 504,
      descricao: 'KIT PRIMEIROS CUIDADOS DO BEBÊ',
      tipo: 'F',
      degraus: [[2, 14]],
      produtos: doGrupo(produtos, 'HIGIENE E BELEZA', 60, 64),
    },
    {
      id: 505,
      descricao: 'PACOTE FECHADO DE SIMILARES',
      tipo: 'S',
      degraus: [[10, 20]],
      produtos: doGrupo(produtos, 'SIMILARES', 0, 8),
    },
    {
      id: 506,
      descricao: 'LOTE PRÓXIMO DO VENCIMENTO',
      tipo: 'L',
      degraus: [[1, 30]],
      produtos: produtos.filter(({ vencimento }) => vencimento === 2).slice(0, 30),
    },
  ];
}

function daFilial(produtos: readonly Produto[]): PromocaoDaLista[] {
  return [
    {
      id: 501,
      descricao: 'GENÉRICOS DA ESTAÇÃO',
      tipo: 'A',
      degraus: [
        [10, 7],
        [40, 11],
      ],
      produtos: doGrupo(produtos, 'GENÉRICOS', 20, 60),
      mix: 2,
      prazo: 21,
    },
    {
      id: 502,
      descricao: 'BELEZA EM DOBRO',
      tipo: 'A',
      degraus: [[6, 9]],
      produtos: doGrupo(produtos, 'HIGIENE E BELEZA', 30, 90),
      mix: 5,
      minimo: 12,
    },
    {
      id: 503,
      descricao: 'KIT GRIPE E RESFRIADO',
      tipo: 'F',
      degraus: [[2, 10]],
      produtos: doGrupo(produtos, 'GENÉRICOS', 42, 47),
    },
    {
      id: 504,
      descricao: 'FRALDAS E CUIDADOS',
      tipo: 'A',
      degraus: [[4, 8]],
      produtos: doGrupo(produtos, 'HIGIENE E BELEZA', 62, 70),
    },
    {
      id: 505,
      descricao: 'KIT SIMILARES',
      tipo: 'F',
      degraus: [[3, 13]],
      produtos: doGrupo(produtos, 'SIMILARES', 4, 9),
    },
    {
      id: 506,
      descricao: 'ÚLTIMAS UNIDADES DO LOTE',
      tipo: 'L',
      degraus: [[1, 25]],
      produtos: produtos.filter(({ vencimento }) => vencimento === 2).slice(15, 45),
    },
  ];
}

/** Some of its products have another promotion under the general price table. */
function noAtacado(empresa: Empresa, produtos: readonly Produto[]): PromocaoDaLista {
  return {
    id: 507,
    descricao: 'OFERTAS DO ATACADO',
    tipo: 'A',
    degraus: [[5, empresa === FILIAL ? 16 : 22]],
    produtos: [...doGrupo(produtos, 'GENÉRICOS', 0, 60), ...doGrupo(produtos, 'SIMILARES', 10, 40)],
    tabelaPrecoId: ATACADO,
  };
}

/** A large distributor has thousands of products on offer. */
function noAniversario(produtos: readonly Produto[]): PromocaoDaLista {
  return {
    id: 508,
    descricao: 'ANIVERSÁRIO DA DISTRIBUIDORA',
    tipo: 'A',
    degraus: [
      [1, 12],
      [12, 15],
    ],
    produtos: produtos.filter(umEmCada(10)),
  };
}

const CONDICOES: readonly CondicoesDoPreco[] = [
  { desconto_comercial: 7.5, desconto_financeiro: 1, flexivel: 'S' },
  { desconto_comercial: 0, desconto_financeiro: 0, flexivel: 'N' },
  { desconto_comercial: 5, desconto_financeiro: 2.5, flexivel: 'S' },
  { desconto_comercial: 4, desconto_financeiro: 0, flexivel: 'N' },
];

/** Above what the price tables give. */
const PASSOS = [
  [6, 12],
  [24, 15],
] as const;
const PASSOS_NA_FILIAL = [[12, 11]] as const;

/** One product each, since the price stands in the promotion. Every third one gives more to who buys more. */
function deUmProduto(empresa: Empresa, produtos: readonly Produto[]): PromocaoDaLista[] {
  const naFilial = empresa === FILIAL;
  const passos = naFilial ? PASSOS_NA_FILIAL : PASSOS;
  return produtos.filter(umEmCada(120)).map((produto, i) => {
    const condicoes = CONDICOES[i % CONDICOES.length];
    const desconto_comercial = condicoes.desconto_comercial && condicoes.desconto_comercial - (naFilial ? 1.5 : 0);
    return {
      id: 601 + i,
      descricao: `PROMOÇÃO ${produto.nome}`,
      tipo: 'A',
      degraus: i % 3 === 2 ? passos : [[0, desconto_comercial]],
      produtos: [produto],
      brinde: produtos[naFilial ? 30 + i : i],
      comPreco: { ...condicoes, desconto_comercial },
    };
  });
}

function doGrupo(produtos: readonly Produto[], grupo: string, de: number, ate: number): Produto[] {
  return produtos.filter(({ apresentacao }) => apresentacao.grupo === grupo).slice(de, ate);
}
