/*
 * Checks on a real test database which sub-orders are still due, how they are read and marked as
 * sent, and what a deletion takes with it. Both tests start from the same rows, stored by `abre`:
 * order 1 is sent and has sub-orders of four kinds, order 2 is not sent. Some rows are there just
 * to be left out.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { SubpedidosRepository } from './subpedidos.repository';

const bonus = { pedidoTempId: 1, empresaId: 2 };

async function abre() {
  const banco = await abreBancoDeTeste();
  await insere('pedido_temp', { id: 1, statusPedido: 1, retornoPedidoId: 600 }, { id: 2, statusPedido: 2 });
  // Two equal rows make one bonus sub-order of two lines, for company 2. The one for company 3
  // already has a number of the server and is not due.
  await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', bonus, bonus, { ...bonus, empresaId: 3, retornoPedidoId: 700 });
  // Belongs to the order that is not sent, so it is not due either, and it must outlive the
  // deletion for order 1.
  await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', { ...bonus, pedidoTempId: 2 });
  // K1 gets a line and a gift below. K2 stays without any and, like the combo `vazio`, owes
  // nothing.
  await insere('KIT_PEDIDO_TEMP', { pedidoTempId: 1, cod_cond: 'K1' }, { pedidoTempId: 1, cod_cond: 'K2' });
  await insere('ITEM_KIT_PEDIDO_TEMP', { pedidoTempId: 1, cod_cond: 'K1', produtoId: 11 });
  await insere('brinde_item_kit_pedido_temp', { pedidoTempId: 1, cod_cond: 'K1', produtoId: 12 });
  await insere('COMBO_PEDIDO_TEMP', { pedidoTempId: 1, codigoCombo: 'vazio' });
  await insere('pedido_super_oferta_temp', { id: 9, pedidoTempId: 1, statusPedido: 2 });
  // The line doesn't name header 9; the order alone ties them together.
  await insere('item_pedido_super_oferta_temp', { pedidoTempId: 1, produtoId: 13 });
  const conta = async (tabela: string) => (await banco.findGeneric(`SELECT id FROM ${tabela}`)).length;
  return { banco, conta, subpedidos: TestBed.inject(SubpedidosRepository) };
}

it('owes the sub-orders of sent orders until each is marked, but for those without lines', async () => {
  const { banco, subpedidos } = await abre();
  const devidos = await subpedidos.porEnviar();
  // Keys come as text, whatever the type of their column, and the kinds in alphabetical order.
  expect(devidos).toEqual([
    { tipoEnvio: 'BONIFICACAO', pedidoTempId: 1, chave: '2', numero: 600 },
    { tipoEnvio: 'KIT', pedidoTempId: 1, chave: 'K1', numero: 600 },
    { tipoEnvio: 'SUPER_OFERTA', pedidoTempId: 1, chave: '9', numero: 600 },
  ]);
  const lidos = await Promise.all(devidos.map((devido) => subpedidos.le(devido)));
  expect(lidos.map(({ linhas }) => linhas.map((linha) => linha['produtoId']))).toEqual([[null, null], [11, 12], [13]]);
  for (const devido of devidos) await subpedidos.marcarEnviado(devido, 701);
  expect(await subpedidos.porEnviar()).toEqual([]);
  // Marking a sub-order of this kind also moves its header from state 2 to 1; the number alone is
  // enough to make it no longer due.
  expect(await banco.findGeneric('SELECT statusPedido FROM pedido_super_oferta_temp')).toEqual([{ statusPedido: 1 }]);
});

it('are deleted one by one, or all of a kind', async () => {
  const { conta, subpedidos } = await abre();
  await subpedidos.excluir('KIT', [1], 'K1');
  // K2 keeps its header, while the line of K1 is gone.
  expect([await conta('KIT_PEDIDO_TEMP'), await conta('ITEM_KIT_PEDIDO_TEMP')]).toEqual([1, 0]);
  expect(await conta('brinde_item_kit_pedido_temp')).toBe(0);
  await subpedidos.excluir('BONIFICACAO', [1]);
  // Without a key the three rows of order 1 go, even the one already sent; the row of order 2
  // remains.
  expect(await conta('ITEM_PEDIDO_BONIFICACAO_TEMP')).toBe(1);
  await subpedidos.excluir('SUPER_OFERTA', [1, 2]);
  expect([await conta('pedido_super_oferta_temp'), await conta('item_pedido_super_oferta_temp')]).toEqual([0, 0]);
});
