import type { TextoHtml } from '../../../public/lib/zumel/html';

/** The row that a negotiation window was opened with: a listed product or a line of the order. `id` is the product's. */
export interface ProdutoEmNegociacao {
  id: number;
  nome: string;
  /** The order's line that is being changed. */
  itemPedidoTempId?: number | null;
  /** End of validity of the order's price table. */
  dataHoraFim?: string | null;
  estoqueColorAmb?: string;
  tipoEstoqueAmb?: string;

  /* Set by the window, on the opener's own row. */
  estaInseridoPedido?: boolean;
  /** Outcome of one of several products inserted together. */
  motivoErro?: string | TextoHtml;
}
