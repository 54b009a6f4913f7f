import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { arredonda } from '../../public/util/arredonda';
import { IntegracaoDaConta } from '../contrato/integracao-da-conta';
import type { VerbaRetidaModel, VerbaVendedorModel } from '../model/pedido.model';
import { queMaisConsomem, verbaDisponivel, type VerbaExcedida, verbaTemLimite } from '../regras/verba';
import { VerbaRetidaRepository } from '../repositories/verba-retida.repository';
import { VerbaVendedorRepository } from '../repositories/verba-vendedor.repository';
import { PedidoUtil } from './pedido.util';

/** The budgets of a seller, first company first, and what orders hold back of them. */
export interface VerbasDoVendedor {
  doVendedor: readonly VerbaVendedorModel[];
  retidos: readonly (Pick<VerbaRetidaModel, 'empresaId' | 'valorVerba'> & Partial<VerbaRetidaModel>)[];
}

@Service()
export class VerbaUtil {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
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
      this.verbaRetidaRepository.findAllDoVendedor(vendedorId),
    ]);
    return { doVendedor, retidos };
  }

  /** What the open order takes of a company's budget beyond what the seller has, where the account bounds it. */
  verbaExcedida(verbas: VerbasDoVendedor): VerbaExcedida | undefined {
    const { pedidosTempMultiempresa, produtosBonificados, produtosInseridosPedido } = this.pedidoUtil;
    const bonus = produtosBonificados().length > 0;
    if (!verbaTemLimite(this.integracaoDaConta.atual, this.validaFlagsUtil, bonus)) return undefined;
    const partes = new Set(pedidosTempMultiempresa().map(({ id }) => id));
    return verbas.retidos
      .filter(({ pedidoTempMultiempresaId = 0, valorVerba }) => valorVerba < 0 && partes.has(pedidoTempMultiempresaId))
      .map(({ empresaId, valorVerba }) => {
        const depois = this.verbaDisponivel(verbas, empresaId);
        const disponivel = arredonda(depois - valorVerba, this.validaFlagsUtil.casasDecimais);
        const linhas = [...produtosInseridosPedido(), ...produtosBonificados()];
        return { consumo: -valorVerba, disponivel, itens: queMaisConsomem(linhas, empresaId) };
      })
      .find(({ consumo, disponivel }) => consumo > disponivel);
  }

  verbaDisponivel(verbas: VerbasDoVendedor, empresaId: number): number {
    return verbaDisponivel(verbas, empresaId, this.validaFlagsUtil, this.validaFlagsUtil.casasDecimais);
  }
}
