/*
 * Tests the data, items and totals pages of an order against a test database. The helpers open a
 * page with the flags of an account, insert rows, and then load the client or the order so that
 * the page sees them. Answers to questions are given beforehand as toques, and the messages that
 * appeared are read from celular.avisos.
 */
import { abreAbaDoPedido, type Conta } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { espera } from '../../../../testes/espera';
import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { DadosQuemboProtheusPage, ItensQuemboProtheusPage, TotaisQuemboProtheusPage } from './pedido-quembo-protheus';

/**
 * This flag decides which way a chosen term takes: with it the operation types follow the term,
 * without it the ethical term does.
 */
const ENTREGA = { usaRotinaPedidosClienteEntrega: true };
const conta = (flags: Partial<FlagsDaConta>, toques?: string[]): Conta => ({
  emTipoIntegracao: 'QUEMBO_PROTHEUS',
  flags,
  toques,
});

/** Two clients with other operation types; only that of future sales belongs to a term. */
async function insereClientes() {
  await insere('empresa', { id: 1, fantasia: 'Matriz' });
  // The far end date keeps the table in force. The minimums, 100 for the order and 90 for an
  // instalment, are what the test of the offered terms counts with.
  const tabela = { dataHoraFim: '2999-01-01', restringeCliente: 0, valorMinimoPedido: 100, valorMinimoParcela: 90 };
  await insere('TABELA_PRECO', { id: 10, descricao: 'Geral', empresaId: 1, ...tabela });
  const prazo = { tabelaPrecoId: 10, empresaId: 1, tipoPrazo: 'V' };
  await insere(
    'prazo',
    { ...prazo, id: 1, codigoPrazo: 7, descricao: '7 dias', quantidadeDias: 7, quantidadeParcela: 1 },
    { ...prazo, id: 2, codigoPrazo: 60, descricao: '30/60', quantidadeDias: 60, quantidadeParcela: 2 },
  );
  // Only type 2 names a term. Term 60 therefore narrows the list to it, while term 7, named by no
  // type, leaves all types of the client.
  await insere(
    'tipo_operacao',
    { codigo: '1', descricao: 'Venda' },
    { codigo: '2', descricao: 'Venda futura', codigoPrazo: 60 },
    { codigo: '3', descricao: 'Bonificação' },
  );
  const tipo = (clienteId: number, codigo: string, descricao: string) => ({ clienteId, codigo, descricao });
  await insere(
    'tipo_operacao_cliente',
    tipo(5, '1', 'Venda'),
    tipo(5, '2', 'Venda futura'),
    tipo(6, '3', 'Bonificação'),
  );
  // Both clients start with payment plan 60, so a test that needs a difference between them
  // changes one first.
  const cliente = { razaoSocial: 'Farmácia São João', codigoPlanoPagamento: 60 };
  await insere('CLIENTE', { id: 5, ...cliente }, { id: 6, ...cliente });
}

/**
 * The client is loaded after the rows are in, since the page reads types and terms at that moment.
 */
async function abreDados(flags: Partial<FlagsDaConta>, toques?: string[]) {
  const aberta = await abreAbaDoPedido(DadosQuemboProtheusPage, conta(flags, toques));
  await insereClientes();
  await aberta.aba.touchCarregarDadosCliente(5);
  return aberta;
}

/**
 * The given columns are spread last and win, so a test names only what matters to it. The fixed
 * ids tie each line to the one draft order and its single part.
 */
const linha = (dados: object) => ({
  ...{ pedidoTempId: 1, pedidoTempMultiempresaId: 1, empresaId: 1, tabelaPrecoId: 10, produtoNomeStr: 'Soro' },
  ...{ quantidadeComprada: 1, valor: 150, valorLiquidoItem: 150, valorSt: 0 },
  ...dados,
});

