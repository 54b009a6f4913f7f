import { Component, input } from '@angular/core';
import { IonSkeletonText } from '@ionic/angular/ion-skeleton-text';

/** Stands for the first card of a screen until that is read. */
@Component({
  selector: 'app-esqueleto',
  host: { class: 'coluna', role: 'status', '[attr.aria-label]': 'rotulo()' },
  template: `
    <div class="cartao">
      @for (largura of [60, 100, 100, 40]; track $index) {
        <ion-skeleton-text animated style="height: 28px" [style.width.%]="largura" />
      }
    </div>
  `,
  imports: [IonSkeletonText],
})
export class EsqueletoComponent {
  readonly rotulo = input.required<string>();
}
