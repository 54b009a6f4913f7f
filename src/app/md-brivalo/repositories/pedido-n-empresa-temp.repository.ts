import { Service } from '@angular/core';
import type { Trecho } from '../../public/providers/banco/trecho';
import { EnumStatusPedido } from '../model/pedido.model';
import { repositorioDe } from './generic.repository';

/** The stock locations of an order, each of which becomes an order of its own. */
@Service()
export class PedidoNEmpresaTempRepository extends repositorioDe('pedido_n_empresa_temp') {
  /** An order has the locations that its lines come from. Those that stay keep what was settled for them. */
  sqlSegueItens(pedidoTempId: number): Trecho[] {
    return [
      {
        sql: `DELETE FROM pedido_n_empresa_temp
               WHERE pedidoTempId = ?
                 AND codLocal NOT IN (SELECT COALESCE(codLocal, '') FROM item_pedido_temp WHERE pedidoTempId = ?)`,
        valores: [pedidoTempId, pedidoTempId],
      },
      {
        sql: `INSERT INTO pedido_n_empresa_temp
                (pedidoTempId, codLocal, nomeLocal, statusPedido, codigoPrazo, prazoDescricaoStr,
                 condicaoPagamentoIdStr, condicaoPagamentoDescricaoStr, observacaoPedido)
              SELECT it.pedidoTempId, COALESCE(it.codLocal, ''), COALESCE(NULLIF(MAX(lote.nomeLocal), ''), MAX(emp.fantasia), ''), ?,
                     0, '', '', '', ''
                FROM item_pedido_temp it
                LEFT JOIN estoque_lote lote
                       ON lote.produtoId = it.produtoId AND lote.empresaId = it.empresaId AND lote.codLocal = it.codLocal
                LEFT JOIN empresa emp ON emp.id = it.empresaId
               WHERE it.pedidoTempId = ?
                 AND COALESCE(it.codLocal, '') NOT IN (SELECT codLocal FROM pedido_n_empresa_temp WHERE pedidoTempId = ?)
               GROUP BY it.pedidoTempId, COALESCE(it.codLocal, '')`,
        valores: [EnumStatusPedido.ABERTO, pedidoTempId, pedidoTempId],
      },
    ];
  }
}
