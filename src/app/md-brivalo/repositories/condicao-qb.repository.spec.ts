/*
 * Checks on a test database that units are earned per line, for full multiples only, and that
 * lines whose first condition does not apply earn nothing.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CondicaoQbRepository } from './condicao-qb.repository';

it('counts what the lines of an order earn by the first condition of their product', async () => {
  await abreBancoDeTeste();
  // Condition 2 would give far more for product 1, but the lowest id decides.
  await insere(
    'CONDICAO_QB',
    { id: 1, produtoId: 1, tabelaPrecoId: 5, ped_bonif: 10, bonif: 2 },
    { id: 2, produtoId: 1, tabelaPrecoId: 5, ped_bonif: 1, bonif: 9 },
    { id: 3, produtoId: 2, tabelaPrecoId: 6, ped_bonif: 1, bonif: 1 },
    { id: 4, produtoId: 3, tabelaPrecoId: 5, ped_bonif: 0, bonif: 1 },
  );
  const linha = { pedidoTempId: 1, tabelaPrecoId: 5 };
  await insere(
    'item_pedido_temp',
    { ...linha, produtoId: 1, produtoNomeStr: 'DIPIRONA', quantidadeComprada: 29 },
    { ...linha, produtoId: 1, produtoNomeStr: 'DIPIRONA', quantidadeComprada: 9 },
    { ...linha, produtoId: 2, produtoNomeStr: 'other price table', quantidadeComprada: 9 },
    { ...linha, produtoId: 3, produtoNomeStr: 'no units to buy', quantidadeComprada: 9 },
  );
  const ganhos = await TestBed.inject(CondicaoQbRepository).findAllGanhos(1);
  // 29 / 10 is cut to 2, times 2 gives 4; the line of 9 stays below 10 and yields no row.
  expect(ganhos).toEqual([{ qtdeGanhar: 4, produtoNomeStr: 'DIPIRONA' }]);
});
