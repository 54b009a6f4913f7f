import { Component, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton, IonContent, IonIcon, IonInput, IonInputPasswordToggle, IonSpinner } from '@ionic/angular';
import { addIcons } from 'ionicons';
import { eyeOffOutline, eyeOutline, settingsOutline } from 'ionicons/icons';
import { FalhaServidor } from '../../lib/zumel/api.service';
import { MessageService } from '../../lib/zumel/message.service';
import { toque } from '../../lib/zumel/toque';
import { VERSAO } from '../../perfil';
import { BaseStorageProvider, EmStorage } from '../../providers/base-storage.provider';
import { EscolheVendedor } from '../../util/escolhe-vendedor';
import { ExternoUtil } from '../../util/externo.util';
import { LoginUtil, type ServidorRemoto } from '../../util/login.util';

addIcons({ eyeOffOutline, eyeOutline, settingsOutline });

const TEXTO_FALHA: Record<number, string> = {
  0: 'Sem conexão com o servidor. Verifique a internet e tente de novo.',
  401: 'Login ou senha incorretos.',
  404: 'Conta não encontrada.',
};

@Component({
  selector: 'app-login',
  templateUrl: './login.page.html',
  styleUrl: './login.page.css',
  imports: [FormsModule, IonButton, IonContent, IonIcon, IonInput, IonInputPasswordToggle, IonSpinner],
})
export class LoginPage {
  private readonly loginUtil = inject(LoginUtil);
  private readonly escolheVendedor = inject(EscolheVendedor);
  private readonly messageService = inject(MessageService);
  private readonly storage = inject(BaseStorageProvider);
  private readonly externoUtil = inject(ExternoUtil);

  protected readonly versao = VERSAO;
  /** After a logout the account is known and only the password is asked for. */
  protected readonly conta = signal(this.externoUtil.appConfig?.identificadorConta ?? '');
  protected readonly login = signal('');
  protected readonly senha = signal('');
  protected readonly entrando = signal(false);
  protected readonly falha = signal('');

  protected async touchEntrar(): Promise<void> {
    if (this.entrando()) return;
    this.falha.set('');
    if (!this.conta().trim() || !this.login().trim() || !this.senha()) {
      this.falha.set('Preencha a conta, o login e a senha.');
      return;
    }
    this.entrando.set(true);
    try {
      const usuario = await this.loginUtil.entra(this.conta().trim(), this.login().trim(), this.senha());
      this.senha.set('');
      await this.escolheVendedor.pergunta(usuario);
    } catch (erro) {
      this.falha.set(this.textoDa(erro));
    } finally {
      this.entrando.set(false);
    }
  }

  /** For accounts whose servers stand in the customer's own house. */
  protected readonly touchServidor = toque('guardar os servidores!', async () => {
    const { endpointServidor, endpointVtx, instanceDbServerName } = this.externoUtil;
    const { botao, valores } = await this.messageService.pergunta({
      imagem: 'consolidado',
      texto: 'Servidores desta instalação',
      campos: [
        { name: 'endpointServidor', value: endpointServidor, placeholder: 'Servidor local' },
        { name: 'endpointVtx', value: endpointVtx, placeholder: 'Gateway' },
        { name: 'instanceDbServerName', value: instanceDbServerName, placeholder: 'sqlite ou sqlServer' },
      ],
      botoes: [
        { text: 'Voltar', cssClass: 'cancelButton' },
        { text: 'Salvar', cssClass: 'salvarButton' },
      ],
    });
    if (botao !== 'Salvar') return;
    const servidor: ServidorRemoto = {
      endpointServidor: valores['endpointServidor'].replace(/\/$/, ''),
      endpointVtx: valores['endpointVtx'],
      instanceDbServerName: valores['instanceDbServerName'] === 'sqlServer' ? 'sqlServer' : 'sqlite',
    };
    Object.assign(this.externoUtil, servidor);
    await this.storage.setItem(servidor, EmStorage.DADOS_SERVIDOR_REMOTO);
  });

  private textoDa(erro: unknown): string {
    if (!(erro instanceof FalhaServidor)) return `Ops! Não conseguimos entrar. ${String(erro)}`;
    return TEXTO_FALHA[erro.status] ?? erro.message;
  }
}
