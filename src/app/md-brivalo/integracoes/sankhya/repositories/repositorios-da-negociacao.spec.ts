/*
 * Both tests fill an empty test database with rows that differ in one respect and read them back
 * through the injected repositories.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { ItemPedidoNegociacaoTempRepository } from './item-pedido-negociacao-temp.repository';
import { PedidoNegociacaoTempRepository } from './pedido-negociacao-temp.repository';

it('keeps the requests of an order apart', async () => {
  await abreBancoDeTeste();
  // The two lines share order 1 and differ only in their request. Request 4 alone gives 2 × 8 =
  // 16; mixed with request 5 it would be 32.
  const request = { pedidoTempId: 1, quantidadeComprada: 2, valorLiquidoItem: 8 };
  await insere(
    'item_pedido_negociacao_temp',
    { ...request, pedidoNegociacaoTempId: 4 },
    { ...request, pedidoNegociacaoTempId: 5 },
  );
  const itens = TestBed.inject(ItemPedidoNegociacaoTempRepository);
  expect(await itens.getSomaTotalItensPedidoMultiEmpresa(1, 4)).toMatchObject([
    { quantidadeItens: 1, totalPedido: 16 },
  ]);
});

it('finds the state of a request in its own row', async () => {
  await abreBancoDeTeste();
  // The request's id 1 differs from its order's id 4, so the two cannot be mixed up unnoticed.
  await insere('pedido_negociacao_temp', { id: 1, pedidoTempId: 4, statusPedido: 1 }, { id: 2, statusPedido: 2 });
  const negociacoes = TestBed.inject(PedidoNegociacaoTempRepository);
  expect(await negociacoes.findAllPedidosFiltro({ statusPedido: 1 })).toMatchObject([{ id: 1 }]);
});
