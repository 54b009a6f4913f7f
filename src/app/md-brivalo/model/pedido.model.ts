import type { LinhaDe } from './linha';

export type PedidoTempModel = LinhaDe<'pedido_temp'>;
export type PedidoTempMultiEmpresaModel = LinhaDe<'pedido_temp_multiempresa'>;
export type ItemPedidoTempModel = LinhaDe<'item_pedido_temp'>;
export type ParcelaPedidoTempDto = LinhaDe<'parcela_pedido_temp'>;

export interface PedidoComPartes {
  pedido: PedidoTempModel;
  /** First company first. */
  partes: readonly PedidoTempMultiEmpresaModel[];
}

export type ItemPedidoTempOlModel = LinhaDe<'item_pedido_temp_ol'>;
export type PedidoTempOlModel = LinhaDe<'pedido_temp_ol'> & { itensPedidoTempOl?: ItemPedidoTempOlModel[] };
export type PedidoSuperOfertaTempModel = LinhaDe<'pedido_super_oferta_temp'>;

export type VerbaRetidaModel = LinhaDe<'verba_retida'>;
export type VerbaVendedorModel = LinhaDe<'VERBA_VENDEDOR'>;
export type PrazoModel = LinhaDe<'prazo'>;
/** A term as a company part of an order is offered it. */
export type PrazoOferecido = PrazoModel & {
  /** The smallest order that may have it, where its price table has minimums. */
  menorPedido?: number;
};
export type TipoOperacaoModel = LinhaDe<'tipo_operacao'>;

/** One choice of order type, from the account's configuration or from the table of shipments. */
export interface TipoPedidoModel {
  nome: string;
  cod: number;
}

/** `statusPedido` of an order and of everything that hangs on it. */
export const EnumStatusPedido = { FINALIZADO: 0, ENVIADO: 1, ABERTO: 2 } as const;

/** `cotacao` of an order: how far the quotation is that has its key. */
export const EnumCotacao = { FORA: 1, RESPONDIDA: 2 } as const;
