/*
 * Runs the logic of the totals tab against a test database, without rendering its template. `abre`
 * stores one small order, applies the SQL of the case, loads a tab and returns it with handles on
 * what was stored, shown and navigated to. Tests then choose terms, type days or change rows, and
 * often call `entra` for a second tab over the same data, to prove that something was stored and
 * not merely held in memory. Window, navigation, clock and phone are replaced, so choices, taps
 * and dates come from the test.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { abreBancoDeTeste, insere } from '../../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../../testes/celular-de-teste';
import { CargaInicialUtil, type DadosGerais } from '../../../../public/conta/carga-inicial.util';
import type { FlagsDaConta } from '../../../../public/conta/flags-da-conta';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { Relogio } from '../../../../public/relogio';
import { integracaoDe } from '../../../integracoes/integracoes';
import type { PrazoModel } from '../../../model/pedido.model';
import { ClienteRepository } from '../../../repositories/cliente.repository';
import { PedidoUtil } from '../../../util/pedido.util';
import { DetalhePedidoPage } from './detalhe-pedido.page';
import { TotaisPedidoBase } from './totais-pedido.base';

class Totais extends TotaisPedidoBase {}

const EMPRESA = { empresaId: 1, tabelaPrecoId: 10 };
/**
 * A term has two keys. The order header refers to `codigoPrazo` (3), while the part of a company
 * stores the `id` (31) in its own column named `codigoPrazo`. Assertions on
 * `pedido_temp_multiempresa` therefore expect 31 or 37, and SQL on `pedido_temp` writes 3 or 7.
 */
const TRINTA = { id: 31, codigoPrazo: 3, descricao: '30 dias', quantidadeDias: 30, quantidadeParcela: 1 };
/**
 * It has the 30 days and the single instalment of TRINTA but keys of its own, so tests can switch
 * between the two terms.
 */
const FLEXIVEL = { ...TRINTA, id: 37, codigoPrazo: 7, descricao: 'FLEXIVEL' };

interface Situacao {
  flags?: Partial<FlagsDaConta>;
  conta?: Partial<DadosGerais>;
  /** What else stands in the database. */
  sql?: string[];
  /** Buttons that the seller taps. */
  toques?: string[];
}

/** The totals tab over an open order of 100.00: three units at 30 and one at 10, sold 5 below the budget. */
async function abre({ flags = {}, conta = {}, sql = [], toques = [] }: Situacao = {}) {
  const celular = new CelularDeTeste();
  // The array itself is handed over, not a copy, so a test that keeps a reference can add taps
  // after the tab has been opened.
  celular.toques = toques;
  const rotas: string[] = [];
  // Both ways of navigating write to one list, so the tests see where the seller lands but not by
  // which call.
  const navega = async (rota: string) => void rotas.push(rota);
  // The window stub reads `prazo` when the list is opened, so a test sets it before the tap. Left
  // undefined, it acts like a list closed without a choice.
  const escolha: { prazo?: Partial<PrazoModel> } = {};
  const janelas: unknown[] = [];
  // Months count from zero: this is 23 December 2026, 10:00. `agora` reads `hoje` on each call, so
  // a test moves the clock for tabs already open by assigning `relogio.hoje`.
  const relogio = { hoje: new Date(2026, 11, 23, 10), agora: () => relogio.hoje };
  // This has to come before the first `inject`: TestBed refuses further configuration once its
  // injector exists.
  TestBed.configureTestingModule({
    providers: [
      { provide: Relogio, useValue: relogio },
      { provide: NavController, useValue: { navigateRoot: navega, navigateBack: navega } },
      {
        provide: JanelaService,
        useValue: {
          abreJanela: async () => escolha.prazo,
          mostraJanela: async (_janela: unknown, entradas: unknown) => void janelas.push(entradas),
        },
      },
      celular.provedores,
      {
        provide: DetalhePedidoPage,
        useValue: {
          v: integracaoDe(conta.emTipoIntegracao ?? '', conta.identificadorConta ?? ''),
          enviado: signal(false),
          dadosPreenchidos: signal(true),
          totaisPreenchido: signal(false),
        },
      },
    ],
  });
  const banco = await abreBancoDeTeste();
  // The seller is written after the spread, so no case can replace him by way of `conta`. The rows
  // with minimums per seller rely on his id 57.
  TestBed.inject(CargaInicialUtil).dadosGerais = { ...conta, vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define(flags);
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' });
  await insere('PRODUTO', { id: 1, nome: 'Xarope' }, { id: 2, nome: 'Gel' });
  // Table 11 asks for one cent more than the 90.00 that product 1 comes to (3 × 30), so moving
  // that line there is enough to break its minimum.
  await insere('TABELA_PRECO', { id: 10, empresaId: 1 }, { id: 11, empresaId: 1, valorMinimoPedido: 90.01 });
  // Both terms belong to table 10. Table 11 has none until a test inserts one, which the tests on
  // changing the price table build on.
  await insere('prazo', { ...TRINTA, ...EMPRESA }, { ...FLEXIVEL, ...EMPRESA });

  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, clienteIdStr: '5', ...EMPRESA }, [
    { ...EMPRESA, empresaDescricaoStr: 'Matriz' },
  ]);
  // The lines below need the keys that the database gave to the order and to its company part, so
  // these are read back rather than assumed.
  const [{ id: pedidoTempMultiempresaId, pedidoTempId }] = pedidoUtil.pedidosTempMultiempresa();
  const linha = { ...EMPRESA, pedidoTempId, pedidoTempMultiempresaId, tabelaPrecoNomeStr: 'Varejo', valorSt: 0 };
  await insere(
    'item_pedido_temp',
    { ...linha, produtoId: 1, quantidadeComprada: 3, valor: 30, valorLiquidoItem: 30, valorVerbaConsumido: -5 },
    { ...linha, produtoId: 2, quantidadeComprada: 1, valor: 10, valorLiquidoItem: 10, valorVerbaConsumido: 0 },
  );
  // Runs after the order is stored and before the first tab loads, so a case can alter rows that
  // only now exist and the tab still reads them on its first load.
  await banco.executeBatch(sql);

  // Each call builds a new tab over the same database and the same injected services. Whatever it
  // shows must come from those and not from fields of the former tab.
  const entra = async () => {
    const aba = TestBed.runInInjectionContext(() => new Totais());
    await aba.carregar();
    return aba;
  };
  // Sets what the window will return and then opens the list for company 1, so the choice takes
  // the same path as a tap by the seller.
  const escolhePrazo = async (aba: Totais, prazo: Partial<PrazoModel>) => {
    escolha.prazo = prazo;
    await aba.touchAbrirListaDePrazos(1);
  };
  const gravado = async () => (await banco.findGeneric('SELECT * FROM pedido_temp'))[0];
  const parcelas = () => banco.findGeneric('SELECT dias, vencimentoParcela, valorParcela FROM parcela_pedido_temp');
  return {
    aba: await entra(),
    entra,
    escolha,
    escolhePrazo,
    gravado,
    parcelas,
    avisos: celular.avisos,
    janelas,
    banco,
    rotas,
    relogio,
  };
}