it('has the operation types of the client, in the delivery routine those of the term, and says which one that brings', async () => {
  const { aba, host, celular } = await abreDados(ENTREGA);
  const tipos = () => aba.tiposOperacao().map(({ codigo }) => codigo);
  expect([tipos(), host.partes()[0].tipoOperacaoIdStr]).toEqual([['1', '2'], '1']);
  await aba.touchPrazo(60);
  expect([tipos(), host.partes()[0].tipoOperacaoIdStr]).toEqual([['2'], '2']);
  expect(celular.avisos).toEqual(['O tipo de operação passou de Venda para Venda futura.']);
  await aba.touchPrazo(7);
  expect(tipos()).toEqual(['1', '2']);
  // Client 6 has a single type, which is taken without a choice.
  await aba.touchCarregarDadosCliente(6);
  expect([tipos(), host.partes()[0].tipoOperacaoIdStr]).toEqual([['3'], '3']);
});

it('says which operation type another client brings, and goes back to that of the first with him', async () => {
  const { aba, host, celular } = await abreDados(ENTREGA);
  // Type 2 is picked by hand. Coming back to client 5 has to bring it again, and not type 1, with
  // which the order began.
  await aba.preenchendoIdListaTipoOp(0, '2');
  for (const [cliente, tipo, aviso] of [
    [6, 'Bonificação', 'de Venda futura para Bonificação'],
    [5, 'Venda futura', 'de Bonificação para Venda futura'],
  ] as const) {
    await aba.touchCarregarDadosCliente(cliente);
    expect(host.partes()[0].tipoOperacaoDescricaoStr).toBe(tipo);
    expect(celular.avisos.at(-1)).toContain(aviso);
  }
});

it('a term that was only tried leaves the operation type that was chosen', async () => {
  const { aba, host } = await abreDados(ENTREGA);
  await insere('tipo_operacao_cliente', { clienteId: 5, codigo: '3', descricao: 'Bonificação' });
  const doPrazo = (codigo: string, codigoPrazo: number) => ({ codigo, descricao: '', codigoPrazo });
  // From here term 60 brings type 1 and term 30 type 2, while type 3 has no term and can only come
  // from a choice by hand.
  await insere('tipo_operacao', doPrazo('1', 60), doPrazo('2', 30));
  const prazo = { tabelaPrecoId: 10, empresaId: 1, tipoPrazo: 'V' };
  await insere('prazo', { ...prazo, codigoPrazo: 30, descricao: '30 dias', quantidadeDias: 30 });
  // Loading the client again makes the page read the rows just added.
  await aba.touchCarregarDadosCliente(5);
  const noPrazo = async (codigoPrazo: number) => {
    await aba.touchPrazo(codigoPrazo);
    return host.partes()[0].tipoOperacaoDescricaoStr;
  };
  await aba.preenchendoIdListaTipoOp(0, '3');
  // The terms 60 and 30 impose their types only while they are set. Term 7 imposes none, so the
  // type chosen by hand before them returns.
  expect([await noPrazo(60), await noPrazo(30), await noPrazo(7)]).toEqual(['Venda', 'Venda futura', 'Bonificação']);
  await noPrazo(60);
  // A choice made while a term imposes a type replaces the remembered one, so term 7 now gives
  // type 2 and no longer type 3.
  await aba.preenchendoIdListaTipoOp(0, '2');
  expect(await noPrazo(7)).toBe('Venda futura');
  await aba.preenchendoIdListaTipoOp(0, '3');
  await noPrazo(60);
  // Term 60 has already brought type 1, and picking the same type still counts as a choice: term 7
  // keeps it instead of going back to type 3.
  await aba.preenchendoIdListaTipoOp(0, '1');
  expect(await noPrazo(7)).toBe('Venda');
});

