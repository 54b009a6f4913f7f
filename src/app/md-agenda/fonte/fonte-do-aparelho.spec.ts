/*
 * Tests the agenda kept on the device against a real test database: what is listed, what waits to
 * be sent, what may be created, and what the report shows. `abre` fills the tables and sets the
 * login afresh for each case. Some steps write by plain SQL instead of through the source, and
 * that difference matters: only changes made through the source count as made here.
 */
import { TestBed } from '@angular/core/testing';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { Relogio } from '../../public/relogio';
import { estadoMostrado } from '../model/agenda.model';
import { AgendaRepository } from '../repositories/agenda.repository';
import { PedidosDaVisitaRepository } from '../repositories/pedidos-da-visita.repository';
import { FonteDoAparelho } from './fonte-do-aparelho';

/**
 * Both ends belong to the period, so this is a single day.
 */
const DIA = { inicio: '2026-03-10', fim: '2026-03-10' };

async function abre() {
  await abreBancoDeTeste();
  await insere(
    'CLIENTE',
    { id: 1001, razaoSocial: 'Ana' },
    { id: 1002, razaoSocial: 'Rui' },
    { id: 1003, fantasia: 'Loja' },
  );
  // What a row leaves out is filled in by `abreAgenda`; the expectations below rely on user 157
  // and on 10 March 2026. Client 1009 is missing from CLIENTE on purpose, visit 4 is a
  // colleague's, and visit 5 is a removed one.
  const banco = await abreAgenda(
    { id: 1, cliente_id: 1001 },
    { id: 2, cliente_id: 1002, emStatusAgendamento: 4 },
    { id: 3, cliente_id: 1009 },
    { id: 4, cliente_id: 1002, usuario_id: 158 },
    { id: 5, cliente_id: 1002, status: 0, emStatusAgendamento: 5 },
  );
  // Login 157 is seller 57: visits name the user, while clients are tied to the seller, and the
  // report needs both.
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    loginId: 157,
    usuarioVendedores: [
      { vendedorId: 57, usuarioId: 157 },
      { vendedorId: 58, usuarioId: 158 },
    ],
  } as DadosGerais;
  return { banco, fonte: TestBed.inject(FonteDoAparelho) };
}

it('lists the live visits of a seller, also of a client who has no legal name, or has not arrived', async () => {
  const { banco, fonte } = await abre();
  await banco.executeSql(
    "INSERT INTO AGENDA (id, cliente_id, usuario_id, dataAgenda, status, emStatusAgendamento) VALUES (6, 1003, 157, '2026-03-10', 1, 0)",
  );
  const visitas = await fonte.doPeriodo(DIA, 157);
  // Visits 4 and 5 stay out, as a colleague's and as removed. Visit 3 has no client row, hence no
  // name and the shown state 6, though 0 is stored. Visit 6 shows the trade name in place of the
  // legal one.
  expect(visitas.map((visita) => [visita.id, visita.clienteRazaoSocial, estadoMostrado(visita)])).toEqual([
    [1, 'Ana', 0],
    [2, 'Rui', 4],
    [3, null, 6],
    [6, 'Loja', 0],
  ]);
  // Begun ahead of its day.
  await banco.executeSql("UPDATE AGENDA SET emStatusAgendamento = 1, dataAgenda = '2026-03-13' WHERE id = 1");
  const agora = vi.spyOn(TestBed.inject(Relogio), 'agora');
  // Visit 1 is now begun and dated the 13th. Asked for the 10th on the 10th, the list still has
  // it, last by its day; on the 11th the same question no longer brings it.
  for (const [hoje, lista] of [
    [10, [2, 3, 6, 1]],
    [11, [2, 3, 6]],
  ] as const) {
    // Months count from 0 here, so 2 is March.
    agora.mockReturnValue(new Date(2026, 2, hoje, 9));
    expect((await fonte.doPeriodo(DIA, 157)).map(({ id }) => id)).toEqual(lista);
  }
  // A state that nobody knows hides no other visit.
  expect(estadoMostrado({ ...visitas[0], emStatusAgendamento: 9 })).toBe(7);
});

const daVisita = { pedidoTempId: 1 };
it.each([
  { caso: 'without a line', linha: async () => undefined, vendeu: 0, espera: 0 },
  { caso: 'with a line', linha: () => insere('item_pedido_temp', daVisita), vendeu: 1, espera: 1 },
  {
    caso: 'with a request for a price',
    // A request for a price is neither a sale nor something to send.
    linha: () => insere('item_pedido_negociacao_temp', daVisita),
    vendeu: 0,
    espera: 0,
  },
  {
    caso: 'with a basket',
    linha: () => insere('item_pedido_temp_ol', { ...daVisita, pedidoTempOlId: 8 }),
    vendeu: 1,
    espera: 1,
  },
  {
    caso: 'with a basket sent',
    // Basket 9 has status 1, unlike 8: the visit still counts as sold, but nothing waits.
    linha: () => insere('item_pedido_temp_ol', { ...daVisita, pedidoTempOlId: 9 }),
    vendeu: 1,
    espera: 0,
  },
])('what an open order $caso says about its visit', async ({ linha, vendeu, espera }) => {
  const { fonte } = await abre();
  await insere('pedido_temp', { id: 1, agendaId: 1, statusPedido: 2 });
  await insere('pedido_temp_ol', { id: 8, statusPedido: 2 }, { id: 9, statusPedido: 1 });
  await linha();
  // The first number belongs to visit 1, the second to the whole device. They are read together,
  // since a sent basket changes only the second.
  const naoEnviados = await TestBed.inject(PedidosDaVisitaRepository).countNaoEnviados();
  expect([(await fonte.uma(1))?.qutPedidos, naoEnviados]).toEqual([vendeu, espera]);
});

