/*
 * Runs CobraPedido and EnvioDePedidos against a test database and a fake server, and checks what
 * is stored, what the server was asked and what the seller was told. Every test starts with cobra,
 * which stores order 3, tries to charge it and hands back the outcome with the means to look
 * again. Later steps swap the answers in servidor.respostas and call the services again. An answer
 * of 0 acts as a lost connection, and 422 as a refusal.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import { EnvioDePedidos } from '../../envio/envio-de-pedidos';
import type { PedidoParaEnvio } from '../../repositories/repositorio-cabecalho';
import { CobraPedido } from './cobra-pedido';

const PAGAMENTO = 'POST http://fabricante.test/api/pagamento';
const ENVIO = 'POST http://fabricante.test/api/pedidoTemp/salvar';
const PAGO = { statusPagamento: 'APROVADO', codigoUrl: 'x', valorPago: 99.9 };
/**
 * Ends in the pedidoZeltUUID that cobra stores.
 */
const CONSULTA = 'GET http://fabricante.test/api/pagamento/u';
const ENVIADO = { id: 900, statusPedido: 0 };

/**
 * valorTotal goes only into the order passed in, while the stored row keeps 99.9, so 80 plays a
 * screen that is out of date; statusPedido goes only into the row. A failure comes back as text,
 * and an empty text means that there was none.
 */
async function cobra(
  pagamento: unknown,
  envio: unknown = ENVIADO,
  { valorTotal = 99.9, tipo = 1 as 1 | 3, statusPedido = 0 } = {},
) {
  const servidor = new ServidorFalso({ [PAGAMENTO]: pagamento, [ENVIO]: envio });
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: [celular.provedores, servidor.provedores] });
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  await insere('pedido_temp', { id: 3, clienteIdStr: '5', statusPedido, valorTotal: 99.9, agendaId: 0 });
  await insere('pedido_temp_multiempresa', { pedidoTempId: 3, pedidoZeltUUID: 'u' });
  const pedido = { id: 3, valorTotal } as PedidoParaEnvio;
  const falha = await TestBed.inject(CobraPedido)
    .enviarDadosPagamento(pedido, { tipo })
    .then(() => '', String);
  const le = async () =>
    (await banco.findGeneric('SELECT statusPedido, mensagemDeErro, valorCobrado, valorPago FROM pedido_temp'))[0];
  return { falha, gravado: await le(), le, servidor, celular };
}

it('sends a paid order at once, each under the key that makes it count once', async () => {
  const { gravado, servidor } = await cobra(PAGO);
  expect(gravado).toMatchObject({ statusPedido: 1 });
  // The payment goes first, then the order. Both keys derive from the stored uuid, and the ending
  // tells them apart.
  expect(servidor.pedidos.map(({ headers }) => headers.get('Idempotency-Key'))).toEqual(['u-PAG', 'u']);
});

it('says that an order is paid when it could not be sent, however often that fails', async () => {
  const { falha, gravado, celular, le } = await cobra(PAGO, 0);
  expect(falha).toBe('');
  expect(gravado).toMatchObject({ statusPedido: 0, valorPago: 99.9 });
  expect(celular.avisos.join()).toContain('ainda precisa ser enviado');
  // This second send fails as well and leaves its message, while valorPago must outlive it.
  await TestBed.inject(EnvioDePedidos).enviarPedidoTempPronto(3);
  expect(await le()).toMatchObject({ valorPago: 99.9, mensagemDeErro: 'Sem conexão com o servidor.' });
});

it('sends an order whose client has paid by his link, long after the link was made', async () => {
  const { gravado, servidor, le, celular } = await cobra({ statusPagamento: 'AGUARDANDO', codigoUrl: 'l' }, ENVIADO, {
    tipo: 3,
  });
  expect(gravado).toMatchObject({ statusPedido: 0 });
  const cobraPedido = TestBed.inject(CobraPedido);
  // Keeps the other answers, so that the order can still be sent once the payment is settled.
  const responde = (resposta: unknown) => (servidor.respostas = { ...servidor.respostas, [CONSULTA]: resposta });
  responde({ statusPagamento: 'AGUARDANDO' });
  expect(await cobraPedido.consultaDadosPagamento(3)).toBe(true);
  expect(await le()).toMatchObject({ statusPedido: 0, valorCobrado: 99.9 });
  // The link asked for 99.9 and 60 came in, so the seller is asked about the missing 39.90. With
  // no tap on Enviar the order stays, but the 60 is stored; the next call, with the tap ready,
  // sends it.
  responde({ ...PAGO, valorPago: 60 });
  expect(await cobraPedido.consultaDadosPagamento(3)).toBe(false);
  expect(celular.avisos.join()).toMatch(/A diferença de\s+<b>R\$\s39,90/);
  expect(await le()).toMatchObject({ statusPedido: 0, valorPago: 60 });
  celular.toques = ['Enviar'];
  expect(await cobraPedido.consultaDadosPagamento(3)).toBe(false);
  expect(await le()).toMatchObject({ statusPedido: 1 });
});

