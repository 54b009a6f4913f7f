/*
 * Maps the addresses to their screens. The login page stands alone; the other screens are children
 * of one parent without a path of its own, so its guards cover them all without adding to the
 * address. Page code is fetched by dynamic import when a route is first opened, which is why the
 * page classes named above are imported as types only. Each integration adds an area of its own: a
 * `sigla` of 'abc' would give 'pedido-abc'.
 */
import { inject } from '@angular/core';
import { Router, type Routes } from '@angular/router';
import type { CadastroClientePage } from '../md-brivalo/pages/cadastro/cadastro-cliente/cadastro-cliente.page';
import type { ConexaoPage } from '../md-brivalo/pages/conexao/conexao.page';
import { INTEGRACOES } from '../md-brivalo/pages/pedido/integracoes';
import { voltaNoNavegador } from './aparelho/botao-voltar';
import { LoginUtil } from './conta/login.util';

/**
 * Answers true, or the address of the login page, to which the router then redirects instead of
 * merely refusing. By default the router does not ask again when the seller moves between children
 * of the same parent; `canActivateChild` is what runs for those moves.
 */
const comLogin = () => inject(LoginUtil).usuarioLogado() !== null || inject(Router).parseUrl('/login');

/**
 * The router takes the first route that fits, so the order counts. 'full' limits the first
 * redirect to the bare address, since an empty path is otherwise a prefix of every address. The
 * '**' route fits anything and has to stay last.
 */
export const ROTAS: Routes = [
  { path: '', pathMatch: 'full', redirectTo: 'home' },
  { path: 'login', loadComponent: () => import('./pages/login/login.page').then((m) => m.LoginPage) },
  {
    path: '',
    canActivate: [comLogin],
    canActivateChild: [voltaNoNavegador],
    children: [
      ...INTEGRACOES.map(({ sigla, rotas }) => ({ path: `pedido-${sigla}`, loadChildren: rotas })),
      { path: 'home', loadComponent: () => import('./pages/home/home.page').then((m) => m.HomePage) },
      {
        path: 'cliente',
        loadComponent: () => import('../md-brivalo/pages/cliente/cliente.page').then((m) => m.ClientePage),
      },
      {
        path: 'cliente/:clienteId',
        // The shorter 'cliente' above does not catch 'cliente/12', because a route without
        // children must use up the whole address. The page gets `clienteId` as the text '12'.
        loadComponent: () =>
          import('../md-brivalo/pages/cliente/detalhe/detalhe-cliente.page').then((m) => m.DetalheClientePage),
      },
      {
        path: 'pedido',
        loadComponent: () => import('../md-brivalo/pages/pedidos/pedido.page').then((m) => m.PedidoPage),
      },
      {
        path: 'cotacao',
        loadComponent: () => import('../md-brivalo/pages/cotacao/cotacao.page').then((m) => m.CotacaoPage),
      },
      {
        path: 'pagamentos',
        loadComponent: () => import('../md-brivalo/pages/pagamentos/pagamentos.page').then((m) => m.PagamentosPage),
      },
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
        path: 'produto',
        loadComponent: () => import('../md-brivalo/pages/produto/produto.page').then((m) => m.ProdutoPage),
      },
      {
        path: 'conexao',
        // The guard below receives the page that is open, so its own `podeSair` decides whether
        // the seller may go elsewhere.
        loadComponent: () => import('../md-brivalo/pages/conexao/conexao.page').then((m) => m.ConexaoPage),
        canDeactivate: [(pagina: ConexaoPage) => pagina.podeSair()],
      },
      {
        path: 'cadastro-atualiazacao',
        loadComponent: () =>
          import('../md-brivalo/pages/cadastro/cadastro-atualiazacao.page').then((m) => m.CadastroAtualiazacaoPage),
      },
      {
        path: 'cadastro-cliente',
        // This page is guarded like 'conexao'. A normal import of its class for the guard's
        // parameter would load the page with the start of the app.
        loadComponent: () =>
          import('../md-brivalo/pages/cadastro/cadastro-cliente/cadastro-cliente.page').then(
            (m) => m.CadastroClientePage,
          ),
        canDeactivate: [(pagina: CadastroClientePage) => pagina.podeSair()],
      },
      {
        path: 'cadastro-cliente-quembo-protheus',
        loadComponent: () =>
          import('../md-brivalo/pages/cadastro/cadastro-cliente-quembo-protheus/cadastro-cliente-quembo-protheus.page').then(
            (m) => m.CadastroClienteQuemboProtheusPage,
          ),
      },
    ],
  },
  { path: '**', redirectTo: 'home' },
];
