/*
 * Draws a toggle button for each entry of a list that parent and component share through a two-way
 * model. A tap first announces the entry's `val`, then puts a new list with that entry flipped
 * into the model.
 */
import { Component, model, output } from '@angular/core';

/** A field that a search looks at. */
export interface Ficha {
  /**
   * Both the label and the tracking key, so the entries of one list need different values.
   */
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
      flex-wrap: wrap;
      gap: 8px;
      padding: 4px var(--beira) 10px;
    }

    :host(:empty) {
      display: none;
    }

    button {
      position: relative;
      min-height: 36px;
      padding: 0 14px;
      border-radius: 99px;
      background: #a9a9a96e;
      font-size: 0.875rem;
      font-weight: 600;
    }

    /* A finger hits more than it sees. */
    button::after {
      position: absolute;
      inset: -4px;
      content: '';
    }

    button[aria-checked='true'] {
      /* The mark takes the place of the edges: a wider one might leave the finger for the next line. */
      padding: 0 5px;
      background: #ffc107;
      color: #020202;
    }

    button[aria-checked='true']::before {
      margin-inline-end: 2px;
      content: var(--certo) / '';
    }
  `,
})
export class FichasComponent<F extends Ficha> {
  readonly fichas = model.required<readonly F[]>();
  /** For a list whose choices hang together. */
  readonly tocada = output<string>();

  protected touchFicha(tocada: F): void {
    // Emitted before the update, so a listener that runs now still finds the old `isChecked` in
    // the model.
    this.tocada.emit(tocada.val);
    // Entries are compared by identity and the tapped one is copied, not changed, so the signal
    // sees a new list.
    this.fichas.update((fichas) =>
      fichas.map((ficha) => (ficha === tocada ? { ...ficha, isChecked: !ficha.isChecked } : ficha)),
    );
  }
}
