/*
 * Shows a microphone button that emits what was heard through `ouvido`. A click runs
 * `touchStartListening`, which waits for the voice service, and the button is disabled while that
 * is busy. Without voice support it stays clickable; only the icon and the label change.
 */
import { Component, inject, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { micOffOutline, micOutline } from 'ionicons/icons';
import { toque } from '../lib/zumel/toque';
import { VozService } from './voz';

// The template finds the icons by name: `micOutline` is registered as 'mic-outline'.
addIcons({ micOffOutline, micOutline });

/** Stands beside a search field and gives what the seller says. */
@Component({
  selector: 'app-botao-voz',
  imports: [IonButton, IonIcon],
  template: `
    <ion-button
      fill="clear"
      [disabled]="touchStartListening.ocupado()"
      [attr.aria-label]="voz.disponivel ? 'Buscar por voz' : 'Busca por voz indisponível neste aparelho'"
      (click)="touchStartListening()"
    >
      <ion-icon slot="icon-only" aria-hidden="true" [name]="voz.disponivel ? 'mic-outline' : 'mic-off-outline'" />
    </ion-button>
  `,
})
export class BotaoVozComponent {
  protected readonly voz = inject(VozService);

  readonly ouvido = output<string>();

  protected readonly touchStartListening = toque('ouvir a busca!', async () => {
    const texto = await this.voz.ouve();
    // Nothing heard emits nothing, so the search field keeps its text.
    if (texto) this.ouvido.emit(texto);
  });
}
