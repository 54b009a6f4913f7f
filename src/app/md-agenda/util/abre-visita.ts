import { inject, Service } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { html } from '../../public/lib/zumel/html';
import { MessageService } from '../../public/lib/zumel/message.service';
import { AgendaDaConta } from '../fonte/agenda-da-conta';
import { type AgendaDto, EnumStatusAgendamento, finalizada } from '../model/agenda.model';

/** Starts a visit, goes on with it, or opens a finished one again. */
@Service()
export class AbreVisita {
  private readonly agendaDaConta = inject(AgendaDaConta);
  private readonly messageService = inject(MessageService);
  private readonly nav = inject(NavController);

  async abrirVisita(agenda: AgendaDto): Promise<void> {
    const { EM_ANDAMENTO: emStatusAgendamento } = EnumStatusAgendamento;
    if (finalizada(agenda)) {
      const texto = html`<text>Esse agendamento já foi finalizado. </text> <br /><br />
        <b>Deseja reabri-lo?</b>`;
      if (!(await this.messageService.alertaComRetorno('atencao', texto, 'SIM', 'NÃO'))) return;
    }
    if (agenda.emStatusAgendamento !== emStatusAgendamento) {
      await this.agendaDaConta.fonte.muda(agenda, { emStatusAgendamento });
    }
    await this.nav.navigateForward(['/agenda/visita', agenda.id]);
  }
}
