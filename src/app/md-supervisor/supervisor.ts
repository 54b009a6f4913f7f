import { alertCircleOutline } from 'ionicons/icons';
import type { Area } from '../public/area';
import type { ContextoDoMenu } from '../public/menu';

const pagina = {
  grupo: 'Supervisor',
  mostra: ({ dadosGerais, flags }: ContextoDoMenu) => flags.usaModuloSupervisor && dadosGerais.isUsuarioSupervisor,
} as const;

/** The figures of a supervisor's sellers. */
export const SUPERVISOR: Area = {
  rotas: [
    {
      path: 'supervisor/inadimplentes',
      loadComponent: () => import('./pages/inadimplentes/inadimplente.page').then((m) => m.InadimplentePage),
    },
  ],
  menu: [{ ...pagina, titulo: 'Títulos vencidos', url: '/supervisor/inadimplentes', icone: alertCircleOutline }],
};
