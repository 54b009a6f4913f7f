/*
 * Runs the header and totals pages of this integration against a test database with one client,
 * two companies and four terms. The header tests follow which terms and operation types a client
 * is offered, and which term he begins with. The totals tests open a saved order of 5 units at
 * 100, then change its term, its plan, its quantity or the clock and load the page again. Rows go
 * in before the call that reads them, so each late insert or update is followed by another load.
 */
import { TestBed } from '@angular/core/testing';
import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import type { FlagsDaConta } from '../../../public/conta/flags-da-conta';
import { Relogio } from '../../../public/relogio';
import { DadosPcSistemasPage } from './dados-pc-sistemas.page';
import { TotaisPcSistemasPage } from './totais-pc-sistemas.page';

/**
 * Both page helpers spread this into the account, beside the flags of the test.
 */
const CONTA = { emTipoIntegracao: 'PC_SISTEMAS' };

/** Two companies have the same terms, at other minimum values; the first alone has that of 60 days. */
async function insereCliente() {
  await insere('empresa', { id: 1, fantasia: 'Matriz' }, { id: 2, fantasia: 'Filial' });
  const valida = { dataHoraFim: '2999-01-01', restringeCliente: 0, acessaOutrasCondicoes: 1 };
  await insere(
    'TABELA_PRECO',
    { ...valida, id: 10, descricao: 'Geral', empresaId: 1 },
    { ...valida, id: 10, descricao: 'Geral SC', empresaId: 2 },
  );
  // Two codes repeat nothing but 28: it has a row for each company, with a minimum of 100 in
  // company 1 and of 200 in company 2.
  const prazo = { tabelaPrecoId: 10, tipoPrazo: 'V' };
  await insere(
    'prazo',
    { ...prazo, id: 1, codigoPrazo: 28, descricao: '28 dias', quantidadeDias: 28, empresaId: 1, valorMinimoPrazo: 100 },
    { ...prazo, id: 2, codigoPrazo: 60, descricao: '60 dias', quantidadeDias: 60, empresaId: 1, acrescimoPrazo: -10 },
    { ...prazo, id: 3, codigoPrazo: 28, descricao: '28 dias', quantidadeDias: 28, empresaId: 2, valorMinimoPrazo: 200 },
    { ...prazo, id: 4, codigoPrazo: 7, descricao: '7 dias', quantidadeDias: 7, empresaId: 2 },
  );
  // Here prazoId holds the code of a term, 28 or 60, not the id of its row, since the page
  // compares it with codigoPrazo.
  await insere(
    'tipo_operacao',
    { id: 1, codigo: '5', descricao: 'Venda', prazoId: 28, padrao: 1 },
    { id: 2, codigo: '6', descricao: 'Venda futura', prazoId: 60 },
  );
  const cliente = { razaoSocial: 'Farmácia São João', codigoPlanoPagamento: 60 };
  // Client 6 shares the plan but has no terms of his own, no company and no price table, which
  // makes him the empty case.
  await insere('CLIENTE', { ...cliente, id: 5, prazoIdGenerico: 60, prazoIdEtico: 28 }, { ...cliente, id: 6 });
  await insere('cliente_empresa', { clienteId: 5, empresaId: 1 }, { clienteId: 5, empresaId: 2 });
  await insere(
    'CLIENTE_TABELA_PRECO',
    { clienteId: 5, empresaId: 1, tabelaPrecoId: 10, prazoId: 28 },
    { clienteId: 5, empresaId: 2, tabelaPrecoId: 10, prazoId: 7 },
  );
}

/**
 * Loads client 5 only after his rows are in, and then picks a price table, because the minimum
 * value of a term depends on that table.
 */
async function abreDados(flags?: Partial<FlagsDaConta>) {
  const aberta = await abreAbaDoPedido(DadosPcSistemasPage, { ...CONTA, flags });
  await insereCliente();
  await aberta.aba.touchCarregarDadosCliente(5);
  await aberta.aba.selecionaTabelaPreco(0, 1);
  return aberta;
}

