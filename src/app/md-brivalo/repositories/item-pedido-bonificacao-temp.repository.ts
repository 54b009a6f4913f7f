/*
 * Binds the shared line queries of RepositorioItens to the table ITEM_PEDIDO_BONIFICACAO_TEMP.
 */
import { Service } from '@angular/core';
import { RepositorioItens } from './repositorio-itens';

@Service()
export class ItemPedidoBonificacaoTempRepository extends RepositorioItens<'ITEM_PEDIDO_BONIFICACAO_TEMP'> {
  constructor() {
    super('ITEM_PEDIDO_BONIFICACAO_TEMP');
  }
}
