import { EnumStatusPedido } from '../model/pedido.model';

/* What was sold with an order, and what of it is still here. */

const { ABERTO, ENVIADO } = EnumStatusPedido;

/** A line `item` of a basket `cesta` that was neither sent nor handed over in a file. The baskets leave without their order. */
export const LINHA_NA_CESTA = `cesta.statusPedido <> ${ENVIADO} AND item.exportado IS NULL`;

/** The basket that each supplier is about to get, or all that he got when none is left. */
export const CESTAS_DA_VEZ = `SELECT cesta.id FROM pedido_temp_ol cesta
  WHERE cesta.statusPedido <> ${ENVIADO}
     OR NOT EXISTS (SELECT 1 FROM pedido_temp_ol aberta WHERE aberta.pedidoTempId = cesta.pedidoTempId
                       AND aberta.fabricanteId = cesta.fabricanteId AND aberta.statusPedido <> ${ENVIADO})`;

/** Where the lines of an order stand. A request for a price is none yet. */
const LINHAS = [
  'item_pedido_temp',
  'ITEM_PEDIDO_BONIFICACAO_TEMP',
  'item_troca_pedido_temp',
  'KIT_PEDIDO_TEMP',
  'item_pedido_super_oferta_temp',
];
const CESTAS_POR_ENVIAR = `(SELECT item.pedidoTempId FROM item_pedido_temp_ol item
  JOIN pedido_temp_ol cesta ON cesta.id = item.pedidoTempOlId WHERE ${LINHA_NA_CESTA})`;

/** How many items the order `pedidoId` asks a price for that was not granted yet. A former client's request asks for nothing. */
export const itensEmNegociacao = (pedidoId: string) => `(SELECT COALESCE(SUM(neg.quantidadeItens), 0)
  FROM pedido_negociacao_temp neg JOIN pedido_temp dono ON dono.id = neg.pedidoTempId AND dono.clienteId = neg.clienteId
 WHERE neg.pedidoTempId = ${pedidoId} AND neg.statusPedido = ${ABERTO})`;

/** How many bonuses and exchanges an order `ped` has that lacks the sale to go with. `pedidoId` names it in their tables. */
export const itensSemVenda = (pedidoId: string) =>
  `CASE WHEN ped.quantidadeItens > 0 THEN 0 ELSE ${['ITEM_PEDIDO_BONIFICACAO_TEMP', 'item_troca_pedido_temp']
    .map((tabela) => `(SELECT COUNT(*) FROM ${tabela} linha WHERE linha.pedidoTempId = ${pedidoId})`)
    .join(' + ')} END`;

const comLinhaEm = (tabela: string) =>
  `EXISTS (SELECT 1 FROM ${tabela} linha WHERE linha.pedidoTempId = pedido_temp.id)`;
const finalizadoOuCom = (linhas: readonly string[]) =>
  `(statusPedido <> ${ABERTO} OR ${linhas.map(comLinhaEm).join(' OR ')})`;

/* Conditions on the rows of `pedido_temp`. */

/** An order that was opened and got no line has sold nothing. */
export const VENDEU = finalizadoOuCom([...LINHAS, 'item_pedido_temp_ol']);
export const VENDEU_E_ESPERA = finalizadoOuCom([...LINHAS, CESTAS_POR_ENVIAR]);
const ESPERA = `(${VENDEU_E_ESPERA} OR ${itensEmNegociacao('pedido_temp.id')} > 0)`;
/** Holds something that still has to leave, be it a request for a price. */
export const POR_ENVIAR = `statusPedido <> ${ENVIADO} AND ${ESPERA}`;
/** Also one without a line, but none of which the baskets were all that there was, and have left. */
export const NAO_ENVIADO = `statusPedido <> ${ENVIADO}
  AND (${ESPERA} OR NOT ${comLinhaEm('item_pedido_temp_ol')})`;
