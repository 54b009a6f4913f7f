/*
 * Adds up order lines at net price plus ST, by the units bought unless the caller counts them
 * otherwise.
 */
import { soma } from '../../public/util/soma';
import type { ItemPedidoTempModel } from '../model/pedido.model';

type Linha = Pick<ItemPedidoTempModel, 'quantidadeComprada' | 'valorLiquidoItem' | 'valorSt'>;

/** What lines come to, with their ST. */
export function totalDasLinhas<L extends Linha>(
  linhas: readonly L[],
  unidades: (linha: L) => number = ({ quantidadeComprada }) => quantidadeComprada,
): number {
  // ST counts per unit: 3 units at 10 with 2 of ST come to 36.
  return soma(linhas, (linha) => unidades(linha) * (linha.valorLiquidoItem + linha.valorSt), 2);
}
