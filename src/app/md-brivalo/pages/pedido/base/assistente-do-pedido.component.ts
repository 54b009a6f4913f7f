import { CurrencyPipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonTabs } from '@ionic/angular/ion-tabs';
import { addIcons } from 'ionicons';
import {
  bulbOutline,
  calculatorOutline,
  chevronUpOutline,
  cubeOutline,
  giftOutline,
  personOutline,
} from 'ionicons/icons';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { EsqueletoComponent } from '../../../../public/lista/esqueleto.component';
import { DetalhePedidoBase } from './detalhe-pedido.page';

addIcons({ bulbOutline, calculatorOutline, chevronUpOutline, cubeOutline, giftOutline, personOutline });

/** The view of every order wizard: the tabs, and above them what the order comes to. */
@Component({
  selector: 'assistente-do-pedido',
  templateUrl: './detalhe-pedido.page.html',
  styleUrl: './detalhe-pedido.page.css',
  imports: [
    CabecalhoComponent,
    CurrencyPipe,
    EsqueletoComponent,
    IonButton,
    IonIcon,
    IonLabel,
    IonTabBar,
    IonTabButton,
    IonTabs,
    RouterLink,
  ],
  // The tabs are made inside this view and reach their wizard by its base class.
  providers: [{ provide: DetalhePedidoBase, useFactory: () => inject(AssistenteDoPedidoComponent).p() }],
})
export class AssistenteDoPedidoComponent {
  readonly p = input.required<DetalhePedidoBase>();
}
