import { Service } from '@angular/core';
import { sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { EnumStatusPedido } from '../model/pedido.model';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

/** The stock locations of an order, each of which becomes an order of its own. */
@Service()
export class PedidoNEmpresaTempRepository extends repositorioDe('pedido_n_empresa_temp') {
  /**
   * An order has the locations that its lines come from. A new one begins with the form of payment in the header; those
   * that stay keep what was settled for them, their term by the name that it has in the part's price table.
   */
  async sqlSegueItens(pedidoTempId: number): Promise<Trecho[]> {
    const pedido = valor(pedidoTempId);
    const nome = (await this.existsOthersTables('PORTADOR'))
      ? sql`(SELECT nome FROM PORTADOR WHERE CAST(portadorId AS TEXT) = doCabecalho.portadorId)`
      : sql`NULL`;
    return [
      sql`DELETE FROM pedido_n_empresa_temp
           WHERE pedidoTempId = ${pedido}
             AND codLocal NOT IN (SELECT COALESCE(codLocal, '') FROM item_pedido_temp WHERE pedidoTempId = ${pedido})`,
      sql`INSERT INTO pedido_n_empresa_temp
                (pedidoTempId, codLocal, nomeLocal, statusPedido, codigoPrazo, prazoDescricaoStr,
                 condicaoPagamentoIdStr, condicaoPagamentoDescricaoStr, observacaoPedido)
          SELECT it.pedidoTempId, COALESCE(it.codLocal, ''),
                 COALESCE(NULLIF(MAX(lote.nomeLocal), ''), MAX(emp.fantasia), ''), ${valor(EnumStatusPedido.ABERTO)}, 0, '',
                 doCabecalho.portadorId, COALESCE(${nome}, ''), ''
            FROM item_pedido_temp it
           CROSS JOIN (SELECT COALESCE((SELECT condicaoPagamentoIdStr FROM pedido_temp_multiempresa
                                         WHERE pedidoTempId = ${pedido} ORDER BY id LIMIT 1), '') AS portadorId) doCabecalho
            LEFT JOIN estoque_lote lote
                   ON lote.produtoId = it.produtoId AND lote.empresaId = it.empresaId AND lote.codLocal = it.codLocal
            LEFT JOIN empresa emp ON emp.id = it.empresaId
           WHERE it.pedidoTempId = ${pedido}
             AND COALESCE(it.codLocal, '') NOT IN (SELECT codLocal FROM pedido_n_empresa_temp WHERE pedidoTempId = ${pedido})
           GROUP BY it.pedidoTempId, COALESCE(it.codLocal, ''), doCabecalho.portadorId`,
      sql`UPDATE pedido_n_empresa_temp AS local
             SET prazoDescricaoStr = COALESCE(
                   (SELECT prazo.descricao
                      FROM item_pedido_temp it
                      JOIN pedido_temp_multiempresa parte ON parte.id = it.pedidoTempMultiempresaId
                      JOIN prazo ON prazo.empresaId = parte.empresaId AND prazo.tabelaPrecoId = parte.tabelaPrecoId
                     WHERE it.pedidoTempId = local.pedidoTempId AND COALESCE(it.codLocal, '') = local.codLocal
                       AND prazo.codigoPrazo = local.codigoPrazo
                     ORDER BY it.id LIMIT 1), prazoDescricaoStr)
           WHERE pedidoTempId = ${pedido}`,
    ];
  }

  /** Another form of payment in the header is that of the locations that still had the former one. */
  async mudaPortador(
    pedidoTempId: number,
    anterior: string,
    { portadorId, nome }: Pick<LinhaDe<'PORTADOR'>, 'portadorId' | 'nome'>,
  ): Promise<void> {
    await this.sqliteProvider.executeSql(
      sql`UPDATE pedido_n_empresa_temp
             SET condicaoPagamentoIdStr = ${valor(String(portadorId))}, condicaoPagamentoDescricaoStr = ${valor(nome)}
           WHERE pedidoTempId = ${valor(pedidoTempId)} AND condicaoPagamentoIdStr = ${valor(anterior)}`,
    );
  }
}
