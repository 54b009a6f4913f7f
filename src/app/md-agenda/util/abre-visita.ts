import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AgendaDaConta } from '../fonte/agenda-da-conta';
import { type AgendaDto, EnumStatusAgendamento } from '../model/agenda.model';
import { AgendaUtil } from './agenda.util';

const { CADASTRADO, EM_ANDAMENTO } = EnumStatusAgendamento;

/** Starts a visit of one's own, or opens one as it is: to go on with it, or to read it. */
@Service()
export class AbreVisita {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly agendaUtil = inject(AgendaUtil);
  private readonly nav = inject(NavController);

  async abrirVisita(agenda: AgendaDto): Promise<void> {
    if (this.comeca(agenda)) {
      // The list may be older than what became of the visit.
      await this.agendaDaConta.fonte.muda(agenda, ({ emStatusAgendamento }) =>
        emStatusAgendamento === CADASTRADO ? { emStatusAgendamento: EM_ANDAMENTO } : undefined,
      );
    }
    await this.nav.navigateForward(['/agenda/visita', agenda.id]);
  }

  /** What opening it would do. */
  comeca(agenda: AgendaDto): boolean {
    return agenda.emStatusAgendamento === CADASTRADO && this.agendaUtil.propria(agenda);
  }
}
