import { inject, Service } from '@angular/core';
import { FalhaServidor } from '../../public/lib/zumel/api.service';
import { DateUtil } from '../../public/util/date.util';
import type { Periodo } from '../../public/util/periodo';
import { Fila } from '../../public/util/fila';
import { type AgendaDto, EnumStatusAgendamento } from '../model/agenda.model';
import { PedidosDaVisitaRepository } from '../repositories/pedidos-da-visita.repository';
import { PontoDoCliente } from '../util/ponto-do-cliente';
import {
  colunasDe,
  FonteAgenda,
  type Mudanca,
  type NovaVisita,
  SEM_INICIO,
  type UsuarioDaAgenda,
} from './fonte-agenda';
import { ZeltViewApiAgendaService } from './zelt-view-api-agenda.service';

const { CADASTRADO, EM_ANDAMENTO, NAO_VISITA, PEDIDO_NAO_ENVIADO } = EnumStatusAgendamento;
const EM_ABERTO: readonly number[] = [CADASTRADO, EM_ANDAMENTO, NAO_VISITA, PEDIDO_NAO_ENVIADO];

/** The agenda as the server has it at this moment. */
@Service()
export class FonteOnline extends FonteAgenda {
  private readonly api = inject(ZeltViewApiAgendaService);
  private readonly pedidosDaVisita = inject(PedidosDaVisitaRepository);
  private readonly ponto = inject(PontoDoCliente);
  private readonly dateUtil = inject(DateUtil);
  /** By entry: between its reading and its writing another change would get lost. */
  private readonly filas = new Map<number, Fila>();

  readonly online = true;

  async doPeriodo({ inicio, fim }: Periodo, usuarioId: UsuarioDaAgenda): Promise<AgendaDto[]> {
    const agendas = await this.api.getAgendas(inicio, fim, usuarioId);
    return this.comPedidos(agendas.filter(({ status }) => status));
  }

  async uma(agendaId: number): Promise<AgendaDto | undefined> {
    return (await this.comPedidos([await this.api.getOneAgenda(agendaId)]))[0];
  }

  /** The whole entry travels, so it is read first: somebody else may have changed it. */
  muda({ id }: Pick<AgendaDto, 'id'>, mudanca: Mudanca): Promise<void> {
    const fila = this.filas.get(id) ?? new Fila();
    this.filas.set(id, fila);
    return fila.naVez(async () => {
      const agenda = await this.api.getOneAgenda(id);
      const colunas = colunasDe(mudanca, agenda);
      if (!colunas) return;
      // The later version stands, and the device's clock may be behind the server's.
      const version = [this.dateUtil.getDataHoraFormatadaUSA(), agenda.version].sort()[1];
      await this.api.updateAgenda({ ...agenda, ...colunas, version });
    });
  }

  /** Another device may have finished the visit since. */
  desfazInicio(agenda: AgendaDto): Promise<void> {
    return this.muda(agenda, ({ emStatusAgendamento }) =>
      emStatusAgendamento === EM_ANDAMENTO ? SEM_INICIO : undefined,
    );
  }

  async cria(novas: readonly NovaVisita[]): Promise<readonly NovaVisita[]> {
    const dias = novas.map(({ dataAgenda }) => dataAgenda).sort();
    const existentes = await this.api.getAgendas(dias[0], dias.at(-1)!, undefined);
    const ocupada = ({ cliente_id, dataAgenda }: NovaVisita) =>
      existentes.some(
        (outra) =>
          outra.status &&
          outra.cliente_id === cliente_id &&
          outra.dataAgenda.startsWith(dataAgenda) &&
          EM_ABERTO.includes(outra.emStatusAgendamento),
      );
    const deixadas: NovaVisita[] = [];
    for (const nova of novas) if (ocupada(nova) || !(await this.coube(nova))) deixadas.push(nova);
    return deixadas;
  }

  /** The open visit that the server refuses another one for may be a colleague's, whose agenda is out of sight. */
  private async coube(nova: NovaVisita): Promise<boolean> {
    try {
      await this.api.criaAgenda(nova);
      return true;
    } catch (erro) {
      if (erro instanceof FalhaServidor && erro.status === 422) return false;
      throw erro;
    }
  }

  justificativas() {
    return this.api.getJustificativas();
  }

  /** A point taken on this device counts before the server has it. */
  async pontoDoCliente(clienteId: number) {
    return (await this.ponto.tomadoAqui(clienteId)) ?? (await this.api.getCoordenadasCliente(clienteId)) ?? undefined;
  }

  async doRelatorio({ inicio, fim }: Periodo, usuarioId: UsuarioDaAgenda) {
    const agendas = await this.api.getAgendas(inicio, fim, usuarioId);
    return agendas.map(({ id, emStatusAgendamento, dataAgenda, clienteId, clienteRazaoSocial, cidade }) => ({
      id,
      emStatusAgendamento,
      dataAgenda,
      clienteId,
      clienteRazaoSocial: clienteRazaoSocial ?? '',
      cidade: cidade ?? '',
    }));
  }

  /** Orders that have not reached the server count as well. */
  private async comPedidos(agendas: readonly AgendaDto[]): Promise<AgendaDto[]> {
    const pedidos = await this.pedidosDaVisita.countPorVisita(agendas.map(({ id }) => id));
    return agendas.map((agenda) => ({ ...agenda, qutPedidos: pedidos.get(agenda.id) ?? agenda.qutPedidos }));
  }
}