it('a start that is taken back leaves nothing to send, and a new visit still goes', async () => {
  const { banco, fonte } = await abre();
  const espera = async () =>
    (await TestBed.inject(AgendaRepository).findAllParaEnvio()).registros.map(({ id, emStatusAgendamento }) => [
      id,
      emStatusAgendamento,
    ]);
  await fonte.cria([{ cliente_id: 1002, dataAgenda: '2026-03-12', usuario_id: 157, objetivoVisita_id: 1 }]);
  // Visits made on the device are numbered from here on, so the one just created has this id.
  const nova = 1_000_000_000;
  // Each visit is begun, checked in and taken back. Visit 1 then has nothing left to send, while
  // the new one must still go, in state 0.
  for (const id of [1, nova]) {
    await fonte.muda({ id }, { emStatusAgendamento: 1 });
    await fonte.muda({ id }, { latitude: -25 });
    await fonte.desfazInicio((await fonte.uma(id))!);
  }
  expect(await espera()).toEqual([[nova, 0]]);
  // A colleague's visit holds nobody up, unless it was begun here.
  await banco.executeSql('UPDATE AGENDA SET emStatusAgendamento = 1 WHERE id IN (1, 4)');
  // The SQL above passes by the source, so visit 4 looks begun elsewhere and is not listed. The
  // change of its latitude below goes through the source, and from then on it counts as begun
  // here.
  const emAndamento = async () => (await TestBed.inject(AgendaRepository).findAllEmAndamento(157)).map(({ id }) => id);
  expect(await emAndamento()).toEqual([1]);
  await fonte.muda({ id: 4 }, { latitude: -25 });
  expect(await emAndamento()).toEqual([1, 4]);
  // What the server knows as begun has to be taken back there.
  await banco.executeSql('UPDATE AGENDA SET emStatusAgendamento = 1 WHERE id = 2');
  // Begun by SQL alone, visit 2 stands for one that the server holds as begun. Taking it back must
  // therefore leave state 0 waiting to be sent.
  await fonte.desfazInicio((await fonte.uma(2))!);
  expect(await espera()).toContainEqual([2, 0]);
});

it('schedules each client and day, but for those with an open visit on that day', async () => {
  const { fonte } = await abre();
  const nova = (cliente_id: number, dataAgenda: string) => ({
    cliente_id,
    dataAgenda,
    usuario_id: 157,
    objetivoVisita_id: 1,
  });
  // Gives both clients for the 10th, then both for the 11th. Only client 1001 on the 10th is
  // refused, because of visit 1; the same client goes through a day later.
  const pedidas = ['2026-03-10', '2026-03-11'].flatMap((dia) => [nova(1001, dia), nova(1003, dia)]);
  expect(await fonte.cria(pedidas)).toEqual([nova(1001, '2026-03-10')]);
  const feitas = await fonte.doPeriodo({ inicio: '2026-03-10', fim: '2026-03-11' }, 157);
  // Ids up to 5 come from `abre`. The new ones follow the order of the request without a gap for
  // the refused one.
  expect(feitas.filter(({ id }) => id > 5).map(({ id, clienteId, dataAgenda }) => [id, clienteId, dataAgenda])).toEqual(
    [
      [1_000_000_000, 1003, '2026-03-10'],
      [1_000_000_001, 1001, '2026-03-11'],
      [1_000_000_002, 1003, '2026-03-11'],
    ],
  );
});

it('reports the states of now, removed visits, and those made since the last synchronisation', async () => {
  const { banco, fonte } = await abre();
  // The report's table holds old states: 0 for visits 2 and 5, which the agenda has as 4 and 5.
  // Visits 1 and 3 are missing from it, and 6 and 7 are known to it alone.
  await banco.executeSql(
    `INSERT INTO relatorio_agenda (id, emStatusAgendamento, dataAgenda, clienteId, clienteRazaoSocial)
     VALUES (2, 0, '2026-03-10', 1002, 'Rui'), (5, 0, '2026-03-10', 1002, 'Rui'),
            (6, 2, '2026-03-10', 1001, 'Ana'), (7, 2, '2026-03-10', 1004, 'Eva')`,
  );
  // The agenda no longer has the last two: whose they were is known by the client.
  await insere('CLIENTE_VENDEDOR', { clienteId: 1001, vendedorId: 57 }, { clienteId: 1004, vendedorId: 58 });
  const linhas = await fonte.doRelatorio(DIA, 157);
  // Visits 1 and 3 come from the agenda, 2 and 5 take its states, and 6 keeps the report's. Visit
  // 7 drops out, since its client belongs to seller 58. A client without a row gives an empty name
  // here, not null as in `doPeriodo`.
  expect(linhas.map((linha) => [linha.id, linha.emStatusAgendamento, linha.clienteRazaoSocial])).toEqual([
    [1, 0, 'Ana'],
    [2, 4, 'Rui'],
    [3, 0, ''],
    [5, 5, 'Rui'],
    [6, 2, 'Ana'],
  ]);
});
