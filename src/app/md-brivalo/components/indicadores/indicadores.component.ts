import { Component, input } from '@angular/core';
import { BarraComponent } from './barra.component';
import type { Indicador } from '../../regras/indicador';

/** Bars in their order, two side by side where their figures have room. */
@Component({
  selector: 'app-indicadores',
  template: `
    @for (indicador of indicadores(); track $index) {
      <app-barra [indicador]="indicador" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, max(50% - 6px, 120px * var(--letra))), 1fr));
      gap: 12px;
    }
  `,
  imports: [BarraComponent],
})
export class IndicadoresComponent {
  readonly indicadores = input.required<readonly Indicador[]>();
}
