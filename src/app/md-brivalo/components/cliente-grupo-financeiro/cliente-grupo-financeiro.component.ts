/*
 * Lists the clients handed in by whoever opens it, each with a button that explains his situation.
 * It loads nothing itself: the rows come through the input, and a tap sends the client's status to
 * `ClienteUtil`. The outer content does not scroll, which leaves that to the list inside it. A
 * client without a trade name still gets a row, with a fixed text in place of the name.
 */
import { Component, inject, input } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { informationCircleOutline } from 'ionicons/icons';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { ListaComponent } from '../../../public/lista/lista.component';
import type { ClienteDoGrupo } from '../../repositories/grupo-cliente-financeiro.repository';
import { ClienteUtil } from '../../util/cliente.util';

// The template asks for the icon by name, and a name is found only once it has been registered.
addIcons({ informationCircleOutline });

/** Clients of a financial group that have no credit left. */
@Component({
  selector: 'app-cliente-grupo-financeiro',
  template: `
    <app-cabecalho titulo="Grupo sem limite" />
    <ion-content [scrollY]="false">
      <app-lista [visiveis]="listaGrupoClienteSemLimite()" [altura]="64" vazia="Nenhum lançamento encontrado">
        <ng-template let-cliente>
          <div class="cliente">
            <span class="duas-linhas"
              >Fantasia: <strong>{{ cliente.fantasia || 'NÃO DECLARADO' }}</strong></span
            >
            <ion-button
              fill="clear"
              [attr.aria-label]="'Situação de ' + cliente.fantasia"
              (click)="clienteUtil.openInfoCliente(cliente.statusAtivo)"
            >
              <ion-icon slot="icon-only" name="information-circle-outline" aria-hidden="true" />
            </ion-button>
          </div>
        </ng-template>
      </app-lista>
    </ion-content>
  `,
  styles: `
    .cliente {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
      height: 100%;
      padding: 0 var(--margem);
    }
  `,
  imports: [CabecalhoComponent, IonButton, IonContent, IonIcon, ListaComponent],
})
export class ClienteGrupoFinanceiroComponent {
  protected readonly clienteUtil = inject(ClienteUtil);

  /**
   * Left out or empty, it shows the text for an empty list.
   */
  readonly listaGrupoClienteSemLimite = input<readonly ClienteDoGrupo[]>([]);
}
