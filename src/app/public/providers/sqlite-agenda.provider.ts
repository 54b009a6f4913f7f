import { Service } from '@angular/core';
import { BancoSqlite } from './banco/banco-sqlite';
import { GRUPOS_AGENDA } from './tabelas-de-trabalho';

/** The visit agenda of the chosen seller. */
@Service()
export class SQLiteAgendaProvider extends BancoSqlite {
  protected readonly gruposDeTrabalho = GRUPOS_AGENDA;
}
