/*
 * Draws a single chip as a button with a text and a cross, and reports a tap through an output. It
 * keeps no state of its own: the parent hands in the text and must empty it when `limpa` fires, or
 * the chip stays on screen.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { closeOutline } from 'ionicons/icons';

// The template asks for the icon by its name, which ionicons resolves from this registration.
addIcons({ closeOutline });

/** A filter that is in force; a tap takes it back. Without a text there is none. */
@Component({
  selector: 'app-ficha',
  template: `
    @if (texto()) {
      <button type="button" [attr.aria-label]="'Limpar ' + texto()" (click)="limpa.emit()">
        <span class="duas-linhas">{{ texto() }}</span>
        <ion-icon name="close-outline" aria-hidden="true" />
      </button>
    }
  `,
  styles: `
    :host {
      display: contents;
    }

    button {
      display: inline-flex;
      align-items: center;
      gap: 6px;
      min-width: 0;
      min-height: 44px;
      padding: 0 10px 0 14px;
      border-radius: 99px;
      background: #dde6f2;
      color: var(--azulprofundo);
      font-size: 0.875rem;
      font-weight: 600;
      font-variant-numeric: tabular-nums;
    }

    ion-icon {
      flex: none;
      font-size: 20px;
    }
  `,
  imports: [IonIcon],
})
export class FichaComponent {
  /**
   * An empty string counts as no text too.
   */
  readonly texto = input<string>();
  readonly limpa = output();
}
