import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

/** Units that an order earns on top of those it buys. */
export interface Ganho {
  qtdeGanhar: number;
  produtoNomeStr: string;
}

@Service()
export class CondicaoQbRepository extends repositorioDe('CONDICAO_QB') {
  /** Callers use the first condition. */
  findCondicaoWithProduto(produtoId: number) {
    return this.findAllDaChave('produtoId', produtoId);
  }

  /** What the lines of an order earn, each by the first condition of its product. */
  findAllGanhos(pedidoTempId: number): Promise<Ganho[]> {
    return this.findGeneric(
      `SELECT CAST(it.quantidadeComprada / qb.ped_bonif AS INTEGER) * qb.bonif AS qtdeGanhar, it.produtoNomeStr
         FROM item_pedido_temp it
         JOIN CONDICAO_QB qb ON qb.id = (SELECT MIN(id) FROM CONDICAO_QB WHERE produtoId = it.produtoId)
        WHERE it.pedidoTempId = ? AND qb.tabelaPrecoId = it.tabelaPrecoId
          AND qb.ped_bonif > 0 AND it.quantidadeComprada >= qb.ped_bonif
        ORDER BY it.id`,
      [pedidoTempId],
    );
  }
}
