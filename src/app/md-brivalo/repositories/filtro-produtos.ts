import { semAcento } from '../../esquema/tabela';
import {
  contem,
  contemPalavra,
  emLista,
  fixo,
  juntaTrechos,
  onde,
  type Opcional,
  ordemDe,
  sql,
  type Trecho,
  valor,
} from '../../public/providers/banco/trecho';
import type { OpcaoBuscaProduto } from '../model/opcao-busca-produto';
import { outrasFormas } from '../regras/formas-do-produto';
import { eCodigoDeBarras } from '../regras/opcoes-da-busca';

/** The column that each option of the product search looks in. */
const BUSCA_DE_PRODUTOS: Record<OpcaoBuscaProduto, string> = {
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

/** From the condition on a supplier, or on a promotion of these companies, to their products. */
const CAMINHO: Partial<Record<OpcaoBuscaProduto, (condicao: Trecho, empresasIds: readonly number[]) => Trecho>> = {
  Forn: (condicao) => sql`prod.fabricanteId IN (SELECT forn.id FROM fabricante forn WHERE ${condicao})`,
  Prom: (condicao, empresasIds) => sql`prod.id IN (
    SELECT pp.produtoId
      FROM promocao promo JOIN promocao_produto pp ON pp.promocaoId = promo.id AND pp.empresaId = promo.empresaId
      ${onde([condicao, dasEmpresas('promo.empresaId', empresasIds)])})`,
};

const CODIGO = /^\d{1,15}$/;
const POR_NOME = semAcento('prod.nome');

/** The orders of the product lists, by the key that the screen keeps. */
const ORDEM_DE_PRODUTOS = {
  nome: POR_NOME,
  codigo: 'prod.id',
  fornecedor: `${semAcento('fab.nome')}, ${POR_NOME}`,
  estoque: `estoque DESC, ${POR_NOME}`,
};

/** A text that narrows the list; with an option, the exact name that a list of suppliers, brands and so on offered. */
export interface DescricaoProduto {
  texto: string;
  opcao?: OpcaoBuscaProduto;
}

/** What narrows and sorts a list of products. An empty choice narrows nothing. */
export interface FiltroProdutos {
  /** Each of its words must be found. */
  texto?: string;
  /** The chips: a product matches with any of them. */
  descricoes?: readonly DescricaoProduto[];
  /** Where text and chips are looked for; in the name when no option is chosen. */
  opcoes?: readonly OpcaoBuscaProduto[];
  comecaCom?: boolean;
  apenasComEstoque?: boolean;
  nomeGrupoProduto?: string;
  /** Whether its sale is controlled. */
  controlado?: boolean;
  principioAtivo?: string;
  /** Only what sells in this city. */
  cidadeId?: number;
  /** Only what was neither in stock nor sold before this day, yyyy-mm-dd. */
  novosDesde?: string;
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

/**
 * A list sorted by name begins with the product that has exactly the code searched, then come the names that begin with
 * the first word.
 */
export function ordemDosProdutos({ ordem, texto = '', opcoes = [] }: FiltroProdutos): Trecho {
  const codigo = texto.trim();
  const pelosCodigos = !opcoes.length || opcoes.includes('Cód') || opcoes.includes('Desc');
  const exato = !ordem && pelosCodigos && CODIGO.test(codigo) && sql`prod.id = ${valor(Number(codigo))} DESC, `;
  const [palavra = ''] = codigo.match(PALAVRA) ?? [];
  const peloNome = !opcoes.length || opcoes.includes('Desc');
  // One or two letters are in most names: the page would wait for all of them.
  const noInicio =
    !ordem &&
    !exato &&
    peloNome &&
    palavra.length > 2 &&
    sql`CASE WHEN ${contem([BUSCA_DE_PRODUTOS.Desc], palavra, true)} THEN 0 ELSE 1 END, `;
  return sql`${exato}${noInicio}${ordemDe(ORDEM_DE_PRODUTOS, ordem)}`;
}

/** The conditions on a product `prod`. Promotions and price tables are those of the companies, or of all. */
export function condicoesDeProdutos(filtro: FiltroProdutos, empresasIds: readonly number[]): Opcional[] {
  const { nomeGrupoProduto, controlado, principioAtivo, cidadeId, novosDesde, recomendacao } = filtro;
  const texto = filtro.texto?.trim();
  const descricoes = filtro.descricoes?.filter((descricao) => descricao.texto.trim()) ?? [];
  const buscas = descricoes.map(({ texto, opcao }) =>
    opcao
      ? noLugar(opcao, sql`${fixo(BUSCA_DE_PRODUTOS[opcao])} = ${valor(texto)}`, empresasIds)
      : buscaDeProduto(texto, empresasIds, filtro.opcoes),
  );
  return [
    texto && buscaDeProduto(texto, empresasIds, filtro.opcoes, filtro.comecaCom),
    juntaTrechos(buscas, ' OR '),
    nomeGrupoProduto && sql`prod.nomeGrupoProduto = ${valor(nomeGrupoProduto)}`,
    controlado !== undefined && sql`COALESCE(prod.controlado, 0) = ${valor(controlado)}`,
    principioAtivo && sql`prod.principioAtivo = ${valor(principioAtivo)}`,
    cidadeId !== undefined &&
      sql`prod.id IN (SELECT ppc.produtoId FROM PRODUTO_POR_CIDADE ppc WHERE ppc.cidadeId = ${valor(cidadeId)})`,
    novosDesde &&
      sql`NOT EXISTS (SELECT 1 FROM estoque_lote antigo
                       WHERE antigo.produtoId = prod.id AND antigo.dataEntrada < ${valor(novosDesde)})
          AND NOT EXISTS (SELECT 1 FROM item_pedido ip JOIN pedido ped ON ped.id = ip.pedidoId
                           WHERE ip.produtoId = prod.id AND ped.dataPedido < ${valor(novosDesde)})`,
    filtro.tabelaPreco &&
      sql`prod.id IN (SELECT tpp.produtoId
                        FROM TABELA_PRECO t
                        JOIN TABELA_PRECO_PRODUTO tpp ON tpp.tabelaPrecoId = t.id AND tpp.empresaId = t.empresaId
                       ${onde([sql`t.descricao = ${valor(filtro.tabelaPreco)}`, dasEmpresas('t.empresaId', empresasIds)])})`,
    recomendacao &&
      sql`prod.id IN (SELECT nc.produtoId FROM NC_RECOMENDACAO nc
                       WHERE nc.argumentoId = ${valor(recomendacao.argumentoId)}
                         AND nc.clienteId = ${valor(recomendacao.clienteId)})`,
  ];
}

/** Names have signs where nobody types them: "C/ 30", "AMOXICILINA + CLAVULANATO". Those of a number count. */
const PALAVRA = /(\d+[.,])*[\p{L}\p{N}]+%?/gu;

/** All words of the text, in any order; or a name that begins with it. */
function buscaDeProduto(
  texto: string,
  empresasIds: readonly number[],
  opcoes?: readonly OpcaoBuscaProduto[],
  comecaCom = false,
): Trecho {
  const palavras = (!comecaCom && texto.match(PALAVRA)) || [texto];
  const buscas = palavras.map((palavra) => buscaDePalavra(palavra, empresasIds, opcoes, comecaCom));
  return sql`(${juntaTrechos(buscas, ') AND (')})`;
}

/**
 * The text in any of the places that the options name. A number beside names may also be a product's code. A barcode is
 * one wherever the options look; labels and ERPs differ in the zeros in front of it.
 */
function buscaDePalavra(
  texto: string,
  empresasIds: readonly number[],
  opcoes: readonly OpcaoBuscaProduto[] = [],
  comecaCom = false,
): Trecho {
  if (eCodigoDeBarras(texto)) return contem([BUSCA_DE_PRODUTOS.Barra], texto.trim().replace(/^0+/, ''));
  const lugares = opcoes.length ? opcoes : (['Desc'] as const);
  const buscas = lugares.map((opcao) =>
    noLugar(opcao, contem([BUSCA_DE_PRODUTOS[opcao]], texto, comecaCom), empresasIds),
  );
  if (lugares.includes('Desc') && CODIGO.test(texto)) buscas.push(sql`prod.id = ${valor(Number(texto))}`);
  if (lugares.includes('Desc') && !comecaCom) {
    buscas.push(...outrasFormas(texto).map((forma) => contemPalavra(BUSCA_DE_PRODUTOS.Desc, forma)));
  }
  return juntaTrechos(buscas, ' OR ');
}

function noLugar(opcao: OpcaoBuscaProduto, condicao: Trecho, empresasIds: readonly number[]): Trecho {
  return CAMINHO[opcao]?.(condicao, empresasIds) ?? condicao;
}

function dasEmpresas(coluna: string, empresasIds: readonly number[]): Opcional {
  return empresasIds.length > 0 && emLista(coluna, empresasIds);
}
