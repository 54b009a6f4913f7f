import type { LinhaDeVisitas } from '../repositories/generic-cormelo.repository';

/** An appointment. Its `id` is negative until the server has given one. */
export type AgendamentoVisitasModel = LinhaDeVisitas<'AGENDAMENTO_VISITAS'>;
/** The visit of an appointment; `produtos` and `arquivos` are JSON texts. */
export type VisitasModel = LinhaDeVisitas<'VISITAS'>;
export type ClientesVisitaModel = LinhaDeVisitas<'CLIENTES_VISITA'>;
export type ProdutoVisitaModel = LinhaDeVisitas<'PRODUTOS_VISITA'>;
export type FichaTecnicaModel = LinhaDeVisitas<'FICHA_TECNICA'>;
export type MunicipioVisitaModel = Pick<LinhaDeVisitas<'MUNICIPIOS_VISITA'>, 'uf' | 'municipio'>;

/** What was left with the client, and what became of it in the analysis. */
export interface ProdutoDaVisita {
  id: number;
  nome: string;
  codigoBarra: string;
  quantidade: number;
  aprovado: boolean;
  justificativa: string;
  codigoProduto: string;
}

/** A photo, a video or another file of a visit. */
export interface ArquivoDaVisita {
  /** The appointment's uuid and the moment it was added. */
  nome: string;
  /** MIME type */
  tipo: string;
  isEvidencia: boolean;
  /** Below the server's `api/`. Missing until the server has the file. */
  url?: string;
}

/** As the server sends it. */
export type VisitaDoServidor = Omit<VisitasModel, 'arquivos' | 'doServidor'> & { arquivos?: ArquivoDaVisita[] | null };
export type AgendamentoDoServidor = AgendamentoVisitasModel & { visita?: VisitaDoServidor | null };

export interface UsuarioDeVisitas {
  id: number;
  nome: string;
}

/** The list that a column holds as text; none where it is empty. */
export function listaDoTexto<I>(texto: string | null | undefined): I[] {
  return texto ? (JSON.parse(texto) as I[]) : [];
}
