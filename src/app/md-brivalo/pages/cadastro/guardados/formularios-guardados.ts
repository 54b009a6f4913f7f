/*
 * Presents the drafts of the registration and contact forms as one list from which each can be
 * sent or reopened. The start of a draft's id decides between the two kinds, and for contacts the
 * rest of the id is the client's number. A draft counts as finished once it has an envio, and that
 * is what gets sent. Sending reads the draft afresh and deletes it only after the sending has
 * succeeded, so a failure leaves it in the list.
 */
import { inject, Service } from '@angular/core';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import type { ClienteModel } from '../../../model/cliente.model';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { RascunhoFormularioRepository } from '../../../repositories/rascunho-formulario.repository';
import type { ContatosComecados } from '../atualiza-contato-cliente/atualiza-contato-cliente.page';
import { EnvioDeContatos } from '../atualiza-contato-cliente/envio-de-contatos';
import { arquivosDe, type CadastroComecado } from '../cadastro-cliente/campos-do-cadastro';
import { ZeltViewCadastroService } from '../zelt-view-cadastro.service';
import { cadastroGuardado, type CadastroGuardado, type GuardaDeCadastros } from './guarda-de-cadastros';

/** The name of such a draft has the client's id behind it. */
const CONTATOS = 'contatos ';

/** The common forms, as their drafts. */
@Service()
export class FormulariosGuardados implements GuardaDeCadastros {
  private readonly cadastroService = inject(ZeltViewCadastroService);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly envioDeContatos = inject(EnvioDeContatos);
  private readonly janelaService = inject(JanelaService);
  private readonly rascunhoRepository = inject(RascunhoFormularioRepository);

  async lista(): Promise<CadastroGuardado[]> {
    // Asks just for the parts the list shows, which leaves the pictures of a registration unread.
    const formularios = await this.rascunhoRepository.findFormularios<CadastroComecado & ContatosComecados>(
      ['cadastro', 'contatos'],
      ['dados', 'existe', 'contatos', 'envio'],
    );
    // Drafts with contatos are contact forms, the others registrations. One that has neither
    // contatos nor dados yields an empty array, which flat() below removes.
    const guardados = [...formularios].map(async ([id, { dados, existe, contatos, envio }]) => {
      const pronto = Boolean(envio);
      if (contatos) return cadastroGuardado(id, (await this.clienteDe(id, contatos)).razaoSocial, ['Contatos'], pronto);
      if (!dados) return [];
      const detalhes = [existe ? 'Atualização' : 'Cadastro', dados.cpfCnpj];
      return cadastroGuardado(id, dados.razaoSocial || dados.nomeFantasia || '', detalhes, pronto);
    });
    return (await Promise.all(guardados)).flat();
  }

  /** The finished registration with this CPF or CNPJ, apart from the form that asks. */
  async doNumero(cpfCnpj: string, menos: string): Promise<{ id: string; nome: string } | undefined> {
    const formularios = await this.rascunhoRepository.findFormularios<CadastroComecado>(
      ['cadastro'],
      ['dados', 'envio'],
    );
    // An unfinished form with the same number does not count, nor does the one named by menos,
    // which would otherwise find itself.
    const achado = [...formularios].find(
      ([id, { dados, envio }]) => id !== menos && envio && dados?.cpfCnpj === cpfCnpj,
    );
    return achado && { id: achado[0], nome: achado[1].dados?.razaoSocial || cpfCnpj };
  }

  /**
   * A throw while sending skips the deletion. So does false, which means the draft has no envio at
   * this moment.
   */
  async envia(id: string): Promise<void> {
    const enviado = await (id.startsWith(CONTATOS) ? this.enviaContatos(id) : this.enviaCadastro(id));
    if (enviado) await this.rascunhoRepository.deleteBy({ formulario: id });
  }

  /** False when another window has sent it, or changes it. */
  private async enviaContatos(id: string): Promise<boolean> {
    const { envio } = await this.rascunhoRepository.findPartes<ContatosComecados>(id);
    if (envio) await this.envioDeContatos.envia(envio);
    return Boolean(envio);
  }

  private async enviaCadastro(id: string): Promise<boolean> {
    // Reads all parts this time, since arquivosDe needs the pictures too.
    const cadastro = await this.rascunhoRepository.findPartes<CadastroComecado>(id);
    const { envio, chave = '' } = cadastro;
    if (!envio) return false;
    // Replaces only the key in the kept draft. The next attempt reads the draft again and so goes
    // out under the new key, even when the answer to this one was lost.
    const trocaChave = (nova: string) =>
      this.rascunhoRepository.troca(id, [{ parte: 'chave', conteudo: JSON.stringify(nova) }]);
    await this.cadastroService.enviaCadastro(envio, arquivosDe(cadastro), { chave, trocaChave });
    return true;
  }

  async abre(id: string): Promise<void> {
    // Both pages are imported only here, when one is opened; the imports at the top bring in
    // nothing but their types. Contacts are opened with their client, a registration with the id
    // of its draft.
    if (id.startsWith(CONTATOS)) {
      const { contatos = {} } = await this.rascunhoRepository.findPartes<ContatosComecados>(id);
      const cliente = await this.clienteDe(id, contatos);
      const { AtualizaContatoClientePage } = await import('../atualiza-contato-cliente/atualiza-contato-cliente.page');
      await this.janelaService.abreJanela(AtualizaContatoClientePage, { cliente });
    } else {
      const { CadastroClientePage } = await import('../cadastro-cliente/cadastro-cliente.page');
      await this.janelaService.abreJanela(CadastroClientePage, { guardado: id });
    }
  }

  /** The last download may have left him out. */
  private async clienteDe(id: string, contatos: ContatosComecados['contatos']): Promise<ClienteModel> {
    // 'contatos 7' without its first nine characters leaves '7', and so client 7.
    const clienteId = Number(id.slice(CONTATOS.length));
    // What the draft itself knows of the client stands in when the repository does not find him;
    // without a razao he is called 'Cliente 7'.
    const { razao: razaoSocial = `Cliente ${clienteId}`, fantasia, cnpj: cpfCnpj } = contatos;
    const guardado = { id: clienteId, razaoSocial, fantasia, cpfCnpj } as ClienteModel;
    return (await this.clienteRepository.findOne(clienteId)) ?? guardado;
  }
}
