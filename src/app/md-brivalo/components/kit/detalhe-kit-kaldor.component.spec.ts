/*
 * Runs the kit window against a test database and checks what ends up in the order. A shared setup
 * seeds one company, price list, kit and open order, then hands back helpers that open the window
 * and read the stored lines. A typical test seeds further rows, opens the window, sets a number of
 * kits or a price, saves, and compares the lines with the window, the kit list or the order total.
 * Since the window reads the database when it opens, rows and flags have to be in place before
 * that, and a later change needs a new window.
 */
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../../testes/celular-de-teste';
import { espera } from '../../../../testes/espera';
import { CargaInicialUtil, type DadosGerais } from '../../../public/conta/carga-inicial.util';
import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { dataDoBanco } from '../../../public/util/dia';
import type { ClienteModel } from '../../model/cliente.model';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { type Kit, KitKaldorUtil } from '../../util/kit-kaldor.util';
import { PedidoUtil } from '../../util/pedido.util';
import { DetalheKitKaldorComponent } from './detalhe-kit-kaldor.component';
import { ItensDoKit } from './itens-do-kit';

/**
 * One id serves as promotion, as kit and as the mark on order lines. The setup stores it as a
 * promotion only; tests that list the kits add the row in KIT themselves.
 */
const KIT = { id: 503, empresaId: 1, descricao: 'KIT GRIPE' };

/** An open order, and a kit of two products at 20.33 less 10 %, of which it takes 2 and 1. The second has 4 in stock. */
async function abre(flags: Partial<FlagsDaConta> = {}, emTipoIntegracao = 'DEMO') {
  // Collects what the window is closed with: true after a change, undefined where it closes
  // without one. An empty array means that it is still open.
  const fechou: (boolean | undefined)[] = [];
  const celular = new CelularDeTeste();
  TestBed.configureTestingModule({
    providers: [
      celular.provedores,
      { provide: JanelaService, useValue: {} },
      { provide: Janela, useValue: new Janela<boolean>(async (mudou) => void fechou.push(mudou)) },
    ],
  });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {
    emTipoIntegracao,
    vendedorEscolhido: { vendedorId: 57 },
  } as DadosGerais;
  TestBed.inject(ValidaFlagsUtil).define(flags);
  await insere('empresa', { id: 1, fantasia: 'Solvéria' });
  await insere('TABELA_PRECO', {
    id: 10,
    empresaId: 1,
    descricao: 'GERAL',
    restringeCliente: 0,
    dataHoraFim: '2999-12-31 23:59:59',
  });
  await insere('promocao', { ...KIT, tipoPromocao: 'F', dataHoraFim: '2999-12-31' });
  // The index gives ids and stock: product 1 goes in twice per kit with 50 in stock, product 2
  // once with 4. So four kits are the most that the stock covers.
  for (const [i, quantidadeCombo] of [2, 1].entries()) {
    const produtoId = i + 1;
    await insere('PRODUTO', { id: produtoId, nome: `PRODUTO ${produtoId}` });
    await insere('estoque_lote', { id: produtoId, produtoId, empresaId: 1, quantidade: i ? 4 : 50 });
    // Price list and promotion start from the same 20.33, so a test that wants to tell them apart
    // has to change one of them.
    const doKit = { produtoId, empresaId: 1, precoProduto: 20.33 };
    await insere('TABELA_PRECO_PRODUTO', { id: produtoId, tabelaPrecoId: 10, ...doKit, percentualDesconto: 0 });
    await insere('KIT_PRODUTO', { id: produtoId, kitId: KIT.id, empresaId: 1, produtoId });
    await insere('promocao_produto', {
      ...doKit,
      id: produtoId,
      promocaoId: KIT.id,
      percentualDesconto: 10,
      quantidadeCombo,
    });
  }
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  const cabecalho = { clienteId: 5, clienteIdStr: '5', empresaId: 1, tabelaPrecoId: 10 };
  // The first order in a fresh database gets id 1, which the tests rely on when they insert lines
  // with pedidoTempId 1.
  await pedidoUtil.salvarPedidoTemp(cabecalho, [{ empresaId: 1, tabelaPrecoId: 10 }]);
  return {
    celular,
    fechou,
    pedidoUtil,
    linhas: () => TestBed.inject(ItemPedidoTempRepository).findAll(),
    async janela(kitKaldor: Kit = KIT) {
      // Notices from earlier windows stay in the list, so their count is taken before this one
      // opens. The wait below then ends on a new notice or on loaded products, whichever comes
      // first; without the count an old notice would end it too early.
      const lidos = celular.avisos.length;
      const tela = TestBed.createComponent(DetalheKitKaldorComponent);
      tela.componentRef.setInput('kitKaldor', kitKaldor);
      await tela.whenStable();
      await espera(() => expect(tela.componentInstance.produtosAux() ?? celular.avisos.at(lidos)).toBeDefined());
      return tela.componentInstance;
    },
  };
}

