/*
 * Drives the client and header tab of an order against a test database and checks what the tab,
 * its host and `pedidoUtil` hold afterwards. Each test opens the tab through `abre`, adds the rows
 * its case needs, and then acts as the seller would: client first, then company, price table and
 * term. The fake phone answers questions from `celular.toques` and records each notice in
 * `celular.avisos`, so a test can tell both what was asked and what came of the answer. Several
 * tests open the order again to prove that a choice was stored and not just shown.
 */
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { abreAbaDoPedido } from '../../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../../testes/abre-banco-de-teste';
import { espera } from '../../../../../testes/espera';
import { VisitaDoPedido } from '../../../../md-agenda/util/visita-do-pedido';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import type { FlagsDaConta } from '../../../../public/conta/flags-da-conta';
import { SQLiteBrivaloProvider } from '../../../../public/providers/sqlite-brivalo.provider';
import type { ClienteModel, VendedorModel } from '../../../model/cliente.model';
import { LinhasDoDestino } from '../../../repositories/linhas-do-destino';
import { PedidoTempRepository } from '../../../repositories/pedido-temp.repository';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import type { ClienteDaLista } from '../../../repositories/cliente.repository';
import { EscolheClientes } from '../../cliente/escolhe-clientes';
import { DadosPage } from './paginas';
import { RastreamentoPedidoTempUtil } from './rastreamento-pedido-temp.util';

/** A client who may buy from two companies. */
async function abre(flags?: Partial<FlagsDaConta>, toques?: string[], emTipoIntegracao?: string) {
  // The tab is open before the rows below exist, so a test has to choose the client after this
  // function has returned. `toques` holds the buttons that will be pressed when a notice asks
  // something.
  const aberta = await abreAbaDoPedido(DadosPage, { flags, toques, emTipoIntegracao });
  await insere('empresa', { id: 1, fantasia: 'Matriz' }, { id: 2, fantasia: 'Filial' });
  // Shared by the three price tables: an end date far ahead keeps them from running out, and no
  // restriction to certain clients applies.
  const valida = { dataHoraFim: '2999-01-01', restringeCliente: 0, acessaOutrasCondicoes: 1 };
  // Company 1 has two tables and company 2 has one. The difference matters below: Matriz waits for
  // a choice, while Filial gets table 20 by itself.
  await insere(
    'TABELA_PRECO',
    { ...valida, id: 10, descricao: 'Geral', empresaId: 1 },
    { ...valida, id: 11, descricao: 'Atacado', empresaId: 1 },
    { ...valida, id: 20, descricao: 'Geral SC', empresaId: 2 },
  );
  await insere('tipo_operacao', { id: 1, codigo: '5', descricao: 'Venda' });
  // The id and the code differ on purpose. The order header keeps the code, 28, while a company
  // part keeps the id of the row, 1, under the same field name `codigoPrazo`.
  await insere('prazo', { id: 1, codigoPrazo: 28, descricao: '28 dias', quantidadeDias: 28, tipoPrazo: 'V' });
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João', codigoPlanoPagamento: 28, statusAtivo: 0 });
  return aberta;
}

/**
 * These are functions and not promises, so that nothing is inserted before `abre` has opened the
 * database of the test.
 */
const SEM_LIMITE = () => insere('cliente_financeiro', { clienteId: 5, limiteDisponivel: -10 });
/**
 * The due date of a document is written day first, unlike that of a title below, which is written
 * year first.
 */
const VENCIDA = () =>
  insere('cliente_documento', { clienteId: 5, descricaoTipoDocumento: 'CRF', dataVencimento: '01/01/2020' });
const VENCIDO = () => insere('TITULO', { clienteId: 5, saldo: 100, dataVencimento: '2020-01-01' });

/**
 * Looks the provider up at each call, because TestBed builds new services for each test.
 */
const muda = (sql: string) => TestBed.inject(SQLiteBrivaloProvider).executeSql(sql);

interface Caso {
  caso: string;
  emTipoIntegracao?: string;
  flags?: Partial<FlagsDaConta>;
  /**
   * Run in this order after the tab is open and before the client is chosen.
   */
  dados?: (() => Promise<unknown>)[];
  toques?: string[];
  /** One text of each notice, in their order. */
  avisos: string[];
  /**
   * Whether client 5 is still the client of the order once the notices are answered.
   */
  fica: boolean;
}

