/*
 * Turns an order into what its card shows: the colour of the band, the lines of facts, and the
 * height all this takes. The facts come from one table of conditions and texts, whose order is the
 * order on the card. The height is worked out from those same facts, so a new fact is counted
 * without further change, but a change of the card's style has to be repeated in the pixel values
 * here. Nothing is stored or loaded; it all follows from the order passed in.
 */
import { reais } from '../../../public/util/reais';
import { conta } from '../../../public/util/conta';
import { soma } from '../../../public/util/soma';
import { EnumCotacao, EnumStatusPedido } from '../../model/pedido.model';
import { aPagar } from '../../regras/a-pagar';
import { naoAceitos, NOMES_DOS_SUBPEDIDOS, porEnviar } from '../../envio/textos-do-envio';
import type { PedidoDoCartao } from '../../repositories/pedido-temp.repository';
import type { ParteRetornada } from '../../repositories/retornos-dos-pedidos';

const SEM_CLIENTE = '#424242';
/**
 * A status without an entry gives undefined, which leaves the choice to the ERP's colour.
 */
const CORES: Readonly<Record<number, string>> = {
  [EnumStatusPedido.FINALIZADO]: '#ffc107',
  [EnumStatusPedido.ABERTO]: '#132240',
};
const ENVIADO_SEM_NUMERO = '#00a5cd';
/** Others of the ERP's colours can't be told from the letters on them. */
const EM_HEXADECIMAL = /^#[0-9a-f]{6}$/i;

/** Of a line that only some orders have: `empresa` has a colour for each company, `erro` is shown whole. */
type Tipo = 'forte' | 'empresa' | 'erro';

/** Of the band that names the state. */
export function corDoPedido(pedido: PedidoDoCartao): string {
  // Comes first, so that an order without its client is grey whatever its status.
  if (pedido.semCliente) return SEM_CLIENTE;
  const { statusPedido, retornos } = pedido;
  // Equal colours count once. Two parts with '#2e9e4f' keep that colour, but '#2e9e4f' beside
  // '#a33b4d' gives the common blue, as one band can't stand for both.
  const doErp = new Set(retornos.map(({ corStatus }) => corStatus));
  // Without any answer `cor` is an empty text, and the size of 0 leads to the blue.
  const [cor = ''] = doErp;
  return CORES[statusPedido ?? -1] ?? (doErp.size === 1 && EM_HEXADECIMAL.test(cor) ? cor : ENVIADO_SEM_NUMERO);
}

/** Which part is in which state, when they differ. */
function situacaoDasPartes(pedido: PedidoDoCartao): string {
  const { retornos } = pedido;
  // The empty text does two jobs: it says that the parts agree, and as a falsy value it keeps the
  // line off the card.
  if (new Set(retornos.map(({ descricaoStatus }) => descricaoStatus)).size < 2) return '';
  // The same server number more than once means that the ERP has made several orders of one part,
  // whose name alone wouldn't tell them apart.
  const repetida = (parte: ParteRetornada) =>
    retornos.filter(({ retornoPedidoId }) => retornoPedidoId === parte.retornoPedidoId).length > 1;
  return retornos
    .map((parte) => {
      // A stock location's own name goes before the general name for its kind of order.
      const nome = parte.nomeLocal ?? NOMES_DOS_SUBPEDIDOS[parte.tipoEnvio];
      // A split order reads 'Pedido M-1: FATURADO · Pedido F-2: CANCELADO'; two stock locations
      // with one answer each need no number: 'CURITIBA: FATURADO · LONDRINA: CANCELADO'.
      return `${repetida(parte) ? `${nome} ${parte.pedidoIdRetorno}` : nome}: ${parte.descricaoStatus}`;
    })
    .join(' · ');
}