// The loose line of 7 has no promotion and has to survive each step untouched, although it holds
// the same product as the kit.
it('puts a kit into the order beside the same product sold apart, changes it and takes it out again', async () => {
  const { janela, linhas, fechou, celular, pedidoUtil } = await abre();
  const avulsa = { pedidoTempId: 1, empresaId: 1, produtoId: 1, quantidadeComprada: 7 };
  await insere('item_pedido_temp', { id: 90, pedidoTempMultiempresaId: 1, ...avulsa });
  // The second round opens the kit again and sets 3. Quantities become 6 and 3, not 8 and 4:
  // saving replaces the kit's lines instead of adding to them. The unit price is 20.33 less 10 %,
  // 18.297, rounded to 18.3.
  for (const kits of [1, 3]) {
    const p = await janela();
    p.qutCompraCombo.set(kits);
    await p.touchValidarInsercao();
    expect(await linhas()).toMatchObject([
      avulsa,
      { produtoId: 1, quantidadeComprada: 2 * kits, valorLiquidoItem: 18.3, percDescontoAplicado: 10, promocaoId: 503 },
      { produtoId: 2, quantidadeComprada: kits, promocaoId: 503 },
    ]);
  }
  const util = TestBed.inject(KitKaldorUtil);
  const pedido = pedidoUtil.pedidoTemp();
  expect(await util.setarIconeKitInserido(KIT, pedido)).toMatchObject({ quantidadeInseridaKit: 3 });
  const p = await janela();
  // Nobody has tapped "Excluir" yet, so the three lines stay. The same call removes the kit once
  // that tap is prepared.
  await p.touchDeletarKitPedido();
  expect(await linhas()).toHaveLength(3);
  celular.toques = ['Excluir'];
  await p.touchDeletarKitPedido();
  expect(await linhas()).toMatchObject([avulsa]);
  // Two saves and one deletion; the deletion that was not confirmed closes nothing.
  expect(fechou).toEqual([true, true, true]);
  expect(util.deletandoKit()).toBe(false);
});

// In this account the term is found by the id of PRAZO_PAGAMENTO, 101, and not by its codigoPrazo,
// 1. The stored kit value of 54.9 is three units at 18.3, without the term, so the list has to
// work out its own figure: 3 x 17.75 = 53.25.
it('sells a kit at the payment condition of the order, as its list and the window of each product show it', async () => {
  const { janela, linhas, pedidoUtil } = await abre({}, 'WENDRO');
  await insere('PRAZO_PAGAMENTO', { id: 101, codigoPrazo: 1, coeficiente: 0.97 });
  await insere('KIT', { ...KIT, tipoPromocao: 'F', valor: 54.9 });
  await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 101 }, pedidoUtil.pedidosTempMultiempresa());
  const [listado] = await TestBed.inject(KitKaldorUtil).kitsDasEmpresas([1], pedidoUtil.pedidoTemp());
  const resumo = TestBed.inject(ItensDoKit).resumo(listado);
  const p = await janela();
  await p.touchValidarInsercao();
  // 20.33 less 3 % is 19.72, and less 10 % 17.75.
  expect(await linhas()).toMatchObject([
    { quantidadeComprada: 2, valor: 19.72, valorLiquidoItem: 17.75 },
    { quantidadeComprada: 1, valor: 19.72, valorLiquidoItem: 17.75 },
  ]);
  expect([(await resumo).valor, pedidoUtil.pedidoTemp()?.valorTotal]).toEqual([53.25, 53.25]);
});