type Aberta = Awaited<ReturnType<typeof abre>>;

// Each row spoils one thing in an order that would otherwise finish, often by the smallest step:
// one instalment of 100.00 against a minimum of 100.01, or a line of 90.00 against 90.01. At a
// cost of 80 % the order earns 20.00, which is 20 % of the sale or 25 % of the cost, below 26
// either way. Of the four minimums per seller only the one for seller 57 and table 10 fits, hence
// 250,00.
it.each<Situacao & { caso: string; prazo?: Partial<PrazoModel>; texto: string }>([
  { caso: 'it has no items', sql: ['DELETE FROM item_pedido_temp'], texto: 'não pode ser finalizado sem itens' },
  { caso: 'it has too few items', flags: { qutMinimaItemPedido: 3 }, texto: '3 itens' },
  { caso: 'its budget is negative', flags: { bloqueiaPedidoVerbaNegativa: true }, texto: 'verba negativa' },
  {
    caso: 'it earns too little',
    flags: { usaRentabilidade: true, versaoCalculoRentabilidade: 8, valorMinimoRentabilidade: 26 },
    sql: ['UPDATE item_pedido_temp SET vlrCusto = valorLiquidoItem * 0.8'],
    texto: 'mínimo de <text>26 %',
  },
  {
    caso: 'an instalment is too small',
    conta: { identificadorConta: 'olbra' },
    sql: ['UPDATE prazo SET valorMinimoParcela = 100.01'],
    texto: 'O valor mínimo da parcela é R$\u00a0100,01',
  },
  {
    caso: 'its price table asks for more',
    sql: ['UPDATE TABELA_PRECO SET valorMinimoPedido = 100.01 WHERE id = 10'],
    texto: 'O valor mínimo do pedido é: R$\u00a0100,01',
  },
  {
    caso: 'the seller has a minimum of his own',
    flags: { usaValorMinimoPedidoPorTabela: true },
    sql: [
      `INSERT INTO VALOR_PEDIDO_VENDEDOR (vendedorId, tabelaPrecoId, valorMinimoPedido)
       VALUES (50, 10, 900), (57, 11, 700), (57, 10, 250), (58, 10, 50)`,
    ],
    texto: 'R$\u00a0250,00',
  },
  { caso: 'the term asks for more', sql: ['UPDATE prazo SET valorMinimoPrazo = 101'], texto: 'R$\u00a0101,00' },
  {
    caso: 'the price table of a line asks for more',
    sql: ["UPDATE item_pedido_temp SET tabelaPrecoId = 11, tabelaPrecoNomeStr = 'Atacado' WHERE produtoId = 1"],
    texto: 'Atacado</b><br><br> exige um valor mínimo de <b>R$\u00a090,01',
  },
  {
    caso: 'the term leaves the dates open',
    flags: { usaRegraEspecificaDentroDaPcSistemas: true },
    prazo: FLEXIVEL,
    texto: 'Defina as parcelas do pedido!',
  },
  {
    caso: 'a promotion is not earned',
    sql: [
      'UPDATE item_pedido_temp SET promocaoId = 77',
      `INSERT INTO promocao_requisitos (id, promocaoId, empresaId, quantidadeMinima, valorMinimo, nome, pendencia)
       VALUES (1, 77, 1, 5, 0, 'Verão', 'Falta 1 unidade')`,
    ],
    texto: 'Falta 1 unidade',
  },
])('an order stays open, with all that was typed, when $caso', async ({ prazo = TRINTA, texto, ...situacao }) => {
  // TRINTA is the default because an order without a term would open the list of terms instead of
  // reaching the check that the case is about.
  const { aba, escolhePrazo, avisos, gravado } = await abre(situacao);
  await escolhePrazo(aba, prazo);
  aba.msgTamanhoMaximoTexto('Entregar à tarde', 'observacao');
  await aba.touchFinalizarPedido();
  expect(avisos).toEqual([expect.stringContaining(texto)]);
  // The tab gives the same reason through `recusa` as the notice does, so what stands on the page
  // and what pops up cannot drift apart.
  expect(aba.recusa()?.texto.texto).toBe(avisos[0]);
  expect(aba.notas().observacao).toBe('Entregar à tarde');
  // Status 2 is an open order and 0 a finished one. A refusal must leave the 2 in place.
  expect(await gravado()).toMatchObject({ statusPedido: 2 });
});

it('opens the terms where one is missing', async () => {
  const { aba, escolha, avisos, gravado } = await abre();
  escolha.prazo = TRINTA;
  // With no term chosen, this tap opens the list, takes the term that the stub returns and shows
  // no refusal. It takes the second tap below to assert a finished order.
  await aba.touchFinalizarPedido();
  expect([avisos, aba.partesComPrazo()[0].prazoSelecionado?.id]).toEqual([[], 31]);
  await aba.touchFinalizarPedido();
  expect(await gravado()).toMatchObject({ statusPedido: 0 });
});

it('a finished order is there to be sent until it changes or an instalment falls due', async () => {
  const flags = { usaRegraEspecificaDentroDaPcSistemas: true };
  // `COM_DIAS` is declared further down. That works because the callback runs after the whole
  // module has been evaluated; used directly in an `it.each` table up here, it would throw.
  const { aba, entra, escolhePrazo, relogio } = await abre({ flags, sql: COM_DIAS });
  await escolhePrazo(aba, FLEXIVEL);
  await aba.touchAddData('30');
  expect(aba.pronto()).toBe(false);
  await aba.touchFinalizarPedido();
  expect(aba.pronto()).toBe(true);
  // 1 February 2027. The instalment typed as 30 days fell due on 22 January, so the finished order
  // no longer counts as ready, and finishing it again gives it new dates.
  relogio.hoje = new Date(2027, 1, 1);
  const vencida = await entra();
  expect(vencida.pronto()).toBe(false);
  await vencida.touchFinalizarPedido();
  expect(vencida.pronto()).toBe(true);
  await escolhePrazo(vencida, TRINTA);
  expect(vencida.pronto()).toBe(false);
});

