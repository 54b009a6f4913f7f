/*
 * Checks which payment terms each query of the repository offers, by company, price table, order
 * value, client, plan and date. A fixed clock and an otherwise empty database are set up before
 * each test, and each group then stores its own small set of terms. Most tests compare only ids,
 * so the rows that must stay out matter as much as those expected: each usually breaks one rule.
 * The order of the ids is part of the expectation too.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { Relogio } from '../../public/relogio';
import type { PrazoModel } from '../model/pedido.model';
import { ACIMA_DOS_MINIMOS } from '../regras/prazos';
import { PrazoRepository } from './prazo.repository';

const CLIENTE = 5;
const OUTRO = 6;
/**
 * The value of 120 is chosen for the limits below: it is above the minimum order of 100 and gives
 * exactly four instalments of 30.
 */
const pedido = { empresaId: 1, tabelaPrecoId: 10, clienteId: CLIENTE, valorTotalPedido: 120 };

/**
 * The code equals the id unless a test says otherwise, since some queries go by code and others by
 * id. `dados` is spread last so that it wins over the defaults.
 */
const prazo = (dados: Partial<PrazoModel>): Partial<PrazoModel> => ({
  empresaId: 1,
  tabelaPrecoId: 10,
  codigoPrazo: dados.id,
  descricao: `Prazo ${dados.id}`,
  quantidadeDias: 30,
  quantidadeParcela: 1,
  tipoPrazo: 'A',
  ...dados,
});
const ids = (linhas: readonly { id: number }[]) => linhas.map((l) => l.id);

