/*
 * Follows sent orders on the device: their status from the server, the search for those the server
 * has lost, their deletion on the day due, and the counts shown to the seller. Each test fills a
 * new test database, logs a seller in with entra, runs one or more of the services and reads the
 * tables back. Fake servers answer by the key or number asked for, and some tests change those
 * answers halfway to play a later moment. Where days matter, a fixed Relogio takes the place of
 * the real clock.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import type { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { Relogio } from '../../public/relogio';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { ApagaEnviados } from './apaga-enviados';
import { gravaDiaApagaPedido } from './dia-apaga-pedido';
import { PedidosEnviados } from './pedidos-enviados';
import { PedidosPerdidos } from './pedidos-perdidos';
import { PedidosNoAparelho } from './pedidos-no-aparelho';
import { RespostasPerdidas } from './respostas-perdidas';

/**
 * Shared with the helper ids, so a test has to assign its own database before it calls that.
 */
let banco: SQLiteBrivaloProvider;
const ids = async (tabela: string) => (await banco.findGeneric(`SELECT id FROM ${tabela}`)).map((linha) => linha['id']);

/**
 * Makes the seller both the chosen one and the only one of the login. Calling it again within a
 * test changes who works on the device, while the database stays.
 */
function entra(vendedorId: number) {
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    contaId: 12,
    vendedorEscolhido: { vendedorId },
    usuarioVendedores: [{ vendedorId }],
  } as DadosGerais;
}

// The days on which orders are to be deleted are kept in localStorage, not in the database, and
// would otherwise pass from one test to the next.
beforeEach(() => localStorage.clear());

