import { inject, Service } from '@angular/core';
import { Rede } from '../aparelho/rede';
import { semResposta } from '../lib/zumel/api.service';

/**
 * The first way of a record to the server. Until then its row has `naoSaiu`, and the seller can take it back; what was on
 * its way once may have arrived, whatever came back.
 */
@Service()
export class SaidaDoAparelho {
  private readonly rede = inject(Rede);

  /**
   * `passo` stores that the record is on its way, and answers nothing where the seller has taken it back since the run
   * began. He need not wait for the run. A server out of reach is not tried.
   */
  async anota({ naoSaiu }: { naoSaiu: number | null }, url: string, passo: () => Promise<unknown>): Promise<void> {
    if (!naoSaiu) return;
    if (!(await this.rede.alcanca(url))) throw semResposta(url);
    if (!(await passo())) throw new Error('O registro foi desfeito.');
  }
}
