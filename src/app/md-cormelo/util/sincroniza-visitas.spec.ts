/*
 * Runs the sending of visits against a fake server that keeps its own state, and compares what
 * both sides hold afterwards. The device side is a test database filled through the repositories;
 * the server side is filled through the maps in guardado. The cases cover answers that get lost,
 * visits analysed in the meantime, two devices with one appointment, and steps that came in the
 * wrong order. In the data, status 6 is a visit finished on the device but not yet sent whole, 2
 * one that has arrived, and 3 an approved one.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreVisitas, agendamento, visita } from '../../../testes/abre-visitas';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import type { AgendamentoVisitasModel, ArquivoDaVisita, VisitasModel } from '../model/visitas.model';
import { StorageCormeloService } from '../service/storage-cormelo.service';
import { SincronizaVisitas } from './sincroniza-visitas';

const API = 'http://fabricante.test/api/visitas';

/** Keeps what comes in as the real one does. The request `quebra` gets through, but its answer does not come back. */
function servidorDeVisitas(quebra: number) {
  const guardado = {
    agendamentos: new Map<string, AgendamentoVisitasModel>(),
    visitas: new Map<number, VisitasModel>(),
    arquivos: [] as string[],
  };
  let pedidos = 0;
  // The step runs before the count is compared, so the server has already kept the data when its
  // answer is replaced by 0. Only the POST routes are wrapped: reading the appointments does not
  // count as a request.
  const responde = (passo: (corpo: never) => unknown) => async (pedido: HttpRequest<unknown>) => {
    const resposta = await passo(pedido.body as never);
    return ++pedidos === quebra ? 0 : resposta;
  };
  // An answer with a url marks a file as arrived, and the sender skips files that have one.
  const url = (nome: string) => ({ nome, tipo: 'image/jpeg', isEvidencia: true, url: `visitas-arquivos/${nome}` });
  const servidor = new ServidorFalso({
    [`GET ${API}-agendamentos`]: () => {
      const visita = (id: number) => ({ ...guardado.visitas.get(id), arquivos: guardado.arquivos.map(url) });
      return { content: [...guardado.agendamentos.values()].map((a) => ({ ...a, visita: visita(a.id) })) };
    },
    [`POST ${API}-agendamentos`]: responde((a: AgendamentoVisitasModel) => {
      // The uuid recognises an appointment that comes a second time: it keeps its id, and only an
      // unknown one gets 30.
      const salvo = { ...a, id: guardado.agendamentos.get(a.uuid)?.id ?? 30 };
      guardado.agendamentos.set(a.uuid, salvo);
      return salvo;
    }),
    [`POST ${API}`]: responde((v: VisitasModel) => {
      // Kept by appointment, so sending a visit again replaces the earlier one and makes no
      // second.
      const salva = { ...v, id: 70 };
      guardado.visitas.set(v.codigoAgendamento, salva);
      return { ...salva, arquivos: guardado.arquivos.map(url) };
    }),
    [`POST ${API}-arquivos`]: responde(async (corpo: FormData) => {
      // The descriptions of the files travel as a JSON file inside the form, so their text has to
      // be read before the names can be kept.
      const entradas = JSON.parse(await (corpo.get('arquivosVisitas') as File).text()) as ArquivoDaVisita[];
      guardado.arquivos.push(...entradas.map(({ nome }) => nome));
      return {};
    }),
  });
  return { guardado, servidor };
}

// With 0 no answer is lost, since the count is already 1 at the first comparison.
it.each(Array.from({ length: 8 }, (_, i) => i))(
  'an appointment and a visit made without connection arrive whole and once; answer lost: %i',
  async (quebra) => {
    const { guardado, servidor } = servidorDeVisitas(quebra);
    const storage = { getFile: async () => ({ blob: new Blob(['foto']) }) };
    TestBed.configureTestingModule({
      providers: [servidor.provedores, { provide: StorageCormeloService, useValue: storage }],
    });
    const { agendamentos, visitas } = await abreVisitas();
    // Negative ids belong to records the server has not numbered yet. The visit points to
    // appointment -1 and has to follow it to 30 once that id is known.
    await agendamentos.insertBatch([agendamento({ id: -1, uuid: 'x', status: 6 })]);
    const arquivos = ['f1', 'f2'].map((nome) => ({ nome, tipo: 'image/jpeg', isEvidencia: true }));
    await visitas.insertBatch([
      visita({ id: -1, codigoAgendamento: -1, status: 6, segmento: 'Hotel', arquivos: JSON.stringify(arquivos) }),
    ]);

    const sincroniza = TestBed.inject(SincronizaVisitas);
    // The first run may break off at the lost answer, and the second has to finish the work.
    // Neither reports anything, because envia answers only with refusals of the server, and a lost
    // answer is none.
    for (let i = 0; i < 2; i++) expect(await sincroniza.envia()).toEqual([]);

    expect([...guardado.agendamentos.values()]).toMatchObject([{ id: 30, status: 2 }]);
    expect([...guardado.visitas.values()]).toMatchObject([{ codigoAgendamento: 30, status: 2, segmento: 'Hotel' }]);
    // As sets, the names may arrive in any order.
    expect(new Set(guardado.arquivos)).toEqual(new Set(['f1', 'f2']));
    expect(await agendamentos.findAll()).toMatchObject([{ id: 30, status: 2 }]);
    const [enviada, ...outras] = await visitas.findAll();
    // One visit is left on the device, now under the id of the server, and not a copy beside the
    // old one.
    expect([enviada.id, enviada.status, outras]).toEqual([70, 2, []]);
    expect(JSON.parse(enviada.arquivos!)).toMatchObject([{ url: expect.any(String) }, { url: expect.any(String) }]);
  },
);

