import { Service } from '@angular/core';
import { BancoSqlite } from './banco/banco-sqlite';
import { GRUPOS_VISITAS } from './tabelas-de-trabalho';

/** The technical visits of the chosen seller. */
@Service()
export class SQLiteCormeloProvider extends BancoSqlite {
  protected readonly gruposDeTrabalho = GRUPOS_VISITAS;
}
