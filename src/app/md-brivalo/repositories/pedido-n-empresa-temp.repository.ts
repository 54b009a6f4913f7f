import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

/** The stock locations of an order, each of which becomes an order of its own. */
@Service()
export class PedidoNEmpresaTempRepository extends repositorioDe('pedido_n_empresa_temp') {
  /** Called before a line is deleted: the last line from a location takes the location along. */
  async deleteWithPedidoNEmpresa(pedidoTempId: number, codLocal: string): Promise<void> {
    const daqui = 'pedidoTempId = ? AND codLocal = ?';
    await this.deleteWithWhere(`${daqui} AND (SELECT COUNT(*) FROM item_pedido_temp WHERE ${daqui}) <= 1`, [
      pedidoTempId,
      codLocal,
      pedidoTempId,
      codLocal,
    ]);
  }
}