it('counts the budget and the cost of a super offer with those of the order', async () => {
  const { aba } = await abre({
    flags: { usaRentabilidade: true, versaoCalculoRentabilidade: 8, bloqueiaPedidoVerbaNegativa: true },
    sql: [
      'UPDATE item_pedido_temp SET valorVerbaGerado = 4, valorVerbaConsumido = 0, vlrCusto = 10',
      `INSERT INTO item_pedido_super_oferta_temp
         (pedidoTempId, produtoId, empresaId, quantidadeComprada, valorLiquidoItem, vlrCusto, valorVerbaGerado, valorVerbaConsumido)
       SELECT id, 1, 1, 10, 1, 6, 0, -8.01 FROM pedido_temp`,
    ],
  });
  // Sales are 3 × 30 + 1 × 10 + 10 × 1 = 110 and costs 4 × 10 + 10 × 6 = 100, which leaves 10.
  // Without the super offer it would be 100 against 40.
  expect(aba.lidos()?.valorRentabilidadePedido).toBe(10);
  // The two lines generate 4 each and the super offer consumes 8.01, so the budget ends at -0.01.
  // Consumption is stored as a negative number, and the lines alone would have passed with 8.
  expect(aba.recusa()?.checagem).toBe('verbaNegativa');
});

it('finishes an order of a super offer alone once that has a term', async () => {
  // The minimum of 500 in the ordinary price table must not count, as the order has no ordinary
  // line. The super offer answers to its own table, which asks for 40. The column `valorTotal`
  // already says 40, yet the amount is taken from the lines.
  const { aba, entra, avisos, gravado, banco } = await abre({
    sql: [
      'DELETE FROM item_pedido_temp',
      'UPDATE TABELA_PRECO SET valorMinimoPedido = 500',
      'INSERT INTO TABELA_PRECO_SO (id, empresaId, valorMinimoPedido) VALUES (801, 1, 40)',
      "INSERT INTO prazo (id, codigoPrazo, descricao, tabelaPrecoId, empresaId) VALUES (50, 15, '15 dias', 801, 1)",
      `INSERT INTO pedido_super_oferta_temp (id, pedidoTempId, clienteId, empresaId, tabelaPrecoId, codigoPrazo, valorTotal)
       SELECT 1, id, 5, 1, 801, 0, 40 FROM pedido_temp`,
      `INSERT INTO item_pedido_super_oferta_temp
         (pedidoTempId, produtoId, empresaId, tabelaPrecoId, quantidadeComprada, valorLiquidoItem, valorSt)
       SELECT id, 1, 1, 801, 3, 9, 1 FROM pedido_temp`,
    ],
  });
  await aba.touchFinalizarPedido();
  // Tax counts per unit: 3 × (9 + 1) = 30 falls short of 40, while 4 × 10 = 40 meets it exactly.
  // Without the tax it would be 36, and the second refusal would still be about the minimum
  // instead of the term.
  await banco.executeSql('UPDATE item_pedido_super_oferta_temp SET quantidadeComprada = 4');
  await aba.touchFinalizarPedido();
  expect(avisos).toEqual([expect.stringContaining('R$\u00a040,00'), expect.stringContaining('Escolha um prazo')]);
  await banco.executeSql('UPDATE pedido_super_oferta_temp SET codigoPrazo = 15');
  // The term was written straight to the database, so a new tab is opened to read it.
  await (await entra()).touchFinalizarPedido();
  expect(await gravado()).toMatchObject({ statusPedido: 0 });
});

it.each([
  { caso: 'complete', prazo: TRINTA },
  { caso: 'without a term', prazo: undefined },
])('an order left while it is being finished stays open, and nothing is said: $caso', async ({ prazo }) => {
  const { aba, escolha, escolhePrazo, gravado, avisos, rotas } = await abre();
  if (prazo) await escolhePrazo(aba, prazo);
  escolha.prazo = FLEXIVEL;
  // Deliberately not awaited: the call runs up to its first wait, then the address changes below,
  // as if the seller had left meanwhile. Awaiting here would finish the order before he leaves.
  const finaliza = aba.touchFinalizarPedido();
  vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/pedido');
  await finaliza;
  expect(await gravado()).toMatchObject({ statusPedido: 2 });
  // The list would have returned FLEXIVEL, but a choice that arrives after the seller has left is
  // not taken over: the part keeps TRINTA, or no term at all.
  expect([avisos, rotas, aba.partesComPrazo()[0].prazoSelecionado?.id]).toEqual([[], [], prazo?.id]);
});

// The order holds products 1 and 2. With 1 and 2 featured nothing is missing, with 1 and 3 one is.
// Only then does the tap on "Sim" lead to the list of featured products; in the first row it has
// no effect.
it.each([
  { caso: 'to the orders when none is missing', sugerido: 2, toques: ['Sim'], rotas: [] },
  { caso: 'to the orders when the seller declines', sugerido: 3, toques: ['Não'], rotas: [] },
  { caso: 'to the missing ones', sugerido: 3, toques: ['Sim'], rotas: ['/check?segmentValue=ganhe-mais'] },
])('a finished order leads past the featured products $caso', async ({ sugerido, toques, rotas }) => {
  // The rest goes into `aberta` because `rotas` already names the expected routes of the case.
  const { aba, escolhePrazo, gravado, avisos, ...aberta } = await abre({
    conta: { emTipoIntegracao: 'TEMBRA' },
    sql: [`INSERT INTO PRODUTO_SUGESTAO (produtoId) VALUES (1), (${sugerido})`],
    toques,
  });
  await escolhePrazo(aba, TRINTA);
  await aba.touchFinalizarPedido();
  expect(aberta.rotas).toEqual(rotas);
  // The closing notice and the route exclude each other: a seller sent on to the missing products
  // is not told that the order is finished, although it is stored as such.
  expect(avisos.includes('Pedido finalizado!')).toBe(!rotas.length);
  expect(await gravado()).toMatchObject({ statusPedido: 0 });
});

