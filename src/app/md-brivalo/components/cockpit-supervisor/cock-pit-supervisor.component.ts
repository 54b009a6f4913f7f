/*
 * Shows a shortcut to the budgets report to those for whom `veTodos` answers yes, and nothing at
 * all to others.
 */
import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonIcon } from '@ionic/angular/ion-icon';
import { documentTextOutline } from 'ionicons/icons';
import { veTodos } from '../vendedores/ve-todos';

/** What a supervisor has at hand on his home screen. */
@Component({
  selector: 'app-cock-pit-supervisor',
  template: `
    @if (visivel) {
      <a class="cartao" routerLink="/relatorios/orcamentos">
        <ion-icon aria-hidden="true" [icon]="icone" />
        <strong>ORÇAMENTOS</strong>
      </a>
    }
  `,
  styles: `
    a {
      display: flex;
      align-items: center;
      gap: 12px;
      min-height: 48px;
      color: var(--azulprofundo);
      text-decoration: none;
    }

    ion-icon {
      font-size: 24px;
    }
  `,
  imports: [IonIcon, RouterLink],
})
export class CockPitSupervisorComponent {
  /**
   * Asked once, as the component is built; a right that changes later takes effect with the next
   * instance.
   */
  protected readonly visivel = veTodos();
  /**
   * Given to the icon as data instead of by name, so it needs no registering.
   */
  protected readonly icone = documentTextOutline;
}
