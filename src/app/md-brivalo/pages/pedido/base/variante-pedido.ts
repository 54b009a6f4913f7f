/**
 * What an integration does differently in the order wizard, as far as data can say it. What needs rows or rules is a
 * method of the base classes that the integration overrides.
 */
export interface VariantePedido {
  /** Part of the route: `pedido-<sigla>`. */
  sigla: string;
  /** A tab for bonus items, where the account uses them. */
  bonificacoes: boolean;
  /** The seller is told of missing and expired permits of the client. */
  documentos: boolean;
  /** The operation type of the first company is chosen in the header. */
  tipoOperacaoParteUm: boolean;
}

export const PEDIDO_PADRAO: VariantePedido = {
  sigla: 'generico',
  bonificacoes: true,
  documentos: false,
  tipoOperacaoParteUm: true,
};
