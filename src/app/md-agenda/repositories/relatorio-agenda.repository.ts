import { Service } from '@angular/core';
import { onde, type Trecho } from '../../public/providers/banco/trecho';
import { periodo } from '../../public/util/periodo';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { type LinhaDaAgenda, repositorioDaAgenda } from './generic-agenda.repository';

type LinhaDoRelatorio = LinhaDaAgenda<'relatorio_agenda'>;

/** Entries of any state, removed ones too. Days are yyyy-mm-dd. */
@Service()
export class RelatorioAgendaRepository extends repositorioDaAgenda('relatorio_agenda') {
  findAllRelatorioAgendasDate(inicio: string, fim: string): Promise<LinhaDoRelatorio[]> {
    return this.doPeriodo(inicio, fim);
  }

  findAllByEmStatusAgendamentoAndData(estado: number, inicio: string, fim: string): Promise<LinhaDoRelatorio[]> {
    return this.doPeriodo(inicio, fim, condicaoDe('emStatusAgendamento', estado));
  }

  private doPeriodo(inicio: string, fim: string, ...condicoes: Trecho[]): Promise<LinhaDoRelatorio[]> {
    const { sql, valores } = onde([periodo('dataAgenda', inicio, fim), ...condicoes]);
    return this.findGeneric(`SELECT * FROM relatorio_agenda${sql} ORDER BY dataAgenda, id`, valores);
  }
}
