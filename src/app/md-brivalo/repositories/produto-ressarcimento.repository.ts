/*
 * Finds the PRODUTO_RESSARCIMENTO row of a client and product in the price table that the given
 * price belongs to.
 */
import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

@Service()
export class ProdutoRessarcimentoRepository extends repositorioDe('PRODUTO_RESSARCIMENTO') {
  findPercentualDescontoRessarcimento(clienteId: number, produtoId: number, preco: { tabelaPrecoId: number }) {
    return this.findOneBy({ clienteId, produtoId, tabelaPrecoId: preco.tabelaPrecoId });
  }
}
