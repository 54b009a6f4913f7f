/*
 * Fills the empty screen with one of two messages: a note for the developer team with a plain link
 * to the connection page, or an invitation to download the account's data. Both branches lead to
 * `/conexao`, but only the seller's button adds query parameters that ask for the daily sync
 * without images. The heading of the second branch depends on the logged-in user, so it follows a
 * change of login or of chosen seller.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { IonButton } from '@ionic/angular/ion-button';
import { ExternoUtil } from '../../../public/conta/externo.util';
import { LoginUtil } from '../../../public/conta/login.util';

/** What a seller sees until his data are on the device. */
@Component({
  selector: 'app-sem-dados',
  template: `
    <div class="vazio">
      <img src="assets/gif/downloadApp.svg" alt="" />
      @if (desenvolvedor()) {
        <h2>Olá, time de desenvolvimento!</h2>
        <p>Este vendedor ainda não tem dados neste aparelho.</p>
        <ion-button class="principal" expand="block" routerLink="/conexao">Abrir a conexão</ion-button>
      } @else {
        <h2>{{ outro() ? 'Faltam os dados de ' + outro() : 'Boas-vindas ao Brivalo!' }}</h2>
        <p>Baixe os dados da sua conta para atender seus clientes, mesmo sem internet.</p>
        <ion-button
          class="principal"
          expand="block"
          routerLink="/conexao"
          [queryParams]="{ syncDiaria: true, baixarImagem: false }"
        >
          Baixar meus dados
        </ion-button>
      }
    </div>
  `,
  imports: [IonButton, RouterLink],
})
export class SemDadosComponent {
  private readonly usuario = inject(LoginUtil).usuarioLogado;
  protected readonly desenvolvedor = inject(ExternoUtil).isDeveloperTeam;
  /** Each seller of a login has data of his own. */
  protected readonly outro = computed(() => {
    // Before anyone is logged in the empty object stands in, so the list defaults to empty and the
    // heading falls back to the welcome.
    const { usuarioVendedores = [], vendedorEscolhido } = this.usuario()?.dadosGerais ?? {};
    // With one seller this is false and the welcome shows; with two, the chosen one's name
    // completes "Faltam os dados de". A missing name also gives the welcome.
    return usuarioVendedores.length > 1 && vendedorEscolhido?.vendedorNome;
  });
}
