/*
 * Describes the area of the technical visits as plain data: the routes with their pages, and the
 * menu entries that lead to them. Each url in the menu is the path of a route with a slash in
 * front, so both have to change together.
 */
import {
  barChartOutline,
  calendarOutline,
  cubeOutline,
  documentsOutline,
  peopleOutline,
  pieChartOutline,
} from 'ionicons/icons';
import type { Area } from '../public/area';
import type { ContextoDoMenu } from '../public/menu';

/**
 * Spread into each menu entry, so that all share one group and one condition.
 */
const pagina = {
  grupo: 'Visitas técnicas',
  // An account whose access is empty or missing does not see these entries.
  mostra: ({ dadosGerais }: ContextoDoMenu) => Boolean(dadosGerais.usuarioVisitaAcesso),
} as const;

/** Technical visits to companies: scheduled, run step by step, and analysed. */
export const VISITAS_TECNICAS: Area = {
  rotas: [
    {
      path: 'visitas/painel',
      // The page is imported only when its route is opened, which keeps its code out of the first
      // load; the same goes for the other routes.
      loadComponent: () => import('./pages/home-visitas/home-visitas.page').then((m) => m.HomeVisitasPage),
    },
    {
      path: 'visitas/agendamentos',
      loadComponent: () => import('./pages/agendamentos/agendamentos.page').then((m) => m.AgendamentosPage),
    },
    {
      path: 'visitas/clientes',
      loadComponent: () => import('./pages/clientes-visita/clientes-visita.page').then((m) => m.ClientesVisitaPage),
    },
    {
      path: 'visitas/produtos',
      loadComponent: () => import('./pages/produtos/produtos.page').then((m) => m.ProdutosPage),
    },
    {
      path: 'visitas/fichas-tecnicas',
      loadComponent: () => import('./pages/fichas-tecnicas/fichas-tecnicas.page').then((m) => m.FichasTecnicasPage),
    },
    {
      path: 'visitas/relatorios',
      loadComponent: () =>
        import('./pages/relatorios-visitas/relatorios-visitas.page').then((m) => m.RelatoriosVisitasPage),
    },
  ],
  menu: [
    { ...pagina, titulo: 'Painel', url: '/visitas/painel', icone: pieChartOutline },
    { ...pagina, titulo: 'Agendamentos', url: '/visitas/agendamentos', icone: calendarOutline },
    { ...pagina, titulo: 'Empresas visitadas', url: '/visitas/clientes', icone: peopleOutline },
    { ...pagina, titulo: 'Produtos das visitas', url: '/visitas/produtos', icone: cubeOutline },
    { ...pagina, titulo: 'Fichas técnicas', url: '/visitas/fichas-tecnicas', icone: documentsOutline },
    { ...pagina, titulo: 'Relatório de visitas', url: '/visitas/relatorios', icone: barChartOutline },
  ],
};
