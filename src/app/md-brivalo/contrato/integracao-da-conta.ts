import { inject, InjectionToken, Service } from '@angular/core';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import type { Integracao } from './integracao';

/** Finds the record of an account, by its `emTipoIntegracao` and `identificadorConta`. */
export const INTEGRACAO_DE = new InjectionToken<(tipo: string, conta: string) => Integracao>('INTEGRACAO_DE');

/** What is different for the account that is logged in. Ask at each use: another one may log in while the app runs. */
@Service()
export class IntegracaoDaConta {
  private readonly integracaoDe = inject(INTEGRACAO_DE);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  get atual(): Integracao {
    const { emTipoIntegracao, identificadorConta } = this.cargaInicialUtil.dadosGerais;
    return this.integracaoDe(emTipoIntegracao, identificadorConta);
  }
}
