import { CurrencyPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { addIcons } from 'ionicons';
import { addOutline, closeOutline } from 'ionicons/icons';
import type { PagamentoPedidoBase } from '../base/totais-pagamento.base';
import { ContaPipe } from '../../../../public/util/conta.pipe';

addIcons({ addOutline, closeOutline });

/** Where the seller types the due dates of an order, each as a number of days from today. */
@Component({
  selector: 'parcelamento-do-pedido',
  templateUrl: './parcelamento.component.html',
  styleUrl: './parcelamento.component.css',
  imports: [ContaPipe, CurrencyPipe, IonButton, IonIcon, IonInput],
})
export class ParcelamentoComponent {
  readonly p = input.required<PagamentoPedidoBase>();
}
