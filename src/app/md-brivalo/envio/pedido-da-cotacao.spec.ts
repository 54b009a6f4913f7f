import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import type { PedidoCotado } from './cotacao.service';
import { PedidoDaCotacao } from './pedido-da-cotacao';

const COTADO = {
  id: 9,
  clienteId: 5,
  clienteIdStr: '5',
  dataPedido: '01/01/2026',
  'x) VALUES (1); DROP TABLE pedido_temp; --': 1,
  pedidosTempMultiempresa: [
    { pedidoZeltUUID: 'outra', empresaId: 1, codigoPrazo: 30 },
    { pedidoZeltUUID: 'b', empresaId: 2 },
  ],
  itemPedidoDTOs: [
    { produtoId: 11, empresaId: 2, valorLiquidoItem: 9.9 },
    { produtoId: 12, empresaId: 1, itemPedidoTempHelperCodNeg: 'RE' },
    { produtoId: 13, empresaId: 1 },
  ],
} as unknown as PedidoCotado;

it('makes an order under the key of the quotation, of what the client has not rejected', async () => {
  const banco = await abreBancoDeTeste();
  await insere(
    'prazo',
    { id: 1, codigoPrazo: 30, descricao: 'À VISTA' },
    { id: 30, codigoPrazo: 7, descricao: '28 DIAS' },
  );
  await insere('PRODUTO', { id: 11, nome: 'GAZE' });
  await insere('pedido_temp', { id: 70, clienteIdStr: '1', statusPedido: 0 });
  await insere('pedido_temp_multiempresa', { id: 90, pedidoTempId: 70, empresaId: 2, pedidoZeltUUID: 'c' });
  await insere('item_pedido_temp', { pedidoTempId: 70, pedidoTempMultiempresaId: 90, empresaId: 2, produtoId: 14 });
  const pedidos = TestBed.inject(PedidoDaCotacao);
  expect(await pedidos.encontra('a')).toBeUndefined();

  const id = await pedidos.cria(COTADO, 'a');
  expect([id, await pedidos.encontra('a')]).toEqual([71, 71]);
  const [pedido] = await banco.findGeneric('SELECT * FROM pedido_temp WHERE id = 71');
  expect(pedido).toMatchObject({ clienteId: 5, statusPedido: 2, retornoPedidoId: null });
  expect(pedido).not.toMatchObject({ dataPedido: COTADO.dataPedido });
  const partes = await banco.findGeneric('SELECT * FROM pedido_temp_multiempresa ORDER BY id');
  expect(partes).toMatchObject([
    { id: 90, pedidoTempId: 70, pedidoZeltUUID: 'c' },
    { id: 91, pedidoTempId: 71, pedidoZeltUUID: 'a', prazoDescricaoStr: '28 DIAS' },
    { id: 92, pedidoTempId: 71, pedidoZeltUUID: 'b' },
  ]);
  expect(await banco.findGeneric('SELECT * FROM item_pedido_temp ORDER BY id')).toMatchObject([
    { pedidoTempId: 70, pedidoTempMultiempresaId: 90, produtoId: 14 },
    { pedidoTempId: 71, pedidoTempMultiempresaId: 92, produtoId: 11, produtoNomeStr: 'GAZE', valorLiquidoItem: 9.9 },
    { pedidoTempId: 71, pedidoTempMultiempresaId: 91, produtoId: 13 },
  ]);
});
