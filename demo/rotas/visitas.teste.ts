/*
 * Plays a technician who reports visits with photos, and a supervisor who looks at everyone's.
 * Appointments are read back through agendamentos after each kind of write, because the stored
 * visit and its files come inside them. Two more logins check who may see or change what.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

interface Agendamento {
  id: number;
  uuid: string;
  status: number;
  usuarioId: number;
  visita?: { id: number; arquivos: { nome: string; url: string }[] };
}

const agendamentos = async (c = cliente) =>
  (await c.json<{ content: Agendamento[] }>('GET api/visitas-agendamentos')).content;

test('a visit keeps its files when it is sent again', async () => {
  const { id: codigoAgendamento } = (await agendamentos()).find(({ status }) => status === 0)!;
  // The visit names no files (null), and sending it again later must not remove those stored
  // meanwhile.
  const visita = { codigoAgendamento, status: 2, dataVisita: '2026-12-23T09:00:00', produtos: '[]', arquivos: null };
  const { id } = await cliente.json<{ id: number }>('POST api/visitas', { corpo: visita });

  const formulario = new FormData();
  // Describes the file appended below; codigo ties it to the visit, so the visit has to be sent
  // first.
  const entrada = { codigo: id, nome: 'foto_1', tipo: 'image/jpeg', isEvidencia: true };
  formulario.append('arquivos', new Blob(['foto'], { type: 'image/jpeg' }));
  formulario.append('arquivosVisitas', new Blob([JSON.stringify([entrada])], { type: 'application/json' }));
  // The same form twice, as after a lost answer, must still leave one foto_1.
  for (let i = 0; i < 2; i++) await cliente.json('POST api/visitas-arquivos', { corpo: formulario });

  assert.equal((await cliente.json<{ id: number }>('POST api/visitas', { corpo: visita })).id, id);
  const { visita: guardada } = (await agendamentos()).find((a) => a.id === codigoAgendamento)!;
  assert.deepEqual(
    guardada?.arquivos.map(({ nome }) => nome),
    ['foto_1'],
  );
  // The stored url is relative to api/, and both type and content must come back as sent.
  const arquivo = await cliente.chama(`GET api/${guardada?.arquivos[0].url}`);
  assert.deepEqual([arquivo.headers.get('Content-Type'), await arquivo.text()], ['image/jpeg', 'foto']);
});

test('an appointment is replaced by its uuid or id, and only by its user', async () => {
  const corpo = { uuid: 'visita-1', usuarioId: 157, dataAgendamento: '2026-12-28T10:00:00', status: 0 };
  const { id } = await cliente.json<Agendamento>('POST api/visitas-agendamentos', { corpo });
  // Now with the id that the first answer gave; a second row would show in the count below.
  const mudado = await cliente.json<Agendamento>('POST api/visitas-agendamentos', {
    corpo: { ...corpo, id, status: 5 },
  });
  assert.equal(mudado.id, id);
  assert.equal((await agendamentos()).filter(({ uuid }) => uuid === 'visita-1').length, 1);
  const heitor = await entra('heitor');
  assert.ok(!(await agendamentos(heitor)).some((a) => a.id === id));
  // The body still names user 157, so knowing the id and uuid doesn't let heitor replace it.
  assert.equal((await heitor.chama('POST api/visitas-agendamentos', { corpo: { ...corpo, id } })).status, 403);
});

test('a supervisor sees the last two months of all technicians, in every state', async () => {
  const supervisora = await entra('supervisor');
  const usuarios = await supervisora.json<{ id: number }[]>('GET api/visitas-usuarios?acessos=TECNICO');
  assert.deepEqual(
    usuarios.map(({ id }) => id),
    [157, 158],
  );
  const todos = await agendamentos(supervisora);
  // A Set keeps the order of first appearance, so 157 must also come before 158.
  assert.deepEqual([...new Set(todos.map(({ usuarioId }) => usuarioId))], [157, 158]);
  assert.deepEqual([...new Set(todos.map(({ status }) => status))].sort(), [0, 1, 2, 3, 4, 5, 6, 7]);
  // Needs at least one visit with a photo, which the supervisor can open although it belongs to a
  // technician.
  const comFoto = todos.find(({ visita }) => visita?.arquivos.length)!;
  const foto = await supervisora.chama(`GET api/${comFoto.visita?.arquivos[0].url}`);
  assert.equal(foto.headers.get('Content-Type'), 'image/jpeg');
});
