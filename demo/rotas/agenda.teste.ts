/*
 * Runs the calendar routes through a test client against one demonstration that the four tests
 * share. What one test stores is still there in the next, so each test that makes an entry takes a
 * client of its own on the same day: 1001, 1002 and 1003. The order counts: the first test expects
 * a day with one entry, and the third reads an entry that the earlier ones left.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

interface Entrada {
  id: number;
  uuid?: string;
  emStatusAgendamento: number;
  version: string;
  clienteRazaoSocial: string;
}

interface RespostaDoDelta {
  idsASeremExcluidos: number[];
  registros: Entrada[];
}

const DIA = '2031-05-20';
const nova = (dados: object = {}) => ({ cliente_id: 1001, dataAgenda: DIA, usuario_id: 157, ...dados });
const envia = (...registrosASeremAtualizados: object[]) =>
  cliente.json<RespostaDoDelta>('POST api/agenda/sync/AGENDA', { corpo: { registrosASeremAtualizados } });
const doDia = (c = cliente) =>
  c.json<Entrada[]>(`GET api/agenda/online/findAll?dataInicial=${DIA}&dataFinal=${DIA}&usuarioId=157`);

test('an entry made on the device is stored once, under an id of the server', async () => {
  const feita = nova({ id: 3, uuid: 'agenda-1', version: '2026-12-23 10:00:00' });
  const primeira = await envia(feita);
  const [{ id, uuid }] = primeira.registros;
  assert.deepEqual([primeira.idsASeremExcluidos, uuid], [[3], 'agenda-1']);
  assert.notEqual(id, 3);
  // The second sending finds the uuid already known, so it writes equal values to the same row
  // instead of making another.
  assert.deepEqual((await envia(feita)).registros, primeira.registros);
  assert.equal((await doDia()).length, 1);

  const mudanca = { ...nova({ id }), emStatusAgendamento: 1 };
  const depois = await envia({ ...mudanca, version: '2026-12-23 12:00:00' });
  assert.deepEqual([depois.idsASeremExcluidos, depois.registros[0].emStatusAgendamento], [[], 1]);
  // An older change from another device comes too late.
  const atrasada = await envia({ ...mudanca, emStatusAgendamento: 4, version: '2026-12-23 11:00:00' });
  // 11:00 sorts before the stored 12:00, so the row keeps state 1, and the answer brings that
  // state back to the device.
  assert.equal(atrasada.registros[0].emStatusAgendamento, 1);
});

test('a client has one open entry a day', async () => {
  const salva = (corpo: object, chave?: string) => cliente.chama('POST api/agenda/online/salvar', { corpo, chave });
  const resposta = await salva(nova({ cliente_id: 1002 }), 'online-1');
  const entrada = (await resposta.json()) as Entrada;
  assert.ok(entrada.clienteRazaoSocial);
  assert.equal((await salva(nova({ cliente_id: 1002 }), 'online-2')).status, 422);
  // State 5 and status 0 each take the entry out of the open ones. The version must not sort
  // before the stored one, or the change would be dropped and the day stay taken.
  const excluida = { ...entrada, emStatusAgendamento: 5, status: 0, version: '2031-01-01 00:00:00' };
  assert.equal((await salva(excluida)).status, 200);
  // The key of the refused call works here, so a refusal is not kept as the answer for its key.
  assert.equal((await salva(nova({ cliente_id: 1002 }), 'online-2')).status, 200);
});

test('entries of other users stay out of reach', async () => {
  const heitor = await entra('heitor');
  assert.deepEqual(await doDia(heitor), []);
  const [{ id }] = await doDia();
  assert.equal((await heitor.chama(`GET api/agenda/online/findOne?agendaId=${id}`)).status, 403);
});

test('the report follows the entries, and has only those of the login', async () => {
  const { registros } = await envia(nova({ id: 4, uuid: 'agenda-4', cliente_id: 1003, emStatusAgendamento: 4 }));
  const estado = async (c: typeof cliente) =>
    (await c.baixa('relatorio_agenda'))
      .prepare('SELECT emStatusAgendamento AS estado, clienteId FROM relatorio_agenda WHERE id = ?')
      .get(registros[0].id);
  // Rows of node:sqlite have no prototype, which the strict comparison would tell from a plain
  // object, hence the copy.
  assert.deepEqual({ ...(await estado(cliente)) }, { estado: 4, clienteId: 1003 });
  assert.equal(await estado(await entra('heitor')), undefined);
});
