/*
 * Checks the sums, price-table summaries and average payment terms that the item repositories read
 * with SQL, against rows inserted into a test database. The outer setup stores suppliers and
 * products, nested setups add order lines, price tables and promotions, and the tests compare
 * query results with figures worked out by hand. Many rows are near misses, with the same product
 * or table number under another company, order or table, so a join that loses one of its
 * conditions changes a result. Flags and the integration are set or passed before the query runs,
 * because they shape the SQL.
 */
import { integracaoDe } from '../integracoes/integracoes';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { ItemPedidoTempModel } from '../model/pedido.model';
import { ItemPedidoSuperOfertaTempRepository } from './item-pedido-super-oferta-temp.repository';
import { ItemPedidoTempRepository } from './item-pedido-temp.repository';
import { PedidoTempMultiempresaRepository } from './pedido-temp-multiempresa.repository';

/**
 * A line of order 1 in company 1 that the tests vary through `dados`, whose fields win because
 * they are spread last. Unless changed, it comes to 3 × 10 = 30 gross, 3 × 8 = 24 net and 3 × 1 =
 * 3 ST; most expected sums below are multiples of these.
 */
const linha = (dados: Partial<ItemPedidoTempModel> = {}): Partial<ItemPedidoTempModel> => ({
  pedidoTempId: 1,
  pedidoTempMultiempresaId: 10,
  empresaId: 1,
  produtoId: 11,
  tabelaPrecoId: 5,
  quantidadeComprada: 3,
  valor: 10,
  valorLiquidoItem: 8,
  valorSt: 1,
  ...dados,
});

