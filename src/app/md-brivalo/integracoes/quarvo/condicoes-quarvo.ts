/*
 * Takes the terms of an order from PrazosQuarvo, by client and part, both for the header and for a
 * single part. The two paths share one search, so they offer the same terms for the same part.
 */
import { inject, Service } from '@angular/core';
import type { ClienteModel } from '../../model/cliente.model';
import type { PedidoTempMultiEmpresaModel, PrazoModel } from '../../model/pedido.model';
import { CondicoesDoCliente, type VendaNoPrazo } from '../../pages/pedido/base/condicoes-do-cliente';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';
import { PrazosQuarvo } from './prazos-quarvo';

@Service()
export class CondicoesQuarvo extends CondicoesDoCliente {
  private readonly prazosQuarvo = inject(PrazosQuarvo);

  /**
   * The lack of a term is no ground for refusal here.
   */
  protected override recusaSemPrazo(): boolean {
    return false;
  }

  /**
   * A bonus order gets the same terms as a sale.
   */
  protected override prazosDoCabecalho(
    { id }: ClienteModel,
    _bonificado: boolean,
    parte: ParteEscolhida,
  ): Promise<readonly PrazoModel[]> {
    return this.prazosQuarvo.buscarCondicoesVenda(id, parte);
  }

  override prazosDaParte(parte: PedidoTempMultiEmpresaModel, { pedido }: VendaNoPrazo): Promise<readonly PrazoModel[]> {
    return this.prazosQuarvo.buscarCondicoesVenda(pedido.clienteId, parte);
  }
}
export default CondicoesQuarvo;
