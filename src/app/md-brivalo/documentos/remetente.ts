import { inject, Service } from '@angular/core';
import type { Dado } from '../../public/arquivos/documento';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { DateUtil } from '../../public/util/date.util';

/** Who hands a paper to a client, and on which day. */
@Service()
export class Remetente {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private readonly dateUtil = inject(DateUtil);

  dados(): readonly Dado[] {
    return [
      ['Data', this.dateUtil.hoje()],
      ['Vendedor', this.cargaInicialUtil.dadosGerais.vendedorEscolhido.vendedorNome],
    ];
  }
}
