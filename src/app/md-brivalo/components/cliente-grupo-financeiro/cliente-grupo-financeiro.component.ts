import { CdkFixedSizeVirtualScroll, CdkVirtualForOf, CdkVirtualScrollViewport } from '@angular/cdk/scrolling';
import { Component, inject, input } from '@angular/core';
import { IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { arrowBackOutline, informationCircleOutline } from 'ionicons/icons';
import { Janela } from '../../../public/lib/zumel/janela.service';
import type { ClienteDoGrupo } from '../../repositories/grupo-cliente-financeiro.repository';
import { ClienteUtil } from '../../util/cliente.util';

addIcons({ arrowBackOutline, informationCircleOutline });

/** Clients of a financial group that have no credit left. */
@Component({
  selector: 'app-cliente-grupo-financeiro',
  templateUrl: './cliente-grupo-financeiro.component.html',
  styleUrl: './cliente-grupo-financeiro.component.css',
  imports: [
    CdkFixedSizeVirtualScroll,
    CdkVirtualForOf,
    CdkVirtualScrollViewport,
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
  ],
})
export class ClienteGrupoFinanceiroComponent {
  protected readonly janela = inject<Janela>(Janela);
  protected readonly clienteUtil = inject(ClienteUtil);

  readonly listaGrupoClienteSemLimite = input<readonly ClienteDoGrupo[]>([]);
}
