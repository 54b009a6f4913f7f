import { Component, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { type FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { type Ladrilho, LadrilhosComponent } from '../../../public/lista/ladrilhos/ladrilhos.component';

interface LadrilhoDoRelatorio extends Ladrilho {
  mostra?: (flags: Readonly<FlagsDaConta>) => boolean;
}

const LADRILHOS: readonly LadrilhoDoRelatorio[] = [{ texto: 'Vendas', imagem: 'sell', rota: '/relatorios/vendas' }];

/** Which reports there are. */
@Component({
  selector: 'app-relatorios',
  template: `
    <app-cabecalho titulo="Relatórios" />
    <ion-content>
      <div class="coluna">
        <p>Escolha uma das opções!</p>
        <app-ladrilhos [ladrilhos]="relatoriosDisponiveis()" />
      </div>
    </ion-content>
  `,
  styles: 'p { margin-top: 0; }',
  imports: [CabecalhoComponent, IonContent, LadrilhosComponent],
})
export class RelatoriosPage {
  private readonly flags = inject(ValidaFlagsUtil);

  protected readonly relatoriosDisponiveis = signal(LADRILHOS.filter(({ mostra }) => mostra?.(this.flags) ?? true));
}
