import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { IntegracaoDaConta } from '../../integracoes/integracao-da-conta';
import { LadrilhosComponent } from '../../../public/lista/ladrilhos/ladrilhos.component';

const LADRILHO = { texto: 'Cadastro / Atualização Cliente', imagem: 'newPerson' };

/** Leads to the registration form of the account. */
@Component({
  selector: 'app-cadastro-atualiazacao',
  template: `
    <app-cabecalho titulo="Cadastros" />
    <ion-content>
      <div class="coluna"><app-ladrilhos [ladrilhos]="ladrilhos" /></div>
    </ion-content>
  `,
  imports: [CabecalhoComponent, IonContent, LadrilhosComponent],
})
export class CadastroAtualiazacaoPage {
  protected readonly ladrilhos = [{ ...LADRILHO, rota: inject(IntegracaoDaConta).atual.cadastroDeCliente }];
}
