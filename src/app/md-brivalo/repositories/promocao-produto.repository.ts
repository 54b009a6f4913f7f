import { Service } from '@angular/core';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';
import { FORA_DA_LISTA } from './fora-da-lista';
import { type PromocoesDaLinha, promocoesDoItem } from './promocoes-do-item';

/** A product that comes free with a promotion of the order. */
export interface Brinde {
  quantidadeBrinde: number;
  nome: string;
}

@Service()
export class PromocaoProdutoRepository extends repositorioDe('promocao_produto') {
  /** Products of the promotion that the seller cannot sell. */
  findAllProdutosDaPromocao(promocaoId: number, empresaId: number) {
    return this.findAllDistinctSelectingBy(['produtoId'], { promocaoId, empresaId, produtoId: FORA_DA_LISTA });
  }

  /** The product's promotion on one stock batch. */
  findOneByPromocaoProdutoPorLote(produtoId: number, empresaId: number) {
    return this.findGenericSingle<LinhaDe<'promocao_produto'> & { tipoPromocao: string }>(
      `SELECT pp.*, pro.tipoPromocao
         FROM promocao_produto pp JOIN promocao pro ON pro.id = pp.promocaoId AND pro.empresaId = pp.empresaId
        WHERE pp.produtoId = ? AND pp.empresaId = ? AND pro.tipoPromocao = 'L' ORDER BY pp.id`,
      [produtoId, empresaId],
    );
  }

  /** The gifts of the promotions under which an order's lines are sold. */
  findAllBrindes(pedidoTempId: number, integracao: PromocoesDaLinha): Promise<Brinde[]> {
    const promocoes = promocoesDoItem(integracao);
    return this.findGeneric(
      `SELECT DISTINCT pp.promocaoId, pp.quantidadeBrinde, prod.nome
         FROM promocao_produto pp JOIN PRODUTO prod ON prod.id = pp.produtoId
        WHERE pp.brinde = 'S'
          AND EXISTS (SELECT 1 FROM item_pedido_temp it
                       WHERE it.pedidoTempId = ? AND it.empresaId = pp.empresaId AND pp.promocaoId IN (${promocoes}))
        ORDER BY prod.nome`,
      [pedidoTempId],
    );
  }

  // For integrations: the app itself calls none of these

  /** One row for each product, however many steps it has. */
  findAllByPromocao(promocaoId: number, empresaId: number) {
    return this.findAllDistinctSelectingBy(['promocaoId', 'produtoId'], { promocaoId, empresaId });
  }

  /** The same, under the name that SAP and PIRETH know. */
  findAllByPromocaoSAP(promocaoId: number, empresaId: number) {
    return this.findAllByPromocao(promocaoId, empresaId);
  }
}
