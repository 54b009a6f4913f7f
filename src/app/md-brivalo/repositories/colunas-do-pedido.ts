import { VENDAS_MANTIDAS } from '../../esquema/vendas-aparelho';
import { EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';

/** What becomes of a column of an order. */
interface Coluna<V> {
  /**
   * Stays on this device; the others go to the server. A quotation takes the order off the device: what has to come back
   * with it is named in `PedidoCotado` too.
   */
  soAqui?: true;
  /** In a copy, unless it has that of the former order. */
  naCopia?: V;
  /** Once another client gets the order, unless it stays. */
  paraOutro?: V;
  /** In a copy for another client. An order that changes its client keeps it. */
  naCopiaParaOutro?: V;
}

/** A new column has to say it too. */
const COLUNAS = {
  id: {},
  clienteId: {},
  clienteIdStr: {},
  clienteRazaoSocialStr: {},
  vendedorId: {},
  empresaId: {},
  dataPedido: {},
  dataEnvioPedido: { naCopia: '' },
  valorTotal: {},
  valorSt: {},
  quantidadeItens: {},
  tabelaPrecoId: {},
  codigoPrazo: {},
  codigoPrazoEtico: {},
  codigoTipoPedido: {},
  tipoTransporte: {},
  tipoFrete: {},
  tipoFaturamento: {},
  agenteCobradorUm: {},
  agenteCobradorDois: {},
  avista: {},
  // Papers and promotions belong to one client, and the papers to one order.
  clienteNfe: { naCopia: null, paraOutro: null },
  clienteEntregaId: { paraOutro: null },
  tipoVendaId: {},
  xPed: { naCopia: '', paraOutro: '' },
  observacaoPedido: { naCopiaParaOutro: '' },
  obs2: { naCopiaParaOutro: '' },
  promocaoId: { paraOutro: 0 },
  promocaoCmvId: { paraOutro: null },
  promocaoFechada: { paraOutro: 0 },
  promocoesSelecionadas: {},
  verbaGerada: {},
  verbaConsumida: {},
  // The server knows the visit by another id.
  agendaId: { soAqui: true, naCopia: 0, paraOutro: 0 },
  statusPedido: { soAqui: true, naCopia: EnumStatusPedido.ABERTO },
  retornoPedidoId: { soAqui: true, naCopia: null },
  numeroPedidoErp: { soAqui: true, naCopia: '' },
  itensPlanilha: { soAqui: true, naCopiaParaOutro: null },
  mensagemDeErro: { soAqui: true, naCopia: '' },
  valorCobrado: { soAqui: true, naCopia: null },
  cobradoPorLink: { soAqui: true, naCopia: null },
  valorPago: { soAqui: true, naCopia: null },
  cotacao: { soAqui: true, naCopia: null },
} as const satisfies { [C in keyof PedidoTempModel]: Coluna<PedidoTempModel[C]> };

type Colunas = typeof COLUNAS;
export type ColunaDoCorpo = { [C in keyof Colunas]: Colunas[C] extends { soAqui: true } ? never : C }[keyof Colunas];

const todas = Object.entries(COLUNAS) as [keyof PedidoTempModel, Coluna<string | number | null>][];

export const DO_CORPO = todas.filter(([, { soAqui }]) => !soAqui).map(([nome]) => nome) as ColunaDoCorpo[];
export const NA_COPIA = comValor('naCopia');
export const NA_COPIA_PARA_OUTRO = comValor('naCopiaParaOutro');
export const PARA_OUTRO_CLIENTE: Partial<PedidoTempModel> = comValor('paraOutro');

/** Of a company part. */
export const DA_PARTE = semAsDaqui(VENDAS_MANTIDAS.pedido_temp_multiempresa, [
  'id',
  'pedidoTempId',
  // What the server finds by the ids beside them.
  'empresaDescricaoStr',
  'tabelaPrecoNomeStr',
  'tipoOperacaoDescricaoStr',
  'codigoPrazoStr',
  'prazoDescricaoStr',
  'prazoQuantidadeDiasStr',
]);

/** Of a line. */
export const DO_ITEM = semAsDaqui(VENDAS_MANTIDAS.item_pedido_temp, [
  'id',
  'pedidoTempId',
  'pedidoTempMultiempresaId',
  'produtoNomeStr',
  'tabelaPrecoNomeStr',
  // What the seller's own figures are worked out from.
  'rentabilidade',
  'vlrCusto',
  // How the line came about, so that it can be worked out again.
  'kitId',
  'precoDaTabela',
  'descontoPermitido',
  'descontoDaVerba',
  'comoAbriu',
  'promocaoDaLista',
]);

/** All columns but those that stay on this device: a new one goes to the server. */
function semAsDaqui<C extends object, D extends keyof C>(colunas: C, daqui: readonly D[]): Exclude<keyof C, D>[] {
  return (Object.keys(colunas) as (keyof C)[]).filter(
    (coluna): coluna is Exclude<keyof C, D> => !(daqui as readonly (keyof C)[]).includes(coluna),
  );
}

function comValor(quando: 'naCopia' | 'paraOutro' | 'naCopiaParaOutro'): Record<string, string | number | null> {
  return Object.fromEntries(todas.flatMap(([nome, { [quando]: novo }]) => (novo === undefined ? [] : [[nome, novo]])));
}
