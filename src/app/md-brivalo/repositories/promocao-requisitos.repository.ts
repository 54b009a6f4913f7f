/*
 * Tells for each requirement of the promotions used in a company part whether the part's purchases
 * meet it. One query first gathers the part's lines with their suppliers, then sums units and
 * value from them for each requirement. The integration decides which promotions of a line count,
 * and the flags go into the choice of the unit column.
 */
import { inject, Service } from '@angular/core';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { LinhaDe } from '../model/linha';
import { colunaUnidades } from '../regras/unidades';
import { repositorioDe } from './generic.repository';
import { type PromocoesDaLinha, promocoesDoItem } from './promocoes-do-item';

/** `status` is 1 while the order does not meet the requirement. */
export type PromocaoRequisito = LinhaDe<'promocao_requisitos'> & { status: number };

@Service()
export class PromocaoRequisitosRepository extends repositorioDe('promocao_requisitos') {
  private readonly flags = inject(ValidaFlagsUtil);

  /**
   * What the promotions of a company part (pedido_temp_multiempresa.id) ask for. All of the part's lines count, not
   * only those sold under the promotion.
   */
  findAllPromocaoRequisitosByPedidoTempId(parteId: number, integracao: PromocoesDaLinha) {
    const promocoes = promocoesDoItem(integracao);
    const unidades = colunaUnidades(this.flags);
    // COALESCE matters when nothing was bought from the required supplier: a NULL sum would make
    // the comparison NULL, and CASE would fall through to 0, reporting the requirement as met.
    const comprado = (soma: string) =>
      `(SELECT COALESCE(SUM(${soma}), 0) FROM itens it
         WHERE req.fabricanteId IS NULL OR it.fabricanteId = req.fabricanteId)`;
    // The LEFT JOIN keeps lines whose product is not in PRODUTO; they still count for requirements
    // without a supplier.
    return this.findGeneric<PromocaoRequisito>(
      `WITH itens AS (SELECT it.*, prod.fabricanteId
                        FROM pedido_temp_multiempresa parte
                        JOIN item_pedido_temp it
                          ON it.pedidoTempId = parte.pedidoTempId AND it.pedidoTempMultiempresaId = parte.id
                        LEFT JOIN PRODUTO prod ON prod.id = it.produtoId
                       WHERE parte.id = ?)
       SELECT req.*, CASE WHEN ${comprado(unidades)} < req.quantidadeMinima
                            OR ROUND(${comprado(`${unidades} * it.valorLiquidoItem`)}, 2) < req.valorMinimo
                          THEN 1 ELSE 0 END AS status
         FROM promocao_requisitos req
        WHERE EXISTS (SELECT 1 FROM itens it WHERE it.empresaId = req.empresaId AND req.promocaoId IN (${promocoes}))
        ORDER BY req.promocaoId, req.id`,
      [parteId],
    );
  }
}
