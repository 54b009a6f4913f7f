/*
 * Runs the negotiation window against a test database, from the first entry to the stored line. A
 * test opens an order with one product, inserts the rows that matter to it, and only then opens
 * the window, which reads them. From there it uses the handlers that the template calls, and
 * checks either the negotiated item or the tables. Unless a test says otherwise, price table 10
 * asks 100 less 10 %, table 11 asks 80 without discount, and 50 units are in stock.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { abrePedidoComProduto, DIPIRONA, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { espera } from '../../../../testes/espera';
import { ItemPedidoBonificacaoTempRepository } from '../../repositories/item-pedido-bonificacao-temp.repository';
import { LinhasDoDestino } from '../../repositories/linhas-do-destino';
import { ItemTrocaPedidoTempRepository } from '../../repositories/item-troca-pedido-temp.repository';
import { PedidoSuperOfertaTempRepository } from '../../repositories/pedido-super-oferta-temp.repository';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { TabelaPrecoRepository } from '../../repositories/tabela-preco.repository';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { promocoesDaLinha } from '../../precos/passos-da-negociacao';
import { verbaParaOItem } from '../../regras/verba';

// Walks through one item, each entry building on the one before it, so the steps cannot be
// reordered. Quantity, price and the two discounts are views of the same agreement: whichever is
// typed, the others follow.
it('keeps quantity, price, discounts and budget together, whatever is typed', async () => {
  const { janela } = await abrePedidoComProduto({ estoque: 4 });
  await insere('TABELA_PRECO_VERBA', { id: 1, tabelaPrecoId: 10, verbaId: 1 });
  const p = await janela();
  const item = () => p.negociacao()?.item;
  expect(item()).toMatchObject({ quantidadeInserida: null, descontoInserido: 10, precoVenda: 90 });
  p.touchDigitar('quantidadeInserida', 10);
  expect(item()).toMatchObject({ totalMaisSt: 900, verbaInserida: 0, comissaoItem: 27 });
  p.touchDigitar('descontoInserido', 5);
  expect(item()).toMatchObject({ precoVenda: 95, totalMaisSt: 950, verbaInserida: 20, cmvItem: 60 });
  p.touchDigitar('precoVenda', 85);
  // 85 is 15 % below 100. The table allows 10, so the remaining 5 come from the budget, which pays
  // 5 for each of 10 units.
  expect(item()).toMatchObject({ descontoInserido: 10, descontoVerbaInserido: 5, verbaInserida: -50 });
  // A tap into a field that types nothing changes nothing.
  p.touchDeixar('descontoInserido', false);
  expect(item()).toMatchObject({ descontoInserido: 10, descontoVerbaInserido: 5 });
  p.touchDigitar('descontoInserido', 5);
  // A discount within the maximum needs no budget, so the part that the lower price had taken from
  // it is cleared.
  expect(item()).toMatchObject({ descontoVerbaInserido: null, precoVenda: 95 });
  p.touchDigitar('precoVenda', 110);
  // A price above the base counts as no discount, not as a negative one.
  expect(item()).toMatchObject({ precoVenda: 110, descontoInserido: 0, totalMaisSt: 1100 });
});

// Each case changes one source of the price and names only the fields that it is about. All of
// them are reckoned for the 10 units typed below.
it.each<{ caso: string; situacao: Situacao; linhas: () => Promise<void>; item: object; linha?: object }>([
  {
    caso: 'ST by reimbursement',
    situacao: { preco: { precoProduto: 50, percentualDesconto: 0 } },
    // The ST of 6 comes on top of the price of 50, so 10 units cost 560. The same 6 appear as the
    // amount to be reimbursed.
    linhas: () => insere('CLIENTE_VENDA_RESSARCIMENTO', { id: 1, clienteId: 5, empresaId: 1 }),
    item: { stUnitario: 6, precoUnitarioMaisSt: 56, totalMaisSt: 560, valorProdutoRessarcimento: 6 },
  },
  {
    caso: 'a display discount before the maximum',
    situacao: { flags: { usaVBDisplay: true } },
    // The display discount of 4 stands in place of the 10 that the table would give, although it
    // is the smaller one.
    linhas: () =>
      insere('PRODUTO_VERBA_DISPLAY', { id: 1, empresaId: 1, produtoId: 1, tabelaPrecoId: 10, desconto_display: 4 }),
    item: { precoVenda: 96, descontoInserido: 4 },
  },
  {
    caso: 'a display discount above the maximum, in an account without a budget',
    situacao: { emTipoIntegracao: 'NEXILO', flags: { usaVBDisplay: true } },
    // The display discount lifts the maximum from 10 to 15. Without that, 85 would lie beyond the
    // limit.
    linhas: () =>
      insere('PRODUTO_VERBA_DISPLAY', { id: 1, empresaId: 1, produtoId: 1, tabelaPrecoId: 10, desconto_display: 15 }),
    item: { precoVenda: 85, descontoMaximo: 15, recusa: undefined },
  },
  {
    caso: 'a commission under the ceiling of the seller',
    situacao: { preco: { comissao: 8 } },
    // 8 % of 900 would be 72; the expected 45 are 5 %.
    linhas: async () => undefined,
    item: { comissaoItem: 45 },
  },
  {
    caso: 'the payment term of the order',
    situacao: { pedido: { codigoPrazo: 28 } },
    // The term changes the base price to 90 first, and the 10 % of the table are taken from that:
    // 81. The card of the table has to show the same price.
    linhas: () => insere('prazo', { id: 1, codigoPrazo: 28, acrescimoPrazo: 10, tabelaPrecoId: 10, empresaId: 1 }),
    item: { precoBase: 90, precoVenda: 81 },
    linha: { precoLiquido: 81 },
  },
  {
    caso: 'discount bands by quantity',
    situacao: {
      flags: { usaFaixa: true },
      preco: { quantidade1: 1, percentualDesconto1: 10, quantidade2: 10, percentualDesconto2: 12 },
    },
    // 10 units just reach the second band, so its 12 % apply instead of 10.
    linhas: async () => undefined,
    item: { descontoMaximo: 12, precoVenda: 88 },
  },
  {
    caso: 'a fixed price by quantity',
    situacao: { preco: { quantidade1: 10, precoFixo1: 70 } },
    // A fixed price leaves no room for a discount: the maximum falls to 0 together with the
    // discount itself.
    linhas: async () => undefined,
    item: { precoVenda: 70, descontoInserido: 0, descontoMaximo: 0 },
  },
])('counts $caso', async ({ situacao, linhas, item, linha = {} }) => {
  const { janela } = await abrePedidoComProduto(situacao);
  // The rows must be there before the window opens, because it reads them on opening.
  await linhas();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 10);
  expect(p.negociacao()).toMatchObject({ item, linha });
});

// One promotion with two steps, followed down from 20 units to 4 and then dropped. Its price and
// its discount are separate: the price holds for any quantity here, the discount depends on the
// step.
it('takes price and steps of a promotion, and the table again without it', async () => {
  const { janela } = await abrePedidoComProduto();
  const promocao = { empresaId: 1, descricao: 'LEVE MAIS', tipoPromocao: 'A', cmvMinimo: 70 };
  // The same id exists in two companies, so a promotion is identified by id and company together.
  await insere('promocao', { id: 501, ...promocao, empresaId: 2 }, { id: 501, ...promocao });
  await insere('cliente_promocao', { id: 1, clienteId: 5, promocaoId: 501 });
  const passo = { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 96, comissao: 2 };
  await insere(
    'promocao_produto',
    // Another company runs the same promotion with other prices.
    { ...passo, id: 9, empresaId: 2, percentualDesconto: 11, quantidadeCombo: 1, precoProduto: 50 },
    { id: 1, percentualDesconto: 12, quantidadeCombo: 5, ...passo },
    { id: 2, percentualDesconto: 15, quantidadeCombo: 20, ...passo },
  );
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 20);
  const cmv = promocoesDaLinha(p.negociacao()!).find(({ tipo }) => tipo === 'cmv');
  p.touchPromocao('cmv', cmv);
  // 20 units reach the second step: 96 less 15 % is 81.60.
  expect(p.negociacao()?.item).toMatchObject({ precoBase: 96, descontoInserido: 15, precoVenda: 81.6 });
  p.touchDigitar('quantidadeInserida', 6);
  // 6 units are back in the first step: 96 less 12 % is 84.48. The commission is 2 % of 506.88,
  // rounded to 10.14.
  expect(p.negociacao()?.item).toMatchObject({ descontoInserido: 12, precoVenda: 84.48, comissaoItem: 10.14 });
  // Below the first step only the discount of the table.
  p.touchDigitar('quantidadeInserida', 4);
  // The promotion has no minimum quantity, so its price of 96 stays, and the 10 % of the table
  // lead to 86.40.
  expect(p.negociacao()?.item).toMatchObject({ descontoMaximo: 10, descontoInserido: 10, precoVenda: 86.4 });
  p.touchPromocao('cmv', undefined);
  // Without the promotion the base is 100 again, not 96.
  expect(p.negociacao()?.item).toMatchObject({ precoBase: 100, descontoInserido: 10, precoVenda: 90 });
});

// Two promotions of different kinds can be chosen side by side. What counts for the discount is
// the order of the taps, not which of them gives more.
it('gives the discount of the promotion chosen last, whatever steps the other one has', async () => {
  const { janela } = await abrePedidoComProduto();
  await insere(
    'promocao',
    { id: 501, empresaId: 1, descricao: 'LEVE MAIS', tipoPromocao: 'A', cmvMinimo: 70 },
    { id: 502, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' },
  );
  // Throughout these tests a promotion with a row here is found under 'cmv', and one without it
  // under 'padrao'.
  await insere('cliente_promocao', { id: 1, clienteId: 5, promocaoId: 501 });
  const doProduto = { produtoId: 1, empresaId: 1 };
  await insere(
    'promocao_produto',
    { id: 1, promocaoId: 501, ...doProduto, quantidadeCombo: 5, percentualDesconto: 12 },
    { id: 2, promocaoId: 502, ...doProduto, precoProduto: 98, percentualDesconto: 20 },
  );
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 10);
  const escolhe = (tipo: 'cmv' | 'padrao', id?: number) => {
    // Called without an id, this finds nothing, and `touchPromocao` with undefined drops the
    // promotion of that kind.
    const promocao = promocoesDaLinha(p.negociacao()!).find((pr) => pr.tipo === tipo && pr.promocaoId === id);
    p.touchPromocao(tipo, promocao);
    return p.negociacao()?.item.precoVenda;
  };
  // 100 less 12 % is 88, and 98 less 20 % is 78.40. Dropping the first promotion leaves the second
  // in force, and choosing the first again makes it the last one, with 88.
  const precos = [escolhe('cmv', 501), escolhe('padrao', 502), escolhe('cmv'), escolhe('cmv', 501)];
  expect(precos).toEqual([88, 78.4, 78.4, 88]);
});

// A product can be sold in its window or together with others from a list. Both ways must come to
// the same price, so the test sends the same listed product through each.
it('sells a product listed under a promotion in it, in the window and with others, as far as the quantity allows', async () => {
  const { janela, itens } = await abrePedidoComProduto();
  await insere('promocao', { id: 501, empresaId: 1, descricao: 'LEVE MAIS', tipoPromocao: 'A' });
  await insere('cliente_promocao', { clienteId: 5, promocaoId: 501 });
  const doProduto = { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 96 };
  await insere(
    'promocao_produto',
    { ...doProduto, percentualDesconto: 12, quantidadeCombo: 5, quantidadeMinima: 5 },
    { ...doProduto, percentualDesconto: 15, quantidadeCombo: 20, quantidadeMinima: 20 },
  );
  // These two fields carry the offer that the list has shown. With them the window starts in the
  // promotion, without a tap on it.
  const listado = { ...DIPIRONA, promocaoOfertadaId: 501, empresaOfertadaId: 1 };
  const p = await janela({ produtoListagem: listado });
  p.touchDigitar('quantidadeInserida', 20);
  expect(p.negociacao()?.item.precoVenda).toBe(81.6);

  // Stores one line by the way of the list and reads back price, promotion and message. The line
  // is deleted afterwards, since the next call would otherwise change it instead of adding one.
  const linha = async (quantidade: number, produto: object = {}) => {
    const insercao = await TestBed.inject(InsercaoDaConta).insercao();
    const [{ motivoErro }] = await insercao.inserirItens([{ produto: { ...listado, ...produto }, quantidade }]);
    const [{ valorLiquidoItem, promocaoCmvId }] = await itens.findAll();
    await itens.deleteWithWhere('id > 0');
    return [valorLiquidoItem, promocaoCmvId, motivoErro];
  };
  expect(await linha(20)).toEqual([81.6, 501, 'Aprovado!']);
  // A product listed without an offer is sold at the price of the table, even though the promotion
  // exists and would be cheaper.
  expect(await linha(20, { promocaoOfertadaId: null })).toEqual([90, 0, 'Aprovado!']);
  // Another promotion, or one of another company.
  expect(await linha(20, { empresaOfertadaId: 2 })).toEqual([90, 0, 'Aprovado sem a promoção!']);
});

/** From 5 units on at 84,48, which the list shows, instead of 90. */
async function abreComOferta(situacao?: Situacao) {
  // The situation is passed on, so a test can add its own bands to the table. The rows are
  // inserted before any window opens, and the returned product carries the offer.
  const aberto = await abrePedidoComProduto(situacao);
  await insere('promocao', { id: 501, empresaId: 1, descricao: 'LEVE MAIS', tipoPromocao: 'A' });
  await insere('cliente_promocao', { clienteId: 5, promocaoId: 501 });
  const doPasso = { precoProduto: 96, percentualDesconto: 12, quantidadeCombo: 5, quantidadeMinima: 5 };
  await insere('promocao_produto', { promocaoId: 501, produtoId: 1, empresaId: 1, ...doPasso });
  const daLista = { promocaoOfertadaId: 501, empresaOfertadaId: 1, quantidadeOfertada: 5 };
  return { ...aberto, produtoListagem: { ...DIPIRONA, ...daLista } };
}

