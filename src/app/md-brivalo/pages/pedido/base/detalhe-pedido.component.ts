import { CurrencyPipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonButton, IonIcon, IonLabel, IonSpinner, IonTabBar, IonTabButton, IonTabs } from '@ionic/angular';
import { addIcons } from 'ionicons';
import {
  bulbOutline,
  calculatorOutline,
  checkmarkCircle,
  cubeOutline,
  giftOutline,
  personOutline,
} from 'ionicons/icons';
import { DetalhePedidoBase } from './detalhe-pedido.base';

addIcons({ bulbOutline, calculatorOutline, checkmarkCircle, cubeOutline, giftOutline, personOutline });

/** The view of every order wizard: the tabs, and above them what the order comes to. */
@Component({
  selector: 'detalhe-pedido',
  templateUrl: './detalhe-pedido.component.html',
  styleUrl: './detalhe-pedido.component.css',
  imports: [CurrencyPipe, IonButton, IonIcon, IonLabel, IonSpinner, IonTabBar, IonTabButton, IonTabs, RouterLink],
  // The tabs are made inside this view and reach their wizard by its base class.
  providers: [{ provide: DetalhePedidoBase, useFactory: () => inject(DetalhePedidoComponent).p() }],
})
export class DetalhePedidoComponent {
  readonly p = input.required<DetalhePedidoBase>();
}
