import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';
import type { EstoqueLoteModel } from '../model/produto.model';

/** Screens show the first row as the product's batch, so those with stock come first. */
const ORDEM = ['quantidade <= 0', 'id'];

@Service()
export class EstoqueLoteRepository extends repositorioDe('estoque_lote') {
  /** The batches of all companies, or those of one number; one that is asked for but has none (null) is no batch. */
  findAllByProdutoIdAllEstoque(produtoId: number, numeroLote?: string | null): Promise<EstoqueLoteModel[]> {
    if (numeroLote === null) return Promise.resolve([]);
    return this.findAllDaChave('produtoId', produtoId, numeroLote === undefined ? {} : { lote: numeroLote }, ORDEM);
  }

  // For integrations: the app itself does not call this

  findAllByProdutoAndEmpresaId(produtoId: number, empresaId: number): Promise<EstoqueLoteModel[]> {
    return this.findAllByOrderingBy(ORDEM, { produtoId, empresaId });
  }
}
