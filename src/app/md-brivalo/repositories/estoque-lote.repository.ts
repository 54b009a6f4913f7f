import { inject, Service } from '@angular/core';
import { paramIn } from '../../public/providers/banco/condicao';
import { repositorioDe } from './generic.repository';
import { LeJuntos } from './le-juntos';
import type { EstoqueLoteModel } from '../model/produto.model';

/** Screens show the first row as the product's batch, so those with stock come first. */
const ORDEM = ['quantidade <= 0', 'id'];

@Service()
export class EstoqueLoteRepository extends repositorioDe('estoque_lote') {
  private readonly leJuntos = inject(LeJuntos);

  /** The batches of all companies, or those of one number; one that is asked for but has none (null) is no batch. */
  findAllByProdutoIdAllEstoque(produtoId: number, numeroLote?: string | null): Promise<EstoqueLoteModel[]> {
    if (numeroLote === null) return Promise.resolve([]);
    if (numeroLote !== undefined) return this.findAllByOrderingBy(ORDEM, { produtoId, lote: numeroLote });
    const busca = (ids: readonly number[]) => this.findAllByOrderingBy(ORDEM, { produtoId: paramIn(ids) });
    return this.leJuntos.le('lotes', produtoId, busca, (lote) => lote.produtoId);
  }

  // For integrations: the app itself does not call this

  findAllByProdutoAndEmpresaId(produtoId: number, empresaId: number): Promise<EstoqueLoteModel[]> {
    return this.findAllByOrderingBy(ORDEM, { produtoId, empresaId });
  }
}
