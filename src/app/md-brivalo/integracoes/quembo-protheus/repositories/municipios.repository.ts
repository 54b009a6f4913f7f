import { Service } from '@angular/core';
import type { LinhaDe } from '../../../model/linha';
import { repositorioDe } from '../../../repositories/generic.repository';

@Service()
export class MunicipiosRepository extends repositorioDe('MUNICIPIOS') {
  /** The table writes cities in capitals without accents, some of them between blanks. */
  findOneByCidade(uf: string, cidade: string): Promise<LinhaDe<'MUNICIPIOS'> | undefined> {
    const semAcentos = cidade.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
    return this.findOneWithWhere('uf = ? AND TRIM(nomeMun) = ?', [uf, semAcentos.trim().toUpperCase()]);
  }
}
