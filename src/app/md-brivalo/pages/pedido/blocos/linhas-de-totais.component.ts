/*
 * Draws name and figure pairs as a striped description list. It formats nothing itself: the
 * figures arrive ready to be shown.
 */
import { Component, input } from '@angular/core';
import type { LinhaDeTotal } from '../base/totais-linhas';

/** Names on the left, figures on the right. */
@Component({
  selector: 'linhas-de-totais',
  template: `
    <dl>
      @for (linha of linhas(); track linha.nome) {
        <div [class.total]="linha.nome === 'Total'">
          <dt>{{ linha.nome }}</dt>
          <dd>{{ linha.valor }}</dd>
        </div>
      }
    </dl>
  `,
  styles: `
    dl {
      margin: 0;
    }

    div {
      display: flex;
      align-items: baseline;
      justify-content: space-between;
      gap: 12px;
      padding: 8px 12px;
    }

    div:nth-child(odd) {
      background: var(--fundo);
    }

    dd {
      margin: 0;
      font-variant-numeric: tabular-nums;
      white-space: nowrap;
    }

    .total {
      color: var(--azulprofundo);
      font-size: 1.25rem;
      font-weight: 700;
    }
  `,
})
export class LinhasDeTotaisComponent {
  /**
   * Names should differ within one list, since the rows are tracked by them. The line named
   * exactly 'Total' is set larger and in colour, so renaming it where the lines are made loses
   * that style.
   */
  readonly linhas = input.required<readonly LinhaDeTotal[]>();
}
