import { arredonda } from '../../public/util/arredonda';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { divide } from './numero';
import { precoComDescontos } from './preco';
import { precoNoPrazo, precoSemPrazo } from './preco-com-desconto';

export interface Casas {
  casasDecimais: number;
  casasDoDesconto?: number;
}

/** What a payment term does to the prices, and did before. */
interface MudancaDePrazo extends Casas {
  /** Percentages of the former term, undefined when it is gone, and of the present one. */
  prazoAntigo: number | undefined;
  acrescimoPrazo: number;
  noPrazo: (preco: number) => number;
  /** At which a kit sells the product of the line that it has brought. */
  doKit?: readonly { precoProduto: number }[];
}

/**
 * Base and sale price of a line under another term, with the row of its price table. A table may have one price for
 * wholesale and one for retail, and a download may have changed it since the line was made: then the line's own counts.
 * Without the former term nobody knows what that was, and the nearest price of today does.
 */
export function mudaDePrazo<P extends { precoProduto: number }>(
  linha: ItemPedidoTempModel,
  precos: readonly P[],
  { prazoAntigo, acrescimoPrazo, noPrazo, doKit = [], ...casas }: MudancaDePrazo,
): { preco: P; valor: number; valorLiquidoItem: number } {
  const { valor: antes } = linha;
  const { casasDecimais } = casas;
  if (prazoAntigo === undefined) {
    const distancia = ({ precoProduto }: P) => Math.abs(precoProduto - antes);
    const [preco] = [...precos].sort((a, b) => distancia(a) - distancia(b));
    const valor = noPrazo((doKit.at(0) ?? preco).precoProduto);
    return { preco, valor, valorLiquidoItem: seguePrecoBase(linha, valor, casas) };
  }
  const deuAntes = ({ precoProduto }: { precoProduto: number }) =>
    precoNoPrazo(precoProduto, prazoAntigo, casasDecimais) === antes;
  const mesmo = precos.find(deuAntes);
  const valor =
    acrescimoPrazo === prazoAntigo
      ? antes
      : noPrazo((mesmo ?? doKit.find(deuAntes))?.precoProduto ?? precoSemPrazo(antes, prazoAntigo, casasDecimais));
  return { preco: mesmo ?? precos[0], valor, valorLiquidoItem: seguePrecoBase(linha, valor, casas) };
}

/** The sale price of a line whose base price changes: by its discounts, else in proportion. */
export function seguePrecoBase(
  { valor: antes, valorLiquidoItem, percDescontoAplicado, descontoDaVerba }: ItemPedidoTempModel,
  valor: number,
  { casasDecimais, casasDoDesconto }: Casas,
): number {
  if (valor === antes) return valorLiquidoItem;
  const comDesconto = (preco: number) =>
    precoComDescontos(preco, percDescontoAplicado, descontoDaVerba, casasDecimais, casasDoDesconto);
  return comDesconto(antes) === valorLiquidoItem
    ? comDesconto(valor)
    : arredonda(divide(valorLiquidoItem * valor, antes), casasDecimais);
}
