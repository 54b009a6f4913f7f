/*
 * Describes the agenda's share of the app as plain data: which address opens which page, and which
 * entries the menu shows. A page's code is fetched by dynamic import when its route is entered, so
 * reading this constant loads no page. The two lists are tied by text alone: a menu `url` is a
 * route's `path` with a slash in front, so a renamed path needs its entry renamed too. Routes
 * whose pages may hold the user back carry `saidaDaTela`, which the router asks before it leaves
 * them.
 */
import {
  calendarOutline,
  carOutline,
  locationOutline,
  peopleOutline,
  podiumOutline,
  storefrontOutline,
} from 'ionicons/icons';
import { saidaDaTela } from '../public/aparelho/botao-voltar';
import type { Area } from '../public/area';

/** The seller's visits to his clients. */
export const AGENDA: Area = {
  rotas: [
    { path: 'agenda', loadComponent: () => import('./pages/agenda/agenda.page').then((m) => m.AgendaPage) },
    {
      path: 'agenda/nova-agenda',
      // The shorter path `agenda` stands before this one and does not swallow it: a route without
      // children has to use up the whole address, so the router goes on to the next.
      loadComponent: () => import('./pages/nova-agenda/nova-agenda.page').then((m) => m.NovaAgendaPage),
      canDeactivate: [saidaDaTela],
    },
    {
      path: 'agenda/visita/:agendaId',
      // The id reaches the page as text, as all route parameters do, whereas `FonteAgenda.uma`
      // looks a visit up by number.
      loadComponent: () => import('./pages/visita/agenda-iniciar-visita.page').then((m) => m.AgendaIniciarVisitaPage),
    },
    {
      path: 'agenda/motivo/:agendaId',
      loadComponent: () =>
        import('./pages/motivo/agenda-iniciar-motivo-visita.page').then((m) => m.AgendaIniciarMotivoVisitaPage),
      canDeactivate: [saidaDaTela],
    },
    {
      path: 'sincronizacao',
      loadComponent: () => import('./pages/sincronizacao/sincronizacao.page').then((m) => m.SincronizacaoPage),
      canDeactivate: [saidaDaTela],
    },
    {
      path: 'marcacao-avulsa',
      // `PosicaoDaVisitaComponent` opens the same page as a window and hands it a visit. By this
      // route it gets none, and the guard below works only here, since a window is not left
      // through the router.
      loadComponent: () => import('./pages/marcacao-avulsa/marcacao-avulsa.page').then((m) => m.MarcacaoAvulsaPage),
      canDeactivate: [saidaDaTela],
    },
    {
      path: 'rota-agenda-online',
      loadComponent: () => import('./pages/rota/rota-agenda-online.page').then((m) => m.RotaAgendaOnlinePage),
    },
    {
      path: 'relatorios-agenda',
      loadComponent: () => import('./pages/relatorios/relatorios.page').then((m) => m.RelatoriosPage),
    },
    {
      path: 'relatorios-agenda/agendamentos',
      loadComponent: () => import('./pages/relatorios/agendamentos.page').then((m) => m.AgendamentosPage),
    },
    {
      path: 'relatorios-agenda/consolidados',
      loadComponent: () => import('./pages/relatorios/consolidados.page').then((m) => m.ConsolidadosPage),
    },
    {
      path: 'abastecimento',
      loadComponent: () =>
        import('./pages/abastecimento/abastecimento-listagem.page').then((m) => m.AbastecimentoListagemPage),
    },
    {
      path: 'abastecimento/novo',
      loadComponent: () => import('./pages/abastecimento/abastecimento.page').then((m) => m.AbastecimentoPage),
      canDeactivate: [saidaDaTela],
    },
    {
      path: 'promotor-clientes',
      loadComponent: () => import('./pages/promotor/promotor-clientes.page').then((m) => m.PromotorClientesPage),
    },
    {
      path: 'promotor-checkout',
      loadComponent: () => import('./pages/promotor/promotor-checkout.page').then((m) => m.PromotorCheckoutPage),
    },
  ],
  menu: [
    { grupo: 'Agenda', titulo: 'Agenda', url: '/agenda', icone: calendarOutline },
    { grupo: 'Agenda', titulo: 'Marcação avulsa', url: '/marcacao-avulsa', icone: locationOutline },
    { grupo: 'Agenda', titulo: 'Relatórios da agenda', url: '/relatorios-agenda', icone: podiumOutline },
    { grupo: 'Agenda', titulo: 'Abastecimentos', url: '/abastecimento', icone: carOutline },
    { grupo: 'Agenda', titulo: 'Clientes do promotor', url: '/promotor-clientes', icone: peopleOutline },
    { grupo: 'Agenda', titulo: 'Checkout', url: '/promotor-checkout', icone: storefrontOutline },
  ],
};
