import { inject, Service } from '@angular/core';
import { ParametrosRepository } from '../repositories/repositorios-simples';

/** The text settings of the account that come with its tables. */
@Service()
export class ConfiguracaoZeltUtil {
  private readonly parametrosRepository = inject(ParametrosRepository);

  async buscar(chave: string): Promise<string | undefined> {
    if (!(await this.parametrosRepository.tableExists())) return undefined;
    return (await this.parametrosRepository.findOneBy({ chave }))?.valor ?? undefined;
  }
}
