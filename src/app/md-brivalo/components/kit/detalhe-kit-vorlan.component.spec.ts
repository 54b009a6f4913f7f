/*
 * Runs the kit window on a test database, from typed boxes to the rows written in the order. The
 * helper abre fills the tables with one kit sold by two companies and returns functions that list
 * the kits, read a table and open the window. A test types boxes, picks a term and saves, then
 * checks rows, totals, warnings or closings. Opening the window again reads everything afresh,
 * which is how the tests see what the order kept after the tables were changed in between.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../../testes/abre-pedido-com-produto';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { KitVorlanUtil } from '../../util/kit-vorlan.util';
import { DetalheKitVorlanComponent } from './detalhe-kit-vorlan.component';
import { ItensDoKitVorlan } from './itens-do-kit-vorlan';

/**
 * A kit of boxes of six, at 10 with 5 % off from a dozen on, at most 40 units, and of single units at 50. The first has
 * to be taken, and three units of another product are a gift. Both companies sell it.
 */
async function abre() {
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'VORLAN' });
  await insere('PRODUTO', { id: 2, nome: 'SORO', fabricanteId: 9 }, { id: 3, nome: 'GAZE', fabricanteId: 9 });
  await insere('estoque_lote', { id: 2, produtoId: 2, empresaId: 1, quantidade: 2 });
  const doKit = { cod_cond: 'K1', tabelaPrecoId: 11 };
  const kit = { ...doKit, descricao: 'BALCÃO', minValor: 100, parcelaMinima: 90 };
  await insere('cond_kit', { id: 7, empresaID: 1, ...kit }, { id: 8, empresaID: 2, ...kit });
  // Row 3 repeats product 2 at 99 under another price table. The totals below count it at 50, so
  // they fail if the price is looked up by kit code and product alone.
  await insere(
    'cond_kit_prod',
    { ...doKit, id: 1, produtoId: 1, preco: 10, quantidadeFechada: 6, quantidadeMaxima: 40 },
    { ...doKit, id: 2, produtoId: 2, preco: 50, quantidadeFechada: 0, quantidadeMaxima: 0 },
    { ...doKit, id: 3, tabelaPrecoId: 10, produtoId: 2, preco: 99 },
  );
  await insere('cond_kit_prod_fixo', { id: 1, cod_cond: 'K1', produtoId: 1 });
  await insere('cond_kit_brinde', { id: 1, cod_cond: 'K1', produtoId: 3, quantBrinde: 3 });
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  // Gives the discount from 12 units on: one box of six stays at 10, two boxes reach 9.5 a unit.
  await banco.executeSql(
    'UPDATE TABELA_PRECO_PRODUTO SET quantidade1 = 12, percentualDesconto1 = 5 WHERE tabelaPrecoId = 11',
  );
  // The second term splits the total in two, and with parcelaMinima at 90 each half has to be
  // large enough. The first has a single instalment, so minValor, 100, is what counts for it.
  const prazo = { empresaId: 1, tabelaPrecoId: 11 };
  await insere(
    'prazo',
    { ...prazo, id: 501, codigoPrazo: 1, descricao: 'À VISTA', quantidadeParcela: 1, quantidadeDias: 0 },
    { ...prazo, id: 502, codigoPrazo: 2, descricao: '30/60', quantidadeParcela: 2, quantidadeDias: 60 },
  );
  const util = TestBed.inject(KitVorlanUtil);
  const kits = () => util.kitsDasEmpresas([1, 2], aberto.pedidoUtil.pedidoTemp());
  return {
    ...aberto,
    util,
    kits,
    // Sorted by id so that rows can be compared by position.
    le: (tabela: string) => banco.findGeneric(`SELECT * FROM ${tabela} ORDER BY id`),
    async kit(empresa = 0) {
      // The required input has to be set before the first rendering, and the products exist only
      // once the load has settled, hence the wait before they are read. The parameter is a
      // position in the list of kits, not a company id: 0 is company 1 and 1 is company 2.
      const tela = TestBed.createComponent(DetalheKitVorlanComponent);
      tela.componentRef.setInput('kitVorlan', (await kits())[empresa]);
      await tela.whenStable();
      const p = tela.componentInstance;
      const [dipirona, soro] = p.produtos();
      return { p, dipirona, soro };
    },
  };
}