// A promotion that came from the list yields to the quantity by itself, and one that the seller
// has tapped does not. The test covers the first kind, then a typed price, then a promotion
// dropped and chosen by hand.
it('leaves the listed promotion below its quantity and comes back to it, unless the seller has chosen', async () => {
  const { janela, avisos, produtoListagem } = await abreComOferta();
  const p = await janela({ produtoListagem });
  const com = (quantidade: number) => {
    p.touchDigitar('quantidadeInserida', quantidade);
    const { item, promocoes } = p.negociacao()!;
    return [item.precoVenda, promocoes.length, item.recusa];
  };
  // 5 units are the minimum. With 4 the promotion is gone without a refusal, and with 5 it is
  // back.
  expect([com(6), com(4), com(5)]).toEqual([
    [84.48, 1, undefined],
    [90, 0, undefined],
    [84.48, 1, undefined],
  ]);
  p.touchDigitar('precoVenda', 87);
  // A typed price outlives both changes; only the promotion beside it goes and comes back.
  expect([com(4), com(5)]).toEqual([
    [87, 0, undefined],
    [87, 1, undefined],
  ]);
  const [cmv] = p.negociacao()!.promocoes;
  p.touchPromocao('cmv', undefined);
  // Dropped by hand, it stays away although 6 units would be enough for it.
  expect(com(6)).toEqual([90, 0, undefined]);
  p.touchPromocao('cmv', cmv);
  com(4);
  await p.touchSalvarItemPedidoTemp();
  // Now the seller has chosen it himself, so 4 units do not remove it silently. Saving stops with
  // a message that tells him what to do.
  expect(avisos).toEqual([expect.stringContaining('Para vender menos, tire a promoção.')]);
});

