import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/** A line of the table that describes the states of one kind of record. */
export interface Estado {
  texto: string;
  /** Any CSS colour; it marks the icon, so that the text is read on all of them. */
  cor: string;
  /** Imported from `ionicons/icons`. */
  icone: string;
}

/** `<app-estado [estado]="ESTADOS[pedido.statusPedido]" />` */
@Component({
  selector: 'app-estado',
  template: `<ion-icon [icon]="estado().icone" [style.color]="estado().cor" aria-hidden="true" />{{ estado().texto }}`,
  styles: `
    :host {
      display: inline-flex;
      align-items: center;
      gap: 4px;
      padding: 2px 10px 2px 6px;
      border: 1px solid var(--linha);
      border-radius: 99px;
      background: #ffffff;
      color: var(--texto);
      font-size: 0.8125rem;
      font-weight: 600;
      white-space: nowrap;
    }

    ion-icon {
      flex: none;
      font-size: 16px;
    }
  `,
  imports: [IonIcon],
})
export class EstadoComponent {
  readonly estado = input.required<Estado>();
}
