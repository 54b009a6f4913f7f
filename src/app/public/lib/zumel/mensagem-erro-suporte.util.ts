import { inject, Service } from '@angular/core';
import { mensagemDe } from '../../util/mensagem-de';
import { html } from './html';
import { MessageService } from './message.service';

/** Tells a failure in the words that support asks for: what was being done, and what the error says. */
@Service()
export class MessageErroSuporteUtil {
  private readonly messageService = inject(MessageService);

  /** `acao` goes on after "ao": "carregar a lista de produtos!". Never fails. */
  async mensagemErroSuporte(acao: string, erro: unknown, extra?: string | null): Promise<void> {
    const resto = extra ? html`<br /><br />${extra}` : '';
    const texto = html`Ops! Ocorreu um erro ao <b>${acao}</b><br /><br />${mensagemDe(erro)}${resto}`;
    await this.messageService.alertaComOk('error', texto).catch((falha: unknown) => console.error(falha));
  }
}
