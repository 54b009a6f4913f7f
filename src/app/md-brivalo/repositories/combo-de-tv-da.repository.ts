import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

@Service()
export class ComboDeTvDaRepository extends repositorioDe('COMBODETVDA') {
  /** The combos that the sale of a product opens to a type of client. */
  findAllWithWhereCombosDisponiveis(produtoId: number, codCliTipo: string) {
    return this.findAllDistinctSelectingBy(['codCombo', 'tipoCombo'], { produtoId, codCliTipo });
  }
}
