import { inject } from '@angular/core';
import type { Linha } from '../../esquema/tabela';
import { VISITAS_TRABALHO } from '../../esquema/visitas';
import { Repositorio } from '../../public/providers/banco/repositorio';
import type { Trecho } from '../../public/providers/banco/trecho';
import { SQLiteCormeloProvider } from '../../public/providers/sqlite-cormelo.provider';
import { Relogio } from '../../public/relogio';

export type TabelaDeVisitas = keyof typeof VISITAS_TRABALHO;

/** A row of a table of the visits database. */
export type LinhaDeVisitas<T extends TabelaDeVisitas> = Linha<(typeof VISITAS_TRABALHO)[T]>;

/** Base of the repositories of the visits database. Rows keep the id that the server gave them. */
class GenericCormeloRepository<T extends TabelaDeVisitas> extends Repositorio<LinhaDeVisitas<T>> {
  private readonly relogio = inject(Relogio);

  constructor(private readonly nome: T) {
    super(inject(SQLiteCormeloProvider), nome);
  }

  /** What the table has no column for is left out: the server may know more than this version of the app. */
  override sqlInsert(registro: Partial<LinhaDeVisitas<T>>): Trecho {
    const colunas = VISITAS_TRABALHO[this.nome];
    const campos = Object.entries(registro).filter(([campo]) => Object.hasOwn(colunas, campo));
    return super.sqlInsert(Object.fromEntries(campos) as Partial<LinhaDeVisitas<T>>, true);
  }

  /** All of the rows, or none. */
  async insertBatch(registros: readonly Partial<LinhaDeVisitas<T>>[]): Promise<void> {
    await this.sqliteProvider.executeBatch(registros.map((registro) => this.sqlInsert(registro)));
  }

  /** The whole table at once. An answer without rows replaces nothing. */
  async substitui(registros: readonly Partial<LinhaDeVisitas<T>>[]): Promise<void> {
    if (!registros.length) return;
    await this.sqliteProvider.executeBatch([
      `DELETE FROM ${this.tableName}`,
      ...registros.map((registro) => this.sqlInsert(registro)),
    ]);
  }

  /**
   * For a row that the server does not know yet. By the clock, so that none comes twice: a late answer may still name a
   * row by the id that it had.
   */
  async idLivre(): Promise<number> {
    const sql = `SELECT min(coalesce(min(id), 0), ?) - 1 AS id FROM ${this.tableName}`;
    return (await this.findGenericSingle<{ id: number }>(sql, [-this.relogio.agora().getTime()]))!.id;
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
