import { afterRenderEffect, Component, computed, inject, signal, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { ViewDidEnter, ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonInput } from '@ionic/angular/ion-input';
import { IonInputPasswordToggle } from '@ionic/angular/ion-input-password-toggle';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addIcons } from 'ionicons';
import {
  addOutline,
  chevronForwardOutline,
  eyeOffOutline,
  eyeOutline,
  lockClosedOutline,
  settingsOutline,
  trashOutline,
} from 'ionicons/icons';
import { DireitosDoLogin } from '../../conta/direitos-do-login';
import { EscolheVendedor } from '../../conta/escolhe-vendedor';
import { ExcluiLogin } from '../../conta/exclui-login';
import { ExternoUtil } from '../../conta/externo.util';
import { LoginUtil } from '../../conta/login.util';
import { LoginsSalvos, type UsuarioLogado } from '../../conta/logins-salvos';
import { FalhaServidor } from '../../lib/zumel/api.service';
import { FalhaExplicada } from '../../lib/zumel/falha-explicada';
import { html } from '../../lib/zumel/html';
import { JanelaService } from '../../lib/zumel/janela.service';
import { MessageService } from '../../lib/zumel/message.service';
import { toque, ToquesEmCurso } from '../../lib/zumel/toque';
import { VERSAO } from '../../perfil';

addIcons({
  addOutline,
  chevronForwardOutline,
  eyeOffOutline,
  eyeOutline,
  lockClosedOutline,
  settingsOutline,
  trashOutline,
});

const TEXTO_FALHA: Record<number, string> = {
  0: 'Sem conexão com o servidor. Verifique a internet e tente de novo.',
  401: 'Login ou senha incorretos.',
  404: 'Conta não encontrada.',
};

/** Saved logins to tap on, the password of one of them, or a new login. */
@Component({
  selector: 'app-login',
  templateUrl: './login.page.html',
  styleUrl: './login.page.css',
  imports: [FormsModule, IonButton, IonContent, IonIcon, IonInput, IonInputPasswordToggle, IonSpinner],
})
export class LoginPage implements ViewWillEnter, ViewDidEnter {
  private readonly loginUtil = inject(LoginUtil);
  private readonly escolheVendedor = inject(EscolheVendedor);
  private readonly direitosDoLogin = inject(DireitosDoLogin);
  private readonly excluiLogin = inject(ExcluiLogin);
  private readonly externoUtil = inject(ExternoUtil);
  private readonly loginsSalvos = inject(LoginsSalvos);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly toquesEmCurso = inject(ToquesEmCurso);

  protected readonly versao = VERSAO;
  protected readonly usuarios = this.loginsSalvos.lista;
  /** The saved login whose password is asked for. */
  protected readonly escolhido = signal<UsuarioLogado | undefined>(undefined);
  private readonly campoSenha = viewChild<IonInput>('campoSenha');
  private readonly mostrada = signal(false);
  private readonly outroLogin = signal(false);
  protected readonly mostraLista = computed(
    () => this.usuarios().length > 0 && !this.escolhido() && !this.outroLogin(),
  );
  protected readonly conta = signal('');
  protected readonly login = signal('');
  protected readonly senha = signal('');
  protected readonly entrando = signal(false);
  protected readonly falha = signal('');

  constructor() {
    // Only a page that is shown takes the focus.
    afterRenderEffect(() => {
      if (this.mostrada() && this.escolhido())
        void this.campoSenha()
          ?.getInputElement()
          .then((campo) => campo.focus());
    });
  }

  /** After a logout the account is known, and only its password is missing. */
  ionViewWillEnter(): void {
    const { exigeSenha, contaIdExigeSenha } = this.externoUtil;
    const saiu = exigeSenha && this.usuarios().find((u) => !u.token && u.appConfig.idConta === contaIdExigeSenha);
    if (saiu) this.pedeSenha(saiu);
    else this.touchVerLista();
  }

  ionViewDidEnter(): void {
    this.mostrada.set(true);
  }

  protected touchVerLista(): void {
    this.escolhido.set(undefined);
    this.outroLogin.set(false);
    this.limpa('', '');
  }

  protected touchOutroLogin(): void {
    this.touchVerLista();
    this.outroLogin.set(true);
  }

  protected readonly touchUsuario = toque('entrar!', async (usuario: UsuarioLogado) => {
    if (!usuario.token) return this.pedeSenha(usuario);
    await this.loginUtil.escolheVendedor(usuario, usuario.dadosGerais.vendedorEscolhido);
    void this.direitosDoLogin.atualiza();
    await this.escolheVendedor.abreInicio();
  });

  protected readonly touchExcluir = toque('excluir o login!', async (usuario: UsuarioLogado) => {
    const perdas = await this.excluiLogin.perdas(usuario);
    const ficam = await this.excluiLogin.ficam(usuario);
    const emLinhas = (linhas: readonly string[]) => linhas.map((linha) => html`<br />${linha}`);
    const perdidos =
      perdas.length > 0 && html`<br /><br /><b>Ainda não foram enviados e serão perdidos:</b>${emLinhas(perdas)}`;
    const guardados =
      ficam &&
      html`<br /><br />Os dados dele ficam neste computador, e só voltam à tela com este
        login.${ficam.length ? html`<br /><br /><b>Ainda não foram enviados:</b>${emLinhas(ficam)}` : ''}`;
    const texto = html`Deseja excluir o login de <b>${usuario.dadosGerais.usuarioNome}</b> deste
      aparelho?${perdidos || ''}${guardados ?? ''}`;
    if (await this.messageService.alertaComRetorno('deleteItem', texto, 'Excluir')) {
      await this.excluiLogin.exclui(usuario);
    }
  });

  protected touchEntrar(): Promise<void> {
    return this.toquesEmCurso.segue(this.entra());
  }

  private async entra(): Promise<void> {
    if (this.entrando()) return;
    this.falha.set('');
    if (!this.conta().trim() || !this.login().trim() || !this.senha()) {
      this.falha.set(this.escolhido() ? 'Digite a senha.' : 'Preencha a conta, o login e a senha.');
      return;
    }
    this.entrando.set(true);
    try {
      const usuario = await this.loginUtil.entra(this.conta().trim(), this.login().trim(), this.senha());
      this.senha.set('');
      await this.escolheVendedor.pergunta(usuario);
    } catch (erro) {
      this.falha.set(textoDa(erro));
      if (erro instanceof FalhaServidor && erro.status === 401) await this.campoSenha()?.setFocus();
    } finally {
      this.entrando.set(false);
    }
  }

  /** For accounts whose servers stand in the customer's own house. */
  protected readonly touchServidores = toque('abrir os servidores!', async () => {
    const { ServidoresComponent } = await import('./servidores/servidores.component');
    await this.janelaService.abreJanela(ServidoresComponent, {}, { estilo: 'modalInternoCentro' });
  });

  private pedeSenha(usuario: UsuarioLogado): void {
    this.escolhido.set(usuario);
    this.limpa(usuario.appConfig.identificadorConta, usuario.login);
  }

  private limpa(conta: string, login: string): void {
    this.conta.set(conta);
    this.login.set(login);
    this.senha.set('');
    this.falha.set('');
  }
}

function textoDa(erro: unknown): string {
  if (erro instanceof FalhaExplicada && !(erro instanceof FalhaServidor)) return erro.message;
  if (!(erro instanceof FalhaServidor)) return `Ops! Não conseguimos entrar. ${String(erro)}`;
  return TEXTO_FALHA[erro.status] ?? erro.message;
}
