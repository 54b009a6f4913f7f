/*
 * Checks the SAP rules through the real negotiation window on a test database: which promotions
 * are offered, what they do to price, budget and commission, and when a price is locked. Most
 * tests open an order with one product, insert the promotions, then open the window, act on it and
 * read the saved lines. The order matters, as the window can only offer what is stored by then.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { promocoesDaLinha } from '../../precos/passos-da-negociacao';
import { ItemPedidoBonificacaoTempRepository } from '../../repositories/item-pedido-bonificacao-temp.repository';

/**
 * The situation is spread last, so a test can replace even the integration, as the NEXILO case
 * does.
 */
const abre = (situacao: Situacao = {}) => abrePedidoComProduto({ emTipoIntegracao: 'SAP', ...situacao });

/** 501 holds under the order's price table, 502 under another one. */
async function comPromocoes(): Promise<void> {
  const promocao = { empresaId: 1, tipoPromocao: 'A' };
  await insere('promocao', { id: 501, descricao: 'GERAL', ...promocao }, { id: 502, descricao: 'OUTRA', ...promocao });
  const doCliente = { clienteId: 5 };
  await insere(
    'cliente_promocao',
    { id: 1, promocaoId: 501, tabelaPrecoId: 10, ...doCliente },
    { id: 2, promocaoId: 502, tabelaPrecoId: 11, ...doCliente },
  );
  const doProduto = { produtoId: 1, empresaId: 1, precoProduto: 12.35, percentualDesconto: 10, comissao: 1 };
  // Both promotions have the same price and discount, so only the price table of the grant tells
  // them apart.
  await insere('promocao_produto', { id: 1, promocaoId: 501, ...doProduto }, { id: 2, promocaoId: 502, ...doProduto });
}

// The order uses price table 10, so the free zone must drop 502, which is granted under 11.
it.each([
  { caso: 'in the free zone those of the price table', utilizaRegraZonaFranca: true, ids: [501] },
  { caso: 'elsewhere all of the client', utilizaRegraZonaFranca: false, ids: [501, 502] },
])('offers $caso', async ({ utilizaRegraZonaFranca, ids }) => {
  const { janela } = await abre({ flags: { utilizaRegraZonaFranca } });
  await comPromocoes();
  const p = await janela();
  expect(promocoesDaLinha(p.negociacao()!).map(({ promocaoId }) => promocaoId)).toEqual(ids);
});

it('pays the commission of the promotion in the free zone, also after another price table', async () => {
  const { janela, itens, pedidoUtil } = await abre({ flags: { utilizaRegraZonaFranca: true } });
  await comPromocoes();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 4);
  p.touchPromocao('cmv', promocoesDaLinha(p.negociacao()!)[0]);
  await p.touchSalvarItemPedidoTemp();
  const antes = await itens.findAll();
  // Promotion 501 is not granted under table 11. The saved line must stay as it was all the same,
  // because the rules also keep the promotions that a line was sold in.
  await pedidoUtil.salvarPedidoTemp({}, [{ ...pedidoUtil.pedidosTempMultiempresa()[0], tabelaPrecoId: 11 }]);
  expect(await itens.findAll()).toEqual(antes);
});

it('sells at the price that the promotion shows, at no cost of budget, also when the line had another discount', async () => {
  const { janela } = await abre();
  await comPromocoes();
  const antes = await janela();
  antes.touchDigitar('quantidadeInserida', 4);
  // This discount is saved with the line, so that the reopened window has an old value which the
  // promotion must replace by its own 10.
  antes.touchDigitar('descontoInserido', 3);
  await antes.touchSalvarItemPedidoTemp();

  const p = await janela();
  const [promocao] = promocoesDaLinha(p.negociacao()!);
  p.touchPromocao('cmv', promocao);
  // 12.35 less 1.235, which is 1.24 in money.
  expect(promocao.precoVenda).toBe(11.11);
  // Budget is measured from the price rounded once, 11.115 to 11.12. Without the exception for the
  // lowest price, the cent to 11.11 would cost 0.04 for four pieces.
  expect(p.negociacao()?.item).toMatchObject({ precoVenda: 11.11, descontoInserido: 10, verbaInserida: 0 });
  p.touchDigitar('precoVenda', 11);
  // Below the promotion's price the measure is 11.12 again: 0.12 less on each of four pieces makes
  // 0.48.
  expect(p.negociacao()?.item.verbaInserida).toBe(-0.48);
});

