import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';
import type { MargemFaixasDto } from '../model/produto.model';

/** What the profitability of a product is judged by. */
@Service()
export class MargemRentabilidadeRepository extends repositorioDe('MARGEM_RENTABILIDADE') {
  findAllMargemFaixas(produtoId: number): Promise<MargemFaixasDto[]> {
    return this.findGeneric('SELECT * FROM margem_faixas WHERE produtoid = ?', [produtoId]);
  }
}
