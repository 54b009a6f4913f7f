import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

/** The operation type with which a company sells into a state. */
@Service()
export class UfxesKaldorRepository extends repositorioDe('UFXES') {
  findUfxesByEmpresaUf(empresaId: number, uf: string) {
    return this.findOneBy({ empresaId, uf });
  }
}
