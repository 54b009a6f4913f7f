import { afterNextRender, Component, ElementRef, inject, model, output } from '@angular/core';

/** A field that a search looks at. */
export interface Ficha {
  val: string;
  isChecked: boolean;
}

/** Under a search field: where the text is looked for. */
@Component({
  selector: 'app-fichas',
  template: `
    @for (ficha of fichas(); track ficha.val) {
      <button type="button" role="checkbox" [attr.aria-checked]="ficha.isChecked" (click)="touchFicha(ficha)">
        {{ ficha.val }}
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: 8px;
      overflow-x: auto;
      padding: 4px var(--beira) 10px;
      scrollbar-width: none;
    }

    button {
      flex: none;
      min-height: 44px;
      padding: 0 14px;
      border-radius: 99px;
      background: #a9a9a96e;
      font-size: 0.875rem;
      font-weight: 600;
    }

    button[aria-checked='true'] {
      background: #ffc107;
      color: #020202;
    }

    button[aria-checked='true']::before {
      content: '✓ ' / '';
    }
  `,
})
export class FichasComponent<F extends Ficha> {
  private readonly elemento = inject<ElementRef<HTMLElement>>(ElementRef);

  readonly fichas = model.required<readonly F[]>();
  /** For a list whose choices hang together. */
  readonly tocada = output<string>();

  constructor() {
    // The row is longer than a phone is wide, and what narrows a search must be seen.
    afterNextRender(() =>
      this.elemento.nativeElement
        .querySelector('[aria-checked=true]')
        ?.scrollIntoView({ block: 'nearest', inline: 'center' }),
    );
  }

  protected touchFicha(tocada: F): void {
    this.tocada.emit(tocada.val);
    this.fichas.update((fichas) =>
      fichas.map((ficha) => (ficha === tocada ? { ...ficha, isChecked: !ficha.isChecked } : ficha)),
    );
  }
}