it("takes the header's term for a part until the seller picks another one", async () => {
  // The header names the term by its code 3, and the part, which has none of its own, resolves
  // that to the row with id 31 in its price table. Finishing writes the 31 and the description
  // into the part.
  const { aba, gravado, banco } = await abre({ sql: ['UPDATE pedido_temp SET codigoPrazo = 3'] });
  expect(aba.partesComPrazo()[0].prazoSelecionado).toMatchObject({ id: 31 });
  await aba.touchFinalizarPedido();
  expect(await gravado()).toMatchObject({ statusPedido: 0 });
  expect(await banco.findGeneric('SELECT codigoPrazo, prazoDescricaoStr FROM pedido_temp_multiempresa')).toEqual([
    { codigoPrazo: 31, prazoDescricaoStr: '30 dias' },
  ]);
});

it('a term that all price tables have is offered once, as the order has it', async () => {
  const { entra } = await abre({
    conta: { emTipoIntegracao: 'BONTEL_WEB' },
    sql: [
      `INSERT INTO prazo (id, codigoPrazo, descricao, empresaId, tabelaPrecoId) VALUES (5, 3, '30 dias', 1, 11)`,
      `UPDATE prazo SET codCliente = '', classe = '', codEstabelecimento = '', intervaloParcela = 30,
              toleranciaDiasVista = 7, dataInicioVigencia = '2020-01-01'`,
    ],
  });
  // The tab reads the client from this signal, so it is filled before the new tab loads.
  TestBed.inject(PedidoUtil).cliente.set(await TestBed.inject(ClienteRepository).findOne(5));
  const [{ prazos }] = (await entra()).partesComPrazo();
  // Row 5 repeats code 3 for table 11. Of the two "30 dias" the one of the order's own table 10
  // stays, so that a choice stores a term belonging to that table.
  expect(prazos.map(({ id }) => id).sort()).toEqual([31, 37]);
});

it.each(['SAP', 'VORLAN'])(
  'an order of %s that completes another one of today is held to no minimum, and has its terms',
  async (emTipoIntegracao) => {
    // The other order was sent at 08:00 on the day that the test clock shows. Because of it,
    // 100.00 passes despite a minimum of 500, and the terms are offered as if no minimum existed.
    const { aba, escolhePrazo, gravado } = await abre({
      conta: { emTipoIntegracao },
      sql: [
        'UPDATE TABELA_PRECO SET valorMinimoPedido = 500',
        `INSERT INTO pedido_temp (clienteId, clienteIdStr, statusPedido, dataEnvioPedido)
         VALUES (5, '5', 1, '23/12/2026 08:00:00')`,
      ],
    });
    expect(aba.partesComPrazo()[0].prazos).toHaveLength(2);
    await escolhePrazo(aba, TRINTA);
    await aba.touchFinalizarPedido();
    expect(await gravado()).toMatchObject({ statusPedido: 0 });
  },
);

// The order comes to 100. For VORLAN the terms of one instalment fall to the seller's minimum of
// 150, while the one of three needs 3 × 30 = 90 and stays. At 40 per instalment it needs 120 and
// goes too, and `menorPedido` then names 120, the smallest order that would get a term. KALDOR
// offers all three in spite of the 150.
it.each([
  { conta: 'VORLAN', minimoDoVendedor: 150, prazos: [3], menorPedido: 0 },
  { conta: 'KALDOR', minimoDoVendedor: 150, prazos: [1, 1, 3], menorPedido: 0 },
  { conta: 'VORLAN', minimoDoVendedor: 150, minimoDaParcela: 40, prazos: [], menorPedido: 120 },
])(
  '$conta, a minimum of $minimoDoVendedor for the seller: terms of $prazos instalments',
  async ({ conta, minimoDoVendedor, minimoDaParcela = 30, prazos, menorPedido }) => {
    const { aba } = await abre({
      conta: { emTipoIntegracao: conta },
      flags: { usaValorMinimoPedidoPorTabela: true },
      sql: [
        `UPDATE TABELA_PRECO SET valorMinimoPedido = 100, valorMinimoParcela = ${minimoDaParcela}`,
        'INSERT INTO prazo (id, codigoPrazo, quantidadeParcela, tabelaPrecoId, empresaId) VALUES (40, 4, 3, 10, 1)',
        `INSERT INTO VALOR_PEDIDO_VENDEDOR (vendedorId, valorMinimoPedido) VALUES (57, ${minimoDoVendedor})`,
      ],
    });
    const [parte] = aba.partesComPrazo();
    expect(parte.prazos.map(({ quantidadeParcela }) => quantidadeParcela).sort()).toEqual(prazos);
    expect(parte.menorPedido).toBe(menorPedido);
  },
);

it('an order that is given away earns no units, whatever its quantities', async () => {
  const { aba, entra, janelas } = await abre({
    sql: ['INSERT INTO CONDICAO_QB (id, produtoId, tabelaPrecoId, ped_bonif, bonif) VALUES (1, 1, 10, 3, 1)'],
  });
  const toque = new Event('click');
  await aba.touchAbrirGanhosDisponiveis(toque);
  await aba.pedidoUtil.salvarPedidoTemp({ tipoVendaId: 2 }, [{}]);
  await (await entra()).touchAbrirGanhosDisponiveis(toque);
  // Three units of product 1 meet the condition of 3 and earn 1. Arrays must match in length here,
  // so the second entry proves an empty list and not merely a list without that product.
  expect(janelas).toMatchObject([{ ganhosDisponiveis: [{ qtdeGanhar: 1 }] }, { ganhosDisponiveis: [] }]);
});

it('shows nothing of an order that has changed until it is read again', async () => {
  const { aba, banco } = await abre({
    conta: { emTipoIntegracao: 'VORLAN' },
    sql: ['UPDATE TABELA_PRECO SET valorMinimoPedido = 150'],
  });
  await aba.ionViewWillEnter();
  expect(aba.partesComPrazo()[0].prazos).toEqual([]);
  // Five of each product make 5 × 30 + 5 × 10 = 200, above the minimum of 150 that hid both terms
  // at 100. Going through `mudaLinhas` lets the tab know that its figures are out of date.
  await aba.pedidoUtil.mudaLinhas(() => banco.executeSql('UPDATE item_pedido_temp SET quantidadeComprada = 5'));
  // Both readings start before either has ended. The first one to finish must not declare the tab
  // ready while the second is still under way, so the state changes only after the last.
  const voltas = [aba.ionViewWillEnter(), aba.ionViewWillEnter()];
  expect(aba.estado()).toBe('carregando');
  await voltas[0];
  expect(aba.estado()).toBe('carregando');
  await voltas[1];
  expect(aba.estado()).toBe('pronto');
  expect(aba.partesComPrazo()[0].prazos).toHaveLength(2);
  const volta = aba.ionViewWillEnter();
  // Nothing has changed since the last reading, so the figures stay visible while the tab reads
  // again. The promise is still awaited below, so that no query outlives the test.
  expect(aba.estado()).toBe('pronto');
  await volta;
});

