import type { LinhaDe } from './linha';

/** What is read of a product in a promotion. A list reads thousands of them: every column counts. */
export const COLUNAS_DO_PRODUTO = [
  'id',
  'produtoId',
  'promocaoId',
  'empresaId',
  'precoProduto',
  'percentualDesconto',
  'descontoFinanceiro',
  'quantidadeCombo',
  'quantidadeMinima',
  'quantidadeMaxima',
  'precoMinimoPromocao',
  'comissao',
  'cmvMinimo',
] as const satisfies readonly (keyof LinhaDe<'promocao_produto'>)[];

/** What its row takes over from its promotion. */
export const COLUNAS_DA_PROMOCAO = [
  'descricao',
  'tipoPromocao',
  'dataHoraFim',
  'prazoId',
  'flexivel',
  'desconto_comercial',
  'desconto_financeiro',
  'preco_venda1',
  'preco_venda2',
  'preco_venda3',
] as const satisfies readonly (keyof LinhaDe<'promocao'>)[];

/** A product in a promotion. */
export type PromocaoDoProduto = Pick<LinhaDe<'promocao_produto'>, (typeof COLUNAS_DO_PRODUTO)[number]> &
  Pick<LinhaDe<'promocao'>, (typeof COLUNAS_DA_PROMOCAO)[number]>;
