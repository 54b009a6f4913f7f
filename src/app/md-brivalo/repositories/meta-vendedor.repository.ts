import { Service } from '@angular/core';
import { onde, sql } from '../../public/providers/banco/trecho';
import { doVendedor } from './do-vendedor';
import { repositorioDe } from './generic.repository';

@Service()
export class MetaVendedorRepository extends repositorioDe('META_VENDEDOR') {
  /** What a seller, or all together, should sell this month; 0 without a goal. */
  async findMetaDeVendas(vendedorId?: number): Promise<number> {
    const metas = onde([sql`valorMeta > 0`, doVendedor('vendedorId', vendedorId)]);
    const [{ meta }] = await this.findGeneric<{ meta: number | null }>(
      sql`SELECT SUM(valorMeta) AS meta FROM META_VENDEDOR${metas}`,
    );
    return meta ?? 0;
  }
}