it('finishes with term, kind, notes and instalments to the cent, and finds them again', async () => {
  const { aba, entra, escolhePrazo, gravado, parcelas, banco, avisos } = await abre({
    flags: { usaRegraEspecificaDentroDaPcSistemas: true, nomeTipoPedido: 'Venda:Feira', codTipoPedido: '1:3' },
    sql: [
      'INSERT INTO TABELA_PRECO_PRODUTO (id, produtoId, tabelaPrecoId, empresaId, linhaId) VALUES (1, 1, 10, 1, 4), (2, 2, 10, 1, 4)',
      'INSERT INTO PRAZO_LINHA_TABELA_PRECO (tabelaPrecoId, prazoId, linhaId, diasPrazo) VALUES (10, 7, 4, 60)',
    ],
  });
  await escolhePrazo(aba, FLEXIVEL);
  // The term allows 60 days on average. The steps give 30, 45 and (30 + 60 + 90) / 3 = 60, which
  // meets the limit exactly and is still accepted.
  for (const dias of ['30', '60', '90']) await aba.touchAddData(dias);
  // An average of 75 days is more than the term allows: the last date goes.
  await aba.touchAddData('120');
  expect(avisos).toEqual([expect.stringContaining('<text> 75 </text> maior que o permitido <text>60</text>')]);
  aba.msgTamanhoMaximoTexto('Segunda nota', 'observacao2');
  await aba.touchFinalizarPedido();

  expect(await gravado()).toMatchObject({ statusPedido: 0, obs2: 'Segunda nota' });
  expect(await banco.findGeneric('SELECT codigoPrazo, tipoPedido FROM pedido_temp_multiempresa')).toEqual([
    { codigoPrazo: 37, tipoPedido: 1 },
  ]);
  // Days count from 23 December 2026: eight to the end of the month and 22 more give 22 January.
  // Each value is the total divided by three and rounded to the cent, 33.33 here and 66.67 once
  // the total is 200.
  const gravadas = [
    { dias: 30, vencimentoParcela: '22/01/2027', valorParcela: 33.33 },
    { dias: 60, vencimentoParcela: '21/02/2027', valorParcela: 33.33 },
    { dias: 90, vencimentoParcela: '23/03/2027', valorParcela: 33.33 },
  ];
  expect(await parcelas()).toEqual(gravadas);

  // Reopened, the plan follows what the order comes to now, and another term opens the order again.
  await banco.executeSql('UPDATE item_pedido_temp SET valorLiquidoItem = valorLiquidoItem * 2');
  const reaberta = await entra();
  expect(reaberta.plano().parcelas.map(({ valorParcela }) => valorParcela)).toEqual([66.67, 66.67, 66.67]);
  // Reading a finished order again adapts the plan on the page but does not open the order. Only
  // the change of term below does that.
  expect(await gravado()).toMatchObject({ statusPedido: 0 });
  await escolhePrazo(reaberta, TRINTA);
  expect(await gravado()).toMatchObject({ statusPedido: 2 });
  await reaberta.touchFinalizarPedido();
  expect(await gravado()).toMatchObject({ statusPedido: 0, valorTotal: 200 });
  // TRINTA asks for no dates, so the rows of the former plan have to go, or the order would carry
  // due dates that its term does not know.
  expect(await parcelas()).toEqual([]);
});

it('keeps ticked days and typed dates over a restart, and asks for a finished order to be finished again', async () => {
  const { aba, entra, escolhePrazo, gravado } = await abre({
    flags: { prazoMaximo: 28, intervaloParcelas: 7, usaRegraEspecificaDentroDaPcSistemas: true },
    sql: [
      'INSERT INTO TABELA_PRECO_PRODUTO (id, produtoId, tabelaPrecoId, empresaId, linhaId) VALUES (1, 1, 10, 1, 4)',
      'INSERT INTO PRAZO_LINHA_TABELA_PRECO (tabelaPrecoId, prazoId, linhaId, diasPrazo) VALUES (10, 7, 4, 60)',
    ],
  });
  await escolhePrazo(aba, TRINTA);
  await aba.touchFinalizarPedido();
  // The ready days are 0, 7, 14, 21 and 28, so these two are 14 and 28.
  const dias = [aba.diasParcela()[2], aba.diasParcela()[4]];
  // Both ticks are started together, so each has to survive the saving of the other. They also
  // open the finished order again, as the next line checks.
  await Promise.all(dias.map((dia) => aba.touchDiaParcela(dia)));
  expect(await gravado()).toMatchObject({ statusPedido: 2 });
  const reaberta = await entra();
  expect(reaberta.diasParcela().filter(({ isChecked }) => isChecked)).toMatchObject(
    dias.map((dia) => ({ dias: dia.dias })),
  );

  await escolhePrazo(reaberta, FLEXIVEL);
  for (const data of ['30', '40']) await reaberta.touchAddData(data);
  // Of 30 and 40 the first is removed, and the new tab must find 40 alone: a removal is stored
  // just like an entry.
  await reaberta.touchRemoverData(reaberta.datasDefinidas()[0]);
  expect((await entra()).datasDefinidas()).toMatchObject([{ data: 40 }]);
});

it.each([
  {
    caso: 'keeps a stored plan when a second company has joined the order',
    sql: "INSERT INTO pedido_temp_multiempresa (pedidoTempId, empresaId, pedidoZeltUUID) VALUES (1, 2, 'b')",
    parcelas: 1,
  },
  {
    caso: 'drops a stored plan that the term chosen since does not ask for',
    sql: 'UPDATE pedido_temp_multiempresa SET codigoPrazo = 31',
    parcelas: 0,
  },
])('$caso', async ({ sql, parcelas }) => {
  // `sql` runs last, so the second case overrides the term 37 set at the top. Both terms have a
  // row allowing 60 days, so the plan goes because of the changed term and not for want of such a
  // row. The second company of the first case sells nothing, which leaves the plan alone.
  const { aba } = await abre({
    flags: { usaRegraEspecificaDentroDaPcSistemas: true },
    sql: [
      'UPDATE pedido_temp_multiempresa SET codigoPrazo = 37',
      'INSERT INTO TABELA_PRECO_PRODUTO (id, produtoId, tabelaPrecoId, empresaId, linhaId) VALUES (1, 1, 10, 1, 4)',
      'INSERT INTO PRAZO_LINHA_TABELA_PRECO (tabelaPrecoId, prazoId, linhaId, diasPrazo) VALUES (10, 7, 4, 60), (10, 3, 4, 60)',
      "INSERT INTO parcela_pedido_temp (pedidoTempId, parcela, dias, vencimentoParcela) VALUES (1, '1', 30, '22/01/2027')",
      sql,
    ],
  });
  expect(aba.plano().parcelas).toHaveLength(parcelas);
  expect(aba.parcelarPedido()).toBe(parcelas > 0);
});

