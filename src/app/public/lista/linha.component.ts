import { afterRenderEffect, Component, computed, DestroyRef, ElementRef, inject, input } from '@angular/core';

export interface AcaoDaLinha<L> {
  texto: string;
  /** A shorter one, for a button that stands in the row itself. */
  atalho?: string;
  faz: (linha: L) => unknown;
  /** Lies to the left of the row; the others lie to its right. */
  antes?: true;
  /** Takes something away for good. */
  perigo?: true;
}

/** In pixels, as the style sheet has it. */
const LARGURA = 62;

/**
 * A row of a list with its actions. A swipe uncovers them; a wide screen shows them all the time, unless the row names
 * them in an `app-opcoes`.
 */
@Component({
  selector: 'app-linha',
  host: { '(scroll)': 'puxada = true', '[class.puxavel]': 'acoes().length' },
  template: `
    @for (acao of antes(); track acao.texto) {
      <button type="button" [class.perigo]="acao.perigo" (click)="acao.faz(linha())">{{ acao.texto }}</button>
    }
    <i></i>
    <div class="frente"><ng-content /></div>
    @for (acao of depois(); track acao.texto) {
      <button type="button" [class.perigo]="acao.perigo" (click)="acao.faz(linha())">{{ acao.texto }}</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      height: 100%;
      overflow-x: auto;
      /* Past its end, a browser would leaf through the pages visited. */
      overscroll-behavior-x: contain;
      scroll-snap-type: x mandatory;
      scrollbar-width: none;
    }

    /* Where the row comes to rest. */
    i {
      flex: none;
      scroll-snap-align: start;
    }

    /* The actions on the right come over it, so that its beginning stays in sight. */
    .frente {
      position: sticky;
      inset-inline-start: 0;
      display: flex;
      flex: 0 0 100%;
      align-items: center;
      box-sizing: border-box;
      min-width: 0;
      padding-inline: var(--margem);
    }

    /* Says that there is something to pull. */
    :host(.puxavel) .frente::after {
      content: '';
      position: absolute;
      inset-inline-end: 5px;
      width: 4px;
      height: 28px;
      border-radius: 2px;
      background: #c3cbd8;
    }

    button {
      position: relative;
      z-index: 1;
      flex: 0 0 62px;
      padding: 0 2px;
      background: var(--azulprofundo);
      color: #ffffff;
      font-size: calc(0.75rem * var(--letra-da-barra));
    }

    button:first-child {
      scroll-snap-align: start;
    }

    button:last-child {
      scroll-snap-align: end;
    }

    .perigo {
      background: var(--ion-color-danger);
    }

    @media (min-width: 768px) {
      .frente {
        flex: 1 1 0;
      }

      :host(.puxavel) .frente::after,
      .frente:has(app-opcoes) ~ button,
      button:has(~ .frente app-opcoes) {
        display: none;
      }

      button {
        flex: none;
        padding-inline: 14px;
        background: none;
        font-size: 0.8125rem;
        color: var(--azulprofundo);
      }

      .perigo {
        background: none;
        color: var(--ion-color-danger);
      }
    }
  `,
})
export class LinhaComponent<L> {
  readonly linha = input.required<L>();
  readonly acoes = input.required<readonly AcaoDaLinha<L>[]>();
  protected readonly antes = computed(() => this.acoes().filter(({ antes }) => antes));
  protected readonly depois = computed(() => this.acoes().filter(({ antes }) => !antes));
  protected puxada = false;
  private fechadaCom = 0;

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    const fecha = () => {
      nativeElement.scrollLeft = this.antes().length * LARGURA;
      this.puxada = false;
    };
    // The list shows other rows in the same place, and those begin closed.
    afterRenderEffect(() => {
      this.linha();
      const antes = this.antes().length;
      if (this.puxada || antes !== this.fechadaCom) fecha();
      this.fechadaCom = antes;
    });
    // While its screen is hidden, a row has no place to scroll to.
    const tamanho = new ResizeObserver(fecha);
    tamanho.observe(nativeElement);
    inject(DestroyRef).onDestroy(() => tamanho.disconnect());
  }
}
