import { Injectable } from '@angular/core';
import type { LinhaDePreco, ProdutoNaVenda, VendaDoPedido } from '../../precos/dados-da-negociacao';
import { type CondicoesDaPromocao, RegrasDaNegociacao } from '../../precos/regras-da-negociacao';

/** The payment condition of the order lowers every price before its discounts, not only those of the price tables. */
@Injectable()
class RegrasWendro extends RegrasDaNegociacao {
  override condicoesDaPromocao<P extends CondicoesDaPromocao>(promocao: P, { noPrazo }: Partial<VendaDoPedido>): P {
    return noPrazo ? { ...promocao, precoProduto: noPrazo(promocao.precoProduto) } : promocao;
  }

  override async colunasDoPreco(linha: LinhaDePreco, { noPrazo }: ProdutoNaVenda): Promise<Partial<LinhaDePreco>> {
    return {
      precoFixo1: noPrazo(linha.precoFixo1),
      precoFixo2: noPrazo(linha.precoFixo2),
      precoFixo3: noPrazo(linha.precoFixo3),
      precoFixo4: noPrazo(linha.precoFixo4),
      precoFixo5: noPrazo(linha.precoFixo5),
    };
  }
}
export default RegrasWendro;
