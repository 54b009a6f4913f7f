import { inject, Service } from '@angular/core';
import { ExternoUtil } from '../../public/conta/externo.util';
import { GenericService } from '../../public/lib/zumel/generic.service';

/** For integrations: a basket as it is given. The app itself sends with `EnvioDaCestaOl`, which checks and marks it. */
@Service()
export class ZeltViewApiPedidoCestaOlService extends GenericService {
  protected override apiUrl = inject(ExternoUtil).ipZeltTecnologia;

  /** False when the basket did not go, whatever the reason. `chave` stands for this basket, so that twice counts once. */
  async postPedidoOlSave(pedidoOl: object, chave?: string): Promise<boolean> {
    try {
      await this.genericPostOptions('api/pedidoTemp/pedidoOl/salvar', pedidoOl, { chave });
      return true;
    } catch (erro) {
      console.warn('A cesta do operador logístico não saiu', erro);
      return false;
    }
  }
}