/** 20 units cost 80 without any promotion. */
const BARATO_DE_MUITOS: Situacao = {
  flags: { usaFaixa: true },
  preco: { quantidade1: 1, percentualDesconto1: 10, quantidade2: 20, percentualDesconto2: 20 },
};

// At 20 units the band of the table gives 80, less than the 84.48 of the promotion. An offer from
// the list must not make the item dearer, so the window leaves it there and takes it again at 19.
it('leaves the listed promotion where it makes the item dearer, unless the seller has chosen it', async () => {
  const { janela, itens, produtoListagem } = await abreComOferta(BARATO_DE_MUITOS);
  let p = await janela({ produtoListagem });
  const com = (quantidade: number) => {
    p.touchDigitar('quantidadeInserida', quantidade);
    const { item, promocoes } = p.negociacao()!;
    return [item.precoVenda, promocoes.length];
  };
  expect([com(19), com(20), com(19)]).toEqual([
    [84.48, 1],
    [80, 0],
    [84.48, 1],
  ]);
  const [cmv] = p.negociacao()!.promocoes;
  com(20);
  p.touchPromocao('cmv', cmv);
  // After a tap on the promotion it stays, although 21 units would cost 80 without it.
  expect(com(21)).toEqual([84.48, 1]);
  // A discount decides nothing, whenever he types it.
  for (const antes of [true, false]) {
    // A new window in each round, so that nothing typed or chosen before has an effect.
    p = await janela({ produtoListagem });
    if (!antes) com(20);
    p.touchDigitar('descontoInserido', 5);
    // With 5 % the promotion would cost 91.20, less than the 95 expected here. It is left all the
    // same, because 80 against 84.48 decides, the prices without the typed discount.
    expect(com(20)).toEqual([95, 0]);
  }
  const insercao = await TestBed.inject(InsercaoDaConta).insercao();
  const [{ motivoErro }] = await insercao.inserirItens([{ produto: produtoListagem, quantidade: 20 }]);
  // The way of the list comes to the same price and says why the promotion is missing.
  expect(motivoErro).toBe('Aprovado por menos que na promoção!');
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 80, promocaoCmvId: 0 }]);
});

// The item is stored in the promotion with 6 units and opened again without the list. The prices
// belong to 20, 4, 5 and 2 units in this order. A discount of 11 % on 96 gives 85.44; below the
// minimum the price is the 90 of the table, not one with the typed discount.
it.each([
  { caso: 'the promotion of its list where that makes it dearer', precos: [80, 90, 84.48, 90] },
  { caso: 'one that the seller has chosen below the minimum only', escolhe: true, precos: [84.48, 90, 84.48, 90] },
  { caso: 'one with a typed discount below the minimum only', desconto: 11, precos: [85.44, 90, 85.44, 90] },
])('a line of the order leaves $caso, and comes back to it', async ({ escolhe, desconto, precos }) => {
  const { janela, itens, produtoListagem } = await abreComOferta(BARATO_DE_MUITOS);
  let p = await janela({ produtoListagem });
  const com = (quantidade: number) => {
    p.touchDigitar('quantidadeInserida', quantidade);
    return [p.negociacao()?.item.precoVenda, p.negociacao()?.item.recusa];
  };
  com(6);
  const [cmv] = p.negociacao()!.promocoes;
  if (escolhe) {
    // Dropping and taking it again turns the offer of the list into a choice of the seller,
    // without any change to the price.
    p.touchPromocao('cmv', undefined);
    p.touchPromocao('cmv', cmv);
  }
  if (desconto) p.touchDigitar('descontoInserido', desconto);
  await p.touchSalvarItemPedidoTemp();
  p = await janela();
  expect([20, 4, 5, 2].map(com)).toEqual(precos.map((preco) => [preco, undefined]));
  await p.touchSalvarItemPedidoTemp();
  // The last quantity was 2, so the line is stored outside the promotion.
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: precos.at(-1), promocaoCmvId: 0 }]);
  // Nobody remembers a choice that has ended.
  p = await janela();
  // Opened once more with 6 units, a line that only followed the list finds its promotion again.
  // After a choice or a typed discount it stays at 90.
  expect(com(6)).toEqual([escolhe || desconto ? precos.at(-1) : 84.48, undefined]);
});

// A line is in the order already when the same product is tapped in a list that offers it at
// 84.48. The offer replaces a higher price, typed or not, but neither a lower one nor another
// promotion, even at 85. In `fica` stand the price and the promotion stored as `promocaoCmvId`.
it.each<{ caso: string; preco?: number; promocao?: true; empresaId?: number; fica: [number, number] }>([
  { caso: 'takes the offer', fica: [84.48, 501] },
  { caso: 'takes it instead of a typed price', preco: 88, fica: [84.48, 501] },
  { caso: 'keeps a lower price', preco: 80, fica: [80, 0] },
  { caso: 'keeps another promotion', promocao: true, fica: [85, 0] },
  { caso: 'stays out of that of another company', empresaId: 2, fica: [90, 0] },
])('a line of the order $caso, in the window and with others', async ({ preco, promocao, empresaId = 1, fica }) => {
  const { janela, itens, produtoListagem } = await abreComOferta();
  await insere('promocao', { id: 502, empresaId: 1, descricao: 'OUTRA', tipoPromocao: 'F' });
  // Found under 'padrao', this one does not go into `promocaoCmvId`, which is why its case expects
  // 0 there.
  await insere('promocao_produto', { promocaoId: 502, produtoId: 1, empresaId: 1, precoProduto: 85 });
  const salva = async () => {
    const [{ valorLiquidoItem, promocaoCmvId }] = await itens.findAll();
    return [valorLiquidoItem, promocaoCmvId];
  };
  // Puts the first line into the order without the offer: 6 units, at a typed price or in the
  // other promotion if the case asks for it.
  const poe = async () => {
    const p = await janela();
    p.touchDigitar('quantidadeInserida', 6);
    if (preco) p.touchDigitar('precoVenda', preco);
    const outra = p.dados()!.promocoes.find(({ promocaoId }) => promocaoId === 502);
    if (promocao) p.touchPromocao('padrao', outra);
    await p.touchSalvarItemPedidoTemp();
  };
  const listado = { ...produtoListagem, empresaOfertadaId: empresaId };
  await poe();
  // Saved without typing anything, so any change of the line comes from the offer alone.
  await (await janela({ produtoListagem: listado })).touchSalvarItemPedidoTemp();
  expect(await salva()).toEqual(fica);
  // The second half starts from the same line again and takes the way of the list instead of the
  // window.
  await itens.deleteWithWhere('id > 0');
  await poe();
  await (await TestBed.inject(InsercaoDaConta).insercao()).inserirItens([{ produto: listado, quantidade: 6 }]);
  expect(await salva()).toEqual(fica);
});

