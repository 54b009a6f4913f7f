import { Component, effect, ElementRef, inject, input } from '@angular/core';

export interface AcaoDaLinha<L> {
  texto: string;
  faz: (linha: L) => unknown;
}

/** A row of a list with its actions: a swipe uncovers them, a wide screen shows them all the time. */
@Component({
  selector: 'app-linha',
  host: { '(scroll)': 'puxada = true', '[class.puxavel]': 'acoes().length' },
  template: `
    <div class="frente"><ng-content /></div>
    @for (acao of acoes(); track acao.texto) {
      <button type="button" (click)="acao.faz(linha())">{{ acao.texto }}</button>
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

    .frente {
      position: relative;
      display: flex;
      flex: 0 0 100%;
      align-items: center;
      box-sizing: border-box;
      min-width: 0;
      padding-inline: var(--margem);
      scroll-snap-align: start;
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
      flex: 0 0 92px;
      background: var(--azulprofundo);
      color: #ffffff;
      font-size: 0.8125rem;
      scroll-snap-align: end;
    }

    @media (min-width: 768px) {
      /* Where the rows have different actions, the list sets a width, so that the figures stay in line. */
      .frente {
        flex: var(--frente, 1 1 0);
      }

      :host(.puxavel) .frente::after {
        display: none;
      }

      button {
        flex: none;
        padding-inline: 14px;
        background: none;
        color: var(--azulprofundo);
      }
    }
  `,
})
export class LinhaComponent<L> {
  readonly linha = input.required<L>();
  readonly acoes = input.required<readonly AcaoDaLinha<L>[]>();
  protected puxada = false;

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    // The list shows other rows in the same place, and those begin closed.
    effect(() => {
      this.linha();
      if (this.puxada) nativeElement.scrollLeft = 0;
      this.puxada = false;
    });
  }
}
