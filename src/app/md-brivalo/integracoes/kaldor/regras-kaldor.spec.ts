/*
 * Runs the Kaldor price and tax rules through the negotiation window and the stored items, on a
 * test database. The helper abre builds the common situation: client 5 in PR and product 1 at 100
 * less 10 %, which is 90 net. The tests add flags or rows of their own, open the window with
 * janela and look at the line shown, the item saved or both.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';

const TAXAS = { mva: 40, aliquotaNormal: 18, aliquotaRetencao: 12 };

/** A product at 100 less 10 %, taxed for the client's group in his state, with 3 % refunded. */
async function abre(situacao: Situacao = {}) {
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'KALDOR', ...situacao });
  await insere('cliente_endereco', { clienteId: 5, uf: 'PR' });
  // The sale is by company 1, so the client's group 1 and the MVA of 40 count. Group 9 is that of
  // company 2: its MVA of 90, like the average price of 500 in SC, would change the ST if a lookup
  // ignored company or state.
  await insere(
    'cliente_classificacao_fiscal',
    { clienteId: 5, empresaId: 2, idNfCliente: 9 },
    { clienteId: 5, empresaId: 1, idNfCliente: 1 },
  );
  await insere('PRODUTO_CLASSIFICACAO_FISCAL', { produtoId: 1, idNfProduto: 2 });
  await insere(
    'SBT_KALDOR',
    { empresaId: 1, idNfCliente: 9, idNfProduto: 2, ...TAXAS, mva: 90 },
    { empresaId: 1, idNfCliente: 1, idNfProduto: 2, ...TAXAS },
  );
  await insere('TPMPF', { produtoId: 1, uf: 'SC', pmpf: 500 });
  await insere('produto_repasse_kaldor', { produtoId: 1, empresaId: 1, percentualRepasse: 3 });
  return aberto;
}

// On 90 net the margin gives 126 × 18 % − 90 × 12 % = 22.68 − 10.80 = 11.88. An average price of
// 150 takes the place of the 126 and gives 27 − 10.80 = 16.20. The refund is 3 % of 90 in each
// case.
it.each([
  { caso: 'the margin on the net price', st: 11.88 },
  { caso: 'the average price of the state', pmpf: 150, st: 16.2 },
  { caso: 'nothing where the account has no ST', flags: { naoUsaCalculoSt: true }, st: 0 },
])('taxes list and item alike: $caso', async ({ pmpf, flags, st }) => {
  const { janela, itens } = await abre({ flags });
  if (pmpf) await insere('TPMPF', { produtoId: 1, uf: 'PR', pmpf });
  const p = await janela();
  expect(p.negociacao()?.linha).toMatchObject({ precoLiquido: 90, stUnitario: st, valorRepasse: 2.7 });
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 90, valorSt: st }]);
});

it('an open line keeps its ST when a download takes away what it follows from', async () => {
  const { janela, itens } = await abre();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  await banco.executeSql('DELETE FROM SBT_KALDOR');
  banco.geracao++;
  await (await janela()).touchSalvarItemPedidoTemp();
  // The tax table is empty by now, so working the line out afresh would find no rates; the 11.88
  // is that of the stored item.
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 90, valorSt: 11.88 }]);
});

it.each([
  { caso: 'the discount for cash, whatever the bands give', aVista: 3, precoAVista: 97 },
  { caso: 'that of the table where cash has none', aVista: 0, precoAVista: 90 },
])('a cash sale opens with $caso, and works the lines out again', async ({ aVista, precoAVista }) => {
  const faixas = { quantidade1: 1, percentualDesconto1: 10, percentualDescontoAVista: aVista };
  const flags = { utilizaPercentualDescontoAvista: true, usaFaixa: true };
  const { janela, itens, pedidoUtil } = await abre({ flags, preco: faixas });
  // Switches the stored order between cash and term and returns the net prices of its items, which
  // shows whether saving works them out again.
  const muda = async (avista: number) => {
    await pedidoUtil.salvarPedidoTemp({ avista }, pedidoUtil.pedidosTempMultiempresa());
    return (await itens.findAll()).map(({ valorLiquidoItem }) => valorLiquidoItem);
  };
  await muda(1);
  const p = await janela();
  expect(p.negociacao()?.linha.precoLiquido).toBe(precoAVista);
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: precoAVista, percentualDescontoFinanceiro: 0 }]);
  expect([await muda(0), await muda(1)]).toEqual([[90], [precoAVista]]);
});

// In cash the fixed price of 70 stands with a financial discount of 0; on term the 2 % appear
// beside the same 70. The item is saved before the first switch, so both results come from working
// it out again.
it('gives the financial discount of a fixed price by the sale that it ends as, whatever came first', async () => {
  const flags = { utilizaPercentualDescontoAvista: true };
  const preco = { quantidade1: 2, precoFixo1: 70, percentualDescontoAVista: 2 };
  const { janela, itens, pedidoUtil } = await abre({ flags, preco });
  const muda = async (avista: number) => {
    await pedidoUtil.salvarPedidoTemp({ avista }, pedidoUtil.pedidosTempMultiempresa());
    return (await itens.findAll()).map((linha) => [linha.valorLiquidoItem, linha.percentualDescontoFinanceiro]);
  };
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  expect([await muda(1), await muda(0)]).toEqual([[[70, 0]], [[70, 2]]]);
});

it('gives a bonus at the full price, whatever discount the bands of the table have', async () => {
  const faixas = { quantidade1: 1, percentualDesconto1: 8, quantidade2: 10, percentualDesconto2: 12 };
  const { janela } = await abre({ flags: { usaBonificacao: true, usaFaixa: true }, preco: faixas });
  const p = await janela({ destino: 'bonificacao' });
  // Twelve units reach the second band, yet its 12 % stay out. The budget bears 12 × (100 + 13.20)
  // = 1358.40, with the ST on the full price.
  p.touchDigitar('quantidadeInserida', 12);
  // 13.20 ST a unit.
  const bonus = { precoVenda: 100, descontoInserido: 0, verbaInserida: -1358.4 };
  expect([p.travado(), p.negociacao()?.item]).toEqual([true, expect.objectContaining(bonus)]);
});

it('a typed price gives one discount, none of it paid from the budget of the price table', async () => {
  const { janela } = await abre();
  await insere('TABELA_PRECO_VERBA', { id: 1, tabelaPrecoId: 10, verbaId: 1 });
  const p = await janela();
  // 80 typed against 100 makes 20 %, in one piece although the price table has a budget, as
  // colunasDoPreco sets existeVerbaBonificada to false.
  p.touchDigitar('precoVenda', 80);
  expect(p.negociacao()?.item).toMatchObject({ descontoInserido: 20, descontoVerbaInserido: null });
});
