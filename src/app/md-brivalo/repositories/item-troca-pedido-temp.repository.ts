import { Service } from '@angular/core';
import { RepositorioItens } from './repositorio-itens';

@Service()
export class ItemTrocaPedidoTempRepository extends RepositorioItens<'item_troca_pedido_temp'> {
  constructor() {
    super('item_troca_pedido_temp');
  }
}
