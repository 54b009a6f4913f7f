import { calendarOutline, locationOutline } from 'ionicons/icons';
import type { Area } from '../public/area';

/** The seller's visits to his clients. */
export const AGENDA: Area = {
  rotas: [
    { path: 'agenda', loadComponent: () => import('./pages/agenda/agenda.page').then((m) => m.AgendaPage) },
    {
      path: 'agenda/nova-agenda',
      loadComponent: () => import('./pages/nova-agenda/nova-agenda.page').then((m) => m.NovaAgendaPage),
    },
    {
      path: 'agenda/visita/:agendaId',
      loadComponent: () => import('./pages/visita/agenda-iniciar-visita.page').then((m) => m.AgendaIniciarVisitaPage),
    },
    {
      path: 'agenda/motivo/:agendaId',
      loadComponent: () =>
        import('./pages/motivo/agenda-iniciar-motivo-visita.page').then((m) => m.AgendaIniciarMotivoVisitaPage),
    },
    {
      path: 'sincronizacao',
      loadComponent: () => import('./pages/sincronizacao/sincronizacao.page').then((m) => m.SincronizacaoPage),
    },
    {
      path: 'marcacao-avulsa',
      loadComponent: () => import('./pages/marcacao-avulsa/marcacao-avulsa.page').then((m) => m.MarcacaoAvulsaPage),
    },
  ],
  menu: [
    { grupo: 'Agenda', titulo: 'Agenda', url: '/agenda', icone: calendarOutline },
    { grupo: 'Agenda', titulo: 'Marcação avulsa', url: '/marcacao-avulsa', icone: locationOutline },
  ],
};