/** A number of 0 and an empty text say nothing. */
const FATOS: readonly { vale: (p: PedidoDoCartao) => unknown; texto: (p: PedidoDoCartao) => string; tipo?: Tipo }[] = [
  { vale: (p) => p.agendaId, texto: (p) => `Pedido Feito via agendamento #${p.agendaId}` },
  { vale: (p) => p.vendedorNome, texto: (p) => `#${p.vendedorId} - ${p.vendedorNome}`, tipo: 'forte' },
  { vale: (p) => p.empresaDescricaoStr, texto: (p) => `${p.empresaId} - ${p.empresaDescricaoStr}`, tipo: 'empresa' },
  { vale: (p) => p.bonificacao, texto: (p) => `Tipo de venda: ${p.bonificacao}`, tipo: 'forte' },
  { vale: numeroNoErp, texto: (p) => `Nº ERP: ${numeroNoErp(p)}` },
  {
    vale: ({ verbas }) => verbas?.gerada,
    // The 0 is for the types only: a text is made after its `vale` has passed, so there is an
    // amount by then. The same goes for the other amounts below.
    texto: ({ verbas }) => `Verba Gerada: ${reais(verbas?.gerada ?? 0)}`,
  },
  {
    vale: ({ verbas }) => verbas?.consumida,
    texto: ({ verbas }) => `Verba Consumida: ${reais(verbas?.consumida ?? 0)}`,
  },
  {
    vale: (p) => p.valorKitVorlanPedido,
    texto: (p) => `*** Pedido com Kit *** ${reais(p.valorKitVorlanPedido ?? 0)}`,
    tipo: 'forte',
  },
  {
    vale: (p) => p.valorSuperOferta,
    texto: (p) => `*** Super Oferta *** ${reais(p.valorSuperOferta)}`,
    tipo: 'forte',
  },
  {
    // Needs both amounts, since there is nothing to add up when one is missing. With 100 for the
    // order and 90 for the offer the line says 190.
    vale: (p) => p.valorSuperOferta && p.valorTotal,
    texto: (p) => `Total com Super Oferta: ${reais(aPagar(p))}`,
  },
  { vale: (p) => p.valorIpi, texto: (p) => `Total com IPI: ${reais(aPagar(p))}` },
  {
    vale: (p) => p.valorCestaOl,
    texto: (p) => `Cesta OL não enviada: ${reais(p.valorCestaOl ?? 0)}`,
    tipo: 'forte',
  },
  {
    vale: (p) => p.valorCestaOlEnviada,
    texto: (p) => `Cesta OL enviada: ${reais(p.valorCestaOlEnviada ?? 0)}`,
    tipo: 'forte',
  },
  {
    // Goes away once the order is sent: the comparison gives false, and the count isn't looked at.
    vale: (p) => p.statusPedido !== EnumStatusPedido.ENVIADO && p.itensEmNegociacao,
    texto: (p) => `Negociação não enviada: ${conta(p.itensEmNegociacao, 'item', 'itens')}`,
    tipo: 'forte',
  },
  {
    // Not tied to the status, so it stays on the card after sending.
    vale: (p) => p.itensSemVenda,
    texto: (p) => `Bonificação ou troca: ${conta(p.itensSemVenda, 'item', 'itens')}`,
    tipo: 'forte',
  },
  {
    vale: (p) => p.statusPedido !== EnumStatusPedido.ENVIADO && p.valorPago,
    texto: (p) => `PAGO: ${reais(p.valorPago ?? 0)}. Falta enviar!`,
    tipo: 'erro',
  },
  {
    // A charge without a link gets the more careful text, because its outcome has to be looked up
    // first.
    vale: (p) => p.statusPedido !== EnumStatusPedido.ENVIADO && p.valorCobrado,
    texto: (p) =>
      p.cobradoPorLink
        ? `O cliente tem um link para pagar ${reais(p.valorCobrado ?? 0)}.`
        : 'O pagamento pode ter passado! Confira em Pagamentos.',
    tipo: 'erro',
  },
  {
    vale: (p) => p.statusPedido !== EnumStatusPedido.ENVIADO && p.cotacao === EnumCotacao.FORA,
    texto: () => 'Cotação com o cliente. Veja a resposta em Cotações.',
    tipo: 'erro',
  },
  { vale: situacaoDasPartes, texto: situacaoDasPartes, tipo: 'erro' },
  { vale: (p) => porEnviar(p.devidos), texto: (p) => `Não enviado: ${porEnviar(p.devidos)}`, tipo: 'erro' },
  {
    // The same function gives the condition and the names, so the line can't appear with nothing
    // in it.
    vale: (p) => naoAceitos(p.devidos),
    texto: (p) => `Não aceito: ${naoAceitos(p.devidos)}. Clone só esses itens.`,
    tipo: 'erro',
  },
  { vale: (p) => p.mensagemDeErro, texto: (p) => p.mensagemDeErro, tipo: 'erro' },
];