describe('PedidosEnviados', () => {
  const retorno = { descricaoStatus: '', corStatus: '', quantidadeCortada: 0 };
  // Of the two orders, 901 comes back with status 9 and 902 with 17. The tests below rely on the
  // first being finished for the ERP and the second not.
  const servidor = new ServidorFalso({
    'GET http://fabricante.test/api/pedidoTemp/status': {
      pedidos: [
        { ...retorno, id: 1, pedidoTempId: 901, status: 9, pedidoIdRetorno: 'ERP-901' },
        { ...retorno, id: 2, pedidoTempId: 902, status: 17, pedidoIdRetorno: 'ERP-902' },
      ],
      itens: [{ id: 1, pedidoId: 901, produtoId: 7, quantidadeFaturada: 0, valorUnitario: 1, status: 'CORTADO' }],
    },
  });

  it('keeps the budget of an order until the ERP is done with it, whatever became of it', async () => {
    TestBed.configureTestingModule({ providers: [servidor.provedores] });
    banco = await abreBancoDeTeste();
    entra(57);
    const enviado = { statusPedido: 1, vendedorId: 57 };
    await insere(
      'pedido_temp',
      { id: 1, ...enviado, retornoPedidoId: 901 },
      { id: 2, ...enviado, retornoPedidoId: 902 },
      { id: 3, statusPedido: 2 },
    );
    await insere('pedido_temp_multiempresa', ...[1, 2, 3].map((id) => ({ id, pedidoTempId: id })));
    // Rows 1 to 3 hang on parts that exist. Row 4 names part 77, which doesn't, so it is the only
    // one that can go before the server has been asked.
    await insere(
      'verba_retida',
      { id: 1, pedidoTempMultiempresaId: 1, retornoPedidoId: 901, statusPedido: 17 },
      { id: 2, pedidoTempMultiempresaId: 2, retornoPedidoId: 902, statusPedido: 17 },
      { id: 3, pedidoTempMultiempresaId: 3, statusPedido: 2 },
      { id: 4, pedidoTempMultiempresaId: 77, statusPedido: 2 },
    );
    const enviados = TestBed.inject(PedidosEnviados);
    await enviados.excluiVerbaRetidaDePedidosEnviados();
    expect(await ids('verba_retida')).toEqual([1, 2, 3]);

    await enviados.verificaStatusPedidoJaEnviado();
    // Asking twice must replace what the first answer wrote: the two status tables still hold one
    // row for each order or item returned.
    await enviados.verificaStatusPedidoJaEnviado();
    expect(servidor.pedidos[0].params.get('pedidosIds')).toBe('901,902');
    expect([await ids('retorno_status_pedido'), await ids('retorno_status_item_pedido')]).toEqual([[1, 2], [1]]);
    expect(await banco.findGeneric('SELECT numeroPedidoErp FROM pedido_temp WHERE id = 1')).toEqual([
      { numeroPedidoErp: 'ERP-901' },
    ]);
    await enviados.excluiVerbaRetidaDePedidosEnviados();
    // Row 1 goes because its order 901 came back with status 9. Row 2 waits for 902, still at 17,
    // and row 3 belongs to an order that hasn't been sent.
    expect(await ids('verba_retida')).toEqual([2, 3]);
  });

  it('asks for any number of orders, and for none of a seller whom the login no longer has', async () => {
    const perguntados: string[] = [];
    const paciente = new ServidorFalso({
      'GET http://fabricante.test/api/pedidoTemp/status': ({ params }: HttpRequest<unknown>) => {
        perguntados.push(params.get('pedidosIds') ?? '');
        return { pedidos: [], itens: [] };
      },
    });
    TestBed.configureTestingModule({ providers: [paciente.provedores] });
    banco = await abreBancoDeTeste();
    entra(57);
    // Numbers from 5000001 to 5000250, long enough to make the length of the query matter.
    const numeros = Array.from({ length: 250 }, (_, i) => 5_000_001 + i);
    const pedidos = numeros.map((retornoPedidoId) => ({ statusPedido: 1, vendedorId: 57, retornoPedidoId }));
    // The last order is of seller 58, who isn't in the login; its number 7 must not turn up in a
    // question.
    await insere('pedido_temp', ...pedidos, { statusPedido: 1, vendedorId: 58, retornoPedidoId: 7 });
    await TestBed.inject(PedidosEnviados).verificaStatusPedidoJaEnviado();
    // Joining the questions with commas gives one list again, however they were divided. It must
    // equal the numbers in their order, with none left out or asked twice.
    expect(perguntados.join()).toBe(numeros.join());
    expect(Math.max(...perguntados.map(({ length }) => length))).toBeLessThan(2000);
  });
});

