import { inject, Service } from '@angular/core';
import { ExternoUtil } from '../../conta/externo.util';
import { paraSqlServer } from './para-sql-server';

/** Statements are written for SQLite; a telesales back end may run SQL Server. */
@Service()
export class AdaptStringSqlProvider {
  private readonly externoUtil = inject(ExternoUtil);

  async adaptSQLServer(sql: string): Promise<string> {
    return this.externoUtil.instanceDbServerName === 'sqlServer' ? paraSqlServer(sql) : sql;
  }
}
