import { InjectionToken, type Type } from '@angular/core';
import type { Trecho } from '../../public/providers/banco/trecho';
import type { PedidoTempModel, PedidoTempMultiEmpresaModel } from '../model/pedido.model';

export interface PedidoComPartes {
  pedido: PedidoTempModel;
  /** First company first. */
  partes: readonly PedidoTempMultiEmpresaModel[];
}

/** Something that the next client of an order could not buy, or not all of it. */
export interface SemDireito {
  nome: string;
  /** The price table, promotion or company that is closed to him, or what else is in the way. */
  por: string;
}

export interface LinhasRecalculadas {
  /** To be written together with the header. What the client has no right to is taken out. */
  gravacoes: readonly Trecho[];
  semDireito: readonly SemDireito[];
}

/** Works the lines of an order out again when something changes for all of them, as the negotiation window would. */
export interface RecalculaLinhas {
  /** What they cost of the budget, under the discounts that the order allows now. */
  recalcularVerbas(pedido: PedidoComPartes): Promise<readonly Trecho[]>;
  /**
   * Under another header: its client, its payment term, its seller. `copia`: the lines begin an order of today, in which
   * their client may have lost a right.
   */
  reprecifica(antes: PedidoComPartes, depois: PedidoComPartes, copia?: boolean): Promise<LinhasRecalculadas>;
}

/** Loaded with the first change: prices are the negotiation's, which stands above the order. */
export const RECALCULA_LINHAS = new InjectionToken<() => Promise<Type<RecalculaLinhas>>>('RECALCULA_LINHAS');