// A promotion must not unlock anything: the price's conta_corrente "N" and the bonus each keep
// discount and price locked.
it.each<{ caso: string; situacao?: Situacao; entradas?: object; livre: boolean }>([
  { caso: 'free for a sale', livre: true },
  { caso: 'locked by the price', situacao: { preco: { conta_corrente: 'N' } }, livre: false },
  { caso: 'locked for a bonus', entradas: { destino: 'bonificacao' }, livre: false },
])('under a promotion discount and price are $caso', async ({ situacao, entradas, livre }) => {
  const { janela } = await abre(situacao);
  await comPromocoes();
  const p = await janela({ ...entradas });
  p.touchPromocao('cmv', promocoesDaLinha(p.negociacao()!)[0]);
  expect(p.podeNegociar()).toBe(livre);
});

it('charges the ST as accessory expenses in the free zone, in sales and bonuses', async () => {
  const { janela, itens, pedidoUtil } = await abre({ flags: { utilizaRegraZonaFranca: true } });
  await insere('CLIENTE_VENDA_RESSARCIMENTO', { id: 1, clienteId: 5, empresaId: 1 });
  for (const destino of ['venda', 'bonificacao']) {
    const p = await janela({ destino });
    // Two pieces at 90 make 180, and 12 % of that is 21.6.
    p.touchDigitar('quantidadeInserida', 2);
    // 90 with 12 % each.
    expect(p.negociacao()?.item.totalMaisSt).toBeCloseTo(201.6, 6);
    await p.touchSalvarItemPedidoTemp();
  }
  // The price stands for one piece, the expenses for the whole line. The ST column must be 0, or
  // the same amount would be charged twice.
  const linha = { valorLiquidoItem: 90, valorSt: 0, despAcessoriasItem: 21.6 };
  expect(await itens.findAll()).toMatchObject([linha]);
  expect(await TestBed.inject(ItemPedidoBonificacaoTempRepository).findAll()).toMatchObject([linha]);
  // The bonus line has the same amounts but does not count in the total, which would otherwise be
  // 403.2.
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ valorTotal: 201.6, valorSt: 0 });
});

// "N" locks the price under SAP alone; the last case shows that another integration ignores it.
it.each([
  { emTipoIntegracao: 'SAP', conta_corrente: 'N', livre: false },
  { emTipoIntegracao: 'SAP', conta_corrente: 'S', livre: true },
  { emTipoIntegracao: 'NEXILO', conta_corrente: 'N', livre: true },
])('$emTipoIntegracao: a price with "$conta_corrente" is free: $livre', async ({ conta_corrente, livre, ...conta }) => {
  const { janela } = await abre({ ...conta, preco: { conta_corrente }, flags: { enviaPrecoLiquidoNoPedido: true } });
  expect((await janela()).podeNegociar()).toBe(livre);
});

it('sells below the minimum price of the product under a CMV promotion alone', async () => {
  const { janela, itens, avisos } = await abre({ preco: { precoMinimo: 95 } });
  await comPromocoes();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 1);
  await p.touchSalvarItemPedidoTemp();
  // The list must hold exactly this one notice. The amount follows a non-breaking space, which a
  // plain blank would not match.
  expect(avisos).toEqual([expect.stringContaining('menor que o preço mínimo do produto: <b>R$\u00a095,00</b>')]);
  p.touchPromocao('cmv', promocoesDaLinha(p.negociacao()!)[0]);
  await p.touchSalvarItemPedidoTemp();
  // The single saved line has the promotion's price, far below the minimum of 95, so the first
  // attempt stored nothing.
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 11.11 }]);
});
