import { Component, input } from '@angular/core';
import { BarraComponent } from './barra.component';
import type { Indicador } from '../../regras/indicador';

/** Bars in their order, two side by side. */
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
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: 12px;
    }
  `,
  imports: [BarraComponent],
})
export class IndicadoresComponent {
  readonly indicadores = input.required<readonly Indicador[]>();
}
