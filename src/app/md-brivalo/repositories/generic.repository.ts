import { inject } from '@angular/core';
import { type Condicao, paramIn } from '../../public/providers/banco/condicao';
import { Repositorio } from '../../public/providers/banco/repositorio';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import type { LinhaDe, TabelaDeVendas } from '../model/linha';
import { LeJuntos } from './le-juntos';

/** Base of the repositories of the sales database. */
export class GenericRepository<T extends TabelaDeVendas> extends Repositorio<LinhaDe<T>> {
  declare protected readonly sqliteProvider: SQLiteBrivaloProvider;
  protected readonly leJuntos = inject(LeJuntos);

  constructor(tabela: T) {
    super(inject(SQLiteBrivaloProvider), tabela);
  }

  /**
   * The rows of a product, or of another key, in their order. Those that others ask for at the same time come with one
   * statement. None also where the account has no such table.
   */
  findAllDaChave(
    coluna: string & keyof LinhaDe<T>,
    chave: number,
    outras: Condicao<LinhaDe<T>> = {},
    ordem: readonly string[] = ['id'],
  ): Promise<LinhaDe<T>[]> {
    const busca = async (chaves: readonly number[]) =>
      (await this.tableExists()) ? this.findAllByOrderingBy(ordem, { ...outras, [coluna]: paramIn(chaves) }) : [];
    const pergunta = `${this.tableName} ${JSON.stringify([coluna, outras, ordem])}`;
    return this.leJuntos.le(pergunta, chave, busca, (linha) => linha[coluna] as number);
  }
}

/** `export class PortadorRepository extends repositorioDe('PORTADOR') {}` */
export function repositorioDe<T extends TabelaDeVendas>(tabela: T) {
  return class extends GenericRepository<T> {
    constructor() {
      super(tabela);
    }
  };
}
