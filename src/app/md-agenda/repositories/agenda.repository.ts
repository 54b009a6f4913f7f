import { Service } from '@angular/core';
import { novoUuid } from '../../public/util/novo-uuid';
import { type LinhaDaAgenda, repositorioDaAgenda } from './generic-agenda.repository';

export type AgendaModel = LinhaDaAgenda<'AGENDA'>;

/** Entries made on the device are known by `id` until the server gives them another. */
@Service()
export class AgendaRepository extends repositorioDaAgenda('AGENDA') {
  findByAgendaId(agendaId: number): Promise<AgendaModel | undefined> {
    return this.findOneWithWhere('? IN (id, retornoAgenda_id)', [agendaId]);
  }

  /** Changes an entry and marks it for the next synchronisation in the same step. */
  async muda(agendaId: number, colunas: Partial<AgendaModel>): Promise<void> {
    const nomes = Object.keys(colunas);
    await this.sqliteProvider.executeBatch([
      {
        sql: `UPDATE AGENDA SET ${nomes.map((nome) => `${nome} = ?`).join(', ')} WHERE ? IN (id, retornoAgenda_id)`,
        valores: [...Object.values(colunas), agendaId],
      },
      {
        sql: `INSERT INTO AGENDA_ENVIO (agendaId, uuid)
              SELECT id, ? FROM AGENDA WHERE ? IN (id, retornoAgenda_id) AND id NOT IN (SELECT agendaId FROM AGENDA_ENVIO)`,
        valores: [novoUuid(), agendaId],
      },
    ]);
  }
}