it('names each sent order that the server has lost once, and asks only for those of the last days', async () => {
  const celular = new CelularDeTeste();
  // The keys that the server knows. The fake server reads this list at each question, so adding to
  // it later plays an order that turns up again.
  const conhecidos = ['b'];
  // An unknown key gets an empty object, not an error. A known one gets 900 plus the length of the
  // list: 901 while only 'b' is known, 902 once 'a' has been added. The 950 can only come from
  // sending something again.
  const perdido = new ServidorFalso({
    'GET http://fabricante.test/api/pedidoTemp/auditoria': ({ params }: HttpRequest<unknown>) =>
      conhecidos.includes(params.get('uuid') ?? '') ? { id: 900 + conhecidos.length, statusPedido: 17 } : {},
    'POST http://fabricante.test/api/pedidoTemp/salvar': { id: 950 },
  });
  // Months count from 0, so this is 24 December 2026, nine in the morning.
  const relogio = { provide: Relogio, useValue: { agora: () => new Date(2026, 11, 24, 9) } };
  TestBed.configureTestingModule({ providers: [celular.provedores, perdido.provedores, relogio] });
  banco = await abreBancoDeTeste();
  entra(57);
  // Set back to the day before, the server has given the first one's number to the second.
  const noServidor = { clienteIdStr: '5', mensagemDeErro: '', retornoPedidoId: 901, vendedorId: 57 };
  // Orders 1 and 2 were sent the evening before and are asked for. Order 3 went out on the 16th,
  // too long ago: the server doesn't know its key 'c' either, yet it must not be named. Order 4
  // was never sent.
  await insere(
    'pedido_temp',
    { id: 1, statusPedido: 1, dataEnvioPedido: '23/12/2026 18:00', ...noServidor },
    { id: 2, statusPedido: 1, dataEnvioPedido: '23/12/2026 18:01', ...noServidor },
    { id: 3, statusPedido: 1, dataEnvioPedido: '16/12/2026 18:00', mensagemDeErro: '', vendedorId: 57 },
    { id: 4, statusPedido: 0, dataEnvioPedido: '', mensagemDeErro: '', vendedorId: 57 },
    // Of a seller whom the login no longer has: the server doesn't answer for him.
    {
      id: 5,
      statusPedido: 1,
      dataEnvioPedido: '23/12/2026 18:02',
      ...noServidor,
      retornoPedidoId: 903,
      vendedorId: 58,
    },
  );
  const uuids = ['a', 'b', 'c', 'd', 'e'];
  // Part and order share a number, so the letters a to e stand for orders 1 to 5.
  await insere(
    'pedido_temp_multiempresa',
    ...uuids.map((pedidoZeltUUID, i) => ({ id: i + 1, pedidoTempId: i + 1, pedidoZeltUUID })),
  );
  const bonus = { empresaId: 1, retornoPedidoId: 902 };
  // The second order is still there, its bonus is not.
  await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', { pedidoTempId: 1, ...bonus }, { pedidoTempId: 2, ...bonus });
  await insere('verba_retida', ...[1, 2].map((id) => ({ pedidoTempMultiempresaId: id, retornoPedidoId: 901 })));
  await insere('retorno_status_pedido', { pedidoTempId: 901, status: 17, descricaoStatus: 'EM ANÁLISE' });
  await TestBed.inject(PedidosPerdidos).procura();
  // The second search finds the same losses and must not warn of them again.
  await TestBed.inject(PedidosPerdidos).procura();
  // One warning names both losses: order 1 itself, and the bonus of the second order, which goes
  // by that order's number 901. The s flag lets the pattern run across line breaks.
  expect(celular.avisos).toEqual([expect.stringMatching(/estes pedidos enviados.*#1, Bonificação #901</s)]);
  // Both get an error message but keep statusPedido 1; a loss doesn't turn them back into open
  // orders.
  expect(await banco.findGeneric("SELECT id, statusPedido FROM pedido_temp WHERE mensagemDeErro <> ''")).toEqual([
    { id: 1, statusPedido: 1 },
    { id: 2, statusPedido: 1 },
  ]);
  // It shows nothing of the other, owes nothing, and holds back nothing.
  const cartao = async (numero: number) =>
    (await TestBed.inject(PedidoTempRepository).findAllPedidosDoCartao()).find(({ id }) => id === numero);
  // Number 901 now belongs to the second order. If the first kept it, the status stored under 901
  // would show on its card too.
  expect(await cartao(1)).toMatchObject({ retornoPedidoId: 0, retornos: [], devidos: [] });
  const doPedido = [{ tipoEnvio: 'PEDIDO', descricaoStatus: 'EM ANÁLISE' }];
  expect(await cartao(2)).toMatchObject({ retornoPedidoId: 901, retornos: doPedido, devidos: [] });
  // The budget held for part 1 is released with its order, while part 2 still has a valid one.
  expect(await banco.findGeneric('SELECT pedidoTempMultiempresaId AS parte FROM verba_retida')).toEqual([{ parte: 2 }]);

  // From here on the server knows the first order as well.
  conhecidos.push('a');
  await TestBed.inject(RespostasPerdidas).atualizarStatusPedidos();
  // The order takes the number that the server gives now, 900 + 2, and loses its error.
  expect(await cartao(1)).toMatchObject({ retornoPedidoId: 902, mensagemDeErro: '', devidos: [] });
  // The first order's bonus has been sent anew and has 950. That of the second is still lost and
  // stands at 0.
  expect(await banco.findGeneric('SELECT retornoPedidoId FROM ITEM_PEDIDO_BONIFICACAO_TEMP')).toEqual([
    { retornoPedidoId: 950 },
    { retornoPedidoId: 0 },
  ]);
});

it('asks for each order once more before it leaves the device', async () => {
  const celular = new CelularDeTeste();
  // The server fails on the third; the fourth is of one that doesn't know the question.
  const respostas: Record<string, unknown> = { a: { id: 901, statusPedido: 17 }, b: 0, c: 500, d: 404 };
  // The answers are looked up at each question, so the change to 'b' further down takes effect in
  // the second search.
  const servidor = new ServidorFalso({
    'GET http://fabricante.test/api/pedidoTemp/auditoria': ({ params }: HttpRequest<unknown>) =>
      respostas[params.get('uuid')!],
  });
  const relogio = { provide: Relogio, useValue: { agora: () => new Date(2026, 11, 24, 9) } };
  TestBed.configureTestingModule({ providers: [celular.provedores, servidor.provedores, relogio] });
  banco = await abreBancoDeTeste();
  entra(57);
  // Sent two weeks before the clock of this test, outside the days that are searched anyway. They
  // are asked for because they are about to be deleted.
  const enviado = { statusPedido: 1, dataEnvioPedido: '10/12/2026 18:00', retornoPedidoId: 901, vendedorId: 57 };
  await insere('pedido_temp', ...[1, 2, 3, 4].map((id) => ({ id, ...enviado })));
  const partes = Object.keys(respostas).map((pedidoZeltUUID, i) => ({
    id: i + 1,
    pedidoTempId: i + 1,
    pedidoZeltUUID,
  }));
  await insere('pedido_temp_multiempresa', ...partes);
  // With 0 days an order is due on the day it is registered, so the loop below makes all four due
  // at once.
  gravaDiaApagaPedido(0);
  for (const id of [1, 2, 3, 4]) TestBed.inject(ApagaEnviados).salvandoDadosDeletarPedido(id, 1);
  await TestBed.inject(PedidosPerdidos).procura();
  // While the server can't be reached for 'b', nothing is deleted, not even order 1, which the
  // server has confirmed.
  expect(await ids('pedido_temp')).toEqual([1, 2, 3, 4]);
  respostas['b'] = {};
  await TestBed.inject(PedidosPerdidos).procura();
  expect(celular.avisos).toEqual([expect.stringContaining('<b>#2</b>')]);
  // Order 1 is confirmed and goes. Order 4 goes too, since a 404 here means a server without this
  // question. Order 2 is lost and order 3 got an error, so the device may hold the last copy of
  // them and keeps both.
  expect(await ids('pedido_temp')).toEqual([2, 3]);
});

it('asks for the orders of an older copy before they change: they may have been sent since', async () => {
  const servidor = new ServidorFalso({
    'GET http://fabricante.test/api/pedidoTemp/auditoria': ({ params }: HttpRequest<unknown>) =>
      params.get('uuid') === 'a' ? { id: 901, statusPedido: 17 } : {},
  });
  TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores, servidor.provedores] });
  banco = await abreBancoDeTeste();
  entra(57);
  // In the older copy both orders are still open and without a sending date, so nothing on the
  // device tells that one has been sent.
  const naCopia = { statusPedido: 2, dataEnvioPedido: '' };
  await insere('pedido_temp', { id: 1, ...naCopia }, { id: 2, ...naCopia });
  const partes = ['a', 'b'].map((pedidoZeltUUID, i) => ({ id: i + 1, pedidoTempId: i + 1, pedidoZeltUUID }));
  await insere('pedido_temp_multiempresa', ...partes);
  await TestBed.inject(PedidosEnviados).voltouNoTempo();
  const chegou = (id: number) => TestBed.inject(RespostasPerdidas).chegouAoServidor(id);
  // The server knows 'a', so order 1 counts as arrived; the empty answer for 'b' leaves order 2
  // free to be changed and sent.
  expect([await chegou(1), await chegou(2)]).toEqual([true, false]);
});

