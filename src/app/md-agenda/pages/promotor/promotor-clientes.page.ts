/*
 * Shows one seller's clients and narrows them by the days since their last purchase. The recorte
 * signal is the shared state: the client list is bound to it in both directions, the chips derive
 * their checked mark from its title, and the actions offered for clients can set it too. Tapping a
 * client or the header button only navigates.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { NavController } from '@ionic/angular/nav-controller';
import { addIcons } from 'ionicons';
import { personAddOutline } from 'ionicons/icons';
import { AcoesDoCliente } from '../../../md-brivalo/components/clientes/acoes-do-cliente';
import { ClientesComponent, type RecorteDeClientes } from '../../../md-brivalo/components/clientes/clientes.component';
import { IntegracaoDaConta } from '../../../md-brivalo/contrato/integracao-da-conta';
import type { ClienteDaLista } from '../../../md-brivalo/repositories/cliente.repository';
import type { FiltroClientes } from '../../../md-brivalo/repositories/filtro-clientes';
import { CargaInicialUtil } from '../../../public/conta/carga-inicial.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { type Ficha, FichasComponent } from '../../../public/lista/fichas.component';

/** Days since the last purchase. */
const FAIXAS: Readonly<Record<string, FiltroClientes['diasSemComprar']>> = {
  '0 a 30 dias': { ate: 30 },
  '30 a 60 dias': { acimaDe: 30, ate: 60 },
  '+ 60 dias': { acimaDe: 60 },
};

addIcons({ personAddOutline });

/** The promoter's clients, by how long they have not bought. */
@Component({
  selector: 'app-promotor-clientes',
  template: `
    <app-cabecalho titulo="Clientes do promotor">
      <ion-button aria-label="Cadastrar cliente" (click)="touchAbrirCadastro()">
        <ion-icon slot="icon-only" name="person-add-outline" aria-hidden="true" />
      </ion-button>
    </app-cabecalho>
    <ion-content [scrollY]="false">
      <app-clientes
        semClientes="Você não tem nenhum cliente disponível!"
        [vendedorId]="vendedorId"
        [comOpcoes]="false"
        [acoes]="acoes"
        [(recorte)]="recorte"
        (tocado)="touchDetalharCliente($event)"
      >
        <app-fichas [fichas]="faixas()" (tocada)="touchDiasSemComprar($event)" />
      </app-clientes>
    </ion-content>
  `,
  imports: [CabecalhoComponent, ClientesComponent, FichasComponent, IonButton, IonContent, IonIcon],
})
export class PromotorClientesPage {
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly nav = inject(NavController);

  /**
   * Read once, when the page object is built.
   */
  protected readonly vendedorId = inject(CargaInicialUtil).dadosGerais.vendedorEscolhido.vendedorId;
  protected readonly recorte = signal<RecorteDeClientes | undefined>(undefined);
  protected readonly faixas = computed<Ficha[]>(() => {
    // The chips keep no state of their own: one is checked when its label equals the title of the
    // current recorte. If the recorte was set elsewhere under another title, all chips stand
    // unchecked.
    const titulo = this.recorte()?.titulo;
    return Object.keys(FAIXAS).map((val) => ({ val, isChecked: val === titulo }));
  });

  /**
   * An action may put its own recorte in place. As there is a single signal, this replaces the
   * range chosen by a chip.
   */
  protected readonly acoes = inject(AcoesDoCliente).oferece((recorte) => this.recorte.set(recorte));

  /** A second tap brings all clients back. */
  protected touchDiasSemComprar(titulo: string): void {
    // The tapped label is the key into FAIXAS and later the title, so both must stay the same
    // text. '30 a 60 dias' gives { acimaDe: 30, ate: 60 }, where 30 also closes the range before
    // it.
    const filtro = { diasSemComprar: FAIXAS[titulo], umPorDocumento: true };
    // A different chip replaces the recorte as a whole, so two ranges are never combined.
    this.recorte.update((antes) => (antes?.titulo === titulo ? undefined : { titulo, filtro }));
  }

  protected touchDetalharCliente({ id }: ClienteDaLista): Promise<boolean> {
    return this.nav.navigateForward(['/cliente', id]);
  }

  protected touchAbrirCadastro(): Promise<boolean> {
    // The route is looked up at the tap, from the integration that the account has at that moment,
    // and is not fixed in this page.
    return this.nav.navigateForward(this.integracaoDaConta.atual.cadastroDeCliente);
  }
}
