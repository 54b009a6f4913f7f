/*
 * Finds the promotions open to an order, given its client, company and price table, in two steps:
 * the table first decides whether promotions are restricted, and the query then takes that answer.
 */
import { inject, Service } from '@angular/core';
import { CondicoesDoCliente } from '../../pages/pedido/base/condicoes-do-cliente';
import type { ParteEscolhida } from '../../pages/pedido/base/detalhe-pedido.page';
import { PromocaoRepository } from '../../repositories/promocao.repository';
import { PromocoesPireth } from './promocoes-pireth';

@Service()
export class CondicoesPireth extends CondicoesDoCliente {
  private readonly promocaoRepository = inject(PromocaoRepository);
  private readonly promocoesPireth = inject(PromocoesPireth);

  /**
   * A part without a price table asks with 0; the default replaces undefined, not null.
   */
  override async promocoesDoPedido(clienteId: number, { empresaId, tabelaPrecoId = 0 }: ParteEscolhida) {
    const restringe = await this.promocoesPireth.restringePromocao(tabelaPrecoId);
    return this.promocaoRepository.findAllByPromocoesDisponiveisPedidoPireth(clienteId, restringe, empresaId);
  }
}
export default CondicoesPireth;