// The plan allows 7, 28 and 60. With several companies only the rows of company 1 count, so 7
// drops out. By price tables the client has 28 in the first and 7 in the second, in that order.
it.each([
  { caso: 'all that his plan allows', flags: {}, prazos: [7, 28, 60], inicial: 60 },
  {
    caso: 'those of his first company',
    flags: { usaPedidoMultiempresa: true },
    prazos: [28, 60],
    inicial: 60,
  },
  { caso: 'those of his price tables', flags: { utilizaPercentualDescontoPrazo: true }, prazos: [28, 7], inicial: 28 },
])('offers a client $caso, his own first', async ({ flags, prazos, inicial }) => {
  const { aba, pedidoUtil } = await abreDados(flags);
  expect(aba.prazosUnicos().map(({ codigoPrazo }) => codigoPrazo)).toEqual(prazos);
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ codigoPrazo: inicial, codigoPrazoEtico: 28 });
  // The code 28 stands for two rows, with minimums of 100 and 200. Getting 100 shows that the row
  // of the chosen table's company was taken.
  await aba.touchPrazo(28);
  expect(aba.valorMinPrazo()).toBe(100);
});

it('gives a client the first term instead of one that he is forbidden', async () => {
  const { aba, pedidoUtil } = await abreAbaDoPedido(DadosPcSistemasPage, CONTA);
  await insereCliente();
  // Only the second row names client 5, so it forbids him 60 and leaves him 28. Of what remains, 7
  // comes first and becomes the term of the order, while the other term stays at 28.
  await insere(
    'restricao_plano_pagamento',
    { planoPagamentoId: 28, tipoRestricao: 'UF', restricaoId: 6 },
    { planoPagamentoId: 60, tipoRestricao: 'UF', restricaoId: 5 },
  );
  await aba.touchCarregarDadosCliente(5);
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ codigoPrazo: 7, codigoPrazoEtico: 28 });
});

// Without price table rows the list of terms is empty. The client must still be taken, and without
// a warning.
it('takes a client whose price tables name no term', async () => {
  const { aba, celular } = await abreDados({ utilizaPercentualDescontoPrazo: true });
  await aba.touchCarregarDadosCliente(6);
  expect([aba.cliente()?.id, aba.prazosUnicos(), celular.avisos]).toEqual([6, [], []]);
});

// The order begins with term 60, to which only type 6 is tied, so "Venda futura" wins although
// "Venda" is the default one. A change to 28 must replace the type already chosen, not just the
// list.
it('has the operation types of the term where there are several companies', async () => {
  const { aba, host } = await abreDados({ usaPedidoMultiempresa: true });
  expect(host.partes()[0].tipoOperacaoDescricaoStr).toBe('Venda futura');
  await aba.touchPrazo(28);
  expect(host.partes()[0].tipoOperacaoDescricaoStr).toBe('Venda');
  expect(aba.tiposOperacao().map(({ codigo }) => codigo)).toEqual(['5']);
});

/**
 * Saves the order and its line before opening it, then loads the page, so a test starts from a
 * total of 5 × 100 = 500 with the term it asked for.
 */
async function abreTotais(flags: Partial<FlagsDaConta>, codigoPrazo: number) {
  const aberta = await abreAbaDoPedido(TotaisPcSistemasPage, { ...CONTA, flags });
  const { aba, pedidoUtil } = aberta;
  await insereCliente();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, empresaId: 1, tabelaPrecoId: 10, codigoPrazo }, [
    { empresaId: 1, tabelaPrecoId: 10 },
  ]);
  await insere('PRODUTO', { id: 1, nome: 'Soro' });
  await insere('TABELA_PRECO_PRODUTO', { id: 1, tabelaPrecoId: 10, produtoId: 1, empresaId: 1, precoProduto: 100 });
  await insere('item_pedido_temp', {
    ...{ id: 1, pedidoTempId: 1, pedidoTempMultiempresaId: 1, empresaId: 1, tabelaPrecoId: 10, produtoId: 1 },
    ...{ quantidadeComprada: 5, valor: 100, valorLiquidoItem: 100, valorSt: 0 },
  });
  await pedidoUtil.abrePedidoSelecionado(1);
  await aba.carregar();
  return aberta;
}

