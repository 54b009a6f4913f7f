import type { TipoDeBanco } from '../providers/bancos-do-vendedor';

export type TipoDeTarefa = 'Enviar base de dados' | 'Executar SQL' | 'Enviar push externo' | 'Limpar chace';

/** One entry of the logs of pushes and support tasks. */
export interface LogPushModel {
  /** The kind of task; "Envio Push" for a supervisor's message. */
  descricao: TipoDeTarefa | 'Envio Push';
  identificadorConta: string;
  /** The database that a support task is for. */
  bancoPushSelecionado?: TipoDeBanco;
  tituloPush?: string;
  mensagemPush?: string;
  /** The SQL text of "Executar SQL". */
  descricaoTarefa?: string;
  /** dd/mm/yyyy hh:mm:ss */
  dataEnvio: string;
  vendedorId: number;
  /** Whom the push goes to. */
  loginId?: number;
  /** The login that has written a supervisor's message; older entries don't tell. */
  remetenteId?: number;
  status: string;
}
