import type { Type } from '@angular/core';
import type { Routes } from '@angular/router';
import type { NegociacaoBase } from '../../components/negociacao/negociacao-base';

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
  sigla: 'generico',
  integracoes: [],
  rotas: () => import('./generico/generico'),
  negociacao: () => import('../../components/negociacao/detalhe-produto.page').then((m) => m.DetalheProdutoPage),
};

export const INTEGRACOES: readonly Integracao[] = [
  GENERICA,
  {
    sigla: 'nexilo',
    integracoes: ['NEXILO'],
    rotas: () => import('./nexilo/nexilo'),
    negociacao: () => import('./nexilo/negociacao-nexilo.component').then((m) => m.NegociacaoNexiloComponent),
  },
  {
    sigla: 'hadrel-multi-empresas',
    integracoes: ['HADREL_MULTI_EMPRESAS'],
    rotas: () => import('./hadrel-multi-empresas/hadrel-multi-empresas'),
    negociacao: () =>
      import('./hadrel-multi-empresas/negociacao-hadrel-multi-empresas.component').then(
        (m) => m.NegociacaoHadrelMultiEmpresasComponent,
      ),
  },
];

/** Any value without a wizard of its own has the generic one. */
export function integracaoDe(emTipoIntegracao: string): Integracao {
  return INTEGRACOES.find(({ integracoes }) => integracoes.includes(emTipoIntegracao)) ?? GENERICA;
}