it('asks for due dates as long as one company sells, and says that none go with what two sell', async () => {
  const { aba, entra, escolhePrazo, banco } = await abre({
    flags: { usaRegraEspecificaDentroDaPcSistemas: true },
    sql: [
      "INSERT INTO pedido_temp_multiempresa (id, pedidoTempId, empresaId, pedidoZeltUUID) VALUES (9, 1, 2, 'b')",
      ...COM_DIAS,
    ],
  });
  await escolhePrazo(aba, FLEXIVEL);
  // Gives two answers, read by a new tab each time: whether due dates are asked for, and whether
  // the tab says that none are possible.
  const pede = async () => {
    const { parcelarPedido, semVencimentos } = await entra();
    return [parcelarPedido(), semVencimentos()];
  };
  expect(await pede()).toEqual([true, false]);
  // Until now company 2 was part of the order without a line. Once it sells product 2, the dates
  // are dropped and the tab says so. With TRINTA both answers are false, since that term asks for
  // no dates to begin with.
  await banco.executeSql('UPDATE item_pedido_temp SET pedidoTempMultiempresaId = 9, empresaId = 2 WHERE produtoId = 2');
  expect(await pede()).toEqual([false, true]);
  await escolhePrazo(aba, TRINTA);
  expect(await pede()).toEqual([false, false]);
});

it('stores no due dates of the term that the header had before', async () => {
  const { aba, entra, parcelas, banco } = await abre({
    flags: { usaRegraEspecificaDentroDaPcSistemas: true },
    sql: [
      'UPDATE pedido_temp SET codigoPrazo = 7',
      'INSERT INTO TABELA_PRECO_PRODUTO (id, produtoId, tabelaPrecoId, empresaId, linhaId) VALUES (1, 1, 10, 1, 4)',
      'INSERT INTO PRAZO_LINHA_TABELA_PRECO (tabelaPrecoId, prazoId, linhaId, diasPrazo) VALUES (10, 7, 4, 60)',
    ],
  });
  await aba.touchAddData('30');
  expect(await parcelas()).toMatchObject([{ dias: 30 }]);
  // The header changes behind the back of the open tab, which still holds the 30 days typed under
  // the former term. It must drop them when it is entered again, or finishing would write them
  // back.
  await banco.executeSql('UPDATE pedido_temp SET codigoPrazo = 3');
  await aba.ionViewWillEnter();
  await aba.touchFinalizarPedido();
  expect(await parcelas()).toEqual([]);
  expect((await entra()).plano().parcelas).toEqual([]);
});

/** FLEXIVEL allows 68 days on average. */
const COM_DIAS = [
  'INSERT INTO TABELA_PRECO_PRODUTO (id, produtoId, tabelaPrecoId, empresaId, linhaId) VALUES (1, 1, 10, 1, 4)',
  'INSERT INTO PRAZO_LINHA_TABELA_PRECO (tabelaPrecoId, prazoId, linhaId, diasPrazo) VALUES (10, 7, 4, 90)',
];

// The ways to change a term: in the part of a company, in the part when a second company has
// joined, and in the header. The rows are functions because the tab does not exist yet when the
// table is built.
it.each([
  { caso: 'of the order', muda: (aberta: Aberta) => aberta.escolhePrazo(aberta.aba, TRINTA) },
  {
    caso: 'of an order of two companies',
    sql: ["INSERT INTO pedido_temp_multiempresa (pedidoTempId, empresaId, pedidoZeltUUID) VALUES (1, 2, 'b')"],
    muda: (aberta: Aberta) => aberta.escolhePrazo(aberta.aba, TRINTA),
  },
  {
    caso: 'in the header',
    // The header takes the code 3, not the id 31.
    muda: ({ aba }: Aberta) => aba.pedidoUtil.salvarPedidoTemp({ codigoPrazo: 3 }, [{}]),
  },
])('another term $caso takes the typed instalments along, at once, and says so', async ({ sql = [], muda }) => {
  const flags = { usaRegraEspecificaDentroDaPcSistemas: true };
  const daFlexivel = [
    'UPDATE pedido_temp SET codigoPrazo = 7',
    "INSERT INTO parcela_pedido_temp (pedidoTempId, parcela, dias, vencimentoParcela) VALUES (1, '1', 50, '11/02/2027')",
  ];
  // The stored plan comes first and belongs to the header's term 7; the part has no term of its
  // own. 50 days from 23 December give 11 February, so the row is consistent and is read as a plan
  // before the change.
  const aberta = await abre({ flags, sql: [...daFlexivel, ...COM_DIAS, ...sql] });
  const { aba, entra, parcelas, avisos } = aberta;
  expect(aba.plano().parcelas).toMatchObject([{ dias: 50 }]);
  await muda(aberta);
  // The rows are gone as soon as the change has been made, without finishing or opening the tab
  // again, and the seller is told exactly once.
  expect([await parcelas(), avisos]).toEqual([[], ['As parcelas saíram com o prazo anterior.']]);
  expect((await entra()).parcelarPedido()).toBe(false);
});

