/*
 * Checks that both the client and the price table narrow the list of terms.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { PrazoClienteRepository } from './prazo-cliente.repository';

it('lists the terms of the client as his price table has them', async () => {
  await abreBancoDeTeste();
  const daTabela = { empresaId: 1, tabelaPrecoId: 10 };
  await insere(
    'prazo',
    { ...daTabela, id: 2, codigoPrazo: 30 },
    { ...daTabela, id: 3, codigoPrazo: 7 },
    { ...daTabela, id: 4, codigoPrazo: 7, tabelaPrecoId: 11 },
  );
  // Each wrong row fails on one point: 30 is another client's term, and id 4 has the right term in
  // table 11. Only id 3 is left.
  await insere('PRAZO_CLIENTE', { clienteId: 5, codigoPrazo: 7 }, { clienteId: 6, codigoPrazo: 30 });
  const prazos = TestBed.inject(PrazoClienteRepository);
  expect(await prazos.findAllPrazoCliente(5, daTabela)).toMatchObject([{ id: 3 }]);
});
