import { InjectionToken, type Type } from '@angular/core';
import type { ItemPedidoTempModel, PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';

type LinhaMudada = Partial<ItemPedidoTempModel> & { id: number };

/** Works the lines of an order out again when something changes for all of them, as the negotiation window would. */
export interface LinhasNoPrazo {
  /** What they cost of the budget, under the discounts that the order allows now. */
  recalcularVerbas(pedido: PedidoTempModel, partes: readonly PedidoTempMultiEmpresaModel[]): Promise<LinhaMudada[]>;
  /** Under another payment term. Only the lines that change. */
  reprecifica(
    antes: PedidoTempModel,
    depois: PedidoTempModel,
    partes: readonly PedidoTempMultiEmpresaModel[],
  ): Promise<LinhaMudada[]>;
}

/** Loaded with the first term that changes: prices are the negotiation's, which stands above the order. */
export const LINHAS_NO_PRAZO = new InjectionToken<() => Promise<Type<LinhasNoPrazo>>>('LINHAS_NO_PRAZO');
