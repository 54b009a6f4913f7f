/*
 * Checks against a test database that the prices of a product come back cheapest first after
 * discount, each carrying the id of its condition instead of that of its price row.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { TabelaPrecoProdutoOlRepository } from './tabela-preco-produto-ol.repository';

it('offers the condition with the lowest net price first, under its own id', async () => {
  await abreBancoDeTeste();
  await insere('COND_OL', { id: 5, descricao: 'Cheia' }, { id: 6, descricao: 'Com desconto' });
  const preco = { produtoId: 1, empresaId: 1 };
  // Condition 6 wins with 100 * (100 - 20) = 8000 against 90 * 100 = 9000, though its gross price
  // is higher. The third row would be cheapest, but belongs to company 2.
  await insere(
    'TABELA_PRECO_PRODUTO_OL',
    { ...preco, id: 1, tabelaPrecoId: 5, precoProduto: 90, percentualDesconto: 0 },
    { ...preco, id: 2, tabelaPrecoId: 6, precoProduto: 100, percentualDesconto: 20 },
    { ...preco, id: 3, tabelaPrecoId: 6, precoProduto: 1, percentualDesconto: 0, empresaId: 2 },
  );
  expect(await TestBed.inject(TabelaPrecoProdutoOlRepository).findAllByProduto(1, 1)).toMatchObject([
    { id: 6, tabelaPrecoDescricao: 'Com desconto' },
    { id: 5, tabelaPrecoDescricao: 'Cheia' },
  ]);
});