// The second case prepares no answer, which counts as a refusal, and then both terms have to stay
// at 7.
it.each([
  { caso: 'taken', toques: ['Sim'], prazos: { codigoPrazo: 60, codigoPrazoEtico: 60 } },
  { caso: 'refused', toques: [], prazos: { codigoPrazo: 7, codigoPrazoEtico: 7 } },
])('the ethical term goes with the term, and asks once there are items: $caso', async ({ toques, prazos }) => {
  const { aba, celular, pedidoUtil } = await abreDados({}, toques);
  await aba.touchPrazo(7);
  // As long as the order has no items, the ethical term follows without a question.
  expect([pedidoUtil.pedidoTemp()?.codigoPrazoEtico, celular.avisos]).toEqual([7, []]);
  await insere('item_pedido_temp', linha({ produtoId: 1 }));
  // The header is read again so that the order knows of the inserted line; the question depends on
  // the number of items.
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  await aba.touchPrazo(60);
  expect(celular.avisos.at(-1)).toContain('<b>7 dias</b>');
  expect(pedidoUtil.pedidoTemp()).toMatchObject(prazos);
});

it('another client has no ethical term that only the former one may have', async () => {
  const { aba, banco, pedidoUtil } = await abreDados({});
  await aba.touchPrazo(60);
  // With plan 7 the second client may not have term 60, so neither code may be carried over from
  // the first.
  await banco.executeSql('UPDATE CLIENTE SET codigoPlanoPagamento = 7 WHERE id = 6');
  await aba.touchCarregarDadosCliente(6);
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ clienteId: 6, codigoPrazo: 0, codigoPrazoEtico: 0 });
});

it('another client takes neither invoice nor promotion nor delivery of the former one', async () => {
  const { aba, pedidoUtil } = await abreDados(ENTREGA);
  // No rows are inserted for these ids; the test only looks at whether the references are cleared.
  await aba.salvarPedidoTemp({ clienteNfe: '41', promocaoCmvId: 501, clienteEntregaId: 8 });
  await aba.touchCarregarDadosCliente(6);
  const semAsDoAnterior = { clienteNfe: null, promocaoCmvId: null, clienteEntregaId: null };
  expect(pedidoUtil.pedidoTemp()).toMatchObject(semAsDoAnterior);
});

// The order has to exceed 100 and each instalment has to reach 90. At 150, two instalments would
// be 75 each, so only term 7 remains; at 180 they are exactly 90 and term 60 is offered too. At
// 100 nothing is offered, although one instalment would be large enough. The 10 of the fourth case
// profits from the 180 already sent on the same day.
it.each([
  { caso: 'that the order reaches', valor: 150, prazos: [7] },
  { caso: 'with two instalments', valor: 180, prazos: [60, 7] },
  { caso: 'none at the minimum itself', valor: 100, prazos: [] },
  { caso: 'that another order of today has reached', valor: 10, enviado: 180, prazos: [60, 7] },
  { caso: 'none in the delivery routine', flags: ENTREGA, valor: 180, prazos: [] },
])('the totals offer the terms $caso', async ({ flags = {}, valor, enviado, prazos }) => {
  const { aba, pedidoUtil } = await abreAbaDoPedido(TotaisQuemboProtheusPage, conta(flags));
  await insereClientes();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1, tabelaPrecoId: 10 }, [
    { empresaId: 1, tabelaPrecoId: 10 },
  ]);
  await insere('item_pedido_temp', linha({ produtoId: 1, valorLiquidoItem: valor }));
  if (enviado) {
    // The Canadian English format gives year, month and day in the local time zone, whereas an ISO
    // string would give the UTC day, which can differ near midnight.
    const hoje = new Intl.DateTimeFormat('en-CA').format();
    await insere('pedido', {
      id: 90,
      pedidoTempId: 9,
      clienteId: 5,
      dataPedido: hoje,
      statusPedido: 1,
      valor: enviado,
    });
  }
  await aba.carregar();
  expect(aba.partesComPrazo()[0].prazos.map(({ codigoPrazo }) => codigoPrazo)).toEqual(prazos);
});

