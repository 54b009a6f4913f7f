import type { Ponto } from '../../public/aparelho/posicao/distancia';
import type { Periodo } from '../../public/util/periodo';
import type { AgendaDto, AgendaModel } from '../model/agenda.model';
import type { LinhaDaAgenda } from '../repositories/generic-agenda.repository';

export type NovaVisita = Pick<AgendaModel, 'cliente_id' | 'dataAgenda' | 'usuario_id' | 'objetivoVisita_id'>;

/** Who makes the visits; everybody whom the login may see unless given. */
export type UsuarioDaAgenda = number | undefined;

/** Where the visits are kept: on the device, or on the server alone. All screens of the agenda read and write here. */
export abstract class FonteAgenda {
  /** Without a connection there is nothing to show. */
  abstract readonly online: boolean;

  /** The live entries, by day. */
  abstract doPeriodo(dias: Periodo, usuarioId: UsuarioDaAgenda): Promise<AgendaDto[]>;
  abstract uma(agendaId: number): Promise<AgendaDto | undefined>;
  abstract muda(agenda: AgendaDto, colunas: Partial<AgendaModel>): Promise<void>;
  /** Answers those that were left out, since their clients have an open visit on that day. */
  abstract cria(novas: readonly NovaVisita[]): Promise<readonly NovaVisita[]>;
  abstract justificativas(): Promise<Pick<LinhaDaAgenda<'JUSTIFICATIVA'>, 'id' | 'descricao'>[]>;
  abstract pontoDoCliente(clienteId: number): Promise<Ponto | undefined>;
  /** Entries of any state, removed ones too. */
  abstract doRelatorio(dias: Periodo, usuarioId: UsuarioDaAgenda): Promise<LinhaDaAgenda<'relatorio_agenda'>[]>;
}
