const FIGURAS = 'Indicadores e metas';

/**
 * What changes with the orders that the ERP has taken, and what the seller calls it. Settled orders no longer hold budget
 * back, so the balance that already counts them comes first. What clients owe stays that of the last full download, in the
 * figures as in their bills.
 */
export const TABELAS_DOS_RETORNOS: Readonly<Record<string, string>> = {
  VERBA_VENDEDOR: 'Verbas',
  pedido: 'Pedidos',
  item_pedido: 'Itens dos pedidos',
  retorno_status_pedido: 'Situação dos pedidos',
  retorno_status_item_pedido: 'Situação dos itens',
  pedidos_status: 'Status dos Pedidos',
  itens_pedidos_status: 'Status dos Pedidos',
  COCKPIT: FIGURAS,
  COCKPIT_VENDA_CANAL: FIGURAS,
  COCKPIT_VENDA_PAINEL: FIGURAS,
  CARD_CATEGORIA_VENDA: FIGURAS,
  MAPA_SUCESSO_METAS: FIGURAS,
  MAPA_SUCESSO_FORNECEDOR: FIGURAS,
  mapa_sucesso_promovend_2023: FIGURAS,
  VENDEDOR_COMISSAO: FIGURAS,
  VENDEDOR_COMISSAO_DETALHE: FIGURAS,
  FABRICANTE_INDICADORES: FIGURAS,
  META_PRODUTO: FIGURAS,
  META_FORNECEDOR: FIGURAS,
  META_CLIENTE: FIGURAS,
  KPI_INDICADORES: FIGURAS,
  kpi_indicadores_periodo: FIGURAS,
  KPI_ANALITICO_VENDA: FIGURAS,
  KPI_ANALITICO_POSITIVACAO: FIGURAS,
  KPI_TOTAL_DIA: FIGURAS,
};
