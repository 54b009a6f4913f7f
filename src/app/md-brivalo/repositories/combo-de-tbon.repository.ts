/*
 * Reads what combos give, as rows of `COMBODETBON`, for two questions about an order still being
 * put together. One query lists a combo's products with the quantity the order has taken so far;
 * the other compares the order's combos with each other through the products they share. Both
 * build their SQL from `sql` fragments and hand it to `findGeneric`.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { fixo, sql, valor } from '../../public/providers/banco/trecho';
import { repositorioDe } from './generic.repository';
import type { ProdutoModel } from '../model/produto.model';
import type { AlternativaDeCombo } from '../regras/combos';

@Service()
export class ComboDeTbonRepository extends repositorioDe('COMBODETBON') {
  /** The products that a combo gives; `quantidadeComprada` is null until the order takes one. */
  findAllWithWhereProdutosCombo(codigoCombo: string, tipoCombo: string, pedidoTempId: number) {
    // The order is matched in the ON of the LEFT JOIN; in the WHERE it would drop the products not
    // yet taken.
    return this.findGeneric<ProdutoModel & { quantidadeComprada: number | null }>(
      sql`SELECT prod.*, itens.quantidadeComprada
            FROM COMBODETBON bon
            JOIN PRODUTO prod ON prod.id = bon.produtoId
            LEFT JOIN ITENS_COMBO_PEDIDO_TEMP itens
              ON itens.pedidoTempId = ${valor(pedidoTempId)} AND itens.codigoCombo = bon.codCombo
             AND itens.produtoId = bon.produtoId
           WHERE bon.codCombo = ${valor(codigoCombo)} AND bon.tipoCombo = ${valor(tipoCombo)}
           ORDER BY ${fixo(semAcento('prod.nome'))}`,
    );
  }

  /** Codes of two exclusive combos of an order, the first of which gives what the second has to sell. */
  findAlternativas(pedidoTempId: number, tipoCombo: string) {
    const doPedido = sql`SELECT codigoCombo FROM COMBO_PEDIDO_TEMP
                          WHERE pedidoTempId = ${valor(pedidoTempId)} AND tipoCombo = ${valor(tipoCombo)}`;
    // Two combos that share several products still make one row, because of DISTINCT.
    return this.findGeneric<AlternativaDeCombo>(
      sql`SELECT DISTINCT bon.codCombo AS um, vda.codCombo AS outro
            FROM COMBODETBON bon
            JOIN COMBODETVDA vda ON vda.produtoId = bon.produtoId AND vda.codCombo <> bon.codCombo
            JOIN pedido_temp ped ON ped.id = ${valor(pedidoTempId)}
            JOIN CLIENTE cli ON cli.id = ped.clienteId AND cli.codCliTipo = vda.codCliTipo
           WHERE bon.codCombo IN (${doPedido}) AND vda.codCombo IN (${doPedido})`,
    );
  }
}
