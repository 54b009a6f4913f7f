import { Service } from '@angular/core';
import type { VendedorModel } from '../model/cliente.model';
import { repositorioDe } from '../model/generic/generic.repository';

@Service()
export class VendedorRepository extends repositorioDe('VENDEDOR') {
  /** The sellers whose indicators come by month. */
  findAllComIndicadores(): Promise<VendedorModel[]> {
    return this.findAllWithWhere('id IN (SELECT vendedorId FROM kpi_indicadores_periodo) ORDER BY nome');
  }
}