it('confirms the plan with the days that still stand in the field, and stays where they are refused', async () => {
  const { aba, escolhePrazo, parcelas, avisos } = await abre({
    flags: { usaRegraEspecificaDentroDaPcSistemas: true },
    sql: COM_DIAS,
  });
  await escolhePrazo(aba, FLEXIVEL);
  await aba.touchAbrirPrazo();
  await aba.touchAddData('30');
  // Too soon, no number, too long for the average, and in the plan already.
  for (const digitado of ['5', 'x', '180', '30']) {
    // Fills the field without adding the entry, as when the seller types a number and confirms the
    // plan right away. Refused input must return false and keep the plan open. The 180 fails on
    // the average: (30 + 180) / 2 = 105 is over the 90 allowed.
    aba.numeroDiasDefinido.set(digitado);
    expect([await aba.touchValidaParcelamento(), aba.exibeParcelamento()]).toEqual([false, true]);
  }
  expect(avisos).toEqual(
    ['mínimo 7 dias', 'em quantos dias', '<text> 105 </text> maior', 'já existe'].map((texto) =>
      expect.stringContaining(texto),
    ),
  );
  // (30 + 60) / 2 = 45 is within the limit, so confirming adds the day, stores it and closes the
  // plan.
  aba.numeroDiasDefinido.set('60');
  expect([await aba.touchValidaParcelamento(), aba.exibeParcelamento()]).toEqual([true, false]);
  expect(await parcelas()).toMatchObject([{ dias: 30 }, { dias: 60 }]);
});

it('counts typed days from the day on which the order is finished', async () => {
  const flags = { usaRegraEspecificaDentroDaPcSistemas: true };
  const { aba, entra, escolhePrazo, parcelas, relogio } = await abre({ flags, sql: COM_DIAS });
  await escolhePrazo(aba, FLEXIVEL);
  await aba.touchAddData('30');
  // The 30 days were typed on 23 December, but finishing on 12 January counts from there and gives
  // 11 February. Two days later the due date is still that one: once the order is finished, the
  // date no longer moves with the clock.
  relogio.hoje = new Date(2027, 0, 12, 10);
  await aba.touchFinalizarPedido();
  expect(await parcelas()).toMatchObject([{ dias: 30, vencimentoParcela: '11/02/2027' }]);
  relogio.hoje = new Date(2027, 0, 14, 10);
  expect((await entra()).plano().parcelas).toMatchObject([{ vencimentoParcela: '11/02/2027' }]);
});

it('offers ready days up to those of the term; a shorter one leaves out the others until a longer one comes back', async () => {
  const { aba, escolhePrazo, parcelas } = await abre({
    flags: { prazoMaximo: 60, intervaloParcelas: 15 },
    sql: [
      "INSERT INTO prazo (id, codigoPrazo, descricao, quantidadeDias, tabelaPrecoId, empresaId) VALUES (38, 8, '15 dias', 15, 10, 1)",
    ],
  });
  await escolhePrazo(aba, TRINTA);
  // The days run in steps of 15 and end at the 30 of the term, although `prazoMaximo` would allow
  // 60. The lower of the two limits holds.
  expect(aba.diasParcela().map(({ dias }) => dias)).toEqual([0, 15, 30]);
  for (const dia of [1, 2]) await aba.touchDiaParcela(aba.diasParcela()[dia]);
  // At 15 days the tick on 30 is left out of the stored rows and of the days on offer, but the tab
  // remembers it: back at TRINTA, 30 is ticked again without a tap.
  await escolhePrazo(aba, { id: 38, codigoPrazo: 8, descricao: '15 dias', quantidadeDias: 15 });
  expect(await parcelas()).toMatchObject([{ dias: 0 }, { dias: 15 }]);
  expect(aba.diasParcela()).toEqual([
    { dias: 0, isChecked: false },
    { dias: 15, isChecked: true },
  ]);
  await escolhePrazo(aba, TRINTA);
  expect(await parcelas()).toMatchObject([{ dias: 0 }, { dias: 15 }, { dias: 30 }]);
  expect(aba.diasParcela().filter(({ isChecked }) => isChecked)).toMatchObject([{ dias: 15 }, { dias: 30 }]);
});

it('keeps a term that is no longer offered until the seller has chosen another price table that has some', async () => {
  const { aba, entra, escolhePrazo, banco, gravado, avisos } = await abre({
    sql: [
      "UPDATE TABELA_PRECO SET valorMinimoPedido = 0, consideraPrazoCadastroCliente = 1, descricao = 'Atacado' WHERE id = 11",
    ],
  });
  await escolhePrazo(aba, TRINTA);
  await banco.executeSql('DELETE FROM prazo');
  // Table 11 now has one term of 0 days, and the client may have at most 7, which that table takes
  // into account. It fits, so table 11 can be suggested by name, while table 10 has nothing left.
  await insere('prazo', { ...TRINTA, id: 52, codigoPrazo: 1, quantidadeDias: 0, tabelaPrecoId: 11, empresaId: 1 });
  await insere('CLIENTE_GRUPO_CLIENTE', { clienteId: 5, quantidadePrazoMaximo: 7 });
  await aba.touchFinalizarPedido();
  expect(avisos.at(-1)).toContain('não tem mais o prazo 30 dias. Em “Dados”, escolha a tabela de preço Atacado');
  const prazos = () => banco.findGeneric('SELECT codigoPrazo, prazoDescricaoStr FROM pedido_temp_multiempresa');
  // The refusal leaves the old term 31 in the part even though its row is gone, so the agreement
  // with the client is not lost.
  expect([await gravado(), await prazos()]).toMatchObject([{ statusPedido: 2 }, [{ codigoPrazo: 31 }]]);
  // It has the former term too, though not for this client.
  await insere(
    'prazo',
    { ...TRINTA, tabelaPrecoId: 10, empresaId: 1 },
    { ...TRINTA, id: 51, tabelaPrecoId: 11, empresaId: 1 },
  );
  // Changing the table swaps 31 for 51, the row with the same code 3 in table 11. Its 30 days
  // exceed the 7 allowed to this client, so the order is still refused for its term.
  await aba.pedidoUtil.salvarPedidoTemp({}, [{ tabelaPrecoId: 11 }]);
  expect(await prazos()).toMatchObject([{ codigoPrazo: 51 }]);
  expect((await entra()).recusa()?.checagem).toBe('prazo');
});

