/*
 * Tests ST, budget and exchange reason through the item window and the stored lines, on a test
 * database, and the budget formula on its own. The usual product costs 100 less at most 10 %, so
 * 90 is the price from which both ST and budget are reckoned. Several cases change the price list
 * after a line is saved, to show which values a stored line keeps and which follow the client.
 * Each test opens its own order through abre, whose rates are chosen so that a wrong row gives
 * another ST.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import type { ClienteModel } from '../../model/cliente.model';
import { ItemTrocaPedidoTempRepository } from '../../repositories/item-troca-pedido-temp.repository';
import { LinhasDoDestino } from '../../repositories/linhas-do-destino';
import NegociacaoSankhyaComponent from './negociacao-sankhya';
import { calculaVerbaSankhya } from './regras-sankhya';

/**
 * On the lowest price of 90 these give 90 × 1,4 × 18 % − 90 × 12 % = 22,68 − 10,80 = 11,88, the ST
 * that most cases expect.
 */
const TAXAS = { mva: 40, aliquotaNormal: 18, aliquotaRetencao: 12 };

/** A product at 100 less at most 10 %, with other rates for another product, company or class of clients. */
async function abre(situacao: Situacao = {}) {
  const aberto = await abrePedidoComProduto({
    emTipoIntegracao: 'SANKHYA',
    cliente: { classificacaoFiscal: '2' },
    ...situacao,
  });
  const propria = { produtoId: 1, empresaId: 1, classificacaoCliente: '2', ...TAXAS };
  // Each of the first three rows differs from the right one in a single key and has an mva of 90,
  // which would give 19,98 instead of 11,88. The right row goes in last, so a lookup that ignored
  // a key and took the first row would show up.
  await insere(
    'SBT_SANKHYA',
    { ...propria, produtoId: 2, mva: 90 },
    { ...propria, empresaId: 2, mva: 90 },
    { ...propria, classificacaoCliente: '1', mva: 90 },
    propria,
  );
  return aberto;
}

// A typed price of 95 leaves the ST at 11,88, because its base is the 90 that the table allows and
// not what is charged.
it.each([
  { caso: 'at the highest discount', st: 11.88 },
  { caso: 'whatever price is typed', digitado: 95, st: 11.88 },
  { caso: 'none where the account has no ST', flags: { naoUsaCalculoSt: true }, st: 0 },
])('ST of list and item: $caso', async ({ flags, digitado, st }) => {
  const { janela, itens } = await abre({ flags });
  const p = await janela();
  expect(p.negociacao()?.linha.stUnitario).toBe(st);
  p.touchDigitar('quantidadeInserida', 2);
  if (digitado) p.touchDigitar('precoVenda', digitado);
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ valorSt: st }]);
});

it('stores why a product is exchanged', async () => {
  const { janela } = await abre();
  const p = await janela({ destino: 'troca' }, NegociacaoSankhyaComponent);
  p.touchDigitar('quantidadeInserida', 2);
  p.codigoMotivoTroca.set('02');
  await p.touchSalvarItemPedidoTemp();
  expect(await TestBed.inject(ItemTrocaPedidoTempRepository).findAll()).toMatchObject([{ codigoMotivoTroca: '02' }]);
});

// The budget is the distance from 90 times the quantity: (92 − 90) × 10 = 20 and (85 − 90) × 10 =
// −50. Without the flag it stays 0 even below the lowest price.
it.each([
  { precoVenda: 92, verba: 20 },
  { precoVenda: 85, verba: -50 },
  { precoVenda: 85, usaVerbaSankhya: false, verba: 0 },
])('ten at $precoVenda change the budget by $verba', async ({ precoVenda, usaVerbaSankhya = true, verba }) => {
  const { janela } = await abre({ flags: { usaVerbaSankhya } });
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 10);
  p.touchDigitar('precoVenda', precoVenda);
  expect(p.negociacao()?.item.verbaInserida).toBe(verba);
});

// Two dozen are 24 units, so the ST of the order is 11,88 × 24 = 285,12. The window, the order's
// header and the sum over the stored items must agree on the total.
it('charges a product that is priced by the unit and sold by the dozen twelve times, in window and order', async () => {
  const flags = { usaRegraVolumeSankhya: true };
  const { janela, itens, pedidoUtil } = await abre({ flags, produto: { fatorConversao: 12 } });
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 2);
  // (90 + 11,88) × 24
  expect(p.negociacao()?.item.totalMaisSt).toBeCloseTo(2445.12, 6);
  await p.touchSalvarItemPedidoTemp();
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ valorTotal: 2445.12, valorSt: 285.12 });
  const [total] = await itens.getTotalPedido(1);
  expect(total.valorLiquido! + total.valorST!).toBeCloseTo(2445.12, 6);
});

