import { Service } from '@angular/core';
import { onde } from '../../public/providers/banco/trecho';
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
    const { sql, valores } = onde(doVendedor('vendedorId', vendedorId));
    return this.findGeneric(
      `SELECT mes_ano_int, SUM(valor_comissao) AS valor_comissao FROM VENDEDOR_COMISSAO${sql} GROUP BY mes_ano_int ORDER BY mes_ano_int DESC`,
      valores,
    );
  }
}

@Service()
export class VendedorComissaoDetalheRepository extends repositorioDe('VENDEDOR_COMISSAO_DETALHE') {
  /** What the commission of a month (yyyy-mm) is made of. */
  findAllDoMes(mes: string, vendedorId?: number): Promise<LinhaDe<'VENDEDOR_COMISSAO_DETALHE'>[]> {
    const { sql, valores } = onde([
      { sql: 'data LIKE ?', valores: [`%${mes}%`] },
      ...doVendedor('vendedorId', vendedorId),
    ]);
    return this.findGeneric(`SELECT * FROM VENDEDOR_COMISSAO_DETALHE${sql} ORDER BY data, id`, valores);
  }
}