it('asks whether an order does without its term where no price table of the client has any', async () => {
  // Kept outside `abre` so that a tap can be added later. As long as it is empty, nobody agrees to
  // the question, and the order stays open with its term.
  const toques: string[] = [];
  const { aba, escolhePrazo, banco, gravado, avisos } = await abre({ toques });
  await escolhePrazo(aba, TRINTA);
  await banco.executeSql('DELETE FROM prazo');
  const finaliza = async () => {
    await aba.touchFinalizarPedido();
    const [{ codigoPrazo }] = await banco.findGeneric('SELECT codigoPrazo FROM pedido_temp_multiempresa');
    return [(await gravado())['statusPedido'], codigoPrazo];
  };
  expect(await finaliza()).toEqual([2, 31]);
  expect(avisos).toEqual([expect.stringMatching(/^Matriz não tem mais o prazo 30 dias\.<br.*Finalizar sem prazo\?$/)]);
  toques.push('Finalizar sem prazo');
  // With the tap the order is finished, and the 0 means that the part has no term any more.
  expect(await finaliza()).toEqual([0, 0]);

  // That of the header stays with the order: nothing is missing.
  await aba.pedidoUtil.salvarPedidoTemp({ codigoPrazo: 3, statusPedido: 2 }, [{}]);
  // The header has a term again, so the question is not asked a third time. The two notices
  // counted below come from the refusal and from the consent before.
  expect(await finaliza()).toEqual([0, 0]);
  expect(avisos.filter((aviso) => aviso.includes('sem prazo'))).toHaveLength(2);
  expect(aba.partesComPrazo()[0].semPrazo).toBe(false);
});

it('another price table keeps the term and the instalments, as far as it has them, and says what that is called there', async () => {
  const { aba, escolhePrazo, entra, banco, avisos } = await abre({ flags: { prazoMaximo: 60, intervaloParcelas: 15 } });
  // Same code 3, other id and other description: the code is what makes it the same term in both
  // tables, and the description is what the seller is told about.
  await insere('prazo', { ...TRINTA, id: 51, descricao: '15/30 dias', tabelaPrecoId: 11, empresaId: 1 });
  await escolhePrazo(aba, TRINTA);
  await aba.touchDiaParcela(aba.diasParcela()[1]);
  const naTabela = async (tabelaPrecoId: number) => {
    await aba.pedidoUtil.salvarPedidoTemp({}, [{ tabelaPrecoId }]);
    const [{ codigoPrazo }] = await banco.findGeneric('SELECT codigoPrazo FROM pedido_temp_multiempresa');
    const marcadas = (await entra()).diasParcela().filter(({ isChecked }) => isChecked);
    return [codigoPrazo, marcadas.map(({ dias }) => dias)];
  };
  expect(await naTabela(11)).toEqual([51, [15]]);
  expect(avisos).toEqual(['O prazo passou de 30 dias para 15/30 dias.']);
  // Back in table 10 the id is 31 again and the tick on 15 is still there, so the way there and
  // back loses nothing.
  expect(await naTabela(10)).toEqual([31, [15]]);
});

it("asks for a term where the next price table lacks the one agreed on, whatever the header's, and finds it again", async () => {
  const { aba, escolhePrazo, entra } = await abre({ sql: ['UPDATE pedido_temp SET codigoPrazo = 3'] });
  // Table 11 gets the header's term, code 3, but not code 7, which the seller has picked for the
  // part. Falling back to the header would silently replace what was agreed, so the tab asks for a
  // term instead. Back in table 10, FLEXIVEL is found again.
  await insere('prazo', { ...TRINTA, id: 51, tabelaPrecoId: 11, empresaId: 1 });
  await escolhePrazo(aba, FLEXIVEL);
  const naTabela = async (tabelaPrecoId: number) => {
    await aba.pedidoUtil.salvarPedidoTemp({}, [{ tabelaPrecoId }]);
    const { recusa, partesComPrazo } = await entra();
    return recusa()?.checagem ?? partesComPrazo()[0].prazoSelecionado?.descricao;
  };
  expect([await naTabela(11), await naTabela(10)]).toEqual(['prazo', 'FLEXIVEL']);
});

it('the instalments end with the term of the header, as the next price table has it', async () => {
  const { aba, entra, parcelas } = await abre({ flags: { prazoMaximo: 60, intervaloParcelas: 15 } });
  const prazo = { ...TRINTA, codigoPrazo: 9, empresaId: 1 };
  await insere('prazo', { ...prazo, id: 61, tabelaPrecoId: 10 });
  // The header's code 9 means 30 days in table 10 but only 15 in table 11. After the change of
  // table the ticked 30 is beyond the term, and only 15 remains stored, without any tab being
  // opened.
  await insere('prazo', { ...prazo, id: 62, tabelaPrecoId: 11, quantidadeDias: 15 });
  await aba.pedidoUtil.salvarPedidoTemp({ codigoPrazo: 9 }, [{}]);
  const noPrazo = await entra();
  // The list is read anew for each tick, since a tick may replace the objects in it.
  for (const dias of [15, 30]) await noPrazo.touchDiaParcela(noPrazo.diasParcela().find((dia) => dia.dias === dias)!);
  await aba.pedidoUtil.salvarPedidoTemp({}, [{ tabelaPrecoId: 11 }]);
  expect(await parcelas()).toMatchObject([{ dias: 15 }]);
});

it('leaves out of the instalments what a further company sells at another term', async () => {
  const flags = { usaRegraEspecificaDentroDaPcSistemas: true, usaPedidoMultiempresa: true };
  // There is a single instalment, so its value shows directly how much of the order goes into the
  // plan. `usaPedidoMultiempresa` is on here, and a second selling company does not end the plan.
  const { aba, entra, escolhePrazo, banco } = await abre({ flags, sql: COM_DIAS });
  await escolhePrazo(aba, FLEXIVEL);
  await aba.touchAddData('30');
  const naFilial = { empresaId: 2, tabelaPrecoId: 20 };
  await insere('prazo', { ...TRINTA, id: 50, ...naFilial }, { ...FLEXIVEL, id: 57, ...naFilial });
  await insere('pedido_temp_multiempresa', { id: 9, pedidoTempId: 1, ...naFilial, pedidoZeltUUID: 'b' });
  await banco.executeSql('UPDATE item_pedido_temp SET pedidoTempMultiempresaId = 9, empresaId = 2 WHERE produtoId = 2');
  const valores = async () => (await entra()).plano().parcelas.map(({ valorParcela }) => valorParcela);
  // Company 2 sells the 10.00 of product 2. Without a term of its own (0), or with 57, which has
  // the same code 7 as FLEXIVEL, it shares the plan of 100. With 50, which has code 3, its 10.00
  // is left out and 90 remains.
  for (const [prazo, valor] of [
    [0, 100],
    [57, 100],
    [50, 90],
  ]) {
    await banco.executeSql('UPDATE pedido_temp_multiempresa SET codigoPrazo = ? WHERE id = 9', [prazo]);
    expect(await valores()).toEqual([valor]);
  }
});
