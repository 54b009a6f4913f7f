import { Service } from '@angular/core';
import { repositorioDe } from '../model/generic/generic.repository';

@Service()
export class CondicaoQbRepository extends repositorioDe('CONDICAO_QB') {
  /** Callers use the first condition. */
  findCondicaoWithProduto(produtoId: number) {
    return this.findAllByOrderingBy(['id'], { produtoId });
  }
}
