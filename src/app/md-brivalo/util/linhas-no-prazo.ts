import { InjectionToken, type Type } from '@angular/core';
import type { ItemPedidoTempModel, PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';

/** Works the lines of an order out again when its payment term changes, as the negotiation window would. */
export interface LinhasNoPrazo {
  /** The lines that change. */
  reprecifica(
    antes: PedidoTempModel,
    depois: PedidoTempModel,
    partes: readonly PedidoTempMultiEmpresaModel[],
  ): Promise<(Partial<ItemPedidoTempModel> & { id: number })[]>;
}

/** Loaded with the first term that changes: prices are the negotiation's, which stands above the order. */
export const LINHAS_NO_PRAZO = new InjectionToken<() => Promise<Type<LinhasNoPrazo>>>('LINHAS_NO_PRAZO');
