import { Service } from '@angular/core';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

@Service()
export class ComissaoFabricanteRepository extends repositorioDe('COMISSAO_FABRICANTE') {
  /** The last row decides: that of the product comes after those for all products of its supplier. */
  findComissaoFabricanteproduto(produtoId: number, fabricanteId: number): Promise<LinhaDe<'COMISSAO_FABRICANTE'>[]> {
    return this.findAllWithWhere(
      'produtoId = ? OR produtoId IS NULL AND fabricanteId = ? ORDER BY produtoId IS NOT NULL, id',
      [produtoId, fabricanteId],
    );
  }
}
