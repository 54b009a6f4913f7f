import { Component, computed, input } from '@angular/core';
import { textoDe } from '../../../public/arquivos/documento';
import type { Meta } from '../../repositories/metas';

export const LEGENDAS = ['Objetivo', 'Venda', 'Falta'];

/** What was agreed, sold and is missing, with a bar that fills up. */
@Component({
  selector: 'app-meta',
  template: `
    @for (valor of valores(); track $index) {
      <span
        ><small>{{ legendas()[$index] ?? '' }}</small
        >{{ valor }}</span
      >
    }
    <i [style.--feito.%]="feito()"></i>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(3, minmax(0, 1fr));
      gap: 4px 8px;
      font-size: 0.875rem;
      font-variant-numeric: tabular-nums;
    }

    span {
      display: flex;
      flex-direction: column;
    }

    small {
      color: var(--texto-secundario);
    }

    i {
      grid-column: 1 / -1;
      height: 6px;
      border-radius: 3px;
      background: linear-gradient(var(--menta) 0 0) 0 / var(--feito) no-repeat var(--linha);
    }
  `,
})
export class MetaComponent {
  readonly meta = input.required<Meta>();
  readonly legendas = input<readonly string[]>(LEGENDAS);

  protected readonly valores = computed(() => {
    const { emQuantidade, objetivo, venda, falta } = this.meta();
    return [objetivo, venda, Math.max(falta, 0)].map((valor) => textoDe(valor, emQuantidade ? 'numero' : 'reais'));
  });
  protected readonly feito = computed(() => {
    const { objetivo, venda } = this.meta();
    return Math.min(objetivo > 0 ? (venda * 100) / objetivo : 100, 100);
  });
}
