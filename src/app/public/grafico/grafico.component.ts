/*
 * Draws a Chart.js configuration on a canvas and draws it anew whenever the input gets another
 * object. The library is imported on demand, so drawing is asynchronous and has to check
 * afterwards whether it is still wanted.
 */
import { afterRenderEffect, Component, DestroyRef, type ElementRef, inject, input, viewChild } from '@angular/core';
import type { Chart, ChartConfiguration } from 'chart.js';

/** A chart, whose figures the text for screen readers names too. Its library loads with the first one. */
@Component({
  selector: 'app-grafico',
  template: '<canvas #tela role="img" [attr.aria-label]="rotulo()"></canvas>',
  styles: `
    :host {
      position: relative;
      display: block;
      height: 260px;
    }
  `,
})
export class GraficoComponent {
  readonly grafico = input.required<ChartConfiguration>();
  readonly rotulo = input.required<string>();

  private readonly tela = viewChild.required<ElementRef<HTMLCanvasElement>>('tela');
  private desenhado?: Chart;

  constructor() {
    // `desenha` gets the configuration as an argument, so the signal is read here, where the
    // effect tracks it. Reads after an await are not tracked.
    afterRenderEffect(() => void this.desenha(this.grafico()));
    inject(DestroyRef).onDestroy(() => this.desenhado?.destroy());
  }

  private async desenha(grafico: ChartConfiguration): Promise<void> {
    const { Chart } = await import('chart.js/auto');
    const tela = this.tela().nativeElement;
    // While the library loaded, a newer configuration may have come or the component may have
    // gone; in both cases this drawing is dropped.
    if (grafico !== this.grafico() || !tela.isConnected) return;
    // Chart.js refuses a canvas that another chart still uses, so the old one goes first.
    this.desenhado?.destroy();
    Chart.defaults.font.family = getComputedStyle(tela).fontFamily;
    const animation = matchMedia('(prefers-reduced-motion: reduce)').matches ? false : undefined;
    // The configuration's own options come last and win over these defaults. Without a wish for
    // reduced motion no `animation` key is set, and the library's default holds.
    this.desenhado = new Chart(tela, {
      ...grafico,
      options: { maintainAspectRatio: false, ...(animation === false && { animation }), ...grafico.options },
    });
  }
}
