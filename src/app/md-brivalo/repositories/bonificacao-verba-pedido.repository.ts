import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { fixo, sql, valor } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import type { ItemPedidoTempModel, PedidoTempModel } from '../model/pedido.model';
import { ProdutoVerbaDto } from '../model/produto.model';
import { colunaUnidades } from '../regras/unidades';
import { repositorioDe } from './generic.repository';

/** What an order earns and spends of a budget. */
export interface VerbaDoPedido extends Pick<
  LinhaDe<'bonificacao_verba_pedido'>,
  'verbaId' | 'valorVerbaGerado' | 'valorVerbaConsumido'
> {
  descricao: string;
  /** Its products are given on lines of this company alone. */
  empresaId: number;
}

/** A line with bonus units. */
export type LinhaBonificada = Pick<ItemPedidoTempModel, 'id' | 'produtoNomeStr' | 'quantidadeComprada'>;

@Service()
export class BonificacaoVerbaPedidoRepository extends repositorioDe('bonificacao_verba_pedido') {
  private readonly flags = inject(ValidaFlagsUtil);

  /** As the lines of the order have it: units sold earn, bonus units cost. Budgets of other sellers or companies are left out. */
  findAllDasLinhas({ id, vendedorId }: Pick<PedidoTempModel, 'id' | 'vendedorId'>): Promise<VerbaDoPedido[]> {
    const vendidas = fixo(colunaUnidades(this.flags));
    const bonificadas = fixo(colunaUnidades(this.flags, 'COALESCE(it.quantidadeBonificada, 0)'));
    const consome = valor(ProdutoVerbaDto.CONSOME_VERBA);
    return this.findGeneric(
      sql`SELECT pv.verbaId, MAX(verba.descricao) AS descricao, it.empresaId,
                 ROUND(SUM(CASE WHEN pv.geraConsome = ${consome} THEN 0 ELSE ${vendidas} * pv.valor END), 2)
                   AS valorVerbaGerado,
                 ROUND(SUM(CASE WHEN pv.geraConsome = ${consome} THEN ${bonificadas} * pv.valor ELSE 0 END), 2)
                   AS valorVerbaConsumido
            FROM item_pedido_temp it
            JOIN PRODUTO_VERBA pv ON pv.produtoId = it.produtoId
            JOIN VERBA verba ON verba.id = pv.verbaId
           WHERE it.pedidoTempId = ${valor(id)} AND verba.vendedorId = ${valor(vendedorId)}
             AND verba.empresaId = it.empresaId
           GROUP BY pv.verbaId ORDER BY pv.verbaId`,
    );
  }

  /** Those whose bonus units no budget pays any more: the order has another seller, or the line another company. */
  findAllSemVerba({ id, vendedorId }: Pick<PedidoTempModel, 'id' | 'vendedorId'>): Promise<LinhaBonificada[]> {
    return this.findGeneric(
      sql`SELECT it.id, it.produtoNomeStr, it.quantidadeComprada
            FROM item_pedido_temp it
           WHERE it.pedidoTempId = ${valor(id)} AND it.quantidadeBonificada > 0
             AND NOT EXISTS (SELECT 1 FROM PRODUTO_VERBA pv JOIN VERBA verba ON verba.id = pv.verbaId
                              WHERE pv.produtoId = it.produtoId
                                AND pv.geraConsome = ${valor(ProdutoVerbaDto.CONSOME_VERBA)}
                                AND verba.vendedorId = ${valor(vendedorId)} AND verba.empresaId = it.empresaId)`,
    );
  }

  /** The order has these budgets and no others. */
  async substitui(pedidoTempId: number, verbas: readonly VerbaDoPedido[]): Promise<void> {
    await this.sqliteProvider.executeBatch([
      sql`DELETE FROM bonificacao_verba_pedido WHERE pedidoTempId = ${valor(pedidoTempId)}`,
      ...verbas.map(({ verbaId, valorVerbaGerado, valorVerbaConsumido }) =>
        this.sqlInsert({ pedidoTempId, verbaId, valorVerbaGerado, valorVerbaConsumido }),
      ),
    ]);
  }
}
