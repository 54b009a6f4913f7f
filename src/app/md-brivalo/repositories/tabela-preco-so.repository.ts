/*
 * Applies the shared price-table queries to TABELA_PRECO_SO, whose prices are in
 * tabela_preco_produto_so.
 */
import { Service } from '@angular/core';
import { RepositorioTabelaPreco } from './repositorio-tabela-preco';

@Service()
export class TabelaPrecoSORepository extends RepositorioTabelaPreco<'TABELA_PRECO_SO'> {
  constructor() {
    super('TABELA_PRECO_SO', 'tabela_preco_produto_so');
  }
}
