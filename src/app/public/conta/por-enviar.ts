import { InjectionToken, type Type } from '@angular/core';
import type { TipoDeBanco } from '../providers/bancos-do-vendedor';

/** What the seller has made and the server does not have. It goes with the databases that hold it. */
export interface PorEnviar {
  /** Of the open databases, or of one of them, as in "2 visitas". */
  lista(banco?: TipoDeBanco): Promise<string[]>;
  /** The orders among it, if there are any. */
  pedidosEmPdf(): Promise<File | undefined>;
}

/** Loaded when something is about to go. */
export const POR_ENVIAR = new InjectionToken<() => Promise<Type<PorEnviar>>>('POR_ENVIAR');
