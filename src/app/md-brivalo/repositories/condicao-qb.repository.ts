import { inject, Service } from '@angular/core';
import { paramIn } from '../../public/providers/banco/condicao';
import { repositorioDe } from './generic.repository';
import { LeJuntos } from './le-juntos';

/** Units that an order earns on top of those it buys. */
export interface Ganho {
  qtdeGanhar: number;
  produtoNomeStr: string;
}

@Service()
export class CondicaoQbRepository extends repositorioDe('CONDICAO_QB') {
  private readonly leJuntos = inject(LeJuntos);

  /** Callers use the first condition. None also where the account has no such table. */
  async findCondicaoWithProduto(produtoId: number) {
    if (!(await this.tableExists())) return [];
    const busca = (ids: readonly number[]) => this.findAllByOrderingBy(['id'], { produtoId: paramIn(ids) });
    return this.leJuntos.le('condições QB', produtoId, busca, (condicao) => condicao.produtoId);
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
