/*
 * Takes the promotions offered for the whole order from the client and the chosen company, and
 * leaves all other conditions to the base class. The default export serves the lazy import in SAP.
 */
import { inject, Service } from '@angular/core';
import { CondicoesDoCliente } from '../../pages/pedido/base/condicoes-do-cliente';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';
import { PromocaoRepository } from '../../repositories/promocao.repository';

@Service()
export class CondicoesSap extends CondicoesDoCliente {
  private readonly promocaoRepository = inject(PromocaoRepository);

  override promocoesDoPedido(clienteId: number, { empresaId }: ParteEscolhida) {
    return this.promocaoRepository.findAllByClienteAndNotInKit(clienteId, empresaId);
  }
}
export default CondicoesSap;
