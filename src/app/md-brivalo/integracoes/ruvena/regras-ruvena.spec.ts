/*
 * Tests the rules against a database with one product, whose stock lies in two places and is
 * partly held by other orders. The helper opens an order for client 6 and adds tax rates, lots and
 * the competing orders; each test then types a quantity in the window and reads what was stored.
 * The rates and lots include rows that must not match, so a filter that is too wide changes the
 * expected numbers.
 */
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';

/**
 * Switches on both the taxes and the places; a test that passes {} gets neither.
 */
const TUDO = { calculaStIpiPesoProduto: true, usaPedidoNEmpresas: true };

/** 50 units at A7, which another order takes 6 × `fatorConversao` of, and 60 at B2. */
async function abre(flags: Partial<FlagsDaConta> = TUDO, produto: Situacao['produto'] = {}) {
  // The product of the case is spread last, so it can override these values or add a
  // fatorConversao.
  const taxado = { grupoIcmsSaida: '10', ipi: 5, pesoBruto: 0.3, ...produto };
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'RUVENA', flags, produto: taxado });
  await insere('CLIENTE', { id: 6, classificacaoFiscal: '1' });
  await aberto.pedidoUtil.salvarPedidoTemp({ clienteId: 6 }, [{}]);
  const taxa = { aliquotaNormal: 18, aliquotaRetencao: 12 };
  // Only row 3 fits both the client's class 1 and the product's group 10. Rows 1 and 2 each miss
  // one of them and would give another ST through their mva.
  await insere(
    'ALIQUOTA_ICMS',
    { id: 1, classificacaoCliente: '1', grupoProduto: '20', mva: 90, ...taxa },
    { id: 2, classificacaoCliente: '2', grupoProduto: '10', mva: 80, ...taxa },
    { id: 3, classificacaoCliente: '1', grupoProduto: '10', mva: 40, ...taxa },
  );
  await insere('CLIENTE_VENDA_RESSARCIMENTO', { id: 1, clienteId: 6, empresaId: 1 });
  const lote = { produtoId: 1, nomeLocal: 'SUL' };
  // The 900 units belong to company 2 and must not count for a price of company 1.
  await insere(
    'estoque_lote',
    { ...lote, id: 2, empresaId: 2, quantidade: 900, codLocal: 'A1' },
    { ...lote, id: 3, empresaId: 1, quantidade: 60, codLocal: 'B2' },
  );
  await aberto.itens.findGeneric(`UPDATE estoque_lote SET codLocal = 'A7', nomeLocal = 'NORTE' WHERE id = 1`);
  // Both orders hold 6 of the product at A7, yet the cases below expect 44 left of 50, not 38: one
  // of the two doesn't count.
  await insere(
    'pedido_temp',
    { id: 8, statusPedido: 0, retornoPedidoId: null, empresaId: 1 },
    { id: 9, statusPedido: 1, retornoPedidoId: 900, empresaId: 1 },
  );
  const { fatorConversao = 1 } = produto;
  const retida = { produtoId: 1, codLocal: 'A7', quantidadeComprada: 6, fatorConversao };
  await insere('item_pedido_temp', { ...retida, id: 80, pedidoTempId: 8 }, { ...retida, id: 90, pedidoTempId: 9 });
  return aberto;
}

it('taxes and weighs an item, and stores what it shows', async () => {
  const { janela, itens } = await abre();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 3);
  // 90 × 1.4 × 18 % less 90 × 12 %; 5 % of 90.
  expect(p.negociacao()?.item).toMatchObject({ stUnitario: 11.88, ipiUnitario: 4.5, pesoUnitario: 0.3 });
  expect(p.dados()?.tabelasPreco[0].stUnitario).toBe(11.88);
  await p.touchSalvarItemPedidoTemp();
  // The IPI of 4.5 is stored in valorRepasse and the weight of 0.3 in despAcessoriasItem.
  expect(await itens.findOneBy({ pedidoTempId: 1 })).toMatchObject({
    ...{ valorLiquidoItem: 90, valorSt: 11.88, valorRepasse: 4.5, despAcessoriasItem: 0.3 },
  });
});

it('has only the ST by reimbursement where the account does not ask for taxes', async () => {
  const { janela } = await abre({});
  // 10.8 is 12 % of 90.
  expect((await janela()).negociacao()?.item).toMatchObject({ stUnitario: 10.8, ipiUnitario: 0, pesoUnitario: 0 });
});

// A7 has 50 − 6 = 44 left and B2 has 60, so 104 is the most that can be sold, though no single
// place holds it. With a factor of 10 the other order takes 60 units, which leaves 50 of 110: 4
// boxes are 40 units and fit at B2, 6 boxes are 60 and are refused.
it.each([
  { caso: 'the first place that has it', quantidade: 44, locais: ['NORTE'] },
  { caso: 'the next one', quantidade: 45, locais: ['SUL'] },
  { caso: 'the fuller one, when no place has it alone', quantidade: 104, locais: ['SUL'] },
  { caso: 'none, beyond what other orders leave', quantidade: 105, locais: [] },
  { caso: 'a place by stock units', quantidade: 4, produto: { fatorConversao: 10 }, locais: ['SUL'] },
  { caso: 'none, beyond the stock in its own unit', quantidade: 6, produto: { fatorConversao: 10 }, locais: [] },
])('$quantidade come from $caso', async ({ quantidade, produto, locais }) => {
  const { janela, itens, pedidoUtil } = await abre(TUDO, produto);
  const p = await janela();
  p.touchDigitar('quantidadeInserida', quantidade);
  await p.touchSalvarItemPedidoTemp();
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  expect(await itens.findGeneric('SELECT nomeLocal FROM pedido_n_empresa_temp')).toEqual(
    locais.map((nomeLocal) => ({ nomeLocal })),
  );
});

it('keeps what was settled for a place as long as a line comes from it', async () => {
  const { janela, itens, pedidoUtil } = await abre();
  // Opens a new window each time, so the quantity replaces that of the existing line.
  const muda = async (quantidade: number) => {
    const p = await janela();
    p.touchDigitar('quantidadeInserida', quantidade);
    await p.touchSalvarItemPedidoTemp();
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    return itens.findGeneric('SELECT codLocal, codigoPrazo FROM pedido_n_empresa_temp');
  };
  await muda(3);
  await itens.findGeneric('UPDATE pedido_n_empresa_temp SET codigoPrazo = 28');
  // 4 still fit at A7, so its row keeps the term of 28. 50 are more than the 44 there: the line
  // moves to B2, whose row starts with term 0.
  expect(await muda(4)).toEqual([{ codLocal: 'A7', codigoPrazo: 28 }]);
  expect(await muda(50)).toEqual([{ codLocal: 'B2', codigoPrazo: 0 }]);
  await itens.deleteBy({ pedidoTempId: 1 });
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  expect(await itens.findGeneric('SELECT codLocal FROM pedido_n_empresa_temp')).toEqual([]);
});
