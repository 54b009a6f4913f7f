import { InjectionToken, type Type } from '@angular/core';

/** What the seller has made and the server does not have. It goes with the databases that hold it. */
export interface PorEnviar {
  /** Of the open databases, or of the sales database alone, as in "2 visitas". */
  lista(bancos: 'todos' | 'brivalo'): Promise<string[]>;
}

/** Loaded when something is about to go. */
export const POR_ENVIAR = new InjectionToken<() => Promise<Type<PorEnviar>>>('POR_ENVIAR');