describe('PrazoRepository', () => {
  let prazos: PrazoRepository;

  beforeEach(async () => {
    await abreBancoDeTeste();
    prazos = TestBed.inject(PrazoRepository);
    // Late in the evening of March 10th, which the cases of terms beginning today or tomorrow
    // depend on.
    TestBed.inject(Relogio).agora = () => new Date(2026, 2, 10, 23, 30);
    // This alone does not merge terms of the same description; the module flag has to be on as
    // well.
    TestBed.inject(CargaInicialUtil).dadosGerais = { isUsuarioSupervisor: true } as DadosGerais;
  });

  // With the flag on, the client's longest term of 30 days shuts out term 2 with its 31. A client
  // without such a limit on record then gets nothing.
  it.each([
    { consideraPrazoCadastroCliente: 0, clienteId: CLIENTE, lista: [1, 2] },
    { consideraPrazoCadastroCliente: 1, clienteId: CLIENTE, lista: [1] },
    { consideraPrazoCadastroCliente: 1, clienteId: OUTRO, lista: [] },
  ])('of a company part are $lista', async ({ consideraPrazoCadastroCliente, clienteId, lista }) => {
    // The other two rows share the table id or the company and have the flag on. Reading either of
    // them by mistake would fail the first case.
    await insere(
      'TABELA_PRECO',
      { id: 10, empresaId: 1, consideraPrazoCadastroCliente },
      { id: 10, empresaId: 2, consideraPrazoCadastroCliente: 1 },
      { id: 11, empresaId: 1, consideraPrazoCadastroCliente: 1 },
    );
    await insere('CLIENTE_GRUPO_CLIENTE', { clienteId: CLIENTE, quantidadePrazoMaximo: 30 });
    // Terms 3 and 4 belong to another company and another price table.
    await insere(
      'prazo',
      prazo({ id: 2, quantidadeDias: 31 }),
      prazo({ id: 1 }),
      prazo({ id: 3, empresaId: 2 }),
      prazo({ id: 4, tabelaPrecoId: 11 }),
    );
    expect(ids(await prazos.buscaListaPrazos({ empresaId: 1, tabelaPrecoId: 10, clienteId }))).toEqual(lista);
  });

  describe('for the value of an order', () => {
    beforeEach(async () => {
      // Both companies have price table 10 with the same minimums, so a join by table id alone
      // would return terms twice.
      const minimos = { valorMinimoPedido: 100, valorMinimoParcela: 30 };
      await insere('TABELA_PRECO', { id: 10, empresaId: 1, ...minimos }, { id: 10, empresaId: 2, ...minimos });
      await insere('TABELA_PRECO', { id: 11, empresaId: 1, valorMinimoPedido: 0, valorMinimoParcela: 10.05 });
      await insere(
        'prazo',
        prazo({ id: 1, quantidadeParcela: 0 }),
        prazo({ id: 2, quantidadeParcela: 4 }),
        prazo({ id: 3, quantidadeParcela: 5 }),
        prazo({ id: 4, quantidadeParcela: 0, empresaId: 2 }),
        prazo({ id: 5, quantidadeParcela: 3, tabelaPrecoId: 11 }),
      );
    });

    // At 120, four instalments are 30 each and pass, while five would be 24. At 119, four make
    // 29.75, just short. The order minimum must be exceeded, so 100 itself offers nothing. The
    // last case guards against rounding: 30.15 and 10.05 have no exact binary form, yet three
    // instalments must count as reaching the minimum.
    it.each([
      { caso: 'instalments down to the smallest one', mudanca: {}, prazo: [1, 2] },
      { caso: 'instalments by real division', mudanca: { valorTotalPedido: 119 }, prazo: [1] },
      { caso: 'nothing at the minimum order value', mudanca: { valorTotalPedido: 100 }, prazo: [] },
      { caso: 'exactly 3 × 10,05', mudanca: { tabelaPrecoId: 11, valorTotalPedido: 30.15 }, prazo: [5] },
    ])('offers $caso', async ({ mudanca, prazo }) => {
      expect(ids(await prazos.findAllWithEmpresaClienteValor({ ...pedido, ...mudanca }))).toEqual(prazo);
    });

    it('says from which order on each term is offered', async () => {
      const todos = await prazos.findAllWithEmpresaClienteValor({ ...pedido, valorTotalPedido: ACIMA_DOS_MINIMOS });
      // The larger of two limits: one cent above the minimum order of 100, or the number of
      // instalments times 30, which gives 4 × 30 = 120 and 5 × 30 = 150.
      expect(todos.map(({ menorPedido }) => menorPedido)).toEqual([100.01, 120, 150]);
    });

    it('offers only the terms linked to the client, when there are any for the price table', async () => {
      await insere(
        'prazo_cliente_tabela_preco',
        { clienteId: CLIENTE, tabelaPrecoId: 10, prazoId: 2 },
        { clienteId: OUTRO, tabelaPrecoId: 11, prazoId: 5 },
      );
      expect(ids(await prazos.findAllWithEmpresaClienteValor(pedido))).toEqual([2]);
      // This client's only link is for price table 11, so in table 10 he is still offered the
      // usual terms.
      expect(ids(await prazos.findAllWithEmpresaClienteValor({ ...pedido, clienteId: OUTRO }))).toEqual([1, 2]);
      expect(ids(await prazos.findAllWithPrazoKitVorlan(pedido))).toEqual([2]);
      const doCliente = { clienteId: CLIENTE, tabelaPrecoId: 10, prazoId: 2 };
      // The row carries the columns of the link as well, but `id` must remain that of the term.
      expect(await prazos.findAllWithWhereZonaFranca(pedido)).toMatchObject([{ id: 2, ...doCliente }]);
      // Here a client without a fitting link gets nothing instead of the usual terms: his linked
      // term 5 belongs to price table 11, not to that of the order.
      expect(ids(await prazos.getPrazosPedidoClienteEntrega({ ...pedido, clienteId: OUTRO }))).toEqual([]);
      await insere('prazo_cliente_tabela_preco', { clienteId: OUTRO, tabelaPrecoId: 11, prazoId: 3 });
      // Term 3 belongs to price table 10, which is enough although the link names 11. The
      // instalment minimum does not count here either, as 120 in five parts is only 24.
      expect(ids(await prazos.getPrazosPedidoClienteEntrega({ ...pedido, clienteId: OUTRO }))).toEqual([3]);
    });

    it('shows a supervisor one term of each description', async () => {
      // Term 6 repeats the description of term 1 under another id.
      await insere('prazo', prazo({ id: 6, quantidadeParcela: 0, descricao: 'Prazo 1' }));
      expect(await prazos.findAllWithEmpresaClienteValor(pedido)).toHaveLength(3);
      TestBed.inject(ValidaFlagsUtil).define({ usaModuloSupervisor: true });
      // Terms 1 and 6 are now shown as one, next to term 2.
      expect(await prazos.findAllWithEmpresaClienteValor(pedido)).toHaveLength(2);
    });
  });

  it('takes the smallest instalment of a generic order from the term, and its operation type by code', async () => {
    await insere('TABELA_PRECO', { id: 10, empresaId: 1, descricao: 'Varejo', valorMinimoPedido: 100 });
    // The ids differ from the codes on purpose: terms refer to the id, while the order names the
    // code.
    await insere('tipo_operacao', { id: 70, codigo: '7' }, { id: 80, codigo: '8' });
    await insere(
      'prazo',
      prazo({ id: 1, tipoOperacao: 70, valorMinimoParcela: 60, quantidadeParcela: 2 }),
      prazo({ id: 2, tipoOperacao: 80, valorMinimoParcela: 60, quantidadeParcela: 2 }),
      prazo({ id: 3, tipoOperacao: 70, valorMinimoParcela: 61, quantidadeParcela: 2 }),
      prazo({ id: 4, tipoOperacao: 70, valorMinimoParcela: 0, quantidadeParcela: 0 }),
      prazo({ id: 5, tipoOperacao: 7, valorMinimoParcela: 0 }),
      prazo({ id: 6, tipoOperacao: 80, valorMinimoParcela: 0 }),
    );
    // Term 3 would need 2 × 61 = 122, term 4 has no instalments, and term 5 holds the code 7 where
    // an id is expected. Term 6 has no minimum of its own and passes.
    expect(ids(await prazos.getPrazosPedidoGeneric(pedido))).toEqual([1, 2, 6]);
    // Code 7 leads to the id 70, which leaves term 1 alone; its smallest order is 2 × 60 = 120.
    expect(await prazos.getPrazosPedidoGeneric({ ...pedido, codigoTipoOperacao: '7' })).toMatchObject([
      { id: 1, descricaoTabelaPreco: 'Varejo', menorPedido: 120 },
    ]);
    expect(await prazos.getPrazosPedidoGeneric({ ...pedido, valorTotalPedido: 100 })).toEqual([]);
  });

  describe('up to the plan of the client', () => {
    beforeEach(async () => {
      // Term 1 is the plan, with 28 days, so term 3 with 35 is too long. Term 4 is a bonus term
      // reserved to nobody, and 7 has the code 99; neither is offered here. Term 8 has no type and
      // no price table.
      await insere(
        'prazo',
        prazo({ id: 1, quantidadeDias: 28 }),
        prazo({ id: 2, quantidadeDias: 7, empresaId: 2 }),
        prazo({ id: 3, quantidadeDias: 35 }),
        prazo({ id: 4, tipoPrazo: 'B', quantidadeDias: 1 }),
        prazo({ id: 5, quantidadeDias: 14 }),
        prazo({ id: 6, quantidadeDias: 21, tipoPrazo: 'B' }),
        prazo({ id: 7, quantidadeDias: 2, codigoPrazo: 99 }),
        { id: 8, codigoPrazo: 8, quantidadeDias: 3, empresaId: 1 },
        // The first term again, as it stands in another price table.
        prazo({ id: 9, codigoPrazo: 1, tabelaPrecoId: 11, quantidadeDias: 28 }),
      );
      // In these queries a row of type CL reserves a term to the client it names. The UF row bears
      // the number of the other client but must not reserve term 1 to him.
      await insere(
        'restricao_plano_pagamento',
        { planoPagamentoId: 5, tipoRestricao: 'CL', restricaoId: CLIENTE },
        { planoPagamentoId: 6, tipoRestricao: 'CL', restricaoId: OUTRO },
        { planoPagamentoId: 1, tipoRestricao: 'UF', restricaoId: OUTRO },
      );
    });

    // The ids come sorted by days: 3, 7, 14, 28. In a bonus sale the client loses term 5, his own
    // but of type A, while the other client gains term 6, his own of type B with 21 days.
    it.each([
      { caso: 'free terms and his own', plano: {}, prazo: [8, 2, 5, 1] },
      { caso: 'no sale term of his own in a bonus sale', plano: { isPrazoBonificado: true }, prazo: [8, 2, 1] },
      { caso: 'his own bonus term', plano: { clienteId: OUTRO, isPrazoBonificado: true }, prazo: [8, 2, 6, 1] },
      { caso: 'terms of one company', plano: { empresaId: 1 }, prazo: [8, 5, 1] },
      { caso: 'nothing for an unknown plan', plano: { prazoId: 50 }, prazo: [] },
    ])('offers $caso', async ({ plano, prazo }) => {
      const base = { clienteId: CLIENTE, prazoId: 1, isPrazoBonificado: false };
      expect(ids(await prazos.findAllUnicos({ ...base, ...plano }))).toEqual(prazo);
    });

    it('counts the days that the price table of the order gives', async () => {
      const politica = { tabelaPrecoId: 12, empresaId: 1 };
      // Price table 12 shortens code 3 from 35 to 20 days and lengthens code 8 from 3 to 30.
      await insere(
        'prazo',
        { id: 10, codigoPrazo: 3, quantidadeDias: 20, ...politica },
        { id: 11, codigoPrazo: 8, quantidadeDias: 30, ...politica },
      );
      const plano = { clienteId: CLIENTE, prazoId: 1, isPrazoBonificado: false };
      // Measured against 28 days, code 3 now fits as row 10 and code 8 no longer does. Codes
      // without a row in that table keep their other one.
      expect(ids(await prazos.findAllUnicos({ ...plano, politica }))).toEqual([2, 5, 10, 1]);
      // The plan itself is also read from the price table: code 8 now allows 30 days, so row 11
      // comes last.
      expect(ids(await prazos.findAllUnicos({ ...plano, politica, prazoId: 8 }))).toEqual([2, 5, 10, 1, 11]);
      const outra = { ...politica, tabelaPrecoId: 10 };
      // Price table 10 has no row for code 8, so its row without a table counts again, with 3
      // days.
      expect(ids(await prazos.findAllUnicos({ ...plano, politica: outra }))).toEqual([8, 2, 5, 1]);
    });

    it('offers the term 99 where prescription medicines have a term of their own', async () => {
      const plano = { clienteId: CLIENTE, prazoId: 1, isPrazoBonificado: false };
      // Term 7, with the code 99 and 2 days, joins the same list as before and comes first by its
      // days.
      expect(ids(await prazos.findAllEticoGenerico(plano))).toEqual([7, 8, 2, 5, 1]);
    });
  });

  // Each case changes one thing in a term that fits the client. `sem` takes a property from the
  // client instead, which lifts the matching condition: the same wallet or average that shut the
  // term out is then accepted.
  it.each([
    { caso: 'open to all', termo: {}, ofertado: true },
    { caso: 'of the client', termo: { codCliente: '5', classe: 'A', codEstabelecimento: '3' }, ofertado: true },
    { caso: 'of another client', termo: { codCliente: '6' }, ofertado: false },
    { caso: 'of another class', termo: { classe: 'B' }, ofertado: false },
    { caso: 'of another establishment', termo: { codEstabelecimento: '4' }, ofertado: false },
    { caso: 'of another wallet', termo: { carteira: 'X' }, ofertado: false },
    { caso: 'of any wallet, to a client without one', termo: { carteira: 'X' }, sem: 'carteira', ofertado: true },
    { caso: 'above the average', termo: { prazoMedio: 31 }, ofertado: false },
    { caso: 'above the average, to a client without limit', termo: { prazoMedio: 31 }, sem: 'limite', ofertado: true },
    { caso: 'in instalments', termo: { intervaloParcela: 8 }, ofertado: false },
    { caso: 'that begins today', termo: { dataInicioVigencia: '2026-03-10 00:00:00' }, ofertado: true },
    { caso: 'that begins tomorrow', termo: { dataInicioVigencia: '2026-03-11' }, ofertado: false },
  ])('BONTEL_WEB, cash term $caso: $ofertado', async ({ termo, sem, ofertado }) => {
    const aberto = { codCliente: '', classe: '', codEstabelecimento: '', carteira: 'C1', prazoMedio: 30 };
    // An interval of 7 days just meets the tolerance of 7 and still counts as cash; 8 does not.
    // The start date equals the current day.
    const aVista = { intervaloParcela: 7, toleranciaDiasVista: 7, dataInicioVigencia: '2026-03-10' };
    await insere('prazo', prazo({ id: 1, ...aberto, ...aVista, ...termo }));
    // A maximum average of 0 means no limit, so 31 days pass there, while a limit of 30 refuses
    // them.
    const cliente = {
      id: CLIENTE,
      classe: 'A',
      codigoAgenteCobrador: sem === 'carteira' ? '' : 'C1',
      prazoMedioMaximo: sem === 'limite' ? 0 : 30,
    };
    expect(ids(await prazos.findBontelWeb(cliente, 3, true))).toEqual(ofertado ? [1] : []);
  });

  it('leaves out terms of an operator policy that are reserved to other clients', async () => {
    const daPolitica = { tabelaPrecoId: 40, empresaId: 1, quantidadeParcela: 1 };
    await insere(
      'PRAZO_OL',
      { id: 1, codigoPrazo: 1, ...daPolitica },
      { id: 2, codigoPrazo: 2, ...daPolitica },
      { id: 3, codigoPrazo: 3, ...daPolitica },
      { id: 4, codigoPrazo: 1, ...daPolitica, empresaId: 2 },
    );
    // Term 3 is reserved to both clients and so remains open to this one; term 2 is reserved to
    // the other alone.
    await insere(
      'restricao_plano_pagamento',
      { planoPagamentoId: 2, tipoRestricao: 'CL', restricaoId: OUTRO },
      { planoPagamentoId: 3, tipoRestricao: 'CL', restricaoId: OUTRO },
      { planoPagamentoId: 3, tipoRestricao: 'CL', restricaoId: CLIENTE },
    );
    // The policy number 40 picks the terms, not the order's own price table 10. Term 4 is left out
    // by its company.
    const termos = await prazos.findPrazosPorPoliticaClienteEEmpresa({ ...pedido, condOlId: 40 });
    expect(ids(termos)).toEqual([1, 3]);
  });

  describe('by code, which every price table repeats', () => {
    beforeEach(async () => {
      await insere(
        'prazo',
        prazo({ id: 1, codigoPrazo: 30, descricao: 'Trinta', tabelaPrecoId: 9 }),
        prazo({ id: 2, codigoPrazo: 30, descricao: 'Trinta' }),
        prazo({ id: 3, codigoPrazo: 7, descricao: 'Sete', tabelaPrecoId: 9 }),
        prazo({ id: 4, codigoPrazo: 7, descricao: 'Sete', tabelaPrecoId: 8 }),
      );
    });

    it("takes the row of the order's price table, else the first", async () => {
      // Its id of -1 would sort first and its price table fits, so only the company keeps it from
      // being chosen.
      await insere('prazo', prazo({ id: -1, codigoPrazo: 30, empresaId: 2 }));
      expect(await prazos.findOneByCodigoPrazo(30, pedido)).toMatchObject({ id: 2 });
      // Code 7 has no row in price table 10; of rows 3 and 4 the one with the lower id is taken.
      expect(await prazos.findOneByCodigoPrazo(7, pedido)).toMatchObject({ id: 3 });
      expect(await prazos.findOneByCodigoPrazo(8, pedido)).toBeUndefined();
    });

    it('lists each term of the client once', async () => {
      // Here `prazoId` holds the code of a term, 30 or 7, not its row id.
      await insere(
        'CLIENTE_TABELA_PRECO',
        { clienteId: CLIENTE, empresaId: 1, tabelaPrecoId: 9, prazoId: 30 },
        { clienteId: CLIENTE, empresaId: 1, tabelaPrecoId: 10, prazoId: 30 },
        { clienteId: CLIENTE, empresaId: 2, tabelaPrecoId: 9, prazoId: 7 },
      );
      // Code 30 is assigned through two price tables but comes once, as row 2 from the order's own
      // table.
      expect(ids(await prazos.findAllByClienteTabelaPreco(pedido))).toEqual([3, 2]);
      // Limited to the company of the order, code 7 drops out because it was assigned by company
      // 2.
      expect(ids(await prazos.findAllByClienteTabelaPreco({ ...pedido, soDaEmpresa: true }))).toEqual([2]);
    });
  });
});
