/*
 * Lists all suppliers, sorted by the `semAcento` form of their name.
 */
import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { repositorioDe } from './generic.repository';

@Service()
export class FabricanteRepository extends repositorioDe('fabricante') {
  findAllOrderByNome() {
    return this.findAllOrderingBy([semAcento('nome')]);
  }
}
