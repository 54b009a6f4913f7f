import { Service } from '@angular/core';
import { repositorioDe } from './generic.repository';

@Service()
export class ProdutoVerbaDisplayRepository extends repositorioDe('PRODUTO_VERBA_DISPLAY') {
  // For integrations: the app itself does not call this

  findOneProdutoVerbaDisplay(empresaId: number, produtoId: number, tabelaPrecoId: number) {
    return this.findOneBy({ empresaId, produtoId, tabelaPrecoId });
  }
}
