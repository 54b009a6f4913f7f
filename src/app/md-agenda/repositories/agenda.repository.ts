import { Service } from '@angular/core';
import { AGENDA_SERVIDOR } from '../../esquema/agenda';
import { atribui, emLista, fixo, juntaTrechos, sql, type Trecho, valor } from '../../public/providers/banco/trecho';
import { novoUuid } from '../../public/util/novo-uuid';
import { periodo } from '../../public/util/periodo';
import { type AgendaDto, type AgendaModel, EnumStatusAgendamento } from '../model/agenda.model';
import { repositorioDaAgenda } from './generic-agenda.repository';

/** Entries made on the device are numbered from here, so that no new one has the id of one of the server's. */
const PRIMEIRO_ID = 1_000_000_000;
/** By its first mark, whose number never comes again: a late answer may still name an entry by its former id. */
const ID_DA_NOVA = sql`(SELECT ${fixo(String(PRIMEIRO_ID - 1))} + max(id) FROM AGENDA_ENVIO)`;

/** A changed entry on its way to the server. One that the server does not know yet goes under its `uuid`. */
export type AgendaParaEnvio = AgendaModel & { uuid?: string };

export interface RespostaDaAgenda {
  idsASeremExcluidos: readonly number[];
  /** The entries as the server has them now; a new one under its new id, with the `uuid` that it came with. */
  registros: readonly AgendaParaEnvio[];
}

/** Without what joined it, or what a newer server adds. */
export function linhaDaAgenda(agenda: AgendaModel): AgendaModel {
  const colunas = Object.entries(agenda).filter(([coluna]) => coluna in AGENDA_SERVIDOR.AGENDA);
  return Object.fromEntries(colunas) as AgendaModel;
}

/** Entries made on the device are known by `id` until the server gives them another. */
@Service()
export class AgendaRepository extends repositorioDaAgenda('AGENDA') {
  findByAgendaId(agendaId: number): Promise<AgendaModel | undefined> {
    return this.findOneWithWhere('? IN (id, retornoAgenda_id)', [agendaId]);
  }

  /** The visits under way of a user, and whatever else was begun on this device; the oldest first. */
  findAllEmAndamento(usuarioId: number): Promise<AgendaModel[]> {
    return this.findAllWithWhere(
      sql`status = 1 AND emStatusAgendamento = ${valor(EnumStatusAgendamento.EM_ANDAMENTO)}
          AND (usuario_id = ${valor(usuarioId)} OR id IN (SELECT agendaId FROM AGENDA_ENVIO)) ORDER BY dataAgenda, id`,
    );
  }

  /** The live entries from `inicio` to `fim`, yyyy-mm-dd, with their clients' addresses; also visits under way of any other day. */
  findAllWhereAgendasDate(inicio: string, fim: string, comEmAndamento: boolean): Promise<AgendaComEndereco[]> {
    const emAndamento = comEmAndamento && sql`ag.emStatusAgendamento = ${valor(EnumStatusAgendamento.EM_ANDAMENTO)}`;
    return this.comEndereco(juntaTrechos([periodo('ag.dataAgenda', inicio, fim), emAndamento], ' OR '));
  }

  async findComEndereco(agendaId: number): Promise<AgendaComEndereco | undefined> {
    return (await this.comEndereco(sql`${valor(agendaId)} IN (ag.id, ag.retornoAgenda_id)`)).at(0);
  }

  /** Clients that have an entry in one of the states, by day, as in "1001 2026-12-23". */
  async findClientesComAgenda(inicio: string, fim: string, estados: readonly number[]): Promise<Set<string>> {
    const linhas = await this.findAllWithWhere(
      sql`status = 1 AND ${emLista('emStatusAgendamento', estados)} AND ${periodo('dataAgenda', inicio, fim)}`,
    );
    return new Set(linhas.map(({ cliente_id, dataAgenda }) => `${cliente_id} ${dataAgenda.slice(0, 10)}`));
  }

  /** Changes an entry and marks it for the next synchronisation in the same step. */
  async muda(agendaId: number, { version = '', ...colunas }: Partial<AgendaModel>): Promise<void> {
    const daEntrada = sql`${valor(agendaId)} IN (id, retornoAgenda_id)`;
    await this.sqliteProvider.executeBatch([
      // A mark for each change: what changes while the entry is being sent is known by its newer mark.
      sql`INSERT INTO AGENDA_ENVIO (agendaId, estadoAntes) SELECT id, emStatusAgendamento FROM AGENDA WHERE ${daEntrada}`,
      sql`UPDATE AGENDA SET ${atribui(Object.entries(colunas))} WHERE ${daEntrada}`,
      // The later version stands, and the device's clock may be behind the server's.
      sql`UPDATE AGENDA SET version = ${valor(version)} WHERE ${daEntrada} AND coalesce(version, '') < ${valor(version)}`,
    ]);
  }

  /** The state that an entry had before its present one, unless the server knows of that change already. */
  async estadoAnterior({ id, emStatusAgendamento }: AgendaModel): Promise<number | undefined> {
    const [marca] = await this.findGeneric<{ estadoAntes: number }>(
      'SELECT estadoAntes FROM AGENDA_ENVIO WHERE agendaId = ? AND estadoAntes <> ? ORDER BY id DESC LIMIT 1',
      [id, emStatusAgendamento],
    );
    return marca?.estadoAntes;
  }