// The list offers the promotion of company 2, while the first company of the order sells the
// product too. The quantity decides which of them gets the line.
it('sells through the first company of the order what is too little for the listed promotion, or cheaper there', async () => {
  const { janela, itens, pedidoUtil } = await abrePedidoComProduto(BARATO_DE_MUITOS);
  const filial = { empresaId: 2, tabelaPrecoId: 20 };
  await insere('empresa', { id: 2, fantasia: 'Solvéria Sul' });
  await insere('TABELA_PRECO', { id: 20, empresaId: 2, descricao: 'FILIAL', dataHoraFim: '2999-12-31 23:59:59' });
  await insere('TABELA_PRECO_PRODUTO', { id: 4, produtoId: 1, ...filial, precoProduto: 99 });
  await insere('estoque_lote', { id: 2, produtoId: 1, empresaId: 2, quantidade: 50 });
  await insere('promocao', { id: 501, empresaId: 2, descricao: 'OFERTA', tipoPromocao: 'A' });
  await insere('promocao_produto', { promocaoId: 501, produtoId: 1, empresaId: 2, precoProduto: 85 });
  // The order now has a part for each company, which makes the tables of both available.
  await pedidoUtil.salvarPedidoTemp({}, [{}, filial]);
  // The minimum of 5 comes from the list here; the promotion itself has none in its row.
  const daLista = { promocaoOfertadaId: 501, empresaOfertadaId: 2, quantidadeOfertada: 5 };
  const produtoListagem = { ...DIPIRONA, ...daLista };
  const insercao = await TestBed.inject(InsercaoDaConta).insercao();
  // 4 units are too few for the offer and cost 90 at company 1. 5 units cost 85 in the promotion
  // of company 2. From 20 units on, the band of company 1 gives 80, which is less.
  for (const [quantidade, valorLiquidoItem, empresaId] of [
    [4, 90, 1],
    [5, 85, 2],
    [20, 80, 1],
  ]) {
    const p = await janela({ produtoListagem });
    p.touchDigitar('quantidadeInserida', quantidade);
    await p.touchSalvarItemPedidoTemp();
    expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem, empresaId }]);
    await itens.deleteWithWhere('id > 0');
    // The same product and quantity by the other way, after the line of the window is deleted, so
    // that neither result depends on the other.
    await insercao.inserirItens([{ produto: produtoListagem, quantidade }]);
    expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem, empresaId }]);
    await itens.deleteWithWhere('id > 0');
  }
});

// A promotion brings its own maximum and its own lock. Both have to go with it, or the seller
// could negotiate a table that does not allow it.
it('begins anew when the promotion is dropped, with the limits and locks of the table', async () => {
  const { janela } = await abrePedidoComProduto({ preco: { percentualDesconto: 0, percentualDesconto1: 5 } });
  await insere('promocao', { id: 501, empresaId: 1, descricao: 'LEVE MAIS', tipoPromocao: 'A' });
  await insere('promocao_produto', { id: 1, promocaoId: 501, produtoId: 1, empresaId: 1, percentualDesconto: 20 });
  await TestBed.inject(TabelaPrecoRepository).deleteBy({ id: 11 });
  // This locks the discount of table 10, the one that is left.
  await TestBed.inject(TabelaPrecoRepository).update({ id: 10, negociaDesconto: 0 });
  const p = await janela();
  const estado = () => [p.negociacao()?.item.precoVenda, p.negociacao()?.item.descontoMaximo, p.podeNegociar()];
  expect(estado()).toEqual([95, 5, false]);
  const promocao = p.dados()!.promocoes[0];
  // It has no price of its own.
  expect(p.passos().precoNaPromocao(p.negociacao()!, promocao)).toBe(80);
  p.touchPromocao('padrao', promocao);
  // Under the promotion the maximum rises from 5 to 20, and the item can be negotiated.
  expect(estado()).toEqual([80, 20, true]);
  p.touchPromocao('padrao', undefined);
  expect(estado()).toEqual([95, 5, false]);
});

const EM_FAIXAS: Situacao = {
  flags: { usaFaixa: true },
  preco: { quantidade1: 1, percentualDesconto1: 10, quantidade2: 24, percentualDesconto2: 12 },
};

// The price must not depend on the order of the entries. The test types the quantity first, then
// last, then again on a stored line, and expects the same item. Crossing from 20 to 30 units
// matters, since the better band begins at 24.
it.each<{ caso: string; situacao: Situacao; digita?: ['precoVenda' | 'descontoInserido', number]; item: object }>([
  { caso: 'that of the band', situacao: EM_FAIXAS, item: { precoVenda: 88, descontoInserido: 12 } },
  {
    caso: 'the typed one',
    situacao: EM_FAIXAS,
    digita: ['precoVenda', 97],
    item: { precoVenda: 97, descontoInserido: 3 },
  },
  {
    caso: 'that of the typed discount',
    situacao: EM_FAIXAS,
    digita: ['descontoInserido', 15],
    item: { precoVenda: 85, descontoMaximo: 12 },
  },
  {
    caso: 'the full one, where the seller gives every discount himself',
    situacao: { ...EM_FAIXAS, flags: { usaFaixa: true, usaRegraEspecificaDentroDaPcSistemas: true } },
    item: { precoVenda: 100, descontoMaximo: 12 },
  },
])('has one price for the same entries: $caso', async ({ situacao, digita, item }) => {
  const { janela, itens } = await abrePedidoComProduto(situacao);
  const quantidadeAntes = await janela();
  quantidadeAntes.touchDigitar('quantidadeInserida', 30);
  // The same table again: the quantity stays.
  quantidadeAntes.touchMundandoTabelaPreco();
  // Choosing the table that the item already has must not reset what was typed.
  quantidadeAntes.touchSelecionadaTabelaPreco(quantidadeAntes.dados()!.tabelasPreco[0]);
  if (digita) quantidadeAntes.touchDigitar(...digita);
  expect(quantidadeAntes.negociacao()?.item).toMatchObject(item);

  const quantidadeDepois = await janela();
  if (digita) quantidadeDepois.touchDigitar(...digita);
  // The quantity passes through 3 and 2 before it reaches 20, as it does while someone types. None
  // of these steps may leave a trace in the price.
  for (const tecla of [3, 2, 20]) quantidadeDepois.touchDigitar('quantidadeInserida', tecla);
  await quantidadeDepois.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ quantidadeComprada: 20 }]);
  const salva = await janela();
  salva.touchDigitar('quantidadeInserida', 30);
  // Stored with 20 units and raised to 30, the line still knows whether its price was typed: 97
  // stays, and an untyped price moves on to 88.
  expect(salva.negociacao()?.item).toMatchObject(item);
});

