/*
 * Checks that names and codes split at colons pair up by position.
 */
import { tiposDePedido } from './tipos-de-pedido';

// The empty middle name drops out together with code 2, so Troca keeps 3.
it.each([
  { nomeTipoPedido: 'Venda::Troca', codTipoPedido: '1:2:3', tipos: ['Venda 1', 'Troca 3'] },
  { nomeTipoPedido: 'Venda:Troca', codTipoPedido: '1', tipos: [] },
  { nomeTipoPedido: '', codTipoPedido: '', tipos: [] },
])('"$nomeTipoPedido" and "$codTipoPedido" offer $tipos', ({ tipos, ...flags }) => {
  expect(tiposDePedido(flags).map(({ nome, cod }) => `${nome} ${cod}`)).toEqual(tipos);
});
