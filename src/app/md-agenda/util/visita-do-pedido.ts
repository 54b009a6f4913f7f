import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { DateUtil } from '../../public/util/date.util';
import { FonteOnline } from '../fonte/fonte-online';
import { type AgendaModel, EnumStatusAgendamento } from '../model/agenda.model';
import { AgendaRepository } from '../repositories/agenda.repository';

const { EM_ANDAMENTO, PEDIDO_EFETUADO, NAO_VENDA, PEDIDO_NAO_ENVIADO } = EnumStatusAgendamento;
/** Whatever was noted as a reason for no sale no longer holds. */
const VENDIDA = { emStatusAgendamento: PEDIDO_EFETUADO, justificativa_id: 0, obsCancelamento: '' };

/** Tells a visit what became of its order. */
@Service()
export class VisitaDoPedido {
  private readonly agendaRepository = inject(AgendaRepository);
  private readonly dateUtil = inject(DateUtil);
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly fonteOnline = inject(FonteOnline);

  async finalizado(agendaId: number): Promise<void> {
    await this.muda(agendaId, () => ({ emStatusAgendamento: PEDIDO_NAO_ENVIADO }));
  }

  /** The visit knows its order by the server's id. */
  async enviado(agendaId: number, retornoPedidoId: number): Promise<void> {
    await this.muda(agendaId, () => ({ ...VENDIDA, pedidoTemp_id: retornoPedidoId }));
  }

  /** A sale, too. A basket has a number of its own, which is no order's. */
  async cestaEnviada(agendaId: number): Promise<void> {
    await this.muda(agendaId, () => VENDIDA);
  }

  /** The last one to be sent, or it went to another client: the visit is again as the order found it. */
  async excluido(agendaId: number): Promise<void> {
    await this.muda(agendaId, (visita, estadoAnterior) =>
      visita.emStatusAgendamento === PEDIDO_NAO_ENVIADO
        ? { emStatusAgendamento: estadoAnterior ?? estadoSemPedido(visita) }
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
  private async muda(
    agendaId: number,
    mudanca: (visita: AgendaModel, estadoAnterior?: number) => Partial<AgendaModel> | undefined,
  ): Promise<void> {
    if (!agendaId) return;
    try {
      // Nobody waits for the network here; without one the server goes without the news.
      if (this.flags.usaAgendaOnline) {
        void this.fonteOnline
          .muda({ id: agendaId }, (visita) => mudanca(visita))
          .catch((erro: unknown) => console.warn('A visita do pedido não foi atualizada', erro));
        return;
      }
      if (!(await this.agendaRepository.tableExists())) return;
      const visita = await this.agendaRepository.findByAgendaId(agendaId);
      const colunas = visita && mudanca(visita, await this.agendaRepository.estadoAnterior(visita));
      if (!colunas) return;
      await this.agendaRepository.muda(agendaId, { ...colunas, version: this.dateUtil.getDataHoraFormatadaUSA() });
    } catch (erro) {
      console.error('A visita do pedido não foi atualizada', erro);
    }
  }
}

/** What the visit itself still tells about how it stood. */
function estadoSemPedido({ pedidoTemp_id, justificativa_id }: AgendaModel): number {
  if (pedidoTemp_id) return PEDIDO_EFETUADO;
  return justificativa_id ? NAO_VENDA : EM_ANDAMENTO;
}
