/*
 * Finds the rows of a kit by matching its code against `cod_cond`.
 */
import { Service } from '@angular/core';
import { repositorioDe } from '../model/generic/generic.repository';

@Service()
export class CondKitProdRepository extends repositorioDe('cond_kit_prod') {
  findAllByCondKitProd(codigoKit: string) {
    return this.findAllBy({ cod_cond: codigoKit });
  }
}
