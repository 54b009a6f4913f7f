import { arredonda } from '../../public/util/arredonda';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { divide } from './numero';
import { precoComDescontos } from './preco';
import { precoNoPrazo, precoSemPrazo } from './preco-com-desconto';

/** What a payment term does to the prices, and did before. */
interface MudancaDePrazo {
  /** Percentage of the former term. */
  prazoAntigo: number;
  noPrazo: (preco: number) => number;
  casasDecimais: number;
  casasDoDesconto?: number;
}

/**
 * Base and sale price of a line under another term, with the row of its price table. A table may have one price for
 * wholesale and one for retail, and a download may have changed it since the line was made: then the line's own counts.
 */
export function mudaDePrazo<P extends { precoProduto: number }>(
  { valor: antes, valorLiquidoItem, percDescontoAplicado }: ItemPedidoTempModel,
  precos: readonly P[],
  { prazoAntigo, noPrazo, casasDecimais, casasDoDesconto }: MudancaDePrazo,
): { preco: P; valor: number; valorLiquidoItem: number } {
  const mesmo = precos.find(({ precoProduto }) => precoNoPrazo(precoProduto, prazoAntigo, casasDecimais) === antes);
  const valor = noPrazo(mesmo?.precoProduto ?? precoSemPrazo(antes, prazoAntigo, casasDecimais));
  const doDesconto =
    precoComDescontos(antes, percDescontoAplicado, 0, casasDecimais, casasDoDesconto) === valorLiquidoItem;
  return {
    preco: mesmo ?? precos[0],
    valor,
    valorLiquidoItem: doDesconto
      ? precoComDescontos(valor, percDescontoAplicado, 0, casasDecimais, casasDoDesconto)
      : arredonda(divide(valorLiquidoItem * valor, antes), casasDecimais),
  };
}