/** Several where the ERP has made several orders of it. */
export function numeroNoErp({ retornos, numeroPedidoErp }: PedidoDoCartao): string {
  // Empty numbers are dropped and repeated ones merged: '', 'M-1', 'M-1' gives 'M-1', while 'M-1',
  // 'F-2' gives 'M-1, F-2'. If none is left, the number kept on the order itself is used.
  return [...new Set(retornos.flatMap(({ pedidoIdRetorno }) => pedidoIdRetorno || []))].join(', ') || numeroPedidoErp;
}

/**
 * Filters before it makes the texts, so no text is built for a fact that doesn't hold. `linhas` is
 * how much room the text takes and feeds the height of the card.
 */
export function fatosDoPedido(pedido: PedidoDoCartao): { texto: string; tipo?: Tipo; linhas: number }[] {
  return FATOS.filter(({ vale }) => vale(pedido)).map(({ texto: de, tipo }) => {
    const texto = de(pedido);
    // Only an `erro` may run over several lines: 40 letters take one, 41 take two, 85 take three.
    // It is an estimate by length, as the real breaks depend on the words.
    return { texto, tipo, linhas: tipo === 'erro' ? Math.ceil(texto.length / LETRAS_NA_LINHA) : 1 };
  });
}

/** Whether the ERP has said anything about the order. */
export function temRetorno({ retornos }: PedidoDoCartao): boolean {
  return retornos.length > 0;
}

/** Where what an order holds shows, by whatever way. */
const CONTEUDO = [
  'quantidadeItens',
  'valorKitVorlanPedido',
  'valorSuperOferta',
  'valorCestaOl',
  'valorCestaOlEnviada',
  'itensEmNegociacao',
  'itensSemVenda',
] as const;

export function semItens(pedido: PedidoDoCartao): boolean {
  // 0, null and an empty text count as nothing held, so one filled column is enough for the order
  // not to be empty.
  return !CONTEUDO.some((coluna) => pedido[coluna]);
}

/** Finished, and still to be sent. */
export function pronto({ statusPedido, valorTotal, valorSuperOferta }: PedidoDoCartao): boolean {
  // A finished order in which both amounts are 0 isn't ready. The `Boolean` is there because `||`
  // would hand back the amount itself.
  return statusPedido === EnumStatusPedido.FINALIZADO && Boolean(valorTotal || valorSuperOferta);
}

/** In pixels, as the style sheet of the card has them. */
const ALTURAS = { corpo: 125, linha: 22, chave: 28, painel: 44, enviar: 56 };
/** On a small phone. */
const LETRAS_NA_LINHA = 40;

/**
 * Has to agree with what the card really shows, open panel included. An order with two short facts
 * and an `erro` of 85 letters has 2 + 3 = 5 lines: 125 + 5 × 22 = 235. An answer from the ERP adds
 * 28 for the switch, which makes 263, and its open panel 44 more, which makes 307.
 */
export function alturaDoCartao(pedido: PedidoDoCartao, retornoAberto: boolean): number {
  const retorno = temRetorno(pedido) ? ALTURAS.chave + (retornoAberto ? ALTURAS.painel : 0) : 0;
  // The room for sending is kept by the same test that says whether the order is ready, so it goes
  // as soon as the status changes.
  const enviar = pronto(pedido) ? ALTURAS.enviar : 0;
  return ALTURAS.corpo + ALTURAS.linha * soma(fatosDoPedido(pedido), ({ linhas }) => linhas) + retorno + enviar;
}
