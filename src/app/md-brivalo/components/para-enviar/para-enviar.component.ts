import { booleanAttribute, Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { sendOutline } from 'ionicons/icons';

addIcons({ sendOutline });

/** Something that waits on the device. */
export interface ParaEnviar {
  id: number | string;
  nome: string;
  detalhe: string;
  /** A tap sends it; else it has to be finished first. */
  pronto: boolean;
}

/** What the seller has made and the server does not have yet: a tap on the name opens it. */
@Component({
  selector: 'app-para-enviar',
  template: `
    <h2>{{ titulo() }}</h2>
    @for (item of itens(); track item.id) {
      <div>
        <button type="button" [disabled]="ocupado()" (click)="abre.emit(item)">
          <span class="duas-linhas">{{ item.nome }}</span>
          <small>{{ item.detalhe }}</small>
        </button>
        @if (item.pronto) {
          <ion-button class="secundario" [disabled]="ocupado()" (click)="envia.emit(item)">
            <ion-icon slot="start" name="send-outline" aria-hidden="true" />
            Enviar
          </ion-button>
        }
      </div>
    }
    <ng-content />
  `,
  styleUrl: './para-enviar.component.css',
  host: { class: 'cartao' },
  imports: [IonButton, IonIcon],
})
export class ParaEnviarComponent<I extends ParaEnviar> {
  readonly titulo = input.required<string>();
  readonly itens = input.required<readonly I[]>();
  /** Something is on its way: opened now, it would come up only after that, over whatever the seller does by then. */
  readonly ocupado = input(false, { transform: booleanAttribute });
  readonly abre = output<I>();
  readonly envia = output<I>();
}
