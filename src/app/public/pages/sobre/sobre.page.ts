/*
 * Gives the template of the page about the app its data: the injected profile, the version from
 * `package.json` and the update helper. These fields are protected because a template cannot read
 * private ones; the developer check stays private and is reached through `touchVersao`.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../lib/zumel/cabecalho.component';
import { APP_CONFIG_DEFAULT, VERSAO } from '../../perfil';
import { toque } from '../../lib/zumel/toque';
import { AtualizaAppUtil } from '../../conta/atualiza-app.util';
import { ForDevsUtil } from '../../suporte/for-devs.util';

@Component({
  selector: 'app-sobre',
  templateUrl: './sobre.page.html',
  imports: [CabecalhoComponent, IonButton, IonContent],
})
export class SobrePage {
  private readonly forDevsUtil = inject(ForDevsUtil);
  protected readonly atualizaAppUtil = inject(AtualizaAppUtil);
  protected readonly perfil = inject(APP_CONFIG_DEFAULT);
  protected readonly versao = VERSAO;

  protected readonly touchVersao = toque('abrir o modo desenvolvedor!', () =>
    this.forDevsUtil.validaDev('desenvolvedor'),
  );
}
