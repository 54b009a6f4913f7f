/*
 * Runs the sending of agenda changes against a small server held in memory, which numbers new
 * visits and settles conflicts by version. Each test opens a database with visits 1 and 2, changes
 * visits or adds marks through the repository or plain SQL, and then sends, applies an answer by
 * hand or swaps the table. What counts afterwards is three things: the rows on the device, the ids
 * that still wait in AGENDA_ENVIO, and what the server or the user got to see.
 */
import { HttpErrorResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AGENDA_SERVIDOR } from '../../esquema/agenda';
import { criaTabela } from '../../esquema/tabela';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { TabelaDeUmaVez } from '../../public/providers/banco/tabela-nova';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { espera } from '../../../testes/espera';
import { AgendaRepository, type AgendaParaEnvio } from '../repositories/agenda.repository';
import { EnvioDaAgenda } from './envio-da-agenda';
import { SincronizaAgenda } from './sincroniza-agenda';

const URL = 'http://fabricante.test/api/agenda/sync/AGENDA';

/** Keeps the visits as the server does: a new one once by its `uuid`, of two changes the later one. */
class ServidorDaAgenda {
  /**
   * Keyed by the server's id. A Map keeps the order of insertion, and tests rely on it when they
   * take the first visit or compare the whole list.
   */
  readonly visitas = new Map<number, AgendaParaEnvio>();
  perdeResposta = false;
  /** What the seller does while the request is on its way. */
  enquanto?: () => Promise<void>;

  readonly falso = new ServidorFalso({
    [`POST ${URL}`]: (pedido: HttpRequest<unknown>) => this.recebe(pedido.body as never),
  });

  /** An entry that went to somebody else is none of this login's any more. */
  readonly deOutros = new Set<number>();

  private recebe({ registrosASeremAtualizados }: { registrosASeremAtualizados: AgendaParaEnvio[] }) {
    const idsASeremExcluidos: number[] = [];
    const registros = registrosASeremAtualizados.flatMap((registro) => {
      // A new entry's provisional id comes back as one to remove, beside the same entry under its
      // new id. The device has to match the two by uuid, or it would lose the visit.
      if (registro.uuid || this.deOutros.has(registro.id)) idsASeremExcluidos.push(registro.id);
      if (this.deOutros.has(registro.id)) return [];
      const conhecida = [...this.visitas.values()].find(({ uuid }) => uuid && uuid === registro.uuid);
      // A uuid seen before gets its former number again, so a repeated request adds nothing. With
      // only visit 1 stored, a new one becomes 5001 + 1 = 5002.
      const id = registro.uuid ? (conhecida?.id ?? 5001 + this.visitas.size) : registro.id;
      const antes = this.visitas.get(id);
      const mudou = { ...registro, id, retornoAgenda_id: id };
      // Only a strictly later stored version wins; on a tie, also when neither has a version, the
      // incoming one is kept. The sender gets back whichever stands, which may not be what it
      // sent.
      const guardado = antes && (antes.version ?? '') > (mudou.version ?? '') ? antes : mudou;
      this.visitas.set(id, guardado);
      return [guardado];
    });
    // This comes after the visits were stored: the server has them, but the device sees a failed
    // connection and must send them again.
    if (this.perdeResposta) return new HttpErrorResponse({ status: 0 });
    return { idsASeremExcluidos, registros };
  }
}

async function abre() {
  const servidor = new ServidorDaAgenda();
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({ providers: [servidor.falso.provedores, celular.provedores] });
  // An account without sales.
  TestBed.inject(CargaInicialUtil).dadosGerais = { perfilContaModuloChave: 'zelt-agenda' } as DadosGerais;
  await abreBancoDeTeste();
  const banco = await abreAgenda({ id: 1, cliente_id: 1001 }, { id: 2, cliente_id: 1002 });
  const agendas = TestBed.inject(AgendaRepository);
  const noAparelho = () =>
    banco.findGeneric('SELECT id, retornoAgenda_id, emStatusAgendamento FROM AGENDA ORDER BY id');
  // The ids that still have a mark, in the order of their first marks.
  const esperam = async () => (await agendas.findAllParaEnvio()).registros.map(({ id }) => id);
  return { servidor, celular, banco, agendas, noAparelho, esperam, envio: TestBed.inject(EnvioDaAgenda) };
}

