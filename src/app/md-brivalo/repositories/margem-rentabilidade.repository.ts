import { Service } from '@angular/core';
import { type LinhaDe, repositorioDe } from '../model/generic/generic.repository';
import type { MargemFaixasDto, MargemVendaDto } from '../model/produto.model';

/** What the profitability of a product is judged by. */
@Service()
export class MargemRentabilidadeRepository extends repositorioDe('MARGEM_RENTABILIDADE') {
  findAllMargemFaixas(produtoId: number): Promise<MargemFaixasDto[]> {
    return this.findGeneric('SELECT * FROM margem_faixas WHERE produtoid = ?', [produtoId]);
  }

  findMargemVenda(produtoId: number): Promise<MargemVendaDto | undefined> {
    return this.findGenericSingle('SELECT * FROM margem_venda WHERE produtoId = ?', [produtoId]);
  }

  /** The sums of the seller's earlier orders. */
  findRentabilidadeAcumulada(): Promise<LinhaDe<'rentabilidade_acumulada'> | undefined> {
    return this.findGenericSingle('SELECT * FROM rentabilidade_acumulada');
  }
}
