import { semAcento } from '../../esquema/tabela';
import { contem, juntaTrechos, type Trecho, type ValorSql } from '../../public/providers/banco/trecho';

/** The options of the product search, as the screens name them, and the column that each looks in. */
const BUSCA_DE_PRODUTOS = {
  Desc: 'prod.nome',
  Cód: 'prod.id',
  Barra: 'prod.codigoBarra',
  'P.A': 'prod.principioAtivo',
  Ref: 'prod.nomeGenerico',
  Orig: 'prod.produtoReferencia',
  Aplic: 'prod.informacaoAdicional',
  'G. Prod': 'prod.nomeGrupoProduto',
  'Desc. Marca': 'prod.descricaoMarca',
  Forn: 'forn.nome',
  Prom: 'promo.descricao',
};

export type OpcaoBuscaProduto = keyof typeof BUSCA_DE_PRODUTOS;

/** From the condition on a supplier or a promotion to their products. */
const CAMINHO: Partial<Record<OpcaoBuscaProduto, (condicao: string) => string>> = {
  Forn: (condicao) => `prod.fabricanteId IN (SELECT forn.id FROM fabricante forn WHERE ${condicao})`,
  Prom: (condicao) =>
    `prod.id IN (SELECT pp.produtoId
                   FROM promocao promo
                   JOIN promocao_produto pp ON pp.promocaoId = promo.id AND pp.empresaId = promo.empresaId
                  WHERE ${condicao})`,
};

const POR_NOME = semAcento('prod.nome');

/** The orders of the product lists, by the key that the screen keeps. */
export const ORDEM_DE_PRODUTOS = {
  nome: POR_NOME,
  codigo: 'prod.id',
  fornecedor: `${semAcento('fab.nome')}, ${POR_NOME}`,
  estoque: `estoque DESC, ${POR_NOME}`,
};

/** What narrows and sorts a list of products. An empty choice narrows nothing. */
export interface FiltroProdutos {
  texto?: string;
  /** The chips: a product matches with any of them. */
  descricoes?: readonly string[];
  /** Where text and chips are looked for; in the name when no option is chosen. */
  opcoes?: readonly OpcaoBuscaProduto[];
  comecaCom?: boolean;
  apenasComEstoque?: boolean;
  nomeGrupoProduto?: string;
  /** Name of a price table that must price the product. */
  tabelaPreco?: string;
  /** Only what this argument recommends to the client. */
  recomendacao?: { argumentoId: number; clienteId: number };
  /** A key of `ORDEM_DE_PRODUTOS`; any other text sorts by name. */
  ordem?: string;
  /** A page of the list: at most `limite` rows after the first `offset`. Accounts have some 30,000 products. */
  limite?: number;
  offset?: number;
}

/** The conditions on a product `prod`. */
export function condicoesDeProdutos(filtro: FiltroProdutos): Trecho[] {
  const condicoes: Trecho[] = [];
  const exige = (sql: string, ...valores: ValorSql[]) => condicoes.push({ sql, valores });
  const { opcoes, comecaCom, recomendacao } = filtro;

  for (const textos of [[filtro.texto ?? ''], filtro.descricoes ?? []]) {
    const buscas = textos.filter((t) => t.trim()).map((texto) => buscaDeProduto(texto, opcoes, comecaCom));
    if (buscas.length) condicoes.push(juntaTrechos(buscas, ' OR '));
  }
  if (filtro.nomeGrupoProduto) exige('prod.nomeGrupoProduto = ?', filtro.nomeGrupoProduto);
  if (filtro.tabelaPreco) {
    exige(
      `prod.id IN (SELECT tpp.produtoId
                     FROM TABELA_PRECO t
                     JOIN TABELA_PRECO_PRODUTO tpp ON tpp.tabelaPrecoId = t.id AND tpp.empresaId = t.empresaId
                    WHERE t.descricao = ?)`,
      filtro.tabelaPreco,
    );
  }
  if (recomendacao) {
    exige(
      'prod.id IN (SELECT nc.produtoId FROM NC_RECOMENDACAO nc WHERE nc.argumentoId = ? AND nc.clienteId = ?)',
      recomendacao.argumentoId,
      recomendacao.clienteId,
    );
  }
  return condicoes;
}

/** The text in any of the places that the options name. */
function buscaDeProduto(texto: string, opcoes: readonly OpcaoBuscaProduto[] = [], comecaCom = false): Trecho {
  const buscas = (opcoes.length ? opcoes : (['Desc'] as const)).map((opcao) => {
    const { sql, valores } = contem([BUSCA_DE_PRODUTOS[opcao]], texto, comecaCom);
    return { sql: CAMINHO[opcao]?.(sql) ?? sql, valores };
  });
  return juntaTrechos(buscas, ' OR ');
}
