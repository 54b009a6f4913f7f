import { randomBytes } from 'node:crypto';
import { html } from '../../src/app/public/lib/zumel/html.ts';
import type { BancoDaConta } from '../servidor/banco-da-conta.ts';
import { exige } from '../servidor/exige.ts';
import { pagina, reais } from '../servidor/pagina.ts';
import { Recusa } from '../../http/resposta.ts';
import type { Chamada, Rotas } from '../servidor/rotas.ts';
import type { ChamadaDaConta, RotasDaConta } from '../servidor/sessao.ts';
import { umaVez } from '../servidor/uma-vez.ts';

interface PagamentoRecebido {
  /** 1 debit, 2 credit, 3 link. */
  tipo: 1 | 2 | 3;
  pedidoUuid: string;
  cartao?: { numero: number; valorPedido: number };
  pagamentoUrl?: { valorPedido: number };
}

interface Pagamento {
  pedidoUuid: string;
  valor: number;
  statusPagamento: 'APROVADO' | 'AGUARDANDO';
}

/** A card whose number ends so is refused, to see what the seller then sees. */
const CARTAO_RECUSADO = /0002$/;

const RECEBIDO = pagina('Pagamento recebido', html`<p>Obrigado!</p>`);

export const PAGAMENTOS: RotasDaConta = {
  'POST api/pagamento': umaVez(recebePagamento, (primeira) =>
    // A link that nobody has paid binds nothing.
    primeira.statusPagamento === 'APROVADO' ? 'repete' : 'refaz',
  ),
  'GET api/pagamento/{codigoUrl}': ({ banco, partes }) => {
    const pagamento = doPedido(banco, partes.codigoUrl) ?? pagamentoDe(banco, partes.codigoUrl);
    return estaPago(banco, pagamento) ? { ...pagamento, statusPagamento: 'APROVADO' } : pagamento;
  },
};

/** What the client sees who opens a payment link. */
export const PAGAMENTO_DO_CLIENTE: Rotas = {
  'GET open/pagamento/{contaId}/{codigoUrl}': (chamada) => {
    const { pagamento, pago } = abrePagamento(chamada);
    if (pago) return RECEBIDO;
    return pagina(`Pagar ${reais(pagamento.valor)}`, html`<form method="post"><button>Pagar</button></form>`);
  },
  'POST open/pagamento/{contaId}/{codigoUrl}': (chamada) => {
    const { banco, pagamento, pago } = abrePagamento(chamada);
    if (pago) return RECEBIDO;
    const { codigoUrl } = chamada.partes;
    banco.guarda('pagamento', { ...pagamento, statusPagamento: 'APROVADO' }, { chave: codigoUrl });
    // From now on the answer to whatever payment of this order, also when it has got another link meanwhile.
    banco.executa(
      `UPDATE chave SET resposta = json_set(resposta, '$.statusPagamento', 'APROVADO', '$.codigoUrl', ?) WHERE chave = ?`,
      codigoUrl,
      `${pagamento.pedidoUuid}-PAG`,
    );
    return RECEBIDO;
  },
};

/** The order itself arrives later, so its key may still be unknown. Nothing of the card is kept. */
function recebePagamento({ demo, banco, conta, corpo }: ChamadaDaConta) {
  const { tipo, pedidoUuid, cartao, pagamentoUrl } = exige<PagamentoRecebido>(corpo, 'tipo', 'pedidoUuid');
  const dados = exige<{ valorPedido: number }>(tipo === 3 ? pagamentoUrl : cartao, 'valorPedido');
  if (CARTAO_RECUSADO.test(String(cartao?.numero))) throw recusa(422, 'O cartão foi recusado pela operadora.');
  const codigoUrl = randomBytes(12).toString('hex');
  const statusPagamento = tipo === 3 ? 'AGUARDANDO' : 'APROVADO';
  const pagamento: Pagamento = { pedidoUuid, valor: dados.valorPedido, statusPagamento };
  banco.guarda('pagamento', pagamento, { chave: codigoUrl });
  const url = `${demo.endereco}open/pagamento/${conta.idConta}/${codigoUrl}`;
  return { statusPagamento, codigoUrl, ...(tipo === 3 && { url }) };
}

function abrePagamento({ demo, partes }: Chamada) {
  const banco = demo.bancoDe(Number(partes.contaId));
  const pagamento = pagamentoDe(banco, partes.codigoUrl);
  return { banco, pagamento, pago: estaPago(banco, pagamento) };
}

/** By this way or by another. */
function estaPago(banco: BancoDaConta, { pedidoUuid }: Pagamento): boolean {
  const pagamentos = banco.documentos<Pagamento>('pagamento');
  return pagamentos.some((outro) => outro.pedidoUuid === pedidoUuid && outro.statusPagamento === 'APROVADO');
}

/** A device that never got the answer, and with it the code, asks by the key of its order. */
function doPedido(banco: BancoDaConta, uuid: string): Pagamento | undefined {
  return banco.documentos<Pagamento>('pagamento').find(({ pedidoUuid }) => pedidoUuid === uuid);
}

function pagamentoDe(banco: BancoDaConta, codigoUrl: string) {
  const [pagamento] = banco.documentos<Pagamento>('pagamento', codigoUrl);
  if (!pagamento) throw recusa(404, 'Pedido não encontrado na base de dados.');
  return pagamento;
}

/** The payment screen reads the text from `message`. */
function recusa(status: number, message: string): Recusa {
  return new Recusa(status, message, { message });
}
