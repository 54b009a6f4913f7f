import { inject } from '@angular/core';
import type { Linha } from '../../../esquema/tabela';
import type { VENDAS_MANTIDAS, VENDAS_TRABALHO } from '../../../esquema/vendas-aparelho';
import type { VENDAS_SERVIDOR } from '../../../esquema/vendas-servidor';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { Repositorio } from './repositorio';

type TabelasDeVendas = typeof VENDAS_SERVIDOR & typeof VENDAS_MANTIDAS & typeof VENDAS_TRABALHO;

export type TabelaDeVendas = keyof TabelasDeVendas;

/** A row of a table of the sales database. */
export type LinhaDe<T extends TabelaDeVendas> = Linha<TabelasDeVendas[T]>;

/** Base of the repositories of the sales database. */
export class GenericRepository<T extends TabelaDeVendas> extends Repositorio<LinhaDe<T>> {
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