// Run out means too little for one kit, not zero: product 1 still has 1 in stock, but a kit takes
// 2. The summary is asked for again after the update because it reflects the stock at the time of
// the call.
it('is marked where a product of it has run out', async () => {
  const { janela } = await abre({ validaEstoque: true });
  const resumo = () => TestBed.inject(ItensDoKit).resumo(KIT);
  expect((await resumo()).semEstoque).toBe(false);
  await TestBed.inject(SQLiteBrivaloProvider).executeSql('UPDATE estoque_lote SET quantidade = 1 WHERE produtoId = 1');
  expect([(await resumo()).semEstoque, (await janela()).esgotados()]).toEqual([true, [1]]);
});

// A kit has three units. Without its own price it follows the price list and the term: 3 x 19.22 =
// 57.66, so 115.32 for two. The price is rounded before the discount; 21.3465 less 10 % would give
// 19.21. With its own price the term adds nothing: 18.3 x 12 x 3 = 658.8, so 1317.6 for two.
it.each<{ caso: string; sql: string; flags?: Partial<FlagsDaConta>; total: number }>([
  // 20.33 more 5 % is 21.35, and less 10 % 19.22.
  { caso: 'without a price of its own', sql: 'UPDATE promocao_produto SET precoProduto = 0', total: 115.32 },
  {
    caso: 'whose products come in boxes of twelve',
    sql: 'UPDATE PRODUTO SET fatorConversao = 12',
    flags: { usaRegraVolumeSankhya: true },
    total: 1317.6,
  },
])('a kit $caso costs in list and window what the order stores', async ({ sql, flags, total }) => {
  const { janela, pedidoUtil } = await abre(flags);
  // Boxes of twelve need 48 and 24 units for two kits, more than the 4 of product 2 that the setup
  // leaves in stock.
  await TestBed.inject(SQLiteBrivaloProvider).executeBatch([sql, 'UPDATE estoque_lote SET quantidade = 90']);
  await insere('prazo', { id: 1, codigoPrazo: 4, acrescimoPrazo: -5, tabelaPrecoId: 10, empresaId: 1 });
  await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 4 }, pedidoUtil.pedidosTempMultiempresa());
  // The summary is for one kit and the window for the two set below, hence the doubling in the
  // comparison.
  const { valor } = await TestBed.inject(ItensDoKit).resumo(KIT);
  const p = await janela();
  p.qutCompraCombo.set(2);
  const naJanela = p.negociado()?.total;
  await p.touchValidarInsercao();
  expect([valor! * 2, naJanela, pedidoUtil.pedidoTemp()?.valorTotal]).toEqual([total, total, total]);
});

