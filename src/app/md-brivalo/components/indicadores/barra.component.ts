import { Component, input } from '@angular/core';
import type { Indicador } from '../../regras/indicador';

/** A title above a bar with its value on it; the bar of a goal that is reached looks different. */
@Component({
  selector: 'app-barra',
  template: `
    <small>{{ indicador().titulo }}</small>
    <span [class.completa]="indicador().perc > 99" [style.--feito.%]="indicador().perc">{{ indicador().valor }}</span>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 4px;
      min-width: 0;
    }

    span {
      flex: 1;
      align-content: center;
      min-height: 32px;
      padding: 5px 8px;
      border-radius: 6px;
      background: linear-gradient(rgb(2 240 157 / 45%) 0 0) 0 / min(var(--feito), 100%) no-repeat var(--linha);
      color: var(--azulprofundo);
      font-size: 0.9375rem;
      font-weight: 600;
      overflow-wrap: normal;
      font-variant-numeric: tabular-nums;
    }

    .completa {
      background: var(--menta);
    }
  `,
})
export class BarraComponent {
  readonly indicador = input.required<Indicador>();
}