// The line is stored with 30 units, then put into a promotion and after that under table 11. The
// promotion gives 95 less 20 %, which is 76, or 95 less the typed 5 %, which is 90.25. Table 11
// allows no discount, so 80 is expected in both cases.
it.each([
  { caso: 'that of the new choice, where nothing was typed', digita: undefined, tabela: 80, promocao: 76 },
  { caso: 'the discount that the seller gave it', digita: 5, tabela: 80, promocao: 90.25 },
])('a saved line under another table or promotion has $caso', async ({ digita, tabela, promocao }) => {
  const { janela } = await abrePedidoComProduto(EM_FAIXAS);
  await insere('promocao', { id: 501, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' });
  const daPromocao = { promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 95, percentualDesconto: 20 };
  await insere('promocao_produto', { id: 1, ...daPromocao });
  const nova = await janela();
  nova.touchDigitar('quantidadeInserida', 30);
  if (digita) nova.touchDigitar('descontoInserido', digita);
  await nova.touchSalvarItemPedidoTemp();
  const p = await janela();
  const preco = () => p.negociacao()?.item.precoVenda;
  p.touchPromocao('padrao', p.dados()!.promocoes[0]);
  const emPromocao = preco();
  p.touchMundandoTabelaPreco();
  p.touchSelecionadaTabelaPreco(p.dados()!.tabelasPreco[1]);
  expect([emPromocao, preco()]).toEqual([promocao, tabela]);
});

// Each table and each promotion remembers what the seller has agreed under it. Only the quantity
// is common to them and moves along.
it('back at a price or a promotion the item is as the seller left it, in the quantity of now', async () => {
  const { janela } = await abrePedidoComProduto(EM_FAIXAS);
  await insere('promocao', { id: 501, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' });
  await insere('promocao_produto', { id: 1, promocaoId: 501, produtoId: 1, empresaId: 1, precoProduto: 95 });
  const p = await janela();
  const [oferta] = p.dados()!.promocoes;
  const mudaTabela = (i: number) => {
    p.touchMundandoTabelaPreco();
    p.touchSelecionadaTabelaPreco(p.dados()!.tabelasPreco[i]);
  };
  const passos = [
    () => p.touchDigitar('precoVenda', 88.5),
    () => p.touchPromocao('padrao', oferta),
    () => p.touchDigitar('precoVenda', 91),
    () => p.touchPromocao('padrao', undefined),
    () => p.touchDigitar('quantidadeInserida', 30),
    () => p.touchPromocao('padrao', oferta),
    () => mudaTabela(1),
    () => mudaTabela(0),
  ];
  const precos = passos.map((passo) => {
    passo();
    const { precoVenda, quantidadeInserida } = p.negociacao()!.item;
    return [precoVenda, quantidadeInserida];
  });
  // Without a quantity: 88.5 typed, 95 from the offer, 91 typed there, and 88.5 again after
  // leaving it. With 30 units: 88.5 stays, the offer is back at 91, table 11 says 80, and table 10
  // returns with offer and price.
  expect(precos).toEqual([
    ...[88.5, 95, 91, 88.5].map((preco) => [preco, null]),
    ...[88.5, 91, 80, 91].map((preco) => [preco, 30]),
  ]);
});

// The first row belongs to another seller and counts units. If it were taken, the text would name
// the wrong goal.
it("names the seller's own goal for the product, in money or in units", async () => {
  const { janela, pedidoUtil } = await abrePedidoComProduto();
  const { vendedorId } = pedidoUtil.pedidoTemp()!;
  const meta = { produto: DIPIRONA.nome, emQuantidade: 0, venda: 120.5 };
  await insere(
    'META_PRODUTO',
    { ...meta, vendedorId: vendedorId + 1, objetivo: 10, emQuantidade: 1 },
    { ...meta, vendedorId, objetivo: 3400 },
  );
  // The no-break spaces are those of the currency format; a plain space would not match.
  const texto = 'Meta do produto: R$\u00a03.400,00 · vendido: R$\u00a0120,50';
  expect((await janela()).dados()?.descricaoMetaProduto).toBe(texto);
});

// A card is a promise: its price must be the one that the item gets after the tap. It therefore
// follows the quantity, and also what was typed under that table before.
it('each price table shows what a tap on it brings for the quantity typed', async () => {
  const { janela } = await abrePedidoComProduto(EM_FAIXAS);
  const p = await janela();
  const cartoes = () =>
    p.tabelasPreco().map(({ precoLiquido, percentualDesconto }) => [precoLiquido, percentualDesconto]);
  expect(cartoes()).toEqual([
    [90, 10],
    [80, 0],
  ]);
  p.touchDigitar('quantidadeInserida', 30);
  expect(p.tabelaEscolhida()).toMatchObject({ precoLiquido: 88, percentualDesconto: 12 });
  p.touchMundandoTabelaPreco();
  // The list is opened after the quantity was typed, so its first card shows the band of 12 % too.
  expect(cartoes()[0]).toEqual([88, 12]);
  p.touchSelecionadaTabelaPreco(p.tabelasPreco()[0]);
  p.touchDigitar('precoVenda', 85);
  p.touchMundandoTabelaPreco();
  // Back at this table the item would cost the typed 85, so the card shows that and not 88.
  expect(cartoes()[0]).toEqual([85, 15]);
});

// The typed 5 % are remembered, while the limit of table 11 depends on the quantity: 3 % from 1
// unit, 8 % from 24.
it('the discount of a saved line goes as far as another table allows for the quantity, whenever that is typed', async () => {
  const { janela } = await abrePedidoComProduto(EM_FAIXAS);
  const faixas = 'quantidade1 = 1, percentualDesconto1 = 3, quantidade2 = 24, percentualDesconto2 = 8';
  await TestBed.inject(SQLiteBrivaloProvider).executeSql(
    `UPDATE TABELA_PRECO_PRODUTO SET ${faixas} WHERE tabelaPrecoId = 11`,
  );
  const nova = await janela();
  nova.touchDigitar('quantidadeInserida', 30);
  nova.touchDigitar('descontoInserido', 5);
  await nova.touchSalvarItemPedidoTemp();
  const p = await janela();
  p.touchMundandoTabelaPreco();
  p.touchSelecionadaTabelaPreco(p.dados()!.tabelasPreco[1]);
  const precos = [30, 2, 30].map((quantidade) => {
    p.touchDigitar('quantidadeInserida', quantidade);
    return p.negociacao()?.item.precoVenda;
  });
  // 30 units allow the whole 5 %: 76. 2 units allow 3 %: 77.60. At 30 the full discount is back,
  // so the limit has not overwritten it.
  expect(precos).toEqual([76, 77.6, 76]);
});

// While the tables are open there is no item, and going back means returning to it. Only a second
// step back closes the window.
it('comes back from the other price tables to the item as it was, and closes only then', async () => {
  const { janela, fechou } = await abrePedidoComProduto();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 30);
  p.touchDigitar('precoVenda', 93);
  const digitado = p.negociacao();
  p.touchMundandoTabelaPreco();
  await p.touchVoltarModal();
  expect([p.negociacao(), fechou]).toEqual([digitado, []]);
  p.touchMundandoTabelaPreco();
  p.touchSelecionadaTabelaPreco(p.dados()!.tabelasPreco[0]);
  // Choosing the same table has to give the same result as going back, with quantity and typed
  // price.
  expect(p.negociacao()).toEqual(digitado);
  await p.touchVoltarModal();
  expect(fechou).toHaveLength(1);
});

// Table 11 has no part in the offer and costs 80. Back at table 10 the promotion applies again
// with 84.48, instead of the plain 90.
it('comes back from another price table to the promotion that the item was listed with', async () => {
  const { janela, produtoListagem } = await abreComOferta();
  const p = await janela({ produtoListagem });
  p.touchDigitar('quantidadeInserida', 6);
  const precos = [11, 10].map((tabela) => {
    p.touchMundandoTabelaPreco();
    p.touchSelecionadaTabelaPreco(p.dados()!.tabelasPreco.find(({ tabelaPrecoId }) => tabelaPrecoId === tabela)!);
    return p.negociacao()?.item.precoVenda;
  });
  expect(precos).toEqual([80, 84.48]);
});

// The client belongs to group 12, which the parameter names, and this locks the window.
it('gives a seller who may not negotiate no discount for a larger quantity', async () => {
  const { janela } = await abrePedidoComProduto(EM_FAIXAS);
  await insere('parametros', { id: 1, chave: 'GRUPOS_SEM_RENTABI', valor: '12' });
  await insere('CLIENTE_GRUPO_CLIENTE', { id: 1, clienteId: 5, grupoClienteId: 12 });
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 30);
  // 30 units would reach the band of 12 %. Under the lock the price stays at 90.
  expect([p.travado(), p.negociacao()?.item.precoVenda]).toEqual([true, 90]);
});

// Typing a price fixes it against later quantities. Leaving the field without an entry has to undo
// that.
it('goes back to the price of the band when the seller leaves a field empty after all', async () => {
  const { janela } = await abrePedidoComProduto(EM_FAIXAS);
  const p = await janela();
  p.touchDigitar('precoVenda', 6);
  // Of an emptied field the former value counts.
  p.touchDigitar('precoVenda', 90);
  // Here false says that nothing was typed in the end. Without this call the 90 would count as
  // typed and stay at 30 units.
  p.touchDeixar('precoVenda', false);
  p.touchDigitar('quantidadeInserida', 30);
  expect(p.negociacao()?.item.precoVenda).toBe(88);
});

// The order of the discounts matters: 25 lies above the highest band, 20, and is tried after 8, so
// the margin of 8 has to remain. 3 then shows that the margin still moves.
it('leaves the margin of version 7 as it was when a discount lies beyond its bands', async () => {
  const flags = { usaRentabilidade: true, versaoCalculoRentabilidade: 7 };
  const { janela } = await abrePedidoComProduto({ flags });
  await insere('margem_faixas', { id: 1, produtoid: 1, f1: 20, f2: 12, f3: 6, f4: 2 });
  const p = await janela();
  const faixas = [8, 25, 3].map((desconto) => {
    p.touchDigitar('descontoInserido', desconto);
    return p.negociacao()?.item.valorFaixaRentabilidade;
  });
  expect(faixas).toEqual(['MÉDIA', 'MÉDIA', 'BOA']);
});

// No bands are inserted here. The stored line must not come back with a margin that the new one
// did not have.
it('shows no margin of a product without bands, neither new nor opened again', async () => {
  const { janela } = await abrePedidoComProduto({ flags: { usaRentabilidade: true, versaoCalculoRentabilidade: 7 } });
  const nova = await janela();
  nova.touchDigitar('quantidadeInserida', 10);
  await nova.touchSalvarItemPedidoTemp();
  const margens = [nova, await janela()].map((p) => p.negociacao()?.item.valorRentabilidade);
  expect(margens).toEqual([undefined, undefined]);
});

// Follows one line from the first entry through storing, opening again and moving to another
// table. It has to remain the same row throughout.
it('saves what is on the screen, and changes that line when the product is opened again', async () => {
  const { janela, itens, fechou, pedidoUtil } = await abrePedidoComProduto();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 10);
  p.touchDigitar('precoVenda', 92.5);
  await p.touchSalvarItemPedidoTemp();
  expect(fechou).toEqual(['pedido']);
  const [parte] = pedidoUtil.pedidosTempMultiempresa();
  // 92.50 is 7.5 % below 100. The table would have gone down to 90, so 10 units leave 2.50 each
  // for the budget, 25 in all.
  expect(await itens.findAll()).toMatchObject([
    {
      pedidoTempId: pedidoUtil.pedidoTemp()?.id,
      pedidoTempMultiempresaId: parte.id,
      quantidadeComprada: 10,
      valor: 100,
      valorLiquidoItem: 92.5,
      percDescontoAplicado: 7.5,
      valorVerbaGerado: 25,
      valorVerbaConsumido: 0,
      vlrCusto: 57,
      promocaoId: null,
    },
  ]);
  expect(pedidoUtil.pedidoTemp()?.valorTotal).toBe(925);

  // Written past the window, to show below that saving keeps a column which the window does not
  // set.
  await itens.update({ id: 1, codLocal: 'A7' });
  const outra = await janela();
  expect(outra.negociacao()?.item).toMatchObject({ quantidadeInserida: 10, precoVenda: 92.5, descontoInserido: 7.5 });
  outra.touchMundandoTabelaPreco();
  // From here until a table is chosen there is nothing to negotiate.
  expect(outra.negociacao()).toBeUndefined();
  outra.touchSelecionadaTabelaPreco(outra.dados()!.tabelasPreco[1]);
  // The quantity moves along to table 11. The typed 92.50 belongs to table 10 and does not.
  expect(outra.negociacao()?.item).toMatchObject({ quantidadeInserida: 10, precoBase: 80, precoVenda: 80 });
  // Of the 50 in stock the line itself takes none away.
  outra.touchDigitar('quantidadeInserida', 45);
  await outra.touchSalvarItemPedidoTemp();
  // The id is still 1, so the row was changed and not written anew.
  expect(await itens.findAll()).toMatchObject([{ id: 1, tabelaPrecoId: 11, quantidadeComprada: 45, codLocal: 'A7' }]);
});

// Both prices belong to table 10, so its id does not tell them apart when the line is opened
// again. Confusing them would bring back 100 instead of 120.
it('opens a line again at the price it was sold at, where the table has one for retail too', async () => {
  const { janela } = await abrePedidoComProduto();
  const varejo = { produtoId: 1, empresaId: 1, tabelaPrecoId: 10, precoProduto: 120, percentualDesconto: 0 };
  await insere('TABELA_PRECO_PRODUTO', { id: 4, atacadoVarejo: 2, ...varejo });
  const p = await janela();
  p.touchMundandoTabelaPreco();
  p.touchSelecionadaTabelaPreco(p.dados()!.tabelasPreco.find(({ precoBase }) => precoBase === 120)!);
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  expect((await janela()).negociacao()?.item).toMatchObject({ precoBase: 120, precoVenda: 120 });
});

// A line belongs to the part of the order whose company sells it. When another company's table is
// chosen, the line, the totals and the limits of budget and commission have to change with it.
it('moves a line to the part of the company that sells it, under the limits of that company', async () => {
  const { janela, itens, pedidoUtil } = await abrePedidoComProduto();
  const filial = { empresaId: 2, tabelaPrecoId: 20 };
  await insere('empresa', { id: 2, razaoSocial: 'Solvéria Sul', fantasia: 'Solvéria Sul' });
  await insere('TABELA_PRECO', { id: 20, empresaId: 2, descricao: 'FILIAL', dataHoraFim: '2999-12-31 23:59:59' });
  await insere('TABELA_PRECO_PRODUTO', { id: 4, produtoId: 1, ...filial, precoProduto: 70, comissao: 3 });
  await insere('estoque_lote', { id: 2, produtoId: 1, empresaId: 2, quantidade: 9, lote: 'B1' });
  // Company 2 has no budget left and a ceiling of 1 % for the commission.
  await insere('VERBA_VENDEDOR', { id: 2, vendedorId: 57, empresaId: 2, valorDisponivel: 0, limite_comissao: 1 });
  await pedidoUtil.salvarPedidoTemp({}, [{}, filial]);
  const naPrimeira = await janela();
  naPrimeira.touchDigitar('quantidadeInserida', 2);
  naPrimeira.touchDigitar('descontoInserido', 0);
  await naPrimeira.touchSalvarItemPedidoTemp();
  // Sold at 100 instead of 90, 2 units leave 20 for the budget.
  expect(await itens.findAll()).toMatchObject([{ empresaId: 1, valorVerbaGerado: 20 }]);

  const p = await janela();
  expect(verbaParaOItem(p.negociacao()!.contexto)).toBe(200);
  p.touchMundandoTabelaPreco();
  p.touchSelecionadaTabelaPreco(p.dados()!.tabelasPreco.find(({ empresaId }) => empresaId === 2)!);
  // The budget is that of the company chosen now, so the 200 of company 1 no longer count.
  expect(verbaParaOItem(p.negociacao()!.contexto)).toBe(0);
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  const [primeira, segunda] = pedidoUtil.pedidosTempMultiempresa();
  // The table pays 3 % commission, but the ceiling of 1 % holds: 1.40 of 140. The line is the same
  // one, now in the second part.
  expect(await itens.findAll()).toMatchObject([
    { ...filial, pedidoTempMultiempresaId: segunda.id, valorLiquidoItem: 70, valorComissao: 1.4 },
  ]);
  // The first part has to be reckoned again as well, or it would keep the value of a line that has
  // left it.
  expect([primeira.valorTotal, segunda.valorTotal]).toEqual([0, 140]);
});

// Both windows open before the product is in the order, so neither knows of a line. The second to
// save has to find the line of the first.
it('keeps one line for a product that two windows of the app have open, and loses none that one of them deletes', async () => {
  const { janela, itens } = await abrePedidoComProduto();
  const [uma, outra] = [await janela(), await janela()];
  for (const [janelaAberta, quantidade] of [[uma, 10] as const, [outra, 12] as const]) {
    janelaAberta.touchDigitar('quantidadeInserida', quantidade);
    await janelaAberta.touchSalvarItemPedidoTemp();
  }
  expect(await itens.findAll()).toMatchObject([{ quantidadeComprada: 12 }]);
  const terceira = await janela();
  // The line vanishes after the third window has read it. Saving must then add it again, as a
  // change of a missing row would write nothing.
  await itens.deleteBy({ produtoId: 1 });
  await terceira.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ quantidadeComprada: 12 }]);
});

