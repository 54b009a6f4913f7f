import { randomBytes } from 'node:crypto';
import { html } from '../../src/app/public/lib/zumel/html.ts';
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import { exige } from '../servidor/exige.ts';
import { pagina, reais } from '../servidor/pagina.ts';
import { type Arquivo, Recusa } from '../../http/resposta.ts';
import type { Chamada, Rotas } from '../servidor/rotas.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';

interface PagamentoRecebido {
  /** 1 debit, 2 credit, 3 link. */
  tipo: 1 | 2 | 3;
  pedidoUuid: string;
  cartao?: { numero: number; valorPedido: number };
  pagamentoUrl?: { valorPedido: number; clienteId: number; parcelas?: number };
}

interface Pagamento {
  pedidoUuid: string;
  valor: number;
  /** Another link has taken the place of one that has ended. */
  statusPagamento: 'APROVADO' | 'AGUARDANDO' | 'ENCERRADO';
  /** Of a link: whose order it pays, when it was made, and in how many parts. */
  link?: { clienteId: number; parcelas?: number; data: string };
}

/** A card whose number ends so is refused, to see what the seller then sees. */
const CARTAO_RECUSADO = /0002$/;

const DESCONHECIDO = 'Pedido não encontrado na base de dados.';
const RECEBIDO = pagina('Pagamento recebido', html`<p>Obrigado!</p>`);
const ENCERRADO = pagina('Este link não vale mais', html`<p>O vendedor enviou outro. Pague por ele.</p>`);

export const PAGAMENTOS: RotasDaConta = {
  'POST api/pagamento': umaVez(recebePagamento, (primeira) =>
    // A link that nobody has paid binds nothing.
    primeira.statusPagamento === 'APROVADO' ? 'repete' : 'refaz',
  ),
  'GET api/pagamento/{codigoUrl}': ({ banco, partes }) => {
    // A device that never got the answer, and with it the code, asks by the key of its order.
    const [{ pedidoUuid }] = [
      ...banco.documentos<Pagamento>('pagamento', partes.codigoUrl),
      { pedidoUuid: partes.codigoUrl },
    ];
    const pagamentos = doPedido(banco, pedidoUuid);
    if (!pagamentos.length) throw recusa(404, DESCONHECIDO);
    const pago = pagamentos.find(estaPago);
    return { statusPagamento: pago ? 'APROVADO' : 'AGUARDANDO', ...(pago && { valorPago: pago.valor }) };
  },
};

/** What the client sees who opens a payment link. */
export const PAGAMENTO_DO_CLIENTE: Rotas = {
  'GET open/pagamento/{contaId}/{codigoUrl}': (chamada) => {
    const { banco, pagamento, resposta } = abrePagamento(chamada);
    return resposta ?? paginaDoPagamento(banco, pagamento);
  },
  'POST open/pagamento/{contaId}/{codigoUrl}': (chamada) => {
    const { banco, pagamento, resposta } = abrePagamento(chamada);
    if (resposta) return resposta;
    const { codigoUrl } = chamada.partes;
    banco.guarda('pagamento', { ...pagamento, statusPagamento: 'APROVADO' }, { chave: codigoUrl });
    // From now on the answer to whatever payment of this order.
    banco.executa(
      `UPDATE chave SET resposta = json_set(resposta, '$.statusPagamento', 'APROVADO', '$.valorPago', ?) WHERE chave = ?`,
      pagamento.valor,
      `${pagamento.pedidoUuid}-PAG`,
    );
    return RECEBIDO;
  },
};

/** The order has no number yet: its client and its day tell him which one it is. */
function paginaDoPagamento(banco: BancoDaConta, { valor, link }: Pagamento): Arquivo {
  const cliente = banco.linha<{ razaoSocial: string }>(
    'SELECT razaoSocial FROM CLIENTE WHERE id = ?',
    link?.clienteId ?? 0,
  );
  const parcelas = link?.parcelas ?? 1;
  return pagina(
    `Pagar ${reais(valor)}`,
    html`<p>
        A <b>${banco.conta.nome}</b><br />
        Pedido de <b>${cliente?.razaoSocial}</b>, de ${link?.data.slice(0, 10).split('-').reverse().join('/')}
        ${parcelas > 1 ? html`<br />Em ${parcelas} parcelas` : ''}
      </p>
      <form method="post"><button>Pagar</button></form>`,
  );
}

/** The order itself arrives later, so its key may still be unknown. Nothing of the card is kept. */
function recebePagamento({ demo, banco, conta, corpo }: ChamadaDaConta) {
  const { tipo, pedidoUuid, cartao, pagamentoUrl } = exige<PagamentoRecebido>(corpo, 'tipo', 'pedidoUuid');
  const dados = exige<{ valorPedido: number }>(tipo === 3 ? pagamentoUrl : cartao, 'valorPedido');
  if (CARTAO_RECUSADO.test(String(cartao?.numero))) throw recusa(422, 'O cartão foi recusado pela operadora.');
  // The client must not pay by two links, nor the sum of a former order.
  for (const { id, ...link } of doPedido(banco, pedidoUuid)) {
    banco.guarda('pagamento', { ...link, statusPagamento: 'ENCERRADO' }, { id });
  }
  const codigoUrl = randomBytes(12).toString('hex');
  const statusPagamento = tipo === 3 ? 'AGUARDANDO' : 'APROVADO';
  const { clienteId, parcelas } = pagamentoUrl ?? {};
  const link = clienteId ? { clienteId, parcelas, data: demo.agora() } : undefined;
  const pagamento: Pagamento = { pedidoUuid, valor: dados.valorPedido, statusPagamento, link };
  banco.guarda('pagamento', pagamento, { chave: codigoUrl });
  if (tipo !== 3) return { statusPagamento, codigoUrl, valorPago: pagamento.valor };
  return { statusPagamento, codigoUrl, url: `${demo.endereco}open/pagamento/${conta.idConta}/${codigoUrl}` };
}

/** `resposta`: what he reads who can't pay here any more. */
function abrePagamento({ demo, partes }: Chamada) {
  const banco = demo.bancoDe(Number(partes.contaId));
  const [pagamento] = banco.documentos<Pagamento>('pagamento', partes.codigoUrl);
  if (!pagamento) throw recusa(404, DESCONHECIDO);
  const pago = doPedido(banco, pagamento.pedidoUuid).some(estaPago);
  const resposta = pago ? RECEBIDO : pagamento.statusPagamento === 'ENCERRADO' ? ENCERRADO : undefined;
  return { banco, pagamento, resposta };
}

function doPedido(banco: BancoDaConta, uuid: string) {
  return banco.documentos<Pagamento>('pagamento').filter(({ pedidoUuid }) => pedidoUuid === uuid);
}

function estaPago({ statusPagamento }: Pagamento): boolean {
  return statusPagamento === 'APROVADO';
}

/** The payment screen reads the text from `message`. */
function recusa(status: number, message: string): Recusa {
  return new Recusa(status, message, { message });
}
