/*
 * Applies the shared price-table queries to TABELA_PRECO, whose prices are in
 * TABELA_PRECO_PRODUTO.
 */
import { Service } from '@angular/core';
import { RepositorioTabelaPreco } from './repositorio-tabela-preco';

@Service()
export class TabelaPrecoRepository extends RepositorioTabelaPreco<'TABELA_PRECO'> {
  constructor() {
    super('TABELA_PRECO', 'TABELA_PRECO_PRODUTO');
  }
}
