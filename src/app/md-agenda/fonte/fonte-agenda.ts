import type { Ponto } from '../../public/aparelho/posicao/distancia';
import type { Periodo } from '../../public/util/periodo';
import { type AgendaDto, type AgendaModel, EnumStatusAgendamento } from '../model/agenda.model';
import type { LinhaDaAgenda } from '../repositories/generic-agenda.repository';

export type NovaVisita = Pick<AgendaModel, 'cliente_id' | 'dataAgenda' | 'usuario_id' | 'objetivoVisita_id'>;

/** The new columns of an entry, which may depend on how it stands by now; none to leave it so. */
export type Mudanca = Partial<AgendaModel> | ((agenda: AgendaModel) => Partial<AgendaModel> | undefined);

export function colunasDe(mudanca: Mudanca, agenda: AgendaModel): Partial<AgendaModel> | undefined {
  return typeof mudanca === 'function' ? mudanca(agenda) : mudanca;
}

export const SEM_INICIO: Partial<AgendaModel> = {
  emStatusAgendamento: EnumStatusAgendamento.CADASTRADO,
  latitude: 0,
  longitude: 0,
  visitaNoLocal: 0,
};

/** Who makes the visits; everybody whom the login may see unless given. */
export type UsuarioDaAgenda = number | undefined;

/** Where the visits are kept: on the device, or on the server alone. All screens of the agenda read and write here. */
export abstract class FonteAgenda {
  /** Without a connection there is nothing to show. */
  abstract readonly online: boolean;

  /** The live entries, by day. */
  abstract doPeriodo(dias: Periodo, usuarioId: UsuarioDaAgenda): Promise<AgendaDto[]>;
  abstract uma(agendaId: number): Promise<AgendaDto | undefined>;
  abstract muda(agenda: Pick<AgendaDto, 'id'>, mudanca: Mudanca): Promise<void>;
  /** For one that was started by mistake. The check-in goes with the start. */
  abstract desfazInicio(agenda: AgendaDto): Promise<void>;
  /** Answers those that were left out, since their clients have an open visit on that day. */
  abstract cria(novas: readonly NovaVisita[]): Promise<readonly NovaVisita[]>;
  abstract justificativas(): Promise<Pick<LinhaDaAgenda<'JUSTIFICATIVA'>, 'id' | 'descricao'>[]>;
  abstract pontoDoCliente(clienteId: number): Promise<Ponto | undefined>;
  /** Entries of any state, removed ones too. */
  abstract doRelatorio(dias: Periodo, usuarioId: UsuarioDaAgenda): Promise<LinhaDaAgenda<'relatorio_agenda'>[]>;
}
