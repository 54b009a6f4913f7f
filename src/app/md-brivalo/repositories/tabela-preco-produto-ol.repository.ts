import { Service } from '@angular/core';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

/** A logistics operator's price for a product; `id` is that of the condition (COND_OL). */
export type PoliticaOl = LinhaDe<'TABELA_PRECO_PRODUTO_OL'> & { tabelaPrecoDescricao: string };

/** The lowest net price first: that is the condition which the negotiation offers. */
export const ORDEM_DAS_POLITICAS = 'ol.precoProduto * (100 - ol.percentualDesconto), ol.id';

@Service()
export class TabelaPrecoProdutoOlRepository extends repositorioDe('TABELA_PRECO_PRODUTO_OL') {
  findAllByProduto(produtoId: number, empresaId: number) {
    return this.findGeneric<PoliticaOl>(
      `SELECT cond.id, cond.descricao AS tabelaPrecoDescricao, ol.tabelaPrecoId, ol.produtoId, ol.empresaId,
              ol.precoProduto, ol.percentualDesconto, ol.percentualDesconto1, ol.quantidade1
         FROM TABELA_PRECO_PRODUTO_OL ol JOIN COND_OL cond ON cond.id = ol.tabelaPrecoId
        WHERE ol.produtoId = ? AND ol.empresaId = ?
        ORDER BY ${ORDEM_DAS_POLITICAS}`,
      [produtoId, empresaId],
    );
  }
}
