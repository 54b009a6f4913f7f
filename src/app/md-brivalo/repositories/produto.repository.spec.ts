/*
 * Runs the product queries against a test database that is opened anew before each test, and pins
 * down which products come back, in which order and with what stock. Account flags are set through
 * `ValidaFlagsUtil` before a query, since the same call gives other results under other flags. The
 * groups for stock, search and stock rows each add their own seed in a nested `beforeEach`; the
 * tests after them insert all they need themselves. Many seeds contain rows that must not show up,
 * such as those of another order, company or seller, so changing a seed can empty a test of its
 * meaning.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import type { FlagsDaConta } from '../../public/conta/flags-da-conta';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import type { PedidoTempModel } from '../model/pedido.model';
import { PedidoTempUtil } from './pedido-temp.util';
import type { FiltroProdutos } from './filtro-produtos';
import { ProdutoRepository } from './produto.repository';

/**
 * Order 90 of client 5 in company 1 unless a test says otherwise. The seeds use these ids for the
 * order's own lines and client, so they have to change together.
 */
const pedido = (dados: Partial<PedidoTempModel> = {}) =>
  ({ id: 90, clienteId: 5, empresaId: 1, ...dados }) as PedidoTempModel;

describe('ProdutoRepository', () => {
  let produtos: ProdutoRepository;
  const flags = (f: Partial<FlagsDaConta>) => TestBed.inject(ValidaFlagsUtil).define(f);
  const ids = (linhas: { id: number }[]) => linhas.map((l) => l.id);

  beforeEach(async () => {
    await abreBancoDeTeste();
    produtos = TestBed.inject(ProdutoRepository);
  });

  describe('stock', () => {
    beforeEach(async () => {
      await insere('PRODUTO', { id: 1, nome: 'GAZE' });
      // `estoqueTotal` is 99 on each batch, unlike any sum of the quantities, so a result shows
      // which of the two it was taken from.
      await insere(
        'estoque_lote',
        { produtoId: 1, empresaId: 1, quantidade: 6, estoqueTotal: 99 },
        { produtoId: 1, empresaId: 1, quantidade: 4, estoqueTotal: 99 },
        { produtoId: 1, empresaId: 2, quantidade: 20, estoqueTotal: 99 },
      );
      // Orders 10, 11, 12 and 14 hold stock, whatever their status. Order 13 has a
      // `retornoPedidoId` and holds none, and neither does order 90, which is the one being
      // edited. The large quantities of these two, 50 and 60, would show at once if they were
      // counted.
      await insere(
        'pedido_temp',
        { id: 10, empresaId: 1, statusPedido: 2 },
        { id: 11, empresaId: 1, statusPedido: 0 },
        { id: 12, empresaId: 1, statusPedido: 1 },
        { id: 13, empresaId: 1, statusPedido: 1, retornoPedidoId: 700 },
        // An order of two companies.
        { id: 14, empresaId: 1, statusPedido: 2 },
        { id: 90, empresaId: 1, statusPedido: 2 },
      );
      const linha = (pedidoTempId: number, quantidadeComprada: number, empresaId = 1) => ({
        pedidoTempId,
        quantidadeComprada,
        empresaId,
        produtoId: 1,
      });
      await insere(
        'item_pedido_temp',
        linha(10, 3),
        linha(11, 2),
        linha(12, 4),
        linha(13, 50),
        linha(14, 5, 2),
        linha(90, 60),
      );
      TestBed.inject(PedidoTempUtil).pedidoTemp.set(pedido());
    });

    const RETEM = { retemEstoquePedidosTemporarios: true };
    // Company 1 has 6 + 4 = 10, and with company 2 it is 30. Other orders hold 3 + 2 + 4 + 5 = 14,
    // which leaves 10 - 14 = -4 and a total of 99 - 14 = 85. Held by company, the 5 that order 14
    // takes from company 2 no longer count, so 10 - 9 = 1 and 99 - 9 = 90.
    it.each([
      { caso: 'all batches of the companies', empresas: '1', estoque: 10 },
      { caso: 'of several companies', empresas: '1,2', estoque: 30 },
      {
        caso: 'less what other orders hold, may turn negative',
        empresas: '1',
        f: RETEM,
        estoque: -4,
        estoqueTotal: 85,
      },
      {
        caso: 'holds by company',
        empresas: '1',
        f: { ...RETEM, negociaEstoqueDistinto: true },
        estoque: 1,
        estoqueTotal: 90,
      },
    ])('$caso', async ({ empresas, f = {}, estoque, estoqueTotal = 99 }) => {
      flags(f);
      expect(await produtos.findAllMultiEmpresaComFiltro({}, empresas, pedido())).toMatchObject([
        { id: 1, estoque, estoqueTotal },
      ]);
    });

    // The total is then the sum of the batches and not the 99 stored on them, and what other
    // orders hold comes off it too: 10 - 14 = -4.
    it('is summed for accounts that show the total', async () => {
      flags({ somaEstoqueLoteTotal: true, ...RETEM });
      expect(await produtos.findAllMultiEmpresaComFiltro({}, '1', pedido())).toMatchObject([{ estoqueTotal: -4 }]);
    });

    // Client 5 is linked to company 2 only, so of both companies just its 20 remain. Asking for
    // company 1 alone leaves no company at all, and the product disappears instead of showing a
    // stock of 0.
    it("counts only the companies of the order's client", async () => {
      flags({ utilizaClienteEmpresa: true });
      await insere('cliente_empresa', { clienteId: 5, empresaId: 2 }, { clienteId: 6, empresaId: 1 });
      expect(await produtos.findAllMultiEmpresaComFiltro({}, '1,2', pedido())).toMatchObject([{ estoque: 20 }]);
      expect(await produtos.findAllMultiEmpresaComFiltro({}, '1', pedido())).toEqual([]);
    });

    // Here the batches are not added up: company 1 gives one row of 6 and one of 4. Company 3 has
    // no batch, yet the product stays with a stock of 0, and a product without supplier gets a
    // fixed text as its supplier's name.
    it('stands beside every product, batch by batch', async () => {
      const semFabricante = { id: 1, nomeFabricante: 'FABRICANTE NÃO INFORMADO' };
      const estoqueDe = (empresaId: number) => produtos.findAllWithEmpresaSemFiltro(empresaId);
      expect(await estoqueDe(1)).toMatchObject([6, 4].map((estoque) => ({ ...semFabricante, estoque })));
      expect(await estoqueDe(3)).toMatchObject([{ ...semFabricante, estoque: 0 }]);
      expect(await produtos.findAllByTodosProdutos()).toMatchObject([{ id: 1, nome: 'GAZE', preco: null }]);
    });

    // The 10 in stock pass the filter at first. Once held quantities count, at least 14 are taken
    // by other orders and the product drops out.
    it('filters by what is left', async () => {
      expect(await produtos.findAllMultiEmpresaComFiltro({ apenasComEstoque: true }, '1')).toHaveLength(1);
      flags(RETEM);
      expect(await produtos.findAllMultiEmpresaComFiltro({ apenasComEstoque: true }, '1')).toHaveLength(0);
    });
  });

  describe('search', () => {
    // A chip that carries an option: it looks for a supplier by name, where a chip without one
    // looks among product names and barcodes.
    const AGIL = { texto: 'Laboratório Ágil', opcao: 'Forn' } as const;

    beforeEach(async () => {
      await insere('fabricante', { id: 1, nome: 'Laboratório Ágil' }, { id: 2, nome: 'Beta' });
      // The word for water is spread on purpose: in the name of 101 with an accent, in the name of
      // 103 without one, and in 102 only as active ingredient. Product 104 gets no batch, so it
      // must be absent from the lists and the count, and only `findByIds` returns it.
      await insere(
        'PRODUTO',
        {
          id: 101,
          nome: 'ÁGUA OXIGENADA 10% 100ML',
          codigoBarra: '789001',
          fabricanteId: 1,
          nomeGrupoProduto: 'HIGIENE',
          codigoLinha: '10',
        },
        {
          id: 102,
          nome: 'ALGODÃO SABUGUEIRO',
          principioAtivo: 'AGUA',
          codigoBarra: '7891000315507',
          fabricanteId: 2,
          codigoLinha: '20',
          perfilProduto: 1,
        },
        {
          id: 103,
          nome: 'SABONETE DE AGUA 0,5L',
          descricaoMarca: 'Ágil',
          fabricanteId: 2,
          nomeGrupoProduto: 'HIGIENE',
          perfilProduto: 2,
        },
        { id: 104, nome: 'SEM ESTOQUE' },
      );
      // The dates lie around 2026-05-01, from which the test for new products starts: 101 came in
      // the day before and 103 on the day itself. Product 102 came in later, but was sold in
      // February and so is not new.
      const entradas = { 101: '2026-04-30', 102: '2026-05-02', 103: '2026-05-01' };
      await insere(
        'estoque_lote',
        ...Object.entries(entradas).map(([produtoId, dataEntrada]) => ({
          produtoId: Number(produtoId),
          empresaId: 1,
          quantidade: 5,
          dataEntrada,
        })),
      );
      await insere('pedido', { id: 1, dataPedido: '2026-02-01' });
      await insere('item_pedido', { pedidoId: 1, produtoId: 102 });
      // Promotion 7 exists in both companies with different products. Searching company 1 for the
      // name used in company 2 must find nothing.
      await insere(
        'promocao',
        { id: 7, empresaId: 1, descricao: 'Verão', dataHoraFim: '2026-06-30 23:59:59' },
        { id: 7, empresaId: 2, descricao: 'Inverno', dataHoraFim: '2026-06-30 23:59:59' },
      );
      await insere(
        'promocao_produto',
        { promocaoId: 7, empresaId: 1, produtoId: 103 },
        { promocaoId: 7, empresaId: 2, produtoId: 102 },
      );
      await insere(
        'TABELA_PRECO',
        { id: 3, empresaId: 1, descricao: 'ATACADO', promocional: 1 },
        { id: 4, empresaId: 2, descricao: 'VAREJO' },
      );
      await insere(
        'TABELA_PRECO_PRODUTO',
        { tabelaPrecoId: 3, empresaId: 1, produtoId: 101 },
        { tabelaPrecoId: 4, empresaId: 2, produtoId: 101 },
      );
      await insere('NC_RECOMENDACAO', { argumentoId: 1, clienteId: 5, produtoId: 102 });
    });

    // Texts are compared without case and accents, and all words have to occur, in whatever order.
    // A leading zero on a typed barcode does not matter: 07891000315507 finds 7891000315507. Chips
    // widen the result among themselves, while text typed beside them narrows it: the two chips
    // give 101 and 102, and "100ml" leaves 101. An empty chip adds nothing. An unknown order gives
    // the same list as none. Without a chosen order, names that begin with the text come first, so
    // "sab" puts SABONETE before ALGODÃO SABUGUEIRO; sorting by name turns that around.
    it.each<{ caso: string; filtro: FiltroProdutos; esperado: number[] }>([
      { caso: 'no filter: by name, whatever its accents', filtro: {}, esperado: [101, 102, 103] },
      { caso: 'name, without case and accents', filtro: { texto: 'agua' }, esperado: [101, 103] },
      { caso: 'name, at its start', filtro: { texto: 'agua', comecaCom: true }, esperado: [101] },
      { caso: 'a typed % stands for itself', filtro: { texto: '10%' }, esperado: [101] },
      { caso: 'code', filtro: { texto: '102', opcoes: ['Cód'] }, esperado: [102] },
      { caso: 'code, among the names', filtro: { texto: '102' }, esperado: [102] },
      { caso: 'barcode, among the names', filtro: { texto: '07891000315507' }, esperado: [102] },
      { caso: 'barcodes as chips', filtro: { descricoes: [{ texto: '7891000315507' }, AGIL] }, esperado: [101, 102] },
      { caso: 'several options', filtro: { texto: 'agua', opcoes: ['Desc', 'P.A'] }, esperado: [101, 102, 103] },
      { caso: 'supplier or brand', filtro: { texto: 'agil', opcoes: ['Forn', 'Desc. Marca'] }, esperado: [101, 103] },
      { caso: 'promotion of the right company', filtro: { texto: 'verao', opcoes: ['Prom'] }, esperado: [103] },
      { caso: 'promotion of another company', filtro: { texto: 'inverno', opcoes: ['Prom'] }, esperado: [] },
      { caso: 'words in any order', filtro: { texto: '100ml  agua' }, esperado: [101] },
      { caso: 'words without the signs between them', filtro: { texto: 'agua+10%/100' }, esperado: [101] },
      { caso: 'a point for a comma', filtro: { texto: 'agua 0.5l' }, esperado: [103] },
      { caso: 'words of a chip', filtro: { descricoes: [{ texto: '100ml agua' }] }, esperado: [101] },
      { caso: 'any chip', filtro: { descricoes: [{ texto: 'ALGOD' }, { texto: '' }, AGIL] }, esperado: [101, 102] },
      { caso: 'a chip is the exact name', filtro: { descricoes: [{ ...AGIL, texto: 'Ágil' }] }, esperado: [] },
      { caso: 'chips and text', filtro: { descricoes: [{ texto: 'ALGOD' }, AGIL], texto: '100ml' }, esperado: [101] },
      { caso: 'what is new', filtro: { novosDesde: '2026-05-01' }, esperado: [103] },
      { caso: 'group and text', filtro: { nomeGrupoProduto: 'HIGIENE', texto: 'sab' }, esperado: [103] },
      { caso: 'price table', filtro: { tabelaPreco: 'ATACADO' }, esperado: [101] },
      { caso: 'price table of another company', filtro: { tabelaPreco: 'VAREJO' }, esperado: [] },
      { caso: 'recommendation', filtro: { recomendacao: { argumentoId: 1, clienteId: 5 } }, esperado: [102] },
      { caso: 'order', filtro: { ordem: 'fornecedor' }, esperado: [102, 103, 101] },
      { caso: 'an unknown order', filtro: { ordem: '1; DROP TABLE PRODUTO' }, esperado: [101, 102, 103] },
      { caso: 'page', filtro: { limite: 1, offset: 1 }, esperado: [102] },
      { caso: 'names that begin with it first', filtro: { texto: 'sab' }, esperado: [103, 102] },
      { caso: 'the same page by page', filtro: { texto: 'sab', limite: 1 }, esperado: [103] },
      { caso: 'in the order chosen', filtro: { texto: 'sab', ordem: 'nome' }, esperado: [102, 103] },
    ])('$caso', async ({ filtro, esperado }) => {
      // The exact array is compared, so each case checks the order as well as the selection.
      expect(ids(await produtos.findAllMultiEmpresaComFiltro(filtro, '1'))).toEqual(esperado);
    });

    // "gotas" and even the unfinished "Got" find the short form GTS, and "solução" finds SOL. The
    // short form has to stand as a word of its own: SOLDARA and SOLÚVEL begin with SOL too, but
    // 203 is not found. "susp" still finds SUSPENSÃO by the beginning of the word.
    it.each([
      { texto: 'gotas', esperado: [201] },
      { texto: 'Got', esperado: [201] },
      { texto: 'dexa solução', esperado: [202] },
      { texto: 'susp', esperado: [204] },
    ])('$texto finds what names write in another way, as a whole word', async ({ texto, esperado }) => {
      // The position in the list gives the id, from 201 on, so a new name belongs at the end.
      const nomes = ['DIPIRONA GTS 20ML', 'DEXA SOL 10MG/ML', 'DEXA SOLDARA SOLÚVEL', 'AMOXICILINA SUSPENSÃO'];
      const novos = nomes.map((nome, i) => ({ id: 201 + i, nome }));
      await insere('PRODUTO', ...novos);
      await insere('estoque_lote', ...novos.map(({ id }) => ({ produtoId: id, empresaId: 1, quantidade: 5 })));
      expect(ids(await produtos.findAllMultiEmpresaComFiltro({ texto }, '1'))).toEqual(esperado);
    });

    it.each([
      { caso: 'bonus lines', f: { linhaDeProdutosParaBonificacao: '10:20' }, bonus: true, esperado: [101, 102] },
      { caso: 'bonus lines outside the bonus', f: { linhaDeProdutosParaBonificacao: '10' }, esperado: [101, 102, 103] },
      { caso: 'bonus without lines', bonus: true, esperado: [101, 102, 103] },
      { caso: 'profile of the client', f: { usaRegraPadraoZendara: true }, perfil: 1, esperado: [102] },
      { caso: 'profile 3 sees all', f: { usaRegraPadraoZendara: true }, perfil: 3, esperado: [101, 102, 103] },
      { caso: 'profile of other accounts', perfil: 1, esperado: [101, 102, 103] },
    ])('$caso, listed and counted alike', async ({ f = {}, bonus, perfil = 3, esperado }) => {
      flags(f);
      await insere('CLIENTE', { id: 5, perfilCliente: perfil });
      expect(ids(await produtos.findAllMultiEmpresaComFiltro({}, '1', pedido(), bonus))).toEqual(esperado);
      // All products with stock are given as promotional, so only the bonus and profile rules can
      // shorten this list, and it must equal the general one.
      const emPromocao = [101, 102, 103];
      expect(
        ids(await produtos.findAllMultiProdutosPromocionaisComFiltro({}, '1', emPromocao, pedido(), bonus)),
      ).toEqual(esperado);
      // The count has to follow the same rules as the lists, or paging would promise more or fewer
      // products than there are.
      expect(await produtos.countAllProdutos(pedido(), bonus)).toEqual([{ qutProdutos: esperado.length }]);
    });

    // The given ids select but do not sort: by name 102 comes before 103, so the second page of
    // one product is 103. An empty list of ids means no products, not all of them.
    it('lists what is in promotion, page by page', async () => {
      const pagina = { limite: 1, offset: 1 };
      expect(ids(await produtos.findAllMultiProdutosPromocionaisComFiltro(pagina, '1', [103, 102]))).toEqual([103]);
      expect(await produtos.findAllMultiProdutosPromocionaisComFiltro({}, '1', [])).toEqual([]);
    });

    it("completes given products with marks, validity and the order's first line", async () => {
      // Price table 3 now exists in both companies. The end date is expected from the one in
      // company 2, which is the order's company.
      await insere('TABELA_PRECO', { id: 3, empresaId: 2, dataHoraFim: '2026-01-01' });
      await insere('item_pedido', { produtoId: 101 });
      // The suggestion stands twice, and 104 must still come back as one row.
      await insere('PRODUTO_SUGESTAO', { produtoId: 104 }, { produtoId: 104 });
      const linha = { produtoId: 101, pedidoTempId: 90, empresaId: 1 };
      await insere(
        'item_pedido_temp',
        { ...linha, pedidoTempId: 91 },
        { ...linha, promocaoCmvId: 7 },
        { ...linha, promocaoId: 7 },
      );
      expect(await produtos.findByIds([101, 104], pedido({ empresaId: 2, tabelaPrecoId: 3 }))).toMatchObject([
        { id: 101, itemPedidoTempId: 2, descricaoPromocao: 'Verão', positivado: 1, sugestao: 0, promocional: 1 },
        { id: 104, itemPedidoTempId: null, estoque: null, sugestao: 1, promocional: 0, dataHoraFim: '2026-01-01' },
      ]);
      // Without an order there is neither a line nor a price table to take an end date from.
      expect(await produtos.findByIds([101])).toMatchObject([{ itemPedidoTempId: null, dataHoraFim: null }]);
      // All batches are in company 1. Limited to company 2, the products stay and only their stock
      // becomes null.
      expect(await produtos.findByIds([101, 104], undefined, undefined, '2')).toMatchObject([
        { id: 101, estoque: null },
        { id: 104, estoque: null },
      ]);
    });
  });

  describe('stock rows', () => {
    beforeEach(async () => {
      await insere('PRODUTO', { id: 1, nome: 'GAZE' }, { id: 2, nome: 'LUVA' });
      await insere('empresa', { id: 1, fantasia: 'SUL' }, { id: 2, fantasia: 'NORTE' });
      const lote = { produtoId: 1, empresaId: 1, codLocal: 'A', lote: '007', validadeLote: '2027-01-01' };
      // Place A of company 1 has two rows of the same batch, with 0 and 8. The one of 05-31
      // carries a time, to test the end of a period, and the row of company 2 has no entry date.
      await insere(
        'estoque_lote',
        { ...lote, quantidade: 0, dataEntrada: '2026-05-01' },
        { ...lote, quantidade: 8, dataEntrada: '2026-05-31 10:00:00' },
        { ...lote, quantidade: 3, codLocal: 'B', lote: '8', dataEntrada: '2026-06-01' },
        { ...lote, quantidade: 2, empresaId: 2 },
      );
    });

    it('lists a product once for each company and place, with the stock there', async () => {
      TestBed.inject(ValidaFlagsUtil).define({ somaEstoqueLoteTotal: true });
      const locais = await produtos.findAllWithEmpresa('1,2');
      // The rows of one place are added up, 0 + 8 = 8, but places and companies stay apart. LUVA
      // has no batch and does not appear.
      expect(locais.map((l) => [l.empresaDescricao, l.estoque, l.estoqueTotal])).toEqual([
        ['SUL', 8, 8],
        ['SUL', 3, 3],
        ['NORTE', 2, 2],
      ]);
      expect(await produtos.findAllWithEmpresa('2')).toMatchObject([{ id: 1, estoque: 2, nomeFabricante: null }]);
    });

    it('lists what is counted on a shelf, or what texts find, and marks the goals of the seller', async () => {
      // "789" finds product 3 by the start of its barcode and product 789 by its code; a second
      // text narrows this to 3. LUVA 10 is there to show that the sign in "10%" is taken
      // literally.
      await insere('PRODUTO', { id: 3, nome: 'ÁGUA 10%', codigoBarra: '789001' }, { id: 789, nome: 'LUVA 10' });
      await insere('estoque_lote', { produtoId: 3, empresaId: 2 }, { produtoId: 789, empresaId: 2 });
      // Goals name the product by its text and not its id. The same goal stands twice and must not
      // double the row, and the goal of seller 58 must not mark LUVA 10 for seller 57.
      await insere('META_PRODUTO', { vendedorId: 57, produto: 'ÁGUA 10%' }, { vendedorId: 57, produto: 'ÁGUA 10%' });
      await insere('META_PRODUTO', { vendedorId: 58, produto: 'LUVA 10' });
      // Product 789 has a finished count, so the list of what is being counted leaves it out.
      await insere('CONTAGEM_PRODUTO_TEMP', { produtoId: 1 }, { produtoId: 3 }, { produtoId: 789, finalizada: 1 });
      const acha = async (...textos: string[]) => ids(await produtos.findAllWithEmpresa('2', { textos }));
      expect(await acha('789')).toEqual([3, 789]);
      expect(await acha('789', 'agua')).toEqual([3]);
      expect(await acha('10%')).toEqual([3]);
      expect(await produtos.findAllWithEmpresa('2', { apenasContados: true, vendedorId: 57 })).toMatchObject([
        { id: 3, temMetaAssociada: 1 },
        { id: 1, temMetaAssociada: 0 },
      ]);
      expect(await produtos.findAllWithEmpresa('2', { vendedorId: 57 })).toMatchObject([
        { id: 3 },
        { id: 1 },
        { id: 789, temMetaAssociada: 0 },
      ]);
    });

    it('lists what came in, up to the end of the last day, page by page', async () => {
      await insere('fabricante', { id: 9, nome: 'ÁGIL' });
      await insere('PRODUTO', { id: 3, nome: 'ÁLCOOL', fabricanteId: 9 });
      await insere('estoque_lote', { produtoId: 3, empresaId: 2, quantidade: 5, dataEntrada: '2026-05-02' });
      // Entries are told apart by their quantities alone, which are all different in this seed.
      const entradas = async (filtro: object, empresas = '1,2') =>
        (await produtos.findAllByEntradas('2026-05-01', '2026-05-31', filtro, empresas)).map((l) => l.estoque);
      // The row of 05-31 at 10:00 counts, though as text it sorts after the bare date 2026-05-31.
      // The 3 of June and the batch without a date stay out. An entry with quantity 0 is still an
      // entry.
      expect(await entradas({})).toEqual([5, 0, 8]);
      expect(await entradas({ limite: 2, offset: 1 })).toEqual([0, 8]);
      expect(await entradas({}, '2')).toEqual([5]);
      expect(await entradas({ texto: 'gaz' })).toEqual([0, 8]);
      // The text is searched in the supplier's name too, since ÁLCOOL itself does not contain it.
      expect(await entradas({ texto: 'agil' })).toEqual([5]);
      expect(await entradas({ texto: 'luva' })).toEqual([]);
    });

    // An undefined batch means no filter, while null asks for batches without a number, of which
    // there are none here. The two rows of batch 007 in SUL come out as one.
    it.each([
      { caso: 'each batch once', args: [], lotes: ['NORTE 007', 'SUL 007', 'SUL 8'] },
      { caso: 'one company', args: [1], lotes: ['SUL 007', 'SUL 8'] },
      { caso: 'one batch', args: [undefined, '007'], lotes: ['NORTE 007', 'SUL 007'] },
      { caso: 'a batch without a number', args: [undefined, null], lotes: [] },
    ] as { caso: string; args: [number?, (string | null)?]; lotes: string[] }[])(
      'batches: $caso',
      async ({ args, lotes }) => {
        const linhas = await produtos.findAllByEstoqueLote(1, ...args);
        expect(linhas.map((l) => `${l.fantasia} ${l.lote}`)).toEqual(lotes);
      },
    );

    // Company 1 has rows of 0, 8 and 3, and the 0 must not appear.
    it('leaves out empty batches where the account wants it', async () => {
      flags({ usaRegraPadraoZendara: true });
      expect((await produtos.findAllByEstoqueLote(1, 1)).map((l) => l.quantidade)).toEqual([8, 3]);
    });
  });

  // The order of the companies decides, not the price: while company 1 has stock its 12 wins over
  // the 10 of company 2. Only when it has none does the offer pass to company 2, together with
  // that company's own stock.
  it.each([
    { estoque: [5, 9], oferta: { promocaoOferecida: 'A - SUL', precoOfertado: 12, estoque: 5 } },
    { estoque: [0, 9], oferta: { promocaoOferecida: 'B - NORTE', precoOfertado: 10, estoque: 9 } },
  ])('shows the super offer of the first company that has the product: $estoque', async ({ estoque, oferta }) => {
    await insere('PRODUTO', { id: 1, nome: 'GEL' });
    const tabela = { id: 7, dataHoraFim: '2099-01-01', restringeCliente: 0 };
    await insere(
      'TABELA_PRECO_SO',
      { ...tabela, empresaId: 1, descricao: 'A - SUL' },
      { ...tabela, empresaId: 2, descricao: 'B - NORTE' },
    );
    for (const [i, quantidade] of estoque.entries()) {
      const doProduto = { produtoId: 1, empresaId: i + 1 };
      await insere('estoque_lote', { ...doProduto, quantidade });
      // The position gives both company and price: 12 in company 1 and 10 in company 2.
      await insere('tabela_preco_produto_so', { ...doProduto, tabelaPrecoId: 7, precoProduto: [12, 10][i] });
    }
    expect(await produtos.findAllSuperOferta({}, '1,2', pedido())).toMatchObject([oferta]);
  });

  it('lists for the basket what a logistics operator delivers for the company, at its lowest price', async () => {
    await insere('PRODUTO', ...[1, 2, 3].map((id) => ({ id, nome: `P${id}` })));
    await insere('COND_OL', { id: 1, descricao: 'OL Norte' }, { id: 2, descricao: 'OL Sul' });
    for (const produtoId of [1, 2, 3]) await insere('estoque_lote', { produtoId, empresaId: 1, quantidade: 5 });
    // The lowest price is meant after the discount: 11 less 20% is 8.80 and beats 10 without
    // discount. Product 2 is offered only for company 2 and product 3 not at all, so both are left
    // out in spite of their stock.
    await insere(
      'TABELA_PRECO_PRODUTO_OL',
      { produtoId: 1, empresaId: 1, tabelaPrecoId: 1, precoProduto: 10, percentualDesconto: 0 },
      { produtoId: 1, empresaId: 1, tabelaPrecoId: 2, precoProduto: 11, percentualDesconto: 20 },
      { produtoId: 2, empresaId: 2, tabelaPrecoId: 1, precoProduto: 10, percentualDesconto: 0 },
    );
    const daCesta = { id: 1, promocaoOferecida: 'OL Sul', precoOfertado: 11, descontoOfertado: 20, estoque: 5 };
    expect(await produtos.findAllComPoliticaOl({ limite: 50 }, pedido())).toMatchObject([daCesta]);
  });

  it('tells sold products from those not sold, by seller', async () => {
    await insere('PRODUTO', { id: 1, nome: 'A' }, { id: 2, nome: 'B' }, { id: 3, nome: 'C' });
    // The order of 05-31 at 18:00 still belongs to May, the one of 06-01 does not.
    await insere(
      'pedido',
      { id: 1, vendedorId: 57, dataPedido: '2026-05-31 18:00:00' },
      { id: 2, vendedorId: 58, dataPedido: '2026-05-01' },
      { id: 3, vendedorId: 57, dataPedido: '2026-06-01' },
    );
    // The last line has no product. In SQL a null inside a `NOT IN` list makes the condition match
    // nothing, so this row guards the list of unsold products against coming out empty.
    await insere(
      'item_pedido',
      { pedidoId: 1, produtoId: 1 },
      { pedidoId: 2, produtoId: 2 },
      { pedidoId: 3, produtoId: 3 },
      { pedidoId: 1 },
    );
    const maio = { inicio: '2026-05-01', fim: '2026-05-31' };
    expect(ids(await produtos.findAllByProdutosPositivados(maio))).toEqual([1, 2]);
    expect(ids(await produtos.findAllByProdutosPositivados(maio, 57))).toEqual([1]);
    // Product 2 was sold in May, but by seller 58, so for seller 57 it counts as not sold, as does
    // product 3 from June.
    expect(ids(await produtos.findAllByProdutosPositivados(maio, 57, false))).toEqual([2, 3]);
    expect(ids(await produtos.findAllByProdutosPositivados(maio, 57, false, { limite: 1, offset: 1 }))).toEqual([3]);
    expect(await produtos.countProdutosPositivados(maio)).toEqual({ total: 3, positivados: 2 });
    expect(await produtos.countProdutosPositivados(maio, 57)).toEqual({ total: 3, positivados: 1 });
    // The last argument narrows both figures, here to a single product that seller 57 did not
    // sell.
    expect(await produtos.countProdutosPositivados(maio, 57, '2')).toEqual({ total: 1, positivados: 0 });
  });

  it('lists what a budget gives as a bonus, with the line of this order', async () => {
    await insere('fabricante', { id: 1, nome: 'BETA' });
    await insere(
      'PRODUTO',
      { id: 1, nome: 'A', fabricanteId: 1 },
      { id: 2, nome: 'B', fabricanteId: 1 },
      { id: 3, nome: 'C' },
    );
    // Product 1 has two batches in company 1, so its stock is 5 + 5 = 10. The 70 of company 2 must
    // not be added, as the budget is asked for in company 1.
    await insere('estoque_lote', ...[1, 1, 2, 3].map((produtoId) => ({ produtoId, empresaId: 1, quantidade: 5 })));
    await insere('estoque_lote', { produtoId: 1, empresaId: 2, quantidade: 70 });
    const verba = { verbaId: 4, geraConsome: 1, multiplo: 2, valor: 1.5 };
    // Only product 1 qualifies. Product 2 has a `geraConsome` of 2 in budget 4 and its other row
    // belongs to budget 5; product 3 has stock and a matching row but no supplier.
    await insere(
      'PRODUTO_VERBA',
      { ...verba, produtoId: 1 },
      { ...verba, produtoId: 2, geraConsome: 2 },
      { ...verba, produtoId: 2, verbaId: 5 },
      { ...verba, produtoId: 3 },
    );
    // The 9 stand in another order; the expected 4 come from order 90.
    await insere(
      'item_pedido_temp',
      { produtoId: 1, pedidoTempId: 91, quantidadeBonificada: 9 },
      { produtoId: 1, pedidoTempId: 90, quantidadeBonificada: 4 },
    );
    expect(await produtos.findAllByVerba({ verbaId: 4, empresaId: 1 }, pedido())).toMatchObject([
      { id: 1, nomeFabricante: 'BETA', estoque: 10, multiplicadorVerba: 2, valorVerba: 1.5, quantidadeBonificada: 4 },
    ]);
  });
});
