import { booleanAttribute, Component, effect, inject, input, output } from '@angular/core';
import { IonBackButton } from '@ionic/angular/ion-back-button';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonMenuButton } from '@ionic/angular/ion-menu-button';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import { Janela } from './janela.service';

addIcons({ arrowBackOutline });

/**
 * The bar on top of a screen, with the menu at the start, or of a window, which it closes. Buttons put inside stand at
 * the end, further bars and what is marked `abaixo` below.
 *
 * `<app-cabecalho titulo="Clientes"><ion-button (click)="touchFiltrar()">…</ion-button></app-cabecalho>`
 */
@Component({
  selector: 'app-cabecalho',
  imports: [IonBackButton, IonButton, IonButtons, IonHeader, IonIcon, IonMenuButton, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start">
          @if (janela) {
            <ion-button aria-label="Voltar" (click)="touchVoltar()">
              <ion-icon slot="icon-only" name="arrow-back-outline" aria-hidden="true" />
            </ion-button>
          } @else if (volta(); as rota) {
            <ion-back-button text="" aria-label="Voltar" [defaultHref]="rota" />
          } @else {
            <ion-menu-button aria-label="Menu" />
          }
        </ion-buttons>
        <ion-title
          ><span class="duas-linhas">{{ titulo() }}</span></ion-title
        >
        <ion-buttons slot="end"><ng-content /></ion-buttons>
      </ion-toolbar>
      <ng-content select="ion-toolbar, [abaixo]" />
    </ion-header>
  `,
  styles: ':host { display: contents; }',
})
export class CabecalhoComponent {
  protected readonly janela = inject<Janela>(Janela, { optional: true });

  readonly titulo = input.required<string>();
  /** For a screen that another one opens: where its back button leads when nothing was open before. */
  readonly volta = input<string>();
  /** The window does not close by itself: the arrow, a tap beside it and the phone's back button ask the screen. */
  readonly pergunta = input(false, { transform: booleanAttribute });
  readonly fecha = output();

  constructor() {
    effect(() => {
      if (this.janela) this.janela.voltar = this.pergunta() ? () => this.fecha.emit() : undefined;
    });
  }

  protected async touchVoltar(): Promise<void> {
    await (this.janela?.voltar ? this.janela.voltar() : this.janela?.fecha());
  }
}
