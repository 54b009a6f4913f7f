import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonInput } from '@ionic/angular/ion-input';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { ExternoUtil } from '../../../conta/externo.util';
import { Janela } from '../../../lib/zumel/janela.service';
import { toque } from '../../../lib/zumel/toque';
import { barradoSemHttps } from '../../../util/sem-https';
import { backEndLocal } from '../../../providers/banco/banco-sqlite';

/** Where the servers of an installation stand. */
@Component({
  selector: 'app-servidores',
  templateUrl: './servidores.component.html',
  imports: [FormsModule, IonButton, IonInput, IonSelect, IonSelectOption, IonToggle],
})
export class ServidoresComponent {
  private readonly externoUtil = inject(ExternoUtil);
  readonly janela = inject(Janela);

  protected readonly endpointServidor = signal(this.externoUtil.endpointServidor);
  protected readonly endpointVtx = signal(this.externoUtil.endpointVtx);
  protected readonly instanceDbServerName = signal(this.externoUtil.instanceDbServerName);
  protected readonly televendas = signal(!backEndLocal());
  protected readonly falha = signal('');

  protected readonly touchSalvar = toque('salvar os servidores!', async () => {
    const endpointServidor = this.endpointServidor().trim().replace(/\/+$/, '');
    const endpointVtx = this.endpointVtx().trim().replace(/\/*$/, '/').replace(/^\/$/, '');
    if (![endpointServidor, endpointVtx || endpointServidor].every((endereco) => URL.canParse(endereco))) {
      this.falha.set('O endereço começa com http:// ou https://');
      return;
    }
    if (barradoSemHttps(endpointVtx)) {
      this.falha.set('Este aparelho só aceita endereços que começam com https://');
      return;
    }
    const instanceDbServerName = this.instanceDbServerName();
    await this.externoUtil.guardaServidores(
      { endpointServidor, endpointVtx, instanceDbServerName },
      !this.televendas(),
    );
    await this.janela.fecha();
  });
}
