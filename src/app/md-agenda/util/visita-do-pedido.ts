import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { DateUtil } from '../../public/util/date.util';
import { Fila } from '../../public/util/fila';
import { FonteOnline, type Mudanca } from '../fonte/fonte-online';
import { EnumStatusAgendamento } from '../model/agenda.model';
import { AgendaRepository } from '../repositories/agenda.repository';

const { EM_ANDAMENTO, PEDIDO_EFETUADO, PEDIDO_NAO_ENVIADO } = EnumStatusAgendamento;

/** Tells a visit what became of its order. */
@Service()
export class VisitaDoPedido {
  private readonly agendaRepository = inject(AgendaRepository);
  private readonly dateUtil = inject(DateUtil);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly fonteOnline = inject(FonteOnline);
  /** An order may be sent before the server knows that it was finished. */
  private readonly fila = new Fila();

  async finalizado(agendaId: number): Promise<void> {
    await this.muda(agendaId, () => ({ emStatusAgendamento: PEDIDO_NAO_ENVIADO }));
  }

  /** The visit knows its order by the server's id. */
  async enviado(agendaId: number, retornoPedidoId: number): Promise<void> {
    await this.muda(agendaId, () => ({ emStatusAgendamento: PEDIDO_EFETUADO, pedidoTemp_id: retornoPedidoId }));
  }

  /** The last one to be sent. The visit goes on, unless an earlier order of it has arrived, or it ended in another way. */
  async excluido(agendaId: number): Promise<void> {
    await this.muda(agendaId, ({ emStatusAgendamento, pedidoTemp_id }) =>
      emStatusAgendamento === PEDIDO_NAO_ENVIADO
        ? { emStatusAgendamento: pedidoTemp_id ? PEDIDO_EFETUADO : EM_ANDAMENTO }
        : undefined,
    );
  }

  /** Null while the server has not seen the visit. Accounts that keep their agenda online have no rows here. */
  async idNoServidor(agendaId: number): Promise<number | null> {
    if (!agendaId) return null;
    if (this.flags.usaAgendaOnline || !(await this.agendaRepository.tableExists())) return agendaId;
    const visita = await this.agendaRepository.findByAgendaId(agendaId);
    return (visita ? visita.retornoAgenda_id : agendaId) || null;
  }

  /** The order counts, whatever its visit says. */
  private async muda(agendaId: number, mudanca: Mudanca): Promise<void> {
    if (!agendaId) return;
    try {
      // Nobody waits for the network here; without one the server goes without the news.
      if (this.flags.usaAgendaOnline) {
        void this.fila
          .naVez(() => this.fonteOnline.muda({ id: agendaId }, mudanca))
          .catch((erro: unknown) => console.warn('A visita do pedido não foi atualizada', erro));
        return;
      }
      if (!(await this.agendaRepository.tableExists())) return;
      const visita = await this.agendaRepository.findByAgendaId(agendaId);
      const colunas = visita && mudanca(visita);
      if (!colunas) return;
      await this.agendaRepository.muda(agendaId, { ...colunas, version: this.dateUtil.getDataHoraFormatadaUSA() });
    } catch (erro) {
      console.error('A visita do pedido não foi atualizada', erro);
    }
  }
}
