import { TestBed } from '@angular/core/testing';
import { abreVisitas, agendamento, visita } from '../../../testes/abre-visitas';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { CormeloService } from './cormelo.service';

const API = 'http://fabricante.test/api/visitas';
const DEZEMBRO = { dias: { inicio: '2026-12-01', fim: '2026-12-31' }, usuarios: [157] };

async function abre(respostas: ServidorFalso['respostas']) {
  const servidor = new ServidorFalso(respostas);
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  return { servidor, ...(await abreVisitas('SUPERVISOR')), cormelo: TestBed.inject(CormeloService) };
}

it('an analysis that the server takes only half of changes nothing on the device', async () => {
  const { servidor, agendamentos, visitas, cormelo } = await abre({
    [`POST ${API}`]: visita({ status: 3 }),
    [`POST ${API}-agendamentos`]: 500,
  });
  const [pendente, feita] = [agendamento({ status: 2 }), visita({ status: 2 })];
  await agendamentos.insertBatch([pendente]);
  await visitas.insertBatch([feita]);
  await expect(cormelo.mudaEstado(pendente, feita, 3)).rejects.toThrow();
  expect([...(await agendamentos.findAll()), ...(await visitas.findAll())].map((l) => l.status)).toEqual([2, 2]);

  servidor.respostas[`POST ${API}-agendamentos`] = agendamento({ status: 3 });
  await cormelo.mudaEstado(pendente, feita, 3);
  expect([...(await agendamentos.findAll()), ...(await visitas.findAll())].map((l) => l.status)).toEqual([3, 3]);
});

it('a list that left the server before an appointment got there does not remove it', async () => {
  const novo = agendamento({ id: 30, uuid: 'x' });
  let listas = 0;
  const { agendamentos, cormelo } = await abre({
    [`POST ${API}-agendamentos`]: novo,
    [`GET ${API}-agendamentos`]: async () => {
      if (listas++) return { content: [novo] };
      await cormelo.sendCloudAgenda(agendamento({ id: -1, uuid: 'x' }));
      return { content: [] };
    },
  });
  await cormelo.baixaAgendamentos(DEZEMBRO);
  expect((await agendamentos.findAll()).map(({ id }) => id)).toEqual([30]);
});
