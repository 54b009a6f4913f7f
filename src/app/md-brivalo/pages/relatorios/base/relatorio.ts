import type { Coluna, Total } from '../../../../public/arquivos/documento';
import type { AcaoDaLinha } from '../../../../public/lista/linha.component';
import type { Pagina } from '../../../../public/lista/lista';
import type { Escolhas, Opcao, SecaoDeFiltro } from '../../../../public/lista/secoes.component';
import type { Periodo } from '../../../../public/util/periodo';
import type { FiltroDaBusca } from '../../../components/busca-cliente/busca-cliente.component';
import type { CONTEXTOS } from '../../../components/busca-cliente/contextos';
import type { Medias } from '../../../components/medias/medias.component';
import type { TotalDoRelatorio } from '../../../documentos/relatorio.util';
import type { TabelaDeVendas } from '../../../model/linha';

/** What the seller asks a report for. */
export interface FiltroDoRelatorio extends Periodo, Pick<FiltroDaBusca, 'escolhas' | 'ordernar'> {
  /** Nobody for all sellers. */
  vendedorId?: number;
  aba: string;
}

/** For reports that read page by page, with what is typed into the search. */
export interface PaginaDoRelatorio extends Pagina {
  texto: string;
}

export interface LinhaDoRelatorio {
  titulo: string;
  /** A number is money. */
  valor?: string | number | null;
  /** One line each; what is empty is left out. */
  fatos: readonly (string | false | null | undefined)[];
  medias?: Medias;
  /** An icon that tells why the client gets no orders. */
  bloqueio?: () => void;
}

interface PdfDoRelatorio<L> {
  nome: string;
  colunas: readonly Coluna<L>[];
  total: TotalDoRelatorio;
  /** Where it is not the one chosen on the screen. */
  periodo?: Periodo;
  /** What narrows the rows besides the choices of the window and the search. */
  filtro?: string;
}

/** A report over the data on the device. Both days are empty where it has no period. */
export interface Relatorio<L extends object> {
  titulo: string;
  /** An entry of the side menu opens it, not the list of reports. */
  noMenu?: true;
  busca: (filtro: FiltroDoRelatorio, pagina: PaginaDoRelatorio) => Promise<readonly L[]>;
  /** So many rows at a time; the database searches them too. Without it all rows are there at once. */
  porPagina?: number;
  /** What the rows come from. Where the ERP sends no such table, the report says so in place of zeros. */
  tabela?: TabelaDeVendas;
  /** Where no row is found; a function where the reason shows only then. */
  vazio: string | (() => string);
  /** What a row shows, unless the page has a template for it. */
  linha?: (linha: L) => LinhaDoRelatorio;
  /** Of a row, in pixels. */
  altura: number | ((linha: L) => number);
  /** What the search looks at. */
  campos?: (linha: L) => readonly (string | number | null | undefined)[];
  /** The search can be narrowed to what begins with its text. */
  comecaCom?: boolean;
  /** At the start; without one the report has no period. */
  periodo?: Periodo | 'livre';
  /** A supervisor chooses the seller. Others see the figures of the one as whom they work, as on the home screen. */
  porVendedor?: boolean;
  /** It covers all sellers of the login, whoever is at work, and says so. */
  deTodosOsVendedores?: boolean;
  /** Several lists under one title; the value comes back as `aba`. */
  abas?: readonly (Opcao & { vazio?: string })[];
  /** The window that narrows and sorts: that of the client reports, or these sections. */
  filtro?:
    | { contexto: keyof typeof CONTEXTOS; canais?: () => readonly string[] }
    | {
        titulo: string;
        secoes: () => readonly SecaoDeFiltro[] | Promise<readonly SecaoDeFiltro[]>;
        /** What holds where nothing else is chosen. No chip tells of it. */
        padrao?: Escolhas;
        /** What was chosen the last time. */
        guardadas?: Escolhas;
      };
  /** Of the rows on the screen. */
  totais?: (linhas: readonly L[]) => readonly Total[];
  /** What a tap on the row does, where it does something. */
  abre?: (linha: L, filtro: FiltroDoRelatorio) => (() => Promise<unknown>) | undefined;
  acoes?: readonly AcaoDaLinha<L>[];
  pdf?: (linhas: readonly L[], filtro: FiltroDoRelatorio) => PdfDoRelatorio<L>;
  /** Fetches newer rows from the server. */
  atualiza?: () => Promise<unknown>;
}
