/*
 * Runs the rules of this integration through a real negotiation window or insertion over a test
 * database, and then looks at the window's signals and the rows saved. `abre` prepares the order,
 * tax rates and terms, and `comPromocoes` adds two promotions that both list two products. A test
 * calls `janela()` again when it needs fresh data, since a window that is already open would not
 * prove what was stored. Flags passed by a test are merged over the usual ones, while the other
 * parts of the situation replace theirs whole.
 */
import { createEnvironmentInjector, EnvironmentInjector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, DIPIRONA, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { promocoesDaLinha } from '../../precos/passos-da-negociacao';
import { MotivoErro } from '../../regras/insercao';
import { ClienteRepository } from '../../repositories/cliente.repository';
import { DescontoPonderadoComponent } from './desconto-ponderado.component';

/** Term 3 has a weighted discount under the order's price table alone. */
async function abre({ flags, ...situacao }: Situacao = {}) {
  // Because `situacao` is spread last, a test that passes `pedido: {}` loses term 3 and with it
  // the weighted discount.
  const aberto = await abrePedidoComProduto({
    emTipoIntegracao: 'QUARVO',
    pedido: { codigoPrazo: 3 },
    produto: { grupoIcmsSaida: '20' },
    flags: { utilizaRegraPadraoQuarvo: true, usaFaixa: true, ...flags },
    ...situacao,
  });
  // Puts the client in class 2, so that the second tax row is the one that must be found. The
  // first, with its margin of 90, would give 18 % of 171 less 10.80, which is 19.98 and not 11.88.
  await TestBed.inject(ClienteRepository).update({ id: 5, classificacaoFiscal: '2' });
  const taxas = { mva: 40, aliquotaNormal: 18, aliquotaRetencao: 12 };
  await insere(
    'ALIQUOTA_ICMS',
    { id: 1, classificacaoCliente: '1', grupoProduto: '20', ...taxas, mva: 90 },
    { id: 2, classificacaoCliente: '2', grupoProduto: '20', ...taxas },
  );
  const prazo = { codigoPrazo: 3, empresaId: 1, acrescimoPrazo: 0 };
  // Both rows have the same term and company. Only the price table tells them apart, so a search
  // that forgot it could come back with the row of table 11, which is not weighted.
  await insere(
    'prazo',
    { id: 1, tabelaPrecoId: 11, tipo: '', descontoPonderado: 9, ...prazo },
    { id: 2, tabelaPrecoId: 10, tipo: 'MG', descontoPonderado: 4.5, ...prazo },
  );
  return aberto;
}

// The tax must be the same while the line is only shown and after it is saved as an item.
it('taxes list and item alike, by the groups of client and product', async () => {
  const { janela, itens } = await abre({ flags: { utilizaRegraPadraoQuarvo: false } });
  const p = await janela();
  // 90 with a margin of 40 %: 18 % of 126 less 12 % of 90.
  expect(p.negociacao()?.linha).toMatchObject({ precoLiquido: 90, stUnitario: 11.88 });
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 90, valorSt: 11.88 }]);
});

// The first column is the discount at opening, the second the one after 20 pieces are typed. At
// term 3 the 4.5 stays, at no term the 10 of the first band grows to the 12 of the second, and a
// beginning at 0 stays 0.
it.each<{ caso: string; situacao?: Situacao; desconto: number; comQuantidade: number }>([
  { caso: 'the weighted discount of the term', desconto: 4.5, comQuantidade: 4.5 },
  { caso: 'that of the table at any other term', situacao: { pedido: {} }, desconto: 10, comQuantidade: 12 },
  {
    caso: 'none where the account proposes none',
    situacao: { pedido: {}, flags: { naoUsaDecontoDeTabelaNaInicializacao: true } },
    desconto: 0,
    comQuantidade: 0,
  },
])('a new item begins with $caso, whatever a larger quantity allows', async ({ situacao, desconto, comQuantidade }) => {
  const faixas = { quantidade1: 1, percentualDesconto1: 10, quantidade2: 20, percentualDesconto2: 12 };
  const { janela } = await abre({ preco: faixas, ...situacao });
  const p = await janela();
  expect(p.negociacao()?.item.descontoInserido).toBe(desconto);
  // Twenty pieces reach the second band. The maximum becomes 12 in each case, also where the
  // discount itself does not move.
  p.touchDigitar('quantidadeInserida', 20);
  expect(p.negociacao()?.item).toMatchObject({ descontoInserido: comQuantidade, descontoMaximo: 12 });
});

