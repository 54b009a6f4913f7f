import type { Type } from '@angular/core';
import type { Routes } from '@angular/router';
import type { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { PEDIDO_PADRAO } from './base/variante-pedido';

/** Where the order wizard of an ERP and its negotiation window stand. */
interface Integracao {
  /** Part of the route: `pedido-<sigla>`. */
  sigla: string;
  /** The values of `emTipoIntegracao` that it serves. */
  integracoes: readonly string[];
  rotas: () => Promise<{ default: Routes }>;
  negociacao: () => Promise<Type<NegociacaoBase>>;
}

const GENERICA: Integracao = {
  sigla: PEDIDO_PADRAO.sigla,
  integracoes: [],
  rotas: () => import('./generico/generico'),
  negociacao: () => import('../../components/negociacao/detalhe-produto.page').then((m) => m.DetalheProdutoPage),
};

export const INTEGRACOES: readonly Integracao[] = [GENERICA];

/** Any value without a wizard of its own has the generic one. */
export function integracaoDe(emTipoIntegracao: string): Integracao {
  return INTEGRACOES.find(({ integracoes }) => integracoes.includes(emTipoIntegracao)) ?? GENERICA;
}
