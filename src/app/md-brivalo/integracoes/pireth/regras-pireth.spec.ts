/*
 * Runs the promotion rules and the negotiation window against a test database. A case sets up an
 * order, a product and promotion 601 through abre, changes rows by SQL where it needs to, opens
 * the window with janela() and then reads its negotiation or the rows it saved. The order of calls
 * counts: muda needs the database that abre has opened, and rows that a window should see must be
 * changed before janela() opens it. The first group follows a promotion from its rows to the saved
 * item, the second what is typed in the window and bonuses.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, DIPIRONA, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { promocoesDaLinha } from '../../precos/passos-da-negociacao';
import { ItemPedidoBonificacaoTempRepository } from '../../repositories/item-pedido-bonificacao-temp.repository';
import { PedidoUtil } from '../../util/pedido.util';
import NegociacaoPirethComponent from './negociacao-pireth';

/**
 * What a case changes in promotion 601. All but passos are columns of its row in promocao; passos
 * become rows of promocao_produto.
 */
interface Promocao {
  desconto_comercial?: number;
  desconto_financeiro?: number;
  flexivel?: string;
  preco_venda1?: number;
  /** Quantity and discount. */
  passos?: readonly [number, number][];
}

/** The client has promotion 601 of the product. It brings a gift. */
async function abre({ passos = [[0, 0]], ...promocao }: Promocao = {}, situacao: Situacao = {}) {
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'PIRETH', ...situacao });
  const precos = { preco_venda1: 40, preco_venda2: 41, preco_venda3: 42 };
  // The case is spread after the three default prices, so a preco_venda1 of its own replaces the
  // 40.
  await insere('promocao', { id: 601, empresaId: 1, tipoPromocao: 'A', comissao: 7, ...precos, ...promocao });
  const doProduto = { promocaoId: 601, empresaId: 1, produtoId: 1, brinde: 'N' };
  await insere(
    'promocao_produto',
    ...passos.map(([quantidadeCombo, percentualDesconto], i) => {
      // The ids count up from 70, so the first row of the sold product is 70, the number that a
      // saved item holds as promocaoCmvId. The default step [0, 0] still writes this row, which
      // ties the product to the promotion without giving a discount by quantity.
      return { id: 70 + i, ...doProduto, quantidadeCombo, percentualDesconto };
    }),
    { id: 90, promocaoId: 601, empresaId: 1, produtoId: 2, brinde: 'S' },
  );
  await insere('promocao_cliente', { clienteId: 5, promocaoId: 601 });
  // Each call opens another window on the same order, which lets a case save an item and look at
  // it again.
  const janela = (entradas = {}) => aberto.janela<NegociacaoPirethComponent>(entradas, NegociacaoPirethComponent);
  return { ...aberto, janela };
}

const muda = (sql: string) => TestBed.inject(SQLiteBrivaloProvider).executeSql(sql);

