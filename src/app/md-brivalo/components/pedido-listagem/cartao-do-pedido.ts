import { reais } from '../../../public/util/reais';
import { EnumCotacao, EnumStatusPedido } from '../../model/pedido.model';
import { soma } from '../../regras/numero';
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';

const SEM_CLIENTE = '#424242';
const CORES: Readonly<Record<number, string>> = {
  [EnumStatusPedido.FINALIZADO]: '#ffc107',
  [EnumStatusPedido.ABERTO]: '#132240',
};
const ENVIADO_SEM_NUMERO = '#00a5cd';

/** Of a line that only some orders have: `empresa` has a colour for each company, `erro` is shown whole. */
type Tipo = 'forte' | 'empresa' | 'erro';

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
const FATOS: readonly { vale: (p: PedidoDoCartao) => unknown; texto: (p: PedidoDoCartao) => string; tipo?: Tipo }[] = [
  { vale: (p) => p.agendaId, texto: (p) => `Pedido Feito via agendamento #${p.agendaId}` },
  { vale: (p) => p.vendedorNome, texto: (p) => `#${p.vendedorId} - ${p.vendedorNome}`, tipo: 'forte' },
  { vale: (p) => p.empresaDescricaoStr, texto: (p) => `${p.empresaId} - ${p.empresaDescricaoStr}`, tipo: 'empresa' },
  { vale: numeroNoErp, texto: (p) => `Nº ERP: ${numeroNoErp(p)}` },
  {
    vale: (p) => p.verbaGerada || p.verbaConsumida,
    texto: (p) => `Verba Gerada: ${reais(p.verbaGerada)} · Verba Consumida: ${reais(p.verbaConsumida)}`,
  },
  {
    vale: (p) => p.valorKitVorlanPedido,
    texto: (p) => `*** Pedido com Kit *** Valor total Kit: ${reais(p.valorKitVorlanPedido ?? 0)}`,
    tipo: 'forte',
  },
  {
    vale: (p) => p.valorPedidoSuperOferta,
    texto: (p) => `*** Super Oferta *** Valor total: ${reais(p.valorPedidoSuperOferta ?? 0)}`,
    tipo: 'forte',
  },
  {
    vale: (p) => p.valorCestaOl,
    texto: (p) => `Cesta OL não enviada: ${reais(p.valorCestaOl ?? 0)}`,
    tipo: 'forte',
  },
  {
    vale: (p) => p.statusPedido !== EnumStatusPedido.ENVIADO && p.valorPago,
    texto: (p) => `PAGO: ${reais(p.valorPago ?? 0)}. Falta enviar!`,
    tipo: 'erro',
  },
  {
    vale: (p) => p.statusPedido !== EnumStatusPedido.ENVIADO && p.valorCobrado,
    texto: () => 'O pagamento pode ter passado! Confira em Pagamentos.',
    tipo: 'erro',
  },
  {
    vale: (p) => p.statusPedido !== EnumStatusPedido.ENVIADO && p.cotacao === EnumCotacao.FORA,
    texto: () => 'Cotação com o cliente, ainda sem resposta.',
    tipo: 'erro',
  },
  { vale: (p) => p.mensagemDeErro, texto: (p) => p.mensagemDeErro, tipo: 'erro' },
];

function numeroNoErp({ pedidoIdRetorno, numeroPedidoErp }: PedidoDoCartao): string {
  return pedidoIdRetorno ?? numeroPedidoErp;
}

export function fatosDoPedido(pedido: PedidoDoCartao): { texto: string; tipo?: Tipo; linhas: number }[] {
  return FATOS.filter(({ vale }) => vale(pedido)).map(({ texto: de, tipo }) => {
    const texto = de(pedido);
    return { texto, tipo, linhas: tipo === 'erro' ? Math.ceil(texto.length / LETRAS_NA_LINHA) : 1 };
  });
}

/** Whether the ERP has said anything about the order. */
export function temRetorno({ quantidadeCortada, pedidoIdRetorno }: PedidoDoCartao): boolean {
  return quantidadeCortada !== null || pedidoIdRetorno !== null;
}

/** Finished, and still to be sent. */
export function pronto({ statusPedido, valorTotal, valorPedidoSuperOferta }: PedidoDoCartao): boolean {
  return statusPedido === EnumStatusPedido.FINALIZADO && Boolean(valorTotal || valorPedidoSuperOferta);
}

/** In pixels, as the style sheet of the card has them. */
const ALTURAS = { corpo: 125, linha: 22, chave: 28, painel: 44, enviar: 56 };
/** On a small phone. */
const LETRAS_NA_LINHA = 40;

export function alturaDoCartao(pedido: PedidoDoCartao, retornoAberto: boolean): number {
  const retorno = temRetorno(pedido) ? ALTURAS.chave + (retornoAberto ? ALTURAS.painel : 0) : 0;
  const enviar = pronto(pedido) ? ALTURAS.enviar : 0;
  return ALTURAS.corpo + ALTURAS.linha * soma(fatosDoPedido(pedido), ({ linhas }) => linhas) + retorno + enviar;
}

/** What the order comes to, as the account shows it. */
export function totalDoPedido(
  { valorTotal, valorSt }: Pick<PedidoDoCartao, 'valorTotal' | 'valorSt'>,
  { usaVlrPrdListaPedidoTemp }: { usaVlrPrdListaPedidoTemp: boolean },
): number {
  return usaVlrPrdListaPedidoTemp ? valorTotal - (valorSt ?? 0) : valorTotal;
}
