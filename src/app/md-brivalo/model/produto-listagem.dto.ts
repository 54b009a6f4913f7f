import type { ProdutoModel } from './produto.model';

/** What the lists show of a product or hand on with it; the long texts stay in the table. */
export const COLUNAS_DA_LISTAGEM = [
  'id',
  'nome',
  'nomeGenerico',
  'principioAtivo',
  'produtoReferencia',
  'codigoBarra',
  'fabricanteId',
  'codigoGrupoProduto',
  'nomeGrupoProduto',
  'descricaoMarca',
  'imagemProdutoUlr',
  'unidade',
  'controlado',
  'statusVencimento',
  'precoMedio',
  'precoVenda',
  'precoVenda2',
  'precoVenda3',
] as const satisfies readonly (keyof ProdutoModel)[];

/** A row of the product lists, and what is handed to the negotiation windows. */
export interface ProdutoListagemDto extends Pick<ProdutoModel, (typeof COLUNAS_DA_LISTAGEM)[number]> {
  nomeFabricante: string | null;
  fatorConversao?: number;
  empresaDescricao: string | null;
  nomeLocal: string | null;
  /** Null: the product has no stock row. */
  estoque: number | null;
  estoqueTotal: number | null;
  validade: string | null;
  /** End of validity of the order's price table. */
  dataHoraFim: string | null;
  /** The order's line of the product, with its discount and promotion. */
  itemPedidoTempId: number | null;
  percentualDesconto: number | null;
  promocaoId: number | null;
  promocaoCmvId: number | null;
  descricaoPromocao: string | null;
  /** Sold before, suggested, and sold by a promotional price table. */
  positivado: number | boolean;
  sugestao: number | boolean;
  promocional: number | boolean;
  /** One of its stock batches is. */
  promocaoDeLote: number | boolean;

  /* The price row, where the list was asked for prices; null without one. */
  precoProduto?: number | null;
  descontoDaTabela?: number | null;
  percentualDesconto1?: number | null;
  percentualgordura?: number | null;
  quantidade1?: number | null;
  quantidadeMaxima?: number | null;
  tabelaPrecoNome?: string | null;
  empresaDoPreco?: number | null;
  tabelaDoPrecoId?: number | null;

  /** The super-offer table that lists the product. */
  tabelaPrecoId?: number;

  /* The best offer, in the list of the promotions; in that of a super offer its table. */
  promocaoOferecida?: string | null;
  /** What the negotiation window asks for under it. */
  precoPromocao?: number;
  promocaoOfertadaId?: number;
  empresaOfertadaId?: number;
  fimDaPromocao?: string;
  /** From how many of those on that the seller types; undefined: for any quantity. */
  quantidadeOfertada?: number;
  /** The same with its unit. */
  minimoDaPromocao?: string;
  /** Of a super offer, before its discount in percent. */
  precoOfertado?: number | null;
  descontoOfertado?: number | null;

  /* Set by the screens. */
  produtoSelecionado?: boolean;
  estaInseridoPedido?: boolean;
  preco?: number;
  /** The price is that of the client's type, not of a price table. */
  precoDoCliente?: boolean;
  /** Whose price it is: the table where that is none of the order's own, the company where a new line may be another's. */
  origemDoPreco?: string;
  /** Percent that the seller may take off the price. */
  descontoMaximo?: number;
}

/** A row of the list on which a shelf is counted. */
export interface ProdutoDaContagem extends ProdutoListagemDto {
  /** The seller has a goal for it. */
  temMetaAssociada: number | boolean;
}
