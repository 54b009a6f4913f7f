/*
 * Checks how the payment conditions of the WENDRO integration travel through the order: from the
 * client to the header, and from the header to the instalments in the totals. The tests open a
 * single page with abreAbaDoPedido, insert conditions, client and prices, and then act as the
 * seller would. The conditions have ids from 101 and codes from 1 so that a mix-up of the two
 * shows: in the order, codigoPrazo holds the id and codigoPrazoEtico the code.
 */
import { abreAbaDoPedido } from '../../../../testes/abre-aba-do-pedido';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { EnumStatusPedido } from '../../model/pedido.model';
import { DadosWendroPage, TotaisWendroPage } from './pedido-wendro';

const CONTA = { emTipoIntegracao: 'WENDRO' };
/**
 * These are codes, not ids: the generic 3 ends up in the order as codigoPrazo 103, the ethical 1
 * stays 1.
 */
const PRAZOS = { prazoIdEtico: 1, prazoIdGenerico: 3, codigoPlanoPagamento: 2, utilizaPlanoPagamentoMedicamento: 'S' };

async function insereCondicoes() {
  await insere(
    'PRAZO_PAGAMENTO',
    { id: 101, codigoPrazo: 1, descricao: 'À vista' },
    { id: 102, codigoPrazo: 2, descricao: '28 dias' },
    { id: 103, codigoPrazo: 3, descricao: 'FLEXIVEL' },
  );
  // A row of another table whose id and code both collide with the ids above. A condition looked
  // up here by mistake would show the wrong description.
  await insere('prazo', { id: 102, codigoPrazo: 103, descricao: 'de outro ERP' });
  await insere('empresa', { id: 1, fantasia: 'Matriz' });
}

// When code 3 is forbidden, 101 comes in as the first permitted condition. An ethical code of 0
// falls back to the plan's 2. The last two cases are refused, so they expect a warning and no
// order.
it.each([
  { caso: 'his own', cliente: {}, fica: { codigoPrazo: 103, codigoPrazoEtico: 1 } },
  {
    caso: 'the first one instead of one that he is forbidden',
    cliente: {},
    proibida: 3,
    fica: { codigoPrazo: 101, codigoPrazoEtico: 1 },
  },
  {
    caso: 'that of his plan where he buys no medicines on plans',
    cliente: { prazoIdEtico: 0, utilizaPlanoPagamentoMedicamento: 'N' },
    fica: { codigoPrazo: 103, codigoPrazoEtico: 2 },
  },
  { caso: 'none without an ethical term', cliente: { prazoIdEtico: null }, aviso: 'sem prazo ético' },
  { caso: 'none without a generic term', cliente: { prazoIdGenerico: null }, aviso: 'sem prazo genérico' },
])('gives a client his conditions: $caso', async ({ cliente, proibida = 0, fica, aviso }) => {
  const { aba, celular, pedidoUtil } = await abreAbaDoPedido(DadosWendroPage, CONTA);
  await insereCondicoes();
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João', ...PRAZOS, ...cliente });
  // By default this forbids plan 0, which none of the inserted conditions has, so the row changes
  // nothing.
  await insere('restricao_plano_pagamento', { planoPagamentoId: proibida, restricaoId: 5 });
  await aba.touchCarregarDadosCliente(5);
  expect(celular.avisos).toEqual(aviso ? [expect.stringContaining(aviso)] : []);
  // A refused client must not stay selected on the page.
  expect(aba.cliente()?.id).toBe(aviso ? undefined : 5);
  if (fica) expect(pedidoUtil.pedidoTemp()).toMatchObject(fica);
});

it('keeps the conditions that the seller has chosen when he chooses the same client once more', async () => {
  const { aba, pedidoUtil } = await abreAbaDoPedido(DadosWendroPage, CONTA);
  await insereCondicoes();
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João', ...PRAZOS });
  await aba.touchCarregarDadosCliente(5);
  await aba.selecionaTabelaPreco(0, 1);
  // The client's own would be 103 and 1. These two differ from both, so they survive only if
  // choosing the same client again does not set the conditions anew.
  const escolhidas = { codigoPrazo: 102, codigoPrazoEtico: 3 };
  await aba.salvarPedidoTemp(escolhidas);
  await aba.touchCarregarDadosCliente(5);
  expect(pedidoUtil.pedidoTemp()).toMatchObject({ id: 1, ...escolhidas });
});

