/*
 * Lists the visited companies that the offline helper supplies and narrows them down while the
 * user types. The search box writes to textSearch, and the shown rows are computed from that
 * signal and the loaded lines, so typing filters in memory and loads nothing again. A tap on a row
 * opens the detail window for that company. On each entry the list is loaded first and the offline
 * preparation follows.
 */
import { Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { contemTexto } from '../../../public/util/contem-texto';
import type { ClientesVisitaModel } from '../../model/visitas.model';
import { CormeloOfflineUtil } from '../../util/cormelo-offline.util';
import { DetalharClienteVisitaComponent } from './detalhar-cliente-visita.component';

/** The companies that are visited. */
@Component({
  selector: 'app-clientes-visita',
  template: `
    <app-cabecalho titulo="Empresas visitadas" />
    <ion-content [scrollY]="false">
      <div class="pagina">
        <div class="busca">
          <ion-searchbar placeholder="Nome, CNPJ ou cidade" (ionInput)="textSearch.set($event.detail.value ?? '')" />
        </div>
        <app-lista vazia="Nenhum cliente encontrado." [lista]="lista" [visiveis]="clientes()" [altura]="84">
          <ng-template let-cliente>
            <button type="button" (click)="openDetailCliente(cliente)">
              <strong class="duas-linhas">{{ cliente.razaoSocial }}</strong>
              <span class="secundario-texto">{{ cliente.cnpj }}</span>
              <span class="secundario-texto">{{ cliente.cidade }} - {{ cliente.uf }}</span>
            </button>
          </ng-template>
        </app-lista>
      </div>
    </ion-content>
  `,
  styles: `
    app-lista button {
      display: flex;
      flex-direction: column;
      justify-content: center;
      width: 100%;
      height: 100%;
      padding-inline: var(--margem);
      text-align: start;
    }
  `,
  imports: [CabecalhoComponent, IonContent, IonSearchbar, ListaComponent],
})
export class ClientesVisitaPage implements ViewWillEnter {
  private readonly janelaService = inject(JanelaService);
  private readonly offlineUtil = inject(CormeloOfflineUtil);

  protected readonly textSearch = signal('');
  protected readonly lista = new Lista(() => this.offlineUtil.clientes());
  /**
   * The list component gets both the full Lista and this filtered view of it. Name, CNPJ and city
   * are compared with the typed text; the state is shown on the row but takes no part in the
   * search.
   */
  protected readonly clientes = computed(() =>
    this.lista
      .linhas()
      .filter(({ razaoSocial, cnpj, cidade }) => contemTexto(this.textSearch(), razaoSocial, cnpj, cidade)),
  );

  async ionViewWillEnter(): Promise<void> {
    await this.lista.carrega();
    // Awaited after the load, so the rows do not wait for the preparation. If the load rejected,
    // this step would not be reached.
    await this.offlineUtil.preparaOffline();
  }

  /**
   * The whole row is handed over, because the detail component declares cliente as a required
   * input and does no lookup of its own.
   */
  protected readonly openDetailCliente = toque('abrir o cliente!', (cliente: ClientesVisitaModel) =>
    this.janelaService.abreJanela(DetalharClienteVisitaComponent, { cliente }),
  );
}
