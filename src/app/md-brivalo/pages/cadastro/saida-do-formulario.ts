import { inject, Service } from '@angular/core';
import { LoginUtil } from '../../../public/conta/login.util';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';

const APAGA = 'Apagar e sair';
const GUARDA = 'Guardar e sair';

/** Asks before a form is left that was not sent. */
@Service()
export class SaidaDoFormulario {
  private readonly loginUtil = inject(LoginUtil);
  private readonly messageService = inject(MessageService);

  /** Where the session has ended, the seller has no other way than out: the form stays as it is. */
  async pergunta(): Promise<'fica' | 'apaga' | 'guarda' | 'sai'> {
    if (!this.loginUtil.token) return 'sai';
    const { botao } = await this.messageService.pergunta({
      imagem: 'atencao',
      texto: html`<b>Sair sem enviar?</b><br /><br />O que você preencheu pode ficar neste aparelho, para enviar depois.`,
      botoes: ['Voltar', { text: APAGA, cssClass: 'apaga' }, { text: GUARDA, cssClass: 'okButton' }],
    });
    if (botao === APAGA) return 'apaga';
    return botao === GUARDA ? 'guarda' : 'fica';
  }
}
