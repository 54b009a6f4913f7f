import { arredonda } from '../../public/util/arredonda';
import { soma } from '../../public/util/soma';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { divide, type Numero } from './numero';

export interface ComissaoDoVendedor {
  /** Percent where a product has no commission of its own. */
  comissao: Numero;
  /** Ceiling, percent; 0 none. */
  limite_comissao: Numero;
}

/** The rate of a price or promotion, in percent, under the seller's ceiling. */
export function comissaoDoProduto(comissao: Numero, vendedor: ComissaoDoVendedor | null | undefined): number {
  const propria = Math.max(comissao ?? 0, 0);
  const limite = vendedor?.limite_comissao ?? 0;
  if (propria === 0) return Math.max(vendedor?.comissao ?? 0, 0);
  return limite > 0 ? Math.min(propria, limite) : propria;
}

/** The last row of the manufacturer decides, without the ceiling; without rows `atual` stays. */
export function comissaoDoFabricante(linhas: readonly { percentualComissaoNormal: number }[], atual: number): number {
  return linhas.at(-1)?.percentualComissaoNormal ?? atual;
}

/** The money of a line. */
export function comissaoDoItem(precoVenda: Numero, unidades: number, percentual: Numero): number {
  return arredonda(((precoVenda ?? 0) * Math.max(unidades, 0) * (percentual ?? 0)) / 100, 2);
}

/** The rate that a stored line pays, in percent. */
export function comissaoDaLinha(
  { valorComissao, valorLiquidoItem }: Pick<ItemPedidoTempModel, 'valorComissao' | 'valorLiquidoItem'>,
  unidades: number,
): number {
  return divide(valorComissao * 100, valorLiquidoItem * unidades);
}

/** The money of the lines, without those of the product on screen. */
export function comissaoDoPedido(
  linhas: readonly { produtoId: number; valorComissao: Numero }[],
  produtoId?: number,
): number {
  const outras = linhas.filter((linha) => linha.produtoId !== produtoId);
  return soma(outras, (linha) => linha.valorComissao ?? 0, 2);
}
