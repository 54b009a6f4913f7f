/*
 * Looks up the rows of a kit within one company, or just the ids of those products that
 * `FORA_DA_LISTA` picks out.
 */
import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';
import { FORA_DA_LISTA } from './fora-da-lista';

@Service()
export class KitProdutoRepository extends repositorioDe('KIT_PRODUTO') {
  findAllByKitProduto(kitId: number, empresaId: number) {
    return this.findAllBySeExiste({ kitId, empresaId });
  }

  /** Products of the kit that the seller cannot sell. */
  findAllProdutosDoKit(kitId: number, empresaId: number) {
    // A product in several rows of the kit comes out once.
    return this.findAllDistinctSelectingBy(['produtoId'], { kitId, empresaId, produtoId: FORA_DA_LISTA });
  }
}
