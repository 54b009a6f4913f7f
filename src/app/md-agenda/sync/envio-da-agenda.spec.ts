import { HttpErrorResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AGENDA_SERVIDOR } from '../../esquema/agenda';
import { criaTabela } from '../../esquema/tabela';
import { TabelaDeUmaVez } from '../../public/providers/banco/tabela-nova';
import { abreAgenda } from '../../../testes/abre-agenda';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { AgendaRepository, type AgendaParaEnvio } from '../repositories/agenda.repository';
import { EnvioDaAgenda } from './envio-da-agenda';

const URL = 'http://fabricante.test/api/agenda/sync/AGENDA';

/** Keeps the visits as the server does: a new one once by its `uuid`, under an id of the server's own. */
class ServidorDaAgenda {
  readonly visitas = new Map<number, AgendaParaEnvio>();
  perdeResposta = false;
  /** What the seller does while the request is on its way. */
  enquanto?: () => Promise<void>;

  readonly falso = new ServidorFalso({
    [`POST ${URL}`]: (pedido: HttpRequest<unknown>) => this.recebe(pedido.body as never),
  });

  private recebe({ registrosASeremAtualizados }: { registrosASeremAtualizados: AgendaParaEnvio[] }) {
    const idsASeremExcluidos: number[] = [];
    const registros = registrosASeremAtualizados.map((registro) => {
      const conhecida = [...this.visitas.values()].find(({ uuid }) => uuid && uuid === registro.uuid);
      const id = registro.uuid ? (conhecida?.id ?? 5001 + this.visitas.size) : registro.id;
      if (registro.uuid) idsASeremExcluidos.push(registro.id);
      const guardado = { ...registro, id, retornoAgenda_id: id };
      this.visitas.set(id, guardado);
      return guardado;
    });
    if (this.perdeResposta) return new HttpErrorResponse({ status: 0 });
    return { idsASeremExcluidos, registros };
  }
}

async function abre() {
  const servidor = new ServidorDaAgenda();
  TestBed.configureTestingModule({ providers: [servidor.falso.provedores] });
  await abreBancoDeTeste();
  const banco = await abreAgenda({ id: 1, cliente_id: 1001 }, { id: 2, cliente_id: 1002 });
  const agendas = TestBed.inject(AgendaRepository);
  const noAparelho = () =>
    banco.findGeneric('SELECT id, retornoAgenda_id, emStatusAgendamento FROM AGENDA ORDER BY id');
  const esperam = async () => (await agendas.findAllParaEnvio()).registros.map(({ id }) => id);
  return { servidor, banco, agendas, noAparelho, esperam, envio: TestBed.inject(EnvioDaAgenda) };
}

it('a check-in and a new visit reach the server once, also when the first answer gets lost', async () => {
  const { servidor, agendas, noAparelho, esperam, envio } = await abre();
  await agendas.muda(1, { emStatusAgendamento: 1 });
  await agendas.insereNovas([{ cliente_id: 1003, dataAgenda: '2026-03-11', status: 1, emStatusAgendamento: 0 }]);
  const [{ id: novo }] = (await agendas.findAllParaEnvio()).registros.slice(-1);
  await insere('pedido_temp', { id: 9, agendaId: novo });

  servidor.perdeResposta = true;
  await expect(envio.envia()).rejects.toThrow('Sem conexão');
  expect(await esperam()).toEqual([1, novo]);

  servidor.perdeResposta = false;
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
  await agendas.aplicaResposta({ idsASeremExcluidos: [2], registros }, new Map(), ultimaMarca);
  expect(await noAparelho()).toEqual([{ id: 1, retornoAgenda_id: 1, emStatusAgendamento: 4 }]);
  expect(await esperam()).toEqual([1]);
});

it('a download replaces all visits but those that wait', async () => {
  const { banco, agendas, noAparelho, esperam } = await abre();
  await agendas.muda(2, { emStatusAgendamento: 1 });
  const create = criaTabela('AGENDA', { ...AGENDA_SERVIDOR.AGENDA, colunaNova: 'TEXT' });
  await new TabelaDeUmaVez(banco, 'AGENDA', [create]).assume();
  expect(await noAparelho()).toEqual([{ id: 2, retornoAgenda_id: 2, emStatusAgendamento: 1 }]);
  expect(await esperam()).toEqual([2]);
});
