/*
 * Shows a header with the title it is given and, under it, the shared component for missing data;
 * it loads nothing itself and keeps no state beyond that title.
 */
import { Component, input } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { SemDadosComponent } from '../../components/sem-dados/sem-dados.component';

/** In the place of a screen that reads downloaded data. */
@Component({
  selector: 'app-tela-sem-dados',
  template: `
    <app-cabecalho [titulo]="titulo()" />
    <ion-content>
      <div class="coluna"><app-sem-dados /></div>
    </ion-content>
  `,
  imports: [CabecalhoComponent, IonContent, SemDadosComponent],
})
export class SemDadosPage {
  readonly titulo = input('');
}
