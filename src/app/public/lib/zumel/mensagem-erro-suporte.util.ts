import { inject, Service } from '@angular/core';
import { html } from './html';
import { MessageService } from './message.service';

/** Tells a failure in the words that support asks for: what was being done, and what the error says. */
@Service()
export class MessageErroSuporteUtil {
  private readonly messageService = inject(MessageService);

  /** `acao` goes on after "ao": "carregar a lista de produtos!". Never fails. */
  async mensagemErroSuporte(acao: string, mensagem: string, extra?: string | null): Promise<void> {
    const resto = extra ? html`<br /><br />${extra}` : '';
    const texto = html`Ops! Ocorreu um erro ao <b>${acao}</b><br /><br />${mensagem}${resto}`;
    await this.messageService.alertaComOk('error', texto).catch((erro: unknown) => console.error(erro));
  }
}