// A bonus is charged to the budget in full, ST included, and so comes out negative.
it.each([
  { destino: 'venda', digitado: undefined, verba: 0 },
  { destino: 'venda', digitado: 95, verba: 10 },
  // (90 + 11,88) × 2
  { destino: 'bonificacao', digitado: undefined, verba: -203.76 },
] as const)(
  'a new price list leaves the ST of an open order: $destino, then at $digitado',
  async ({ destino, digitado, verba }) => {
    const { janela, pedidoUtil } = await abre({ flags: { usaVerbaSankhya: true } });
    const p = await janela({ destino });
    p.touchDigitar('quantidadeInserida', 2);
    await p.touchSalvarItemPedidoTemp();
    const banco = TestBed.inject(SQLiteBrivaloProvider);
    // At 120 the lowest price would be 108, its ST 14,26, and a sale at 95 would cost the budget
    // 26. The expected 11,88 and 10 hold only if the line still counts from the old 100.
    await banco.executeSql('UPDATE TABELA_PRECO_PRODUTO SET precoProduto = 120');
    banco.geracao++;
    const reaberta = await janela({ destino });
    if (digitado) reaberta.touchDigitar('precoVenda', digitado);
    await reaberta.touchSalvarItemPedidoTemp();
    const [{ linha }] = await TestBed.inject(LinhasDoDestino).doPedido(pedidoUtil.pedidoTemp()!.id);
    // Generated and consumed budget are two columns; their sum is the signed change, which suits
    // the positive and the negative case alike.
    expect([linha.valorSt, linha.valorVerbaGerado + linha.valorVerbaConsumido]).toEqual([11.88, verba]);
  },
);

// With the three columns emptied, the line has to be understood from what is left of it. The first
// half reopens and saves it in the window; the second empties them again and changes the payment
// term, which recalculates the lines without a window.
it('a line that came back from an offer keeps the ST that its client has accepted, opened or under another term', async () => {
  const { janela, pedidoUtil, itens } = await abre();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  // What the server doesn't keep.
  const semOGuardado = 'UPDATE item_pedido_temp SET descontoPermitido = NULL, comoAbriu = NULL, precoDaTabela = NULL';
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  await banco.executeSql(semOGuardado);
  await (await janela()).touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 90, valorSt: 11.88 }]);
  await banco.executeSql(semOGuardado);
  await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 4 }, pedidoUtil.pedidosTempMultiempresa());
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 90, valorSt: 11.88 }]);
});

it('another client pays his own ST, on the price at which the line was sold', async () => {
  const { janela, pedidoUtil, itens } = await abre();
  const cliente = { id: 6, razaoSocial: 'Drogaria Ana', uf: 'PR', classificacaoFiscal: '1' };
  await insere('CLIENTE', cliente);
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  // The new list would allow 120 less 20 % = 96, with an ST of 21,31 for this client. The expected
  // 19,98 comes from the old 90 and the rates of his class 1, so only the client's part of the sum
  // has changed.
  await banco.executeSql('UPDATE TABELA_PRECO_PRODUTO SET precoProduto = 120, percentualDesconto = 20');
  banco.geracao++;
  await pedidoUtil.selecionandoNovoCliente(cliente as ClienteModel);
  // 90 × 1,9 × 18 % − 90 × 12 %
  expect(await itens.findAll()).toMatchObject([{ valor: 100, valorLiquidoItem: 90, valorSt: 19.98 }]);
});

// The last case shows that the lowest price is rounded before the difference is taken: 10,1 less 5
// % is 9,595, rounded to 9,6, and (9,7 − 9,6) × 10 = 1, where the unrounded price would give 1,05.
// A sale exactly at the lowest price, as 9,5 of 10 less 5 %, changes nothing.
it.each([
  { precoBase: 100, descontoMaximo: 10, precoVenda: 95, quantidade: 2, verba: 10 },
  { precoBase: 100, descontoMaximo: 10, precoVenda: 85, quantidade: 2, verba: -10 },
  { precoBase: 1000, descontoMaximo: 33.33333, precoVenda: 700, quantidade: 1, verba: 33.33 },
  { precoBase: 100, descontoMaximo: 0, precoVenda: 99, quantidade: 1, verba: -1 },
  { precoBase: 10, descontoMaximo: 5, precoVenda: 9.8, quantidade: 10, verba: 3 },
  { precoBase: 10, descontoMaximo: 5, precoVenda: 9.5, quantidade: 10, verba: 0 },
  { precoBase: 10.1, descontoMaximo: 5, precoVenda: 9.7, quantidade: 10, verba: 1 },
])(
  'a budget of $verba for $quantidade × $precoVenda of $precoBase less $descontoMaximo %',
  ({ quantidade, verba, ...venda }) => {
    expect(calculaVerbaSankhya({ ...venda, quantidadeInserida: quantidade }, 2)).toBe(verba);
  },
);
