/*
 * Lays out pairs of label and value as table rows under a title, with an optional total at the
 * foot. Rows and total go through the same formatting method, so money looks alike in both.
 */
import { Component, input } from '@angular/core';
import { reais } from '../../../public/util/reais';

/** A number is money. */
export type ValorDoCartao = readonly [rotulo: string, valor: string | number];

/** A card with names and their values. Without any it takes no room. */
@Component({
  selector: 'app-cartao-valores',
  template: `
    @if (linhas().length) {
      <section class="cartao">
        <h2>{{ titulo() }}</h2>
        <table>
          <tbody>
            @for (linha of linhas(); track $index) {
              <tr>
                <th scope="row">{{ linha[0] }}</th>
                <td>{{ texto(linha[1]) }}</td>
              </tr>
            }
          </tbody>
          @if (total() !== undefined) {
            <tfoot>
              <tr>
                <th scope="row"><strong>Total</strong></th>
                <td>{{ texto(total()!) }}</td>
              </tr>
            </tfoot>
          }
        </table>
      </section>
    }
  `,
  styles: `
    table {
      width: 100%;
      border-collapse: collapse;
    }

    th,
    td {
      padding: 8px 4px;
      font-weight: 400;
      text-align: start;
    }

    th {
      font-size: 0.875rem;
      hyphens: auto;
      overflow-wrap: anywhere;
    }

    td {
      font-variant-numeric: tabular-nums;
      text-align: end;
      white-space: nowrap;
    }

    tbody tr:nth-child(odd) {
      background: lavender;
    }

    tfoot td {
      font-weight: 700;
    }
  `,
})
export class CartaoValoresComponent {
  readonly titulo = input.required<string>();
  readonly linhas = input.required<readonly ValorDoCartao[]>();
  /**
   * Given by the parent, not summed from the rows. A total of 0 still gets its foot, since the
   * template compares with undefined; an empty list hides it with the card.
   */
  readonly total = input<number>();

  /**
   * The type decides: the number 12 is formatted as money, the string '12' stays as it is, as a
   * count needs.
   */
  protected texto(valor: string | number): string {
    return typeof valor === 'number' ? reais(valor) : valor;
  }
}
