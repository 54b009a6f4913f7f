/** What tells the negotiation windows of the integrations apart, besides the methods that a window overrides. */
export interface VarianteNegociacao {
  /** Without a quantity the CMV of the item is that of the order. */
  cmvDoPedidoSemQuantidade: boolean;
  /**
   * Whose bands colour the profitability: the flags', or those of the order's or the price's company. Only in the first
   * case the margin bands of version 7 bring taxes of their own.
   */
  faixasRentabilidade: 'versao7' | 'pedido' | 'linha';
  /** What a larger quantity changes is shown with fixed prices alone, or with discounts too. */
  faixasNoCartao: 'preco' | 'ambas';
  rotuloOl: 'dinheiro' | 'porcento';
}

export const NEGOCIACAO_PADRAO: VarianteNegociacao = {
  cmvDoPedidoSemQuantidade: false,
  faixasRentabilidade: 'versao7',
  faixasNoCartao: 'preco',
  rotuloOl: 'dinheiro',
};
