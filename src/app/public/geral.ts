/*
 * Declares the routes and menu entries for messages, the about screen and the developer screen as
 * one area. Pages are imported only through their routes, so their code stays out of this module.
 * A menu entry with `mostra` appears depending on the user's data; one without it has no condition
 * here.
 */
import { inject } from '@angular/core';
import { codeSlashOutline, informationCircleOutline, notificationsOutline } from 'ionicons/icons';
import { saidaDaTela } from './aparelho/botao-voltar';
import type { Area } from './area';
import { ExternoUtil } from './conta/externo.util';

/** Screens that belong to no business of their own. */
export const GERAL: Area = {
  rotas: [
    {
      path: 'push-notification',
      loadComponent: () =>
        import('./pages/push-notification/push-notification.page').then((m) => m.PushNotificationPage),
      canDeactivate: [saidaDaTela],
    },
    { path: 'sobre', loadComponent: () => import('./pages/sobre/sobre.page').then((m) => m.SobrePage) },
    {
      path: 'developer',
      canMatch: [() => inject(ExternoUtil).isDeveloperTeam()],
      // The `canMatch` above is asked first: on a false answer the router passes over this route
      // as if it were not declared, and this import does not run.
      loadComponent: () => import('./pages/developer/developer.page').then((m) => m.DeveloperPage),
    },
  ],
  menu: [
    {
      grupo: 'Supervisor',
      titulo: 'Mensagens',
      url: '/push-notification',
      icone: notificationsOutline,
      mostra: ({ dadosGerais }) => dadosGerais.isUsuarioSupervisor,
    },
    { grupo: 'Aparelho', titulo: 'Sobre', url: '/sobre', icone: informationCircleOutline },
    {
      grupo: 'Aparelho',
      titulo: 'Desenvolvimento',
      url: '/developer',
      icone: codeSlashOutline,
      mostra: ({ desenvolvedor }) => desenvolvedor,
    },
  ],
};