it('an order for delivery has to reach the minimum of the term in its header', async () => {
  const { aba, pedidoUtil } = await abreAbaDoPedido(TotaisQuemboProtheusPage, conta(ENTREGA));
  await insereClientes();
  // The term's own minimum of 500 lies far above the table's 100, so the refusal below can only
  // come from the term.
  await insere('prazo', { codigoPrazo: 90, tabelaPrecoId: 10, empresaId: 1, valorMinimoPrazo: 500 });
  await insere('PRODUTO', { id: 1, nome: 'Soro' }, { id: 2, nome: 'Gaze' });
  const daEmpresa = { empresaId: 1, tabelaPrecoId: 10 };
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, codigoPrazo: 90, ...daEmpresa }, [
    { ...daEmpresa, tipoOperacaoIdStr: '1' },
  ]);
  await insere('item_pedido_temp', linha({ produtoId: 1 }));
  await pedidoUtil.abrePedidoSelecionado(1);
  await aba.carregar();
  expect(aba.recusa()).toMatchObject({ checagem: 'valorMinimo' });
  // The lines now add up to 150 + 350 = 500. Reaching this minimum exactly is enough, unlike the
  // order minimum of the table when terms are offered.
  await insere('item_pedido_temp', linha({ produtoId: 2, valorLiquidoItem: 350 }));
  await aba.carregar();
  expect(aba.recusa()).toBeUndefined();
});

/**
 * The prepared answer confirms a deletion. Lines get their ids in the order they are passed, and
 * the tests below count on that.
 */
async function abreItens(...linhas: object[]) {
  const aberta = await abreAbaDoPedido(ItensQuemboProtheusPage, conta({ ...ENTREGA, usaFaixa: true }, ['Excluir']));
  const { pedidoUtil } = aberta;
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1 }, [{ empresaId: 1 }]);
  await insere('item_pedido_temp', ...linhas.map(linha));
  return aberta;
}

it('a kit that is taken out leaves what was sold apart', async () => {
  const { aba, pedidoUtil } = await abreItens({ produtoId: 1, promocaoId: 50 }, { produtoId: 2 }, { produtoId: 1 });
  await insere('promocao', { id: 50, empresaId: 1, descricao: 'Inverno', tipoPromocao: 'A' });
  await insere('promocao_produto', { promocaoId: 50, empresaId: 1, produtoId: 1 });
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  await aba.touchDeletarProdutoSelecionado(aba.itens()[0]);
  expect(aba.itens().map(({ itemPedidoTempId }) => itemPedidoTempId)).toEqual([2, 3]);
});

it('shows how far the discount of a line may go', async () => {
  const { aba, pedidoUtil } = await abreItens(
    { produtoId: 1, quantidadeComprada: 10 },
    { produtoId: 1, quantidadeComprada: 10, promocaoId: 50 },
    { produtoId: 2, quantidadeComprada: 10 },
    { produtoId: 3, quantidadeComprada: 30 },
    { produtoId: 4, quantidadeComprada: 30 },
  );
  // The first band gives 5 % from one unit on. Products 3 and 4 have a second band from 24 units,
  // one as a discount of 20 % and the other as a fixed price.
  const preco = { tabelaPrecoId: 10, empresaId: 1, percentualDesconto: 5, percentualDesconto1: 5, quantidade1: 1 };
  await insere(
    'TABELA_PRECO_PRODUTO',
    { ...preco, produtoId: 1 },
    { ...preco, produtoId: 2 },
    { ...preco, produtoId: 3, quantidade2: 24, percentualDesconto2: 20 },
    { ...preco, produtoId: 4, quantidade2: 24, precoFixo2: 8 },
  );
  await insere('UN_DESCONTO', { id: 1, produtoId: 1 }, { id: 2, produtoId: 3 }, { id: 3, produtoId: 4 });
  const degrau = { quantidade: 10, percentualDesconto: 12 };
  await insere(
    'DESCONTO_PROGRESSIVO',
    { unDescontoId: 1, ...degrau },
    { unDescontoId: 2, ...degrau },
    { unDescontoId: 3, ...degrau },
  );
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  const esperados = [
    [1, 12],
    [4, 20],
  ];
  // The maximums come from an asynchronous resource, so the expectation has to wait for them.
  await espera(() => expect([...aba.descontosMaximos()]).toEqual(esperados));
});