// chegou is the status that the last step left on the server. With 2 it arrived, and the visit has
// since been approved as 3; with 6 the visit still waits for that step, though its appointment is
// already at 3.
it.each([
  { caso: 'arrived, but its answer did not', chegou: 2, analisada: 3 },
  { caso: 'got lost itself', chegou: 6, analisada: 2 },
])('what was analysed is not sent again from the start when the last step $caso', async ({ chegou, analisada }) => {
  const { guardado, servidor } = servidorDeVisitas(-1);
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  const { agendamentos, visitas } = await abreVisitas();
  // Both sides get the same visit with the same start, which is how the sender knows that it is
  // not one from another device.
  const feita = { id: 70, codigoAgendamento: 30, status: 6, segmento: 'Hotel' };
  await agendamentos.insertBatch([agendamento({ id: 30, uuid: 'x', status: 6 })]);
  await visitas.insertBatch([visita(feita)]);
  guardado.agendamentos.set('x', agendamento({ id: 30, uuid: 'x', status: 3 }));
  guardado.visitas.set(30, visita({ ...feita, status: chegou === 6 ? 6 : 3 }));
  expect(await TestBed.inject(SincronizaVisitas).envia()).toEqual([]);
  // A start from the beginning would send the appointment with status 2 and undo the 3.
  expect(guardado.agendamentos.get('x')).toMatchObject({ status: 3 });
  // An analysed visit is taken over as it is, with 3; the one still at 6 only gets its last step,
  // with 2.
  expect(guardado.visitas.get(30)).toMatchObject({ status: analisada });
  expect(await visitas.findAll()).toMatchObject([{ status: analisada }]);
});

it('a visit that another device has finished is not replaced by what was left open here', async () => {
  const { guardado, servidor } = servidorDeVisitas(-1);
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: [servidor.provedores, celular.provedores] });
  const { agendamentos, visitas } = await abreVisitas();
  const aprovada = visita({ id: 70, codigoAgendamento: 30, status: 3, segmento: 'Hotel' });
  guardado.agendamentos.set('x', agendamento({ id: 30, uuid: 'x', status: 3, razaoSocial: 'ANA' }));
  guardado.visitas.set(30, aprovada);
  await agendamentos.insertBatch([agendamento({ id: 30, uuid: 'x', status: 6 })]);
  // Its start differs from that of the approved visit, so the two count as different visits to one
  // appointment, and the one on the server wins.
  await visitas.insertBatch([visita({ id: -1, codigoAgendamento: 30, status: 6, dataVisita: '2026-12-10T09:40:00' })]);
  await TestBed.inject(SincronizaVisitas).envia();
  expect(guardado.visitas.get(30)).toEqual(aprovada);
  expect(await visitas.findAll()).toMatchObject([{ id: 70, status: 3, segmento: 'Hotel' }]);
  expect(celular.avisos).toEqual([expect.stringMatching(/ANA.*APROVADO.*outro aparelho/)]);
});

// In the first case the visit lags behind its appointment and gets the missing 2. In the second
// the appointment lags and takes over the 3 of its visit.
it.each([
  { caso: 'the last step of a visit got lost with the device', agenda: 2, visitada: 6, depois: [2, 2] },
  { caso: 'its first step came late, after the last', agenda: 6, visitada: 3, depois: [3, 3] },
])('any device that knows a visit brings it to its end when $caso', async ({ agenda, visitada, depois }) => {
  const { guardado, servidor } = servidorDeVisitas(-1);
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  const { visitas } = await abreVisitas();
  const parada = visita({ id: 70, codigoAgendamento: 30, status: visitada });
  const marcado = agendamento({ id: 30, uuid: 'x', status: agenda });
  guardado.agendamentos.set('x', marcado);
  guardado.visitas.set(30, parada);
  // The device has both only as a copy from the server and did not finish the visit itself.
  await visitas.copiaAgendamentos([{ ...marcado, visita: { ...parada, arquivos: undefined } }]);
  await TestBed.inject(SincronizaVisitas).envia();
  expect([guardado.agendamentos.get('x')?.status, guardado.visitas.get(30)?.status]).toEqual(depois);
});
