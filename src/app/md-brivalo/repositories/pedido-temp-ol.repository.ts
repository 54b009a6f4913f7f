import { Service } from '@angular/core';
import { condicaoDe } from '../../public/providers/banco/condicao';
import { emLista, fixo, onde, sql, valor } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';
import { EnumStatusPedido } from '../model/pedido.model';
import { CESTAS_DA_VEZ } from './por-enviar';

/** The sub-orders of the basket, one for each order and supplier. */
@Service()
export class PedidoTempOlRepository extends repositorioDe('pedido_temp_ol') {
  /** What was sent takes no further lines. */
  findOnePorPedidoTempIdEFornecedor(pedidoTempId: number, fabricanteId: number) {
    return this.findOneBy({ pedidoTempId, fabricanteId, statusPedido: EnumStatusPedido.ABERTO });
  }

  findAllDaVez(pedidoTempId: number, fabricantesIds: readonly number[]): Promise<LinhaDe<'pedido_temp_ol'>[]> {
    const daVez = [
      condicaoDe('pedidoTempId', pedidoTempId),
      emLista('fabricanteId', fabricantesIds),
      sql`id IN (${fixo(CESTAS_DA_VEZ)})`,
    ];
    return this.findGeneric(sql`SELECT * FROM ${this.tabela}${onde(daVez)} ORDER BY id`);
  }

  /** Those that the supplier had before from the same order. */
  async countAnteriores(cesta: Pick<LinhaDe<'pedido_temp_ol'>, 'id' | 'pedidoTempId' | 'fabricanteId'>) {
    const { id, pedidoTempId, fabricanteId } = cesta;
    const filtro = 'pedidoTempId = ? AND fabricanteId = ? AND id < ?';
    return (await this.findAllWithWhere(filtro, [pedidoTempId, fabricanteId, id])).length;
  }

  /** Baskets that were not sent take the terms that were chosen for their suppliers. */
  async atualizaPrazos(pedidoTempId: number): Promise<void> {
    const escolhido = `FROM PRAZOS_OL_TEMP p
                        WHERE p.pedidoTempId = pedido_temp_ol.pedidoTempId AND p.fabricanteId = pedido_temp_ol.fabricanteId`;
    await this.sqliteProvider.executeSql(
      `UPDATE pedido_temp_ol
          SET codigoPrazo = (SELECT CAST(p.codigoPrazo AS INTEGER) ${escolhido}),
              descricaoPrazo = (SELECT p.descricaoPrazo ${escolhido})
        WHERE pedidoTempId = ? AND statusPedido <> ? AND EXISTS (SELECT 1 ${escolhido})`,
      [pedidoTempId, EnumStatusPedido.ENVIADO],
    );
  }

  /** Baskets that the seller has emptied again. */
  async excluiVazios(pedidoTempId: number): Promise<void> {
    const pedido = valor(pedidoTempId);
    await this.deleteWithWhere(
      sql`pedidoTempId = ${pedido} AND statusPedido <> ${valor(EnumStatusPedido.ENVIADO)}
          AND id NOT IN (SELECT pedidoTempOlId FROM item_pedido_temp_ol WHERE pedidoTempId = ${pedido})`,
    );
  }

  // For integrations: the app itself does not call this

  /** The first one of the order. */
  findOnePorPedidoTemp(pedidoTempId: number) {
    return this.findOneWithWhere('pedidoTempId = ? ORDER BY id', [pedidoTempId]);
  }
}
