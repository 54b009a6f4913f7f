/*
 * Joins the routes and menu entries of the areas into one table for the router and one list for
 * the menu. Everything but the login screen sits under a parent without a path, which lets its
 * children match only once a user is logged in.
 */
import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import { AGENDA } from './md-agenda/agenda';
import { ASSISTENTES, TELAS_DAS_INTEGRACOES } from './md-brivalo/integracoes/integracoes';
import { RELATORIOS } from './md-brivalo/pages/relatorios/relatorios';
import { VENDAS } from './md-brivalo/vendas';
import { VISITAS_TECNICAS } from './md-cormelo/visitas-tecnicas';
import { SUPERVISOR } from './md-supervisor/supervisor';
import { voltaNoNavegador } from './public/aparelho/botao-voltar';
import type { Area } from './public/area';
import { LoginUtil } from './public/conta/login.util';
import { GERAL } from './public/geral';

/**
 * The order counts twice: it is that of the menu, and the first matching route wins.
 */
const AREAS: readonly Area[] = [VENDAS, RELATORIOS, AGENDA, VISITAS_TECNICAS, SUPERVISOR, GERAL];

export const PAGINAS_DO_MENU = AREAS.flatMap(({ menu }) => menu);

/**
 * An address tree instead of true makes the router go to the login screen.
 */
const comLogin = () => inject(LoginUtil).usuarioLogado() !== null || inject(Router).parseUrl('/login');

/**
 * The wildcard must stay last. A logged-in user with an unknown address falls through the children
 * to it and lands on home.
 */
export const ROTAS: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'home' },
  { path: 'login', loadComponent: () => import('./public/pages/login/login.page').then((m) => m.LoginPage) },
  {
    path: '',
    // Before its children look into a database that nobody has opened.
    canMatch: [comLogin],
    canActivateChild: [voltaNoNavegador],
    children: [
      ...[...ASSISTENTES].map(({ sigla, rotas }) => ({ path: `pedido-${sigla}`, loadChildren: rotas })),
      ...TELAS_DAS_INTEGRACOES,
      ...AREAS.flatMap(({ rotas }) => rotas),
    ],
  },
  { path: '**', redirectTo: 'home' },
];
