import { Service } from '@angular/core';
import { onde, sql, valor } from '../../public/providers/banco/trecho';
import { periodo } from '../../public/util/periodo';
import { type LinhaDaAgenda, repositorioDaAgenda } from './generic-agenda.repository';

/** An entry as the last synchronisation reported it, but in the state that it has now; those made since come too. */
const ENTRADAS = sql`
  SELECT rel.id, coalesce(ag.emStatusAgendamento, rel.emStatusAgendamento) AS emStatusAgendamento,
         coalesce(ag.dataAgenda, rel.dataAgenda) AS dataAgenda, rel.clienteId, rel.clienteRazaoSocial, rel.cidade,
         ag.usuario_id
    FROM relatorio_agenda rel LEFT JOIN AGENDA ag ON ag.id = rel.id
   UNION ALL
  SELECT ag.id, ag.emStatusAgendamento, ag.dataAgenda, ag.cliente_id, '', coalesce(min(en.cidade), ''), ag.usuario_id
    FROM AGENDA ag LEFT JOIN AGENDA_CLIENTE_ENDERECO en ON en.cliente_id = ag.cliente_id
   WHERE ag.id NOT IN (SELECT id FROM relatorio_agenda) GROUP BY ag.id`;

/** Entries of any state, removed ones too. */
@Service()
export class RelatorioAgendaRepository extends repositorioDaAgenda('relatorio_agenda') {
  /** Days are yyyy-mm-dd. Of an entry that the agenda has dropped nobody knows the user. */
  findAllRelatorioAgendasDate(
    inicio: string,
    fim: string,
    usuarioId?: number,
  ): Promise<(LinhaDaAgenda<'relatorio_agenda'> & { usuario_id: number | null })[]> {
    const doPeriodo = onde([
      periodo('dataAgenda', inicio, fim),
      usuarioId && sql`usuario_id = ${valor(usuarioId)} OR usuario_id IS NULL`,
    ]);
    return this.findGeneric(sql`SELECT * FROM (${ENTRADAS})${doPeriodo} ORDER BY dataAgenda, id`);
  }
}
