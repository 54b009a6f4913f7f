import { inject } from '@angular/core';
import type { AGENDA_SERVIDOR, AGENDA_TRABALHO } from '../../esquema/agenda';
import type { Linha } from '../../esquema/tabela';
import { Repositorio } from '../../public/providers/banco/repositorio';
import { SQLiteAgendaProvider } from '../../public/providers/sqlite-agenda.provider';

type TabelasDaAgenda = typeof AGENDA_SERVIDOR & typeof AGENDA_TRABALHO;

export type TabelaDaAgenda = keyof TabelasDaAgenda;

/** A row of a table of the agenda database. */
export type LinhaDaAgenda<T extends TabelaDaAgenda> = Linha<TabelasDaAgenda[T]>;

/** Base of the repositories of the agenda database. */
class GenericAgendaRepository<T extends TabelaDaAgenda> extends Repositorio<LinhaDaAgenda<T>> {
  constructor(tabela: T) {
    super(inject(SQLiteAgendaProvider), tabela);
  }

  /**
   * For integrations: the app itself does not call this. Stores a row under the id that it has on the server. A failure
   * is only logged.
   */
  async updateInsertObject(registro: LinhaDaAgenda<T>): Promise<void> {
    try {
      if (await this.findOne(registro.id)) {
        await this.update(registro);
      } else {
        await this.sqliteProvider.executeSql(this.sqlInsert(registro, true));
      }
    } catch (erro) {
      console.warn(`Não gravou o registro ${registro.id} de ${this.tableName}`, erro);
    }
  }
}

/** `export class VeiculoRepository extends repositorioDaAgenda('VEICULO') {}` */
export function repositorioDaAgenda<T extends TabelaDaAgenda>(tabela: T) {
  return class extends GenericAgendaRepository<T> {
    constructor() {
      super(tabela);
    }
  };
}
