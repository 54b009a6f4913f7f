/*
 * Finds the text of a setting by its key, through leUmaVez under a name that includes that key, so
 * settings do not mix; a missing row and a null value both give undefined.
 */
import { inject, Service } from '@angular/core';
import { LeUmaVez } from '../repositories/le-uma-vez';
import { ParametrosRepository } from '../repositories/repositorios-simples';

/** The text settings of the account that come with its tables. */
@Service()
export class ConfiguracaoZeltUtil {
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly parametrosRepository = inject(ParametrosRepository);

  buscar(chave: string): Promise<string | undefined> {
    return this.leUmaVez.le(`parametro ${chave}`, async () => {
      const [parametro] = await this.parametrosRepository.findAllBySeExiste({ chave });
      return parametro?.valor ?? undefined;
    });
  }
}