it('goes into the order in whole boxes with its gift, takes the place of the former one, and out again', async () => {
  const { kit, kits, le, pedidoUtil, util, responde } = await abre();
  const { p, dipirona, soro } = await kit();
  // Nothing is typed yet: the product that has to be taken starts with one box, 6 units at 10, and
  // the other one adds nothing.
  expect(p.totalMaisSt()).toBe(60);
  p.touchDigitar(dipirona, 2);
  p.touchDigitar(soro, 1);
  p.codigoPrazo.set(1);
  await p.touchSalvarKit();
  const primeiro = { cod_cond: 'K1', produtoId: 1, quantidadeComprada: 12, valor: 10, valorLiquidoItem: 9.5 };
  expect(await le('ITEM_KIT_PEDIDO_TEMP')).toMatchObject([primeiro, { produtoId: 2, quantidadeComprada: 1 }]);
  expect(await le('brinde_item_kit_pedido_temp')).toMatchObject([{ produtoId: 3, quantidadeBrinde: 3 }]);
  // 12 units at 9.5 make 114, and one unit at 50 brings it to 164. The gift adds nothing.
  expect(pedidoUtil.pedidoTemp()?.valorTotal).toBe(164);

  const outra = await kit();
  // The window opened again starts from what the order holds, not from the single box of a new
  // kit.
  expect([outra.dipirona.caixas, outra.p.prazo()?.codigoPrazo]).toEqual([2, 1]);
  // The entry from the first window serves here because touchDigitar reads only its produtoId.
  outra.p.touchDigitar(soro, 2);
  outra.p.codigoPrazo.set(2);
  await outra.p.touchSalvarKit();
  // A single row shows that saving replaced the former kit. The total is 114 plus 2 at 50, and 214
  // in two instalments gives 107 each, above 90, where the earlier 164 would have given only 82.
  expect(await le('KIT_PEDIDO_TEMP')).toMatchObject([{ valorTotalBruto: 214, codigoPrazo: 2, empresaId: 1 }]);
  expect(await kits()).toMatchObject([{ estaInseridoPedido: true }, { estaInseridoPedido: false }]);

  // The answer is prepared first, because the question is asked inside the next call.
  responde('Excluir o kit');
  await util.perguntaPelosKitsDe([2]);
  expect(pedidoUtil.pedidoTemp()?.valorTotal).toBe(0);
  expect(await le('ITEM_KIT_PEDIDO_TEMP')).toEqual([]);
});

it('can be taken out of the order when it is no longer sold', async () => {
  const { kit, kits, le, responde } = await abre();
  const { p, dipirona } = await kit();
  p.touchDigitar(dipirona, 2);
  p.codigoPrazo.set(1);
  await p.touchSalvarKit();
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  // With the sale tables emptied, the kit can only come from the order's own rows, so the checks
  // below show what those are enough for.
  await banco.executeBatch(['DELETE FROM cond_kit', 'DELETE FROM cond_kit_prod']);
  expect(await kits()).toMatchObject([
    { cod_cond: 'K1', estaInseridoPedido: true, acabou: true, valorTotalBruto: 114 },
  ]);
  const depois = await kit();
  expect(depois.p.produtos()).toMatchObject([{ nome: 'DIPIRONA', quantidadeComprada: 12, valorLiquidoItem: 9.5 }]);
  responde('Excluir');
  await depois.p.touchDeletarKitPedido();
  expect([await kits(), await le('KIT_PEDIDO_TEMP')]).toEqual([[], []]);
});

// The first two changes touch only price or discount, so the kit can still be saved. The last two
// alter what it consists of: a product is gone, or the 12 units no longer fill boxes of eight.
it.each([
  { caso: 'is dearer', sql: 'UPDATE cond_kit_prod SET preco = preco * 1.1', acabou: false },
  { caso: 'gives no discount', sql: 'UPDATE TABELA_PRECO_PRODUTO SET percentualDesconto1 = 0', acabou: false },
  { caso: 'has lost a product', sql: 'DELETE FROM cond_kit_prod WHERE produtoId = 2', acabou: true },
  { caso: 'comes in larger boxes', sql: 'UPDATE cond_kit_prod SET quantidadeFechada = 8', acabou: true },
])('one that $caso now stays in the order as it was sold', async ({ sql, acabou }) => {
  const { kit, le, responde } = await abre();
  const { p, dipirona, soro } = await kit();
  p.touchDigitar(dipirona, 2);
  p.touchDigitar(soro, 1);
  p.codigoPrazo.set(1);
  await p.touchSalvarKit();
  const antes = await le('ITEM_KIT_PEDIDO_TEMP');
  await TestBed.inject(SQLiteBrivaloProvider).executeSql(sql);
  const depois = (await kit()).p;
  // 164 in all four cases: the products keep the prices they were sold at, even where the tables
  // now say otherwise.
  expect([depois.acabou(), depois.totalMaisSt()]).toEqual([acabou, 164]);
  expect(depois.produtos()).toMatchObject([
    { quantidadeComprada: 12, valorLiquidoItem: 9.5 },
    { valorLiquidoItem: 50 },
  ]);
  if (acabou) {
    responde('Excluir');
    await depois.touchDeletarKitPedido();
  } else await depois.touchSalvarKit();
  // The ids are taken from the earlier rows, so that every column except id is compared.
  const restam = (await le('ITEM_KIT_PEDIDO_TEMP')).map(({ id, ...linha }, i) => ({ ...linha, id: antes[i]['id'] }));
  expect(restam).toEqual(acabou ? [] : antes);
});