// The product carries the id of the kit's line in both cases. `pedidoTempId` makes the difference:
// with it the line itself is opened, without it the product is sold on its own.
it('sells a listed product beside the kit that holds it, and changes a line of the kit from the order', async () => {
  const { janela, itens, pedidoUtil } = await abrePedidoComProduto();
  const pedidoTempId = pedidoUtil.pedidoTemp()!.id;
  await insere('promocao', { id: 503, empresaId: 1, descricao: 'KIT GRIPE', tipoPromocao: 'F' });
  const doKit = { produtoId: 1, empresaId: 1, tabelaPrecoId: 10, valor: 100, valorLiquidoItem: 84, promocaoId: 503 };
  const daLinha = { percDescontoAplicado: 16, kitId: 503, descontoPermitido: 16 };
  await insere('item_pedido_temp', { id: 1, pedidoTempId, quantidadeComprada: 6, ...doKit, ...daLinha });
  const listado = { ...DIPIRONA, itemPedidoTempId: 1 };
  const doPedido = await janela({ produtoListagem: { ...listado, pedidoTempId } });
  expect(doPedido.negociacao()?.item).toMatchObject({ quantidadeInserida: 6, precoVenda: 84 });
  await doPedido.touchSalvarItemPedidoTemp();
  const daBusca = await janela({ produtoListagem: listado });
  daBusca.touchDigitar('quantidadeInserida', 45);
  // The kit holds 6 of the 50 units, so 44 are left and 45 are refused.
  expect(daBusca.negociacao()?.item.recusa?.checagem).toBe('estoque');
  daBusca.touchDigitar('quantidadeInserida', 2);
  await daBusca.touchSalvarItemPedidoTemp();
  // The line of the kit has kept price and promotion, and the 2 units stand beside it at the price
  // of the table.
  expect(await itens.findAllOrderingBy(['id'])).toMatchObject([
    { quantidadeComprada: 6, valorLiquidoItem: 84, promocaoId: 503 },
    { quantidadeComprada: 2, valorLiquidoItem: 90, promocaoId: null },
  ]);
});

