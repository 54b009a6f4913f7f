/*
 * Applies the order's payment condition to prices that do not come from the table's base price:
 * those of promotions and those fixed by quantity. Both overrides pass prices through noPrazo of
 * the sale and return copies, so the rows handed in stay unchanged.
 */
import { Injectable } from '@angular/core';
import type { PrecoNoPrazo, VendaDasOfertas } from '../../precos/dados-da-negociacao';
import type { PromocaoLida } from '../../precos/le-promocoes';
import { RegrasDaNegociacao } from '../../precos/regras-da-negociacao';
import type { UmOuTodos } from '../../repositories/promocao.repository';

/** The payment condition of the order lowers every price before its discounts, not only those of the price tables. */
@Injectable()
class RegrasWendro extends RegrasDaNegociacao {
  override async promocoes(produtoId: UmOuTodos, venda: VendaDasOfertas): Promise<PromocaoLida[]> {
    const promocoes = await super.promocoes(produtoId, venda);
    // The discount percentage stays as it is and works on the changed price: 80 at 0.97 becomes
    // 77.6, and 5 % off that leaves 73.72.
    return promocoes.map((promocao) => ({ ...promocao, precoProduto: venda.noPrazo(promocao.precoProduto) }));
  }

  /**
   * Taken out of the sale, noPrazo is called without its object, so it must not rely on this.
   */
  override async condicoesDosPrecos<P extends PrecoNoPrazo>(
    precos: readonly P[],
    { noPrazo }: VendaDasOfertas,
  ): Promise<readonly P[]> {
    return precos.map((preco) => ({
      ...preco,
      precoFixo1: noPrazo(preco.precoFixo1),
      precoFixo2: noPrazo(preco.precoFixo2),
      precoFixo3: noPrazo(preco.precoFixo3),
      precoFixo4: noPrazo(preco.precoFixo4),
      precoFixo5: noPrazo(preco.precoFixo5),
    }));
  }
}
export default RegrasWendro;
