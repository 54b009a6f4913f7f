import type { LinhaDe } from './generic/generic.repository';

export type PedidoTempModel = LinhaDe<'pedido_temp'>;
export type PedidoTempMultiEmpresaModel = LinhaDe<'pedido_temp_multiempresa'>;
export type PedidoNEmpresaTempModel = LinhaDe<'pedido_n_empresa_temp'>;
export type ItemPedidoTempModel = LinhaDe<'item_pedido_temp'>;
export type ParcelaPedidoTempDto = LinhaDe<'parcela_pedido_temp'>;
export type RastreamentoPedidoTempModel = LinhaDe<'rastreamento_pedido_temp'>;

export type ItemPedidoTempOlModel = LinhaDe<'item_pedido_temp_ol'>;
export type PedidoTempOlModel = LinhaDe<'pedido_temp_ol'> & { itensPedidoTempOl?: ItemPedidoTempOlModel[] };
export type PedidoNegociacaoTempModel = LinhaDe<'pedido_negociacao_temp'>;
export type ItemPedidoNegociacaoTempModel = LinhaDe<'item_pedido_negociacao_temp'>;
export type PedidoSuperOfertaTempModel = LinhaDe<'pedido_super_oferta_temp'>;
export type ItemPedidoTempSuperOfertaModel = LinhaDe<'item_pedido_super_oferta_temp'>;
export type KitPedidoTempModel = LinhaDe<'KIT_PEDIDO_TEMP'>;
export type ItemKitPedidoTempModel = LinhaDe<'ITEM_KIT_PEDIDO_TEMP'>;
export type BrindeItemKitPedidoTempModel = LinhaDe<'brinde_item_kit_pedido_temp'>;
export type ComboPedidoTempModel = LinhaDe<'COMBO_PEDIDO_TEMP'>;
export type ItensCompoPedidoTempModel = LinhaDe<'ITENS_COMBO_PEDIDO_TEMP'>;

export type VerbaRetidaModel = LinhaDe<'verba_retida'>;
export type VerbaVendedorModel = LinhaDe<'VERBA_VENDEDOR'>;
export type PrazoModel = LinhaDe<'prazo'>;
export type TipoOperacaoModel = LinhaDe<'tipo_operacao'>;
export type PortadorModel = LinhaDe<'PORTADOR'>;

/** One choice of order type, from the account's configuration or from the table of shipments. */
export interface TipoPedidoModel {
  nome: string;
  cod: number;
}

/** `statusPedido` of an order and of everything that hangs on it. */
export const EnumStatusPedido = { FINALIZADO: 0, ENVIADO: 1, ABERTO: 2 } as const;
