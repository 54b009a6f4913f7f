import { Component, input } from '@angular/core';
import { IonBackButton, IonButtons, IonHeader, IonMenuButton, IonTitle, IonToolbar } from '@ionic/angular';

/**
 * The bar on top of a screen, with the menu at the start. Buttons put inside stand at the end.
 *
 * `<app-cabecalho titulo="Clientes"><ion-button (click)="touchFiltrar()">…</ion-button></app-cabecalho>`
 */
@Component({
  selector: 'app-cabecalho',
  imports: [IonBackButton, IonButtons, IonHeader, IonMenuButton, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          @if (volta(); as rota) {
            <ion-back-button text="" aria-label="Voltar" [defaultHref]="rota" />
          } @else {
            <ion-menu-button aria-label="Menu" />
          }
        </ion-buttons>
        <ion-title>{{ titulo() }}</ion-title>
        <ion-buttons slot="end"><ng-content /></ion-buttons>
      </ion-toolbar>
    </ion-header>
  `,
  styles: ':host { display: contents; }',
})
export class CabecalhoComponent {
  readonly titulo = input.required<string>();
  /** For a screen that another one opens: where its back button leads when nothing was open before. */
  readonly volta = input<string>();
}
