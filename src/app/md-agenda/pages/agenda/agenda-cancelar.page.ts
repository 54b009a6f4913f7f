import { Component, inject, input, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import {
  type MotivoDaVisita,
  MotivoDaVisitaComponent,
} from '../../components/motivo-da-visita/motivo-da-visita.component';
import { AgendaDaConta } from '../../fonte/agenda-da-conta';
import { type AgendaDto, EnumStatusAgendamento } from '../../model/agenda.model';

/** Cancels a visit for one of the account's reasons. */
@Component({
  selector: 'app-agenda-cancelar',
  template: `
    <app-cabecalho titulo="Cancelar visita" />
    <ion-content>
      <div class="coluna">
        <b>{{ agendaDto().clienteId }} - {{ agendaDto().clienteRazaoSocial }}</b>
        <app-motivo-da-visita [limite]="{ aviso: 101, maximo: 100 }" [(motivo)]="motivo" />
      </div>
    </ion-content>
    <ion-footer class="acoes">
      <div class="botoes">
        <ion-button
          class="principal"
          [disabled]="!motivo().justificativa_id || touchCancelar.ocupado()"
          (click)="touchCancelar()"
          >Cancelar a visita</ion-button
        >
      </div>
    </ion-footer>
  `,
  imports: [CabecalhoComponent, IonButton, IonContent, IonFooter, MotivoDaVisitaComponent],
})
export class AgendaCancelarPage {
  private readonly agendaDaConta = inject(AgendaDaConta);
  readonly janela = inject<Janela>(Janela);

  readonly agendaDto = input.required<AgendaDto>();
  protected readonly motivo = signal<MotivoDaVisita>({ justificativa_id: 0, obsCancelamento: '' });

  protected readonly touchCancelar = toque('cancelar a visita!', async () => {
    const { NAO_VISITA: emStatusAgendamento } = EnumStatusAgendamento;
    await this.agendaDaConta.fonte.muda(this.agendaDto(), { ...this.motivo(), emStatusAgendamento });
    await this.janela.fecha();
  });
}
