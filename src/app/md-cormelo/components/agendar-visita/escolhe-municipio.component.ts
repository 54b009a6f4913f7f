/*
 * Shows a searchable list of cities and closes its window with the one tapped. The opener supplies
 * the cities, so narrowing them to a state happens before they arrive. Typing changes the search
 * text, from which the visible rows are worked out again.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { ListaComponent } from '../../../public/lista/lista.component';
import { contemTexto } from '../../../public/util/contem-texto';
import type { MunicipioVisitaModel } from '../../model/visitas.model';

/** One of the cities: Brazil has 5,570. */
@Component({
  selector: 'app-escolhe-municipio',
  template: `
    <app-cabecalho titulo="Cidade" />
    <ion-content [scrollY]="false">
      <div class="pagina">
        <div class="busca">
          <ion-searchbar placeholder="Buscar cidade" (ionInput)="textSearch.set($event.detail.value ?? '')" />
        </div>
        <app-lista vazia="Nenhuma cidade encontrada." [visiveis]="visiveis()" [altura]="56">
          <ng-template let-cidade>
            <button type="button" (click)="janela.fecha(cidade)">{{ cidade.municipio }} ({{ cidade.uf }})</button>
          </ng-template>
        </app-lista>
      </div>
    </ion-content>
  `,
  styles: `
    app-lista button {
      width: 100%;
      height: 100%;
      padding-inline: var(--margem);
      text-align: start;
    }
  `,
  imports: [CabecalhoComponent, IonContent, IonSearchbar, ListaComponent],
})
export class EscolheMunicipioComponent {
  /**
   * Closes with the whole city object, because the opener needs its state as well as its name.
   */
  readonly janela = inject<Janela<MunicipioVisitaModel>>(Janela);

  readonly municipios = input.required<readonly MunicipioVisitaModel[]>();

  protected readonly textSearch = signal('');
  /**
   * Recomputed when the text or the input list changes. Filtering keeps the order received, so the
   * sorting is up to the opener. Only the name is searched, not the state shown beside it.
   */
  protected readonly visiveis = computed(() =>
    this.municipios().filter(({ municipio }) => contemTexto(this.textSearch(), municipio)),
  );
}
