/*
 * Shows how much budget the item generates or consumes, following the negotiation as it changes.
 * The sign picks the wording and the colour: -12.5 is shown in the danger colour as consuming
 * 12.5, and 12.5 as generating it.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, computed, input } from '@angular/core';
import type { Negociacao } from '../../precos/passos-da-negociacao';
import { contaTemSaldoDeVerba } from '../../regras/verba';

/** What an item does to the seller's budget, where the account keeps count of it. */
@Component({
  selector: 'app-verba-do-item',
  template: `
    @if (verba(); as valor) {
      <small [class.consumida]="valor < 0">
        {{ valor < 0 ? 'Consome' : 'Gera' }} {{ (valor < 0 ? -valor : valor) | currency }} de verba
      </small>
    }
  `,
  styles: `
    small {
      display: block;
      font-weight: 400;
    }

    .consumida {
      color: var(--ion-color-danger);
    }
  `,
  imports: [CurrencyPipe],
})
export class VerbaDoItemComponent {
  readonly negociacao = input.required<Negociacao>();

  protected readonly verba = computed(() => {
    const { contexto, item } = this.negociacao();
    return contaTemSaldoDeVerba(contexto.integracao, contexto.flags) ? item.verbaInserida : 0;
  });
}
