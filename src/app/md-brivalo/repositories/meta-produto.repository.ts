import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { agrupaPor } from '../../public/util/agrupa-por';
import { repositorioDe } from './generic.repository';

@Service()
export class MetaProdutoRepository extends repositorioDe('META_PRODUTO') {
  /** The goals of each product. */
  async findAllMetaProduto() {
    const metas = await this.findAllOrderingBy([semAcento('produto'), 'id']);
    return agrupaPor(metas, (meta) => meta.produto).map((dados) => ({ produto: dados[0].produto, dados }));
  }
}
