import { Service } from '@angular/core';
import { defer, map, type Observable } from 'rxjs';
import { BancoSqlite } from './banco/banco-sqlite';
import type { LinhaSql, ResultadoSql } from './banco/driver-sqlite';
import { explicaFalha } from './banco/falha-do-banco';
import type { ValorSql } from './banco/trecho';
import { GRUPOS_VISITAS } from './tabelas-de-trabalho';

/** The technical visits of the chosen seller. */
@Service()
export class SQLiteCormeloProvider extends BancoSqlite {
  protected readonly gruposDeTrabalho = GRUPOS_VISITAS;
  /** No back end keeps this database in SQL Server. */
  protected override readonly adaptador = undefined;

  // For integrations: the app itself calls none of these

  /** For contents of files, which are too long for the text of a statement. */
  executeSqlBlob(sql: string, valores: readonly ValorSql[]): Promise<ResultadoSql> {
    return this.driver.executarLigado(this.nomeDataBase, { sql, valores: [...valores] }).catch(explicaFalha);
  }

  queryUnic<L = LinhaSql>(sql: string): Observable<L | undefined> {
    return this.queryAll<L>(sql).pipe(map(([linha]) => linha));
  }

  queryAll<L = LinhaSql>(sql: string): Observable<L[]> {
    return defer(() => this.findGeneric<L>(sql));
  }
}
