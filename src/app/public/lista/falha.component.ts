import { Component, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';

/** In the place of what could not be read: what it is, and another try. */
@Component({
  selector: 'app-falha',
  host: { class: 'vazio' },
  template: `
    <img src="assets/imgs/error.svg" alt="" />
    <h2>{{ texto() }}</h2>
    <ion-button class="secundario" fill="outline" (click)="tenta.emit()">Tentar novamente</ion-button>
  `,
  styles: ':host { display: block; }',
  imports: [IonButton],
})
export class FalhaComponent {
  readonly texto = input.required<string>();
  readonly tenta = output();
}
