import { inject, Service } from '@angular/core';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';
import { soAgenda } from '../../public/conta/edicao';
import type { Estado } from '../../public/lista/estado.component';
import { EnumStatusAgendamento, ESTADOS_DA_AGENDA } from '../model/agenda.model';

/** What the states of a visit are called at the account. */
@Service()
export class EstadosDaAgenda {
  private readonly cargaInicialUtil = inject(CargaInicialUtil);

  /** Who sells nothing has done what he came for. */
  de(estado: number): Estado {
    const { NAO_VENDA } = EnumStatusAgendamento;
    const feita = estado === NAO_VENDA && soAgenda(this.cargaInicialUtil.dadosGerais);
    return feita ? { ...ESTADOS_DA_AGENDA[NAO_VENDA], texto: 'Visita feita' } : ESTADOS_DA_AGENDA[estado];
  }
}
