/*
 * Checks which promotions the repository offers, in which order and with which row standing for
 * each. The clock is fixed and the database opened before each test, then each group of tests
 * inserts its own data. The first group covers running promotions and their product counts. The
 * second covers the promotions of a product and of a client, where several discounts, companies
 * and grants compete for one row.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { Relogio } from '../../public/relogio';
import type { LinhaDe } from '../model/linha';
import { PromocaoRepository } from './promocao.repository';

/**
 * Defaults describe an open promotion of company 1 that is still running; `dados` comes last and
 * replaces them.
 */
const promocao = (id: number, dados: Partial<LinhaDe<'promocao'>> = {}) => ({
  id,
  empresaId: 1,
  descricao: `Promoção ${id}`,
  tipoPromocao: 'A',
  dataHoraFim: '2030-12-31 23:59:59',
  ...dados,
});

let promocoes: PromocaoRepository;

beforeEach(async () => {
  // Months count from 0, so this is 10 May 2030 at 23:30. The override has to come before the
  // first inject, since TestBed refuses it afterwards.
  TestBed.overrideProvider(Relogio, { useValue: { agora: () => new Date(2030, 4, 10, 23, 30) } });
  await abreBancoDeTeste();
  promocoes = TestBed.inject(PromocaoRepository);
});

describe('running promotions', () => {
  beforeEach(async () => {
    // Promotion 1 ended at midnight at the start of today and must still run, which fails if the
    // current hour enters the comparison. Promotion 2 ended one second earlier and is over.
    await insere(
      'promocao',
      promocao(1, { descricao: 'Verão', dataHoraFim: '2030-05-10 00:00:00' }),
      promocao(2, { descricao: 'Páscoa', dataHoraFim: '2030-05-09 23:59:59' }),
      promocao(3, { descricao: 'Inverno', tipoPromocao: 'F' }),
      promocao(3, { descricao: 'Inverno', tipoPromocao: 'F', empresaId: 2 }),
      promocao(4, { descricao: 'Outono', tipoPromocao: 'F', empresaId: 3 }),
    );
    // The product of promotion 4 is filed under company 1, while the promotion runs in company 3.
    // The count is joined on both columns, so it comes out as null.
    await insere(
      'promocao_produto',
      { promocaoId: 1, empresaId: 1 },
      { promocaoId: 3, empresaId: 1 },
      { promocaoId: 3, empresaId: 1 },
      { promocaoId: 3, empresaId: 2 },
      { promocaoId: 4, empresaId: 1 },
    );
    await insere('cliente_promocao', { clienteId: 7, promocaoId: 1 }, { clienteId: 7, promocaoId: 4 });
  });

  it('stand once in the list of names, unless each company has a name of its own', async () => {
    await insere('promocao', promocao(1, { descricao: 'Água', empresaId: 2 }));
    // Promotion 3 has one name in two companies and comes once; promotion 1 has two names and
    // comes twice. Água sorts first because accents are ignored, and the ended Páscoa is listed
    // too.
    expect((await promocoes.findAllOrderByNome()).map((p) => `${p.id} ${p.descricao}`)).toEqual([
      '1 Água',
      '3 Inverno',
      '4 Outono',
      '2 Páscoa',
      '1 Verão',
    ]);
  });

  // Description, company and number of products, as the assertion below picks them.
  const inverno1 = ['Inverno', 1, 2];
  const inverno2 = ['Inverno', 2, 1];
  const outono = ['Outono', 3, null];
  const verao = ['Verão', 1, 1];

  // `lista` is a function because this table is built before `beforeEach` assigns `promocoes`. An
  // empty list of companies must give no rows, not the rows of all companies.
  it.each([
    {
      caso: 'of all companies, the last day included',
      lista: () => promocoes.findAllMultiEmpresa(),
      linhas: [inverno1, inverno2, outono, verao],
    },
    { caso: 'of some companies', lista: () => promocoes.findAllWithEmpresa([2, 3]), linhas: [inverno2, outono] },
    { caso: 'of no company', lista: () => promocoes.findAllWithEmpresa([]), linhas: [] },
    {
      caso: 'closed, of one company',
      lista: () => promocoes.findAllPromocaoFechadaWithEmpresa(1),
      linhas: [inverno1],
    },
    { caso: 'closed, of a client', lista: () => promocoes.findAllPromocaoFechadaWithCliente(7), linhas: [outono] },
  ])('$caso, with their number of products', async ({ lista, linhas }) => {
    expect((await lista()).map((p) => [p.descricao, p.empresaId, p.quantidadeItens])).toEqual(linhas);
  });
});

