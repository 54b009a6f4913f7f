import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { VerbaRetidaModel, VerbaVendedorModel } from '../model/pedido.model';
import { verbaDisponivel } from '../regras/verba';
import { VerbaRetidaRepository } from '../repositories/verba-retida.repository';
import { VerbaVendedorRepository } from '../repositories/verba-vendedor.repository';
import { PedidoUtil } from './pedido.util';

/** The budgets of a seller, first company first, and what orders hold back of them. */
export interface VerbasDoVendedor {
  doVendedor: readonly VerbaVendedorModel[];
  retidos: readonly Pick<VerbaRetidaModel, 'empresaId' | 'valorVerba'>[];
}

@Service()
export class VerbaUtil {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly verbaVendedorRepository = inject(VerbaVendedorRepository);
  private readonly verbaRetidaRepository = inject(VerbaRetidaRepository);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  /** Hides the input for the discount that is paid from the budget. */
  desabilitaInputDescontoVerba = false;

  /** With what the header writes under way hold back. */
  carregarVerbas(vendedorId: number): Promise<VerbasDoVendedor> {
    return this.pedidoUtil.aposGravar(() => this.leVerbas(vendedorId));
  }

  /** As the rows have it now. */
  async leVerbas(vendedorId: number): Promise<VerbasDoVendedor> {
    const [doVendedor, retidos] = await Promise.all([
      this.verbaVendedorRepository.findAllByOrderingBy(['empresaId', 'id'], { vendedorId }),
      this.verbaRetidaRepository.findAll(),
    ]);
    return { doVendedor, retidos };
  }

  verbaDisponivel(verbas: VerbasDoVendedor, empresaId: number): number {
    return verbaDisponivel(verbas, empresaId, this.validaFlagsUtil, this.validaFlagsUtil.casasDecimais);
  }
}
