/*
 * Shows one goal as three figures and a bar. The goal is the source of the computed values: the
 * texts, the legends above them and the percentage that the bar takes as a style variable. The
 * template pairs figures and legends by index, so both lists must keep the same order. The height
 * of a row is reckoned apart from the styles and has to follow them.
 */
import { Component, computed, input } from '@angular/core';
import { textoDe } from '../../../public/arquivos/documento';
import { letrasGrandes } from '../../../public/lista/escala-da-letra';
import type { Meta } from '../../repositories/metas';

export const LEGENDAS = ['Objetivo', 'Venda', 'Falta'];
const SEM_ST = ['Objetivo', 'Venda sem ST', 'Falta'];

/** Of a row with a name and its goals, in pixels. Large letters put the figures below each other. */
export function alturaDasMetas(quantas: number): number {
  // Two goals take 44 + 62 * 2 = 168 pixels, and 44 + 80 * 2 = 204 in large letters.
  return 44 + (letrasGrandes() ? 80 : 62) * quantas;
}

/** What was agreed, sold and is missing, with a bar that fills up. */
@Component({
  selector: 'app-meta',
  template: `
    @for (valor of valores(); track $index) {
      <span
        ><small>{{ legendasDaMeta()[$index] ?? '' }}</small
        >{{ valor }}</span
      >
    }
    <i [style.--feito.%]="feito()"></i>
  `,
  styles: `
    :host {
      container-type: inline-size;
      display: flex;
      flex-wrap: wrap;
      gap: 4px 8px;
      font-variant-numeric: tabular-nums;
    }

    span {
      display: flex;
      flex-direction: column;
      flex: 1 0 auto;
      min-width: calc((100% - 16px) / 3);
      font-size: min(0.875rem, 4.6cqi / var(--letra));
      white-space: nowrap;
    }

    small {
      color: var(--texto-secundario);
    }

    @media (max-width: 480px) {
      :host-context(.letras-grandes) {
        row-gap: 0;
      }

      :host-context(.letras-grandes) span {
        flex: 0 0 100%;
        flex-direction: row;
        justify-content: space-between;
        font-size: 0.875rem;
      }
    }

    i {
      flex: 0 0 100%;
      height: 6px;
      border-radius: 3px;
      background: linear-gradient(var(--menta) 0 0) 0 / var(--feito) no-repeat var(--linha);
    }
  `,
})
export class MetaComponent {
  readonly meta = input.required<Meta>();
  readonly legendas = input<readonly string[]>(LEGENDAS);
  /** The goals of products count their net prices. */
  readonly semSt = input(false);

  /**
   * Goals in units contain no price, so `semSt` does not change their legends.
   */
  protected readonly legendasDaMeta = computed(() =>
    this.semSt() && !this.meta().emQuantidade ? SEM_ST : this.legendas(),
  );
  protected readonly valores = computed(() => {
    const { emQuantidade, objetivo, venda, falta } = this.meta();
    // Once more is sold than agreed, `falta` can be negative; it then shows as zero.
    return [objetivo, venda, Math.max(falta, 0)].map((valor) => textoDe(valor, emQuantidade ? 'numero' : 'reais'));
  });
  protected readonly feito = computed(() => {
    const { objetivo, venda } = this.meta();
    // 50 sold of 200 fill 25 %, and 300 of 200 stop at 100. A goal of zero counts as reached,
    // which also avoids a division by zero.
    return Math.min(objetivo > 0 ? (venda * 100) / objetivo : 100, 100);
  });
}
