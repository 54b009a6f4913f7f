/*
 * Draws one kit as a list row, with its condition code and the seller. A kit in the order shows
 * its stored total; one outside it may show that stock is missing, once
 * `ItensDoKitVorlan.semEstoque` has answered.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, inject, input, resource } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkCircle } from 'ionicons/icons';
import type { KitVorlan } from '../../util/kit-vorlan.util';
import { ItensDoKitVorlan } from './itens-do-kit-vorlan';

addIcons({ checkmarkCircle });

/** A kit that is an order of its own, in a list. Taps on it belong to the list. */
@Component({
  selector: 'kit-vorlan',
  template: `
    <strong class="duas-linhas">
      @if (kit().estaInseridoPedido) {
        <ion-icon name="checkmark-circle" role="img" aria-label="No pedido" />
      }
      {{ kit().descricao }}
    </strong>
    <span class="secundario-texto">
      {{ kit().cod_cond }}
      @if (empresa()) {
        · {{ empresa() }}
      }
    </span>
    @if (kit().estaInseridoPedido) {
      <span class="preco"
        >Total Inserido: <b>{{ kit().valorTotalBruto | currency }}</b></span
      >
    } @else if (semEstoque.hasValue() && semEstoque.value()) {
      <b class="sem-estoque">Sem estoque</b>
    }
  `,
  styleUrl: './kit.component.css',
  imports: [CurrencyPipe, IonIcon],
})
export class KitVorlanComponent {
  private readonly itensDoKit = inject(ItensDoKitVorlan);

  readonly kit = input.required<KitVorlan>();
  /** Who sells it. */
  readonly empresa = input<string>();

  /** Only the rows in view are asked. */
  protected readonly semEstoque = resource({
    // A kit in the order leaves the resource idle, as its row shows the total and has no use for
    // the answer.
    params: () => (this.kit().estaInseridoPedido ? undefined : this.kit()),
    // This loads the whole kit, with prices and taxes, to answer yes or no, so it costs several
    // queries a row.
    loader: ({ params: kit }) => this.itensDoKit.semEstoque(kit),
  });
}
