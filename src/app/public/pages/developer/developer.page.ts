import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Capacitor } from '@capacitor/core';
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
import type { LogPushModel, TipoDeTarefa } from '../../push/log-push.model';
import { CargaInicialUtil } from '../../conta/carga-inicial.util';
import { ExternoUtil } from '../../conta/externo.util';
import { FLAGS_PADRAO } from '../../conta/flags-da-conta';
import { ApiService } from '../../lib/zumel/api.service';
import { CabecalhoComponent } from '../../lib/zumel/cabecalho.component';
import { MessageService } from '../../lib/zumel/message.service';
import { toque } from '../../lib/zumel/toque';
import { EmStorage } from '../../providers/base-storage.provider';
import type { TipoDeBanco } from '../../providers/bancos-do-vendedor';
import { PushProvider } from '../../providers/push.provider';
import { RegistroDePush } from '../../push/registro-de-push';
import { DatabaseUtil } from '../../suporte/database.util';
import { ForDevsUtil } from '../../suporte/for-devs.util';
import { ArquivosDoServidorComponent } from './arquivos-do-servidor/arquivos-do-servidor.component';

const TAREFAS: readonly TipoDeTarefa[] = [
  'Enviar base de dados',
  'Executar SQL',
  'Enviar push externo',
  'Limpar chace',
];

interface Formulario {
  tipo: TipoDeTarefa;
  banco: TipoDeBanco;
  identificadorConta: string;
  loginId: number | null;
  vendedorId: number | null;
  titulo: string;
  mensagem: string;
  sql: string;
}

/** Support tasks for the devices of sellers, and the files of the local back end. */
@Component({
  selector: 'app-developer',
  templateUrl: './developer.page.html',
  imports: [
    CabecalhoComponent,
    ArquivosDoServidorComponent,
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
export class DeveloperPage implements ViewWillEnter {
  private readonly api = inject(ApiService);
  private readonly pushProvider = inject(PushProvider);
  private readonly registro = inject(RegistroDePush);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly forDevsUtil = inject(ForDevsUtil);
  private readonly messageService = inject(MessageService);
  private readonly dadosGerais = inject(CargaInicialUtil).dadosGerais;

  protected readonly tarefas = TAREFAS;
  protected readonly noNavegador = !Capacitor.isNativePlatform();
  protected readonly formulario = signal<Formulario>({
    tipo: TAREFAS[0],
    banco: 'brivalo',
    identificadorConta: this.dadosGerais.identificadorConta,
    loginId: this.dadosGerais.vendedorEscolhido.usuarioId,
    vendedorId: this.dadosGerais.vendedorEscolhido.vendedorId,
    titulo: '',
    mensagem: '',
    sql: '',
  });
  protected readonly enviadas = signal<LogPushModel[]>([]);

  constructor() {
    // The developers' list of all flags that an account can have.
    void inject(DatabaseUtil).sendFileToFirebaseConfig('appConfig', 'flagsBrivalo', Object.keys(FLAGS_PADRAO));
  }

  async ionViewWillEnter(): Promise<void> {
    this.enviadas.set(await this.registro.le(EmStorage.LOG_TAREFAS_PUSH));
  }

  protected muda(dados: Partial<Formulario>): void {
    this.formulario.update((atual) => ({ ...atual, ...dados }));
  }

  /** The device asks the server for the task itself; the push only names it. */
  protected readonly touchEnviar = toque('enviar a tarefa!', async () => {
    const { tipo, banco, identificadorConta, loginId, vendedorId, titulo, mensagem, sql } = this.formulario();
    if (!identificadorConta || !loginId || !vendedorId || (tipo === 'Executar SQL' && !sql.trim())) {
      return this.messageService.alertaComOk('atencao', 'Preencha a conta, o login, o vendedor e o SQL da tarefa.');
    }
    let status = 'Enviada';
    try {
      const url = `${this.externoUtil.ipZeltTecnologia}api/suporte/tarefa`;
      const tarefa = { tipo, banco, sql: tipo === 'Executar SQL' ? sql : null, loginId, identificadorConta };
      const { id } = await this.api.post<{ id: number }>(url, tarefa, { exige: 'id' });
      const corpo = this.pushProvider.paraLogin(loginId, identificadorConta, mensagem || tipo, { id });
      await this.pushProvider.envia({ ...corpo, headings: { en: titulo || tipo } });
    } catch (erro) {
      status = 'Falhou';
      throw erro;
    } finally {
      await this.salvandoStatusTarefa(status);
    }
    await this.messageService.sucssesLoading('Tarefa enviada!');
  });

  protected readonly touchMultiLogin = toque('alterar os logins!', () => this.forDevsUtil.alteraMultiLogin());

  /** Fills the form with a task sent before, to send it again. */
  protected touchTarefa(enviada: LogPushModel): void {
    this.muda({
      tipo: TAREFAS.find((tarefa) => tarefa === enviada.descricao) ?? TAREFAS[0],
      banco: enviada.bancoPushSelecionado ?? 'brivalo',
      identificadorConta: enviada.identificadorConta,
      loginId: enviada.loginId ?? null,
      vendedorId: enviada.vendedorId,
      titulo: enviada.tituloPush ?? '',
      mensagem: enviada.mensagemPush ?? '',
      sql: enviada.descricaoTarefa ?? '',
    });
  }

  private async salvandoStatusTarefa(status: string): Promise<void> {
    const { tipo, banco, identificadorConta, loginId, vendedorId, titulo, mensagem, sql } = this.formulario();
    await this.registro.acrescenta(EmStorage.LOG_TAREFAS_PUSH, {
      descricao: tipo,
      identificadorConta,
      bancoPushSelecionado: banco,
      tituloPush: titulo,
      mensagemPush: mensagem,
      descricaoTarefa: sql,
      loginId: Number(loginId),
      vendedorId: Number(vendedorId),
      status,
    });
    await this.ionViewWillEnter();
  }
}