describe('ApagaEnviados', () => {
  it('deletes sent orders on their day, and only those of the seller who works here', async () => {
    // Starts on 28 February 2027 at 18:00. The clock reads this variable at each call, so
    // assigning it moves time on, and it hands out a copy that callers may alter.
    let hoje = new Date(2027, 1, 28, 18);
    TestBed.configureTestingModule({ providers: [{ provide: Relogio, useValue: { agora: () => new Date(hoje) } }] });
    banco = await abreBancoDeTeste();
    await insere('pedido_temp', ...[1, 2, 3, 4, 5].map((id) => ({ id, statusPedido: id === 3 ? 2 : 1 })));
    const noErp = [7, 8].map((id) => ({ id, statusPedido: 1, quantidadeItens: 1, retornoPedidoId: 900 + id }));
    await insere('pedido_temp', ...noErp, { id: 9, statusPedido: 1, retornoPedidoId: 0 });
    // The numbers are those of the server, 900 + id: 907 is order 7 and 908 is order 8.
    await insere('retorno_status_pedido', { pedidoTempId: 907, status: 17 }, { pedidoTempId: 908, status: 1 });
    // Of a database made anew after the entry below was written.
    await insere('pedido_temp', { id: 6, statusPedido: 1, dataEnvioPedido: '05/03/2027 10:00' });
    await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', { pedidoTempId: 2, empresaId: 1 });
    // Order 4 has a basket still open, order 5 one that has been sent; only the first holds up a
    // deletion.
    await insere(
      'pedido_temp_ol',
      { id: 1, pedidoTempId: 4, statusPedido: 2 },
      { id: 2, pedidoTempId: 5, statusPedido: 1 },
    );
    await insere('item_pedido_temp_ol', { pedidoTempId: 4, pedidoTempOlId: 1 }, { pedidoTempId: 5, pedidoTempOlId: 2 });
    const apaga = TestBed.inject(ApagaEnviados);
    gravaDiaApagaPedido(7);
    entra(57);
    // Registers all nine, even the third, which is not a sent order. Whether an order may really
    // go is decided on its day, not here.
    for (const id of [1, 2, 3, 4, 5, 6, 7, 8, 9]) apaga.salvandoDadosDeletarPedido(id, 1);
    const [primeira] = JSON.parse(localStorage.getItem('config')!) as string[];
    // February 2027 has 28 days, so seven days later is 7 March. The day of deletion is written
    // without leading zeros, unlike the sending date.
    expect(JSON.parse(primeira)).toMatchObject({ dataEnvio: '28/02/2027', idPedido: 1, dataApagaPedido: '7/3/2027' });

    // An hour before the day begins, nothing may go.
    hoje = new Date(2027, 2, 6, 23);
    await apaga.apagaVencidos();
    hoje = new Date(2027, 2, 7, 1);
    // The day has come, but another seller works here, and the entries are of seller 57. All nine
    // orders must remain.
    entra(58);
    await apaga.apagaVencidos();
    expect(await ids('pedido_temp')).toEqual([1, 2, 3, 4, 5, 6, 7, 8, 9]);
    entra(57);
    // At one in the morning seven full days haven't passed since 18:00, so it is the date that
    // counts, not the hour. Orders 1, 5 and 8 go. Order 6 stays because its sending date, 5 March,
    // isn't that of the entry, 28 February: the number now belongs to another order.
    await apaga.apagaVencidos();
    // The second still owes its bonus and the fourth its basket; the third was never sent. The ERP has billed the eighth,
    // and the server has lost the ninth.
    expect(await ids('pedido_temp')).toEqual([2, 3, 4, 6, 7, 9]);
  });
});

