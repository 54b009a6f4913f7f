/*
 * Shapes lists of products for paper: which columns they get under the flags of the account, and
 * which header entries tell the reader where the prices hold. The column lists build on one
 * another, from stock to price to promotion, so a change in the base reaches every list here. Each
 * list is a `FormaDaLista`, whose `completa` takes the finished document and returns a copy with a
 * file name, a subject and header entries of its own.
 */
import type { Coluna, Documento } from '../../public/arquivos/documento';
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import type { ProdutoListagemDto } from '../model/produto-listagem.dto';
import type { FormaDaLista } from './relatorio.util';

type Produto = Pick<ProdutoListagemDto, 'id' | 'nome' | 'nomeFabricante' | 'estoque' | 'unidade'>;
export type ProdutoNoPapel = Produto & Pick<ProdutoListagemDto, 'preco' | 'tabelaPrecoNome'>;
export type ProdutoEmPromocao = ProdutoNoPapel &
  Pick<ProdutoListagemDto, 'promocaoOferecida' | 'precoPromocao' | 'minimoDaPromocao' | 'fimDaPromocao'>;

type FlagsDoEstoque = Pick<
  FlagsDaConta,
  'ocultaEstoqueGeral' | 'hideEstoque' | 'usaEstoqueAmb' | 'quantidadeMaximaParaExibicaoDeEstoque'
>;

/** With the stock only where the account shows all units of it. */
export function colunasDoProduto(flags: FlagsDoEstoque): readonly Coluna<Produto>[] {
  const { ocultaEstoqueGeral, hideEstoque, usaEstoqueAmb, quantidadeMaximaParaExibicaoDeEstoque } = flags;
  // One reason is enough to drop the column. A maximum of 100 hides it even with the other three
  // flags off, since a capped figure would not be the whole stock; a maximum of 0 counts as no
  // cap.
  const oculto = ocultaEstoqueGeral || hideEstoque || usaEstoqueAmb || quantidadeMaximaParaExibicaoDeEstoque > 0;
  return [
    { titulo: 'Cód.', campo: 'id', formato: 'codigo' },
    { titulo: 'Produto', campo: 'nome' },
    { titulo: 'Fornecedor', campo: 'nomeFabricante' },
    ...(oculto ? [] : [{ titulo: 'Estoque', campo: 'estoque', formato: 'numero' } as const]),
    { titulo: 'Unidade', campo: 'unidade', formato: 'codigo' },
  ];
}

export const TABELA_DE_PRECO: Coluna<ProdutoNoPapel> = { titulo: 'Tabela de preço', campo: 'tabelaPrecoNome' };

type FlagsDosPrecos = FlagsDoEstoque & Pick<FlagsDaConta, 'casasDecimais'>;

/**
 * The price goes last, so `listaDePromocoes` can set the promotion's columns right beside it.
 */
export function colunasComPreco(flags: FlagsDosPrecos): readonly Coluna<ProdutoNoPapel>[] {
  const preco = {
    titulo: 'Preço',
    campo: 'preco',
    formato: 'reais',
    casas: flags.casasDecimais,
    opcional: true,
  } as const;
  return [...colunasDoProduto(flags), preco];
}

/** The products of a search, at the prices of these companies. */
export function listaDeProdutos(flags: FlagsDosPrecos, empresas: string): FormaDaLista<ProdutoNoPapel> {
  return {
    colunas: colunasComPreco(flags),
    // The order decides the header: the companies come first, the price table after them.
    completa: (documento) => comTabela(comEstabelecimento(documento, empresas)),
  };
}

/** The products of promotions, each with what it costs there, and until when. */
export function listaDePromocoes(flags: FlagsDosPrecos, empresas: string): FormaDaLista<ProdutoEmPromocao> {
  return {
    completa: (documento) => comEstabelecimento(documento, empresas),
    colunas: [
      ...colunasComPreco(flags),
      { titulo: 'Promoção', campo: 'promocaoOferecida' },
      { titulo: 'Na promoção', campo: 'precoPromocao', formato: 'reais', casas: flags.casasDecimais },
      { titulo: 'A partir de', campo: 'minimoDaPromocao', opcional: true },
      { titulo: 'Até', campo: 'fimDaPromocao', formato: 'data' },
    ],
  };
}

function comEstabelecimento<L>(documento: Documento<L>, empresas: string): Documento<L> {
  // Builds a new object, so the caller's document stays as it was. Entries already in `dados` keep
  // their place above the companies.
  return {
    ...documento,
    arquivo: `${documento.titulo} ${empresas}`,
    assunto: empresas,
    dados: [...(documento.dados ?? []), ['Estabelecimento', empresas]],
  };
}

/** Says where the prices come from: over the list, or beside each product where they come from several tables. */
function comTabela(documento: Documento<ProdutoNoPapel>): Documento<ProdutoNoPapel> {
  const linhas = documento.blocos.flatMap((bloco) => bloco.linhas);
  // Counts only tables of products that have a price, each once. A price without a table name is
  // an entry of its own: null beside 'GERAL' makes two, and the column appears.
  const tabelas = [...new Set(linhas.flatMap(({ preco, tabelaPrecoNome }) => (preco ? [tabelaPrecoNome] : [])))];
  if (tabelas.length > 1) return { ...documento, colunas: [...documento.colunas, TABELA_DE_PRECO] };
  // One name at most is left here. A null one reads 'Preço de venda', and a list without any price
  // leaves the entry blank.
  const unica = tabelas.map((nome) => nome ?? 'Preço de venda');
  return { ...documento, dados: [...(documento.dados ?? []), ['Tabela de preço', unica.join()]] };
}
