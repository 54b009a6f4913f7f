import { reais } from '../../../public/util/reais';
import { EnumStatusPedido } from '../../model/pedido.model';
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';

const SEM_CLIENTE = '#424242';
const CORES: Readonly<Record<number, string>> = {
  [EnumStatusPedido.FINALIZADO]: '#ffc107',
  [EnumStatusPedido.ABERTO]: '#132240',
};
const ENVIADO_SEM_NUMERO = '#00a5cd';

/** A line that only some orders have. */
export interface FatoDoPedido {
  texto: string;
  /** `empresa` has a colour for each company; `erro` takes the room of two lines. */
  tipo?: 'forte' | 'empresa' | 'erro';
}

/** The client was deleted, or is no longer one of the seller's. */
export function semCliente({ clienteRazaoSocial }: Pick<PedidoDoCartao, 'clienteRazaoSocial'>): boolean {
  return clienteRazaoSocial === null;
}

/** Of the band that names the state. */
export function corDoPedido(pedido: PedidoDoCartao): string {
  if (semCliente(pedido)) return SEM_CLIENTE;
  const { statusPedido, retornoPedidoId, corStatusRetornoPedido } = pedido;
  return CORES[statusPedido ?? -1] ?? ((retornoPedidoId && corStatusRetornoPedido) || ENVIADO_SEM_NUMERO);
}

/** A number of 0 and an empty text say nothing. */
export function fatosDoPedido(pedido: PedidoDoCartao): FatoDoPedido[] {
  const { agendaId, verbaGerada, verbaConsumida, valorKitVorlanPedido, valorPedidoSuperOferta } = pedido;
  const erp = pedido.pedidoIdRetorno ?? pedido.numeroPedidoErp;
  const fatos: [unknown, FatoDoPedido][] = [
    [agendaId, { texto: `Pedido Feito via agendamento #${agendaId}` }],
    [pedido.vendedorNome, { texto: `#${pedido.vendedorId} - ${pedido.vendedorNome}`, tipo: 'forte' }],
    [pedido.empresaDescricaoStr, { texto: `${pedido.empresaId} - ${pedido.empresaDescricaoStr}`, tipo: 'empresa' }],
    [erp, { texto: `Nº ERP: ${erp}` }],
    [
      verbaGerada || verbaConsumida,
      { texto: `Verba Gerada: ${reais(verbaGerada)} · Verba Consumida: ${reais(verbaConsumida)}` },
    ],
    [
      valorKitVorlanPedido,
      { texto: `*** Pedido com Kit *** Valor total Kit: ${reais(valorKitVorlanPedido ?? 0)}`, tipo: 'forte' },
    ],
    [
      valorPedidoSuperOferta,
      { texto: `*** Super Oferta *** Valor total: ${reais(valorPedidoSuperOferta ?? 0)}`, tipo: 'forte' },
    ],
    [pedido.mensagemDeErro, { texto: pedido.mensagemDeErro, tipo: 'erro' }],
  ];
  return fatos.flatMap(([vale, fato]) => (vale ? fato : []));
}

/** Whether the ERP has said anything about the order. */
export function temRetorno({ quantidadeCortada, pedidoIdRetorno }: PedidoDoCartao): boolean {
  return quantidadeCortada !== null || pedidoIdRetorno !== null;
}

/** In pixels, as the style sheet of the card has them. */
const ALTURAS = { corpo: 121, fato: 22, erro: 44, chave: 28, painel: 44 };

export function alturaDoCartao(pedido: PedidoDoCartao, retornoAberto: boolean): number {
  const fatos = fatosDoPedido(pedido).map(({ tipo }) => (tipo === 'erro' ? ALTURAS.erro : ALTURAS.fato));
  const retorno = temRetorno(pedido) ? ALTURAS.chave + (retornoAberto ? ALTURAS.painel : 0) : 0;
  return ALTURAS.corpo + fatos.reduce((a, b) => a + b, 0) + retorno;
}

/** What the order comes to, as the account shows it. */
export function totalDoPedido(
  { valorTotal, valorSt }: Pick<PedidoDoCartao, 'valorTotal' | 'valorSt'>,
  { usaVlrPrdListaPedidoTemp }: { usaVlrPrdListaPedidoTemp: boolean },
): number {
  return usaVlrPrdListaPedidoTemp ? valorTotal - (valorSt ?? 0) : valorTotal;
}