// 18 units are one and a half boxes of 12, which reaches the 50 % from which a full box is
// suggested. The 24 units then fall into the band of 15 %, so the price differs from the one just
// seen.
it('stays open when a closed box changes the price, so that the seller sees what he stores', async () => {
  const { janela, itens, fechou, responde } = await abrePedidoComProduto({
    flags: { percentualSugestaoCaixaFechada: 50, usaFaixa: true },
    preco: { quantidade1: 1, percentualDesconto1: 10, quantidade2: 20, percentualDesconto2: 15 },
    produto: { quantidadeCaixa: 12 },
  });
  // The answer is set before saving, since the question appears while the item is being saved.
  responde('Sim');
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 18.9);
  // Fractions of a unit are cut off, not rounded up.
  expect(p.negociacao()?.item).toMatchObject({ quantidadeInserida: 18, precoVenda: 90 });
  await p.touchSalvarItemPedidoTemp();
  // The first save has accepted 24 units and shows 85, but nothing is stored and the window is
  // open.
  expect([await itens.findAll(), fechou, p.negociacao()?.item.precoVenda]).toEqual([[], [], 85]);
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ quantidadeComprada: 24, valorLiquidoItem: 85 }]);
});

// In boxes, 4 * 12 = 48 units fit into the stock and 60 do not. The quantity is stored as it was
// typed, in boxes.
it.each([
  { caso: 'units', cabem: 50 },
  { caso: 'boxes of twelve', cabem: 4, flags: { usaRegraVolumeSankhya: true } },
])('sells $caso as far as 50 units go, and writes nothing after a refusal', async ({ cabem, flags }) => {
  const { janela, itens, fechou, avisos } = await abrePedidoComProduto({ flags, produto: { fatorConversao: 12 } });
  const p = await janela();
  p.touchDigitar('quantidadeInserida', cabem + 1);
  await p.touchSalvarItemPedidoTemp();
  expect(avisos).toEqual([expect.stringContaining(`>${cabem} un/cx<`)]);
  // After the refusal the typed quantity is still there, so that the seller can correct it.
  expect([await itens.findAll(), fechou, p.negociacao()?.item.quantidadeInserida]).toEqual([[], [], cabem + 1]);
  p.touchDigitar('quantidadeInserida', cabem);
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ quantidadeComprada: cabem }]);
});

// The stock of the table is 57, but the promotion is for batch B2 alone, which has 7.
it('sells a batch in promotion only as far as that batch goes', async () => {
  const { janela, avisos } = await abrePedidoComProduto({ preco: { tipoPromocao: 'L' } });
  await insere('estoque_lote', { id: 2, produtoId: 1, empresaId: 1, quantidade: 7, lote: 'B2' });
  await insere('promocao', { id: 506, empresaId: 1, descricao: 'VENCE LOGO', tipoPromocao: 'L' });
  await insere('promocao_produto', { id: 1, promocaoId: 506, produtoId: 1, empresaId: 1, numeroLote: 'B2' });
  const p = await janela();
  // The two entries differ in stock only as far as this test looks; the first is the one that the
  // window starts with.
  expect(p.dados()?.tabelasPreco).toMatchObject([{ estoque: 7 }, { estoque: 57 }]);
  p.touchDigitar('quantidadeInserida', 8);
  await p.touchSalvarItemPedidoTemp();
  expect(avisos).toEqual([expect.stringContaining('>7 un/cx<')]);
});

// 32 units are two boxes and 8 more, enough for the offer to make it 36. Packages of 5 then lead
// to 35. The box is open again after that, and the offer must not come a second time.
it('offers to close an open box once, and sells groups of products in whole packages', async () => {
  const { janela, itens, avisos, responde } = await abrePedidoComProduto({
    flags: { percentualSugestaoCaixaFechada: 50, validaEmbalagemPorGrupoProduto: '3:7' },
    produto: { quantidadeCaixa: 12, embalagemCompra: 5, codigoGrupoProduto: '7' },
  });
  responde('Sim');
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 32);
  await p.touchSalvarItemPedidoTemp();
  expect(avisos).toEqual([
    expect.stringMatching(/completar <b>3 caixas fechadas<\/b>, com\s+<b>36 unidades/),
    expect.stringContaining('A quantidade foi ajustada para 35 unidades!'),
  ]);
  // The price is still 90, so this single save stores the line, unlike one that changes the price.
  expect(await itens.findAll()).toMatchObject([{ quantidadeComprada: 35, valorLiquidoItem: 90 }]);
});

// A bonus goes to a table of its own. Its whole price is charged to the budget, 2 * 90 = 180, with
// a minus sign.
it('gives a bonus item from the budget, beside the lines that are sold', async () => {
  const { janela, itens } = await abrePedidoComProduto();
  const p = await janela({ destino: 'bonificacao' });
  p.touchDigitar('quantidadeInserida', 2);
  await p.touchSalvarItemPedidoTemp();
  const bonus = await TestBed.inject(ItemPedidoBonificacaoTempRepository).findAll();
  expect(bonus).toMatchObject([{ quantidadeComprada: 2, valorVerbaConsumido: -180 }]);
  expect(await itens.findAll()).toEqual([]);
});

// Only the bonus in the account with a budget balance is locked; a sale can be negotiated in both
// accounts.
it('leaves price and discount of a bonus to the table where a budget pays for it', async () => {
  for (const emTipoIntegracao of ['DEMONSTRACAO', 'NEXILO']) {
    // Both accounts run in one test, and the services of the first would otherwise still be in use
    // for the second.
    TestBed.resetTestingModule();
    const { janela } = await abrePedidoComProduto({ emTipoIntegracao });
    const comSaldo = emTipoIntegracao === 'DEMONSTRACAO';
    expect([(await janela({ destino: 'bonificacao' })).travado(), (await janela()).travado()]).toEqual([
      comSaldo,
      false,
    ]);
  }
});

