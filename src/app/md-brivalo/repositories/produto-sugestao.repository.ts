import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

/** The products that the distributor features. Only some accounts have them. */
@Service()
export class ProdutoSugestaoRepository extends repositorioDe('PRODUTO_SUGESTAO') {
  /** Whether an order lacks one of them. */
  async faltaNoPedido(pedidoTempId: number): Promise<boolean> {
    if (!(await this.tableExists())) return false;
    const faltam = await this.findGeneric(
      `SELECT sug.produtoId
         FROM PRODUTO_SUGESTAO sug
        WHERE NOT EXISTS (SELECT 1 FROM item_pedido_temp it
                           WHERE it.pedidoTempId = ? AND it.produtoId = sug.produtoId)
        LIMIT 1`,
      [pedidoTempId],
    );
    return faltam.length > 0;
  }
}
