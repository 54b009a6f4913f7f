import { Service } from '@angular/core';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

@Service()
export class KpiIndicadoresRepository extends repositorioDe('KPI_INDICADORES') {
  /** The indicators by month, for the accounts that have them. */
  findAllPeriodo() {
    return this.findGeneric<LinhaDe<'kpi_indicadores_periodo'>>('SELECT * FROM kpi_indicadores_periodo ORDER BY id');
  }
}
