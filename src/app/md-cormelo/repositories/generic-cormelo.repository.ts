import { inject } from '@angular/core';
import type { Linha } from '../../esquema/tabela';
import type { VISITAS_TRABALHO } from '../../esquema/visitas';
import { Repositorio } from '../../public/providers/banco/repositorio';
import type { Trecho } from '../../public/providers/banco/trecho';
import { SQLiteCormeloProvider } from '../../public/providers/sqlite-cormelo.provider';

export type TabelaDeVisitas = keyof typeof VISITAS_TRABALHO;

/** A row of a table of the visits database. */
export type LinhaDeVisitas<T extends TabelaDeVisitas> = Linha<(typeof VISITAS_TRABALHO)[T]>;

/** Base of the repositories of the visits database. Rows keep the id that the server gave them. */
export class GenericCormeloRepository<T extends TabelaDeVisitas> extends Repositorio<LinhaDeVisitas<T>> {
  constructor(tabela: T) {
    super(inject(SQLiteCormeloProvider), tabela);
  }

  override sqlInsert(registro: Partial<LinhaDeVisitas<T>>): Trecho {
    return super.sqlInsert(registro, true);
  }

  /** All of the rows, or none. */
  async insertBatch(registros: readonly Partial<LinhaDeVisitas<T>>[]): Promise<void> {
    await this.sqliteProvider.executeBatch(registros.map((registro) => this.sqlInsert(registro)));
  }
}

/** `export class VisitasRepository extends repositorioDeVisitas('VISITAS') {}` */
export function repositorioDeVisitas<T extends TabelaDeVisitas>(tabela: T) {
  return class extends GenericCormeloRepository<T> {
    constructor() {
      super(tabela);
    }
  };
}
