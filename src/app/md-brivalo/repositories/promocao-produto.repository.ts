import { Service } from '@angular/core';
import { repositorioDe, type LinhaDe } from '../model/generic/generic.repository';
import { FORA_DA_LISTA } from './fora-da-lista';

@Service()
export class PromocaoProdutoRepository extends repositorioDe('promocao_produto') {
  /** One row for each product, however many steps it has. */
  findAllByPromocao(promocaoId: number, empresaId: number) {
    return this.findAllDistinctSelectingBy(['promocaoId', 'produtoId'], { promocaoId, empresaId });
  }

  /** The name that SAP and PIRETH orders use. */
  findAllByPromocaoSAP(promocaoId: number, empresaId: number) {
    return this.findAllByPromocao(promocaoId, empresaId);
  }

  /** Products of the promotion that the seller cannot sell. */
  findAllProdutosDaPromocao(promocaoId: number, empresaId: number) {
    return this.findAllDistinctSelectingBy(['produtoId'], { promocaoId, empresaId, produtoId: FORA_DA_LISTA });
  }

  /** The product's promotion on one stock batch. */
  findOneByPromocaoProdutoPorLote(produtoId: number, empresaId: number) {
    return this.findGenericSingle<LinhaDe<'promocao_produto'> & { tipoPromocao: string }>(
      `SELECT pp.*, pro.tipoPromocao
         FROM promocao_produto pp JOIN promocao pro ON pro.id = pp.promocaoId AND pro.empresaId = pp.empresaId
        WHERE pp.produtoId = ? AND pp.empresaId = ? AND pro.tipoPromocao = 'L' ORDER BY pp.id`,
      [produtoId, empresaId],
    );
  }
}
