import type { LinhaDe } from './generic/generic.repository';

export type ProdutoModel = LinhaDe<'PRODUTO'>;
export type ProdutoMixModel = LinhaDe<'PRODUTO_MIX'>;
export type ProdutoRepasseKaldorModel = LinhaDe<'produto_repasse_kaldor'>;
export type FabricanteModel = LinhaDe<'fabricante'>;
export type EstoqueLoteModel = LinhaDe<'estoque_lote'>;

export type TabelaPrecoModel = LinhaDe<'TABELA_PRECO'>;
export type TabelaPrecoProdutoModel = LinhaDe<'TABELA_PRECO_PRODUTO'>;
export type PromocaoModel = LinhaDe<'promocao'>;
export type CondKitModel = LinhaDe<'cond_kit'>;

export type ProdutoClassificacaoFiscalModel = LinhaDe<'PRODUTO_CLASSIFICACAO_FISCAL'>;
export type SbtVorlanTributacaoModel = LinhaDe<'SBT_VORLAN_TRIBUTACAO'>;
export type SbtVorlanTributacaoPrecoBaseModel = LinhaDe<'SBT_VORLAN_TRIBUTACAO_PRECO_BASE'>;
export type SbtKaldorModel = LinhaDe<'SBT_KALDOR'>;
export type DadosRetencaoModel = LinhaDe<'DADOS_RETENCAO'>;
export type DadosRetencaoMtModel = LinhaDe<'DADOS_RETENCAO_MT'>;

export type MargemVendaDto = LinhaDe<'margem_venda'>;
export type MargemVendaFreteDto = LinhaDe<'margem_venda_frete'>;
export type MargemVendaComisDto = LinhaDe<'margem_venda_comis'>;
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
