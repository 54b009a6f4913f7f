import type { LinhaDe } from './linha';

export type ProdutoModel = LinhaDe<'PRODUTO'>;
export type ProdutoRepasseKaldorModel = LinhaDe<'produto_repasse_kaldor'>;
export type ContagemProdutoTempModel = LinhaDe<'CONTAGEM_PRODUTO_TEMP'>;
export type EstoqueLoteModel = LinhaDe<'estoque_lote'>;

export type TabelaPrecoModel = LinhaDe<'TABELA_PRECO'>;
export type TabelaPrecoProdutoModel = LinhaDe<'TABELA_PRECO_PRODUTO'>;

export type SbtVorlanTributacaoModel = LinhaDe<'SBT_VORLAN_TRIBUTACAO'>;
export type SbtVorlanTributacaoPrecoBaseModel = LinhaDe<'SBT_VORLAN_TRIBUTACAO_PRECO_BASE'>;

export type MargemFaixasDto = LinhaDe<'margem_faixas'>;

/** What a product does to a budget: `geraConsome` of PRODUTO_VERBA. */
export const ProdutoVerbaDto = { GERA_VERBA: 0, CONSOME_VERBA: 1, GERA_CONSOME_VERBA: 2 } as const;

/** A product's price with a logistics operator. */
export class ProdutoOlModel {
  readonly precoLiquido: number;

  constructor(
    readonly tabelaPrecoDescricao: string,
    readonly desconto: number,
    readonly preco: number,
  ) {
    this.precoLiquido = preco - (preco * desconto) / 100;
  }
}

/** A place that holds stock of a product. */
export interface LocalDeEstoque {
  codLocal: string;
  /** Stock units, less what other orders hold of them. */
  unidades: number;
}
