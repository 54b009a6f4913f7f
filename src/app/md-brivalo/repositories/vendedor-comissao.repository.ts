/*
 * Reads a seller's commission from two tables: the first repository adds it up by month, the
 * second returns the rows behind one month. Both narrow their query through the same optional
 * seller filter, built by `doVendedor` and placed by `onde`.
 */
import { Service } from '@angular/core';
import { onde, sql, valor } from '../../public/providers/banco/trecho';
import type { LinhaDe } from '../model/linha';
import { doVendedor } from './do-vendedor';
import { repositorioDe } from './generic.repository';

export interface ComissaoDoMes {
  /** yyyymm */
  mes_ano_int: number;
  valor_comissao: number;
}

@Service()
export class VendedorComissaoRepository extends repositorioDe('VENDEDOR_COMISSAO') {
  /** Of one seller or of all, the last month first. */
  findAllPorMes(vendedorId?: number): Promise<ComissaoDoMes[]> {
    // Months without rows are absent rather than zero. As yyyymm numbers sort by time, 202701
    // comes before 202612.
    return this.findGeneric(
      sql`SELECT mes_ano_int, SUM(valor_comissao) AS valor_comissao
            FROM VENDEDOR_COMISSAO${onde([doVendedor('vendedorId', vendedorId)])}
           GROUP BY mes_ano_int ORDER BY mes_ano_int DESC`,
    );
  }
}

@Service()
export class VendedorComissaoDetalheRepository extends repositorioDe('VENDEDOR_COMISSAO_DETALHE') {
  /** What the commission of a month (yyyy-mm) is made of. */
  findAllDoMes(mes: string, vendedorId?: number): Promise<LinhaDe<'VENDEDOR_COMISSAO_DETALHE'>[]> {
    // The month may stand anywhere in the text of `data`, and an empty `mes` would match every row
    // that has a date.
    const doMes = onde([sql`data LIKE ${valor(`%${mes}%`)}`, doVendedor('vendedorId', vendedorId)]);
    return this.findGeneric(sql`SELECT * FROM VENDEDOR_COMISSAO_DETALHE${doMes} ORDER BY data, id`);
  }
}
