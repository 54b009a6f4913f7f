/*
 * Checks how the saved lines of an order get new prices, budget and commission when the order's
 * header changes, and how a saved line reopens after the price list has changed. Each test opens
 * an order on a test database through abre, saves a line in the window, then changes the header or
 * the tables by SQL and reads the stored line back. The figures rest on one base case: 100 in the
 * table, 95 under the first term, 85.50 after the 10 % discount. Order matters: rows must be in
 * the database before the window that is to use them opens.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto } from '../../../testes/abre-pedido-com-produto';
import type { DetalheProdutoPage } from '../components/negociacao/detalhe-produto.page';
import { EnumStatusPedido } from '../model/pedido.model';
import { LinhasDoDestino } from '../repositories/linhas-do-destino';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';

/**
 * These codes only mean something through the prazo rows that abre inserts. A code without a row,
 * such as 0, leaves the table price as it is.
 */
const DESCONTO_A_VISTA = 3;
const TRINTA_DIAS = 4;

/** Ten units at 100, less 5 % for cash and 10 % discount. */
async function abre(preco = {}, flags = {}) {
  const aberto = await abrePedidoComProduto({ pedido: { codigoPrazo: DESCONTO_A_VISTA }, preco, flags });
  const tabela = { tabelaPrecoId: 10, empresaId: 1 };
  // A positive acrescimoPrazo lowers the price and a negative one raises it: 5 turns 100 into 95,
  // and -5 turns it into 105.
  await insere(
    'prazo',
    { id: 1, codigoPrazo: DESCONTO_A_VISTA, acrescimoPrazo: 5, ...tabela },
    { id: 2, codigoPrazo: TRINTA_DIAS, acrescimoPrazo: -5, ...tabela },
  );
  // The window opens after the terms are stored, so that its first price is already the one under
  // DESCONTO_A_VISTA. The line is not saved here: each test does that itself, or leaves the
  // window.
  const p = await aberto.janela();
  p.touchDigitar('quantidadeInserida', 10);
  return {
    ...aberto,
    p,
    // Changes only the term and passes the order's present price tables on unchanged. It returns
    // the first sale line as stored afterwards, so what it shows has gone through the database.
    muda: async (codigoPrazo: number) => {
      await aberto.pedidoUtil.salvarPedidoTemp({ codigoPrazo }, aberto.pedidoUtil.pedidosTempMultiempresa());
      return (await aberto.itens.findAll())[0];
    },
  };
}

it('follows the term from the table price that the line was made with, whatever a download brings', async () => {
  const { p, muda } = await abre();
  await p.touchSalvarItemPedidoTemp();
  // The line was made at 100. Had it followed the new 102, the next term would give 107.10 instead
  // of 105.
  await TestBed.inject(SQLiteBrivaloProvider).executeSql('UPDATE TABELA_PRECO_PRODUTO SET precoProduto = 102');
  expect(await muda(TRINTA_DIAS)).toMatchObject({ valor: 105, valorLiquidoItem: 94.5 });
  // There is no term 0, so the price returns to the plain 100, less 10 %.
  expect(await muda(0)).toMatchObject({ valor: 100, valorLiquidoItem: 90 });
});

// The line has to carry its own table price: one list changes it and the other has no row left to
// read it from, yet both must give the same cents.
it.each(['UPDATE TABELA_PRECO_PRODUTO SET precoProduto = 12', 'DELETE FROM TABELA_PRECO_PRODUTO'])(
  'follows it to the cent: %s',
  async (lista) => {
    const { p, muda } = await abre({ precoProduto: 10.1 });
    await p.touchSalvarItemPedidoTemp();
    await TestBed.inject(SQLiteBrivaloProvider).executeSql(lista);
    // The price is rounded before the discount: 10.10 × 1.05 = 10.605 becomes 10.61, and 10.61 ×
    // 0.9 = 9.549 becomes 9.55. Discounting the unrounded 10.605 would end at 9.54.
    expect(await muda(TRINTA_DIAS)).toMatchObject({ valor: 10.61, valorLiquidoItem: 9.55 });
    expect(await muda(DESCONTO_A_VISTA)).toMatchObject({ valor: 9.6, valorLiquidoItem: 8.64 });
  },
);

