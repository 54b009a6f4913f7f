/*
 * Gathers the four lists of choices from the local tables and gives them as sorted texts. busca
 * starts the four queries together, and textos turns a failed query into an empty list, so one
 * that fails costs its own list and not the others.
 */
import { inject, Service } from '@angular/core';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { ClienteBandeiraRepository, TipoNovoClienteRepository } from '../../../repositories/repositorios-simples';
import { VendedorRepository } from '../../../repositories/vendedor.repository';
import type { ListasDoCadastro } from './campos-do-cadastro';

/** The choices of the registration form. */
@Service()
export class BuscaListas {
  private readonly clienteBandeiraRepository = inject(ClienteBandeiraRepository);
  private readonly clienteRepository = inject(ClienteRepository);
  private readonly tipoNovoClienteRepository = inject(TipoNovoClienteRepository);
  private readonly vendedorRepository = inject(VendedorRepository);

  async busca(): Promise<ListasDoCadastro> {
    // The order of the results has to match the names taken from the array: all four are lists of
    // strings, so a swap would go unnoticed by the types.
    const [vendedores, ramosDeAtividades, redes, estabelecimentos] = await Promise.all([
      textos(this.vendedorRepository.findAll(), ({ id, nome }) => `${id} - ${nome}`),
      textos(
        this.clienteRepository.findAllDistinctSelectingBy(['descricaoRamoAtividade']),
        (cliente) => cliente.descricaoRamoAtividade,
      ),
      textos(this.clienteBandeiraRepository.findAll(), (bandeira) => bandeira.nomeBandeira),
      textos(this.tipoNovoClienteRepository.findAll(), (tipo) => tipo.tipoNome),
    ]);
    return { vendedores, ramosDeAtividades, redes, estabelecimentos };
  }
}

/** An account may lack a table, and before the first download they all are missing: then there is no choice. */
async function textos<L>(busca: Promise<L[]>, texto: (linha: L) => string | null): Promise<string[]> {
  const linhas = await busca.catch((erro: unknown) => {
    console.warn('Uma lista do cadastro não veio', erro);
    return [];
  });
  // A null or empty text becomes an empty array, which flatMap drops. With numeric comparison '9 -
  // B' comes before '10 - A'. Repeated texts are kept.
  return linhas.flatMap((l) => texto(l) || []).sort((a, b) => a.localeCompare(b, 'pt-BR', { numeric: true }));
}
