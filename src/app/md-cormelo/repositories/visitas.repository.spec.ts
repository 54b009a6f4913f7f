/*
 * Checks how the server's answers and downloads meet the work stored on the device. Each test
 * fills appointments and visits, applies a copy or an answer, and reads both tables back. The rule
 * behind them is that a visit under way or waiting to be sent here survives a download, while
 * other rows give way to the server's. The last two tests cover ids that change while a visit goes
 * on and an answer that arrives twice.
 */
import { TestBed } from '@angular/core/testing';
import { abreVisitas, agendamento, visita } from '../../../testes/abre-visitas';
import { Relogio } from '../../public/relogio';
import type { VisitaDoServidor } from '../model/visitas.model';

const DEZEMBRO = { dias: { inicio: '2026-12-01', fim: '2026-12-31' }, usuarios: [157] };
/**
 * The razaoSocial tells afterwards whether the device's row or the server's was kept.
 */
const daqui = (dados: Parameters<typeof visita>[0]) => visita({ razaoSocial: 'daqui', ...dados });
const copia = (dados: Parameters<typeof visita>[0]) =>
  ({ ...visita({ razaoSocial: 'copia', ...dados }), arquivos: undefined }) as VisitaDoServidor;

describe('What a download does to the visits of the device', () => {
  it.each([
    { caso: 'under way here', local: daqui({ status: 1 }), fica: 'daqui' },
    { caso: 'waiting to be sent', local: daqui({ status: 6 }), fica: 'daqui' },
    { caso: 'sent', local: daqui({ status: 2 }), fica: 'copia' },
    // Another device began it, or its sending broke off there.
    { caso: 'a copy of one under way elsewhere', local: { ...daqui({ status: 1 }), doServidor: 1 }, fica: 'copia' },
  ])('$caso: $fica stays', async ({ local, fica }) => {
    const { agendamentos, visitas } = await abreVisitas();
    await agendamentos.insertBatch([agendamento({ status: local.status })]);
    await visitas.insertBatch([local]);
    // The copy first deletes what is not work of this device and inserts only where no row is
    // left, so the same call either replaces the visit or leaves it.
    await visitas.copiaAgendamentos([{ ...agendamento({ status: 3 }), visita: copia({ status: 3 }) }], DEZEMBRO);
    const status = fica === 'copia' ? 3 : local.status;
    expect(await visitas.findAll()).toMatchObject([{ razaoSocial: fica, status }]);
    expect(await agendamentos.findAll()).toMatchObject([{ status }]);
  });

  // Only appointment 1 goes, and visit 9 with it. 2 has a visit waiting to be sent, 3 lies in
  // November, 4 belongs to another user, and -1 is not known to the server yet. 5 is new from the
  // list.
  it('drops what the server has dropped, and nothing else', async () => {
    const { agendamentos, visitas } = await abreVisitas();
    await agendamentos.insertBatch([
      agendamento({ id: 1 }),
      agendamento({ id: 2, status: 6 }),
      agendamento({ id: 3, dataAgendamento: '2026-11-30T23:00:00' }),
      agendamento({ id: 4, usuarioId: 158 }),
      agendamento({ id: -1 }),
    ]);
    await visitas.insertBatch([visita({ id: 9, status: 2 }), visita({ id: 8, codigoAgendamento: 2, status: 6 })]);
    await visitas.copiaAgendamentos([agendamento({ id: 5 })], DEZEMBRO);
    expect((await agendamentos.findAll()).map(({ id }) => id)).toEqual([-1, 2, 3, 4, 5]);
    expect((await visitas.findAll()).map(({ id }) => id)).toEqual([8]);
  });

  it('knows an appointment made here again by its uuid', async () => {
    const { agendamentos, visitas } = await abreVisitas();
    await agendamentos.insertBatch([agendamento({ id: -1, uuid: 'x' }), agendamento({ id: -2, uuid: 'y' })]);
    await visitas.insertBatch([daqui({ id: -1, codigoAgendamento: -2 })]);
    // Without a scope nothing is removed for being absent from the list. Uuid x has no visit, so
    // 30 replaces -1; uuid y has one, so -2 stays and 31 is not inserted beside it.
    await visitas.copiaAgendamentos([agendamento({ id: 30, uuid: 'x' }), agendamento({ id: 31, uuid: 'y' })]);
    // The second one is being visited, and takes its id when it is sent.
    expect((await agendamentos.findAll()).map(({ id }) => id)).toEqual([-2, 30]);
  });
});

it('a visit goes on under the id that its appointment gets meanwhile', async () => {
  const { agendamentos, visitas } = await abreVisitas();
  await agendamentos.insertBatch([agendamento({ id: -1, uuid: 'x' })]);
  await visitas.guarda(daqui({ id: -1, codigoAgendamento: -1 }), 'x');
  await visitas.recebe({ agendamento: { idEnviado: -1, salvo: agendamento({ id: 30, uuid: 'x' }) } });
  // The caller still holds the old id -1. The visit lands under 30 all the same, because guarda
  // looks the appointment up by its uuid.
  await visitas.guarda(daqui({ id: -1, codigoAgendamento: -1, segmento: 'Hotel' }), 'x');
  expect(await agendamentos.findAll()).toMatchObject([{ id: 30, status: 1 }]);
  expect(await visitas.findAll()).toMatchObject([{ id: -1, codigoAgendamento: 30, segmento: 'Hotel' }]);
});

it('the answer to a visit that comes twice leaves the next one alone', async () => {
  let agora = Date.now();
  // Every reading of the clock is a millisecond later, and idLivre builds on it: a reading of 1000
  // gives -1001, the next one -1002. With a repeated id, the second answer would delete the new
  // visit as the one sent before. The provider has to be in place before abreVisitas injects
  // anything.
  TestBed.configureTestingModule({ providers: [{ provide: Relogio, useValue: { agora: () => new Date(agora++) } }] });
  const { agendamentos, visitas } = await abreVisitas();
  await agendamentos.insertBatch([agendamento({ id: 30, uuid: 'x' }), agendamento({ id: 31, uuid: 'y' })]);
  const enviada = daqui({ id: await visitas.idLivre(), codigoAgendamento: 30, status: 6 });
  await visitas.insertBatch([enviada]);
  const resposta = { visita: { enviada, salva: copia({ id: 70, codigoAgendamento: 30, status: 2 }) } };
  await visitas.recebe(resposta);
  await visitas.guarda(daqui({ id: await visitas.idLivre(), codigoAgendamento: 31 }), 'y');
  // Deletes by the ids 70 and that of the sent visit, and by appointment 30; the visit of 31
  // matches none of them.
  await visitas.recebe(resposta);
  expect((await visitas.findAll()).map((v) => v.codigoAgendamento)).toEqual([31, 30]);
});
