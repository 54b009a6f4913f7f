/*
 * Runs `CormeloService` against a fake server whose answers are keyed by method and address, then
 * compares the rows in the device's tables with what the server took or listed. The tests cover
 * the two ways in which device and server can drift apart: a change of state that is refused or
 * only half taken, and a list overtaken by a newer appointment.
 */
import { TestBed } from '@angular/core/testing';
import { abreVisitas, agendamento, visita } from '../../../testes/abre-visitas';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { CormeloService } from './cormelo.service';

const API = 'http://fabricante.test/api/visitas';
const DEZEMBRO = { dias: { inicio: '2026-12-01', fim: '2026-12-31' }, usuarios: [157] };

async function abre(respostas: ServidorFalso['respostas']) {
  const servidor = new ServidorFalso(respostas);
  // The fake server has to be registered before anything is injected, because TestBed takes no
  // more providers after that.
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  return { servidor, ...(await abreVisitas('SUPERVISOR')), cormelo: TestBed.inject(CormeloService) };
}

it('an analysis that the server takes only half of changes nothing on the device', async () => {
  const { servidor, agendamentos, visitas, cormelo } = await abre({
    [`GET ${API}-agendamentos`]: { content: [agendamento({ status: 2 })] },
    [`POST ${API}`]: visita({ status: 3 }),
    [`POST ${API}-agendamentos`]: 500,
  });
  const [pendente, feita] = [agendamento({ status: 2 }), visita({ status: 2 })];
  await agendamentos.insertBatch([pendente]);
  await visitas.insertBatch([feita]);
  await expect(cormelo.mudaEstado(pendente, feita, 3)).rejects.toThrow();
  expect([...(await agendamentos.findAll()), ...(await visitas.findAll())].map((l) => l.status)).toEqual([2, 2]);

  // The list still answers with status 2, as the device does, so the second try gets past the
  // check of the state and posts both again.
  servidor.respostas[`POST ${API}-agendamentos`] = agendamento({ status: 3 });
  await cormelo.mudaEstado(pendente, feita, 3);
  expect([...(await agendamentos.findAll()), ...(await visitas.findAll())].map((l) => l.status)).toEqual([3, 3]);
});

it.each([
  { caso: 'cancelled from an older list', aqui: 0, noServidor: 2, para: 5, passa: false },
  { caso: 'analysed for the second time', aqui: 2, noServidor: 3, para: 4, passa: false },
  { caso: 'cancelled where it was only looked at', aqui: 1, noServidor: 4, para: 5, passa: false },
  { caso: 'cancelled after it began on this device', aqui: 1, noServidor: 0, para: 5, passa: true },
])('a visit that is $caso stays what others have made of it', async ({ aqui, noServidor, para, passa }) => {
  // Only the server's visit has this `segmento`, so finding it on the device later proves that the
  // whole row was replaced, not just its status.
  const doServidor = {
    ...agendamento({ status: noServidor }),
    visita: visita({ status: noServidor, segmento: 'Hotel' }),
  };
  const { servidor, agendamentos, visitas, cormelo } = await abre({
    [`GET ${API}-agendamentos`]: { content: [doServidor] },
    [`POST ${API}`]: visita({ status: para }),
    [`POST ${API}-agendamentos`]: agendamento({ status: para }),
  });
  const [marcado, daqui] = [agendamento({ status: aqui }), visita({ status: aqui })];
  await agendamentos.insertBatch([marcado]);
  await visitas.insertBatch([daqui]);
  const mudanca = cormelo.mudaEstado(marcado, daqui, para);
  if (passa) await mudanca;
  else await expect(mudanca).rejects.toThrow('mudou enquanto isso');
  // A change that passes posts the visit and then the appointment; a refused one must stop before
  // the first post.
  expect(servidor.pedidos.filter(({ method }) => method === 'POST')).toHaveLength(passa ? 2 : 0);
  const status = passa ? para : noServidor;
  expect(await agendamentos.findAll()).toMatchObject([{ status }]);
  expect(await visitas.findAll()).toMatchObject([passa ? { status } : { status, segmento: 'Hotel' }]);
});

it('a list that left the server before an appointment got there does not remove it', async () => {
  const novo = agendamento({ id: 30, uuid: 'x' });
  let listas = 0;
  const { agendamentos, cormelo } = await abre({
    [`POST ${API}-agendamentos`]: novo,
    [`GET ${API}-agendamentos`]: async () => {
      // The first request finds 0 and goes on to send the appointment before it answers with an
      // empty list. That raises the service's count of changes, so the list is asked for again,
      // and this second answer has id 30.
      if (listas++) return { content: [novo] };
      await cormelo.sendCloudAgenda(agendamento({ id: -1, uuid: 'x' }));
      return { content: [] };
    },
  });
  await cormelo.baixaAgendamentos(DEZEMBRO);
  expect((await agendamentos.findAll()).map(({ id }) => id)).toEqual([30]);
});
