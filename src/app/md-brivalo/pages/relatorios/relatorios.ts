/*
 * Maps the paths under `relatorios` to their pages and adds the one menu entry that leads to them.
 * Each page is imported only when its route is opened, so this constant loads without any of them.
 * The parent route has no component: its children are drawn in the outlet above it, and going from
 * `/relatorios` to `/relatorios/vendas` replaces the index instead of nesting inside it. The index
 * has the empty path, which matches only when nothing follows `relatorios`.
 */
import { barChartOutline } from 'ionicons/icons';
import type { Area } from '../../../public/area';

/** What was sold, who owes, who did not buy: lists over the data on the device. */
export const RELATORIOS: Area = {
  rotas: [
    {
      path: 'relatorios',
      children: [
        { path: '', loadComponent: () => import('./relatorios.page').then((m) => m.RelatoriosPage) },
        { path: 'vendas', loadComponent: () => import('./vendas/vendas.page').then((m) => m.VendasPage) },
        {
          path: 'rel-status-pedidos',
          // The arrow must hand the router the class itself, not the module, so the name after
          // `m.` has to stay equal to the one the page exports.
          loadComponent: () =>
            import('./rel-status-pedidos/rel-status-pedidos.page').then((m) => m.RelStatusPedidosPage),
        },
        { path: 'faturas', loadComponent: () => import('./faturas/faturas.page').then((m) => m.FaturasPage) },
        {
          path: 'inadimplentes',
          loadComponent: () => import('./inadimplentes/inadimplentes.page').then((m) => m.InadimplentesPage),
        },
        {
          path: 'recebimentos',
          loadComponent: () => import('./recebimentos/recebimentos.page').then((m) => m.RecebimentosPage),
        },
        {
          path: 'orcamentos',
          loadComponent: () => import('./orcamentos/orcamentos.page').then((m) => m.OrcamentosPage),
        },
        { path: 'entradas', loadComponent: () => import('./entradas/entradas.page').then((m) => m.EntradasPage) },
        {
          path: 'positivados',
          loadComponent: () => import('./positivados/positivados.page').then((m) => m.PositivadosPage),
        },
        {
          path: 'nao-positivados',
          loadComponent: () => import('./nao-positivados/nao-positivados.page').then((m) => m.NaoPositivadosPage),
        },
        {
          path: 'produtos-positivados',
          loadComponent: () =>
            import('./produtos-positivados/produtos-positivados.page').then((m) => m.ProdutosPositivadosPage),
        },
        {
          path: 'comissao-vendedor',
          loadComponent: () => import('./comissao-vendedor/comissao-vendedor.page').then((m) => m.ComissaoVendedorPage),
        },
        { path: 'metas', loadComponent: () => import('./metas/metas.page').then((m) => m.MetasPage) },
        {
          path: 'metas-cliente',
          loadComponent: () => import('./metas-cliente/metas-cliente.page').then((m) => m.MetasClientePage),
        },
        {
          path: 'fabricantes',
          loadComponent: () => import('./fabricantes/fabricantes.page').then((m) => m.FabricantesPage),
        },
        { path: 'nfe', loadComponent: () => import('./nfe/nfe.page').then((m) => m.NfePage) },
        { path: 'precos', loadComponent: () => import('./precos/precos.page').then((m) => m.PrecosPage) },
        {
          path: 'relatorios-ol',
          // An entry here makes a report reachable by address only. The menu names just
          // `/relatorios`, so the index page has to offer the way to it.
          loadComponent: () => import('./relatorios-ol/relatorios-ol.page').then((m) => m.RelatoriosOlPage),
        },
      ],
    },
  ],
  menu: [{ grupo: 'Vendas', titulo: 'Relatórios', url: '/relatorios', icone: barChartOutline }],
};
