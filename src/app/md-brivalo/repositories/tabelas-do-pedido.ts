import type { VENDAS_MANTIDAS, VENDAS_TRABALHO } from '../../esquema/vendas-aparelho';
import type { ValorSql } from '../../public/providers/banco/trecho';
import { EnumStatusPedido } from '../model/pedido.model';

type DoAparelho = typeof VENDAS_MANTIDAS & typeof VENDAS_TRABALHO;
/** All with a column `pedidoTempId`, but for what has to outlive the order. */
type Dependente = Exclude<
  { [T in keyof DoAparelho]: 'pedidoTempId' extends keyof DoAparelho[T] ? T : never }[keyof DoAparelho],
  'NC_EVENTO' | 'PEDIDO_TEMP_AUDITORIA'
>;

/** What becomes of the rows that an order has in a table. */
interface Regras {
  /** What the rows of a copied order start with. A table without it is not copied. */
  clone?: Readonly<Record<string, ValorSql>>;
  /** In a copy for another client, besides. */
  cloneParaOutro?: Readonly<Record<string, ValorSql>>;
  /** What a copy lacks without them, as the seller calls it. */
  foraDaCopia?: string;
  /** Columns that follow the header of the order until the rows are sent. */
  segue?: readonly ('clienteId' | 'clienteIdStr' | 'vendedorId')[];
  /** Its rows come from the client himself: another one has not signed, nor given reasons. */
  doCliente?: boolean;
  /** What its rows lose once another client gets the order. */
  paraOutro?: Readonly<Record<string, ValorSql>>;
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
/** The row of the client's own order, whose number neither a copy has nor another client. */
const SEM_NUMERO = { nItem: 0 };

export interface TabelaDoPedido extends Regras {
  tabela: Dependente;
}

/** A new table has to say it too. The order itself and its retained budget follow rules of their own. */
const REGRAS: Readonly<Record<Dependente, Regras>> = {
  pedido_temp_multiempresa: { clone: {} },
  item_pedido_temp: { clone: SEM_NUMERO, paraOutro: SEM_NUMERO },
  parcela_pedido_temp: {},
  pedido_n_empresa_temp: {
    clone: { retornoPedidoId: null, statusPedido: ABERTO },
    cloneParaOutro: { observacaoPedido: '' },
  },
  assinatura_digital_pedido_temp: { doCliente: true },
  rastreamento_pedido_temp: {},
  justificativa_produto_temp: { doCliente: true },
  bonificacao_verba_pedido: {},
  pedido_bonificacao_temp: {},
  ITEM_PEDIDO_BONIFICACAO_TEMP: {
    clone: { ...SEM_NUMERO, retornoPedidoId: null },
    paraOutro: SEM_NUMERO,
    subpedido: { tipoEnvio: 'BONIFICACAO', chave: 'empresaId' },
  },
  item_troca_pedido_temp: {
    foraDaCopia: 'Trocas',
    paraOutro: SEM_NUMERO,
    subpedido: { tipoEnvio: 'TROCA', chave: 'empresaId' },
  },
  COMBO_PEDIDO_TEMP: { subpedido: { tipoEnvio: 'COMBO', chave: 'codigoCombo' } },
  ITENS_COMBO_PEDIDO_TEMP: { foraDaCopia: 'Produtos dos combos', linhasDe: 'COMBO' },
  KIT_PEDIDO_TEMP: { foraDaCopia: 'Kits', subpedido: { tipoEnvio: 'KIT', chave: 'cod_cond' } },
  ITEM_KIT_PEDIDO_TEMP: { linhasDe: 'KIT' },
  brinde_item_kit_pedido_temp: { linhasDe: 'KIT' },
  pedido_super_oferta_temp: {
    segue: ['clienteId', 'clienteIdStr', 'vendedorId'],
    subpedido: { tipoEnvio: 'SUPER_OFERTA', chave: 'id', enviado: { statusPedido: ENVIADO } },
  },
  item_pedido_super_oferta_temp: { foraDaCopia: 'Super oferta', linhasDe: 'SUPER_OFERTA' },
  // It stays with the client for whom it was asked, under the content that the server may know.
  pedido_negociacao_temp: {},
  item_pedido_negociacao_temp: {},
  pedido_temp_ol: { segue: ['clienteId', 'vendedorId'] },
  item_pedido_temp_ol: { foraDaCopia: 'Cesta OL' },
  PRAZOS_OL_TEMP: {},
};

export const TABELAS_DO_PEDIDO = (Object.keys(REGRAS) as Dependente[]).map((tabela): TabelaDoPedido => ({
  tabela,
  ...REGRAS[tabela],
}));
