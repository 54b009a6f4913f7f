/*
 * Checks the budget limit against real orders: the helper saves one order, clones it for another
 * client and returns a closure that reads the budgets again at each call. The tests differ in the
 * kind of integration they pass, which decides whether the excess is reported.
 */
import { TestBed } from '@angular/core/testing';
import { abrePedidoComProduto } from '../../../testes/abre-pedido-com-produto';
import type { ClienteModel } from '../model/cliente.model';
import { VerbaUtil } from './verba.util';

/** Each of two equal orders takes 150 of a seller's budget of 200. */
async function abre(emTipoIntegracao: string) {
  const { pedidoUtil, janela } = await abrePedidoComProduto({ emTipoIntegracao });
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 10);
  p.touchDigitar('precoVenda', 75);
  await p.touchSalvarItemPedidoTemp();
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  const verbaUtil = TestBed.inject(VerbaUtil);
  const excedida = async () =>
    verbaUtil.verbaExcedida(await verbaUtil.carregarVerbas(pedidoUtil.pedidoTemp()!.vendedorId));
  // One order fits: 150 is within 200. The clone brings the excess.
  expect(await excedida()).toBeUndefined();
  const cliente = { id: 5 } as ClienteModel;
  await pedidoUtil.clonar(1, cliente, async ({ partes }) => ({ mudancas: {}, partes }));
  return { pedidoUtil, verbaUtil, excedida };
}

it('tells what an order takes beyond the budget of its seller, which others do not share', async () => {
  const { pedidoUtil, verbaUtil, excedida } = await abre('KALDOR_MULTI_EMPRESAS');
  const itens = [{ nome: 'DIPIRONA', consumo: 150 }];
  expect(await excedida()).toEqual({ consumo: 150, disponivel: 50, itens });
  // The order moves to seller 58, who has nothing available, while the one left with seller 57
  // still holds 150 of the 200.
  await pedidoUtil.salvarPedidoTemp({ vendedorId: 58 }, pedidoUtil.pedidosTempMultiempresa());
  expect(await excedida()).toEqual({ consumo: 150, disponivel: 0, itens });
  expect(verbaUtil.verbaDisponivel(await verbaUtil.carregarVerbas(57), 1)).toBe(50);
});

it('lets the seller owe discounts where the account bounds only what he gives away', async () => {
  const { excedida } = await abre('PIRETH');
  expect(await excedida()).toBeUndefined();
});
