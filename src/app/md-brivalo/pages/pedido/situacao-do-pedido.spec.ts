/*
 * Checks what a seller can do with one order in each state of its offer and payment. The table has
 * a row for each state and an expected answer for each of five steps. `tenta` builds a fresh
 * device, server and database for the state, does one step and reports whether it took effect.
 * Each cell runs twice, once with a seller who taps nothing and once with one who goes on, and the
 * two results together tell a free step from a question and a refusal.
 */
import { HttpErrorResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { EnvioDePedidos } from '../../envio/envio-de-pedidos';
import { ExcluiPedido } from '../../envio/exclui-pedido';
import type { PedidoTempModel } from '../../model/pedido.model';
import { travado } from '../../regras/permissoes-do-pedido';
import { PedidoInteiro } from '../../repositories/pedido-inteiro';
import { PedidoUtil } from '../../util/pedido.util';
import { AbrePedido } from './abre-pedido';

/**
 * The order counts: the answers in a row of the table are matched to these by position.
 */
const PASSOS = ['abrir', 'mudar', 'clonar', 'excluir', 'enviar'] as const;
type Passo = (typeof PASSOS)[number];

interface Estado {
  /** What its row says; the order comes to 99,90. */
  pedido?: Partial<PedidoTempModel>;
  /** What the server says of its payment; 0 is no connection. */
  pagamento?: unknown;
  /**
   * `recusado` is the id of the product that the client turned down.
   */
  cotacao?: { status: string; recusado?: number };
}

const COTADO = { cotacao: 1 };
/**
 * The amount charged equals the total of the order, so a payment of 99.90 settles it and one of 60
 * leaves a difference of 39.90.
 */
const COBRADO = { valorCobrado: 99.9 };
const pago = (valorPago: number) => ({ statusPagamento: 'APROVADO', valorPago });
/**
 * The server does not know the payment. This is a definite answer, unlike the 0 that stands for no
 * connection.
 */
const DESCONHECIDO = new HttpErrorResponse({
  status: 404,
  error: { mensagem: 'Pedido não encontrado na base de dados.' },
});
/**
 * Goes into the row of the order itself: the amount paid is already stored there, beside the
 * error.
 */
const RECUSADO = { valorPago: 99.9, mensagemDeErro: 'O produto 101 não está mais à venda.' };
/**
 * The plain question before deleting, expected where no payment gives it another text.
 */
const EXCLUI = 'pergunta: Deseja excluir';

/**
 * What a seller can do with an order that its client may have acted on. "pergunta": once he has read this and goes on;
 * "recusa": not at all, for this reason; "leitura": he sees it, but it stays as it is.
 */
const TABELA: [estado: string, Estado, ...string[]][] = [
  ['nothing is out', {}, 'sim', 'sim', 'sim', EXCLUI, 'sim'],
  [
    'an offer is out',
    { pedido: COTADO, cotacao: { status: 'PENDENTE' } },
    ...['sim', 'sim', 'sim', EXCLUI, 'pergunta: sem resposta'],
  ],
  [
    'the client has accepted the offer',
    { pedido: COTADO, cotacao: { status: 'EM_ANALISE' } },
    ...['sim', 'sim', 'sim', EXCLUI, 'sim'],
  ],
  [
    'he has refused it in part',
    { pedido: COTADO, cotacao: { status: 'EM_ANALISE', recusado: 101 } },
    ...['sim', 'sim', 'sim', EXCLUI, 'recusa: recusou na cotação: GAZE'],
  ],
  [
    'he has a payment link',
    { pedido: COBRADO, pagamento: { statusPagamento: 'AGUARDANDO' } },
    ...['pergunta: gere outro link', 'sim', 'sim', 'pergunta: tem um link para pagar', 'pergunta: ainda não pagou'],
  ],
  [
    'nobody answers for his payment',
    { pedido: COBRADO, pagamento: 0 },
    ...['pergunta: gere outro link', 'sim', 'sim', 'recusa: Sem conexão', 'recusa: Sem conexão'],
  ],
  [
    'his payment fell through',
    { pedido: COBRADO, pagamento: DESCONHECIDO },
    ...['sim', 'sim', 'sim', 'pergunta: nada foi cobrado', 'recusa: nada foi cobrado'],
  ],
  [
    'he has paid',
    { pedido: COBRADO, pagamento: pago(99.9) },
    ...['leitura', 'recusa: já pagou', 'sim', 'pergunta: já pagou', 'sim'],
  ],
  [
    'he has paid another amount',
    { pedido: COBRADO, pagamento: pago(60) },
    ...['pergunta: já pagou', 'sim', 'sim', 'pergunta: já pagou', 'pergunta: A diferença de'],
  ],
  [
    'he has paid another amount, charged on another device for the same offer',
    { pedido: { cotacao: 2 }, pagamento: pago(60) },
    ...['sim', 'sim', 'sim', EXCLUI, 'pergunta: A diferença de'],
  ],
  [
    'he has paid and the server has refused the order',
    { pedido: RECUSADO },
    ...['pergunta: já pagou', 'sim', 'sim', 'pergunta: já pagou', 'sim'],
  ],
  [
    'the order is sent',
    { pedido: { statusPedido: 1, retornoPedidoId: 900, valorPago: 99.9 } },
    ...['leitura', 'recusa: já enviado', 'sim', 'pergunta: já foi enviado', 'recusa: já foi enviado'],
  ],
];

/** Whether the step was done by a seller who goes on after each question, or never does. */
async function tenta(passo: Passo, { pedido, pagamento, cotacao }: Estado, segue: boolean) {
  // With `recusado` 101, only the item 101 gets the code 'RE'. With none, the spread of `false`
  // adds no key.
  const itemPedidoDTOs = [101, 102].map((produtoId) => ({
    ...{ produtoId, empresaId: 1 },
    ...(produtoId === cotacao?.recusado && { itemPedidoTempHelperCodNeg: 'RE' }),
  }));
  // The fake server answers by method and address. The offer comes only to a request made for
  // seller 58, although the order is now of 57, so the code has to ask for the other sellers of
  // the user as well.
  const servidor = new ServidorFalso({
    'GET http://fabricante.test/api/pagamento/u': pagamento,
    // The order has got another seller since it was offered.
    'GET http://fabricante.test/api/cotacao': ({ params }: HttpRequest<unknown>) =>
      params.get('vendedorId') === '58' ? [{ ...cotacao, uuid: 'u', json: JSON.stringify({ itemPedidoDTOs }) }] : [],
    'POST http://fabricante.test/api/pedidoTemp/salvar': { id: 900, statusPedido: 0 },
  });
  const celular = new CelularDeTeste();
  // The buttons that he is ready to tap. With an empty list no question is ever accepted.
  celular.toques = segue ? ['Abrir', 'Excluir', 'Enviar'] : [];
  let aberto = false;
  const nav = { navigateForward: async () => (aberto = true) };
  // `tenta` runs twice in one test, so the reset is needed for the second run to start with new
  // services.
  TestBed.resetTestingModule().configureTestingModule({
    providers: [celular.provedores, servidor.provedores, { provide: NavController, useValue: nav }],
  });
  const banco = await abreBancoDeTeste();
  // The user stands for both sellers, which lets the offer made under 58 be found.
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    emTipoIntegracao: 'NEXILO',
    vendedorEscolhido: { vendedorId: 57 },
    usuarioVendedores: [{ vendedorId: 57 }, { vendedorId: 58 }],
  } as DadosGerais;
  await insere('CLIENTE', { id: 5 });
  // The state is spread last, so that it wins: `statusPedido` is 0 here but 1 in the row of the
  // sent order.
  await insere('pedido_temp', {
    ...{ id: 3, clienteId: 5, clienteIdStr: '5', vendedorId: 57, statusPedido: 0, valorTotal: 99.9, agendaId: 0 },
    ...{ mensagemDeErro: '', dataEnvioPedido: '', ...pedido },
  });
  // The 'u' ties the order to the payment address and to the `uuid` of the offer above.
  await insere('pedido_temp_multiempresa', { id: 4, pedidoTempId: 3, empresaId: 1, pedidoZeltUUID: 'u' });
  // The two lines come to 39.90 + 60 = 99.90, the `valorTotal` of the order.
  const linha = { pedidoTempId: 3, empresaId: 1, pedidoTempMultiempresaId: 4, quantidadeComprada: 1, valorSt: 0 };
  await insere(
    'item_pedido_temp',
    { ...linha, produtoId: 101, produtoNomeStr: 'GAZE', valorLiquidoItem: 39.9 },
    { ...linha, produtoId: 102, produtoNomeStr: 'SORO', valorLiquidoItem: 60 },
  );
  // Sorted by id, so the original stays first and a clone comes second. It reads the table anew at
  // each call.
  const pedidos = () => banco.findGeneric<PedidoTempModel>('SELECT * FROM pedido_temp ORDER BY id');
  const pedidoUtil = TestBed.inject(PedidoUtil);
  const abre = () => TestBed.inject(AbrePedido).abrirPedido(3);

  // Each step is judged by the trace it leaves, in the database, the navigation or the requests,
  // and not by what the called method returns.
  const passos: Record<Passo, () => Promise<boolean>> = {
    abrir: async () => {
      await abre();
      return aberto;
    },
    // The change itself does nothing. What counts is that the order was let into status 2, a value
    // that no state of the table starts with.
    mudar: async () => {
      await abre();
      await pedidoUtil.abrePedidoSelecionado(3);
      await pedidoUtil.mudaLinhas(async () => undefined);
      return (await pedidos())[0].statusPedido === 2;
    },
    // The copy must not take over what was paid, charged or offered. Without a second row the
    // destructuring throws, which ends as not done.
    clonar: async () => {
      await TestBed.inject(PedidoInteiro).clonar(3);
      const [, { valorPago, valorCobrado, cotacao }] = await pedidos();
      return [valorPago, valorCobrado, cotacao].every((valor) => valor === null);
    },
    excluir: async () => {
      await TestBed.inject(ExcluiPedido).exclui(3);
      return (await pedidos()).length === 0;
    },
    // Only a POST counts as sent, since the checks of payment and offer are GETs.
    enviar: async () => {
      await TestBed.inject(EnvioDePedidos).enviarPedidoTempPronto(3);
      return servidor.pedidos.some(({ method }) => method === 'POST');
    },
  };
  // A refusal may also come as an error. Its text joins the notices, where the expected words are
  // looked for.
  const feito = await passos[passo]().catch((erro: unknown) => {
    celular.avisos.push(String(erro));
    return false;
  });
  const pedidoTemp = pedidoUtil.pedidoTemp();
  // Read-only matters for opening alone; for the other steps it is false.
  return { feito, soLeitura: passo === 'abrir' && !!pedidoTemp && travado(pedidoTemp), avisos: celular.avisos.join() };
}

describe.each(TABELA)('when %s', (_, estado, ...respostas) => {
  it.each(PASSOS.map((passo, i) => [passo, respostas[i]] as const))('%s: %s', async (passo, esperada) => {
    const calado = await tenta(passo, estado, false);
    const { feito, soLeitura, avisos } = await tenta(passo, estado, true);
    // Done without a tap is 'sim', or 'leitura' if the order is locked. Done only by the seller
    // who goes on is 'pergunta'; done by neither is 'recusa'.
    const resposta = calado.feito ? (soLeitura ? 'leitura' : 'sim') : feito ? 'pergunta' : 'recusa';
    // The group keeps the rest of the text and takes all of it, so only the first colon splits:
    // 'recusa: recusou na cotação: GAZE' gives 'recusa' and 'recusou na cotação: GAZE'. A bare
    // 'sim' leaves an empty text, which any notice contains.
    const [tipo, texto = ''] = esperada.split(/: (.*)/);
    // The notices are those of the second run, in which the seller goes on.
    expect([resposta, avisos]).toEqual([tipo, expect.stringContaining(texto)]);
  });
});