// The accounts differ in one respect here: whether a price below that of the kit is accepted and
// charged to the seller's budget.
it.each([
  ...['DEMO', 'PIRETH', 'SAP', 'KALDOR'].map((conta) => ({ conta, comVerba: true })),
  ...['NEXILO', 'IVRA', 'WENDRO'].map((conta) => ({ conta, comVerba: false })),
])(
  '$conta: another term, client or price list leaves a kit as it came, in its window too',
  async ({ conta: emTipoIntegracao, comVerba }) => {
    const { janela, linhas, pedidoUtil } = await abre({ usaFaixa: true, casasDecimais: 4 }, emTipoIntegracao);
    const banco = TestBed.inject(SQLiteBrivaloProvider);
    // Gives the product a tier price of 15 from one unit on. The kit has to stay at 18.3 all the
    // same, and at two decimals although the flag asks for four.
    await banco.executeSql('UPDATE TABELA_PRECO_PRODUTO SET precoCusto = 9, precoFixo1 = 15, quantidade1 = 1');
    await insere('prazo', { id: 1, codigoPrazo: 4, acrescimoPrazo: -5, tabelaPrecoId: 10, empresaId: 1 });
    await insere('CLIENTE', { id: 6, razaoSocial: 'Outro' });
    await (await janela()).touchValidarInsercao();
    const [antes] = await linhas();
    expect(antes).toMatchObject({ valor: 20.33, valorLiquidoItem: 18.3, valorVerbaConsumido: 0, kitId: 503 });

    // The promotion now says 25 less 2 %, but the line in the order keeps 20.33 less 10 %. The
    // window has to show the stored terms too, or saving it unchanged would reprice the kit.
    await banco.executeSql('UPDATE promocao_produto SET precoProduto = 25, percentualDesconto = 2');
    await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 4 }, pedidoUtil.pedidosTempMultiempresa());
    await pedidoUtil.salvarPedidoTemp({ clienteId: 6 }, pedidoUtil.pedidosTempMultiempresa());
    expect((await linhas())[0]).toEqual(antes);
    const p = await janela();
    expect(p.produtosAux()).toMatchObject([{ precoProduto: 20.33, precoLiquido: 18.3, percentualDesconto: 10 }, {}]);
    await p.touchValidarInsercao();
    expect((await linhas())[0]).toEqual(antes);
    // What the seller gives beyond the kit is his own, if he has any budget.
    p.onPriceChange(18, p.produtosAux()![0]);
    await p.touchValidarInsercao();
    // From 18.3 to 18 is 0.3 a unit, and the line has two units: 0.6 taken from the budget.
    // Elsewhere the typed price is dropped and the line stays at 18.3.
    expect((await linhas())[0]).toMatchObject({
      valorLiquidoItem: comVerba ? 18 : 18.3,
      valorVerbaConsumido: comVerba ? -0.6 : 0,
    });
  },
);

// Compares two ways to the same state: a kit already in the order when the term changes, and one
// put in afterwards. Both have to give the same line in each field, or the price would depend on
// the order of the seller's steps.
it.each(['DEMO', 'NEXILO', 'HADREL_MULTI_EMPRESAS', 'WENDRO'])(
  '%s: a kit is the same before a change of term and after it, profitability included',
  async (emTipoIntegracao) => {
    const { janela, linhas, pedidoUtil } = await abre({ usaRentabilidade: true }, emTipoIntegracao);
    const custo = 'UPDATE TABELA_PRECO_PRODUTO SET precoCusto = 9, comissao = 3, percentualDescontoAVista = 2';
    await TestBed.inject(SQLiteBrivaloProvider).executeSql(custo);
    // The term is stored in both tables because accounts differ in where they read it: prazo is
    // matched by codigoPrazo, PRAZO_PAGAMENTO by id. Both lead to 4.
    await insere('prazo', { id: 1, codigoPrazo: 4, acrescimoPrazo: -5, tabelaPrecoId: 10, empresaId: 1 });
    await insere('PRAZO_PAGAMENTO', { id: 4, codigoPrazo: 1, coeficiente: 0.97 });
    await (await janela()).touchValidarInsercao();
    const [antes] = await linhas();
    await pedidoUtil.salvarPedidoTemp({ codigoPrazo: 4 }, pedidoUtil.pedidosTempMultiempresa());
    const [mudada] = await linhas();
    // Takes the kit out so that the next window starts from the promotion and not from the stored
    // line.
    await TestBed.inject(KitKaldorUtil).deletandoKitDoPedido(KIT.id, 1);
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    await (await janela()).touchValidarInsercao();
    const [nova] = await linhas();
    // A line put in again gets a new id, so this one field is evened out before the comparison.
    expect(mudada).toEqual({ ...nova, id: antes.id });
    // Without this, two lines that both lack a profitability would pass as equal.
    expect(mudada.rentabilidade).toBeGreaterThan(0);
  },
);

