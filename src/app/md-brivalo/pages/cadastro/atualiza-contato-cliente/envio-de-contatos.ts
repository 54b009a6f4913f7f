/*
 * Sends a client's contacts through the cadastro service and then writes them to the device's
 * contact table. envia does both in that order: when the sending rejects, anota is not reached and
 * the table stays as it was. anota can also be called alone; it turns the numbered form fields
 * into rows, removes the rows they replace and saves the rest.
 */
import { inject, Service } from '@angular/core';
import type { AutalizaContatoClienteDTO } from '../../../model/cadastro-cliente.dto';
import type { ClienteContatoModel } from '../../../model/cliente.model';
import { ClienteContatoRepository } from '../../../repositories/repositorios-simples';
import { semCaixaNemAcento } from '../../../../public/util/contem-texto';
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

  /** The order header finds them until the next download brings them. What a person had of a kind gives way to what was sent of it. */
  async anota(contatos: AutalizaContatoClienteDTO): Promise<void> {
    const clienteId = contatos.cod_cliente!;
    // One row per person and field: for an n of 1, 'fixo' gives the row of fixo1 with the name in
    // nome1. Empty values are dropped, so a field left blank replaces nothing.
    const enviados = CONTATOS.flatMap((n) =>
      VALORES.map(([campo, tipo]) => ({
        ...tipo,
        clienteId,
        principal: 0,
        contato: contatos[`${campo}${n}`] ?? '',
        responsavelContato: contatos[`nome${n}`] ?? '',
      })),
    ).filter(({ contato }) => contato);
    const trocados = new Set(enviados.map(chaveDoContato));
    const conhecidos = new Set<string>();
    for (const antigo of await this.clienteContatoRepository.findAllBy({ clienteId })) {
      const { id, contato, principal, responsavelContato } = antigo;
      // A row with no name or marked principal stays, as does a kind that was not sent: a new
      // phone of a person leaves his e-mails alone. The values that stay are collected, so that
      // the same value is not inserted beside them.
      if (responsavelContato?.trim() && !principal && trocados.has(chaveDoContato(antigo)))
        await this.clienteContatoRepository.delete(id);
      else conhecidos.add(contato);
    }
    for (const contato of enviados.filter(({ contato }) => !conhecidos.has(contato)))
      await this.insereRegistroNoBanco(contato);
  }

  async insereRegistroNoBanco(novoContato: Partial<ClienteContatoModel>): Promise<void> {
    await this.clienteContatoRepository.save(novoContato);
  }
}

function chaveDoContato({
  responsavelContato,
  tipoContato,
}: Pick<ClienteContatoModel, 'responsavelContato' | 'tipoContato'>): string {
  // A null name and a blank one give the same key.
  return `${tipoContato} ${semCaixaNemAcento((responsavelContato ?? '').trim())}`;
}
