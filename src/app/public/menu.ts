import {
  cardOutline,
  codeSlashOutline,
  cubeOutline,
  documentTextOutline,
  homeOutline,
  informationCircleOutline,
  notificationsOutline,
  peopleOutline,
  personAddOutline,
  receiptOutline,
  settingsOutline,
  syncOutline,
} from 'ionicons/icons';
import type { DadosGerais } from './conta/carga-inicial.util';
import type { FlagsDaConta } from './conta/flags-da-conta';

/** What decides which screens an account sees. */
export interface ContextoDoMenu {
  dadosGerais: DadosGerais;
  flags: Readonly<FlagsDaConta>;
  desenvolvedor: boolean;
}

export interface PaginaDoMenu {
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

/** The side menu. Each address has its route in `app.routes.ts`; a group without a page to show is left out. */
const MENU: readonly GrupoDoMenu[] = [
  { titulo: '', paginas: [{ titulo: 'Início', url: '/home', icone: homeOutline }] },
  {
    titulo: 'Vendas',
    paginas: [
      { titulo: 'Pedidos', url: '/pedido', icone: receiptOutline },
      {
        titulo: 'Cotações',
        url: '/cotacao',
        icone: documentTextOutline,
        mostra: ({ flags }) => flags.usaModuloCotacao,
      },
      { titulo: 'Pagamentos', url: '/pagamentos', icone: cardOutline },
      { titulo: 'Clientes', url: '/cliente', icone: peopleOutline },
      { titulo: 'Produtos', url: '/produto', icone: cubeOutline },
      { titulo: 'Cadastros', url: '/cadastro-atualiazacao', icone: personAddOutline },
    ],
  },
  {
    titulo: 'Supervisor',
    paginas: [
      {
        titulo: 'Mensagens',
        url: '/push-notification',
        icone: notificationsOutline,
        mostra: ({ dadosGerais }) => dadosGerais.isUsuarioSupervisor,
      },
    ],
  },
  {
    titulo: 'Aparelho',
    paginas: [
      { titulo: 'Conexão', url: '/conexao', icone: syncOutline },
      { titulo: 'Configurações', url: '/configuracoes', icone: settingsOutline },
      { titulo: 'Sobre', url: '/sobre', icone: informationCircleOutline },
      {
        titulo: 'Desenvolvimento',
        url: '/developer',
        icone: codeSlashOutline,
        mostra: ({ desenvolvedor }) => desenvolvedor,
      },
    ],
  },
];

export function menuDe(contexto: ContextoDoMenu): GrupoDoMenu[] {
  return MENU.map((grupo) => ({
    ...grupo,
    paginas: grupo.paginas.filter((pagina) => pagina.mostra?.(contexto) ?? true),
  })).filter((grupo) => grupo.paginas.length);
}
