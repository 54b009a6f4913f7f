/*
 * Stacks an icon over a small caption, both given by the parent. The icon is hidden from screen
 * readers, so the caption is what they read.
 */
import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/** In a button: an icon that nobody would guess, over the word for it. */
@Component({
  selector: 'app-icone',
  template: `<ion-icon aria-hidden="true" [name]="icone()" /><small>{{ nome() }}</small>`,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: 1px;
    }

    ion-icon {
      font-size: 22px;
    }

    small {
      font-size: calc(0.6875rem * var(--letra-da-barra));
      font-weight: 600;
      letter-spacing: 0;
      text-transform: none;
    }
  `,
  imports: [IonIcon],
})
export class IconeComponent {
  /**
   * Nothing is registered here: ionicons must already know the name.
   */
  readonly icone = input.required<string>();
  readonly nome = input.required<string>();
}
