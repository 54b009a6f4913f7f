/*
 * Lists the products of the visits with picture, name and codes, and filters them while the user
 * types. The rows come from the offline helper and stay in the Lista; the search only changes the
 * computed view of them. Each entry loads the list, prepares the offline data and loads once more.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { letrasGrandes } from '../../../public/lista/escala-da-letra';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { filtraProdutos } from '../../components/produtos-visita/filtra-produtos';
import { ImagemDaVisitaComponent } from '../../components/produtos-visita/imagem-da-visita.component';
import { CormeloOfflineUtil } from '../../util/cormelo-offline.util';

/** What technicians can leave with a client. */
@Component({
  selector: 'app-produtos-das-visitas',
  template: `
    <app-cabecalho titulo="Produtos das visitas" />
    <ion-content [scrollY]="false">
      <div class="pagina">
        <div class="busca">
          <ion-searchbar placeholder="Nome ou código" (ionInput)="textSearch.set($event.detail.value ?? '')" />
        </div>
        <app-lista
          vazia="Nenhum produto encontrado."
          [lista]="lista"
          [visiveis]="produtos()"
          [altura]="letrasGrandes() ? 92 : 76"
        >
          <ng-template let-produto>
            <div class="produto">
              <app-imagem-da-visita [produto]="produto" />
              <span>
                <b class="tres-linhas">{{ produto.nome }}</b>
                <small>{{ produto.id }} · {{ produto.codigoBarra }}</small>
              </span>
            </div>
          </ng-template>
        </app-lista>
      </div>
    </ion-content>
  `,
  styles: `
    .produto {
      display: flex;
      align-items: center;
      gap: 12px;
      height: 100%;
      padding-inline: var(--margem);
      font-size: 0.9375rem;
      line-height: 1.3;
    }

    small {
      color: var(--texto-secundario);
    }
  `,
  imports: [CabecalhoComponent, ImagemDaVisitaComponent, IonContent, IonSearchbar, ListaComponent],
})
export class ProdutosPage implements ViewWillEnter {
  private readonly offlineUtil = inject(CormeloOfflineUtil);

  /**
   * Held as a field because a template can reach only members of its class. The template calls it
   * to give each row a height of 92 with large letters and 76 otherwise.
   */
  protected readonly letrasGrandes = letrasGrandes;
  protected readonly textSearch = signal('');
  protected readonly lista = new Lista(() => this.offlineUtil.produtos());
  /**
   * Computed from the rows and the typed text, so it follows a new load as well as each keystroke,
   * without asking the helper again.
   */
  protected readonly produtos = computed(() => filtraProdutos(this.lista.linhas(), this.textSearch()));

  async ionViewWillEnter(): Promise<void> {
    // Shows the products before the preparation, which may take a while, has finished.
    await this.lista.carrega();
    await this.offlineUtil.preparaOffline();
    // Reads the products again, so that whatever the preparation changed appears during this visit
    // to the page and not only at the next. The typed search stays in force, since it is kept
    // apart from the rows.
    await this.lista.carrega();
  }
}
