import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkCircle } from 'ionicons/icons';
import type { Kit } from '../../util/kit-kaldor.util';

addIcons({ checkmarkCircle });

/** A kit in the list of the product search. Taps on it belong to the list. */
@Component({
  selector: 'kit-kaldor',
  template: `
    <strong class="duas-linhas">
      @if (kit().estaInseridoPedido) {
        <ion-icon name="checkmark-circle" role="img" aria-label="No pedido" />
      }
      {{ kit().descricao }}
    </strong>
    <span class="secundario-texto">
      Quant. Inserida: <b>{{ kit().quantidadeInseridaKit ?? 0 | number }}</b>
      @if (empresa()) {
        · {{ empresa() }}
      }
    </span>
    @if (kit().valor) {
      <span class="preco"
        >Valor: <b>{{ kit().valor | currency }}</b></span
      >
    }
  `,
  styleUrl: './kit.component.css',
  imports: [CurrencyPipe, DecimalPipe, IonIcon],
})
export class KitKaldorComponent {
  readonly kit = input.required<Kit>();
  /** Who sells it. */
  readonly empresa = input<string>();
}
