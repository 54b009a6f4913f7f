import { inject } from '@angular/core';
import { Repositorio } from '../../public/providers/banco/repositorio';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import type { LinhaDe, TabelaDeVendas } from '../model/linha';

/** Base of the repositories of the sales database. */
export class GenericRepository<T extends TabelaDeVendas> extends Repositorio<LinhaDe<T>> {
  declare protected readonly sqliteProvider: SQLiteBrivaloProvider;

  constructor(tabela: T) {
    super(inject(SQLiteBrivaloProvider), tabela);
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
