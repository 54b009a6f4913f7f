import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { fixo, sql, valor } from '../../public/providers/banco/trecho';
import { repositorioDe } from './generic.repository';
import type { ProdutoModel } from '../model/produto.model';

@Service()
export class ComboDeTbonRepository extends repositorioDe('COMBODETBON') {
  /** The products that a combo gives; `quantidadeComprada` is null until the order takes one. */
  findAllWithWhereProdutosCombo(codigoCombo: string, tipoCombo: string, pedidoTempId: number) {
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
}