it('the weighted discount gives way again to the fixed price that it was put on', async () => {
  // From 24 pieces on the price is fixed at 80, so the weighted discount has a price of its own to
  // be taken from and given back to.
  const { janela } = await abre({ preco: { quantidade1: 24, precoFixo1: 80 } });
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 24);
  // The component injects `NegociacaoBase`, so an injector is made that hands it this very window.
  // It is built as a plain class, without a template.
  const injector = createEnvironmentInjector(
    [{ provide: NegociacaoBase, useValue: p }],
    TestBed.inject(EnvironmentInjector),
  );
  const ponderado = runInInjectionContext(injector, () => new DescontoPonderadoComponent());
  // Index 0 reads the price before any touch, and the two others touch once each: on, then off.
  const precos = [0, 1, 2].map((toques) => {
    if (toques) ponderado['touchExibePonderado']();
    return p.negociacao()?.item.precoVenda;
  });
  // 4.5 % of 80 is 3.60, which leaves 76.40. The second touch must bring back the fixed 80 and not
  // a price of the table.
  expect(precos).toEqual([80, 76.4, 80]);
});

/** 501 runs at term 3, 502 at any other; both at 60, which is less than the table allows. */
async function comPromocoes(): Promise<void> {
  await insere('PRODUTO', { id: 2, nome: 'GEL' });
  for (const [promocaoId, prazoId] of [
    [501, 3],
    [502, 4],
  ]) {
    // The promotion has to be tied to client 5 as well as to its products before it is offered.
    await insere('promocao', { id: promocaoId, empresaId: 1, prazoId, tipoPromocao: 'S', descricao: 'OFERTA' });
    await insere('promocao_cliente', { clienteId: 5, promocaoId });
    // The minimum of 55 lies under the price of 60, so the promotion passes its own limit even
    // where the table asks for more.
    const oferta = { precoProduto: 60, percentualDesconto: 0, precoMinimoPromocao: 55, empresaId: 1, promocaoId };
    await insere('promocao_produto', { ...oferta, produtoId: 1 }, { ...oferta, produtoId: 2 });
  }
}

// With the flag on, the order at term 3 sees 501 alone; with it off, the term of 502 is not looked
// at.
it.each([
  { caso: 'those of its term', consideraPrazoPromocaoProduto: true, ids: [501] },
  { caso: 'all where terms do not count', consideraPrazoPromocaoProduto: false, ids: [501, 502] },
])('of the promotions an order is offered $caso, each for one product', async ({ ids, ...flags }) => {
  // The table's minimum of 80 would refuse a price of 60. The item is saved all the same, because
  // the promotion's 55 takes its place.
  const { janela, itens } = await abre({ flags, preco: { precoMinimo: 80 } });
  await comPromocoes();
  // Opens a new window each time, so that the promotions are worked out again with the lines saved
  // so far.
  const ofertas = async (produtoListagem = { id: 1, nome: 'DIPIRONA' }) => {
    const p = await janela({ produtoListagem });
    return p.dados()!.promocoes.map(({ promocaoId }) => promocaoId);
  };
  expect(await ofertas()).toEqual(ids);
  const p = await janela();
  p.touchPromocao('padrao', promocoesDaLinha(p.negociacao()!)[0]);
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 60, promocaoId: 501 }]);
  // Product 1 keeps 501 on offer, since it is its own line that uses it. For product 2 it is gone,
  // which leaves nothing in the first case and 502 in the second.
  expect(await ofertas()).toEqual(ids);
  expect(await ofertas({ id: 2, nome: 'GEL' })).toEqual(ids.slice(1));
});

