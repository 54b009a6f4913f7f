import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import { LoginUtil } from './util/login.util';

const comLogin = () => inject(LoginUtil).usuarioLogado() !== null || inject(Router).parseUrl('/login');

export const ROTAS: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'home' },
  { path: 'login', loadComponent: () => import('./pages/login/login.page').then((m) => m.LoginPage) },
  {
    path: '',
    canActivate: [comLogin],
    children: [
      { path: 'home', loadComponent: () => import('./pages/home/home.page').then((m) => m.HomePage) },
      {
        path: 'configuracoes',
        loadComponent: () => import('./pages/configuracoes/configuracoes.page').then((m) => m.ConfiguracoesPage),
      },
      {
        path: 'push-notification',
        loadComponent: () =>
          import('./pages/push-notification/push-notification.page').then((m) => m.PushNotificationPage),
      },
      {
        path: 'developer',
        loadComponent: () => import('./pages/developer/developer.page').then((m) => m.DeveloperPage),
      },
      { path: 'sobre', loadComponent: () => import('./pages/sobre/sobre.page').then((m) => m.SobrePage) },
      {
        path: 'conexao',
        loadComponent: () => import('../md-brivalo/pages/conexao/conexao.page').then((m) => m.ConexaoPage),
      },
    ],
  },
  { path: '**', redirectTo: 'home' },
];
