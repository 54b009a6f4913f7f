/*
 * Shows the agenda's reports as tiles, each with a text, an image and a route. The list is a
 * constant that the template receives unchanged, so a further report needs an entry here and a
 * page that answers at its route.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { type Ladrilho, LadrilhosComponent } from '../../../public/lista/ladrilhos/ladrilhos.component';

const RELATORIOS: readonly Ladrilho[] = [
  { texto: 'Agendamentos', imagem: 'sell', rota: '/relatorios-agenda/agendamentos' },
  { texto: 'Consolidados', imagem: 'consolidado', rota: '/relatorios-agenda/consolidados' },
];

/** The reports of the agenda. */
@Component({
  selector: 'app-relatorios-agenda',
  template: `
    <app-cabecalho titulo="Relatórios da agenda" />
    <ion-content>
      <div class="coluna">
        <app-ladrilhos [ladrilhos]="relatoriosDisponiveis" />
      </div>
    </ion-content>
  `,
  imports: [CabecalhoComponent, IonContent, LadrilhosComponent],
})
export class RelatoriosPage {
  protected readonly relatoriosDisponiveis = RELATORIOS;
}
