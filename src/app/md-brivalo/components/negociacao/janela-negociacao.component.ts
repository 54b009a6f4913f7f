import { Component, input } from '@angular/core';
import { IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { arrowBackOutline } from 'ionicons/icons';
import type { NegociacaoBase } from './negociacao-base';

addIcons({ arrowBackOutline });

/** The face of every negotiation window. */
@Component({
  selector: 'janela-negociacao',
  templateUrl: './janela-negociacao.component.html',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar],
})
export class JanelaNegociacaoComponent {
  readonly p = input.required<NegociacaoBase>();
}