describe('after a lost answer', () => {
  const DESCONHECIDO = new HttpErrorResponse({
    status: 404,
    error: { mensagem: 'Pedido não encontrado na base de dados.' },
  });

  it.each([
    {
      caso: 'paid',
      resposta: PAGO,
      gravado: { statusPedido: 1, valorPago: 99.9, valorCobrado: null },
      aviso: 'com sucesso',
    },
    {
      caso: 'not paid',
      resposta: DESCONHECIDO,
      gravado: { statusPedido: 0, valorPago: null, valorCobrado: null },
      aviso: 'não passou',
    },
    {
      caso: 'unknown',
      resposta: 0,
      gravado: { statusPedido: 0, valorPago: null, valorCobrado: 99.9 },
      aviso: undefined,
    },
  ])('an order that is $caso', async ({ resposta, gravado, aviso }) => {
    // Both ways of settling an open payment, from the list and by a send, must end the same. Each
    // pass needs a fresh TestBed, because cobra configures it again.
    for (const passo of ['lista', 'envio']) {
      const { servidor, celular, le } = await cobra(0);
      servidor.respostas = { ...servidor.respostas, [CONSULTA]: resposta };
      if (passo === 'lista') await TestBed.inject(CobraPedido).confereCobrancas();
      else await TestBed.inject(EnvioDePedidos).enviarPedidoTempPronto(3);
      // A valorCobrado still at 99.9 means that the payment is open; null means that it is
      // settled, paid or not.
      expect(await le()).toMatchObject(gravado);
      expect(celular.avisos.join()).toContain(aviso ?? '');
      TestBed.resetTestingModule();
    }
  });

  it('an order that was not paid leaves with the next send', async () => {
    const { servidor, le } = await cobra(0);
    servidor.respostas = { ...servidor.respostas, [CONSULTA]: DESCONHECIDO };
    const envio = TestBed.inject(EnvioDePedidos);
    // The first call learns that nothing was paid, clears the open charge and returns false; only
    // the second sends.
    expect([await envio.enviarPedidoTempPronto(3), await envio.enviarPedidoTempPronto(3)]).toEqual([false, true]);
    expect(await le()).toMatchObject({ statusPedido: 1 });
  });
});

it.each([
  { caso: 'a refused card', pagamento: 422, falha: '422', chamadas: 1 },
  {
    caso: 'a lost answer',
    pagamento: 0,
    falha: 'não é cobrado outra vez',
    cobrado: 99.9,
    chamadas: 1,
  },
  {
    caso: 'a link that did not come',
    pagamento: 0,
    pedido: { tipo: 3 as const },
    falha: 'Sem conexão',
    cobrado: 99.9,
    chamadas: 1,
  },
  { caso: 'a change of the total', pagamento: PAGO, pedido: { valorTotal: 80 }, falha: 'mudou', chamadas: 0 },
  { caso: 'it was opened again', pagamento: PAGO, pedido: { statusPedido: 2 }, falha: 'mudou', chamadas: 0 },
])('does not send the order after $caso', async ({ pagamento, pedido = {}, falha, cobrado = null, chamadas }) => {
  const resultado = await cobra(pagamento, ENVIADO, pedido);
  expect(resultado.falha).toContain(falha);
  // A lost answer leaves the amount marked as charged, since the payment may have passed; a
  // refusal leaves null.
  expect(resultado.gravado['valorCobrado']).toBe(cobrado);
  // One call is the payment alone; none means that the change was noticed before anybody was
  // charged.
  expect(resultado.servidor.pedidos).toHaveLength(chamadas);
});
