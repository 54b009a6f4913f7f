import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../conta/carga-inicial.util';

/** What the customer's Protheus server wants with every request. */
@Service()
export class ProtheusService {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  get headers(): Record<string, string> {
    return { 'Content-Type': 'application/json', ...this.cargaInicialUtil.dadosGerais.headersProtheus };
  }
}
