/*
 * Runs CotacaoUtil.criarCotacao against a test database, a fake server and a fake phone, and
 * checks what becomes of the order afterwards. The helper cria seeds order 3, opens it, starts the
 * quotation and hands back the recorders that the tests read: requests, notices, screens and
 * opened links. The request goes on in the background after criarCotacao has resolved, so tests
 * that get as far as the POST poll with espera, while refusals before it can be read from falha at
 * once. The cases cover an order that is given up, one that stays beside its quotation, and one
 * that may not be offered.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { espera } from '../../../testes/espera';
import { EnumStatusAgendamento } from '../../md-agenda/model/agenda.model';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { Relogio } from '../../public/relogio';
import type { PedidoTempModel } from '../model/pedido.model';
import { PedidoUtil } from '../util/pedido.util';
import { CotacaoUtil } from './cotacao.util';

/**
 * Asked whether an order has arrived before. Its answer in cria carries id 900, which the order
 * takes over as retornoPedidoId.
 */
const AUDITORIA = 'GET http://fabricante.test/api/pedidoTemp/auditoria';
const ENDERECO = 'POST http://fabricante.test/api/cotacao';

/**
 * Builds the whole scene and runs criarCotacao once. By default the order has one line and no kit;
 * `pedido` overrides columns of its row, and `resposta` is what the server gives to the POST.
 */
async function cria(
  resposta: unknown,
  { comKit = false, comItens = true, pedido = {} as Partial<PedidoTempModel> } = {},
) {
  const servidor = new ServidorFalso({ [ENDERECO]: resposta, [AUDITORIA]: { id: 900, statusPedido: 17 } });
  const celular = new CelularDeTeste();
  // Answers the question that criarCotacao asks before it reads the order. Without this tap
  // nothing would be created.
  celular.toques = ['CRIAR'];
  const telas: string[] = [];
  const abertos: string[] = [];
  // The share ends in window.open here, so the address is caught instead of opened; the comma
  // expression records it and still returns null.
  vi.spyOn(window, 'open').mockImplementation((url) => (abertos.push(String(url)), null));
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      servidor.provedores,
      { provide: NavController, useValue: { navigateRoot: async (rota: string) => telas.push(rota) } },
    ],
  });
  const banco = await abreBancoDeTeste();
  const agenda = await abreAgenda({ id: 7, emStatusAgendamento: EnumStatusAgendamento.PEDIDO_NAO_ENVIADO });
  // The chosen seller (58) differs on purpose from the seller of the order (57), so that a link
  // text naming the wrong one of them shows up.
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    contaId: 12,
    vendedorEscolhido: { vendedorId: 58, vendedorNome: 'BENTO' },
    usuarioVendedores: [
      { vendedorId: 58, vendedorNome: 'BENTO' },
      { vendedorId: 57, vendedorNome: 'ODILA' },
    ],
  } as DadosGerais;
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' });
  const daVisita = { clienteId: 5, clienteIdStr: '5', vendedorId: 57, agendaId: 7 };
  await insere('pedido_temp', { id: 3, ...daVisita, statusPedido: 0, ...pedido });
  // The UUID of this first part becomes the idempotency key of the POST and has to be there before
  // the order is opened.
  await insere('pedido_temp_multiempresa', { pedidoTempId: 3, pedidoZeltUUID: 'u' });
  const item = {
    pedidoTempId: 3,
    pedidoTempMultiempresaId: 1,
    produtoId: 101,
    quantidadeComprada: 2,
    valorLiquidoItem: 30,
  };
  if (comItens) await insere('item_pedido_temp', item);
  // Date and value are stale: the line is worth 2 × 30 = 60, so two instalments of 5 no longer add
  // up to it.
  const parcela = { pedidoTempId: 3, vencimentoParcela: '01/02/2020', valorParcela: 5 };
  await insere('parcela_pedido_temp', { ...parcela, parcela: '1', dias: 30 }, { ...parcela, parcela: '2', dias: 60 });
  await insere('assinatura_digital_pedido_temp', { pedidoTempId: 3, imagem: 'data:um', valorAssinado: 90 });
  // Months count from 0, so this is 24 December 2026. The due dates in the first test are reckoned
  // from it.
  TestBed.inject(Relogio).agora = () => new Date(2026, 11, 24);
  if (comKit) {
    await insere('KIT_PEDIDO_TEMP', { pedidoTempId: 3, cod_cond: 'K1' });
    await insere('ITEM_KIT_PEDIDO_TEMP', { pedidoTempId: 3, cod_cond: 'K1', produtoId: 11 });
  }
  // criarCotacao works on the open order and returns silently when there is none, so this has to
  // come first.
  await TestBed.inject(PedidoUtil).abrePedidoSelecionado(3);
  // Turns a rejection into its text and success into an empty string, so that a refusal can be
  // compared like any other value.
  const falha = await TestBed.inject(CotacaoUtil)
    .criarCotacao()
    .then(() => '', String);
  const pedidos = async () => (await banco.findGeneric('SELECT id FROM pedido_temp')).length;
  return { servidor, celular, telas, abertos, banco, agenda, pedidos, falha };
}

