import type { ValorSql } from '../../public/providers/banco/trecho';
import type { TabelaDeVendas } from '../model/linha';
import { EnumStatusPedido } from '../model/pedido.model';

/** A table that hangs on an order by its column `pedidoTempId`. */
export interface TabelaDoPedido {
  tabela: TabelaDeVendas;
  /** What the rows of a copied order start with. A table without it is not copied. */
  clone?: Readonly<Record<string, ValorSql>>;
  /** What a copy lacks without them, as the seller calls it. */
  foraDaCopia?: string;
  /** Columns that follow the header of the order until the rows are sent. */
  segue?: readonly ('clienteId' | 'clienteIdStr' | 'vendedorId')[];
  /** Its rows come from the client himself: another one has not signed, nor given reasons. */
  doCliente?: boolean;
  /** Its rows go to the server as orders of their own. */
  subpedido?: {
    tipoEnvio: TipoSubpedido;
    /** Column that tells several sub-orders of one order apart; their lines have it too, unless it is the `id`. */
    chave: string;
    /** What else is written once it was sent. */
    enviado?: Readonly<Record<string, ValorSql>>;
  };
  /** Holds lines of such sub-orders. A sub-order without a table of lines consists of them. */
  linhasDe?: TipoSubpedido;
}

export type TipoSubpedido = 'BONIFICACAO' | 'TROCA' | 'COMBO' | 'KIT' | 'SUPER_OFERTA';

const { ABERTO, ENVIADO } = EnumStatusPedido;

/** All but the order itself and its retained budget, which follow rules of their own. */
export const TABELAS_DO_PEDIDO: readonly TabelaDoPedido[] = [
  { tabela: 'pedido_temp_multiempresa', clone: {} },
  { tabela: 'item_pedido_temp', clone: {} },
  { tabela: 'parcela_pedido_temp' },
  { tabela: 'pedido_n_empresa_temp', clone: { retornoPedidoId: null, statusPedido: ABERTO } },
  { tabela: 'assinatura_digital_pedido_temp', doCliente: true },
  { tabela: 'rastreamento_pedido_temp' },
  { tabela: 'justificativa_produto_temp', doCliente: true },
  { tabela: 'bonificacao_verba_pedido' },
  { tabela: 'pedido_bonificacao_temp' },
  {
    tabela: 'ITEM_PEDIDO_BONIFICACAO_TEMP',
    clone: { retornoPedidoId: null },
    subpedido: { tipoEnvio: 'BONIFICACAO', chave: 'empresaId' },
  },
  { tabela: 'item_troca_pedido_temp', foraDaCopia: 'Trocas', subpedido: { tipoEnvio: 'TROCA', chave: 'empresaId' } },
  { tabela: 'COMBO_PEDIDO_TEMP', subpedido: { tipoEnvio: 'COMBO', chave: 'codigoCombo' } },
  { tabela: 'ITENS_COMBO_PEDIDO_TEMP', foraDaCopia: 'Produtos dos combos', linhasDe: 'COMBO' },
  { tabela: 'KIT_PEDIDO_TEMP', foraDaCopia: 'Kits', subpedido: { tipoEnvio: 'KIT', chave: 'cod_cond' } },
  { tabela: 'ITEM_KIT_PEDIDO_TEMP', linhasDe: 'KIT' },
  { tabela: 'brinde_item_kit_pedido_temp', linhasDe: 'KIT' },
  {
    tabela: 'pedido_super_oferta_temp',
    segue: ['clienteId', 'clienteIdStr', 'vendedorId'],
    subpedido: { tipoEnvio: 'SUPER_OFERTA', chave: 'id', enviado: { statusPedido: ENVIADO } },
  },
  { tabela: 'item_pedido_super_oferta_temp', foraDaCopia: 'Super oferta', linhasDe: 'SUPER_OFERTA' },
  // It stays with the client for whom it was asked, under the content that the server may know.
  { tabela: 'pedido_negociacao_temp' },
  { tabela: 'item_pedido_negociacao_temp' },
  { tabela: 'pedido_temp_ol', segue: ['clienteId', 'vendedorId'] },
  { tabela: 'item_pedido_temp_ol', foraDaCopia: 'Cesta OL' },
  { tabela: 'PRAZOS_OL_TEMP' },
];