describe('RegrasPireth', () => {
  // Types 1 and 2 pick the first two prices; 3 and the unknown type 0 both end at the third, 42.
  it.each([
    { tipoPreco: 1, preco: 40 },
    { tipoPreco: 2, preco: 41 },
    { tipoPreco: 3, preco: 42 },
    { tipoPreco: 0, preco: 42 },
  ])('a client of type $tipoPreco has the promotion at $preco', async ({ tipoPreco, preco }) => {
    const { janela } = await abre();
    await muda(`UPDATE CLIENTE SET tipoPreco = ${tipoPreco}`);
    const p = await janela();
    expect(promocoesDaLinha(p.negociacao()!)).toMatchObject([{ promocaoId: 601, precoVenda: preco }]);
  });

  // The discount is rounded before it is subtracted: 7.5 % of 12.9 is 0.9675, so 0.97, and 12.9
  // less 0.97 is 11.93.
  it.each([
    { preco_venda1: 12.9, desconto_comercial: 7.5, precoVenda: 11.93 },
    // 0.505 is 0.51 in money.
    { preco_venda1: 10.1, desconto_comercial: 5, precoVenda: 9.59 },
    { preco_venda1: 10.1, desconto_comercial: 0, precoVenda: 10.1 },
  ])(
    '$preco_venda1 less $desconto_comercial % is $precoVenda in the list and in the order',
    async ({ precoVenda, ...caso }) => {
      // A fixed price of 70 from one unit on. It must not displace the promotion's price when two
      // units are typed.
      const daTabela = { quantidade1: 1, precoFixo1: 70 };
      const { janela, itens } = await abre({ ...caso, desconto_financeiro: 3 }, { preco: daTabela });
      await muda('UPDATE CLIENTE SET tipoPreco = 1');
      const p = await janela();
      const [promocao] = promocoesDaLinha(p.negociacao()!);
      expect(promocao.precoVenda).toBe(precoVenda);
      p.touchPromocao('padrao', promocao);
      p.touchDigitar('quantidadeInserida', 2);
      // The promotion's own discount costs the budget nothing. This holds only while the price and
      // the budget round the discount alike.
      expect(p.negociacao()?.item.verbaInserida).toBe(0);
      await p.touchSalvarItemPedidoTemp();
      expect(await itens.findAll()).toMatchObject([
        {
          valor: caso.preco_venda1,
          valorLiquidoItem: precoVenda,
          percDescontoAplicado: caso.desconto_comercial,
          percentualDescontoFinanceiro: 3,
          promocaoId: 601,
          promocaoCmvId: 70,
          // 7 % of the promotion, whatever the seller's ceiling.
          valorComissao: Number((precoVenda * 0.14).toFixed(2)),
        },
      ]);
    },
  );

  // Nine units stay below the first step at 10 and keep 10 %. Twelve reach that step but not the
  // one at 20, and 25 pass both.
  it.each([
    { quantidade: 9, desconto: 10 },
    { quantidade: 12, desconto: 15 },
    { quantidade: 25, desconto: 18 },
  ])('$quantidade units reach $desconto %', async ({ quantidade, desconto }) => {
    const { janela } = await abre({
      passos: [
        [10, 15],
        [20, 18],
      ],
    });
    const p = await janela();
    const [promocao] = promocoesDaLinha(p.negociacao()!);
    // What the picker says is what the item opens with.
    p.touchPromocao('padrao', promocao);
    // Before a quantity is typed both show the first step: 42 less 15 %, which is 6.3, gives 35.7.
    expect([promocao.precoVenda, p.negociacao()?.item.precoVenda]).toEqual([35.7, 35.7]);
    p.touchDigitar('quantidadeInserida', quantidade);
    expect(p.negociacao()?.item).toMatchObject({ descontoInserido: desconto, descontoMaximo: desconto });
  });

  // The price table locks only with both switches at N. With a promotion chosen its own flexivel
  // decides instead, so it can open a locked price or lock an open one.
  it.each([
    {
      caso: 'one switch of the price alone',
      preco: { conta_corrente: 'N', flexivel: 'S' },
      livre: true,
      livreNela: true,
    },
    { caso: 'both', preco: { conta_corrente: 'N', flexivel: 'N' }, livre: false, livreNela: true },
    { caso: 'the promotion', flexivel: 'N', livre: true, livreNela: false },
  ])('locks by $caso', async ({ preco, flexivel = 'S', livre, livreNela }) => {
    const { janela } = await abre({ flexivel }, { preco });
    const p = await janela();
    expect(p.podeNegociar()).toBe(livre);
    p.touchPromocao('padrao', promocoesDaLinha(p.negociacao()!)[0]);
    expect(p.podeNegociar()).toBe(livreNela);
  });

  it('takes nothing of the budget when the price table changes after the promotion is gone', async () => {
    const { janela, itens, pedidoUtil } = await abre({ preco_venda1: 10.1, desconto_comercial: 5 });
    await muda('UPDATE CLIENTE SET tipoPreco = 1');
    const p = await janela();
    p.touchPromocao('padrao', promocoesDaLinha(p.negociacao()!)[0]);
    p.touchDigitar('quantidadeInserida', 20);
    await p.touchSalvarItemPedidoTemp();
    // The promotion goes after the item was saved with it. The item must then live on what it
    // stored, 9.59 and 5 %, and the difference from 10.1 must not turn into use of the budget.
    await muda('DELETE FROM promocao');
    TestBed.inject(SQLiteBrivaloProvider).geracao++;
    const [parte] = pedidoUtil.pedidosTempMultiempresa();
    await pedidoUtil.salvarPedidoTemp({ tabelaPrecoId: 11 }, [{ ...parte, tabelaPrecoId: 11 }]);
    expect(await itens.findAll()).toMatchObject([
      { valorLiquidoItem: 9.59, percDescontoAplicado: 5, valorVerbaConsumido: 0 },
    ]);
  });

  it('leaves out what the price table does not have, kits, and promotions without a price', async () => {
    const { janela } = await abre();
    const sem = { empresaId: 1, preco_venda3: 30 };
    // Only the third price is given, as this client pays that one. 602 is the one to stay: 603 is
    // left out for its type F, and 604 because its third price is 0.
    await insere(
      'promocao',
      { ...sem, id: 602, tipoPromocao: 'A' },
      { ...sem, id: 603, tipoPromocao: 'F' },
      { ...sem, id: 604, tipoPromocao: 'A', preco_venda3: 0 },
    );
    for (const promocaoId of [602, 603, 604]) {
      await insere('promocao_produto', { promocaoId, empresaId: 1, produtoId: 1, brinde: 'N' });
      await insere('promocao_cliente', { clienteId: 5, promocaoId });
    }
    const ids = async () => promocoesDaLinha((await janela()).negociacao()!).map(({ promocaoId }) => promocaoId);
    expect(await ids()).toEqual([601, 602]);
    // From here table 10 has a promotion of its own, so 601 drops out although the client still
    // has it.
    await insere('TABELA_PRECO_PROMOCAO', { idPromocao: 602, idCondicao: 10 });
    // The first call has already asked LeUmaVez about this price table, and the next one asks with
    // the same key, so geracao is raised in between.
    TestBed.inject(SQLiteBrivaloProvider).geracao++;
    expect(await ids()).toEqual([602]);
  });
});