it("pays by the header's condition: with the last days first to go, and no term of its own", async () => {
  const flags = { usaRegraEspecificaDentroDaPcSistemas: true };
  const { aba, banco, pedidoUtil } = await abreAbaDoPedido(TotaisWendroPage, { ...CONTA, flags });
  await insereCondicoes();
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João', ...PRAZOS });
  await insere('PRODUTO', { id: 1, nome: 'Soro' });
  const parte = { empresaId: 1, tabelaPrecoId: 10 };
  await insere('TABELA_PRECO_PRODUTO', { ...parte, id: 1, produtoId: 1, linhaId: 1 });
  // The 45 days hang on the condition's code 3, the price table and the product's line, not on the
  // id 103 that the order holds.
  await insere('PRAZO_LINHA_TABELA_PRECO', { tabelaPrecoId: 10, prazoId: 3, linhaId: 1, diasPrazo: 45 });
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, codigoPrazo: 103, ...parte }, [parte]);
  await insere('item_pedido_temp', {
    ...{ ...parte, id: 1, pedidoTempId: 1, pedidoTempMultiempresaId: 1, produtoId: 1 },
    ...{ quantidadeComprada: 1, valor: 100, valorLiquidoItem: 100, valorSt: 0 },
  });
  // The item was inserted straight into the database, so the order is opened again before the page
  // loads its totals.
  await pedidoUtil.abrePedidoSelecionado(1);
  await aba.carregar();
  expect([aba.prazoSelecionado()?.descricao, aba.parcelarPedido(), aba.prazoPedido()]).toEqual(['FLEXIVEL', true, 45]);
  for (const dias of ['80', '10', '60']) await aba.touchAddData(dias);
  // 60 stays although it is above 45, so the limit does not apply to each instalment by itself.
  // The mean of 10 and 60 is 35; with 80 it would be 50.
  expect(aba.plano().parcelas.map(({ dias }) => dias)).toEqual([10, 60]);
  await aba.touchFinalizarPedido();
  // After closing, the condition is found in the order alone: the part of the company keeps 0.
  expect(
    await banco.findGeneric(
      `SELECT ped.statusPedido, ped.codigoPrazo, parte.codigoPrazo AS daParte
         FROM pedido_temp ped JOIN pedido_temp_multiempresa parte ON parte.pedidoTempId = ped.id`,
    ),
  ).toEqual([{ statusPedido: EnumStatusPedido.FINALIZADO, codigoPrazo: 103, daParte: 0 }]);
});

// With steps of 28 up to 56, the days of the condition cut the list: 0 days leave [0] and 28 leave
// [0, 28]. The third has no row in prazo, so it runs up to the maximum of 56.
it.each([
  { codigoPrazo: 101, dias: [0] },
  { codigoPrazo: 102, dias: [0, 28] },
  // No price table has it.
  { codigoPrazo: 103, dias: [0, 28, 56] },
])("offers ready days up to those of the header's condition, $codigoPrazo", async ({ codigoPrazo, dias }) => {
  const flags = { prazoMaximo: 56, intervaloParcelas: 28 };
  const { aba, pedidoUtil } = await abreAbaDoPedido(TotaisWendroPage, { ...CONTA, flags });
  await insereCondicoes();
  const parte = { empresaId: 1, tabelaPrecoId: 10 };
  await insere(
    'prazo',
    { ...parte, codigoPrazo: 1, quantidadeDias: 0 },
    { ...parte, codigoPrazo: 2, quantidadeDias: 28 },
  );
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, codigoPrazo, ...parte }, [parte]);
  await aba.carregar();
  expect(aba.diasParcela().map((opcao) => opcao.dias)).toEqual(dias);
});
