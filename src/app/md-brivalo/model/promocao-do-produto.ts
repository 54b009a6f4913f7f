import type { LinhaDe } from './linha';

/** What a product's row takes over from its promotion. */
export const COLUNAS_DA_PROMOCAO = [
  'descricao',
  'tipoPromocao',
  'dataHoraInicio',
  'dataHoraFim',
  'valorMinimoPromocao',
  'valorMinimoParcela',
  'quantidadeMinimaPromocao',
  'exclusiva',
  'restringeCliente',
  'contaCorrente',
  'tipoPagamento',
  'respeitaPrecoMinimoProduto',
  'prazoId',
  'ignorarLimitePrazo',
  'flexivel',
  'desconto_comercial',
  'desconto_financeiro',
  'preco_venda1',
  'preco_venda2',
  'preco_venda3',
] as const satisfies readonly (keyof LinhaDe<'promocao'>)[];

/** A product in a promotion. Of the columns that both tables have, `id` among them, it holds those of the product. */
export type PromocaoDoProduto = LinhaDe<'promocao_produto'> &
  Pick<LinhaDe<'promocao'>, (typeof COLUNAS_DA_PROMOCAO)[number]>;