  /** An entry that is back where its first change found it goes to no server: another device may have finished it. */
  async esqueceMudancas({ id, emStatusAgendamento }: AgendaModel): Promise<void> {
    const mudancas = sql`FROM AGENDA_ENVIO WHERE agendaId = ${valor(id)} AND uuid IS NULL`;
    const primeiroEstado = sql`SELECT coalesce(estadoAntes, 0) ${mudancas} ORDER BY id LIMIT 1`;
    await this.sqliteProvider.executeSql(
      sql`DELETE ${mudancas} AND ${valor(emStatusAgendamento)} = (${primeiroEstado})`,
    );
  }

  async insereNovas(novas: readonly Partial<AgendaModel>[]): Promise<void> {
    await this.sqliteProvider.executeBatch(
      novas.flatMap((nova) => [
        sql`INSERT INTO AGENDA_ENVIO (uuid) VALUES (${valor(novoUuid())})`,
        sql`INSERT INTO AGENDA (id, ${fixo(Object.keys(nova).join(', '))})
            VALUES (${ID_DA_NOVA}, ${valor(...Object.values(nova))})`,
        sql`UPDATE AGENDA_ENVIO SET agendaId = ${ID_DA_NOVA} WHERE agendaId IS NULL`,
      ]),
    );
  }

  /** The changed entries, and the last mark that they answer to. */
  async findAllParaEnvio(): Promise<{ registros: AgendaParaEnvio[]; ultimaMarca: number }> {
    const linhas = await this.findGeneric<AgendaModel & { marca: number; chave: string | null }>(
      `SELECT ag.*, envio.id AS marca, envio.uuid AS chave
         FROM AGENDA_ENVIO envio JOIN AGENDA ag ON ag.id = envio.agendaId ORDER BY envio.id`,
    );
    const registros = new Map<number, AgendaParaEnvio>();
    for (const { marca: _, chave, ...agenda } of linhas) {
      const uuid = agenda.retornoAgenda_id ? undefined : (registros.get(agenda.id)?.uuid ?? chave ?? undefined);
      registros.set(agenda.id, uuid ? { ...agenda, uuid } : agenda);
    }
    return { registros: [...registros.values()], ultimaMarca: linhas.at(-1)?.marca ?? 0 };
  }

  /**
   * All or nothing. An entry that was changed since it was read keeps its content, and its place among those to send.
   * The same answer may come twice, the second time long after the first.
   */
  async aplicaResposta(
    { idsASeremExcluidos, registros }: RespostaDaAgenda,
    novosIds: ReadonlyMap<number, number>,
    ultimaMarca: number,
  ): Promise<void> {
    const numerados = [...novosIds].flatMap(([antigo, novo]) => {
      const [antes, id] = [valor(antigo), valor(novo)];
      return [
        sql`DELETE FROM AGENDA WHERE id = ${id} AND EXISTS (SELECT 1 FROM AGENDA WHERE id = ${antes})`,
        sql`UPDATE AGENDA SET id = ${id}, retornoAgenda_id = ${id} WHERE id = ${antes}`,
        sql`UPDATE AGENDA_ENVIO SET agendaId = ${id} WHERE agendaId = ${antes}`,
      ];
    });
    const excluidos = idsASeremExcluidos
      .filter((id) => !novosIds.has(id))
      .flatMap((id) => [
        sql`DELETE FROM AGENDA WHERE id = ${valor(id)}`,
        sql`DELETE FROM AGENDA_ENVIO WHERE agendaId = ${valor(id)}`,
      ]);
    const guardados = registros.flatMap((registro) => [
      sql`DELETE FROM AGENDA_ENVIO WHERE agendaId = ${valor(registro.id)} AND id <= ${valor(ultimaMarca)}`,
      sql`${this.sqlUpdate({ ...linhaDaAgenda(registro), retornoAgenda_id: registro.id })}
          AND id NOT IN (SELECT agendaId FROM AGENDA_ENVIO) AND coalesce(version, '') <= ${valor(registro.version ?? '')}`,
    ]);
    await this.sqliteProvider.executeBatch([...numerados, ...excluidos, ...guardados]);
  }

  private comEndereco(quais: Trecho): Promise<AgendaComEndereco[]> {
    return this.findGeneric(
      sql`SELECT ag.*, ag.cliente_id AS clienteId, en.logradouro, en.numero, en.bairro, en.cidade, en.uf, en.cep,
                 coalesce(en.latitude, 0) <> 0 AS existeCoordenadas
            FROM AGENDA ag LEFT JOIN AGENDA_CLIENTE_ENDERECO en ON en.cliente_id = ag.cliente_id
           WHERE ag.status = 1 AND (${quais}) GROUP BY ag.id ORDER BY ag.dataAgenda, ag.id`,
    );
  }
}

export type AgendaComEndereco = Omit<AgendaDto, 'clienteRazaoSocial' | 'fantasia' | 'cpfCnpj' | 'qutPedidos'>;
