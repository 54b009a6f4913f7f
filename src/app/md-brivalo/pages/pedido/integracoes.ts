import type { Routes } from '@angular/router';
import { PEDIDO_PADRAO } from './base/variante-pedido';

/** Where the order wizard of an ERP stands. */
interface Integracao {
  /** Part of the route: `pedido-<sigla>`. */
  sigla: string;
  /** The values of `emTipoIntegracao` that it serves. */
  integracoes: readonly string[];
  rotas: () => Promise<{ default: Routes }>;
}

const GENERICA: Integracao = {
  sigla: PEDIDO_PADRAO.sigla,
  integracoes: [],
  rotas: () => import('./generico/generico'),
};

export const INTEGRACOES: readonly Integracao[] = [GENERICA];

/** Any value without a wizard of its own has the generic one. */
export function integracaoDe(emTipoIntegracao: string): Integracao {
  return INTEGRACOES.find(({ integracoes }) => integracoes.includes(emTipoIntegracao)) ?? GENERICA;
}
