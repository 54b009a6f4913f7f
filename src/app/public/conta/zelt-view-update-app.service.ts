import { Service } from '@angular/core';
import { GenericVelkorService } from '../lib/zumel/generic.service';

/** Tells the server which version a device runs. */
@Service()
export class ZeltViewUpdateAppService extends GenericVelkorService {
  constructor() {
    super('api/versao');
  }

  /** The answer names the newest version. */
  salvarUpdateApp(
    aparelhoId: string,
    versaoAplicativo: string,
    vendedorId: number,
    plataforma: string,
    versaoPlataforma: string,
    modeloDispositivo: string,
  ): Promise<{ versaoAtual?: string }> {
    const params = { aparelhoId, versaoAplicativo, vendedorId, plataforma, versaoPlataforma, modeloDispositivo };
    return this.put({ url: 'salvar', params });
  }
}
