import type { ItemPedidoTempModel } from '../model/pedido.model';
import { soma } from './numero';

type Linha = Pick<ItemPedidoTempModel, 'quantidadeComprada' | 'valorLiquidoItem' | 'valorSt'>;

/** What lines come to, with their ST. */
export function totalDasLinhas(linhas: readonly Linha[]): number {
  return soma(linhas, (linha) => linha.quantidadeComprada * (linha.valorLiquidoItem + linha.valorSt), 2);
}
