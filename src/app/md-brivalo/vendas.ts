/*
 * Declares the routes of the sales area and the menu entries that lead to them. Screens wrapped by
 * the helper become two routes on one path, and the router picks between them by whether the data
 * was downloaded. The others open without that check. Menu entries point to routes by plain url
 * text, so a path and its url must change together. The conditions on entries receive the flags
 * and decide what the menu shows, not which routes exist.
 */
import { inject } from '@angular/core';
import type { Route, Routes } from '@angular/router';
import {
  cardOutline,
  clipboardOutline,
  cubeOutline,
  documentTextOutline,
  homeOutline,
  megaphoneOutline,
  peopleOutline,
  personAddOutline,
  receiptOutline,
  settingsOutline,
  syncOutline,
  trendingUpOutline,
} from 'ionicons/icons';
import { saidaDaTela } from '../public/aparelho/botao-voltar';
import type { Area } from '../public/area';
import { SQLiteBrivaloProvider } from '../public/providers/sqlite-brivalo.provider';

/** A screen that has nothing to show before the first download, and what stands in its place until then. */
function comDados(titulo: string, rota: Route): Routes {
  // The router tries routes in the order given. While jaSincronizado() is false, canMatch rejects
  // the first route and the second, on the same path, shows SemDadosPage with titulo as its data.
  // Swapped, the second would match every time, as it has no guard, and the real screen would
  // never open.
  const semDados = () => import('./pages/sem-dados/sem-dados.page').then((m) => m.SemDadosPage);
  return [
    { ...rota, canMatch: [() => inject(SQLiteBrivaloProvider).jaSincronizado()] },
    { path: rota.path, loadComponent: semDados, data: { titulo } },
  ];
}

/**
 * Shared by two menu entries that lead to the same url under different titles; their conditions
 * keep them from showing together.
 */
const campanhas = { grupo: 'Vendas', url: '/campanhas', icone: megaphoneOutline } as const;

/** Clients, products, orders, and the download that brings their data. */
export const VENDAS: Area = {
  rotas: [
    { path: 'home', loadComponent: () => import('./pages/home/home.page').then((m) => m.HomePage) },
    ...comDados('Clientes', {
      path: 'cliente',
      loadComponent: () => import('./pages/cliente/cliente.page').then((m) => m.ClientePage),
    }),
    {
      path: 'cliente/:clienteId',
      // Not wrapped in comDados, so this detail route can match even before the first download.
      loadComponent: () => import('./pages/cliente/detalhe/detalhe-cliente.page').then((m) => m.DetalheClientePage),
    },
    { path: 'pedido', loadComponent: () => import('./pages/pedidos/pedido.page').then((m) => m.PedidoPage) },
    { path: 'cotacao', loadComponent: () => import('./pages/cotacao/cotacao.page').then((m) => m.CotacaoPage) },
    {
      path: 'pagamentos',
      loadComponent: () => import('./pages/pagamentos/pagamentos.page').then((m) => m.PagamentosPage),
    },
    ...comDados('Produtos', {
      path: 'produto',
      loadComponent: () => import('./pages/produto/produto.page').then((m) => m.ProdutoPage),
    }),
    ...comDados('Contagem', {
      path: 'contagem-produtos',
      loadComponent: () =>
        import('./pages/contagem-produtos/contagem-produtos.page').then((m) => m.ContagemProdutosPage),
    }),
    ...comDados('Mais vendidos', {
      path: 'produtos-mais-vendidos',
      loadComponent: () =>
        import('./pages/produtos-mais-vendidos/produtos-mais-vendidos.page').then((m) => m.ProdutosMaisVendidosPage),
    }),
    {
      path: 'campanhas',
      loadComponent: () => import('./pages/campanhas/campanhas.page').then((m) => m.CampanhasPage),
    },
    {
      path: 'conexao',
      // This screen and the client form below run saidaDaTela before the router leaves them, so a
      // navigation away can be held back there.
      loadComponent: () => import('./pages/conexao/conexao.page').then((m) => m.ConexaoPage),
      canDeactivate: [saidaDaTela],
    },
    {
      path: 'configuracoes',
      loadComponent: () => import('./pages/configuracoes/configuracoes.page').then((m) => m.ConfiguracoesPage),
    },
    ...comDados('Cadastros', {
      path: 'cadastro-atualiazacao',
      loadComponent: () =>
        import('./pages/cadastro/cadastro-atualiazacao.page').then((m) => m.CadastroAtualiazacaoPage),
    }),
    {
      path: 'cadastro-cliente',
      loadComponent: () =>
        import('./pages/cadastro/cadastro-cliente/cadastro-cliente.page').then((m) => m.CadastroClientePage),
      canDeactivate: [saidaDaTela],
    },
  ],
  menu: [
    { grupo: '', titulo: 'Início', url: '/home', icone: homeOutline },
    { grupo: 'Vendas', titulo: 'Pedidos', url: '/pedido', icone: receiptOutline },
    {
      grupo: 'Vendas',
      titulo: 'Cotações',
      url: '/cotacao',
      icone: documentTextOutline,
      // Hides the menu entry alone: the route 'cotacao' is declared whatever the flag says.
      mostra: ({ flags }) => flags.usaModuloCotacao,
    },
    { grupo: 'Vendas', titulo: 'Pagamentos', url: '/pagamentos', icone: cardOutline },
    { grupo: 'Vendas', titulo: 'Clientes', url: '/cliente', icone: peopleOutline },
    { grupo: 'Vendas', titulo: 'Produtos', url: '/produto', icone: cubeOutline },
    {
      grupo: 'Vendas',
      titulo: 'Contagem',
      url: '/contagem-produtos',
      icone: clipboardOutline,
      // Its counts go nowhere else.
      mostra: ({ flags }) => flags.urlProtheus !== '',
    },
    { grupo: 'Vendas', titulo: 'Mais vendidos', url: '/produtos-mais-vendidos', icone: trendingUpOutline },
    { grupo: 'Vendas', titulo: 'Cadastros', url: '/cadastro-atualiazacao', icone: personAddOutline },
    {
      ...campanhas,
      titulo: 'Campanhas',
      // With exibeMenuCampanhas off neither of the two entries shows. With it on,
      // utilizaNovidadesNoLugarDeCampanhas picks one: false shows Campanhas, true shows Novidades.
      mostra: ({ flags }) => flags.exibeMenuCampanhas && !flags.utilizaNovidadesNoLugarDeCampanhas,
    },
    {
      ...campanhas,
      titulo: 'Novidades',
      // Must stay the exact counterpart of the condition above, or both titles could appear for
      // one screen.
      mostra: ({ flags }) => flags.exibeMenuCampanhas && flags.utilizaNovidadesNoLugarDeCampanhas,
    },
    { grupo: 'Aparelho', titulo: 'Sincronizar', url: '/conexao', icone: syncOutline },
    { grupo: 'Aparelho', titulo: 'Configurações', url: '/configuracoes', icone: settingsOutline },
  ],
};
