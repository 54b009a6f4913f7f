import { Component, inject } from '@angular/core';
import { IonButton, IonButtons, IonContent, IonHeader, IonMenuButton, IonTitle, IonToolbar } from '@ionic/angular';
import { APP_CONFIG_DEFAULT, VERSAO } from '../../perfil';
import { toque } from '../../lib/zumel/toque';
import { AtualizaAppUtil } from '../../util/atualiza-app.util';
import { ForDevsUtil } from '../../util/for-devs.util';

@Component({
  selector: 'app-sobre',
  templateUrl: './sobre.page.html',
  imports: [IonButton, IonButtons, IonContent, IonHeader, IonMenuButton, IonTitle, IonToolbar],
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
