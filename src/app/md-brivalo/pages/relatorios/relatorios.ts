import { barChartOutline } from 'ionicons/icons';
import type { Area } from '../../../public/area';

/** What was sold, who owes, who did not buy: lists over the data on the device. */
export const RELATORIOS: Area = {
  rotas: [
    { path: 'relatorios', loadComponent: () => import('./relatorios.page').then((m) => m.RelatoriosPage) },
    { path: 'relatorios/vendas', loadComponent: () => import('./vendas/vendas.page').then((m) => m.VendasPage) },
  ],
  menu: [{ grupo: 'Vendas', titulo: 'Relatórios', url: '/relatorios', icone: barChartOutline }],
};