// Both products ask for 501 in one insertion. The second is still put in the order, but without
// the promotion and with the reason for it in its result.
it('gives a promotion to the first of several products that are listed in it', async () => {
  const { itens } = await abre();
  await comPromocoes();
  const preco = { precoProduto: 90, percentualDesconto: 10 };
  // Product 2 needs a price and stock of its own, or it could be turned down for another reason
  // than the promotion.
  await insere('TABELA_PRECO_PRODUTO', { id: 9, produtoId: 2, empresaId: 1, tabelaPrecoId: 10, ...preco });
  await insere('estoque_lote', { id: 9, produtoId: 2, empresaId: 1, quantidade: 50 });
  const listados = [DIPIRONA, { id: 2, nome: 'GEL' }].map((produto) => {
    return { produto: { ...produto, promocaoOfertadaId: 501, empresaOfertadaId: 1 }, quantidade: 2 };
  });
  const resultados = await (await TestBed.inject(InsercaoDaConta).insercao()).inserirItens(listados);
  expect(resultados.map(({ motivoErro }) => motivoErro)).toEqual([MotivoErro.APROVADO, MotivoErro.SEM_PROMOCAO]);
  expect(await itens.findAll()).toMatchObject([{ promocaoId: 501 }, { promocaoId: null }]);
});

// Promotion 501 belongs to term 3, and the order moves to term 4 after the line was sold.
it('keeps the promotion of a line whose term the order has left, also when the line is opened', async () => {
  const { janela, itens, pedidoUtil } = await abre({ flags: { consideraPrazoPromocaoProduto: true } });
  await comPromocoes();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 2);
  p.touchPromocao('padrao', promocoesDaLinha(p.negociacao()!)[0]);
  await p.touchSalvarItemPedidoTemp();
  await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 4 }, pedidoUtil.pedidosTempMultiempresa());
  const noutroPrazo = await itens.findAll();
  expect(noutroPrazo).toMatchObject([{ promocaoId: 501, valorLiquidoItem: 60, valorVerbaConsumido: 0 }]);
  // Opening the line and saving it untouched must give back equal rows. Were 501 missing from what
  // is offered, the line would lose it here.
  await (await janela()).touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toEqual(noutroPrazo);
});

// Nine are ordered with five in stock, for company 1. The list is read by its parts: "3:1:" names
// company 1, and "11" does not although it contains the digit.
it.each([
  { ids: '3:1:', cabe: true },
  { ids: '11', cabe: false },
])('sells more than there is for the companies of "$ids": $cabe', async ({ ids, cabe }) => {
  const { janela, itens } = await abre({ flags: { validaEstoque: true, idsEmpresasVendaSemEstoque: ids }, estoque: 5 });
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 9);
  await p.touchSalvarItemPedidoTemp();
  // One row when the sale is let through, none when it is refused.
  expect(await itens.findAll()).toHaveLength(Number(cabe));
});

// The promotion gives 5 and the seller types 3. Without the promotion the line goes to the band's
// 10 if bands are in use, and otherwise keeps the 3. The weighted 4.5 of term 3 shows in neither
// case.
it.each([
  { caso: 'the highest of the bands', usaFaixa: true, desconto: 10 },
  { caso: 'what the seller gave', usaFaixa: false, desconto: 3 },
])('a line that leaves its promotion begins again with $caso', async ({ usaFaixa, desconto }) => {
  const { janela } = await abre({
    flags: { usaDescontoMaxTabelaPreco: true, usaFaixa },
    preco: { quantidade1: 1, percentualDesconto1: 10 },
  });
  await insere('promocao', { id: 501, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' });
  await insere('promocao_produto', { id: 1, promocaoId: 501, produtoId: 1, empresaId: 1, percentualDesconto: 5 });
  await insere('promocao_cliente', { clienteId: 5, promocaoId: 501 });
  const antes = await janela();
  antes.touchDigitar('quantidadeInserida', 4);
  antes.touchPromocao(
    'padrao',
    antes.dados()!.promocoes.find(({ tipo }) => tipo === 'padrao'),
  );
  antes.touchDigitar('descontoInserido', 3);
  await antes.touchSalvarItemPedidoTemp();
  // A second window shows that the 3 was stored with the line and is not just left over in the
  // first.
  const p = await janela();
  expect(p.negociacao()?.item.descontoInserido).toBe(3);
  p.touchPromocao('padrao', undefined);
  expect(p.negociacao()?.item.descontoInserido).toBe(desconto);
});

// The price of the line comes out below 97, so there is one notice and no item.
it('holds the minimum price of the table', async () => {
  const { janela, itens, avisos } = await abre({ preco: { precoMinimo: 97 } });
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 1);
  await p.touchSalvarItemPedidoTemp();
  // The currency format puts a no-break space after the sign, and an ordinary space would not
  // match.
  expect(avisos).toEqual([expect.stringContaining('R$\u00a097,00')]);
  expect(await itens.findAll()).toEqual([]);
});
