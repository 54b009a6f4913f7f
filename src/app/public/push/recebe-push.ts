import { effect, inject, Service, signal, untracked } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { PushDoAparelho, type Recado } from '../aparelho/push';
import { LoginUtil } from '../conta/login.util';
import { html, TextoHtml } from '../lib/zumel/html';
import { MessageService } from '../lib/zumel/message.service';
import { PushService } from './push.service';
import { TarefasDeSuporte } from './tarefas-de-suporte';

/** The messages of supervisors and of support, from the first login on. */
@Service()
export class RecebePush {
  private readonly pushDoAparelho = inject(PushDoAparelho);
  private readonly pushService = inject(PushService);
  private readonly tarefasDeSuporte = inject(TarefasDeSuporte);
  private readonly messageService = inject(MessageService);
  private readonly usuario = inject(LoginUtil).usuarioLogado;

  private readonly token = signal('');
  private ouvindo = false;

  constructor() {
    effect(() => {
      if (this.usuario()) untracked(() => this.ouve());
    });
    effect(() => {
      const token = this.token();
      if (token && this.usuario()) untracked(() => this.registra(token));
    });
  }

  /** A task is carried out without a word; anything else is shown. */
  async recebe({ titulo, texto, tarefaId }: Recado): Promise<void> {
    if (!this.usuario()) return;
    if (tarefaId !== undefined && (await this.tarefasDeSuporte.executa(tarefaId)) !== 'Enviar push externo') return;
    // Android hands over a tapped message without its words, which the seller has read in the list of notifications.
    if (!titulo && !texto) return;
    await this.messageService.alertaComOk('pushNotification', html`<b>${titulo}</b><br /><br />${comDestaques(texto)}`);
  }

  private ouve(): void {
    if (this.ouvindo) return;
    this.ouvindo = true;
    this.pushDoAparelho
      .ouve({
        registrado: (token) => this.token.set(token),
        recebido: (recado) => void this.recebe(recado),
      })
      .catch((erro: unknown) => console.warn('Este aparelho não recebe push', erro));
  }

  private registra(token: string): void {
    this.pushService
      .salvarDeviceToken(token, Capacitor.getPlatform().toUpperCase())
      .catch((erro: unknown) => console.warn('O servidor não conhece este aparelho', erro));
  }
}

/** Line breaks and bold words stay; any other tag of a message from outside is shown as text. */
function comDestaques(texto: string): TextoHtml {
  return new TextoHtml(html`${texto}`.texto.replace(/&lt;(\/?(?:b|text)|br ?\/?)&gt;/g, '<$1>'));
}
