import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { repositorioDe } from './generic.repository';
import type { ProdutoModel } from '../model/produto.model';

@Service()
export class ItensComboPedidoTempRepository extends repositorioDe('ITENS_COMBO_PEDIDO_TEMP') {
  /** The products that the order takes from its combos; `id` is that of the product. */
  findAllWithWhereProdutosCombo(pedidoTempId: number) {
    return this.findGeneric<ProdutoModel & { codigoCombo: string; quantidadeComprada: number }>(
      `SELECT prod.*, itens.codigoCombo, itens.quantidadeComprada
         FROM ITENS_COMBO_PEDIDO_TEMP itens JOIN PRODUTO prod ON prod.id = itens.produtoId
        WHERE itens.pedidoTempId = ? ORDER BY ${semAcento('prod.nome')}, itens.id`,
      [pedidoTempId],
    );
  }
}