it('earns no budget with goods that are given away, and what it did once they are sold again', async () => {
  const { p, pedidoUtil, itens, janela } = await abre();
  // The window offers 85.50, so a price of 90 earns 4.50 on each of ten units, 45 in all.
  p.touchDigitar('precoVenda', 90);
  await p.touchSalvarItemPedidoTemp();
  const comTipo = async (tipoVendaId: number) => {
    await pedidoUtil.salvarPedidoTemp({ tipoVendaId }, pedidoUtil.pedidosTempMultiempresa());
    return [(await itens.findAll())[0].valorVerbaGerado, pedidoUtil.pedidoTemp()?.verbaGerada];
  };
  // A download changes what a new line would earn.
  await TestBed.inject(SQLiteBrivaloProvider).executeSql('UPDATE TABELA_PRECO_PRODUTO SET percentualDesconto = 20');
  expect(await comTipo(2)).toEqual([0, 0]);
  const aberta = await janela();
  // This window is typed in but not saved, so the stored line still has ten units when the sale
  // type changes back.
  aberta.touchDigitar('quantidadeInserida', 12);
  expect(aberta.negociacao()?.item.verbaInserida).toBe(0);
  expect(await comTipo(1)).toEqual([45, 45]);
});

it('starts from the table price of today when a download has taken the former term away', async () => {
  const { p, muda } = await abre();
  await p.touchSalvarItemPedidoTemp();
  // Without its row, the former term can't be used to work the stored 95 back to a table price.
  // Raising 95 itself by 5 % would give 99.75, not 105.
  await TestBed.inject(SQLiteBrivaloProvider).executeSql(`DELETE FROM prazo WHERE codigoPrazo = ${DESCONTO_A_VISTA}`);
  expect(await muda(TRINTA_DIAS)).toMatchObject({ valor: 105, valorLiquidoItem: 94.5 });
});

// Each term rounds to cents, so prices worked out one from another could drift. The typed price
// must return exactly, not merely within a cent.
it.each([2.61, 2.77, 2.84, 2.93, 3.05])('a typed price of %s comes back after several terms', async (preco) => {
  const { muda, janela } = await abre({ precoProduto: 3.72 });
  // The budget pays what is beyond the largest discount.
  await insere('TABELA_PRECO_VERBA', { tabelaPrecoId: 10 });
  TestBed.inject(SQLiteBrivaloProvider).geracao++;
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 10);
  p.touchDigitar('precoVenda', preco);
  await p.touchSalvarItemPedidoTemp();
  await insere('prazo', { id: 3, codigoPrazo: 5, acrescimoPrazo: 1.3, tabelaPrecoId: 10, empresaId: 1 });
  // One at a time, as each change starts from the line that the one before has stored.
  for (const prazo of [TRINTA_DIAS, 5, 0]) await muda(prazo);
  expect(await muda(DESCONTO_A_VISTA)).toMatchObject({ valorLiquidoItem: preco });
});

it('tells the seller what the order costs now, and that a finished one is open again', async () => {
  const { p, muda, avisos, pedidoUtil } = await abre();
  await p.touchSalvarItemPedidoTemp();
  // Emptied in place, because the array is shared with the code that adds the notices. Only those
  // of the header changes are to be compared.
  avisos.length = 0;
  await muda(TRINTA_DIAS);
  // The same term a second time changes no total, and so must add no notice.
  await muda(TRINTA_DIAS);
  await pedidoUtil.finalizarPedido([]);
  // The status is saved together with the term, so the reopening and the new total come in one
  // notice.
  const aberto = { codigoPrazo: DESCONTO_A_VISTA, statusPedido: EnumStatusPedido.ABERTO };
  await pedidoUtil.salvarPedidoTemp(aberto, pedidoUtil.pedidosTempMultiempresa());
  // The same term takes 10 % off in table 11: 100 becomes 90, then 81 after the discount, and ten
  // units cost 810.
  await insere('prazo', { id: 3, codigoPrazo: DESCONTO_A_VISTA, acrescimoPrazo: 10, tabelaPrecoId: 11, empresaId: 1 });
  await pedidoUtil.salvarPedidoTemp({}, [{ tabelaPrecoId: 11 }]);
  // The formatted amounts contain non-breaking spaces, which are replaced so that the expected
  // texts can be written with ordinary ones.
  expect(avisos.map((aviso) => aviso.replaceAll('\xa0', ' '))).toEqual([
    'Os preços seguem o prazo: de R$ 855,00 para R$ 945,00.',
    'O pedido #1 voltou a aberto. Finalize de novo para enviar. Os preços seguem o prazo: de R$ 945,00 para R$ 855,00.',
    'Os preços seguem o prazo da nova tabela de preço: de R$ 855,00 para R$ 810,00.',
  ]);
});