it('a check-in and a new visit reach the server once, also when the first answer gets lost', async () => {
  const { servidor, agendas, noAparelho, esperam, envio } = await abre();
  await agendas.muda(1, { emStatusAgendamento: 1 });
  await agendas.insereNovas([{ cliente_id: 1003, dataAgenda: '2026-03-11', status: 1, emStatusAgendamento: 0 }]);
  // The entries come in the order of their marks, so the last one is the visit just made, under
  // its provisional id.
  const [{ id: novo }] = (await agendas.findAllParaEnvio()).registros.slice(-1);
  await insere('pedido_temp', { id: 9, agendaId: novo });

  servidor.perdeResposta = true;
  await expect(envio.envia()).rejects.toThrow('Sem conexão');
  expect(await esperam()).toEqual([1, novo]);

  servidor.perdeResposta = false;
  // This adds a second mark, which has no uuid. findAllParaEnvio carries over the uuid of the
  // first, and by it the server finds 5002 again instead of making another visit.
  await agendas.muda(novo, { emStatusAgendamento: 3 });
  await envio.envia();
  expect(await esperam()).toEqual([]);
  expect([...servidor.visitas.values()].map((v) => [v.id, v.emStatusAgendamento])).toEqual([
    [1, 1],
    [5002, 3],
  ]);
  expect(await noAparelho()).toEqual([
    { id: 1, retornoAgenda_id: 1, emStatusAgendamento: 1 },
    { id: 2, retornoAgenda_id: 2, emStatusAgendamento: 0 },
    { id: 5002, retornoAgenda_id: 5002, emStatusAgendamento: 3 },
  ]);
  // The order has followed its visit.
  const { PedidoTempRepository } = await import('../../md-brivalo/repositories/pedido-temp.repository');
  expect((await TestBed.inject(PedidoTempRepository).findOne(9))?.agendaId).toBe(5002);
});

it('what the seller changes meanwhile stays, and goes the next time', async () => {
  const { agendas, noAparelho, esperam } = await abre();
  await agendas.muda(1, { emStatusAgendamento: 1 });
  const { registros, ultimaMarca } = await agendas.findAllParaEnvio();
  await agendas.muda(1, { emStatusAgendamento: 4 });
  // The second change has a mark above ultimaMarca. It survives the deletion of the older marks,
  // and while it exists the update with the answered state 1 is held back, so state 4 stays. Visit
  // 2 goes because the answer lists it.
  await agendas.aplicaResposta({ idsASeremExcluidos: [2], registros }, new Map(), ultimaMarca);
  expect(await noAparelho()).toEqual([{ id: 1, retornoAgenda_id: 1, emStatusAgendamento: 4 }]);
  expect(await esperam()).toEqual([1]);
});

it('an answer that comes twice undoes nothing, and hits no visit made since', async () => {
  const { servidor, agendas, noAparelho, esperam, envio } = await abre();
  const nova = { dataAgenda: '2026-03-11', status: 1, emStatusAgendamento: 0, version: '2026-03-10 08:00:00' };
  await agendas.insereNovas([{ ...nova, cliente_id: 1003 }]);
  const { registros: enviados, ultimaMarca } = await agendas.findAllParaEnvio();
  await envio.envia();
  // In another window the same request was on its way as well.
  const [guardado] = servidor.visitas.values();
  const deNovo = { idsASeremExcluidos: [enviados[0].id], registros: [guardado] };
  await agendas.muda(guardado.id, { emStatusAgendamento: 4, version: '2026-03-10 09:00:00' });
  await agendas.insereNovas([{ ...nova, cliente_id: 1004 }]);
  const antes = [await noAparelho(), await esperam()];
  // The provisional id has no row any more, so renumbering finds nothing to move and its guard
  // spares the row under the server's id. The id is also among the new ids, so it is not deleted
  // as excluded. The content is held back by the newer mark of 09:00.
  await agendas.aplicaResposta(deNovo, new Map([[enviados[0].id, guardado.id]]), ultimaMarca);
  expect([await noAparelho(), await esperam()]).toEqual(antes);
  expect(antes[1]).toHaveLength(2);
});

it('the check-in of a visit outlives the arrival of its order, whatever the clock of the phone says', async () => {
  const { servidor, agendas, banco, envio } = await abre();
  const visita = { emStatusAgendamento: 2, pedidoTemp_id: 900, version: '2026-03-10 08:58:00' };
  await agendas.muda(1, { ...visita, latitude: -25.1, longitude: -49.4, visitaNoLocal: 1 });
  const [aqui] = (await agendas.findAllParaEnvio()).registros;
  const chegada = { latitude: 0, longitude: 0, visitaNoLocal: 0, version: '2026-03-10 09:00:00' };
  // By version alone this copy of 09:00 beats the phone's 08:58 in recebe, and its zeros would
  // come back over the check-in. Both sides must end with the position and the order.
  servidor.visitas.set(1, { ...aqui, ...chegada });
  await envio.envia();
  const inteira = { emStatusAgendamento: 2, pedidoTemp_id: 900, latitude: -25.1, visitaNoLocal: 1 };
  expect(servidor.visitas.get(1)).toMatchObject(inteira);
  expect(await banco.findGeneric('SELECT * FROM AGENDA WHERE id = 1')).toMatchObject([inteira]);
});

