import { inject, Service } from '@angular/core';
import { sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { type Periodo, periodo } from '../../public/util/periodo';
import { ANTES_DE_CHEGAR, EnumStatusVisita } from '../enum/status-visita.enum';
import {
  type AgendamentoDoServidor,
  type AgendamentoVisitasModel,
  type ArquivoDaVisita,
  listaDoTexto,
  type VisitaDoServidor,
  type VisitasModel,
} from '../model/visitas.model';
import { AgendamentoVisitasRepository } from './agendamento-visitas.repository';
import { repositorioDeVisitas } from './generic-cormelo.repository';

const { AGENDADO, INICIADO, ENVIAR } = EnumStatusVisita;

/** Under way or waiting on this device: no copy from the server may take its place. */
const DAQUI = sql`status IN (${valor(INICIADO, ENVIAR)}) AND doServidor IS NULL`;
const SEM_TRABALHO_DAQUI = sql`id NOT IN (SELECT coalesce(codigoAgendamento, 0) FROM VISITAS WHERE ${DAQUI})`;

/** What a download was asked for: what it does not list any more is gone. */
export interface AlcanceDoDownload {
  dias: Periodo;
  usuarios: readonly number[];
}

export interface Recebido {
  agendamento?: { idEnviado: number; salvo: AgendamentoDoServidor };
  visita?: { enviada: VisitasModel; salva: VisitaDoServidor };
}

/** Visits, and the changes that meet a visit and its appointment together. */
@Service()
export class VisitasRepository extends repositorioDeVisitas('VISITAS') {
  private readonly agendamentos = inject(AgendamentoVisitasRepository);

  /** Finished here, or stuck before the last step of their way from wherever they were finished. */
  findAllParaEnviar(): Promise<VisitasModel[]> {
    const quaseTodas = sql`SELECT id FROM AGENDAMENTO_VISITAS WHERE status NOT IN (${valor(...ANTES_DE_CHEGAR)})`;
    return this.findAllWithWhere(
      sql`status = ${valor(ENVIAR)} AND (doServidor IS NULL OR codigoAgendamento IN (${quaseTodas})) ORDER BY dataVisita`,
    );
  }

  findAllDoCnpj(cnpj: string): Promise<VisitasModel[]> {
    return this.findAllWithWhere(
      sql`codigoAgendamento IN (SELECT id FROM AGENDAMENTO_VISITAS WHERE cnpj = ${valor(cnpj)}) ORDER BY dataVisita DESC`,
    );
  }

  /** All visits, and the appointments that have none yet. */
  findAllDoPainel(): Promise<Pick<VisitasModel, 'status' | 'produtos' | 'segmento'>[]> {
    return this.findGeneric(
      `SELECT status, produtos, segmento FROM VISITAS
        UNION ALL
       SELECT status, NULL, NULL FROM AGENDAMENTO_VISITAS
        WHERE id NOT IN (SELECT codigoAgendamento FROM VISITAS WHERE codigoAgendamento IS NOT NULL)`,
    );
  }

  /** Work of this device. It takes the place of what was stored of this visit, and the appointment takes its state. */
  async guarda(visita: VisitasModel, uuid: string): Promise<void> {
    const [id, agendamento] = [valor(visita.id), agendamentoDe(uuid)];
    await this.sqliteProvider.executeBatch([
      sql`DELETE FROM VISITAS WHERE id = ${id} OR codigoAgendamento = ${agendamento}`,
      this.sqlInsert({ ...visita, doServidor: null }),
      // The server may have given the appointment its id meanwhile.
      sql`UPDATE VISITAS SET codigoAgendamento = ${agendamento} WHERE id = ${id}`,
      sql`UPDATE AGENDAMENTO_VISITAS SET status = ${valor(visita.status)} WHERE uuid = ${valor(uuid)}`,
    ]);
  }

  /** As if the visit had not begun. The server has not heard of it yet. */
  async desfaz({ id }: AgendamentoVisitasModel): Promise<void> {
    await this.sqliteProvider.executeBatch([
      sql`DELETE FROM VISITAS WHERE codigoAgendamento = ${valor(id)} AND status = ${valor(INICIADO)}`,
      sql`UPDATE AGENDAMENTO_VISITAS SET status = ${valor(AGENDADO)} WHERE id = ${valor(id)} AND status = ${valor(INICIADO)}`,
    ]);
  }

  /** A finished visit that still waits here is under way again. */
  async reabre({ uuid }: AgendamentoVisitasModel): Promise<void> {
    await this.sqliteProvider.executeBatch([
      sql`UPDATE VISITAS SET status = ${valor(INICIADO)}
           WHERE codigoAgendamento = ${agendamentoDe(uuid)} AND status = ${valor(ENVIAR)} AND doServidor IS NULL`,
      sql`UPDATE AGENDAMENTO_VISITAS SET status = ${valor(INICIADO)}
           WHERE uuid = ${valor(uuid)} AND NOT (${SEM_TRABALHO_DAQUI})`,
    ]);
  }

  /** What the server has stored of an appointment, of its visit, or of both. */
  async recebe({ agendamento, visita }: Recebido): Promise<void> {
    await this.sqliteProvider.executeBatch([
      ...(visita ? this.sqlRecebeVisita(visita.enviada, visita.salva) : []),
      ...(agendamento ? this.sqlRecebeAgendamento(agendamento.idEnviado, agendamento.salvo) : []),
    ]);
  }

  /** Copies of the server's appointments and their visits, and with `alcance` the removal of what it has dropped. */
  async copiaAgendamentos(lista: readonly AgendamentoDoServidor[], alcance?: AlcanceDoDownload): Promise<void> {
    const visitas = lista.flatMap(({ visita }) => (visita ? [visita] : []));
    await this.sqliteProvider.executeBatch([
      ...(alcance ? sqlDispensa(lista, alcance) : []),
      ...lista.flatMap((agendamento) => this.sqlCopiaAgendamento(agendamento)),
      ...visitas.flatMap((visita) => this.sqlCopiaVisita(visita)),
    ]);
  }

  /** The server's copy in the place of whatever this device has of a visit, work under way included. */
  async ficaComoNoServidor(agendamento: AgendamentoDoServidor): Promise<void> {
    await this.sqliteProvider.executeBatch([
      sql`DELETE FROM VISITAS WHERE codigoAgendamento = ${valor(agendamento.id)}`,
      ...this.sqlCopiaAgendamento(agendamento),
      ...(agendamento.visita ? this.sqlCopiaVisita(agendamento.visita) : []),
    ]);
  }

  async copiaVisitas(lista: readonly VisitaDoServidor[]): Promise<void> {
    await this.sqliteProvider.executeBatch(lista.flatMap((visita) => this.sqlCopiaVisita(visita)));
  }

  /** A visit under way keeps its state and goes on under the appointment's new id. */
  private sqlRecebeAgendamento(idEnviado: number, { visita: _, ...salvo }: AgendamentoDoServidor): Trecho[] {
    const [id, enviado] = [valor(salvo.id), valor(idEnviado)];
    return [
      sql`UPDATE VISITAS SET codigoAgendamento = ${id} WHERE codigoAgendamento = ${enviado}`,
      sql`DELETE FROM AGENDAMENTO_VISITAS WHERE id IN (${id}, ${enviado}) OR uuid = ${valor(salvo.uuid ?? null)}`,
      this.agendamentos.sqlInsert(salvo),
      sql`UPDATE AGENDAMENTO_VISITAS
             SET status = (SELECT status FROM VISITAS WHERE codigoAgendamento = ${id} AND ${DAQUI})
           WHERE id = ${id} AND NOT (${SEM_TRABALHO_DAQUI})`,
    ];
  }

  private sqlRecebeVisita(enviada: VisitasModel, salva: VisitaDoServidor): Trecho[] {
    const agendamento = valor(salva.codigoAgendamento);
    const arquivos = comOsNaoEnviados(salva.arquivos, listaDoTexto<ArquivoDaVisita>(enviada.arquivos));
    return [
      sql`DELETE FROM VISITAS WHERE id IN (${valor(salva.id, enviada.id)}) OR codigoAgendamento = ${agendamento}`,
      this.sqlInsert({ ...salva, arquivos: arquivos && JSON.stringify(arquivos) }),
      sql`UPDATE AGENDAMENTO_VISITAS SET status = ${valor(salva.status)} WHERE id = ${agendamento}`,
    ];
  }

  private sqlCopiaAgendamento({ visita: _, ...agendamento }: AgendamentoDoServidor): Trecho[] {
    const { id, uuid = null } = agendamento;
    const mesmo = sql`AGENDAMENTO_VISITAS WHERE (id = ${valor(id)} OR uuid = ${valor(uuid)})`;
    return [
      sql`DELETE FROM ${mesmo} AND ${SEM_TRABALHO_DAQUI}`,
      seFalta(this.agendamentos.sqlInsert(agendamento), mesmo),
    ];
  }

  private sqlCopiaVisita({ arquivos, ...visita }: VisitaDoServidor): Trecho[] {
    const { id, codigoAgendamento } = visita;
    const linha = { ...visita, arquivos: arquivos ? JSON.stringify(arquivos) : null, doServidor: 1 };
    const mesma = sql`VISITAS WHERE (id = ${valor(id)} OR codigoAgendamento = ${valor(codigoAgendamento)})`;
    return [sql`DELETE FROM ${mesma} AND NOT (${DAQUI})`, seFalta(this.sqlInsert(linha), mesma)];
  }
}

/** A file without address is still to be sent, and no answer takes it from the list. */
function comOsNaoEnviados(noServidor: VisitaDoServidor['arquivos'], aqui: readonly ArquivoDaVisita[]) {
  const faltam = aqui.filter(({ nome, url }) => !url && !noServidor?.some((arquivo) => arquivo.nome === nome));
  return noServidor || faltam.length ? [...(noServidor ?? []), ...faltam] : null;
}

/** The insertion, unless such a row is there. */
function seFalta(insercao: Trecho, linha: Trecho): Trecho {
  const comoConsulta = { ...insercao, sql: insercao.sql.replace(/VALUES \((.*)\)$/, 'SELECT $1') };
  return sql`${comoConsulta} WHERE NOT EXISTS (SELECT 1 FROM ${linha})`;
}

/** The id that the appointment has now. */
function agendamentoDe(uuid: string): Trecho {
  return sql`(SELECT id FROM AGENDAMENTO_VISITAS WHERE uuid = ${valor(uuid)})`;
}

function sqlDispensa(lista: readonly AgendamentoDoServidor[], { dias, usuarios }: AlcanceDoDownload): Trecho[] {
  const naLista = JSON.stringify(lista.map(({ id }) => id));
  const sumidos = sql`id > 0 AND ${periodo('dataAgendamento', dias.inicio, dias.fim)}
    AND usuarioId IN (SELECT value FROM json_each(${valor(JSON.stringify(usuarios))}))
    AND id NOT IN (SELECT value FROM json_each(${valor(naLista)})) AND ${SEM_TRABALHO_DAQUI}`;
  return [
    sql`DELETE FROM VISITAS WHERE codigoAgendamento IN (SELECT id FROM AGENDAMENTO_VISITAS WHERE ${sumidos})`,
    sql`DELETE FROM AGENDAMENTO_VISITAS WHERE ${sumidos}`,
  ];
}