it('leaves the line as the window would save it', async () => {
  const { p, muda, janela, itens } = await abre();
  p.touchDigitar('precoVenda', 80);
  await p.touchSalvarItemPedidoTemp();
  const mudada = await muda(TRINTA_DIAS);
  // The typed price keeps its ratio to the term's price: 80 / 95 × 105 = 88.42. The discount alone
  // would allow 94.50, so the budget pays 6.08 a unit, 60.80 for ten.
  expect(mudada).toMatchObject({ valor: 105, valorLiquidoItem: 88.42, valorVerbaConsumido: -60.8 });
  // Saving the reopened window with nothing typed must reproduce every column. Any difference
  // would mean that the two ways of working out a line disagree.
  await (await janela()).touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toEqual([mudada]);
});

it('knows a typed discount from the one that the window opens with, though they are the same', async () => {
  const { p, janela, itens } = await abre();
  // The window opens with 10 % anyway, so the percentage can't tell whether the seller typed it.
  // That is kept in comoAbriu, which has to survive a second save as well.
  p.touchDigitar('descontoInserido', 10);
  await p.touchSalvarItemPedidoTemp();
  const salva = await itens.findAll();
  expect(salva).toMatchObject([{ percDescontoAplicado: 10, comoAbriu: 2 }]);
  await (await janela()).touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toEqual(salva);
});

