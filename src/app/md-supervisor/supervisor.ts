/*
 * Supplies the supervisor's lazily loaded routes together with the menu entries that open them.
 * Each entry's url is one of the route paths with a slash in front, so a path changed in one list
 * must change in the other. The entries share their group and their visibility rule through
 * `pagina`.
 */
import {
  alertCircleOutline,
  calendarNumberOutline,
  flagOutline,
  podiumOutline,
  speedometerOutline,
  walletOutline,
} from 'ionicons/icons';
import type { Area } from '../public/area';
import { soAgenda } from '../public/conta/edicao';
import type { ContextoDoMenu } from '../public/menu';

/**
 * Spread first into each entry, so a property written after the spread would win for that entry
 * alone.
 */
const pagina = {
  grupo: 'Supervisor',
  // All three must hold. With the edition 'zelt-agenda' the group still exists in menu.spec.ts,
  // but it begins with 'Mensagens', which does not come from here.
  mostra: ({ dadosGerais, flags }: ContextoDoMenu) =>
    flags.usaModuloSupervisor && dadosGerais.isUsuarioSupervisor && !soAgenda(dadosGerais),
} as const;

/** The figures of a supervisor's sellers. */
export const SUPERVISOR: Area = {
  rotas: [
    {
      path: 'supervisor/indicadores',
      loadComponent: () => import('./pages/indicadores/indicadores.page').then((m) => m.IndicadoresPage),
    },
    { path: 'supervisor/kpis', loadComponent: () => import('./pages/kpis/kpi.page').then((m) => m.KpiPage) },
    { path: 'supervisor/dias', loadComponent: () => import('./pages/kpis/dia.page').then((m) => m.DiaPage) },
    {
      path: 'supervisor/inadimplentes',
      loadComponent: () => import('./pages/inadimplentes/inadimplente.page').then((m) => m.InadimplentePage),
    },
    { path: 'supervisor/metas', loadComponent: () => import('./pages/metas/metas.page').then((m) => m.MetasPage) },
    { path: 'supervisor/verbas', loadComponent: () => import('./pages/verbas/verbas.page').then((m) => m.VerbasPage) },
  ],
  menu: [
    { ...pagina, titulo: 'Indicadores', url: '/supervisor/indicadores', icone: speedometerOutline },
    { ...pagina, titulo: 'KPIs', url: '/supervisor/kpis', icone: podiumOutline },
    { ...pagina, titulo: 'Vendas por dia', url: '/supervisor/dias', icone: calendarNumberOutline },
    { ...pagina, titulo: 'Títulos vencidos', url: '/supervisor/inadimplentes', icone: alertCircleOutline },
    { ...pagina, titulo: 'Metas dos vendedores', url: '/supervisor/metas', icone: flagOutline },
    { ...pagina, titulo: 'Verbas', url: '/supervisor/verbas', icone: walletOutline },
  ],
};
