/*
 * Binds the shared price queries to tabela_preco_produto_so and its tables in TABELA_PRECO_SO, and
 * adds a lookup within one table.
 */
import { Service } from '@angular/core';
import { RepositorioPreco, type PrecoDoProduto } from './repositorio-preco';

@Service()
export class TabelaPrecoProdutoSORepository extends RepositorioPreco<'tabela_preco_produto_so'> {
  constructor() {
    super('tabela_preco_produto_so', 'TABELA_PRECO_SO');
  }

  findAllWithWhereTabelaSuperOferta(
    produtoId: number,
    empresaId: number,
    tabelaPrecoId: number,
  ): Promise<PrecoDoProduto[]> {
    // Table ids can repeat between companies, so the company has to be given besides the table.
    return this.findAllPrecos([
      this.getWhere({ 'tpp.produtoId': produtoId, 'tpp.empresaId': empresaId, 'tpp.tabelaPrecoId': tabelaPrecoId }),
    ]);
  }
}
