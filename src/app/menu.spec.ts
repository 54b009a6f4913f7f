/*
 * Builds the menu from the app's real page list and checks which groups a supervisor sees in two
 * editions, and which page leads the Supervisor group. Renaming or reordering entries in the areas
 * can therefore fail it.
 */
import { PAGINAS_DO_MENU } from './app.routes';
import type { DadosGerais } from './public/conta/carga-inicial.util';
import { FLAGS_PADRAO } from './public/conta/flags-da-conta';
import { menuDe } from './public/menu';

const flags = { ...FLAGS_PADRAO, usaModuloSupervisor: true };

it.each([
  { edicao: 'zelt-vendas', grupos: ['', 'Vendas', 'Agenda', 'Supervisor', 'Aparelho'], primeira: 'Indicadores' },
  // What is left for a supervisor are the messages to his team.
  { edicao: 'zelt-agenda', grupos: ['', 'Agenda', 'Supervisor', 'Aparelho'], primeira: 'Mensagens' },
])('a supervisor of the edition $edicao finds its modules', ({ edicao, grupos, primeira }) => {
  // The cast lets two fields stand for the whole record; any other field reads as undefined.
  const dadosGerais = { perfilContaModuloChave: edicao, isUsuarioSupervisor: true } as DadosGerais;
  const menu = menuDe(PAGINAS_DO_MENU, { dadosGerais, flags, desenvolvedor: false });
  expect(menu.map(({ titulo }) => titulo)).toEqual(grupos);
  expect(menu.find(({ titulo }) => titulo === 'Supervisor')?.paginas[0].titulo).toBe(primeira);
});
