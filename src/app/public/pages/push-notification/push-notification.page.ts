import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonInput } from '@ionic/angular/ion-input';
import { IonItem } from '@ionic/angular/ion-item';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { Rede } from '../../aparelho/rede';
import type { LogPushModel } from '../../push/log-push.model';
import { CargaInicialUtil, type VendedorDoLogin } from '../../conta/carga-inicial.util';
import { CabecalhoComponent } from '../../lib/zumel/cabecalho.component';
import { MessageService } from '../../lib/zumel/message.service';
import { toque } from '../../lib/zumel/toque';
import { EmStorage } from '../../providers/base-storage.provider';
import { PushProvider } from '../../providers/push.provider';
import { RegistroDePush } from '../../push/registro-de-push';

/** Messages of a supervisor to the devices of his sellers. */
@Component({
  selector: 'app-push-notification',
  templateUrl: './push-notification.page.html',
  imports: [
    CabecalhoComponent,
    FormsModule,
    IonButton,
    IonContent,
    IonFooter,
    IonInput,
    IonItem,
    IonLabel,
    IonList,
    IonSelect,
    IonSelectOption,
    IonTextarea,
  ],
})
export class PushNotificationPage implements ViewWillEnter {
  private readonly pushProvider = inject(PushProvider);
  private readonly registro = inject(RegistroDePush);
  private readonly rede = inject(Rede);
  private readonly messageService = inject(MessageService);
  private readonly dadosGerais = inject(CargaInicialUtil).dadosGerais;

  protected readonly vendedores = this.dadosGerais.usuarioVendedores;
  protected readonly escolhidos = signal<VendedorDoLogin[]>([]);
  protected readonly titulo = signal('');
  protected readonly mensagem = signal('');
  protected readonly enviadas = signal<LogPushModel[]>([]);

  /** Other logins and accounts on this device have messages of their own. */
  async ionViewWillEnter(): Promise<void> {
    const { identificadorConta, loginId } = this.dadosGerais;
    const doAparelho = await this.registro.le(EmStorage.LOG_PUSH_SUPERVISOR);
    this.enviadas.set(
      doAparelho.filter(
        (enviada) => enviada.identificadorConta === identificadorConta && (enviada.remetenteId ?? loginId) === loginId,
      ),
    );
  }

  /** What was typed is gone with the screen. */
  async podeSair(): Promise<boolean> {
    if (!this.titulo().trim() && !this.mensagem().trim()) return true;
    const texto = 'Sair sem enviar? A mensagem digitada nesta tela será perdida.';
    return this.messageService.alertaComRetorno('atencao', texto, 'Sair');
  }

  protected readonly touchEnviar = toque('enviar a mensagem!', async () => {
    if (!this.escolhidos().length || !this.titulo().trim() || !this.mensagem().trim()) {
      return this.messageService.alertaComOk('atencao', 'Escolha os vendedores e preencha o título e a mensagem.');
    }
    if (!(await this.rede.confere())) {
      return this.messageService.alertaComOk(
        'atencao',
        'Sem conexão. A mensagem continua aqui para você enviar depois.',
      );
    }
    const { identificadorConta } = this.dadosGerais;
    for (const vendedor of this.escolhidos()) {
      const corpo = this.pushProvider.paraLogin(vendedor.usuarioId, identificadorConta, this.mensagem(), {});
      await this.pushProvider.envia({ ...corpo, headings: { en: this.titulo() } });
      await this.salvandoStatusTarefa(vendedor.vendedorId, 'Enviada');
      // After a failure only the others are left to send to.
      this.escolhidos.update((escolhidos) => escolhidos.filter((outro) => outro !== vendedor));
    }
    this.titulo.set('');
    this.mensagem.set('');
    await this.ionViewWillEnter();
    await this.messageService.sucssesLoading('Mensagem enviada!');
  });

  protected nomeDe(vendedorId: number): string {
    return this.vendedores.find((v) => v.vendedorId === vendedorId)?.vendedorNome ?? String(vendedorId);
  }

  private salvandoStatusTarefa(vendedorId: number, status: string): Promise<void> {
    return this.registro.acrescenta(EmStorage.LOG_PUSH_SUPERVISOR, {
      descricao: 'Envio Push',
      identificadorConta: this.dadosGerais.identificadorConta,
      remetenteId: this.dadosGerais.loginId,
      tituloPush: this.titulo(),
      mensagemPush: this.mensagem(),
      vendedorId,
      status,
    });
  }
}
