/*
 * Checks against a test database that the products of a combo come back by name, each with what
 * one order took of it.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { ComboDeTbonRepository } from './combo-de-tbon.repository';

it('lists what a combo gives, with the quantity that the order took from it', async () => {
  await abreBancoDeTeste();
  await insere('PRODUTO', { id: 1, nome: 'Xarope' }, { id: 2, nome: 'Gel' });
  // Codes compare as text: `07` and `7` are two combos, and Gel must not be listed twice.
  await insere(
    'COMBODETBON',
    { codCombo: '07', tipoCombo: 'A', produtoId: 1 },
    { codCombo: '07', tipoCombo: 'A', produtoId: 2 },
    { codCombo: '7', tipoCombo: 'A', produtoId: 2 },
  );
  // Order 1 took Gel only under `7`, and order 2 is another order, so its quantity is expected to
  // stay null.
  await insere(
    'ITENS_COMBO_PEDIDO_TEMP',
    { pedidoTempId: 1, codigoCombo: '07', produtoId: 1, quantidadeComprada: 4 },
    { pedidoTempId: 1, codigoCombo: '7', produtoId: 2, quantidadeComprada: 5 },
    { pedidoTempId: 2, codigoCombo: '07', produtoId: 2, quantidadeComprada: 6 },
  );
  const produtos = await TestBed.inject(ComboDeTbonRepository).findAllWithWhereProdutosCombo('07', 'A', 1);
  expect(produtos).toMatchObject([
    { id: 2, nome: 'Gel', quantidadeComprada: null },
    { id: 1, nome: 'Xarope', quantidadeComprada: 4 },
  ]);
});
