import { Service } from '@angular/core';
import type { LinhaDe } from '../model/linha';
import { repositorioDe } from './generic.repository';

@Service()
export class ComissaoFabricanteRepository extends repositorioDe('COMISSAO_FABRICANTE') {
  /** The last row decides: that of the product comes after those for all products of its supplier. */
  async findComissaoFabricanteproduto(
    produtoId: number,
    fabricanteId: number,
  ): Promise<LinhaDe<'COMISSAO_FABRICANTE'>[]> {
    const [doFabricante, doProduto] = await Promise.all([
      this.findAllDaChave('fabricanteId', fabricanteId, { produtoId: null }),
      this.findAllDaChave('produtoId', produtoId),
    ]);
    return [...doFabricante, ...doProduto];
  }
}
