/*
 * Draws one kit as a list row. What the kit itself holds shows at once, while the price and the
 * notice of missing stock follow when `ItensDoKit.resumo` answers. Missing stock takes the place
 * of the price.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, inject, input, resource } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { checkmarkCircle } from 'ionicons/icons';
import type { Kit } from '../../util/kit-kaldor.util';
import { ItensDoKit } from './itens-do-kit';

// The template refers to the icon by name, so it has to be registered before a row is drawn.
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
      @if (kit().soSai) {
        Não é mais vendido assim
      } @else {
        Qtd. inserida: <b>{{ kit().quantidadeInseridaKit ?? 0 | number }}</b>
      }
      @if (empresa()) {
        · {{ empresa() }}
      }
    </span>
    @let dele = resumo.hasValue() ? resumo.value() : undefined;
    @if (dele?.semEstoque) {
      <b class="sem-estoque">Sem estoque</b>
    } @else if (dele?.valor) {
      <span class="preco"
        >Valor: <b>{{ dele?.valor | currency }}</b></span
      >
    }
  `,
  styleUrl: './kit.component.css',
  imports: [CurrencyPipe, DecimalPipe, IonIcon],
})
export class KitKaldorComponent {
  private readonly itensDoKit = inject(ItensDoKit);

  readonly kit = input.required<Kit>();
  /** Who sells it. */
  readonly empresa = input<string>();

  /** Only the rows in view are worked out. */
  protected readonly resumo = resource({
    // Undefined parameters keep the resource idle: a kit that can only be taken out is not
    // negotiated and shows neither price nor notice.
    params: () => (this.kit().soSai ? undefined : this.kit()),
    // If this fails, `hasValue()` is false in the template, which then shows neither and does not
    // read a value that would throw.
    loader: ({ params: kit }) => this.itensDoKit.resumo(kit),
  });
}