describe('promotions of a product', () => {
  beforeEach(async () => {
    await insere(
      'promocao',
      promocao(10, { prazoId: 0, comissao: 9 }),
      promocao(10, { prazoId: 0, empresaId: 2 }),
      promocao(11, { prazoId: 30, tipoPromocao: 'F', comissao: 9 }),
      promocao(12, { prazoId: 30 }),
      promocao(13),
    );
    const produto = { produtoId: 5, empresaId: 1, brinde: 'N', comissao: 1 };
    // Rows 2 and 3 tie at 5 percent, and the lower id wins. Row 7 gives another product of
    // promotion 11 a lower discount than row 4, which matters where one row stands for the whole
    // promotion.
    await insere(
      'promocao_produto',
      { ...produto, id: 1, promocaoId: 10, percentualDesconto: 8, precoProduto: 80 },
      { ...produto, id: 2, promocaoId: 10, percentualDesconto: 5, precoProduto: 50 },
      { ...produto, id: 3, promocaoId: 10, percentualDesconto: 5, precoProduto: 55 },
      { ...produto, id: 4, promocaoId: 11, percentualDesconto: 3 },
      { ...produto, id: 5, promocaoId: 12, percentualDesconto: 2, brinde: 'S' },
      { ...produto, id: 6, promocaoId: 13, percentualDesconto: 1 },
      { ...produto, id: 7, promocaoId: 11, produtoId: 6, percentualDesconto: 0 },
    );
    // Grants are kept in two tables: the PIRETH and QUARVO queries read `promocao_cliente`, the
    // others `cliente_promocao`. Promotion 13 is granted to nobody.
    for (const promocaoId of [10, 11, 12]) {
      await insere('cliente_promocao', { clienteId: 7, promocaoId, tabelaPrecoId: promocaoId * 10 });
      await insere('promocao_cliente', { clienteId: 7, promocaoId });
    }
    // Without the client condition, this grant would pair the three rows of promotion 10 once more
    // in `findAllByProduto`.
    await insere('cliente_promocao', { clienteId: 9, promocaoId: 10, tabelaPrecoId: 100 });
    // The same promotion under a second price table must not show twice.
    await insere('cliente_promocao', { clienteId: 7, promocaoId: 10, tabelaPrecoId: 1 });
    await insere('TABELA_PRECO_PROMOCAO', { idPromocao: 11, idCondicao: 1 }, { idPromocao: 13, idCondicao: 1 });
  });

  // Product 5 has discounts of 1, 2, 3 and 5 percent in promotions 13, 12, 11 and 10, hence 6, 5,
  // 4, 2. A price table of 0 means no restriction.
  it.each([
    { caso: 'all', lista: () => promocoes.findAllByPromocoesPadraoDisponiveis(5), ids: [6, 5, 4, 2] },
    { caso: 'open and granted', lista: () => promocoes.findAllByPromocoesDisponiveis(5, 7), ids: [5, 2] },
    { caso: 'without price table', lista: () => promocoes.findAllByPromocoesDisponiveis(5, 7, 0), ids: [5, 2] },
    { caso: 'under a price table', lista: () => promocoes.findAllByPromocoesDisponiveis(5, 7, 100), ids: [2] },
    { caso: 'of another client', lista: () => promocoes.findAllByPromocoesDisponiveis(5, 8), ids: [] },
    {
      caso: 'QUARVO, none left out',
      lista: () => promocoes.findAllByPromocoesPadraoDisponiveisQuarvo(5, [], 7),
      ids: [5, 4, 2],
    },
    {
      caso: 'QUARVO, one left out, of a term',
      lista: () => promocoes.findAllByPromocoesPadraoDisponiveisQuarvo(5, [12], 7, 30),
      ids: [4],
    },
    {
      caso: 'QUARVO, of term 0',
      // Unlike price table 0, term 0 is a real filter: just promotion 10 has it.
      lista: () => promocoes.findAllByPromocoesPadraoDisponiveisQuarvo(5, [], 7, 0),
      ids: [2],
    },
    {
      caso: 'PIRETH, no gifts, by promotion',
      // Row 5 is a gift and drops out; the order follows the promotion id, not the discount.
      lista: () => promocoes.findAllByPromocoesDisponiveisProdutoPireth(5, 7, false),
      ids: [2, 4],
    },
    {
      caso: 'PIRETH, tied to a price table',
      lista: () => promocoes.findAllByPromocoesDisponiveisProdutoPireth(5, 7, true),
      ids: [4],
    },
    {
      caso: 'PIRETH, any product',
      // One row for each promotion and company: row 7 at 0 percent beats row 4 at 3 percent.
      lista: () => promocoes.findAllByPromocoesDisponiveisPireth(7, false),
      ids: [2, 7],
    },
    {
      caso: 'steps of one promotion',
      // Here the discount is part of the grouping, so 5 and 8 percent both stay, while row 3 gives
      // way to row 2.
      lista: () => promocoes.findAllByPromocoesDescontoEscalonado(5, 7, 10),
      ids: [2, 1],
    },
    {
      caso: 'steps under another price table',
      lista: () => promocoes.findAllByPromocoesDescontoEscalonado(5, 7, 10, 2),
      ids: [],
    },
    { caso: 'SAP copy', lista: () => promocoes.getPromocaoClienteClonePedidoSap(7, 5, 10, 1), ids: [2] },
    { caso: 'SAP copy, closed', lista: () => promocoes.getPromocaoClienteClonePedidoSap(7, 5, 11, 1), ids: [] },
    { caso: 'SAP copy, elsewhere', lista: () => promocoes.getPromocaoClienteClonePedidoSap(7, 5, 10, 2), ids: [] },
    { caso: 'PIRETH copy', lista: () => promocoes.getPromocaoClienteClonePedidoPireth(7, 5, 11, 1), ids: [4] },
    {
      caso: 'PIRETH copy, not granted',
      lista: () => promocoes.getPromocaoClienteClonePedidoPireth(7, 5, 13, 1),
      ids: [],
    },
  ])('$caso: one row each, with the lowest discount', async ({ lista, ids }) => {
    expect((await lista()).map((linha) => linha.id)).toEqual(ids);
  });

  it('joins the promotion to the row, whose own columns win', async () => {
    const doProduto = { id: 2, promocaoId: 10, empresaId: 1, precoProduto: 50, descricao: 'Promoção 10' };
    // Index 1 is row 2, after row 5 with its lower discount. Its commission is the product's 1,
    // whereas PIRETH takes the promotion's 9.
    expect((await promocoes.findAllByPromocoesDisponiveis(5, 7))[1]).toMatchObject({ ...doProduto, comissao: 1 });
    const [pireth] = await promocoes.findAllByPromocoesDisponiveisProdutoPireth(5, 7, false);
    expect(pireth).toMatchObject({ ...doProduto, comissao: 9 });
  });

  it('pairs a product with every grant of the client', async () => {
    const linhas = await promocoes.findAllByProduto(6, 7);
    expect(linhas).toMatchObject([{ id: 7, promocaoId: 11, descricao: 'Promoção 11' }]);
    // Nothing is merged here: the three rows of promotion 10 times two grants make 6, and
    // promotions 11 and 12 add one each.
    expect(await promocoes.findAllByProduto(5, 7)).toHaveLength(8);
  });

  it('offers what is a kit only in another company', async () => {
    // Promotion 11 is closed in company 1 and open in company 2. Kits are filtered out before one
    // company is picked for each promotion, so the open one remains.
    await insere('promocao', promocao(11, { empresaId: 2 }));
    const [, segunda] = await promocoes.findAllByClienteAndNotInKit(7);
    expect(segunda).toMatchObject({ id: 11, empresaId: 2 });
  });

  // Promotion 10 runs in two companies and still comes once. Promotion 13 is tied to a price table
  // but not granted, so the restricted list holds just 11.
  it.each([
    { caso: 'PIRETH', lista: () => promocoes.findAllByPromocaoCliente(7), ids: [10, 11, 12] },
    {
      caso: 'PIRETH, tied to a price table',
      lista: () => promocoes.findAllByPromocoesDisponiveisPedidoPireth(7, true),
      ids: [11],
    },
    { caso: 'SAP, no kits', lista: () => promocoes.findAllByClienteAndNotInKit(7), ids: [10, 12] },
  ])('offers a client his promotions once, whatever their companies: $caso', async ({ lista, ids }) => {
    expect((await lista()).map((linha) => linha.id)).toEqual(ids);
  });
});
