import type { Routes } from '@angular/router';
import type { PaginaDoMenu } from './menu';

/** What a part of the app adds to its addresses, all of which need a login, and to its menu. */
export interface Area {
  rotas: Routes;
  menu: readonly PaginaDoMenu[];
}