it('names what the seller did at visits that the office has changed meanwhile', async () => {
  const { servidor, celular, agendas, noAparelho, esperam, envio } = await abre();
  const [adiada] = await agendas.findAllBy({ id: 1 });
  // The office's 11:00 is later than the seller's 10:00 below, so recebe keeps the postponed visit
  // and drops the seller's state 4.
  servidor.visitas.set(1, { ...adiada, dataAgenda: '2026-03-11', version: '2026-03-10 11:00:00' });
  servidor.deOutros.add(2);
  const version = '2026-03-10 10:00:00';
  await agendas.muda(1, { emStatusAgendamento: 4, obsCancelamento: 'volta <em> janeiro', version });
  await agendas.muda(2, { emStatusAgendamento: 3, version });
  await envio.envia();
  // The notice need not be up yet when envia resolves, so the test waits for it. One notice covers
  // both visits.
  await espera(() => expect(celular.avisos).toHaveLength(1));
  // The seller's own remark must appear escaped, as the notice is markup.
  expect(celular.avisos[0]).toMatch(
    /1001 - .*10\/03\/2026.*Visita feita · volta &lt;em&gt; janeiro.*1002 - .*Não visita/s,
  );
  // Visit 1 takes the server's copy, still in state 0, and visit 2 is gone. Neither waits, so the
  // lost changes are not sent again.
  expect([await noAparelho(), await esperam()]).toEqual([[{ id: 1, retornoAgenda_id: 1, emStatusAgendamento: 0 }], []]);
});

it('a position mark that the server refuses stands in nobody’s way', async () => {
  const { servidor, banco, envio } = await abre();
  await banco.executeSql("INSERT INTO MARCACAO_AVULSA (uuid) VALUES ('recusada'), ('boa')");
  const marcas = URL.replace('AGENDA', 'MARCACAO_AVULSA');
  servidor.falso.respostas[`POST ${marcas}`] = ({
    body,
  }: HttpRequest<{ registrosASeremAtualizados: { id: number }[] }>) => {
    const ids = body!.registrosASeremAtualizados.map(({ id }) => id);
    // A request that holds mark 1 is refused whole, so 'boa' can leave only in a request without
    // it. Accepted marks come back as ids to remove.
    return ids.includes(1) ? 422 : { idsASeremExcluidos: ids, registros: [] };
  };
  await envio.envia();
  expect(await banco.findGeneric('SELECT uuid FROM MARCACAO_AVULSA')).toEqual([{ uuid: 'recusada' }]);
});

it('a mark leaves with the daily synchronisation, though a visit is under way', async () => {
  const { servidor, agendas, banco, esperam } = await abre();
  await agendas.muda(1, { emStatusAgendamento: 1, usuario_id: 7 });
  TestBed.inject(CargaInicialUtil).dadosGerais.vendedorEscolhido = { usuarioId: 7 } as never;
  await banco.executeSql("INSERT INTO MARCACAO_AVULSA (uuid) VALUES ('posto')");
  servidor.falso.respostas[`POST ${URL.replace('AGENDA', 'MARCACAO_AVULSA')}`] = {
    idsASeremExcluidos: [1],
    registros: [],
  };
  // An empty list means that no table is to be downloaded while the visit is under way. That marks
  // are sent all the same shows only in the emptied table below; the visit itself goes on waiting.
  expect(await TestBed.inject(SincronizaAgenda).tabelasParaBaixar()).toEqual([]);
  expect(await banco.findGeneric('SELECT uuid FROM MARCACAO_AVULSA')).toEqual([]);
  expect(await esperam()).toEqual([1]);
});

it('a download replaces all visits but those that wait', async () => {
  const { banco, agendas, noAparelho, esperam } = await abre();
  await agendas.muda(2, { emStatusAgendamento: 1 });
  // The added column makes the new table differ from the one in place, so the waiting row has to
  // be carried into another shape.
  const create = criaTabela('AGENDA', { ...AGENDA_SERVIDOR.AGENDA, colunaNova: 'TEXT' });
  await new TabelaDeUmaVez(banco, 'AGENDA', [create], { emSqlite: true }).assume();
  // No rows were put into the new table before the swap. Visit 1 has no mark and disappears, while
  // visit 2 is kept with its changed state and its mark.
  expect(await noAparelho()).toEqual([{ id: 2, retornoAgenda_id: 2, emStatusAgendamento: 1 }]);
  expect(await esperam()).toEqual([2]);
});
