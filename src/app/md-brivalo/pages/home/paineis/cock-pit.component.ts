/*
 * Shows a titled card of indicators, or a placeholder under the same title when the list is empty.
 */
import { Component, input } from '@angular/core';
import { IndicadoresComponent } from '../../../components/indicadores/indicadores.component';
import type { Indicador } from '../../../regras/indicador';
import { SemInformacaoComponent } from './sem-informacao.component';

/** Indicators of the seller. */
@Component({
  selector: 'app-cock-pit',
  template: `
    @if (indicadores().length) {
      <section class="cartao">
        <h2>{{ titulo() }}</h2>
        <app-indicadores [indicadores]="indicadores()" />
      </section>
    } @else {
      <app-sem-informacao [titulo]="titulo()" />
    }
  `,
  imports: [IndicadoresComponent, SemInformacaoComponent],
})
export class CockPitComponent {
  readonly titulo = input.required<string>();
  /**
   * An empty list means that there is nothing to show, not that it is still loading: a parent that
   * is waiting should leave the component out.
   */
  readonly indicadores = input.required<readonly Indicador[]>();
}
