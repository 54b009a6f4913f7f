import { Service } from '@angular/core';
import { onde, sql } from '../../public/providers/banco/trecho';
import { type Periodo, periodo } from '../../public/util/periodo';
import type { LinhaDe } from '../model/linha';
import { doVendedor } from './do-vendedor';
import { repositorioDe } from './generic.repository';

export type PedidoStatus = LinhaDe<'pedidos_status'>;

@Service()
export class PedidosStatusRepository extends repositorioDe('pedidos_status') {
  /** What was typed in the period, by one seller or by all; the newest first. */
  findAllDoPeriodo({ inicio, fim }: Periodo, vendedorId?: number): Promise<PedidoStatus[]> {
    const digitados = onde([periodo('data_digitacao', inicio, fim), doVendedor('cod_vendedor', vendedorId)]);
    return this.findGeneric(sql`SELECT * FROM pedidos_status${digitados} ORDER BY data_digitacao DESC, id DESC`);
  }
}
