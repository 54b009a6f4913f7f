import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AgendaDaConta } from '../fonte/agenda-da-conta';
import { type AgendaDto, EnumStatusAgendamento } from '../model/agenda.model';

/** Starts a visit, or opens one as it is: to go on with it, or to read it. */
@Service()
export class AbreVisita {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly nav = inject(NavController);

  async abrirVisita(agenda: AgendaDto): Promise<void> {
    const { CADASTRADO, EM_ANDAMENTO: emStatusAgendamento } = EnumStatusAgendamento;
    if (agenda.emStatusAgendamento === CADASTRADO) await this.agendaDaConta.fonte.muda(agenda, { emStatusAgendamento });
    await this.nav.navigateForward(['/agenda/visita', agenda.id]);
  }
}
