/*
 * Shows the heading it is given above one fixed line, an icon and the words that no information is
 * available.
 */
import { Component, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { informationCircleOutline } from 'ionicons/icons';

/** In the place of a card whose table has no rows yet. */
@Component({
  selector: 'app-sem-informacao',
  template: `
    <section class="cartao">
      <h2>{{ titulo() }}</h2>
      <p><ion-icon aria-hidden="true" [icon]="icone" /> Nenhuma informação disponível!</p>
    </section>
  `,
  styles: `
    p {
      display: flex;
      align-items: center;
      gap: 8px;
      color: var(--texto-secundario);
    }

    ion-icon {
      font-size: 20px;
    }
  `,
  imports: [IonIcon],
})
export class SemInformacaoComponent {
  readonly titulo = input.required<string>();
  /**
   * The template reaches only members of the class, so the imported icon is held here.
   */
  protected readonly icone = informationCircleOutline;
}
