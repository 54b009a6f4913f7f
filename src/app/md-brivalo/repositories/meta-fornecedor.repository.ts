import { Service } from '@angular/core';
import { semAcento } from '../../esquema/tabela';
import { agrupaPor } from '../../public/util/agrupa-por';
import { repositorioDe } from './generic.repository';

@Service()
export class MetaFornecedorRepository extends repositorioDe('META_FORNECEDOR') {
  /** The goals of each supplier. */
  async findAllMetaFornecedor() {
    const metas = await this.findAllOrderingBy([semAcento('fornecedor'), 'id']);
    return agrupaPor(metas, (meta) => meta.fornecedor).map((dados) => ({ fornecedor: dados[0].fornecedor, dados }));
  }
}
