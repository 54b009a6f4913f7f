/*
 * Shows a small table with one row per balance, its name beside the two amounts, and nothing at
 * all while the list is empty. The padding, background and border of the host hang on
 * `:host:has(table)`, so an empty list leaves no strip on the screen either. Amounts below zero
 * take the danger colour. With large letters each row becomes a grid of two columns: the name
 * takes a line of its own, and the empty corner cell is hidden so that the two headings stand over
 * the two amounts.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import type { SaldoDeVerba } from './le-saldos-de-verba';

/** What the seller may still give away, company by company. */
@Component({
  selector: 'app-saldos-de-verba',
  template: `
    @if (saldos().length) {
      <table>
        <tr>
          <td></td>
          <th scope="col">Saldo Verba:</th>
          <th scope="col">Verba Disponível:</th>
        </tr>
        @for (verba of saldos(); track $index) {
          <tr>
            <th scope="row">{{ verba.descricao }}</th>
            <td [class.negativo]="verba.saldo < 0">{{ verba.saldo | currency }}</td>
            <td [class.negativo]="verba.verbaDisponivel < 0">{{ verba.verbaDisponivel | currency }}</td>
          </tr>
        }
      </table>
    }
  `,
  styles: `
    :host:has(table) {
      display: block;
      padding: 6px calc(var(--beira) - 4px);
      background: #ffffff;
      border-bottom: 1px solid var(--linha);
    }

    table {
      width: 100%;
      font-variant-numeric: tabular-nums;
    }

    th,
    td {
      padding: 0 4px;
      text-align: end;
    }

    th {
      color: var(--texto-secundario);
      font-size: 0.8125rem;
      font-weight: 400;
    }

    th[scope='row'] {
      padding-block: 2px;
      overflow-wrap: anywhere;
      text-align: start;
    }

    td {
      color: var(--azulprofundo);
      font-weight: 700;
      white-space: nowrap;
    }

    /* A name has no room beside two amounts. */
    :host-context(.letras-grandes) tr {
      display: grid;
      grid-template-columns: 1fr 1fr;
    }

    :host-context(.letras-grandes) tr > td:empty {
      display: none;
    }

    :host-context(.letras-grandes) th[scope='row'] {
      grid-column: 1 / -1;
    }

    .negativo {
      color: var(--ion-color-danger);
    }
  `,
  imports: [CurrencyPipe],
})
export class SaldosDeVerbaComponent {
  /**
   * The template reads its length at once, so the parent has to bind a list, an empty one while
   * there is nothing to show.
   */
  readonly saldos = input.required<readonly SaldoDeVerba[]>();
}