describe('DadosPage', () => {
  // Every case begins with client 5, who has nothing against him, and adds its own objections. In
  // the case with everything at once, four notices meet two answers: those on documents and
  // contact merely inform, while "Sim" belongs to the credit question and "Continuar" to the one
  // on overdue titles.
  it.each<Caso>([
    { caso: 'nothing against him', avisos: [], fica: true },
    {
      caso: 'blocked in the ERP',
      flags: { valStatusCliente: true },
      dados: [() => muda('UPDATE CLIENTE SET statusAtivo = 1')],
      avisos: ['Cliente bloqueado!'],
      fica: false,
    },
    { caso: 'no credit, taken', dados: [SEM_LIMITE], toques: ['Sim'], avisos: ['Deseja continuar?'], fica: true },
    { caso: 'no credit, left', dados: [SEM_LIMITE], toques: ['Não'], avisos: ['Deseja continuar?'], fica: false },
    {
      caso: 'no credit in an account that refuses such orders',
      flags: { bloqueiaClienteSemLimite: true },
      dados: [SEM_LIMITE],
      avisos: ['Não é possível criar um pedido'],
      fica: false,
    },
    { caso: 'overdue, taken', dados: [VENCIDO], toques: ['Continuar'], avisos: ['Existem títulos'], fica: true },
    { caso: 'overdue, left', dados: [VENCIDO], toques: ['Voltar'], avisos: ['Existem títulos'], fica: false },
    {
      caso: 'overdue for too long',
      flags: { qutDiasBloqueioTituloVencido: 30 },
      dados: [VENCIDO],
      avisos: ['Títulos Vencidos!'],
      fica: false,
    },
    {
      caso: 'everything at once',
      flags: { obrigaClienteContatoNoPedido: true },
      dados: [SEM_LIMITE, VENCIDO, () => insere('documento_obrigatorio', { descricaoTipoDocumento: 'CRF' })],
      toques: ['Sim', 'Continuar'],
      avisos: ['CRF', 'sem contato', 'sem limite', 'Existem títulos'],
      fica: true,
    },
    {
      caso: 'an expired permit, where a new order asks only for missing ones',
      flags: { consideraAlvara: true, validaTodosOsAlvarasExistentes: true },
      dados: [VENCIDA],
      avisos: [],
      fica: true,
    },
    {
      caso: 'an expired permit',
      flags: { consideraAlvara: true, validaTodosOsAlvarasExistentes: true, validaDocumentosExistentes: false },
      dados: [VENCIDA],
      avisos: ['problemas com documentação'],
      fica: true,
    },
    {
      caso: 'no payment term',
      dados: [() => muda('DELETE FROM prazo')],
      avisos: ['Nenhum prazo encontrado'],
      fica: false,
    },
    {
      caso: 'no payment term, in an ERP whose terms do without',
      emTipoIntegracao: 'QUARVO',
      dados: [() => muda('DELETE FROM prazo')],
      avisos: [],
      fica: true,
    },
  ])(
    'takes a client after one notice for each objection: $caso',
    async ({ emTipoIntegracao, flags, dados = [], toques, avisos, fica }) => {
      const { aba, celular, host } = await abre(flags, toques, emTipoIntegracao);
      // One after the other, since the statements share one database and the client must not be
      // chosen before the last of them is done.
      for (const insereDados of dados) await insereDados();
      await aba.touchCarregarDadosCliente(5);
      // Compares the whole list, so a notice too many, one missing or a changed order fails as
      // well. An empty list proves that nothing was shown.
      expect(celular.avisos).toEqual(avisos.map((texto) => expect.stringContaining(texto)));
      expect(aba.cliente()?.id).toBe(fica ? 5 : undefined);
      // The host names the next step that is missing: the company once the client is accepted,
      // otherwise still the client.
      expect(host.falta()).toBe(fica ? 'Escolha o estabelecimento' : 'Escolha o cliente');
    },
  );

  // Client 6 has an overdue title, so choosing him raises a question. Until it is answered with
  // "Continuar", client 5 and all that was read about him must stay in the order.
  it('keeps its client while another one is only looked at', async () => {
    const { aba, celular, host, pedidoUtil } = await abre();
    await insere('CLIENTE', { id: 6, razaoSocial: 'Drogaria', codigoPlanoPagamento: 28 });
    await insere('TITULO', { clienteId: 6, saldo: 100, dataVencimento: '2020-01-01' });
    const escolhe = vi.spyOn(TestBed.inject(EscolheClientes), 'um').mockResolvedValue(undefined);
    // The first answer opens the titles, and the fake window changes the answer while it opens.
    // The question that returns afterwards is thus met with the given touch instead of "Ver
    // títulos" again.
    const depoisDosTitulos = (toque: string) => {
      celular.toques = ['Ver títulos'];
      vi.spyOn(TestBed.inject(JanelaService), 'abreJanela').mockImplementation(async () => {
        celular.toques = [toque];
      });
    };
    // The client, his overdue sum and the company of the first part, read together so that a
    // mixture of two clients would show.
    const doPedido = () => [aba.cliente()?.id, aba.ficha()?.titulosVencidos, host.partes().at(0)?.empresaId];
    await aba.touchCarregarDadosCliente(5);
    await aba.touchAbrirListaCliente();
    // The chooser gave back nothing, so client 5 stays. His overdue sum is null for want of
    // titles, and the company is 0 because none has been chosen.
    expect(doPedido()).toEqual([5, null, 0]);
    await aba.selecionaTabelaPreco(0, 1);
    escolhe.mockResolvedValue({ id: 6 } as ClienteDaLista);
    depoisDosTitulos('Voltar');
    await aba.touchAbrirListaCliente();
    // Two notices for one attempt: the question comes once before the titles are seen and once
    // after.
    expect([celular.avisos.length, ...doPedido()]).toEqual([2, 5, null, 1]);
    depoisDosTitulos('Continuar');
    await aba.touchAbrirListaCliente();
    // Now the stored order, the tab and the overdue sum of 100 all belong to client 6, while the
    // company chosen under client 5 is kept.
    expect([pedidoUtil.pedidoTemp()?.clienteId, ...doPedido()]).toEqual([6, 6, 100, 1]);
  });

  // Client 5 exists but is refused by the answer "Voltar", so the page goes back. Id 99 has no
  // row, which raises no objection, and the page stays open for another choice.
  it.each([
    { caso: 'leads back where its client gets none', id: 5, rotas: [['/pedido']] },
    { caso: 'waits for another client where its own is unknown', id: 99, rotas: [] },
  ])('an order that was asked for with a client $caso', async ({ id, rotas }) => {
    const { aba } = await abre({}, ['Voltar']);
    await VENCIDO();
    const navigateBack = vi.fn();
    Object.assign(TestBed.inject(NavController), { navigateBack });
    // The tab reads the requested client from `data`, so this has to be replaced before `ngOnInit`
    // runs.
    Object.assign(aba, { data: () => ({ id }) });
    await aba.ngOnInit();
    // Each inner list holds the arguments of one call, so `[['/pedido']]` means a single call with
    // that route and `[]` means no call.
    expect(navigateBack.mock.calls).toEqual(rotas);
  });

  it('leaves the next order alone when the seller has gone before the client was looked up', async () => {
    const { aba, host, pedidoUtil } = await abre();
    // Not awaited here: the lookup must still be under way when the host is destroyed and the next
    // order begins.
    const chamado = aba.touchCarregarDadosCliente(5);
    host.ngOnDestroy();
    pedidoUtil.abreAssistente();
    pedidoUtil.novoPedido(0);
    const outro = { id: 6, razaoSocial: 'Drogaria Ipê' } as ClienteModel;
    pedidoUtil.cliente.set(outro);
    await chamado;
    // Compares by identity, so even an equal copy written by the late lookup would fail.
    expect(pedidoUtil.cliente()).toBe(outro);
  });

  it('keeps the next order from the client who was chosen for the last one', async () => {
    const { aba, host, pedidoUtil } = await abre();
    await insere('CLIENTE', { id: 6, razaoSocial: 'Drogaria', codigoPlanoPagamento: 28 });
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await insere('pedido_temp', { id: 2, clienteId: 5, statusPedido: 0 });
    // Puts the change of order into the middle of the choice: while the tab waits for this check,
    // the seller leaves and opens order 2. The empty list then reports no objection, so nothing
    // but the change of order can stop the choice of client 6.
    vi.spyOn(pedidoUtil, 'semDireito').mockImplementation(async () => {
      host.ngOnDestroy();
      pedidoUtil.abreAssistente();
      await pedidoUtil.abrePedidoSelecionado(2);
      return [];
    });
    await aba.touchCarregarDadosCliente(6);
    // Reads the stored orders and not just the one on screen. Neither order 1, which was left, nor
    // order 2, which was opened, may have gone to client 6.
    const donos = (await TestBed.inject(PedidoTempRepository).findAll()).map(({ clienteId }) => clienteId);
    expect([donos, pedidoUtil.cliente()?.id]).toEqual([[5, 5], 5]);
  });

  it('stores each choice, and shows the same when the order is opened again', async () => {
    const { aba, host, pedidoUtil } = await abre();
    const posicao = vi.spyOn(TestBed.inject(RastreamentoPedidoTempUtil), 'getPositionVendedor');
    await aba.touchCarregarDadosCliente(5);
    await aba.touchPrazo(28);
    // Id 0 means that the order is not stored yet: client and term alone do not create a row, the
    // first company does.
    expect(pedidoUtil.pedidoTemp()?.id).toBe(0);
    await aba.selecionaTabelaPreco(0, 1);
    expect([pedidoUtil.pedidoTemp()?.id, host.falta()]).toEqual([1, 'Escolha a tabela de preço']);
    await aba.completarDadosUnidTabPrecoSelecionada(0, 10);
    // Gives the part the general term, row 1, directly in the database. The term inserted next
    // belongs to table 11 and has the same code but other letter case, so the texts reveal which
    // row is used. The order is opened again to read the changed part.
    await muda("UPDATE pedido_temp_multiempresa SET codigoPrazo = 1, prazoDescricaoStr = '28 dias'");
    await insere('prazo', { id: 9, codigoPrazo: 28, descricao: '28 DIAS', tabelaPrecoId: 11, empresaId: 1 });
    await pedidoUtil.abrePedidoSelecionado(1);
    await aba.completarDadosUnidTabPrecoSelecionada(0, 11);
    // Moving to table 11 exchanges row 1 for row 9, the term of that table with the same code 28.
    expect(host.partes()).toMatchObject([{ codigoPrazo: 9, prazoDescricaoStr: '28 DIAS' }]);
    await aba.selecionaTabelaPreco(1, 2);
    expect(host.dadosPreenchidos()).toBe(true);
    // The position is asked for once in the whole run, although several choices have been stored
    // by now.
    expect(posicao).toHaveBeenCalledOnce();

    const oferecidas = () => [0, 1].map((n) => aba.unidadesDaParte(n).map(({ id }) => id));
    // The second part is not offered the company of the first, whereas the first may still change
    // to Filial.
    expect(oferecidas()).toEqual([[1, 2], [2]]);
    const daFilial = { id: 1, pedidoTempId: 1, empresaId: 2 };
    const daParte = { ...daFilial, pedidoTempMultiempresaId: 2 };
    // Any one of these four kinds of line in company 2 is enough to take Filial out of the choices
    // of the first part, which leaves it with company 1.
    for (const linha of [
      () => insere('KIT_PEDIDO_TEMP', daFilial),
      () => insere('pedido_temp_ol', { ...daFilial, statusPedido: 2 }),
      () => insere('item_pedido_super_oferta_temp', daParte),
      () => insere('item_pedido_temp', daParte),
    ]) {
      await linha();
      await pedidoUtil.atualizarCabecalhoPedidoTemp();
      expect(oferecidas()).toEqual([[1], [2]]);
      // Empties the tables before the next round, so that each kind is proved alone.
      // `item_pedido_temp` comes last and needs no clearing.
      await muda('DELETE FROM KIT_PEDIDO_TEMP');
      await muda('DELETE FROM pedido_temp_ol');
      await muda('DELETE FROM item_pedido_super_oferta_temp');
    }

    const partes = host.partes();
    // Filial has table 20 without a call that chose it, being the one table of that company.
    expect(partes).toMatchObject([
      { empresaDescricaoStr: 'Matriz', tabelaPrecoId: 11, tipoOperacaoDescricaoStr: 'Venda' },
      { empresaDescricaoStr: 'Filial', tabelaPrecoId: 20, tabelaPrecoNomeStr: 'Geral SC' },
    ]);
    await pedidoUtil.abrePedidoSelecionado(1);
    expect([host.partes(), host.dadosPreenchidos()]).toEqual([partes, true]);
    // The header repeats company and table of the first part, and holds the term as code 28 where
    // the part holds row 9.
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ clienteId: 5, empresaId: 1, tabelaPrecoId: 11, codigoPrazo: 28 });
  });

  // In SC the rule names type 6 for either company, yet the second part keeps the 5 chosen by
  // hand. In PR it names 9, which is no known operation type, and both parts stay empty.
  it.each([
    { uf: 'SC', tipos: ['6', '5'] },
    { uf: 'PR', tipos: ['', ''] },
  ])('lets the state $uf name the operation type of the first company alone', async ({ uf, tipos }) => {
    const { aba, host } = await abre({ usaRepasseKaldor: true, usaPedidoMultiempresa: true });
    await insere('cliente_endereco', { clienteId: 5, uf });
    await insere('tipo_operacao', { id: 2, codigo: '6', descricao: 'Venda para fora' });
    const daqui = { uf: 'SC', cod_opesai: '6' };
    await insere(
      'UFXES',
      { ...daqui, empresaId: 1 },
      { ...daqui, empresaId: 2 },
      { empresaId: 1, uf: 'PR', cod_opesai: '9' },
    );
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await aba.selecionaTabelaPreco(1, 2);
    // The empty text of the PR case is falsy, so no type is chosen by hand there.
    if (tipos[1]) await aba.preenchendoIdListaTipoOp(1, '5');
    // Choosing company 1 once more applies the rule of the state again, which must leave the type
    // of the second part alone.
    await aba.selecionaTabelaPreco(0, 1);
    expect(host.partes().map(({ tipoOperacaoIdStr }) => tipoOperacaoIdStr)).toEqual(tipos);
  });

  it('keeps the operation type that a price table brought when the next one names none', async () => {
    const { aba, host } = await abre({ usaRegraPadraoZendara: true }, [], 'SANKHYA');
    await insere('tipo_operacao', { id: 2, codigo: '6', descricao: 'Venda futura', vendaFiscal: 2 });
    // Table 10 gets the value 2, which matches `vendaFiscal` of type 6. Table 11 gets 9, which
    // matches no type.
    await muda('UPDATE TABELA_PRECO SET valorPacote = CASE id WHEN 10 THEN 2 ELSE 9 END');
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    // Before a price table is chosen, both operation types are on offer.
    expect(aba.tiposDaParte(host.partes()[0], 0)).toHaveLength(2);
    // Table 10 narrows the list to type 6. Table 11 matches nothing, and the part then keeps type
    // 6 and its narrowed list instead of losing the type.
    for (const tabela of [10, 11]) {
      await aba.completarDadosUnidTabPrecoSelecionada(0, tabela);
      expect(aba.tiposDaParte(host.partes()[0], 0)).toMatchObject([{ codigo: '6' }]);
      expect(host.partes()).toMatchObject([{ tabelaPrecoId: tabela, tipoOperacaoIdStr: '6' }]);
    }
  });

  it('begins with an operation type that the price table has terms for, where terms belong to types', async () => {
    const { aba, host } = await abre({ usaRegraPadraoZendara: false }, [], 'IVRA');
    await insere('tipo_operacao', { id: 2, codigo: '6', descricao: 'Venda futura' });
    const daTabela = { codigoPrazo: 7, empresaId: 1, quantidadeParcela: 1 };
    // `tipoOperacao` refers to the id of the operation type: table 10 has terms for type 1,
    // "Venda", and table 11 for type 2, "Venda futura".
    await insere(
      'prazo',
      { ...daTabela, id: 2, tabelaPrecoId: 10, tipoOperacao: 1 },
      { ...daTabela, id: 3, tabelaPrecoId: 11, tipoOperacao: 2 },
    );
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    const tipos = [];
    for (const tabela of [10, 11]) {
      await aba.completarDadosUnidTabPrecoSelecionada(0, tabela);
      tipos.push(host.partes()[0].tipoOperacaoDescricaoStr);
    }
    expect(tipos).toEqual(['Venda', 'Venda futura']);
    // The terms decide which type the part begins with but do not shorten the list, so the seller
    // may still take the other.
    expect(aba.tiposDaParte(host.partes()[0], 0)).toHaveLength(2);
  });

  it('says that lines keep their price table, and which minimum the order has', async () => {
    const { aba, host, pedidoUtil } = await abre();
    await muda('UPDATE prazo SET valorMinimoPrazo = 1500');
    await insere('prazo', { id: 2, codigoPrazo: 7, descricao: '7 dias', tipoPrazo: 'V', valorMinimoPrazo: 300 });
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await aba.completarDadosUnidTabPrecoSelecionada(0, 10);
    await aba.touchPrazo(28);
    // The line entered under table 10, which is also the table of the part at this point, so there
    // is nothing to tell yet.
    const linha = { pedidoTempId: 1, pedidoTempMultiempresaId: 1, empresaId: 1, tabelaPrecoId: 10, produtoId: 1 };
    await insere('item_pedido_temp', linha);
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    const aviso = () => aba.avisoDaTabela(host.partes()[0]);
    expect([aviso(), aba.valorMinPrazo()]).toEqual([undefined, 1500]);
    await aba.completarDadosUnidTabPrecoSelecionada(0, 11);
    expect(aviso()).toBe('Os itens do pedido ficam na tabela em que entraram.');
    // The part now has term row 2 with a minimum of 300, while the header still has code 28 with
    // 1500. The minimum shown follows the part.
    await pedidoUtil.finalizarPedido([], { partes: [{ codigoPrazo: 2, prazoDescricaoStr: '7 dias' }] });
    await espera(() => expect(aba.valorMinPrazo()).toBe(300));
  });

  // Each of the three fields is tried alone and has to be enough: opening the client list ends in
  // one notice, and client 5 stays.
  it.each([{ cotacao: 1 }, { valorCobrado: 99.9 }, { valorPago: 99.9 }])(
    'keeps the client of an order that he may answer or pay: %j',
    async (comEle) => {
      const { aba, celular, pedidoUtil } = await abre();
      await aba.touchCarregarDadosCliente(5);
      await aba.selecionaTabelaPreco(0, 1);
      await pedidoUtil.passoDoEnvio(1, () => TestBed.inject(PedidoTempRepository).update({ id: 1, ...comEle }));
      await aba.touchAbrirListaCliente();
      expect([celular.avisos, aba.cliente()?.id]).toEqual([[expect.stringContaining('já foi ao cliente')], 5]);
    },
  );

  it('keeps the client of a basket that may have reached the operator', async () => {
    const { aba, celular, pedidoUtil } = await abre();
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    const cesta = { pedidoTempId: 1, fabricanteNome: 'LAB', statusPedido: 2 };
    // Both baskets have the same status and only the first has a key. As the notice names LAB, it
    // is the key that tells which basket has left.
    await insere('pedido_temp_ol', { ...cesta, chave: 'u-OL-4' }, { ...cesta, fabricanteNome: 'OUTRO' });
    await pedidoUtil.abrePedidoSelecionado(1);
    await aba.touchAbrirListaCliente();
    expect(celular.avisos).toEqual([expect.stringContaining('A cesta OL de <b>LAB</b> já saiu')]);
  });

  // Status 0 is a finished order and 2 one that is open again. Type 5 is already the type of the
  // part, so choosing it changes nothing by itself; with the flag on, the order is opened again
  // all the same.
  it.each([
    { consideraTipoCobrancaCliente: false, statusPedido: 0 },
    { consideraTipoCobrancaCliente: true, statusPedido: 2 },
  ])('stores the same operation type again: $consideraTipoCobrancaCliente', async ({ statusPedido, ...flags }) => {
    const { aba, pedidoUtil } = await abre(flags);
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await pedidoUtil.finalizarPedido([]);
    await aba.preenchendoIdListaTipoOp(0, '5');
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ statusPedido });
  });

  it('keeps of a stored order what the next client may buy, and opens a finished one again', async () => {
    const { aba, celular, host, pedidoUtil } = await abre({ utilizaClienteEmpresa: true });
    await aba.touchCarregarDadosCliente(5);
    // With this flag a client needs a row for each company that may sell to him. Client 5 has none
    // yet, so the part shows a message in place of a choice.
    expect(aba.unidadeFixa(host.partes()[0])).toContain('Nenhum estabelecimento vende');
    await insere('cliente_empresa', { clienteId: 5, empresaId: 1 }, { clienteId: 5, empresaId: 2 });
    await insere('CLIENTE', { id: 6, razaoSocial: 'Drogaria', codigoPlanoPagamento: 28 });
    // Client 6 may buy from company 2 alone, so neither company 1 nor the line entered there can
    // pass to him.
    await insere('cliente_empresa', { clienteId: 6, empresaId: 2 });
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await pedidoUtil.finalizarPedido([]);

    const linha = { pedidoTempId: 1, pedidoTempMultiempresaId: 1, empresaId: 1, tabelaPrecoId: 10 };
    await insere('item_pedido_temp', { id: 1, produtoId: 1, produtoNomeStr: 'Soro', ...linha });
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    await aba.touchCarregarDadosCliente(6);
    // The question names the new client, the company and the product. No answer is prepared, and
    // the order stays as it was: client 5, finished, with its line.
    expect(celular.avisos).toEqual([expect.stringMatching(/Drogaria.*Matriz.*Soro/)]);
    expect([host.falta(), host.partes()[0].empresaId]).toEqual(['Escolha a tabela de preço', 1]);
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ clienteId: 5, statusPedido: 0 });
    expect([aba.cliente()?.id, pedidoUtil.produtosInseridosPedido()]).toEqual([5, [expect.anything()]]);

    celular.toques = ['Excluir os itens'];
    await aba.touchCarregarDadosCliente(6);
    // Opened again so that the checks below read what was stored and not what the tab still
    // remembers.
    await pedidoUtil.abrePedidoSelecionado(1);
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ clienteId: 6, clienteIdStr: '6', statusPedido: 2 });
    // Company 1 is replaced by the one company client 6 may buy from, and its single table comes
    // with it.
    expect(host.partes()).toMatchObject([{ empresaId: 2, tabelaPrecoId: 20 }]);
    expect(pedidoUtil.produtosInseridosPedido()).toEqual([]);
  });

  it('leaves a finished order finished when its own client is chosen once more', async () => {
    const { aba, pedidoUtil } = await abre();
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await aba.completarDadosUnidTabPrecoSelecionada(0, 10);
    await pedidoUtil.finalizarPedido([]);
    await aba.touchCarregarDadosCliente(5);
    // Choosing the same client writes nothing that would open the order again. Another price table
    // is a real change and does.
    expect(pedidoUtil.pedidoTemp()?.statusPedido).toBe(0);
    await aba.completarDadosUnidTabPrecoSelecionada(0, 11);
    expect(pedidoUtil.pedidoTemp()?.statusPedido).toBe(2);
  });

  it('takes out, after a question, what the client can no longer buy since a download closed a company to him', async () => {
    const { aba, celular, pedidoUtil } = await abre({ utilizaClienteEmpresa: true });
    await insere('cliente_empresa', { clienteId: 5, empresaId: 1 }, { clienteId: 5, empresaId: 2 });
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await aba.selecionaTabelaPreco(1, 2);
    const linha = { pedidoTempId: 1, produtoNomeStr: 'Soro', produtoId: 1, quantidadeComprada: 1 };
    for (const n of [1, 2]) {
      // `n` serves as part, company and, times ten, price table: part 1 has table 10 and part 2
      // has table 20.
      await insere('item_pedido_temp', { ...linha, pedidoTempMultiempresaId: n, empresaId: n, tabelaPrecoId: n * 10 });
    }
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    // Taken from the first part before that part is removed, and expected at the end on the part
    // of company 2 that remains.
    const [{ pedidoZeltUUID }] = pedidoUtil.pedidosTempMultiempresa();
    await muda('DELETE FROM cliente_empresa WHERE empresaId = 1');
    await aba.touchCarregarDadosCliente(5);
    expect(celular.avisos).toEqual([expect.stringMatching(/Matriz.*Soro/)]);
    // Without an answer both lines stay, even though client 5 can no longer buy from company 1.
    expect(pedidoUtil.produtosInseridosPedido()).toHaveLength(2);
    celular.toques = ['Excluir os itens'];
    await aba.touchCarregarDadosCliente(5);
    expect(pedidoUtil.produtosInseridosPedido()).toMatchObject([{ empresaId: 2 }]);
    expect(pedidoUtil.pedidosTempMultiempresa()).toMatchObject([{ empresaId: 2, pedidoZeltUUID }]);
  });

  it('keeps the order with the visit only as long as it is for its client', async () => {
    const { aba, host, pedidoUtil } = await abre();
    await insere('CLIENTE', { id: 6, razaoSocial: 'Drogaria', codigoPlanoPagamento: 28 });
    const deixada = vi.spyOn(TestBed.inject(VisitaDoPedido), 'excluido');
    // The visit 501 is for client 5: the host names the visit, and `data` names its client. The
    // host gives text, while the order keeps a number.
    Object.assign(host, { agendaId: () => '501' });
    Object.assign(aba, { data: () => ({ id: 5 }) });
    const visita = () => pedidoUtil.pedidoTemp()?.agendaId;
    await aba.touchCarregarDadosCliente(6);
    // Client 6 is not the one visited, so the order gets no visit, which is stored as 0.
    expect(visita()).toBe(0);
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await pedidoUtil.finalizarPedido([]);
    expect([visita(), deixada.mock.calls]).toEqual([501, []]);
    await aba.touchCarregarDadosCliente(6);
    // Giving the finished order to client 6 takes it from the visit, and the visit is told so
    // exactly once.
    expect([visita(), deixada.mock.calls]).toEqual([0, [[501]]]);
    // Chosen by mistake: what was its client's alone comes back with him.
    Object.assign(host, { agendaId: () => undefined });
    // The host no longer names a visit, so the 501 expected at the end can only come from what was
    // kept for client 5.
    await aba.touchCarregarDadosCliente(5);
    await aba.salvarPedidoTemp({ xPed: 'OC-778' });
    const pedidoTempId = pedidoUtil.pedidoTemp()!.id;
    const preco = { produtoId: 1, empresaId: 1, tabelaPrecoId: 10 };
    await insere('PRODUTO', { id: 1, nome: 'Soro' });
    await insere('estoque_lote', { produtoId: 1, empresaId: 1, quantidade: 9 });
    await insere('TABELA_PRECO_PRODUTO', { ...preco, precoProduto: 10, percentualDesconto: 0 });
    await insere('item_pedido_temp', { ...preco, pedidoTempId, quantidadeComprada: 1, valor: 10, nItem: 4 });
    const numeros = async () =>
      (await TestBed.inject(LinhasDoDestino).doPedido(pedidoTempId)).map((l) => l.linha.nItem);
    await aba.touchCarregarDadosCliente(6);
    // Client 6 sees neither the order number nor the item number, as both were given by client 5.
    expect([pedidoUtil.pedidoTemp(), await numeros()]).toMatchObject([{ agendaId: 0, xPed: '' }, [0]]);
    await aba.touchCarregarDadosCliente(5);
    expect([pedidoUtil.pedidoTemp(), await numeros()]).toMatchObject([{ agendaId: 501, xPed: 'OC-778' }, [4]]);
  });

  // Client 5 has sale types 1 and 2, and client 6 has none listed. The notices show type 2 as the
  // give-away: it becomes the sale type 1 for client 6 and returns to 2 with client 5, with a
  // notice each time.
  it('says when another client would pay for what was given away, and gives it away again to the first', async () => {
    const { aba, celular, pedidoUtil } = await abre();
    await insere('CLIENTE', { id: 6, razaoSocial: 'Drogaria', codigoPlanoPagamento: 28 });
    await insere('CLIENTE_TIPO_VENDA', { clienteId: 5, tipoVendaId: 1 }, { clienteId: 5, tipoVendaId: 2 });
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await aba.salvarPedidoTemp({ tipoVendaId: 2 });
    for (const [cliente, tipoVendaId, aviso] of [
      [6, 1, 'é uma venda, não uma bonificação'],
      [5, 2, 'é uma bonificação, não uma venda'],
    ] as const) {
      await aba.touchCarregarDadosCliente(cliente);
      expect(pedidoUtil.pedidoTemp()).toMatchObject({ clienteId: cliente, tipoVendaId });
      expect(celular.avisos.at(-1)).toContain(aviso);
    }
  });

  it('gives the order to the seller who serves its client, and asks before another one takes it', async () => {
    const { aba, celular, pedidoUtil } = await abre();
    // The user may sell as 57 or 58. Client 5 is served by 58 and 99, so 58 is the one seller both
    // sides share, and the order goes to him.
    TestBed.inject(CargaInicialUtil).dadosGerais.usuarioVendedores = [57, 58].map((vendedorId) => {
      return { vendedorId, vendedorNome: '', usuarioId: 0 };
    });
    await insere('CLIENTE_VENDEDOR', { clienteId: 5, vendedorId: 58 }, { clienteId: 5, vendedorId: 99 });
    aba.listaDeVendedores.set([{ id: 57, nome: 'Marina' }] as VendedorModel[]);
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ vendedorId: 58 });
    celular.toques = ['Manter o cliente'];
    await aba.touchVendedor(57);
    expect(celular.avisos).toEqual([expect.stringContaining('não é cliente de <b>Marina</b>')]);
    expect([pedidoUtil.pedidoTemp()?.vendedorId, aba.cliente()?.id]).toEqual([57, 5]);
    celular.toques = ['Escolher outro cliente'];
    // Back to 58 without a notice, because he serves client 5.
    await aba.touchVendedor(58);
    const escolhe = vi.spyOn(TestBed.inject(EscolheClientes), 'um').mockResolvedValue(undefined);
    await aba.touchVendedor(57);
    const dono = () => [pedidoUtil.pedidoTemp()?.clienteId, aba.cliente()?.id, pedidoUtil.pedidoTemp()?.vendedorId];
    // The second touch on 57 asked again, but no other client was picked. The change of seller is
    // then dropped as well, and the order stays with 58.
    expect([celular.avisos.length, dono()]).toEqual([2, [5, 5, 58]]);
    await insere('CLIENTE', { id: 6, razaoSocial: 'Drogaria', codigoPlanoPagamento: 28 });
    await insere('CLIENTE_VENDEDOR', { clienteId: 6, vendedorId: 57 }, { clienteId: 6, vendedorId: 58 });
    escolhe.mockResolvedValue({ id: 6 } as ClienteDaLista);
    await aba.touchVendedor(57);
    // The chooser is called with seller 57. The client and the seller change together, although
    // client 6 is served by 58 too.
    expect([escolhe.mock.lastCall, dono()]).toEqual([[57], [6, 6, 57]]);
    await aba.touchCarregarDadosCliente(5);
    expect(dono()).toEqual([5, 5, 58]);
    celular.toques = [];
    await aba.touchVendedor(57);

    const linha = { pedidoTempId: 1, pedidoTempMultiempresaId: 1, empresaId: 1, tabelaPrecoId: 10, produtoId: 1 };
    await insere('item_pedido_temp', { ...linha, produtoNomeStr: 'Soro' });
    await pedidoUtil.atualizarCabecalhoPedidoTemp();
    // The permission to sell product 1 names seller 57 alone, so the line stands in the way of 58.
    await insere('PERMISSAO_VENDA_CLIENTE', { produtoId: 1, vendedorId: 57 });
    await aba.touchVendedor(58);
    expect(celular.avisos.at(-1)).toMatch(/não pode vender tudo.*Soro/);
    // No answer is prepared for this question, so the line stays in the order.
    expect(pedidoUtil.produtosInseridosPedido()).toHaveLength(1);
  });

  it('leaves the next client no term that only the former one may have', async () => {
    const { aba, host, pedidoUtil } = await abre();
    // Each client has his own payment plan: 28 for client 5 and 7 for client 6.
    await insere('prazo', { id: 2, codigoPrazo: 7, descricao: '7 dias', quantidadeDias: 7, tipoPrazo: 'V' });
    await insere('CLIENTE', { id: 6, razaoSocial: 'Drogaria', codigoPlanoPagamento: 7 });
    await aba.touchCarregarDadosCliente(5);
    await aba.selecionaTabelaPreco(0, 1);
    await aba.completarDadosUnidTabPrecoSelecionada(0, 10);
    await aba.touchPrazo(28);
    await pedidoUtil.finalizarPedido([], { partes: [{ codigoPrazo: 1, prazoDescricaoStr: '28 dias' }] });
    await aba.touchCarregarDadosCliente(6);
    expect(pedidoUtil.pedidoTemp()).toMatchObject({ clienteId: 6, codigoPrazo: 0 });
    // The term is cleared in the header and in the part, and the 7 of client 6 is not filled in
    // for it. Table 10 stays, since client 6 may buy from it too.
    expect(host.partes()).toMatchObject([{ tabelaPrecoId: 10, codigoPrazo: 0, prazoDescricaoStr: '' }]);
  });
});
