import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Relogio } from '../../public/relogio';
import { dataDoBanco } from '../../public/util/dia';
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
  private readonly relogio = inject(Relogio);

  async abrirVisita(agenda: AgendaDto): Promise<void> {
    if (this.comeca(agenda)) await this.inicia(agenda);
    await this.nav.navigateForward(['/agenda/visita', agenda.id]);
  }

  /** What is shown may be older than what became of the visit. */
  inicia(agenda: AgendaDto): Promise<void> {
    return this.agendaDaConta.fonte.muda(agenda, ({ emStatusAgendamento }) =>
      emStatusAgendamento === CADASTRADO ? { emStatusAgendamento: EM_ANDAMENTO } : undefined,
    );
  }

  /** Whether opening it starts it: one of a later day is only looked at. */
  comeca(agenda: AgendaDto): boolean {
    return this.porIniciar(agenda) && agenda.dataAgenda.slice(0, 10) <= dataDoBanco(this.relogio.agora());
  }

  porIniciar(agenda: AgendaDto): boolean {
    return agenda.emStatusAgendamento === CADASTRADO && this.agendaUtil.propria(agenda);
  }
}
