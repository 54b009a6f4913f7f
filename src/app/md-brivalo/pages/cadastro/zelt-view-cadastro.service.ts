import { inject, Service } from '@angular/core';
import { ExternoUtil } from '../../../public/conta/externo.util';
import { ApiService, FalhaServidor } from '../../../public/lib/zumel/api.service';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { novoUuid } from '../../../public/util/novo-uuid';
import type {
  AutalizaContatoClienteDTO,
  CadastroClienteDTO,
  CadastroFileClienteDTO,
} from '../../model/cadastro-cliente.dto';

/** A client of the account, or a company that is none yet. */
export interface CadastroNoServidor {
  clienteId: number | null;
  razaoSocial: string;
  nomeFantasia: string;
  inscricaoEstadual: string;
  email: string;
  telefone: string;
  cep: string;
  logradouro: string;
  numero: string;
  bairro: string;
  cidade: string;
  uf: string;
}

const SEM_CONEXAO =
  'Sem conexão. O que você preencheu está guardado neste aparelho: envie de novo quando a internet voltar.';

const DEIXA = 'Deixar como chegou';
const ENVIA_OUTRO = 'Enviar outro';

/** Said of a finished form that did not arrive. */
export const ESPERA_CONEXAO = html`<b>Guardado neste aparelho!</b><br /><br />Não deu para enviar agora. Quando a
  internet voltar, envie pelo Início ou por Cadastros.`;

/**
 * False when no server has decided on the form: it has to wait on the device, and go again as it went, since it may have
 * arrived.
 */
export async function chegou(envio: Promise<void>): Promise<boolean> {
  try {
    await envio;
    return true;
  } catch (erro) {
    if (erro instanceof FalhaServidor && !erro.recusado) return false;
    throw erro;
  }
}

/** What a form is sent under. It stays with the form until an answer has come. */
export interface ChaveDoFormulario {
  chave: string;
  trocaChave: (nova: string) => unknown;
}

/** Registrations and contacts of clients on the server. */
@Service()
export class ZeltViewCadastroService {
  private readonly api = inject(ApiService);
  private readonly messageService = inject(MessageService);
  private readonly url = `${inject(ExternoUtil).ipZeltTecnologia}api/cadastro/`;

  /** Runs beside the typing, which it would not help any more after a while. */
  consultarClientePorCpfCnpj(cpfCnpj: string): Promise<CadastroNoServidor | null> {
    return this.api.get(`${this.url}cliente/${cpfCnpj.replace(/\W/g, '')}`, {
      semLoader: true,
      sinal: AbortSignal.timeout(5000),
    });
  }

  async enviaCadastro(
    cadastro: Partial<CadastroClienteDTO>,
    arquivos: CadastroFileClienteDTO,
    formulario: ChaveDoFormulario,
  ): Promise<void> {
    const corpo = new FormData();
    corpo.append('cadastro', JSON.stringify(cadastro));
    for (const [nome, imagens] of Object.entries(arquivos))
      for (const imagem of imagens) corpo.append(nome, imagem, `${nome}.png`);
    await this.enviaUmaVez('cliente', corpo, formulario);
  }

  async enviaContatos(contatos: AutalizaContatoClienteDTO): Promise<void> {
    await this.envia('contato', contatos);
  }

  /**
   * An answer may have got lost. Unchanged, the form counts once; what the seller has changed since can only be another
   * registration.
   */
  async enviaUmaVez(caminho: string, corpo: unknown, formulario: ChaveDoFormulario): Promise<void> {
    try {
      await this.envia(caminho, corpo, formulario.chave);
    } catch (erro) {
      if (!(erro instanceof FalhaServidor && erro.status === 409)) throw erro;
      const { botao } = await this.messageService.pergunta({
        imagem: 'atencao',
        texto: html`<b>Este cadastro já tinha chegado ao servidor, sem as suas últimas mudanças.</b><br /><br />
          Enviar outro com elas? A distribuidora recebe então os dois.`,
        botoes: [DEIXA, { text: ENVIA_OUTRO, cssClass: 'okButton' }],
      });
      if (botao === DEIXA) return;
      if (botao !== ENVIA_OUTRO) throw erro;
      const nova = novoUuid();
      await formulario.trocaChave(nova);
      await this.envia(caminho, corpo, nova);
    }
  }

  private async envia(caminho: string, corpo: unknown, chave?: string): Promise<void> {
    try {
      await this.api.post(this.url + caminho, corpo, { chave, exige: chave && 'id' });
    } catch (erro) {
      if (!(erro instanceof FalhaServidor && erro.semConexao)) throw erro;
      throw new FalhaServidor(0, SEM_CONEXAO);
    }
  }
}