it('shares the link and gives the order up for its quotation', async () => {
  const itensPlanilha = '[{"search":"GAZE","quantidade":2}]';
  const resposta = { id: 77, uuid: 'u' };
  const { servidor, celular, telas, abertos, pedidos } = await cria(resposta, { pedido: { itensPlanilha } });
  // Deleting the order is the last step of the success path; once it is gone, the link, the screen
  // and the notice have been dealt with too.
  await espera(async () => expect(await pedidos()).toBe(0));
  const [{ body, headers }] = servidor.pedidos;
  expect(headers.get('Idempotency-Key')).toBe('u');
  const { json, ...resto } = body as { json: string };
  // With json taken out, toEqual allows no further field in the body.
  expect(resto).toEqual({ clienteId: 5, vendedorId: 57, status: 'PENDENTE' });
  // Due dates count from the 24th: 30 days on is 23/01/2027 and 60 days on is 22/02/2027. The
  // total of 60 is split into 30 and 30.
  expect(JSON.parse(json)).toMatchObject({
    clienteIdStr: '5',
    clienteRazaoSocialStr: 'Farmácia São João',
    itensPlanilha,
    itemPedidoDTOs: [{ produtoId: 101, quantidadeComprada: 2 }],
    // Typed on another day, before the order had its lines.
    parcelas: [
      { parcela: '1', dias: 30, vencimentoParcela: '23/01/2027', valorParcela: 30 },
      { parcela: '2', dias: 60, vencimentoParcela: '22/02/2027', valorParcela: 30 },
    ],
  });
  expect(json).not.toContain('data:um');
  expect(telas).toEqual(['/cotacao']);
  // ODILA is seller 57, the one of the order. The path ends in the account, 12, and the uuid that
  // the server answered.
  expect(decodeURIComponent(abertos[0])).toContain('Cotação de ODILA: http://fabricante.test/open/cotacao/12/u');
  expect(celular.avisos.join()).toContain('Cotação Nº <text>77</text>');
});

// `avisos` counts the first question as well. Without a number the success notice is skipped,
// which leaves 1; a failure adds its error, and the kit case adds the success notice that names
// what stays behind.
it.each([
  { caso: 'an answer without a number', resposta: { uuid: 'u' }, telas: ['/cotacao'], avisos: 1 },
  { caso: 'a failure', resposta: 503, telas: [], avisos: 2 },
  {
    caso: 'a quotation without its kits',
    resposta: { id: 77, uuid: 'u' },
    telas: ['/cotacao'],
    avisos: 2,
    comKit: true,
  },
])('keeps the order after $caso', async ({ resposta, telas, avisos, comKit }) => {
  const cotacao = await cria(resposta, { comKit });
  await espera(() => expect([cotacao.telas, cotacao.celular.avisos.length]).toEqual([telas, avisos]));
  expect(await cotacao.pedidos()).toBe(1);
  // Before the client has answered nothing goes. An answer that got lost doesn't tell whether he can.
  const [pedido] = await cotacao.banco.findGeneric('SELECT statusPedido, cotacao FROM pedido_temp');
  // A created quotation reopens the order, which gives status 2, while a 503 leaves the 0 it was
  // seeded with. The mark in cotacao stays in both cases, since a 503 is no refusal.
  expect(pedido).toEqual({ statusPedido: telas.length ? 2 : 0, cotacao: 1 });
  // The open order in memory must agree with its row, or a later step would work on old values.
  expect(TestBed.inject(PedidoUtil).pedidoTemp()).toMatchObject(pedido);
  // No order of the visit is ready to be sent then.
  const { EM_ANDAMENTO, PEDIDO_NAO_ENVIADO } = EnumStatusAgendamento;
  const [visita] = await cotacao.agenda.findGeneric('SELECT emStatusAgendamento AS estado FROM AGENDA');
  expect(visita).toEqual({ estado: telas.length ? EM_ANDAMENTO : PEDIDO_NAO_ENVIADO });
});

it('knows of no offer that the server has refused', async () => {
  // A 409 counts as a refusal, so the mark set before the request goes back to its former value,
  // here null. That happens before the error is shown, which is why waiting for the notice is
  // enough.
  const jaVirou = new HttpErrorResponse({ status: 409, error: { mensagem: 'Esta cotação já virou um pedido.' } });
  const { celular, banco } = await cria(jaVirou);
  await espera(() => expect(celular.avisos.at(-1)).toBe('Esta cotação já virou um pedido.'));
  expect(await banco.findGeneric('SELECT cotacao FROM pedido_temp')).toEqual([{ cotacao: null }]);
});

it('makes none of what the client would see nothing of', async () => {
  // The order holds a kit and no line. The seller is asked and agrees, but the reading then finds
  // no item and throws before any request.
  const { servidor, falha } = await cria({ id: 77, uuid: 'u' }, { comKit: true, comItens: false });
  expect([servidor.pedidos.length, falha]).toEqual([0, expect.stringContaining('não vai na cotação: kits')]);
});

it('makes no quotation of an order that has arrived, and that counts as sent then', async () => {
  const { servidor, celular, pedidos } = await cria(
    { id: 77, uuid: 'u' },
    { pedido: { dataEnvioPedido: '23/12/2026' } },
  );
  // The audit alone goes out: it finds the order at the server, and the POST never follows.
  expect(servidor.pedidos.map(({ method }) => method)).toEqual(['GET']);
  expect(celular.avisos.at(-1)).toContain('não virou cotação');
  expect(await pedidos()).toBe(1);
  // The order ends up with status 1, not with the 17 of the answer.
  expect(TestBed.inject(PedidoUtil).pedidoTemp()).toMatchObject({ statusPedido: 1, retornoPedidoId: 900 });
});

it.each([
  { caso: 'is paid', pedido: { valorPago: 99.9 }, recusa: 'não pode virar cotação' },
  { caso: 'has a payment link out', pedido: { valorCobrado: 99.9 }, recusa: 'não vira mais cotação' },
])('makes none of an order that $caso', async ({ pedido, recusa }) => {
  const { servidor, falha } = await cria({ id: 77, uuid: 'u' }, { pedido });
  // Both refusals come before the POST and reject the call. The texts differ, so that a paid order
  // and one with a link out can be told apart.
  expect([servidor.pedidos.length, falha]).toEqual([0, expect.stringContaining(recusa)]);
});
