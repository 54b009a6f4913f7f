/*
 * Reads summed goals as flat rows, sorted by product and then by emQuantidade, and folds them into
 * one entry for each product, whose dados hold at most one row for each value of emQuantidade.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { fixo, sql } from '../../public/providers/banco/trecho';
import { agrupaPor } from '../../public/util/agrupa-por';
import { repositorioDe } from './generic.repository';
import { type Meta, metasDe } from './metas';

@Service()
export class MetaProdutoRepository extends repositorioDe('META_PRODUTO') {
  /** The goals of each product, of one seller or of all. */
  async findAllMetaProduto(vendedorId?: number) {
    const metas = await this.findGeneric<Meta & { produto: string }>(
      sql`${metasDe('META_PRODUTO', ['produto'], vendedorId)} ORDER BY ${fixo(semAcento('produto'))}, emQuantidade`,
    );
    return agrupaPor(metas, (meta) => meta.produto).map((dados) => ({ produto: dados[0].produto, dados }));
  }
}
