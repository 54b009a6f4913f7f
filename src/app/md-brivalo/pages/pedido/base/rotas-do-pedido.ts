/*
 * Builds the routes of an order wizard: the host sits at the order's `:id`, each other key becomes
 * the path of its tab, so renaming one changes its URL, and the empty path leads to `dados`.
 */
import type { Type } from '@angular/core';
import type { Routes } from '@angular/router';

/** The pages of one integration's order wizard. */
export interface PaginasDoPedido {
  host: Type<unknown>;
  dados: Type<unknown>;
  itens: Type<unknown>;
  bonificacoes: Type<unknown>;
  totais: Type<unknown>;
  check: Type<unknown>;
}

export function rotasDoPedido({ host, ...abas }: PaginasDoPedido): Routes {
  return [
    {
      path: ':id',
      component: host,
      children: [
        ...Object.entries(abas).map(([path, component]) => ({ path, component })),
        { path: '', pathMatch: 'full', redirectTo: 'dados' },
      ],
    },
  ];
}