describe('Order lines', () => {
  let itens: ItemPedidoTempRepository;

  beforeEach(async () => {
    await abreBancoDeTeste();
    itens = TestBed.inject(ItemPedidoTempRepository);
    // The cast hides that a single field is filled in: code that reads another general setting
    // here gets undefined.
    TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'SAP' } as DadosGerais;
    await insere('fabricante', { id: 1, nome: 'Alfa' }, { id: 2, nome: 'Beta' });
    // Alfa has two products and Beta one, so sums by supplier can be told apart. Number 99 must
    // stay unused, since lines with it stand for products that are gone.
    await insere(
      'PRODUTO',
      { id: 11, nome: 'Xarope', fabricanteId: 1 },
      { id: 12, nome: 'Gel', fabricanteId: 1 },
      { id: 21, nome: 'Creme', fabricanteId: 2 },
    );
  });

  // The left join keeps product 99 in the list: its name falls back to the one stored on the line,
  // and `foraDeVenda` becomes 1 because no product row matched. The line of order 2 must not show
  // up.
  it('lists the lines of an order, also those whose product is gone', async () => {
    await insere(
      'item_pedido_temp',
      linha(),
      linha({ produtoId: 99, produtoNomeStr: 'Pomada' }),
      linha({ pedidoTempId: 2 }),
    );
    expect(await itens.findAllItemPedidoTemp(1)).toMatchObject([
      { id: 11, itemPedidoTempId: 1, produtoId: 11, nome: 'Xarope', nomeFabricante: 'Alfa', foraDeVenda: 0 },
      { id: 99, itemPedidoTempId: 2, produtoId: 99, nome: 'Pomada', foraDeVenda: 1 },
    ]);
  });

  describe('totals', () => {
    // Moves a line to company 2 and to part 11 of the order. Both fields go together, as one query
    // below groups by company and another is asked for part 11.
    const FILIAL = { empresaId: 2, pedidoTempMultiempresaId: 11 };
    // Two lines of 3 units give 6 × 10 = 60 gross and 6 × 8 = 48 net. The refund is 3 × 1 + 3 × 2
    // = 9, and the financial discount 5% of 48 = 2.4. The commission is 5 + 5 = 10, since it
    // belongs to the whole line and is not multiplied by units. The company is the lowest number
    // among the lines.
    const SOMA = {
      totalBruto: 60,
      valorLiquido: 48,
      valorST: 6,
      valorProdutoRessarcimento: 9,
      totalComissao: 10,
      totalFinanceiro: 2.4,
      empresaId: 1,
    };

    beforeEach(async () => {
      const vendida = { valorComissao: 5, percentualDescontoFinanceiro: 5, valorRepasse: 2, despAcessoriasItem: 4 };
      await insere(
        'item_pedido_temp',
        linha({
          ...vendida,
          fatorConversao: 12,
          valorProdutoRessarcimento: 1,
          valorVerbaConsumido: -4,
          valorVerbaGerado: 0,
        }),
        linha({
          ...vendida,
          ...FILIAL,
          valorProdutoRessarcimento: 2,
          valorVerbaConsumido: 0,
          valorVerbaGerado: 7,
        }),
        linha({ pedidoTempId: 2 }),
      );
    });

    // With the volume flag the factor 12 turns the first line's 3 into 36 units, while the second
    // stays at 3. That makes 39 units: 390 gross, 312 net and 36 × 1 + 3 × 2 = 42 refund, with the
    // commission still 10. The free zone sum adds 4 once per line, giving 8; the weight case gives
    // 12 and 24, which are 2 and 4 over six units.
    it.each([
      { caso: 'plain', flags: {}, soma: SOMA },
      {
        caso: 'volume',
        flags: { usaRegraVolumeSankhya: true },
        soma: {
          ...SOMA,
          totalBruto: 390,
          valorLiquido: 312,
          valorST: 39,
          valorProdutoRessarcimento: 42,
          totalFinanceiro: 15.6,
        },
      },
      { caso: 'free zone', flags: { utilizaRegraZonaFranca: true }, soma: { ...SOMA, somaDespAcessoriasItem: 8 } },
      { caso: 'weight', flags: { calculaStIpiPesoProduto: true }, soma: { ...SOMA, ipiTotal: 12, pesoTotal: 24 } },
    ])('follow the rules of the account: $caso', async ({ flags, soma }) => {
      // Setting the flags after the repository was created still works, because the unit
      // expression is built anew for every query. They must be set before the call, though.
      TestBed.inject(ValidaFlagsUtil).define(flags);
      // `toEqual` also rejects further columns that hold a value, so the extra sums may appear
      // just in the cases whose flag asks for them.
      expect(await itens.getTotalPedido(1)).toEqual([soma]);
    });

    // The added line gives company 2 four units, hence 40 gross. Part 11 then totals 3 × (8 + 1) +
    // 1 × (8 + 2) = 37 with ST, of which 3 × 1 + 1 × 2 = 5 is ST.
    it('come once for each company', async () => {
      await insere(
        'item_pedido_temp',
        linha({ ...FILIAL, quantidadeComprada: 1, valorSt: 2, valorVerbaConsumido: -1, valorVerbaGerado: 2 }),
      );
      expect((await itens.getTotalPedido(1, true)).map((t) => [t.empresaId, t.totalBruto])).toEqual([
        [1, 30],
        [2, 40],
      ]);
      expect(await itens.getSomaTotalItensPedidoMultiEmpresa(11)).toEqual([
        { quantidadeItens: 2, totalPedido: 37, stTotal: 5, totalVerbaGerada: 9, totalVerbaConsumida: -1 },
      ]);
      expect(await itens.getItensResumoTotalMultiEmpresa(1)).toEqual([
        { empresaId: 1, quantidadeComprada: 3, valorVerbaGerado: 0, valorVerbaConsumido: -4 },
        { empresaId: 2, quantidadeComprada: 4, valorVerbaGerado: 9, valorVerbaConsumido: -1 },
      ]);
    });

    // An SQL aggregate without GROUP BY returns one row even over no lines, with its sums null;
    // with GROUP BY there is no group and so no row. Callers of the first form must expect null,
    // not 0.
    it('of an order without lines are one row of nothing, or no row for companies', async () => {
      expect(await itens.getTotalPedido(3)).toMatchObject([{ totalBruto: null, valorLiquido: null }]);
      expect(await itens.getTotalPedido(3, true)).toEqual([]);
    });
  });

  describe('price tables', () => {
    beforeEach(async () => {
      // Number 5 exists in both companies, so a price table is identified by its number together
      // with the company. A join on the number alone would count lines twice.
      await insere(
        'TABELA_PRECO',
        { id: 5, empresaId: 1, descricao: 'Varejo', valorMinimoPedido: 100 },
        { id: 5, empresaId: 2, descricao: 'Varejo filial', valorMinimoPedido: 20 },
        { id: 6, empresaId: 1, descricao: 'Atacado', valorMinimoPedido: 0 },
        { id: 7, empresaId: 1, descricao: 'De outro pedido', valorMinimoPedido: 0 },
      );
      await insere(
        'item_pedido_temp',
        linha({ valorVerbaGerado: 3, valorVerbaConsumido: 0 }),
        linha({ produtoId: 12, tabelaPrecoId: 6, valorVerbaGerado: 0, valorVerbaConsumido: -1 }),
        linha({ produtoId: 21, valorVerbaGerado: 2, valorVerbaConsumido: 0 }),
        linha({ produtoId: 99 }),
        linha({ produtoId: 12, empresaId: 2 }),
        linha({ pedidoTempId: 2, tabelaPrecoId: 7 }),
      );
    });

    // The line of product 99 appears in neither summary: Varejo has 2 lines worth 48, not 3 worth
    // 72. The last figure adds allowance generated and consumed, the latter being negative: Alfa
    // has 3 − 1 = 2.
    it.each([
      {
        caso: 'policy',
        chave: 'tabPreco.descricao' as const,
        linhas: [
          ['Atacado', 1, 24, -1],
          ['Varejo', 2, 48, 5],
        ],
      },
      {
        caso: 'supplier when nothing was chosen',
        chave: '' as const,
        linhas: [
          ['Alfa', 2, 48, 2],
          ['Beta', 1, 24, 2],
        ],
      },
    ])('are summed up by $caso', async ({ chave, linhas }) => {
      // The first 1 is the company, the last one the order.
      const resumo = await itens.findAllResumoItensPoliticasFornecedor(1, chave, 1);
      expect(
        resumo.map((r) => [
          chave ? r.nomePolitica : r.nomeFabricante,
          r.itens,
          r.valorTotalItens,
          r.totalVerbaGeradaConsumida,
        ]),
      ).toEqual(linhas);
    });

    // Leaving out the order adds Alfa's line from order 2, making 3. The line of company 2 stays
    // out in both calls.
    it('are summed up for one supplier, of one order or of all', async () => {
      expect(await itens.findAllResumoItensPoliticasFornecedor(1, 'fab.nome', 1, 'Alfa')).toMatchObject([{ itens: 2 }]);
      expect(await itens.findAllResumoItensPoliticasFornecedor(1, 'fab.nome', undefined, 'Alfa')).toMatchObject([
        { itens: 3 },
      ]);
    });

    it('with a minimum are named with the value of their lines', async () => {
      expect(await itens.findAllTabPrecoItemPedido(1)).toEqual([
        { empresaId: 1, tabelaPrecoId: 5, descricao: 'Varejo' },
        { empresaId: 1, tabelaPrecoId: 6, descricao: 'Atacado' },
        { empresaId: 2, tabelaPrecoId: 5, descricao: 'Varejo filial' },
      ]);
      // Added after the first check, which would otherwise list this table too. Its line has bonus
      // units but no bought ones, so the table is left out although it has a minimum.
      await insere('TABELA_PRECO', { id: 8, empresaId: 1, descricao: 'Só de bônus', valorMinimoPedido: 150 });
      await insere('item_pedido_temp', linha({ tabelaPrecoId: 8, quantidadeComprada: 0, quantidadeBonificada: 2 }));
      // Here the line of the missing product does count, as no product is joined: three lines of
      // 24 make 72 for Varejo. Atacado drops out because its minimum is 0.
      expect(await itens.getValorMinimoCondicao(1)).toMatchObject([
        { empresaId: 1, tabelaPrecoId: 5, valorLiquido: 72, valorST: 9, valorMinimoPedido: 100 },
        { empresaId: 2, tabelaPrecoId: 5, valorLiquido: 24, valorST: 3, valorMinimoPedido: 20 },
      ]);
    });
  });

  describe('average term', () => {
    const PRECO = { produtoId: 11, tabelaPrecoId: 5, empresaId: 1 };

    beforeEach(async () => {
      // The client of order 1 has an average term of 45 days, which acts both as the last fallback
      // and as the upper limit.
      await insere('pedido_temp', { id: 1, clienteId: 5 }, { id: 2, clienteId: 6 });
      await insere('cliente_financeiro', { clienteId: 5, prazoMedio: 45 }, { clienteId: 6, prazoMedio: 5 });
      // The same product elsewhere, first in the table.
      const alheio = { quantidadePrazoMaximo: 10, linhaId: 4 };
      // Inserted first to get the lowest ids. The query takes the lowest id among the prices of a
      // line, so without its company or table condition it would pick one of these, with 10 days.
      await insere(
        'TABELA_PRECO_PRODUTO',
        { ...PRECO, ...alheio, empresaId: 2 },
        { ...PRECO, ...alheio, tabelaPrecoId: 6 },
      );
      await insere('item_pedido_temp', linha({ pedidoTempId: 2, promocaoId: 8 }));
      // Promotion 7 lifts the client's limit and 8 does not. Number 9 lifts it in company 2 alone,
      // which must not help a line of company 1.
      await insere(
        'promocao',
        { id: 7, empresaId: 1, ignorarLimitePrazo: 'S' },
        { id: 8, empresaId: 1, ignorarLimitePrazo: 'N' },
        { id: 9, empresaId: 1, ignorarLimitePrazo: 'N' },
        { id: 9, empresaId: 2, ignorarLimitePrazo: 'S' },
      );
      const daMatriz = { empresaId: 1, produtoId: 11 };
      // A term of 0 counts as none, so promotion 7 leaves the term to the price. The repeated 30
      // must not make a line weigh twice, and 40 and 44 belong to another product and another
      // company: the highest term is taken, so they would win if they matched.
      await insere(
        'promocao_produto',
        { ...daMatriz, promocaoId: 7, prazo: 0 },
        { ...daMatriz, promocaoId: 8, prazo: 30 },
        { ...daMatriz, promocaoId: 8, prazo: 30 },
        { ...daMatriz, promocaoId: 8, prazo: 40, produtoId: 12 },
        { ...daMatriz, promocaoId: 8, prazo: 44, empresaId: 2 },
      );
    });

    // In the weighted case one unit weighs 8 at 30 days and three weigh 24 at 45: (240 + 1080) /
    // 32 = 41.25, cut to 41. Product 12 has no price row, so the join drops its line and the
    // average is null.
    it.each([
      { caso: 'the client without another term', linhas: [{}], prazo: 45 },
      { caso: 'the price, up to the client', maximo: 60, linhas: [{}], prazo: 45 },
      { caso: 'the price, without limit', maximo: 60, linhas: [{ promocaoCmvId: 7 }], prazo: 60 },
      { caso: 'the price, whatever another company allows', maximo: 60, linhas: [{ promocaoCmvId: 9 }], prazo: 45 },
      { caso: 'the promotion', maximo: 60, linhas: [{ promocaoId: 8 }], prazo: 30 },
      // Its `promocaoCmvId` is a row's, here one that equals the number of another promotion.
      {
        caso: 'the promotion in PIRETH',
        integracao: 'PIRETH',
        linhas: [{ promocaoId: 8, promocaoCmvId: 7 }],
        prazo: 30,
      },
      {
        caso: 'all lines by value, cut to days',
        linhas: [{ promocaoId: 8, quantidadeComprada: 1 }, {}],
        prazo: 41,
      },
      { caso: 'no line with a price', linhas: [{ produtoId: 12 }], prazo: null },
    ])('comes from $caso', async ({ integracao = 'SAP', maximo = 0, linhas, prazo }) => {
      // Wholesale and retail have a price each.
      await insere(
        'TABELA_PRECO_PRODUTO',
        { ...PRECO, quantidadePrazoMaximo: maximo, atacadoVarejo: 1 },
        { ...PRECO, quantidadePrazoMaximo: maximo, atacadoVarejo: 2 },
      );
      await insere('item_pedido_temp', ...linhas.map(linha));
      expect(await itens.findPrazoMedioPedidoSAP(1, integracaoDe(integracao, ''))).toEqual([{ prazoMedio: prazo }]);
    });

    // Promotion 7 does not lift the limit here: the first line's 60 days are held to 45. The
    // second has 30 from its promotion, and with equal weights the result is 37.5; without the
    // limit it would be 45.
    it('of a super offer keeps its decimals and the limit', async () => {
      await insere('tabela_preco_produto_so', { ...PRECO, quantidadePrazoMaximo: 60 });
      await insere('item_pedido_super_oferta_temp', linha({ promocaoCmvId: 7 }), linha({ promocaoId: 8 }));
      const ofertas = TestBed.inject(ItemPedidoSuperOfertaTempRepository);
      expect(await ofertas.findPrazoMedioPedidoSAP(1)).toEqual([{ prazoMedio: 37.5 }]);
    });

    it('allowed by the chosen term counts only lines that have days for it', async () => {
      await insere('TABELA_PRECO_PRODUTO', { ...PRECO, linhaId: 3 }, { ...PRECO, linhaId: 3, atacadoVarejo: 2 });
      const dias = { tabelaPrecoId: 5, prazoId: 28, linhaId: 3, diasPrazo: 20 };
      // The second and third rows belong to another product line and another price table, where
      // the near-miss prices could find them.
      await insere('PRAZO_LINHA_TABELA_PRECO', dias, { ...dias, linhaId: 4 }, { ...dias, tabelaPrecoId: 6 });
      await insere('item_pedido_temp', linha(), linha({ quantidadeComprada: 1 }), linha({ produtoId: 12 }));
      const partes = TestBed.inject(PedidoTempMultiempresaRepository);
      await insere('pedido_temp_multiempresa', { pedidoTempId: 1, tabelaPrecoId: 5, empresaId: 1 });
      const [parte] = await partes.findAllByPedido(1);
      // Net value times days, summed and not divided: 24 × 20 + 8 × 20 = 640. The two price rows
      // must not double it, and product 12 adds nothing because it has no price.
      expect(await partes.findMediaPedidoItens(parte, 28)).toBe(640);
      // No days are stored for term 30, so the result is null and not 0.
      expect(await partes.findMediaPedidoItens(parte, 30)).toBeNull();
    });
  });

  it('adds up the super offer by supplier', async () => {
    const politica = { descricao: 'Oferta', valorMinimoPedido: 50, quantidadeMinimaUnidade: 6 };
    await insere('TABELA_PRECO_SO', { id: 5, empresaId: 1, ...politica }, { id: 5, empresaId: 2, descricao: 'Filial' });
    await insere('item_pedido_super_oferta_temp', linha(), linha({ produtoId: 12 }), linha({ produtoId: 21 }));
    // The total includes ST: two Alfa lines give 6 × (8 + 1) = 54, Beta's one gives 27. The
    // minimums must come from the table of company 1, not from its namesake number in company 2.
    const totais = await TestBed.inject(ItemPedidoSuperOfertaTempRepository).findAllTotalProdutosSuperOferta(1);
    // Sorted here so that the check does not depend on the order in which the rows come back.
    expect(totais.sort((a, b) => a.fabricanteId - b.fabricanteId)).toMatchObject([
      { nomeFabricante: 'Alfa', total: 54, valorSt: 6, quantidadeComprada: 6, ...politica },
      { nomeFabricante: 'Beta', total: 27, valorSt: 3, quantidadeComprada: 3, ...politica },
    ]);
  });
});