// A promotion price of 98 ignores the term and takes 20 % off: 78.40. With a price of 0 only the
// discount counts, so the table price follows the term: 105 less 20 % is 84.
it.each([
  { caso: 'a price of its own stays', precoProduto: 98, depois: { valor: 98, valorLiquidoItem: 78.4 } },
  { caso: 'a discount follows the term', precoProduto: 0, depois: { valor: 105, valorLiquidoItem: 84 } },
])('under a promotion $caso, whatever the other company sells it at', async ({ precoProduto, depois }) => {
  const { p, muda, janela } = await abre();
  await insere('promocao', { id: 502, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' });
  const oferta = { promocaoId: 502, produtoId: 1, percentualDesconto: 20 };
  // The other company gets the opposite kind of row, 0 against 98 or 98 against 0. Taking its row
  // by mistake would therefore give the result of the other case.
  await insere(
    'promocao_produto',
    { ...oferta, id: 1, empresaId: 2, precoProduto: 98 - precoProduto },
    { ...oferta, id: 2, empresaId: 1, precoProduto },
  );
  // The window from abre was opened before the promotion existed, so it is left and a new one is
  // opened to offer it.
  await p.touchVoltarModal();
  const comOferta = await janela();
  comOferta.touchDigitar('quantidadeInserida', 10);
  comOferta.touchPromocao(
    'padrao',
    comOferta.dados()?.promocoes.find(({ empresaId }) => empresaId === 1),
  );
  await comOferta.touchSalvarItemPedidoTemp();
  expect(await muda(TRINTA_DIAS)).toMatchObject(depois);
});

it('lowers a price no further than to the minimum of the product', async () => {
  const { p, muda } = await abre({ precoMinimo: 84 }, { utilizaPrecoMinimoKaldor: true });
  await p.touchSalvarItemPedidoTemp();
  expect(await muda(TRINTA_DIAS)).toMatchObject({ valor: 105, valorLiquidoItem: 94.5 });
  // This term would lead to 100 × 0.9 × 0.9 = 81, below the minimum of 84. Only the net price is
  // held at 84, while valor still shows the term's 90.
  await insere('prazo', { id: 3, codigoPrazo: 5, acrescimoPrazo: 10, tabelaPrecoId: 10, empresaId: 1 });
  expect(await muda(5)).toMatchObject({ valor: 90, valorLiquidoItem: 84 });
});

it('keeps a price that a quantity fixes', async () => {
  // Ten units reach the quantity of 5, so 70 is fixed: neither the term nor the 10 % discount
  // touches it.
  const { p, muda } = await abre({ quantidade1: 5, precoFixo1: 70 });
  await p.touchSalvarItemPedidoTemp();
  expect(await muda(TRINTA_DIAS)).toMatchObject({ valor: 70, valorLiquidoItem: 70 });
});

it('takes bonus and exchange lines along to another term', async () => {
  const { p, muda, janela } = await abre();
  // Left unsaved, so the order holds no sale line and the two lines below are the whole result.
  await p.touchVoltarModal();
  for (const destino of ['bonificacao', 'troca']) {
    const doDestino = await janela({ destino });
    doDestino.touchDigitar('quantidadeInserida', 10);
    if (destino === 'troca') doDestino.codigoMotivoTroca.set('02');
    await doDestino.touchSalvarItemPedidoTemp();
  }
  await muda(TRINTA_DIAS);
  const linhas = await TestBed.inject(LinhasDoDestino).doPedido(1);
  const noPrazo = { valor: 105, valorLiquidoItem: 94.5 };
  // Given goods cost the budget their whole net price, 10 × 94.50 = 945. The exchange line is only
  // checked for its prices.
  expect(linhas).toMatchObject([
    { destino: 'bonificacao', linha: { ...noPrazo, valorVerbaConsumido: -945 } },
    { destino: 'troca', linha: noPrazo },
  ]);
});

it('changes a line that was sold from a price table which the header has left', async () => {
  const { p, pedidoUtil, muda, janela } = await abre();
  await p.touchSalvarItemPedidoTemp();
  const sql = TestBed.inject(SQLiteBrivaloProvider);
  await sql.executeSql('UPDATE TABELA_PRECO SET acessaOutrasCondicoes = 0, acessivelOutrasCondicoes = 0');
  // The header moves to table 11 while the line stays with table 10. Its price must still be found
  // there: 100 without a term, 90 after the discount.
  await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 0 }, [{ tabelaPrecoId: 11 }]);
  expect((await janela()).negociacao()).toMatchObject({ linha: { tabelaPrecoId: 10 }, item: { precoVenda: 90 } });
  // The header now points to table 11, so the term is given a row for that table too.
  await insere('prazo', { id: 3, codigoPrazo: TRINTA_DIAS, acrescimoPrazo: -5, tabelaPrecoId: 11, empresaId: 1 });
  expect(await muda(TRINTA_DIAS)).toMatchObject({ tabelaPrecoId: 10, valor: 105, valorLiquidoItem: 94.5 });
});

it('follows the conditions that another price table of the header has for the same term', async () => {
  const { p, pedidoUtil, itens } = await abre();
  await p.touchSalvarItemPedidoTemp();
  await insere('prazo', { id: 3, codigoPrazo: DESCONTO_A_VISTA, acrescimoPrazo: 8, tabelaPrecoId: 11, empresaId: 1 });
  // The term code stays the same and only the price table changes. The surcharge must therefore be
  // compared as well as the code: 8 instead of 5 turns 95 into 92, and 85.50 into 82.80.
  await pedidoUtil.salvarPedidoTemp({}, [{ tabelaPrecoId: 11 }]);
  expect(await itens.findAll()).toMatchObject([{ valor: 92, valorLiquidoItem: 82.8 }]);
});

it('pays the commission that the seller of the order can have', async () => {
  const { p, pedidoUtil, itens } = await abre();
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 85.5, valorComissao: 25.65 }]);
  // The first seller gets 3 % of 855, which is 25.65. This one is limited to 2 %, so the same line
  // pays 17.10 while its price stays.
  await insere('VERBA_VENDEDOR', { id: 2, vendedorId: 58, empresaId: 1, valorDisponivel: 200, limite_comissao: 2 });
  await pedidoUtil.salvarPedidoTemp({ vendedorId: 58 }, pedidoUtil.pedidosTempMultiempresa());
  expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 85.5, valorComissao: 17.1 }]);
});

