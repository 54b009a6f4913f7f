/*
 * Reads sellers sorted by name, with accents left out of the comparison.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import type { VendedorModel } from '../model/cliente.model';
import { repositorioDe } from './generic.repository';

@Service()
export class VendedorRepository extends repositorioDe('VENDEDOR') {
  findAllOrderByNome(): Promise<VendedorModel[]> {
    return this.findAllOrderingBy([semAcento('nome')]);
  }

  /** The sellers whose indicators come by month. */
  findAllComIndicadores(): Promise<VendedorModel[]> {
    // `IN` lists a seller once however many indicator rows there are, where a join would repeat
    // the seller for each row.
    return this.findAllWithWhere(
      `id IN (SELECT vendedorId FROM kpi_indicadores_periodo) ORDER BY ${semAcento('nome')}`,
    );
  }
}