// The inserted lines have no kitId, as in an order from before the field existed. The line with a
// promotion gets that kit and the 10 % of the promotion as its permitted discount, not the 4 % it
// was sold at; the loose one gets 0.
it('recognises the kits of an order from before, and those of a copy', async () => {
  const { pedidoUtil, linhas } = await abre();
  const avulsa = { pedidoTempId: 1, pedidoTempMultiempresaId: 1, empresaId: 1, tabelaPrecoId: 10, produtoId: 1 };
  await insere('item_pedido_temp', avulsa, { ...avulsa, promocaoId: KIT.id, percDescontoAplicado: 4 });
  const cliente = { id: 5 } as ClienteModel;
  const { id } = await pedidoUtil.clonar(1, cliente, async ({ partes }) => ({ mudancas: {}, partes }));
  await pedidoUtil.abrePedidoSelecionado(1);
  const reconhecidas = [{ kitId: 0 }, { kitId: KIT.id, descontoPermitido: 10 }];
  // Lines of the original and of the copy are read together, two for each order.
  expect(await linhas()).toMatchObject([...reconhecidas, ...reconhecidas]);
  expect(id).toBe(2);
});

// The changes reach the database after two kits are in the order, so the stored lines no longer
// match the kit. It must remain listed and removable, but not editable, or its lines would be
// stuck in the order.
it.each([
  { caso: 'holds a further product', sql: 'UPDATE KIT_PRODUTO SET kitId = 503' },
  { caso: 'holds more of each', sql: 'UPDATE promocao_produto SET quantidadeCombo = 3' },
  { caso: 'has lost a product', sql: 'DELETE FROM KIT_PRODUTO WHERE produtoId = 2' },
  { caso: 'has a product that the seller cannot sell', sql: 'DELETE FROM PRODUTO WHERE id = 2' },
  { caso: 'has ended', sql: "UPDATE promocao SET dataHoraFim = '2020-12-31 23:59:59'" },
])('a kit that $caso stays in the order as it is, and can be taken out', async ({ sql }) => {
  const { janela, linhas, celular, pedidoUtil } = await abre();
  await insere('KIT', { ...KIT, tipoPromocao: 'F' });
  await insere('PRODUTO', { id: 3, nome: 'PRODUTO 3' });
  // Product 3 starts in kit 504. The first case moves each row of KIT_PRODUTO to 503, which makes
  // it the further product.
  await insere('KIT_PRODUTO', { id: 8, kitId: 504, empresaId: 1, produtoId: 3 });
  const primeira = await janela();
  primeira.qutCompraCombo.set(2);
  await primeira.touchValidarInsercao();
  await TestBed.inject(SQLiteBrivaloProvider).executeSql(sql);
  const [listado] = await TestBed.inject(KitKaldorUtil).kitsDasEmpresas([1], pedidoUtil.pedidoTemp());
  expect(listado).toMatchObject({ estaInseridoPedido: true, soSai: true });
  // Opens with the listed kit instead of the constant, since the list has worked out that it can
  // only leave.
  const p = await janela(listado);
  // Quantities are those in the order, 2 x 2 and 2 x 1, whatever the promotion says by now. No
  // notice appears, even where a product is gone, because that would block the removal.
  expect([celular.avisos, p.soSai(), p.produtosAux()]).toMatchObject([
    [],
    true,
    [{ quantidadeNoKit: 4 }, { quantidadeNoKit: 2 }],
  ]);
  celular.toques = ['Excluir'];
  await p.touchDeletarKitPedido();
  expect(await linhas()).toEqual([]);
});

// The end is stored as midnight at the start of the day, which has passed whenever the test runs.
// A comparison with the clock would drop the kit a day early; the day itself has to count.
it('is listed until the end of the last day of its promotion', async () => {
  const { pedidoUtil } = await abre();
  await insere('KIT', { ...KIT, tipoPromocao: 'F' });
  const listados = async (dataHoraFim: Date) => {
    const sql = `UPDATE promocao SET dataHoraFim = '${dataDoBanco(dataHoraFim)} 00:00:00'`;
    await TestBed.inject(SQLiteBrivaloProvider).executeSql(sql);
    return TestBed.inject(KitKaldorUtil).kitsDasEmpresas([1], pedidoUtil.pedidoTemp());
  };
  const hoje = new Date();
  // Day 0 rolls back to the last day of the month before, so this also holds on the first of a
  // month.
  const ontem = new Date(hoje.getFullYear(), hoje.getMonth(), hoje.getDate() - 1);
  expect([await listados(hoje), await listados(ontem)]).toMatchObject([[{ id: 503 }], []]);
});

