import { inject, Service } from '@angular/core';
import { LeUmaVez } from '../../repositories/le-uma-vez';
import { TabelaPrecoPromocaoRepository } from './repositories/repositorios-simples';

/** Which promotions an order can have. */
@Service()
export class PromocoesPireth {
  private readonly leUmaVez = inject(LeUmaVez);
  private readonly tabelaPrecoPromocaoRepository = inject(TabelaPrecoPromocaoRepository);

  /** A price table with promotions of its own leaves only those that are tied to a price table. */
  restringePromocao(tabelaPrecoId: number): Promise<boolean> {
    return this.leUmaVez.le(`promoções da tabela ${tabelaPrecoId}`, async () => {
      return (await this.tabelaPrecoPromocaoRepository.findAllBySeExiste({ idCondicao: tabelaPrecoId })).length > 0;
    });
  }
}