describe('PedidosNoAparelho', () => {
  it('counts the orders of the login, and clears away those that were never completed', async () => {
    banco = await abreBancoDeTeste();
    entra(57);
    const pedido = { clienteIdStr: '5', vendedorId: 57, valorTotal: 10 };
    // Order 6 has no status and order 7 no client: these are the two that were never completed.
    // Order 2 is worth 0 and order 5 is of another seller, which is no reason to delete them.
    await insere(
      'pedido_temp',
      { ...pedido, id: 1, statusPedido: 0 },
      { ...pedido, id: 2, statusPedido: 0, valorTotal: 0 },
      { ...pedido, id: 3, statusPedido: 2 },
      { ...pedido, id: 4, statusPedido: 1 },
      { ...pedido, id: 5, statusPedido: 0, vendedorId: 58 },
      { ...pedido, id: 6, statusPedido: null },
      { ...pedido, id: 7, statusPedido: 2, clienteIdStr: null },
    );
    const pedidos = TestBed.inject(PedidosNoAparelho);
    await pedidos.excluiPedidosIncompletos();
    await pedidos.recuperandoPedidosNaoEnviado();
    // Order 2 has the same status as order 1 but no value, so it isn't ready.
    expect(pedidos.pedidosProntos().map(({ id }) => id)).toEqual([1]);
    expect([pedidos.qutPedidosAberto(), pedidos.qutPedidosEnviados()]).toEqual([1, 1]);
    expect(await ids('pedido_temp')).toEqual([1, 2, 3, 4, 5]);
  });

  it('names an order without a value, unless it holds nothing, or only prices that were granted', async () => {
    banco = await abreBancoDeTeste();
    entra(57);
    const pedido = { clienteIdStr: '5', clienteId: 5, vendedorId: 57, valorTotal: 0, statusPedido: 2 };
    // Six orders worth 0. What the tables below hold for them decides which are named; order 4 has
    // nothing there and is left out.
    await insere('pedido_temp', ...[1, 2, 3, 4, 5, 6].map((id) => ({ ...pedido, id })));
    await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', { pedidoTempId: 5 });
    await insere('item_troca_pedido_temp', { pedidoTempId: 6 });
    const negociacao = { clienteId: 5, quantidadeItens: 2, statusPedido: 2 };
    // Only the first negotiation counts. That of order 2 has status 1 already, and that of order 3
    // is of client 6, while the order is of client 5.
    await insere(
      'pedido_negociacao_temp',
      { ...negociacao, pedidoTempId: 1 },
      { ...negociacao, pedidoTempId: 2, statusPedido: 1 },
      { ...negociacao, pedidoTempId: 3, clienteId: 6 },
    );
    const pedidos = TestBed.inject(PedidosNoAparelho);
    await pedidos.recuperandoPedidosNaoEnviado();
    // The highest id comes first. A bonus or an exchange counts as an item without a sale, and the
    // 2 is the quantidadeItens of the negotiation.
    expect(pedidos.pedidosPorFinalizar()).toMatchObject([
      { id: 6, itensSemVenda: 1 },
      { id: 5, itensSemVenda: 1 },
      { id: 1, itensEmNegociacao: 2 },
    ]);
  });

  it('has none for a seller whose first download is still to come', async () => {
    banco = await abreBancoDeTeste();
    entra(57);
    await insere('pedido_temp', { clienteIdStr: '5', vendedorId: 57, valorTotal: 10, statusPedido: 0 });
    const pedidos = TestBed.inject(PedidosNoAparelho);
    await pedidos.recuperandoPedidosNaoEnviado();
    expect(pedidos.qutPedidosProntos()).toBe(1);
    // Switches the same provider to a database that has just been made, as for a seller who is new
    // on this device.
    banco.nomeDataBase = 'novo.db';
    await banco.initDatabase();
    await pedidos.recuperandoPedidosNaoEnviado();
    // The service still holds the count of 1 from the other database; the second call must replace
    // it rather than leave it.
    expect(pedidos.qutPedidosProntos()).toBe(0);
  });
});