describe('after a download with a new price list', () => {
  // Returns a step to be run later, since the reopened window that it acts on doesn't exist yet
  // when the cases are listed.
  const digita = (campo: 'quantidadeInserida' | 'precoVenda', valor: number) => (p: DetalheProdutoPage) =>
    p.touchDigitar(campo, valor);
  // The discount allows 85.50, so a price of 80 costs the budget 5.50 a unit, 55 for ten. Twenty
  // units cost 110, and a price of 84.50 costs only 10.
  const daLinha = { valor: 95, precoVendido: 80, verba: -55 };
  const CASOS = [
    { caso: 'an untouched line costs what it did', muda: () => undefined, ...daLinha },
    { caso: 'more of it costs the same each', muda: digita('quantidadeInserida', 20), ...daLinha, verba: -110 },
    {
      caso: 'a new price counts from the old one',
      muda: digita('precoVenda', 84.5),
      valor: 95,
      precoVendido: 84.5,
      verba: -10,
    },
    {
      caso: 'without any promotion, as it was sold, it costs what it did',
      // Choosing no promotion makes the window set its price again, which must lead back to the
      // terms of the sale and not to today's list.
      muda: (p: DetalheProdutoPage) => p.touchPromocao('padrao', undefined),
      ...daLinha,
    },
  ];
  // Under this list a new line would cost 114 with only 4 % allowed, so any value taken from
  // today's table shows up in the result.
  const ENCARECE = 'UPDATE TABELA_PRECO_PRODUTO SET precoProduto = 120, percentualDesconto = 4';
  const RETIRA = 'DELETE FROM TABELA_PRECO_PRODUTO WHERE tabelaPrecoId = 10';

  // Every list is combined with every case, twelve runs in all. The last list empties all price
  // tables, where RETIRA empties only the one of the line.
  it.each(
    [ENCARECE, RETIRA, 'DELETE FROM TABELA_PRECO_PRODUTO'].flatMap((lista) =>
      CASOS.map((caso) => ({ lista, ...caso })),
    ),
  )('$caso: $lista', async ({ lista, muda, valor, precoVendido, verba }) => {
    const { p, janela, itens } = await abre();
    p.touchDigitar('precoVenda', 80);
    await p.touchSalvarItemPedidoTemp();
    const sql = TestBed.inject(SQLiteBrivaloProvider);
    await sql.executeSql(lista);
    // Raised after tables are changed directly by SQL and before the next window opens, as in the
    // other tests that reopen a line.
    sql.geracao++;
    const reaberta = await janela();
    muda(reaberta);
    await reaberta.touchSalvarItemPedidoTemp();
    // The 10 % stays with the line even where the list now says 4 %. The budget would otherwise be
    // charged from another starting price.
    expect(await itens.findAll()).toMatchObject([
      { valor, valorLiquidoItem: precoVendido, valorVerbaConsumido: verba, descontoPermitido: 10 },
    ]);
  });

  it('a line whose promotion is gone keeps its price and its commission, also under another term', async () => {
    const { janela, itens, muda } = await abre();
    await insere('promocao', { id: 501, empresaId: 1, descricao: 'OFERTA', tipoPromocao: 'A' });
    await insere('promocao_produto', {
      id: 1,
      promocaoId: 501,
      produtoId: 1,
      empresaId: 1,
      precoProduto: 80,
      comissao: 1,
    });
    await insere('cliente_promocao', { clienteId: 5, promocaoId: 501 });
    const p = await janela();
    p.touchDigitar('quantidadeInserida', 10);
    p.touchPromocao(
      'cmv',
      p.dados()!.promocoes.find(({ tipo }) => tipo === 'cmv'),
    );
    await p.touchSalvarItemPedidoTemp();
    const salva = await itens.findAll();
    // The promotion pays 1 % of 800, which is 8. The ordinary 3 % would give 24, so a lost
    // promotion rate can't go unnoticed.
    expect(salva).toMatchObject([{ valorLiquidoItem: 80, valorComissao: 8 }]);
    const sql = TestBed.inject(SQLiteBrivaloProvider);
    // Only the product's row goes. The promotion and its link to the client remain, but no longer
    // give a price or a commission.
    await sql.executeSql('DELETE FROM promocao_produto');
    sql.geracao++;
    await (await janela()).touchSalvarItemPedidoTemp();
    expect(await itens.findAll()).toEqual(salva);
    await muda(TRINTA_DIAS);
    expect(await itens.findAll()).toMatchObject([{ valorLiquidoItem: 80, valorComissao: 8 }]);
  });

  it('a line of a super offer that is gone opens at its price', async () => {
    const { janela } = await abre();
    const daOferta = { tabelaPrecoId: 12, empresaId: 1 };
    await insere('TABELA_PRECO_SO', { id: 12, descricao: 'SUPER', empresaId: 1 });
    await insere('tabela_preco_produto_so', { produtoId: 1, precoProduto: 70, percentualDesconto: 0, ...daOferta });
    // Both openings pass the same listed product with its price table, so the second one doesn't
    // depend on the row that is deleted in between.
    const abreOferta = () =>
      janela({ destino: 'superOferta', produtoListagem: { id: 1, nome: 'DIPIRONA', tabelaPrecoId: 12 } });
    const p = await abreOferta();
    p.touchDigitar('quantidadeInserida', 2);
    await p.touchSalvarItemPedidoTemp();
    const sql = TestBed.inject(SQLiteBrivaloProvider);
    await sql.executeSql('DELETE FROM tabela_preco_produto_so');
    sql.geracao++;
    const reaberta = await abreOferta();
    reaberta.touchDigitar('quantidadeInserida', 3);
    await reaberta.touchSalvarItemPedidoTemp();
    // The sale window that abre opened was not saved, so the first line of the order is the one
    // from the offer.
    const [{ linha }] = await TestBed.inject(LinhasDoDestino).doPedido(1);
    expect(linha).toMatchObject({ quantidadeComprada: 3, valor: 70, valorLiquidoItem: 70, tabelaPrecoId: 12 });
  });

  // The display discount replaces the table's 10 % even when it is smaller, as with 5. Without
  // one, the 10 % applies. Whatever was applied at the sale outlasts a later rise, fall or
  // removal.
  it.each([
    { antes: 15, depois: 5, aplicado: 15 },
    { antes: 15, depois: undefined, aplicado: 15 },
    { antes: 5, depois: 15, aplicado: 5 },
    { antes: undefined, depois: 15, aplicado: 10 },
  ])('a display discount of $antes % stays when it is $depois % now', async ({ antes, depois, aplicado }) => {
    const { janela, itens } = await abre({}, { usaVBDisplay: true });
    const sql = TestBed.inject(SQLiteBrivaloProvider);
    // Puts the new discount in place of the old one, as a download would. Undefined leaves the
    // product without a row.
    const baixa = async (desconto_display: number | undefined) => {
      await sql.executeSql('DELETE FROM PRODUTO_VERBA_DISPLAY');
      const doPreco = { produtoId: 1, tabelaPrecoId: 10, empresaId: 1 };
      if (desconto_display) await insere('PRODUTO_VERBA_DISPLAY', { ...doPreco, desconto_display });
      sql.geracao++;
    };
    await baixa(antes);
    const p = await janela();
    p.touchDigitar('quantidadeInserida', 10);
    await p.touchSalvarItemPedidoTemp();
    const salva = await itens.findAll();
    expect(salva).toMatchObject([{ percDescontoAplicado: aplicado }]);
    await baixa(depois);
    await (await janela()).touchSalvarItemPedidoTemp();
    expect(await itens.findAll()).toEqual(salva);
    const reaberta = await janela();
    // More units must not bring today's discount in: a line sold at 15 % keeps its 80.75 each for
    // all twenty.
    reaberta.touchDigitar('quantidadeInserida', 20);
    await reaberta.touchSalvarItemPedidoTemp();
    expect(await itens.findAll()).toMatchObject([
      { quantidadeComprada: 20, valorLiquidoItem: salva[0].valorLiquidoItem },
    ]);
  });
});
