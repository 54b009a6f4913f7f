/*
 * Gathers the contacts known for one company from its stored visits and client rows. Both are read
 * by cnpj and merged by name, with visits ahead of client rows, so a visit's details win where
 * both know the same person.
 */
import { inject, Service } from '@angular/core';
import type { AgendamentoVisitasModel, VisitasModel } from '../../model/visitas.model';
import { ClientesVisitaRepository } from '../../repositories/repositorios-de-visitas';
import { VisitasRepository } from '../../repositories/visitas.repository';

export type ContatoConhecido = Partial<
  Pick<
    VisitasModel,
    'nomeContatoUm' | 'telefoneContatoUm' | 'emailContatoUm' | 'cargoContatoUm' | 'departamentoContatoUm'
  >
> & { nomeContatoUm: string };

/** Whom the technicians have met at a company before. */
@Service()
export class BuscaContatos {
  private readonly clientesRepository = inject(ClientesVisitaRepository);
  private readonly visitasRepository = inject(VisitasRepository);

  /** Each name once, the last one met first. */
  async busca({ cnpj }: AgendamentoVisitasModel): Promise<ContatoConhecido[]> {
    const visitas = await this.visitasRepository.findAllDoCnpj(cnpj);
    const clientes = await this.clientesRepository.findAllBy({ cnpj });
    const contatos = new Map<string, ContatoConhecido>();
    for (const contato of [...visitas, ...clientes]) {
      const nome = contato.nomeContatoUm;
      // The first row with a name wins and sets its place in the list; rows without a name are
      // skipped.
      if (nome && !contatos.has(nome)) contatos.set(nome, contatoDe(contato));
    }
    return [...contatos.values()];
  }
}

/**
 * Copies the contact fields alone. The result is spread over an open visit, where a whole row
 * would bring along its own id.
 */
export function contatoDe(linha: ContatoConhecido): ContatoConhecido {
  const { nomeContatoUm, telefoneContatoUm, emailContatoUm, cargoContatoUm, departamentoContatoUm } = linha;
  return { nomeContatoUm, telefoneContatoUm, emailContatoUm, cargoContatoUm, departamentoContatoUm };
}
