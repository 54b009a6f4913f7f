/*
 * Reads summed goals as flat rows, sorted by supplier and then by emQuantidade, and folds them
 * into one entry for each supplier.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { fixo, sql } from '../../public/providers/banco/trecho';
import { agrupaPor } from '../../public/util/agrupa-por';
import { repositorioDe } from './generic.repository';
import { type Meta, metasDe } from './metas';

@Service()
export class MetaFornecedorRepository extends repositorioDe('META_FORNECEDOR') {
  /** The goals of each supplier, of one seller or of all. */
  async findAllMetaFornecedor(vendedorId?: number) {
    const metas = await this.findGeneric<Meta & { fornecedor: string }>(
      sql`${metasDe('META_FORNECEDOR', ['fornecedor'], vendedorId)} ORDER BY ${fixo(semAcento('fornecedor'))}, emQuantidade`,
    );
    // The key is the name itself, so the first row can name the whole group.
    return agrupaPor(metas, (meta) => meta.fornecedor).map((dados) => ({ fornecedor: dados[0].fornecedor, dados }));
  }
}
