import { inject, Service } from '@angular/core';
import type { AutalizaContatoClienteDTO } from '../../../model/cadastro-cliente.dto';
import type { ClienteContatoModel } from '../../../model/cliente.model';
import { ClienteContatoRepository } from '../../../repositories/repositorios-simples';
import { ZeltViewCadastroService } from '../zelt-view-cadastro.service';
import { CONTATOS } from './campos-do-contato';

const TELEFONE = { tipoContato: 2, descricaoTipoContato: 'Telefone' };
const EMAIL = { tipoContato: 6, descricaoTipoContato: 'E-mail' };
const VALORES = [
  ['fixo', TELEFONE],
  ['celulara', TELEFONE],
  ['celularb', TELEFONE],
  ['emaila', EMAIL],
  ['emailb', EMAIL],
] as const;

/** The way of a client's contact persons to the server. */
@Service()
export class EnvioDeContatos {
  private readonly cadastroService = inject(ZeltViewCadastroService);
  private readonly clienteContatoRepository = inject(ClienteContatoRepository);

  async envia(contatos: AutalizaContatoClienteDTO): Promise<void> {
    await this.cadastroService.enviaContatos(contatos);
    await this.anota(contatos);
  }

  /** The order header finds them until the next download brings them. */
  async anota(contatos: AutalizaContatoClienteDTO): Promise<void> {
    const clienteId = contatos.cod_cliente!;
    const conhecidos = new Set(
      (await this.clienteContatoRepository.findAllBy({ clienteId })).map(({ contato }) => contato),
    );
    const novos = CONTATOS.flatMap((n) =>
      VALORES.map(([campo, tipo]) => ({
        ...tipo,
        clienteId,
        principal: 0,
        contato: contatos[`${campo}${n}`] ?? '',
        responsavelContato: contatos[`nome${n}`] ?? '',
      })),
    ).filter(({ contato }) => contato && !conhecidos.has(contato));
    for (const contato of novos) await this.insereRegistroNoBanco(contato);
  }

  async insereRegistroNoBanco(novoContato: Partial<ClienteContatoModel>): Promise<void> {
    await this.clienteContatoRepository.save(novoContato);
  }
}
