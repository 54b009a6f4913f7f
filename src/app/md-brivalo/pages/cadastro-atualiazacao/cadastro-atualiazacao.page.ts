/*
 * Shows a menu page with a single tile that opens the client registration. The integration of the
 * account decides which of two routes the tile leads to; the rest of the tile is the same for
 * both.
 */
import { Component, inject } from '@angular/core';
import { IonButtons, IonContent, IonHeader, IonMenuButton, IonTitle, IonToolbar } from '@ionic/angular';
import { CargaInicialUtil } from '../../../public/util/carga-inicial.util';
import { LadrilhosComponent } from '../../components/ladrilhos/ladrilhos.component';

const LADRILHO = { texto: 'Cadastro / Atualização Cliente', imagem: 'newPerson' };

/** Leads to the registration form of the account. */
@Component({
  selector: 'app-cadastro-atualiazacao',
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><ion-menu-button /></ion-buttons>
        <ion-title>Cadastros</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <div class="coluna"><app-ladrilhos [ladrilhos]="ladrilhos" /></div>
    </ion-content>
  `,
  imports: [IonButtons, IonContent, IonHeader, IonMenuButton, IonTitle, IonToolbar, LadrilhosComponent],
})
export class CadastroAtualiazacaoPage {
  /**
   * Read once when the page is created, and declared before ladrilhos because field initializers
   * run in order and the route depends on it.
   */
  private readonly integracao = inject(CargaInicialUtil).dadosGerais.emTipoIntegracao;

  /**
   * QUEMBO_PROTHEUS has a form of its own; any other value, even a missing one, leads to
   * /cadastro-cliente.
   */
  protected readonly ladrilhos = [
    {
      ...LADRILHO,
      rota: this.integracao === 'QUEMBO_PROTHEUS' ? '/cadastro-cliente-quembo-protheus' : '/cadastro-cliente',
    },
  ];
}