describe('NegociacaoPirethComponent', () => {
  const bonus = () => TestBed.inject(ItemPedidoBonificacaoTempRepository).findAll();

  it('keeps the financial discount that was typed', async () => {
    const { janela, itens } = await abre();
    const p = await janela();
    p.touchDigitar('quantidadeInserida', 2);
    p.digitaDescontoFinanceiro(4);
    // The price of 90 less 4 %, which is 3.6, gives 86.4.
    expect(p.negociacao()?.item.precoVendaComDescontoFinanceiro).toBe(86.4);
    await p.touchSalvarItemPedidoTemp();
    // Opens the saved item again and saves it with nothing typed. The 4 % must come from the
    // stored line.
    await (await janela()).touchSalvarItemPedidoTemp();
    expect(await itens.findAll()).toMatchObject([{ percentualDescontoFinanceiro: 4 }]);
  });

  it('keeps it also when the quantity, typed after it, decides whether the listed promotion holds', async () => {
    const { janela } = await abre();
    // The list offers promotion 601 from 10 units on.
    const oferta = { promocaoOfertadaId: 601, empresaOfertadaId: 1, quantidadeOfertada: 10 };
    const p = await janela({ produtoListagem: { ...DIPIRONA, ...oferta } });
    p.digitaDescontoFinanceiro(4);
    const comQuantidade = (quantidade: number) => {
      p.touchDigitar('quantidadeInserida', quantidade);
      const { promocoes, campos } = p.negociacao()!;
      return [promocoes.length, campos.percentualDescontoFinanceiro];
    };
    // At 9 units the promotion leaves the negotiation and at 10 it returns. The typed 4 % has to
    // survive both changes.
    expect([10, 12, 9, 10].map(comQuantidade)).toEqual([1, 1, 0, 1].map((promocoes) => [promocoes, 4]));
  });

  it('turns a line of the sale into a bonus as far as the budget goes, with what the line held of it', async () => {
    const { janela, itens, avisos, responde, pedidoUtil } = await abre({}, { flags: { usaBonificacao: true } });
    const venda = await janela();
    venda.touchDigitar('quantidadeInserida', 2);
    // Two units at 80 instead of 90 take 2 x 10 = 20 of the budget.
    venda.touchDigitar('precoVenda', 80);
    await venda.touchSalvarItemPedidoTemp();
    // Of the budget of 200 the line takes 20.
    expect(pedidoUtil.pedidoTemp()?.verbaConsumida).toBe(-20);

    // Three units as a bonus would cost 3 x 90 = 270, more than the 200 there are even with the
    // line's own 20 given back. The refusal must leave quantity and price as they were typed.
    const p = await janela();
    p.touchDigitar('quantidadeInserida', 3);
    p.touchDigitar('precoVenda', 85);
    responde('Ok');
    await p.setProdutoParaBonificacao();
    expect(avisos.at(-1)).toContain(DIPIRONA.nome);
    expect(p.produtoBonificado()).toBe(false);
    expect(p.negociacao()?.item).toMatchObject({ quantidadeInserida: 3, precoVenda: 85 });

    // Two units cost 180 and fit. A bonus is charged at the full 90, not at the 85 typed for the
    // sale.
    p.touchDigitar('quantidadeInserida', 2);
    await p.setProdutoParaBonificacao();
    expect(p.negociacao()?.item).toMatchObject({ precoVenda: 90, verbaInserida: -180 });
    p.touchDigitar('quantidadeInserida', 1);
    // A second touch turns the bonus back into a sale. The typed 85 returns, while the quantity
    // stays at the 1 typed in the meantime.
    await p.setProdutoParaBonificacao();
    expect(p.negociacao()?.item).toMatchObject({ quantidadeInserida: 1, precoVenda: 85 });
    p.touchDigitar('quantidadeInserida', 2);
    await p.setProdutoParaBonificacao();
    await p.touchSalvarItemPedidoTemp();
    // Saving moves the product: the line of the sale is gone and the bonus stands in its own
    // table.
    expect(await itens.findAll()).toEqual([]);
    expect(await bonus()).toMatchObject([{ quantidadeComprada: 2, valorVerbaConsumido: -180 }]);
    expect((await janela()).jaBonificado()).toBe(true);
  });

  it('gives a bonus also from another price table', async () => {
    const { janela } = await abre({}, { flags: { usaBonificacao: true } });
    const p = await janela();
    p.touchDigitar('quantidadeInserida', 2);
    await p.setProdutoParaBonificacao();
    p.touchMundandoTabelaPreco();
    p.touchSelecionadaTabelaPreco(p.dados()!.tabelasPreco[1]);
    // The item stays a bonus in the second price table and is charged at that table's price, 2 x
    // 80 = 160.
    expect([p.produtoBonificado(), p.negociacao()?.item.verbaInserida]).toEqual([true, -160]);
  });

  it('a closed promotion takes no other product, but bonuses', async () => {
    const { janela } = await abre();
    await muda('UPDATE pedido_temp SET promocaoId = 9, promocaoFechada = 1');
    // The SQL changed only the table. The check reads the order that PedidoUtil holds, so its
    // header has to be read again.
    await TestBed.inject(PedidoUtil).atualizarCabecalhoPedidoTemp();
    const p = await janela();
    p.touchDigitar('quantidadeInserida', 2);
    expect(p.negociacao()?.item.recusa?.checagem).toBe('promocaoFechada');
    await p.setProdutoParaBonificacao();
    // Only this refusal has to go. Another check may still refuse the item.
    expect(p.negociacao()?.item.recusa?.checagem).not.toBe('promocaoFechada');
  });
});
