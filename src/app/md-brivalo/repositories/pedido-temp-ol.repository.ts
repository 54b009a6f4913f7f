import { Service } from '@angular/core';
import { repositorioDe } from '../model/generic/generic.repository';

/** The sub-orders of the basket, one for each order and supplier. */
@Service()
export class PedidoTempOlRepository extends repositorioDe('pedido_temp_ol') {
  /** The first one of the order. */
  findOnePorPedidoTemp(pedidoTempId: number) {
    return this.findOneWithWhere('pedidoTempId = ? ORDER BY id', [pedidoTempId]);
  }

  findOnePorPedidoTempIdEFornecedor(pedidoTempId: number, fabricanteId: number) {
    return this.findOneBy({ pedidoTempId, fabricanteId });
  }
}
