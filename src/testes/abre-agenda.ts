/*
 * Opens the agenda database in a test, creates the tables of the server's schema and inserts the
 * given visits, each completed with default columns.
 */
import { TestBed } from '@angular/core/testing';
import { AGENDA_SERVIDOR } from '../app/esquema/agenda';
import { type Colunas, criaTabela } from '../app/esquema/tabela';
import type { AgendaModel } from '../app/md-agenda/model/agenda.model';
import { SQLiteAgendaProvider } from '../app/public/providers/sqlite-agenda.provider';

/** A seller's agenda after a synchronisation, with these visits. */
export async function abreAgenda(...visitas: Partial<AgendaModel>[]): Promise<SQLiteAgendaProvider> {
  const banco = TestBed.inject(SQLiteAgendaProvider);
  banco.nomeDataBase = 'agenda.db';
  await banco.initDatabase();
  await banco.executeBatch(
    Object.entries<Colunas>(AGENDA_SERVIDOR).map(([nome, colunas]) => criaTabela(nome, colunas)),
  );
  // A visit's own fields come last and override the defaults. One with id 7 also gets
  // retornoAgenda_id 7, unless it names another; without an id that column is left out.
  const linhas = visitas.map((visita) => ({
    status: 1,
    emStatusAgendamento: 0,
    dataAgenda: '2026-03-10',
    usuario_id: 157,
    ...(visita.id && { retornoAgenda_id: visita.id }),
    ...visita,
  }));
  await banco.executeBatch(
    linhas.map((linha) => ({
      sql: `INSERT INTO AGENDA (${Object.keys(linha).join(', ')}) VALUES (${Object.keys(linha)
        .map(() => '?')
        .join(', ')})`,
      valores: Object.values(linha),
    })),
  );
  return banco;
}
