import { inject, Service } from '@angular/core';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { tipoDaPessoa } from './tipo-da-pessoa';

const NOVO_CADASTRO = 'Novo cadastro';

/** A form as it stands. */
export interface Comecado {
  /** Of its client, once it was complete. */
  numero: string | undefined;
  nome: string | undefined;
  /** It holds more than was looked up. */
  digitou: boolean;
}

/** What the seller has typed for one client must not be sent for another, though it stays when a number is corrected. */
@Service()
export class OutroCliente {
  private readonly messageService = inject(MessageService);

  /** Whether the form is begun anew with this number, under a key of its own. Nobody asks where nothing would be lost. */
  async comeca(cpfCnpj: string, { numero, nome, digitou }: Comecado): Promise<boolean> {
    if (!numero || numero === cpfCnpj || !tipoDaPessoa(cpfCnpj)) return false;
    if (!digitou) return true;
    const { botao } = await this.messageService.pergunta({
      imagem: 'atencao',
      texto: html`Este cadastro foi começado para <b>${nome || numero}</b>.<br /><br />
        Começar outro, ou só corrigir o número?`,
      botoes: ['Corrigir o número', { text: NOVO_CADASTRO, cssClass: 'apaga' }],
    });
    return botao === NOVO_CADASTRO;
  }
}