// The client is in group 904 in each case. Membership alone blocks nothing; the prices are locked
// once the parameter names the group.
it.each([
  { caso: 'a kit', livre: true },
  { caso: 'a closed promotion', tipoPromocao: 'S', livre: false },
  { caso: 'a kit, by a client whose group may not negotiate', grupos: '904', livre: false },
])('the prices of $caso can be typed: $livre', async ({ tipoPromocao = 'F', grupos, livre }) => {
  const { janela } = await abre();
  await insere('CLIENTE_GRUPO_CLIENTE', { clienteId: 5, grupoClienteId: 904 });
  if (grupos) await insere('parametros', { chave: 'GRUPOS_SEM_RENTABI', valor: grupos });
  expect((await janela({ ...KIT, tipoPromocao })).podeNegociar()).toBe(livre);
});

// The line of company 2 has the same promotion id but 15, 3 % and item number 7. If lines were
// matched by promotion alone, these would show up in the window of company 1.
it("shows nothing of another company's kit that has the same id", async () => {
  const { janela } = await abre({ usaRotinaPedidosClienteEntrega: true });
  const alheia = { empresaId: 2, promocaoId: KIT.id, valorLiquidoItem: 15, percDescontoAplicado: 3, nItem: 7 };
  await insere('item_pedido_temp', { pedidoTempId: 1, produtoId: 1, quantidadeComprada: 2, ...alheia });
  const p = await janela();
  expect(p.produtosAux()).toMatchObject([{ precoLiquido: 18.3, percentualDesconto: 10 }, {}]);
  expect(p['nItem']()).toBeNull();
});

// Five kits need 10 of product 1, which has 50, and 5 of product 2, which has 4. The first would
// pass, yet it is not stored either, and the window stays open for a smaller number.
it('leaves the whole kit out when one of its products is refused', async () => {
  const { janela, linhas, fechou, celular } = await abre();
  const p = await janela();
  p.qutCompraCombo.set(5);
  await p.touchValidarInsercao();
  expect(celular.avisos).toEqual([expect.stringMatching(/PRODUTO 2.*estoque.*>4 un/s)]);
  expect(await linhas()).toEqual([]);
  expect(fechou).toEqual([]);
});

// Product 8 belongs to the kit but has no row in PRODUTO. The notice names its id, and the window
// closes with undefined, as nothing has changed.
it('shows no kit whose products the seller cannot sell', async () => {
  const { janela, fechou, celular } = await abre();
  await insere('KIT_PRODUTO', { id: 8, kitId: KIT.id, empresaId: 1, produtoId: 8 });
  await janela();
  expect(celular.avisos).toEqual([expect.stringContaining('Id: 8')]);
  expect(fechou).toEqual([undefined]);
});

// The reimbursement is 10 % of the full price: 20.33 + 2.033 = 22.363. Typing 15 gives 5.33 /
// 20.33 = 26.22 %, and typing 12.5 % gives 20.33 x 0.875 = 17.79. Both start from 20.33, not from
// the value typed before.
it('keeps price and discount of a product together, and adds what the client is reimbursed', async () => {
  const { janela } = await abre({ usaProdutoRessarcimento: true });
  await insere('PRODUTO_RESSARCIMENTO', {
    id: 1,
    clienteId: 5,
    produtoId: 1,
    tabelaPrecoId: 10,
    percentualDesconto: 10,
  });
  const p = await janela();
  // A function, so that each check reads the product as it stands after the last change.
  const item = () => p.produtosAux()![0];
  expect(item()).toMatchObject({ precoLiquido: 18.3, percentualDesconto: 10 });
  expect(item().precoLiquidoComRepasse).toBeCloseTo(22.363);
  p.onPriceChange(15, item());
  expect(item()).toMatchObject({ precoLiquido: 15, percentualDesconto: 26.22 });
  p.onDiscountChange(12.5, item());
  expect(item()).toMatchObject({ precoLiquido: 17.79, percentualDesconto: 12.5 });
});
