import { html, type TextoHtml } from '../../public/lib/zumel/html';
import { reais } from '../../public/util/reais';
import { EnumCotacao, EnumStatusPedido, type PedidoTempModel } from '../model/pedido.model';

/** What a seller does with an order. He may always copy it: the copy has neither payment nor quotation. */
export type Acao = 'mudar' | 'trocarCliente' | 'excluir' | 'enviar' | 'cotar' | 'cobrar';

export interface Permissao {
  /** Why not. */
  recusa?: string;
  /** What he has to know first, and to agree to. */
  perguntas: TextoHtml[];
}

type Pedido = Pick<
  PedidoTempModel,
  'id' | 'statusPedido' | 'valorTotal' | 'valorPago' | 'valorCobrado' | 'cotacao' | 'mensagemDeErro' | 'dataEnvioPedido'
>;

/** What becomes of an order between its lines and the server. Several may hold at once. */
interface Situacao {
  vale: (pedido: Pedido) => boolean;
  recusas?: Partial<Record<Acao, (pedido: Pedido) => string>>;
  perguntas?: Partial<Record<Acao, (pedido: Pedido) => TextoHtml>>;
}

const pago = ({ valorPago }: Pedido) => valorPago != null;
const comDiferenca = ({ valorPago, valorTotal }: Pedido) => reais(valorPago ?? 0) !== reais(valorTotal);
const enviado = ({ statusPedido }: Pedido) => statusPedido === EnumStatusPedido.ENVIADO;
/** A refusal takes the date of its attempt back; after any other failure the order may have arrived. */
const recusado = ({ mensagemDeErro, dataEnvioPedido }: Pedido) => Boolean(mensagemDeErro) && !dataEnvioPedido;
const jaPago = ({ id, valorPago }: Pedido) => `O cliente já pagou ${reais(valorPago ?? 0)} pelo pedido #${id}.`;

/** He may have given it all the same, and another device has deleted the quotation since. */
const semRespostaDoCliente = () =>
  html`<b>A cotação deste pedido está sem resposta</b> neste aparelho. Confirme os itens com o cliente.`;

/** What the seller has to know before an order goes that was paid. */
export function perdaDoPago(valorPago: number): TextoHtml {
  return html`<b>O cliente já pagou ${reais(valorPago)} por este pedido!</b><br />Sem o pedido, só a distribuidora pode
    devolver o dinheiro.`;
}

export const JA_ENVIADO =
  'Você não pode EXCLUIR ou ALTERAR itens de um pedido já enviado! Para mudar o pedido, fale com a distribuidora.';

const SITUACOES: readonly Situacao[] = [
  {
    vale: enviado,
    recusas: {
      mudar: () => JA_ENVIADO,
      enviar: ({ id }) => `O pedido #${id} já foi enviado.`,
      cotar: ({ id }) => `O pedido #${id} já foi enviado.`,
      cobrar: ({ id }) => `O pedido #${id} já foi enviado.`,
    },
  },
  {
    vale: ({ statusPedido }) => statusPedido === EnumStatusPedido.ABERTO,
    recusas: {
      enviar: ({ id }) => `O pedido #${id} está em aberto. Finalize o pedido para enviar.`,
      cobrar: ({ id }) => `O pedido #${id} está em aberto. Finalize o pedido para cobrar.`,
    },
  },
  {
    // What he pays or answers comes under the key of this order.
    vale: (pedido) => (pedido.valorCobrado != null || pago(pedido) || pedido.cotacao != null) && !enviado(pedido),
    recusas: {
      trocarCliente: ({ id }) =>
        `O pedido #${id} já foi ao cliente, para responder ou pagar. Para vender o mesmo a outro, use "Clonar".`,
    },
  },
  {
    // Another total than was paid, or the server's refusal, has to be put right.
    vale: (pedido) =>
      pago(pedido) && pedido.statusPedido === EnumStatusPedido.FINALIZADO && !comDiferenca(pedido) && !recusado(pedido),
    recusas: { mudar: (pedido) => `${jaPago(pedido)} Ele não muda mais: falta enviar.` },
  },
  {
    vale: (pedido) => pago(pedido) && !enviado(pedido),
    recusas: {
      cotar: (pedido) => `${jaPago(pedido)} Ele não pode virar cotação.`,
      cobrar: (pedido) => `${jaPago(pedido)} Ele não é cobrado outra vez: envie pela lista de pedidos.`,
    },
    perguntas: {
      mudar: ({ valorPago }) =>
        html`O cliente já pagou <b>${reais(valorPago ?? 0)}</b>. Se o total mudar, a diferença fica para acertar com ele.`,
      excluir: ({ valorPago }) => perdaDoPago(valorPago ?? 0),
    },
  },
  {
    vale: (pedido) => pago(pedido) && comDiferenca(pedido),
    perguntas: {
      enviar: ({ valorPago, valorTotal }) =>
        html`O cliente pagou <b>${reais(valorPago ?? 0)}</b>, e o pedido soma <b>${reais(valorTotal)}</b>. A diferença de
          <b>${reais(Math.abs(valorTotal - (valorPago ?? 0)))}</b> fica para acertar com ele.`,
    },
  },
  {
    vale: (pedido) => pedido.valorCobrado != null && !pago(pedido) && !enviado(pedido),
    recusas: {
      cotar: ({ id }) =>
        `O cliente já tem como pagar o pedido #${id}. Ele não vira mais cotação: combine com ele e mude o pedido.`,
    },
    perguntas: {
      mudar: ({ valorCobrado }) =>
        html`O cliente tem um link para pagar <b>${reais(valorCobrado ?? 0)}</b>. Se você mudar o pedido, gere outro link
          em Pagamentos: ele encerra o anterior.`,
      excluir: ({ valorCobrado }) =>
        html`<b>O cliente tem um link para pagar ${reais(valorCobrado ?? 0)}!</b><br />Avise que não é mais para pagar.`,
      enviar: ({ valorCobrado }) =>
        html`<b>O cliente ainda não pagou</b> o link de <b>${reais(valorCobrado ?? 0)}</b>. O pedido vai sem o pagamento.`,
    },
  },
  {
    // Whoever has paid has agreed.
    vale: (pedido) => pedido.cotacao === EnumCotacao.FORA && !pago(pedido) && !enviado(pedido),
    perguntas: {
      enviar: semRespostaDoCliente,
      cobrar: semRespostaDoCliente,
    },
  },
];

/** What may be done with an order as its row has it, and why not. */
export function permissao(pedido: Pedido, acao: Acao): Permissao {
  const situacoes = SITUACOES.filter(({ vale }) => vale(pedido));
  return {
    recusa: situacoes.map(({ recusas }) => recusas?.[acao]?.(pedido)).find(Boolean),
    perguntas: situacoes.flatMap(({ perguntas }) => perguntas?.[acao]?.(pedido) ?? []),
  };
}

/** Whether the order may only be read. */
export function travado(pedido: Pedido): boolean {
  return permissao(pedido, 'mudar').recusa !== undefined;
}