it('makes the term chosen at the end that of the header, and its prices with it', async () => {
  const { aba, pedidoUtil } = await abreTotais({ utilizaPercentualDescontoPrazo: true }, 28);
  // A second term for the same table gives the page something to change to; it shows up only after
  // the load below.
  await insere('CLIENTE_TABELA_PRECO', { clienteId: 5, empresaId: 1, tabelaPrecoId: 10, prazoId: 60 });
  await aba.carregar();
  const [{ prazos, prazoSelecionado }] = aba.partesComPrazo();
  expect(prazoSelecionado?.codigoPrazo).toBe(28);
  await aba['atualizarPrazo'](
    1,
    prazos.find(({ codigoPrazo }) => codigoPrazo === 60)!,
  );
  // Term 60 has an acrescimoPrazo of -10, which raises the price from 100 to 110, so 5 units come
  // to 550. The header must carry the new code as well, as the prices follow it.
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ codigoPrazo: 60, valorTotal: 550 });
  expect(aba.totalLiquido()).toBe(550);
});

it('keeps a ready plan with its due dates, also when the order is opened again', async () => {
  const flags = {
    ...{ usaParcelamentoPedidoIntuitivo: true, valorMinimoParcelaPedido: 200, valorBoletoParcelaPedido: 3 },
    prazoMaximo: 14,
  };
  const { aba, banco, pedidoUtil } = await abreTotais(flags, 2);
  await insere('prazo', { ...{ id: 9, codigoPrazo: 2, descricao: 'Boletos', quantidadeDias: 30 }, empresaId: 1 });
  await aba.carregar();
  // 500 / 200 is 2.5, rounded to 3 plans. Each instalment bears the fee of 3: 500 + 3, 250 + 3 and
  // 166.67 + 3.
  expect(aba.planosOferecidos().map(({ valorParcela }) => valorParcela)).toEqual([503, 253, 169.67]);
  const gravadas = () => banco.findGeneric('SELECT parcela, valorParcela, vencimentoParcela FROM parcela_pedido_temp');
  await aba.escolherPlano(3);
  // Plan 0 means no instalments, and must remove the three rows that the call before it stored.
  await aba.escolherPlano(0);
  expect(await gravadas()).toEqual([]);
  await aba.escolherPlano(2);
  await aba.definirVencimento(0, '10/01/2027');
  const plano = [
    { parcela: '1', valorParcela: 253, vencimentoParcela: '10/01/2027' },
    { parcela: '2', valorParcela: 253, vencimentoParcela: null },
  ];
  expect(await gravadas()).toEqual(plano);

  const relogio = TestBed.inject(Relogio);
  await aba.definirVencimento(1, '17/01/2027');
  // Months count from 0, so this is 4 January. The first due date, the 10th, is then 6 days off,
  // one short of the 7 required.
  relogio.agora = () => new Date(2027, 0, 4);
  await aba.carregar();
  expect(String(aba.recusa()?.texto)).toContain('1ª parcela</b> vence em 10/01/2027. O prazo mínimo é de 7 dias!');
  // From 2 January the 17th is 15 days off, one more than prazoMaximo allows.
  relogio.agora = () => new Date(2027, 0, 2);
  await aba.carregar();
  expect(String(aba.recusa()?.texto)).toContain('2ª parcela</b> vence em 17/01/2027. O prazo máximo é de');
  // From 3 January the dates are exactly 7 and 14 days off, so both limits are themselves allowed.
  relogio.agora = () => new Date(2027, 0, 3);
  await aba.carregar();
  expect(aba.recusa()).toBeUndefined();

  // Six units come to 600, so each of the two instalments becomes 300 + 3 while the due dates stay
  // as they were picked.
  await banco.executeSql('UPDATE item_pedido_temp SET quantidadeComprada = 6');
  await aba.carregar();
  await pedidoUtil.finalizarPedido(aba['parcelasEmUso']());
  expect(await gravadas()).toEqual([
    { parcela: '1', valorParcela: 303, vencimentoParcela: '10/01/2027' },
    { parcela: '2', valorParcela: 303, vencimentoParcela: '17/01/2027' },
  ]);

  // Of an order of 300 the account takes two instalments, of one of 100 none.
  await aba.escolherPlano(3);
  for (const [quantidadeComprada, recusa] of [
    [3, 'agora são até 2 parcelas'],
    [1, 'para ter parcelas'],
  ] as const) {
    // 300 / 200 is 1.5, rounded to 2, fewer than the 3 chosen; 100 does not exceed the minimum of
    // 200. The three new instalments have no dates yet, so the refusal for a shrunken order must
    // come before the one for a missing date.
    await banco.executeSql('UPDATE item_pedido_temp SET quantidadeComprada = ?', [quantidadeComprada]);
    await aba.carregar();
    expect(String(aba.recusa()?.texto)).toContain(recusa);
  }
});
