import { Service } from '@angular/core';
import { emLista, sql, type Trecho } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

/** The ERP states in which an order still holds its budget. */
export const STATUS_RETENCAO = [0, 1, 2, 16, 17, 18, 25];
const FATURADO = 1;

/** The ERP has neither billed nor refused the order. */
export function emAndamento({ status }: { status: number }): boolean {
  return status !== FATURADO && STATUS_RETENCAO.includes(status);
}

/** Whether a row `verba` may go. One without a status belongs to an order that was not sent. */
export function verbaLiberada(listaStatusRetencao: readonly number[]): Trecho {
  return sql`verba.statusPedido IS NOT NULL AND NOT (${emLista('verba.statusPedido', listaStatusRetencao)})
    OR verba.retornoPedidoId IN (
            SELECT retorno.pedidoTempId FROM retorno_status_pedido retorno WHERE retorno.status = 1)`;
}

/** The budget that orders hold until the ERP has settled them, a row for each company part. */
@Service()
export class VerbaRetidaRepository extends repositorioDe('verba_retida') {
  /** A supervisor's device has orders of several sellers. */
  findAllDoVendedor(vendedorId: number): Promise<LinhaDe<'verba_retida'>[]> {
    return this.findAllWithWhere('COALESCE(vendedorId, ?) = ?', [vendedorId, vendedorId]);
  }

  /** The server's numbers of the orders that hold budget. */
  async findPedidosEnviados(): Promise<number[]> {
    const linhas = await this.findAllWithWhere('retornoPedidoId > 0');
    return linhas.flatMap(({ retornoPedidoId }) => retornoPedidoId ?? []);
  }

  /**
   * Releases what these orders hold, unless the ERP still knows them: one that it has deleted gets no state any more.
   * Accounts that lack one of the tables can't tell.
   */
  async liberaDesconhecidos(pedidosIds: readonly number[]): Promise<void> {
    const tabelas = ['pedido', 'retorno_status_pedido'];
    const existem = await Promise.all(tabelas.map((tabela) => this.sqliteProvider.existeTabela(tabela)));
    if (existem.includes(false)) return;
    await this.deleteWithWhere(
      sql`${emLista('retornoPedidoId', pedidosIds)}
          AND NOT EXISTS (SELECT 1 FROM pedido WHERE id = verba_retida.retornoPedidoId)
          AND NOT EXISTS (SELECT 1 FROM retorno_status_pedido WHERE pedidoTempId = verba_retida.retornoPedidoId)`,
    );
  }

  /** What orders deleted from the device have left behind, unless the ERP still holds it. */
  findAllVerbaPedidoTempParaExclusao(): Promise<LinhaDe<'verba_retida'>[]> {
    return this.findGeneric(
      sql`SELECT verba.* FROM verba_retida verba
           WHERE verba.pedidoTempMultiempresaId NOT IN (SELECT id FROM pedido_temp_multiempresa)
             AND (COALESCE(verba.retornoPedidoId, 0) = 0 OR ${verbaLiberada(STATUS_RETENCAO)})`,
    );
  }
}
