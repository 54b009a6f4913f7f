/*
 * Runs the price-table and price repositories against a test database with a fixed clock. The
 * first group repeats the same cases for both pairs of tables, so the two pairs have to behave
 * alike. The second group covers only TABELA_PRECO_PRODUTO and checks which tables' prices a
 * negotiation may use, depending on the part's own table and on the client. Each test starts with
 * two companies and inserts its own tables, links and prices.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { Relogio } from '../../public/relogio';
import { TabelaPrecoProdutoSORepository } from './tabela-preco-produto-so.repository';
import { TabelaPrecoProdutoRepository } from './tabela-preco-produto.repository';
import { TabelaPrecoSORepository } from './tabela-preco-so.repository';
import { TabelaPrecoRepository } from './tabela-preco.repository';

/**
 * It ends at 05:00 on the day at whose noon the clock stands, and still has to count as valid: the
 * end day counts whole.
 */
const tabela = { empresaId: 1, dataHoraFim: '2026-05-10 05:00:00', restringeCliente: 0, acessaOutrasCondicoes: 1 };
const ids = (linhas: { id: number }[]) => linhas.map((l) => l.id);

describe('price tables', () => {
  beforeEach(async () => {
    // Providers can only be overridden before the test injector is first used, so this comes
    // before the database is opened. Month 4 is May.
    TestBed.overrideProvider(Relogio, { useValue: { agora: () => new Date(2026, 4, 10, 12, 0) } });
    await abreBancoDeTeste();
    await insere('empresa', { id: 1, razaoSocial: 'SUL' }, { id: 2, razaoSocial: 'NORTE' });
  });

  describe.each([
    {
      tabelas: 'TABELA_PRECO',
      precos: 'TABELA_PRECO_PRODUTO',
      repos: [TabelaPrecoRepository, TabelaPrecoProdutoRepository],
    },
    {
      tabelas: 'TABELA_PRECO_SO',
      precos: 'tabela_preco_produto_so',
      repos: [TabelaPrecoSORepository, TabelaPrecoProdutoSORepository],
    },
  ] as const)('$tabelas', ({ tabelas, precos, repos: [Tabelas, Precos] }) => {
    it('offers a client the valid tables of a company that are open to him', async () => {
      // Each row differs from the valid table 1 in what it tests: 2 ended the day before, 3 and 4
      // are restricted, 5 is of another company. 7 can be reached from other tables and is not
      // offered by itself, while 6, with both flags at 0, is.
      await insere(
        tabelas,
        { ...tabela, id: 1 },
        { ...tabela, id: 2, dataHoraFim: '2026-05-09 23:59:59' },
        { ...tabela, id: 3, restringeCliente: 1 },
        { ...tabela, id: 4, restringeCliente: 1 },
        { ...tabela, id: 5, empresaId: 2 },
        { ...tabela, id: 6, acessaOutrasCondicoes: 0, acessivelOutrasCondicoes: 0 },
        { ...tabela, id: 7, acessaOutrasCondicoes: 0, acessivelOutrasCondicoes: 1 },
        // What an ERP leaves empty: no end, no restriction.
        { empresaId: 1, id: 8 },
        { empresaId: 1, id: 9, dataHoraFim: '' },
      );
      // The link of table 4 names company 2 while the table is of company 1, so it must not open
      // the table to the client.
      const vinculo = { clienteId: 5, empresaId: 1 };
      await insere(
        'CLIENTE_TABELA_PRECO',
        { ...vinculo, tabelaPrecoId: 1 },
        { ...vinculo, tabelaPrecoId: 2 },
        { ...vinculo, tabelaPrecoId: 3 },
        { ...vinculo, tabelaPrecoId: 4, empresaId: 2 },
      );
      const repositorio = TestBed.inject<TabelaPrecoRepository | TabelaPrecoSORepository>(Tabelas);
      expect(ids(await repositorio.findAllWithClienteVorlan(5, 1))).toEqual([1, 3, 6, 8, 9]);
      // This list goes by the links alone: table 2 is in it though it is over, and the
      // unrestricted tables without a link are missing.
      expect(ids(await repositorio.findAllWithCliente(5))).toEqual([1, 2, 3]);
    });

    it('names table and company of each price', async () => {
      // Id 2 exists in both companies, so a join by id alone would give the price of SUL the name
      // ATACADO NORTE too.
      await insere(
        tabelas,
        { ...tabela, id: 1, descricao: 'VAREJO', percentualReducaoVendedor: 3 },
        { ...tabela, id: 2, descricao: 'ATACADO' },
        { ...tabela, id: 2, descricao: 'ATACADO NORTE', empresaId: 2 },
      );
      // The third price has no counterpart, as company 2 has no table 1, and must drop out. The
      // fourth is of another product.
      await insere(
        precos,
        { tabelaPrecoId: 1, empresaId: 1, produtoId: 8, precoProduto: 10 },
        { tabelaPrecoId: 2, empresaId: 1, produtoId: 8, precoProduto: 9 },
        { tabelaPrecoId: 1, empresaId: 2, produtoId: 8 },
        { tabelaPrecoId: 2, empresaId: 1, produtoId: 9 },
      );
      await insere(
        'estoque_lote',
        { produtoId: 8, empresaId: 1, quantidade: 7 },
        { produtoId: 8, empresaId: 2, quantidade: 50 },
      );
      const repositorio = TestBed.inject<TabelaPrecoProdutoRepository | TabelaPrecoProdutoSORepository>(Precos);
      // The stock is that of the price's own company: 7, not 57 for both companies together.
      expect(await repositorio.findAllProdutoSemPedido({ id: 8 })).toMatchObject([
        { nomeCondicao: 'ATACADO', nomeEmpresa: 'SUL', precoProduto: 9, estoque: 7 },
        { nomeCondicao: 'VAREJO', nomeEmpresa: 'SUL', precoProduto: 10, percentualReducaoVendedor: 3 },
      ]);
      // Table 1 is asked for, hence 10 and not the lower 9. With 0, which is no table's id, one
      // price still has to come back.
      const [preco] = await repositorio.findOneProdutoSemPedido({ id: 8 }, 1);
      expect(preco).toMatchObject({ precoProduto: 10 });
      expect(await repositorio.findOneProdutoSemPedido({ id: 8 }, 0)).toHaveLength(1);
      // Table 2 has two prices in company 1 but is listed once. ATACADO NORTE is missing because
      // no price belongs to it.
      expect(await repositorio.findAllOrderByNome()).toEqual([
        { tabelaPrecoId: 2, descricao: 'ATACADO' },
        { tabelaPrecoId: 1, descricao: 'VAREJO' },
      ]);
    });
  });

  describe('prices of a negotiation', () => {
    // Reduces the prices of product 8 to their table ids. Client 5, the default, has no link to a
    // table. The sort makes the comparison independent of the query's order.
    const precosDaParte = async (tabelaPrecoId: number, clienteId = 5) => {
      const parte = { empresaId: 1, tabelaPrecoId };
      const precos = await TestBed.inject(TabelaPrecoProdutoRepository).findAllParaNegociacao(8, clienteId, parte);
      return precos.map((p) => p.tabelaPrecoId).sort();
    };

    beforeEach(async () => {
      // Table 1 gives access to others and 2 does not; 3, 4 and 5 can be reached, but 4 is over
      // and 5 is restricted to linked clients. Table 4 also gives access to others, a flag it
      // takes from `tabela`.
      await insere(
        'TABELA_PRECO',
        { ...tabela, id: 1, acessaOutrasCondicoes: 1, acessivelOutrasCondicoes: 0 },
        { ...tabela, id: 2, acessaOutrasCondicoes: 0, acessivelOutrasCondicoes: 0 },
        { ...tabela, id: 3, acessaOutrasCondicoes: 0, acessivelOutrasCondicoes: 1 },
        { ...tabela, id: 4, acessivelOutrasCondicoes: 1, dataHoraFim: '2026-01-01' },
        { ...tabela, id: 5, acessivelOutrasCondicoes: 1, restringeCliente: 1 },
        { ...tabela, id: 1, empresaId: 2 },
      );
      await insere('CLIENTE_TABELA_PRECO', { clienteId: 6, empresaId: 1, tabelaPrecoId: 5 });
      const linha = (tabelaPrecoId: number, empresaId = 1) => ({ tabelaPrecoId, empresaId, produtoId: 8 });
      // The last price is in table 1 of company 2; if the company were ignored, table 1 would turn
      // up twice.
      await insere('TABELA_PRECO_PRODUTO', linha(1), linha(2), linha(3), linha(4), linha(5), linha(1, 2));
    });

    // From table 1, client 5 reaches only 3, and client 6 also 5 through his link. Table 4 is kept
    // as the part's own although it ended in January, and opens 3. An id of 0 means no table: then
    // being open to the client decides alone, which lets in 2 but neither 4 nor 5.
    it.each([
      { caso: 'own table and those it gives access to', tabela: 1, precos: [1, 3] },
      { caso: 'also those linked to the client', tabela: 1, cliente: 6, precos: [1, 3, 5] },
      { caso: 'only the own table', tabela: 2, precos: [2] },
      { caso: 'the own table, though it is over', tabela: 4, precos: [3, 4] },
      { caso: 'without a table, all that are open', tabela: 0, precos: [1, 2, 3] },
    ])('$caso', async ({ tabela, cliente, precos }) => {
      expect(await precosDaParte(tabela, cliente)).toEqual(precos);
    });
  });
});