// Several tables draw on the same stock. Of 20 units the bonus takes 3, the combo 2 and
// `quantidadeBonificada` 1, which leaves 14. The 9 units of the line itself do not count, because
// it is being changed.
it('sells no more than the bonus items, combos and budgets of the order leave in stock', async () => {
  const { janela } = await abrePedidoComProduto({ estoque: 20 });
  const bonus = await janela({ destino: 'bonificacao' });
  bonus.touchDigitar('quantidadeInserida', 3);
  await bonus.touchSalvarItemPedidoTemp();
  await insere('ITENS_COMBO_PEDIDO_TEMP', { pedidoTempId: 1, codigoCombo: 'C1', produtoId: 1, quantidadeComprada: 2 });
  const doPedido = { pedidoTempId: 1, empresaId: 1, produtoId: 1, tabelaPrecoId: 10, valorLiquidoItem: 90 };
  await insere('item_pedido_temp', { ...doPedido, quantidadeComprada: 9, quantidadeBonificada: 1 });
  const p = await janela();
  const recusa = (quantidade: number) => {
    p.touchDigitar('quantidadeInserida', quantidade);
    return p.negociacao()?.item.recusa?.checagem;
  };
  expect([recusa(14), recusa(15)]).toEqual([undefined, 'estoque']);
});

// Both accounts get the same budget row for the table, so the kind of integration alone decides.
it.each([
  { emTipoIntegracao: 'SAP', oferece: true },
  { emTipoIntegracao: 'NEXILO', oferece: false },
])(
  'offers a discount from the budget only where the account keeps one: $emTipoIntegracao',
  async ({ emTipoIntegracao, oferece }) => {
    const { janela } = await abrePedidoComProduto({ emTipoIntegracao });
    await insere('TABELA_PRECO_VERBA', { id: 1, tabelaPrecoId: 10, verbaId: 1 });
    expect((await janela()).negociacao()?.contexto.ofereceDescontoVerba).toBe(oferece);
  },
);

// 15.95 less 10 % is 14.355. Card and item must round it in the same way, or they would differ by
// a cent.
it('shows on the card of a price table what the item will cost, to the cent', async () => {
  const { janela } = await abrePedidoComProduto({ preco: { precoProduto: 15.95 } });
  const { linha, item } = (await janela()).negociacao()!;
  expect([linha.precoLiquido, item.precoVenda]).toEqual([14.36, 14.36]);
});

// The table allows 10 %, but under this flag the discount waits for the seller. A card with 90
// would promise what the item does not give.
it('the card of a price table says the full price where the seller gives every discount himself, also before a quantity', async () => {
  const { janela } = await abrePedidoComProduto({ flags: { usaRegraEspecificaDentroDaPcSistemas: true } });
  const p = await janela();
  const cartao = () => p.tabelaEscolhida()?.precoLiquido;
  expect(cartao()).toBe(100);
  p.touchDigitar('quantidadeInserida', 1);
  expect(cartao()).toBe(100);
});

// The two destinations share the stock of 10 with the sale. The exchange takes 6 of it, and the
// super offer has to respect that.
it('exchanges for a reason, and offers what sale and exchange leave of the stock at the price of the super offer', async () => {
  const { avisos, janela } = await abrePedidoComProduto({ estoque: 10 });
  const troca = await janela({ destino: 'troca' });
  troca.touchDigitar('quantidadeInserida', 6);
  await troca.touchSalvarItemPedidoTemp();
  expect(avisos).toEqual(['Escolha o motivo da troca!']);
  // The code that the reason field would set; the same quantity is then accepted.
  troca.codigoMotivoTroca.set('02');
  await troca.touchSalvarItemPedidoTemp();
  const trocas = await TestBed.inject(ItemTrocaPedidoTempRepository).findAll();
  expect(trocas).toMatchObject([{ quantidadeComprada: 6, codigoMotivoTroca: '02' }]);

  const daOferta = { tabelaPrecoId: 10, empresaId: 1 };
  await insere('TABELA_PRECO_SO', { id: 10, descricao: 'SUPER', empresaId: 1 });
  await insere('tabela_preco_produto_so', {
    id: 1,
    produtoId: 1,
    precoProduto: 70,
    percentualDesconto: 0,
    ...daOferta,
  });
  const oferta = await janela({ destino: 'superOferta', produtoListagem: { ...DIPIRONA, tabelaPrecoId: 10 } });
  oferta.touchDigitar('quantidadeInserida', 5);
  // Only 4 units are left, so 5 are refused, although the price of the offer already applies.
  expect(oferta.negociacao()?.item).toMatchObject({ precoVenda: 70, recusa: { checagem: 'estoque' } });
  expect(oferta.travado()).toBe(false);
  oferta.touchDigitar('quantidadeInserida', 4);
  await oferta.touchSalvarItemPedidoTemp();
  const cabecalhos = await TestBed.inject(PedidoSuperOfertaTempRepository).findAll();
  // The super offer has its own header, with 4 * 70 = 280.
  expect(cabecalhos).toMatchObject([{ pedidoTempId: 1, valorTotal: 280, quantidadeItens: 1, tabelaPrecoId: 10 }]);
});

// The second tap finds the line of the first. The price must come from the offer tapped now, not
// from the stored line.
it('a product listed under two super offers costs what the one tapped last says', async () => {
  const { janela } = await abrePedidoComProduto();
  const precos = [
    { tabelaPrecoId: 21, precoProduto: 70, percentualDesconto: 3 },
    { tabelaPrecoId: 22, precoProduto: 60, percentualDesconto: 10 },
  ];
  for (const preco of precos) {
    await insere('TABELA_PRECO_SO', { id: preco.tabelaPrecoId, descricao: 'SUPER', empresaId: 1 });
    await insere('tabela_preco_produto_so', { produtoId: 1, empresaId: 1, ...preco });
  }
  const toca = async (tabelaPrecoId: number) => {
    const p = await janela({ destino: 'superOferta', produtoListagem: { ...DIPIRONA, tabelaPrecoId } });
    // On the second tap the quantity of the stored line is kept, so it is typed only once.
    if (!p.negociacao()?.item.quantidadeInserida) p.touchDigitar('quantidadeInserida', 4);
    await p.touchSalvarItemPedidoTemp();
    const [{ linha }] = await TestBed.inject(LinhasDoDestino).doPedido(1);
    return linha;
  };
  // 70 less 3 % is 67.90, and 60 less 10 % is 54. The quantity of 4 survives the change of table.
  expect(await toca(21)).toMatchObject({ quantidadeComprada: 4, valor: 70, valorLiquidoItem: 67.9 });
  expect(await toca(22)).toMatchObject({ quantidadeComprada: 4, valor: 60, valorLiquidoItem: 54, tabelaPrecoId: 22 });
});

// The product changes in an open window, and reading the new one takes time. In between, the old
// item must not be shown or stored under the new product.
it('shows nothing of the former product while another one is read', async () => {
  const { janela } = await abrePedidoComProduto();
  await insere('PRODUTO', { id: 2, nome: 'GAZE', fabricanteId: 9 });
  const p = await janela();
  p.produto.set({ id: 2, nome: 'GAZE' });
  expect(p.negociacao()).toBeUndefined();
  // Saving in that gap has to do nothing.
  await p.touchSalvarItemPedidoTemp();
  await espera(() => expect(p.dados()?.produto.id).toBe(2));
  // The new product has no price, so there is still nothing to negotiate after it has been read.
  expect(p.negociacao()).toBeUndefined();
  expect(await TestBed.inject(ItemPedidoTempRepository).findAll()).toEqual([]);
});
