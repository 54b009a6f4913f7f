/*
 * Shows the stored registrations above a single tile that opens the account's registration form.
 * Ionic calls ionViewWillEnter each time the page comes into view, and the count raised there
 * reaches the list through its entradas input.
 */
import { Component, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import { LadrilhosComponent } from '../../../public/lista/ladrilhos/ladrilhos.component';
import { CadastrosGuardadosComponent } from './guardados/cadastros-guardados.component';

const LADRILHO = { texto: 'Cadastro / Atualização Cliente', imagem: 'newPerson' };

/** Leads to the registration form of the account, and to what was not sent from it. */
@Component({
  selector: 'app-cadastro-atualiazacao',
  template: `
    <app-cabecalho titulo="Cadastros" />
    <ion-content>
      <div class="coluna">
        <app-cadastros-guardados [entradas]="entradas()" />
        <app-ladrilhos [ladrilhos]="ladrilhos" />
      </div>
    </ion-content>
  `,
  imports: [CabecalhoComponent, CadastrosGuardadosComponent, IonContent, LadrilhosComponent],
})
export class CadastroAtualiazacaoPage implements ViewWillEnter {
  /**
   * inject works here because field initialisers run in the injection context; the route is read
   * once, when the page is created.
   */
  protected readonly ladrilhos = [{ ...LADRILHO, rota: inject(IntegracaoDaConta).atual.cadastroDeCliente }];
  protected readonly entradas = signal(0);

  ionViewWillEnter(): void {
    // Ionic may keep the page alive, so it is not created anew on return; a new number is what
    // makes the input change.
    this.entradas.update((vezes) => vezes + 1);
  }
}
