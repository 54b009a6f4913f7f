/*
 * Shows a card for each seller under whom the current login left unsent work. If the login still
 * has that seller, the button switches to him, which is the way to send the work; otherwise it
 * offers the orders as a PDF and then lets the note be removed. The cards derive from the signals
 * of LoginUtil and TrabalhoDeixado, so they follow a login, a switch or a removed note without
 * further calls.
 */
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { html } from '../lib/zumel/html';
import { MessageService } from '../lib/zumel/message.service';
import { toque } from '../lib/zumel/toque';
import { EscolheVendedor } from './escolhe-vendedor';
import { LoginUtil } from './login.util';
import { type Deixado, TrabalhoDeixado } from './trabalho-deixado';

/** What the login has not sent as another of its sellers, and the way to it. */
@Component({
  selector: 'app-trabalho-deixado',
  imports: [IonButton],
  template: `
    @for (deixado of deixados(); track deixado.vendedorId) {
      <section class="cartao">
        <div>
          <small>Por enviar como {{ deixado.vendedorId }} - {{ deixado.vendedorNome }}</small>
          <div>{{ deixado.porEnviar.join(', ') }}</div>
        </div>
        @if (vendedorDe(deixado)) {
          <ion-button class="secundario" fill="outline" (click)="touchTrocar(deixado)">Trocar</ion-button>
        } @else {
          <ion-button class="secundario" fill="outline" (click)="touchVer(deixado)">Ver</ion-button>
        }
      </section>
    }
  `,
  styles: `
    section {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
    }
    ion-button {
      flex: none;
    }
  `,
})
export class TrabalhoDeixadoComponent {
  private readonly trabalhoDeixado = inject(TrabalhoDeixado);
  private readonly loginUtil = inject(LoginUtil);
  private readonly escolheVendedor = inject(EscolheVendedor);
  private readonly messageService = inject(MessageService);

  /**
   * The list covers all logins of the device, and the same login name may exist in two accounts,
   * so both are compared. With nobody logged in, the first comparison fails and the result is
   * empty.
   */
  protected readonly deixados = computed(() => {
    const usuario = this.loginUtil.usuarioLogado();
    return this.trabalhoDeixado
      .lista()
      .filter(({ login, idConta }) => login === usuario?.login && idConta === usuario.appConfig.idConta);
  });

  /** None when the server has taken him from the login. */
  protected vendedorDe({ vendedorId }: Deixado) {
    return this.loginUtil.usuarioLogado()?.dadosGerais.usuarioVendedores.find((v) => v.vendedorId === vendedorId);
  }

  protected readonly touchTrocar = toque('trocar de vendedor!', async (deixado: Deixado) => {
    const usuario = this.loginUtil.usuarioLogado();
    // Looked up again at the tap, since the login or its sellers may have changed after the button
    // was drawn.
    const vendedor = this.vendedorDe(deixado);
    if (usuario && vendedor) await this.escolheVendedor.passaPara(usuario, vendedor);
  });

  protected readonly touchVer = toque('abrir os pedidos!', async (deixado: Deixado) => {
    // Comes before the question, because removing the note also removes this way to the orders.
    // The result is ignored: work without any orders still has to be settled.
    await this.trabalhoDeixado.oferecePdf(deixado);
    const texto = html`Seu login não trabalha mais como ${deixado.vendedorNome}. Combine com a distribuidora como
      entregar: <b>${deixado.porEnviar.join(', ')}</b>.<br /><br />Já está resolvido?`;
    if (await this.messageService.alertaComRetorno('atencao', texto, 'Tirar o aviso', 'Manter')) {
      // Matches by account and seller, not by login, so a note on the same seller from another
      // login goes too.
      await this.trabalhoDeixado.esquece(deixado);
    }
  });
}
