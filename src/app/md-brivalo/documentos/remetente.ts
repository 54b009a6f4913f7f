import { inject, Service } from '@angular/core';
import type { Dado } from '../../public/arquivos/documento';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { DateUtil } from '../../public/util/date.util';

/** Who hands a paper to a client, and on which day. */
@Service()
export class Remetente {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);

  /** `vendedor`: of the order that the paper belongs to; without one it is who works here. */
  dados(vendedor = this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorNome): readonly Dado[] {
    return [
      ['Data', this.dateUtil.hoje()],
      ['Vendedor', vendedor],
    ];
  }
}
