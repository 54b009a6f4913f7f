/*
 * Runs the order wizard around the items tab, writing rows straight into the test database and
 * then having the wizard or `PedidoUtil` read them before the signals are checked.
 */
import { abreAbaDoPedido } from '../../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../../testes/abre-banco-de-teste';
import { ItensPage } from './paginas';

it('shows what an order earns by the right of its own seller, also once it is given to another', async () => {
  const { host, pedidoUtil } = await abreAbaDoPedido(ItensPage);
  const direitos = { 50: 1, 57: 0, 58: 1 };
  for (const [id, visualizaPerformance] of Object.entries(direitos))
    await insere('VENDEDOR', { id: Number(id), visualizaPerformance });
  // The rights are read here, so the sellers must be stored first.
  await host.recuperarPedido();
  const exibe = [pedidoUtil.exibeValorRentabilidade()];
  // Nothing is read again: the check kept by `recuperarPedido` now gets 58, whose right is 1.
  await pedidoUtil.salvarPedidoTemp({ vendedorId: 58 }, []);
  expect([...exibe, pedidoUtil.exibeValorRentabilidade()]).toEqual([false, true]);
});

it('names what goes for free before the seller has seen it, as in a copy', async () => {
  const { host, pedidoUtil } = await abreAbaDoPedido(ItensPage);
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5 }, [{ empresaId: 1 }]);
  const [{ id: pedidoTempMultiempresaId, pedidoTempId }] = pedidoUtil.pedidosTempMultiempresa();
  const linha = { pedidoTempId, pedidoTempMultiempresaId, produtoId: 1, quantidadeComprada: 2 };
  await insere('item_pedido_temp', linha);
  // The mark stays once set, so it must be seen unset first.
  expect(host.bonificacoesPreenchidos()).toBe(false);
  await insere('ITEM_PEDIDO_BONIFICACAO_TEMP', linha);
  // Opened directly, since `recuperarPedido` does not reread an order already open.
  await pedidoUtil.abrePedidoSelecionado(pedidoTempId);
  expect([host.bonificacoesPreenchidos(), pedidoUtil.conteudo()]).toEqual([true, '1 item · 1 bonificado']);
});
