import { inject, Service } from '@angular/core';
import { SQLiteAgendaProvider } from '../../public/providers/sqlite-agenda.provider';
import { DateUtil } from '../../public/util/date.util';
import { novoUuid } from '../../public/util/novo-uuid';
import { EnumStatusAgendamento } from '../model/agenda.model';

/** Tells a visit what became of its order. */
@Service()
export class VisitaDoPedido {
  private readonly agenda = inject(SQLiteAgendaProvider);
  private readonly dateUtil = inject(DateUtil);

  finalizado(agendaId: number): Promise<void> {
    return this.muda(agendaId, { emStatusAgendamento: EnumStatusAgendamento.PEDIDO_NAO_ENVIADO });
  }

  /** The visit knows its order by the server's id. */
  enviado(agendaId: number, retornoPedidoId: number): Promise<void> {
    const { PEDIDO_EFETUADO } = EnumStatusAgendamento;
    return this.muda(agendaId, { emStatusAgendamento: PEDIDO_EFETUADO, pedidoTemp_id: retornoPedidoId });
  }

  excluido(agendaId: number): Promise<void> {
    return this.muda(agendaId, { emStatusAgendamento: EnumStatusAgendamento.EM_ANDAMENTO });
  }

  /** Null while the server has not seen the visit. Accounts that keep their agenda online have no rows here. */
  async idNoServidor(agendaId: number): Promise<number | null> {
    if (!agendaId) return null;
    if (!(await this.agenda.existeTabela('AGENDA'))) return agendaId;
    const [visita] = await this.agenda.findGeneric<{ retornoAgenda_id: number | null }>(
      'SELECT retornoAgenda_id FROM AGENDA WHERE ? IN (id, retornoAgenda_id) LIMIT 1',
      [agendaId],
    );
    return (visita ? visita.retornoAgenda_id : agendaId) || null;
  }

  /** The entry is marked for the next synchronisation in the same step. The order counts, whatever its visit says. */
  private async muda(agendaId: number, colunas: Record<string, number>): Promise<void> {
    if (!agendaId) return;
    try {
      if (!(await this.agenda.existeTabela('AGENDA'))) return;
      const nomes = Object.keys(colunas);
      await this.agenda.executeBatch([
        {
          sql: `UPDATE AGENDA SET ${nomes.map((n) => `${n} = ?`).join(', ')}, version = ? WHERE ? IN (id, retornoAgenda_id)`,
          valores: [...Object.values(colunas), this.dateUtil.getDataHoraFormatadaUSA(), agendaId],
        },
        {
          sql: `INSERT INTO AGENDA_ENVIO (agendaId, uuid)
                SELECT id, ? FROM AGENDA WHERE ? IN (id, retornoAgenda_id) AND id NOT IN (SELECT agendaId FROM AGENDA_ENVIO)`,
          valores: [novoUuid(), agendaId],
        },
      ]);
    } catch (erro) {
      console.error('A visita do pedido não foi atualizada', erro);
    }
  }
}