// Each case breaks one rule and meets those checked before it. Two of the second product make 100
// and fit both stock and minimum, so only the missing first product refuses them. A limit of 40
// units holds 6 boxes of six, as 7 would be 42. Two boxes make 114 and lack just the term, while
// one makes 60, under the 100 asked for.
it.each([
  { caso: 'without the product that has to be taken', caixas: [0, 2], codigoPrazo: 1, aviso: /DIPIRONA.*obrigatório/s },
  { caso: 'above its limit', caixas: [7, 0], codigoPrazo: 1, aviso: /DIPIRONA.*máximo\s+<b>6 caixas/s },
  { caso: 'above the stock', caixas: [1, 3], codigoPrazo: 1, aviso: /SORO.*máximo\s+<b>2 caixas/s },
  { caso: 'without a term', caixas: [2, 0], codigoPrazo: undefined, aviso: /Escolha um prazo/ },
  { caso: 'below what its terms ask for', caixas: [1, 0], codigoPrazo: 1, aviso: /valor mínimo de <b>R\$.100,00/ },
])('stays out $caso', async ({ caixas, codigoPrazo, aviso }) => {
  const { kit, le, avisos, fechou } = await abre();
  const { p, dipirona, soro } = await kit();
  p.touchDigitar(dipirona, caixas[0]);
  p.touchDigitar(soro, caixas[1]);
  p.codigoPrazo.set(codigoPrazo);
  await p.touchSalvarKit();
  // The last warning counts. The s flag lets a pattern run across the line breaks of the message.
  expect(avisos.at(-1)).toMatch(aviso);
  expect(await le('KIT_PEDIDO_TEMP')).toEqual([]);
  expect(fechou).toEqual([]);
});

it('is marked where the product that has to be taken fills no box any more', async () => {
  const { kits } = await abre();
  const marcado = async () => TestBed.inject(ItensDoKitVorlan).semEstoque((await kits())[0]);
  expect(await marcado()).toBe(false);
  // Five units are left, one short of a box of six.
  await TestBed.inject(SQLiteBrivaloProvider).executeSql('UPDATE estoque_lote SET quantidade = 5 WHERE produtoId = 1');
  expect(await marcado()).toBe(true);
});

it('shares the stock with the other lines of the order', async () => {
  const { kit, janela, pedidoUtil, avisos } = await abre();
  // The kit gives one more of what it sells.
  await insere('cond_kit_brinde', { id: 2, cod_cond: 'K1', produtoId: 1, quantBrinde: 1 });
  const { p, dipirona } = await kit();
  p.touchDigitar(dipirona, 6);
  p.codigoPrazo.set(1);
  await p.touchSalvarKit();
  // 6 boxes are 36 units at 9.5, which makes 342.
  expect(pedidoUtil.kits()).toMatchObject([{ empresaId: 1, valorTotalBruto: 342 }]);
  TestBed.inject(ValidaFlagsUtil).define({ validaEstoque: true });
  const venda = await janela();
  venda.touchDigitar('quantidadeInserida', 14);
  await venda.touchSalvarItemPedidoTemp();
  // The kit takes 36 units and its gift one more. The 13 still on offer show that both count
  // against the stock of 50.
  expect(avisos.at(-1)).toMatch(/>13 un/);
  venda.touchDigitar('quantidadeInserida', 13);
  await venda.touchSalvarItemPedidoTemp();
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  // The 37 here is 50 less the 13 just sold on their own line. The kit's own units are not held
  // against it when it is opened again.
  const { itens, brindes } = (await kit()).p.carga.value()!;
  expect([itens[0], brindes[1]]).toMatchObject([
    { produtoId: 1, estoque: 37 },
    { produtoId: 1, estoque: 37 },
  ]);
});

it('is not sold by two companies at once, since the order knows it by its code', async () => {
  const { kit, le, avisos } = await abre();
  const { p, dipirona } = await kit();
  p.touchDigitar(dipirona, 2);
  p.codigoPrazo.set(1);
  await p.touchSalvarKit();
  // Gives the second company stock of the product, so that a lack of it is not what keeps its kit
  // out.
  await insere('estoque_lote', { id: 4, produtoId: 1, empresaId: 2, quantidade: 50 });
  await (await kit(1)).p.touchSalvarKit();
  expect(avisos.join()).toContain('por outro estabelecimento');
  expect(await le('KIT_PEDIDO_TEMP')).toMatchObject([{ empresaId: 1 }]);
});
