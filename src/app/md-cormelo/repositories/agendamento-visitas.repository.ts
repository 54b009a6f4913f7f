import { Service } from '@angular/core';
import { emLista, onde, sql, valor } from '../../public/providers/banco/trecho';
import { type Periodo, periodo } from '../../public/util/periodo';
import { ANTES_DE_CHEGAR, EnumStatusVisita } from '../enum/status-visita.enum';
import type { AgendamentoVisitasModel, UsuarioDeVisitas } from '../model/visitas.model';
import { repositorioDeVisitas } from './generic-cormelo.repository';

/** An appointment with the point where its visit began. */
export interface AgendamentoDaLista extends AgendamentoVisitasModel {
  latitude: string | null;
  longitude: string | null;
  /** The visit is a copy of the server's. */
  doServidor: number | null;
}

/** An empty list asks for nothing. */
export interface FiltroDeVisitas {
  dias?: Periodo;
  status?: readonly number[];
  usuarios?: readonly number[];
}

const { AGENDADO, INICIADO, PENDENTE, ENVIAR } = EnumStatusVisita;

@Service()
export class AgendamentoVisitasRepository extends repositorioDeVisitas('AGENDAMENTO_VISITAS') {
  /** What is under way or waits for somebody, then what comes next, at last what is over, beginning with the newest. */
  findAllDaLista({ dias, status = [], usuarios = [] }: FiltroDeVisitas): Promise<AgendamentoDaLista[]> {
    const escolhidas = onde([
      dias && periodo('ag.dataAgendamento', dias.inicio, dias.fim),
      status.length > 0 && emLista('ag.status', status),
      usuarios.length > 0 && emLista('ag.usuarioId', usuarios),
    ]);
    return this.findGeneric(
      sql`SELECT ag.*, vis.latitude, vis.longitude, vis.doServidor
            FROM AGENDAMENTO_VISITAS ag LEFT JOIN VISITAS vis ON vis.codigoAgendamento = ag.id${escolhidas}
           ORDER BY CASE ag.status WHEN ${valor(INICIADO)} THEN 0 WHEN ${valor(ENVIAR)} THEN 1
                                   WHEN ${valor(PENDENTE)} THEN 1 WHEN ${valor(AGENDADO)} THEN 2 ELSE 3 END,
                    CASE ag.status WHEN ${valor(AGENDADO)} THEN ag.dataAgendamento END, ag.dataAgendamento DESC`,
    );
  }

  /** The visit that keeps this technician from starting another one. */
  findEmAndamento({ id, usuarioId }: AgendamentoVisitasModel): Promise<AgendamentoVisitasModel | undefined> {
    return this.findOneWithWhere(
      sql`id <> ${valor(id)} AND usuarioId = ${valor(usuarioId)} AND status IN (${valor(INICIADO, PENDENTE)})
          ORDER BY status, dataAgendamento`,
    );
  }

  /** Whose appointments are on this device. */
  findAllUsuarios(): Promise<UsuarioDeVisitas[]> {
    return this.findGeneric(
      "SELECT usuarioId AS id, max(nomeUsuario) AS nome FROM AGENDAMENTO_VISITAS WHERE nomeUsuario <> '' GROUP BY usuarioId",
    );
  }

  /** Made on this device and unknown to the server. One under way goes with its visit. */
  findAllNovos(): Promise<AgendamentoVisitasModel[]> {
    return this.findAllWithWhere('id < 0 AND status = ? ORDER BY id DESC', [AGENDADO]);
  }

  /** Their visits have arrived, but a request that came late says that they are still on their way. */
  findAllAtrasados(): Promise<(AgendamentoVisitasModel & { daVisita: number })[]> {
    return this.findGeneric(
      `SELECT ag.*, vis.status AS daVisita
         FROM AGENDAMENTO_VISITAS ag JOIN VISITAS vis ON vis.codigoAgendamento = ag.id
        WHERE ag.status = ${ENVIAR} AND vis.status NOT IN (${ANTES_DE_CHEGAR.join()})`,
    );
  }
}
