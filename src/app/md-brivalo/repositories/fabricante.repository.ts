import { Service } from '@angular/core';
import { repositorioDe } from '../model/generic/generic.repository';

@Service()
export class FabricanteRepository extends repositorioDe('fabricante') {
  findAllOrderByNome() {
    return this.findAllOrderingBy(['nome']);
  }
}
