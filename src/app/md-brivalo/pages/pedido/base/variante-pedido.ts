/**
 * What an integration does differently in the order wizard, as far as data can say it. What needs rows or rules is a
 * method of the base classes that the integration overrides.
 */
export interface VariantePedido {
  /** The seller is told of missing and expired permits of the client. */
  documentos: boolean;
  /** The operation type of the first company is chosen in the header. */
  tipoOperacaoParteUm: boolean;
  /** Bonus items are added only where the account names the product lines for them. */
  botaoBonusPorLinha: boolean;
  /** The integration in whose window a bonus item is changed, if not in the account's. */
  janelaDoBonus?: string;
  /** A minimum value that is missed is told with the price table that asks for it. */
  minimoPorPolitica: boolean;
  /** Each company part shows a profitability of its own. */
  rentabilidadePorParte: boolean;
  /** The tabs of totals and suggestions are marked once something was done there. */
  marcaTotaisECheck: boolean;
  /** The profitability takes its colour from the company's bands. */
  faixasDaEmpresa: boolean;
}

export const PEDIDO_PADRAO: VariantePedido = {
  documentos: false,
  tipoOperacaoParteUm: true,
  botaoBonusPorLinha: false,
  minimoPorPolitica: false,
  rentabilidadePorParte: false,
  marcaTotaisECheck: true,
  faixasDaEmpresa: false,
};
