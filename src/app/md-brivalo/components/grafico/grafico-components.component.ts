/*
 * Shows a chart under its title and lets the user switch between kinds where that makes sense. The
 * kind the parent gives seeds a writable signal, and the choice in the selector writes to that
 * same signal. Kind, values, labels and colours meet in one computed configuration, which goes to
 * the chart component together with the same data in words. Horizontal bars also get numbered
 * chips above them, since their axis shows only numbers.
 */
import { Component, computed, input, linkedSignal } from '@angular/core';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { GraficoComponent } from '../../../public/grafico/grafico.component';
import { configuraGrafico, CORES, type TipoDeGrafico } from './configura-grafico';

/**
 * Also decides whether the selector appears at all: a kind that is missing here cannot be changed.
 */
const TIPOS: readonly { valor: TipoDeGrafico; texto: string }[] = [
  { valor: 'tipoTorta', texto: 'Tipo Torta' },
  { valor: 'tipoBarras', texto: 'Tipo Barras' },
  { valor: 'tipoRosca', texto: 'Tipo Rosca' },
  { valor: 'tipoLinha', texto: 'Tipo Linhas' },
];

/** A chart under its title, in a kind that the user can change. */
@Component({
  selector: 'app-grafico-components',
  template: `
    @if (podeMudar()) {
      <app-escolha rotulo="Tipo de gráfico" [opcoes]="tipos" [valor]="tipo()" (escolhe)="tipo.set($event)" />
    }
    <div class="cartao">
      <h2>{{ nomeGrafico() }}</h2>
      @if (tipo() === 'tipoHorizontalBar') {
        <p>
          @for (label of labelGrafico(); track $index) {
            <span [style.border-color]="cores()[$index]">{{ $index + 1 }}-{{ label }}</span>
          }
        </p>
      }
      <app-grafico [grafico]="grafico()" [rotulo]="rotulo()" />
    </div>
  `,
  styles: `
    app-escolha {
      margin-bottom: var(--margem);
    }

    p {
      display: flex;
      flex-wrap: wrap;
      gap: 8px;
    }

    span {
      padding: 2px 10px;
      border: 2px solid;
      border-radius: 99px;
      font-size: 0.8125rem;
    }
  `,
  imports: [EscolhaComponent, GraficoComponent],
})
export class GraficoComponentsComponent {
  readonly tipoGrafico = input.required<TipoDeGrafico>();
  readonly nomeGrafico = input.required<string>();
  readonly labelGrafico = input.required<readonly string[]>();
  readonly dataGrafico = input.required<readonly (number | string)[]>();
  /**
   * Needs at least one colour where there are values, because `cores` takes the remainder by its
   * length.
   */
  readonly colorGrafico = input<readonly string[]>(CORES);
  readonly labelLegenda = input('');
  /**
   * Used only by 'tipoBar', as the fill of a touched bar, not as a border. Left empty, it is
   * passed on as undefined.
   */
  readonly borderColorGrafico = input('');

  protected readonly tipos = TIPOS;
  /**
   * The user's choice holds until the parent gives another kind, which then replaces it.
   */
  protected readonly tipo = linkedSignal(() => this.tipoGrafico());
  /** From the other kinds there would be no way back. */
  protected readonly podeMudar = computed(() => TIPOS.some(({ valor }) => valor === this.tipoGrafico()));
  /**
   * Starts again from the first colour when there are more values than colours: with six colours
   * the seventh value (i = 6, 6 % 6 = 0) gets the first one. Chips and bars read this same list,
   * so they match.
   */
  protected readonly cores = computed(() => {
    const cores = this.colorGrafico();
    return this.dataGrafico().map((_, i) => cores[i % cores.length]);
  });
  protected readonly grafico = computed(() =>
    configuraGrafico(this.tipo(), {
      labels: this.labelGrafico(),
      valores: this.dataGrafico(),
      cores: this.cores(),
      titulo: this.nomeGrafico(),
      legenda: this.labelLegenda(),
      corTocada: this.borderColorGrafico(),
    }),
  );
  /**
   * Reads like "Vendas. Jan: 10, Fev: 20". Labels and values are paired by position, so both lists
   * must have the same order.
   */
  protected readonly rotulo = computed(() => {
    const valores = this.labelGrafico().map((label, i) => `${label}: ${this.dataGrafico()[i]}`);
    return `${this.nomeGrafico()}. ${valores.join(', ')}`;
  });
}
