/*
 * Asks what to update of a client and opens the matching form in a window, passing the client on
 * as its input. The two opening methods can also be called directly, without the question.
 */
import { inject, Service } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import type { ClienteModel } from '../../model/cliente.model';
import { AtualizaContatoClientePage } from './atualiza-contato-cliente/atualiza-contato-cliente.page';
import { CadastroClientePage } from './cadastro-cliente/cadastro-cliente.page';

/** The two forms that update a client. A step completes once its form is closed. */
@Service()
export class AtualizaCliente {
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);

  async touchAlertaAtualizaCliente(cliente: ClienteModel): Promise<void> {
    // An empty or missing trade name falls back to razaoSocial.
    const { botao } = await this.messageService.pergunta({
      imagem: 'newPerson',
      texto: html`O que você deseja atualizar de <b>${cliente.fantasia || cliente.razaoSocial}</b>?`,
      botoes: ['Contatos', 'Cadastro', 'Voltar'],
    });
    // The answer is compared with the button's label, so a label changed above must be changed
    // here and in the next line too. Voltar, or any other answer, matches neither and opens
    // nothing.
    if (botao === 'Contatos') await this.atualizaDadosContatoCliente(cliente);
    if (botao === 'Cadastro') await this.atualizaDadosDocumentoCliente(cliente);
  }

  async atualizaDadosContatoCliente(cliente: ClienteModel): Promise<void> {
    await this.janelaService.abreJanela(AtualizaContatoClientePage, { cliente });
  }

  async atualizaDadosDocumentoCliente(cliente: ClienteModel): Promise<void> {
    await this.janelaService.abreJanela(CadastroClientePage, { cliente });
  }
}
