import { Service } from '@angular/core';
import { BancoSqlite } from './banco/banco-sqlite';
import { GRUPOS_VENDAS } from './tabelas-de-trabalho';

/** The sales database of the chosen seller. */
@Service()
export class SQLiteBrivaloProvider extends BancoSqlite {
  protected readonly gruposDeTrabalho = GRUPOS_VENDAS;

  /** Whether the account's tables have ever come to this seller's database. */
  jaSincronizado(): Promise<boolean> {
    return this.existeTabela('CLIENTE');
  }
}
