/*
 * Names the row types of three tables for price requests and recommendations.
 */
import type { LinhaDe } from '../../model/linha';

export type PedidoNegociacaoTempModel = LinhaDe<'pedido_negociacao_temp'>;
export type ItemPedidoNegociacaoTempModel = LinhaDe<'item_pedido_negociacao_temp'>;
export type NcRecomendacaoModel = LinhaDe<'NC_RECOMENDACAO'>;
