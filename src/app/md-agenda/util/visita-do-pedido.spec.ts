/*
 * Runs the changes that an order makes to its visit against a real agenda table, and reads back
 * the visit's columns and the queue for the server. Visits are named now by the device's id, now
 * by the server's, and both must lead to the same row.
 */
import { TestBed } from '@angular/core/testing';
import { AGENDA_SERVIDOR } from '../../esquema/agenda';
import { criaTabela } from '../../esquema/tabela';
import { SQLiteAgendaProvider } from '../../public/providers/sqlite-agenda.provider';
import { VisitaDoPedido } from './visita-do-pedido';

/**
 * Visits 1 and 2 are known to the server as 501 and 502; visit 3 has not reached it. All start in
 * state 1.
 */
async function abre() {
  const banco = TestBed.inject(SQLiteAgendaProvider);
  banco.nomeDataBase = 'agenda.db';
  await banco.initDatabase();
  const visita = (id: number, noServidor: number | null) => ({
    sql: 'INSERT INTO AGENDA (id, retornoAgenda_id, emStatusAgendamento) VALUES (?, ?, 1)',
    valores: [id, noServidor],
  });
  await banco.executeBatch([
    criaTabela('AGENDA', AGENDA_SERVIDOR.AGENDA),
    visita(1, 501),
    visita(2, 502),
    visita(3, null),
  ]);
  return { banco, visitas: TestBed.inject(VisitaDoPedido) };
}

/**
 * Deleting changes only a visit in the state that finishing gives it, so the order has to be
 * finished first.
 */
const finalizaEExclui = (visitas: VisitaDoPedido) => visitas.finalizado(501).then(() => visitas.excluido(501));

it.each([
  { caso: 'finished', muda: (v: VisitaDoPedido) => v.finalizado(501), status: 8, pedido: null },
  { caso: 'sent', muda: (v: VisitaDoPedido) => v.enviado(1, 900), status: 2, pedido: 900 },
  { caso: 'deleted', muda: (v: VisitaDoPedido) => finalizaEExclui(v), status: 1, pedido: null },
  {
    caso: 'deleted after another had been sent',
    muda: (v: VisitaDoPedido) => v.enviado(1, 900).then(() => finalizaEExclui(v)),
    status: 2,
    pedido: 900,
  },
  {
    caso: 'deleted after a basket had been sent',
    muda: (v: VisitaDoPedido) => v.cestaEnviada(501).then(() => finalizaEExclui(v)),
    status: 2,
    pedido: null,
  },
])('a visit whose order is $caso says so and goes to the server', async ({ muda, status, pedido }) => {
  const { banco, visitas } = await abre();
  // Each change runs twice, since a repetition must leave the same state and order number.
  await muda(visitas);
  await muda(visitas);
  expect(await banco.findGeneric('SELECT emStatusAgendamento, pedidoTemp_id FROM AGENDA ORDER BY id')).toEqual([
    { emStatusAgendamento: status, pedidoTemp_id: pedido },
    { emStatusAgendamento: 1, pedidoTemp_id: null },
    { emStatusAgendamento: 1, pedidoTemp_id: null },
  ]);
  // The queue names the visit by the device's id, also where the change was called with 501.
  // Visits 2 and 3 must not be in it.
  expect(await banco.findGeneric('SELECT DISTINCT agendaId FROM AGENDA_ENVIO')).toEqual([{ agendaId: 1 }]);
});

it('names the visit of an order as the server knows it', async () => {
  const { visitas } = await abre();
  // Both 1 and 501 find the first visit. Visit 3 has no server id yet, 77 has no row and comes
  // back as it is, and 0 means no visit.
  const ids = await Promise.all([1, 501, 3, 77, 0].map((id) => visitas.idNoServidor(id)));
  expect(ids).toEqual([501, 501, null, 77, null]);
});

it('a visit without a sale keeps its end and its reason until a later order has arrived', async () => {
  const { banco, visitas } = await abre();
  const visita = () =>
    banco.findGeneric('SELECT emStatusAgendamento, justificativa_id, obsCancelamento FROM AGENDA WHERE id = 1');
  await banco.executeSql(
    "UPDATE AGENDA SET emStatusAgendamento = 3, justificativa_id = 7, obsCancelamento = 'fechada' WHERE id = 1",
  );
  const semVisita = await visita();
  // The visit is in state 3, not that of a finished order, so nothing is written or queued.
  await visitas.excluido(501);
  expect(await banco.findGeneric('SELECT agendaId FROM AGENDA_ENVIO')).toEqual([]);
  // Finishing writes only the state, which leaves the reason in place for the way back to 3.
  await finalizaEExclui(visitas);
  expect(await visita()).toEqual(semVisita);
  // Sending is what clears the reason.
  await visitas.enviado(501, 900);
  expect(await visita()).toEqual([{ emStatusAgendamento: 2, justificativa_id: 0, obsCancelamento: '' }]);
});
