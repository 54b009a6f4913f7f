import { InjectionToken } from '@angular/core';
import type { DadosGerais } from './conta/carga-inicial.util';
import { soAgenda } from './conta/edicao';
import type { FlagsDaConta } from './conta/flags-da-conta';

/** The groups of the side menu, from the top. */
const GRUPOS = ['', 'Vendas', 'Agenda', 'Visitas técnicas', 'Supervisor', 'Aparelho'] as const;

/** What decides which screens an account sees. */
export interface ContextoDoMenu {
  dadosGerais: DadosGerais;
  flags: Readonly<FlagsDaConta>;
  desenvolvedor: boolean;
}

export interface PaginaDoMenu {
  grupo: (typeof GRUPOS)[number];
  titulo: string;
  url: string;
  /** An icon imported from `ionicons/icons`. */
  icone: string;
  /** Shown to everybody unless given. */
  mostra?: (contexto: ContextoDoMenu) => boolean;
}

export interface GrupoDoMenu {
  titulo: string;
  paginas: readonly PaginaDoMenu[];
}

/** The entries of all areas of the app. */
export const MENU = new InjectionToken<readonly PaginaDoMenu[]>('MENU');

/** A group without a page to show is left out. */
export function menuDe(menu: readonly PaginaDoMenu[], contexto: ContextoDoMenu): GrupoDoMenu[] {
  const semVendas = soAgenda(contexto.dadosGerais);
  const visiveis = menu.filter(
    ({ grupo, mostra }) => !(semVendas && grupo === 'Vendas') && (mostra?.(contexto) ?? true),
  );
  return GRUPOS.map((titulo) => ({ titulo, paginas: visiveis.filter(({ grupo }) => grupo === titulo) })).filter(
    ({ paginas }) => paginas.length,
  );
}
