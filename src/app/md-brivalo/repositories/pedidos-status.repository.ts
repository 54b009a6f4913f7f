/*
 * Lists the order statuses typed in a period and, where the table of returns exists, adds the
 * client by going from the status to the return, the order and the client.
 */
import { Service } from '@angular/core';
import { onde, sql } from '../../public/providers/banco/trecho';
import { type Periodo, periodo } from '../../public/util/periodo';
import type { LinhaDe } from '../model/linha';
import { doVendedor } from './do-vendedor';
import { repositorioDe } from './generic.repository';

/** With its client, where the account tells which order it is. */
export type PedidoStatus = LinhaDe<'pedidos_status'> & {
  /**
   * These three are absent without the table of returns, and null where no order was found.
   */
  clienteId?: number | null;
  razaoSocial?: string | null;
  fantasia?: string | null;
};

@Service()
export class PedidosStatusRepository extends repositorioDe('pedidos_status') {
  /** What was typed in the period, by one seller or by all; the newest first. */
  async findAllDoPeriodo({ inicio, fim }: Periodo, vendedorId?: number): Promise<PedidoStatus[]> {
    const digitados = onde([periodo('data_digitacao', inicio, fim), doVendedor('cod_vendedor', vendedorId)]);
    // Naming a table that does not exist would make the whole query fail.
    const comRetorno = await this.sqliteProvider.existeTabela('retorno_status_pedido');
    // Grouping leaves one order for each returned number, so several returns cannot repeat a
    // status row. The left joins keep statuses without an order.
    const cliente =
      comRetorno &&
      sql`LEFT JOIN (SELECT pedidoIdRetorno, MAX(pedidoTempId) AS pedidoId FROM retorno_status_pedido
                      GROUP BY pedidoIdRetorno) ret ON ret.pedidoIdRetorno = st.cod_pedido
          LEFT JOIN pedido ped ON ped.id = ret.pedidoId
          LEFT JOIN CLIENTE cli ON cli.id = ped.clienteId`;
    // The id settles the order of rows with the same typing date.
    return this.findGeneric(
      sql`SELECT st.* ${comRetorno && sql`, ped.clienteId, cli.razaoSocial, cli.fantasia`}
            FROM pedidos_status st ${cliente}${digitados} ORDER BY st.data_digitacao DESC, st.id DESC`,
    );
  }
}
