import { CurrencyPipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonButton, IonIcon, IonLabel, IonTabBar, IonTabButton, IonTabs } from '@ionic/angular';
import { addIcons } from 'ionicons';
import {
  bulbOutline,
  calculatorOutline,
  checkmarkCircle,
  cubeOutline,
  giftOutline,
  personOutline,
} from 'ionicons/icons';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { EsqueletoComponent } from '../../../../public/lista/esqueleto.component';
import { DetalhePedidoBase } from './detalhe-pedido.base';

addIcons({ bulbOutline, calculatorOutline, checkmarkCircle, cubeOutline, giftOutline, personOutline });

/** The view of every order wizard: the tabs, and above them what the order comes to. */
@Component({
  selector: 'assistente-do-pedido',
  templateUrl: './assistente-do-pedido.component.html',
  styleUrl: './assistente-do-pedido.component.css',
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
