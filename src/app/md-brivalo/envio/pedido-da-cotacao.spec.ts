/*
 * Runs PedidoDaCotacao against a test database and checks the rows it leaves behind rather than
 * the calls it makes. The first tests turn the quoted order COTADO into a new order with cria, the
 * next brings the client's answer into an order that already exists with levaResposta, and the
 * last ones let confere fetch that answer from a fake server. Account data and table rows are put
 * in place before the method under test runs. The expected ids count on from the rows that a test
 * has inserted.
 */
import { HttpErrorResponse, type HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { abreBancoDeTeste, insere } from '../../../testes/abre-banco-de-teste';
import { CelularDeTeste } from '../../../testes/celular-de-teste';
import { ServidorFalso } from '../../../testes/servidor-falso';
import { CargaInicialUtil, type DadosGerais } from '../../public/conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../public/conta/valida-flags.util';
import { PedidoUtil } from '../util/pedido.util';
import { parcelasNoPapel } from '../documentos/parcelas-no-papel';
import { EnumCotacao, type ParcelaPedidoTempDto, type PedidoTempModel } from '../model/pedido.model';
import { PedidoTempRepository } from '../repositories/pedido-temp.repository';
import { marcaOpcoes, opcoesDeDias } from '../regras/parcelas';
import type { PedidoCotado } from './cotacao.service';
import { PedidoDaCotacao } from './pedido-da-cotacao';

const PARTE = { empresaId: 1, tabelaPrecoId: 20 };
/**
 * The ids 9 and 80 belong to the quotation and must not reach the new rows. One key is SQL text:
 * comColunas lets through only names that the table has, so it can't become a column. Products 12
 * and 14 carry the client's refusal, 12 outside a kit and 14 within kit 504 of company 1.
 */
const COTADO = {
  id: 9,
  clienteId: 5,
  clienteIdStr: '5',
  dataPedido: '01/01/2026',
  'x) VALUES (1); DROP TABLE pedido_temp; --': 1,
  pedidosTempMultiempresa: [
    { pedidoZeltUUID: 'outra', empresaId: 1, codigoPrazo: 30 },
    // Its term had this name under a number that is another term's by now.
    { pedidoZeltUUID: 'b', empresaId: 2, codigoPrazo: 1, prazoDescricaoStr: '28 DIAS' },
  ],
  itemPedidoDTOs: [
    { produtoId: 11, empresaId: 2, tabelaPrecoId: 20, quantidadeComprada: 3, valor: 11, valorLiquidoItem: 10 },
    { produtoId: 12, empresaId: 1, itemPedidoTempHelperCodNeg: 'RE' },
    { produtoId: 13, empresaId: 1, kitId: 0 },
    { produtoId: 14, empresaId: 1, kitId: 504, itemPedidoTempHelperCodNeg: 'RE' },
    { produtoId: 15, empresaId: 1, kitId: 504 },
    { produtoId: 15, empresaId: 2, kitId: 504 },
  ],
  parcelas: [
    { parcela: '3', dias: 28, vencimentoParcela: null, valorParcela: 0 },
    { parcela: '5', dias: 56, vencimentoParcela: null, valorParcela: 0 },
  ],
  pedidosNEmpresas: [{ id: 80, pedidoTempId: 9, codLocal: '02', codigoPrazo: 28, observacaoPedido: 'De manhã' }],
} as unknown as PedidoCotado;

beforeEach(() => {
  // A test may call configureTestingModule again to add its server, as long as it does so before
  // anything is injected.
  TestBed.configureTestingModule({ providers: [new CelularDeTeste().provedores] });
});

it('makes an order under the key of the quotation, of what the client has not rejected', async () => {
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {} as DadosGerais;
  // The quoted number 30 has to be found as an id, which gives 28 DIAS; found as a codigoPrazo it
  // would give À VISTA. Part b was quoted with number 1, now À VISTA, but under the name 28 DIAS:
  // the name wins, and the part ends up with 30.
  await insere(
    'prazo',
    { id: 1, codigoPrazo: 30, descricao: 'À VISTA' },
    { id: 30, codigoPrazo: 7, descricao: '28 DIAS' },
  );
  await insere('PRODUTO', { id: 11, nome: 'GAZE' });
  const preco = { produtoId: 11, tabelaPrecoId: 20 };
  // Cost depends on the company: the line of product 11 is of company 2 and gets 8, not 5. Its net
  // price of 10 then leaves (10 - 8) / 10, the rentabilidade of 20 expected below.
  await insere(
    'TABELA_PRECO_PRODUTO',
    { ...preco, empresaId: 1, precoCusto: 5 },
    { ...preco, empresaId: 2, precoCusto: 8 },
  );
  TestBed.inject(ValidaFlagsUtil).define({ usaRentabilidade: true, versaoCalculoRentabilidade: 6 });
  // An order that is already there, with a part and a line. It makes the new ids 71, 91 and 92,
  // and must come out unchanged.
  await insere('pedido_temp', { id: 70, clienteIdStr: '1', statusPedido: 0 });
  await insere('pedido_temp_multiempresa', { id: 90, pedidoTempId: 70, empresaId: 2, pedidoZeltUUID: 'c' });
  await insere('item_pedido_temp', { pedidoTempId: 70, pedidoTempMultiempresaId: 90, empresaId: 2, produtoId: 14 });
  const pedidos = TestBed.inject(PedidoDaCotacao);
  expect(await pedidos.encontra('a')).toBeUndefined();

  const id = await pedidos.cria(COTADO, { uuid: 'a', status: 'EM_ANALISE' });
  // The order is found again by the key that its first part was given, so both ways must lead to
  // the same number.
  expect([id, await pedidos.encontra('a')]).toEqual([71, 71]);
  const [pedido] = await banco.findGeneric('SELECT * FROM pedido_temp WHERE id = 71');
  expect(pedido).toMatchObject({ clienteId: 5, statusPedido: 2, retornoPedidoId: null });
  // An order counts from the day it is made, not from the day of the quotation.
  expect(pedido).not.toMatchObject({ dataPedido: COTADO.dataPedido });
  const partes = await banco.findGeneric('SELECT * FROM pedido_temp_multiempresa ORDER BY id');
  // Only the first part takes the key of the quotation, in place of its own 'outra'; the second
  // keeps 'b'.
  expect(partes).toMatchObject([
    { id: 90, pedidoTempId: 70, pedidoZeltUUID: 'c' },
    { id: 91, pedidoTempId: 71, pedidoZeltUUID: 'a', prazoDescricaoStr: '28 DIAS' },
    { id: 92, pedidoTempId: 71, pedidoZeltUUID: 'b', codigoPrazo: 30, prazoDescricaoStr: '28 DIAS' },
  ]);
  // Refusing product 14 takes the rest of its kit in that company along: 15 of company 1 is
  // missing here, while 15 of company 2 stays. Lines go to the part of their own company, 92 for
  // company 2 and 91 for company 1. A kitId of 504 becomes null until the order is opened, but 0
  // stays 0. Product 13 isn't in PRODUTO, so its name is made from its number.
  expect(await banco.findGeneric('SELECT * FROM item_pedido_temp ORDER BY id')).toMatchObject([
    { pedidoTempId: 70, pedidoTempMultiempresaId: 90, produtoId: 14 },
    {
      ...{
        pedidoTempId: 71,
        pedidoTempMultiempresaId: 92,
        produtoId: 11,
        produtoNomeStr: 'GAZE',
        valorLiquidoItem: 10,
      },
      ...{ vlrCusto: 8, rentabilidade: 20 },
    },
    { pedidoTempId: 71, pedidoTempMultiempresaId: 91, produtoId: 13, produtoNomeStr: 'Produto 13', kitId: 0 },
    { pedidoTempId: 71, pedidoTempMultiempresaId: 92, produtoId: 15, kitId: null },
  ]);
  // The quoted row pointed to order 9; it must now point to 71.
  expect(await banco.findGeneric('SELECT * FROM pedido_n_empresa_temp')).toMatchObject([
    { pedidoTempId: 71, codLocal: '02', codigoPrazo: 28, observacaoPedido: 'De manhã' },
  ]);
  const parcelas = await banco.findGeneric<ParcelaPedidoTempDto>('SELECT * FROM parcela_pedido_temp');
  expect(parcelas).toMatchObject([{ pedidoTempId: 71 }, { pedidoTempId: 71 }]);
  // The quotation doesn't say which days were ticked. cria marks the instalments without a due
  // date as checked, so just 28 and 56 come back ticked among the options up to 70.
  const opcoes = marcaOpcoes(opcoesDeDias({ prazoMaximo: 70, intervaloParcelas: 14 }, 0), parcelas);
  expect(opcoes.flatMap(({ dias, isChecked }) => (isChecked ? dias : []))).toEqual([28, 56]);
});

it('keeps the days that the seller has typed', async () => {
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { emTipoIntegracao: 'PIRETH' } as DadosGerais;
  // With typed terms the days stand in parcela, while dias is 1 in both rows. The printed text
  // must therefore come from 20 and 35, and cria must leave the rows unticked.
  const parcelas = ['20', '35'].map((parcela) => ({ parcela, dias: 1, vencimentoParcela: null, valorParcela: 0 }));
  await TestBed.inject(PedidoDaCotacao).cria({ ...COTADO, parcelas }, { uuid: 'a', status: 'EM_ANALISE' });
  const gravadas = await banco.findGeneric<ParcelaPedidoTempDto>('SELECT * FROM parcela_pedido_temp');
  expect(parcelasNoPapel(gravadas, '')).toEqual(['Parcelas', '20/35 dias']);
});

it('makes an order without lines of one that the client has refused whole, and ends its closed promotion', async () => {
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = {} as DadosGerais;
  // Leaves the refused products 12 and 14 alone, so that nothing is accepted.
  const itemPedidoDTOs = COTADO.itemPedidoDTOs.filter((item) => item.itemPedidoTempHelperCodNeg);
  const cotado = { ...COTADO, promocaoId: 505, promocaoFechada: 1, itemPedidoDTOs, itensPlanilha: '[{}]' };
  const id = await TestBed.inject(PedidoDaCotacao).cria(cotado, { uuid: 'a', status: 'EM_ANALISE' });
  const pedidoUtil = TestBed.inject(PedidoUtil);
  // Opening the order and rewriting its header must not bring the promotion back or lose
  // itensPlanilha.
  await pedidoUtil.abrePedidoSelecionado(id);
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  const [pedido] = await banco.findGeneric('SELECT * FROM pedido_temp');
  expect(pedido).toMatchObject({
    clienteId: 5,
    statusPedido: 2,
    promocaoId: 0,
    promocaoFechada: 0,
    itensPlanilha: '[{}]',
  });
  expect(await banco.findGeneric('SELECT * FROM item_pedido_temp')).toEqual([]);
});

it('takes the client at his word once, in the order that stayed open beside the quotation', async () => {
  const banco = await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { vendedorEscolhido: { vendedorId: 57 } } as DadosGerais;
  await insere('CLIENTE', { id: 5, razaoSocial: 'Farmácia São João' });
  const pedidoUtil = TestBed.inject(PedidoUtil);
  pedidoUtil.novoPedido();
  await pedidoUtil.salvarPedidoTemp({ clienteId: 5, clienteIdStr: '5' }, [PARTE]);
  const { id } = pedidoUtil.pedidoTemp()!;
  const linha = { pedidoTempId: id, pedidoTempMultiempresaId: 1, empresaId: 1, quantidadeComprada: 1, valorSt: 0 };
  // The net price equals the product number, so a total tells which lines are left.
  const poe = (kitId: number, ...produtos: number[]) =>
    insere(
      'item_pedido_temp',
      ...produtos.map((p) => ({ ...linha, kitId, produtoId: p, produtoNomeStr: `P${p}`, valorLiquidoItem: p })),
    );
  await poe(504, 14, 15);
  // One of the kit's products is sold by itself too.
  await poe(0, 12, 13, 14);
  // The order is out for quotation: confere and levaResposta go by cotacao, where 1 is
  // EnumCotacao.FORA.
  await banco.executeSql('UPDATE pedido_temp SET cotacao = 1, statusPedido = 0');

  const pedidos = TestBed.inject(PedidoDaCotacao);
  // The kit's 14 and 15 go, and so does 12, whose missing kitId counts as 0. The 14 sold by itself
  // has kitId 0, not 504, and stays. Names come in the order of the line ids.
  expect(await pedidos.levaResposta(id, COTADO)).toEqual(['P14', 'P15', 'P12']);
  // No wizard holds it.
  expect(pedidoUtil.pedidoTemp()).toBeUndefined();
  const le = async () => (await banco.findGeneric('SELECT valorTotal, statusPedido FROM pedido_temp'))[0];
  // 13 + 14 = 27.
  expect(await le()).toEqual({ valorTotal: 27, statusPedido: 2 });
  await poe(0, 12);
  // The first answer has set cotacao to RESPONDIDA, so the 12 that the seller put back is left
  // alone: 27 + 12 = 39 after reopening.
  expect(await pedidos.levaResposta(id, COTADO)).toEqual([]);
  await pedidoUtil.abrePedidoSelecionado(id);
  expect(await le()).toMatchObject({ valorTotal: 39 });
});

const RECUSADO = { produtoId: 12, empresaId: 1, itemPedidoTempHelperCodNeg: 'RE' };
/**
 * This message is what tells a seller who has left the login from a bare 403 that something else
 * on the way may give.
 */
const DE_OUTRO = new HttpErrorResponse({
  status: 403,
  error: { mensagem: 'Este vendedor não pertence ao seu login.' },
});

// A refusal may be believed only when no list is in doubt. An undefined result means that confere
// has failed, which must not pass for an empty list, since that would say that nothing was
// refused.
it.each([
  { caso: 'his seller of then still is of the login', listas: { 57: [], 58: 'a cotação' }, recusados: ['GAZE'] },
  { caso: 'the login has lost another seller', listas: { 57: 'a cotação', 58: DE_OUTRO }, recusados: ['GAZE'] },
  { caso: 'one list is out of reach', listas: { 57: 'a cotação', 58: 0 }, recusados: undefined },
  { caso: 'something on the way refuses one list', listas: { 57: [], 58: 403 }, recusados: undefined },
  { caso: 'the server refuses all', listas: { 57: DE_OUTRO, 58: DE_OUTRO }, recusados: undefined },
])('finds what the client has refused: $caso', async ({ listas, recusados }) => {
  const json = JSON.stringify({ itemPedidoDTOs: [RECUSADO] });
  const daCotacao = [{ id: 1, uuid: 'a', status: 'EM_ANALISE', json }];
  const servidor = new ServidorFalso({
    'GET http://fabricante.test/api/cotacao': ({ params }: HttpRequest<unknown>) => {
      // The table holds a placeholder text for the list with the quotation, and the seller asked
      // for decides which entry is served.
      const lista = (listas as Record<string, unknown>)[params.get('vendedorId')!];
      return lista === 'a cotação' ? daCotacao : lista;
    },
  });
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  await abreBancoDeTeste();
  const usuarioVendedores = [{ vendedorId: 57 }, { vendedorId: 58 }];
  TestBed.inject(CargaInicialUtil).dadosGerais = { usuarioVendedores } as DadosGerais;
  await insere('pedido_temp', { id: 3, cotacao: 1 });
  await insere('pedido_temp_multiempresa', { pedidoTempId: 3, pedidoZeltUUID: 'a' });
  await insere('item_pedido_temp', { pedidoTempId: 3, empresaId: 1, produtoId: 12, produtoNomeStr: 'GAZE' });
  const confere = TestBed.inject(PedidoDaCotacao).confere({ id: 3, cotacao: 1 } as PedidoTempModel);
  expect(await confere.catch(() => undefined)).toEqual(recusados);
});

it('waits for the answer of a quotation that another device has deleted', async () => {
  const servidor = new ServidorFalso({ 'GET http://fabricante.test/api/cotacao': [] });
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  await abreBancoDeTeste();
  TestBed.inject(CargaInicialUtil).dadosGerais = { usuarioVendedores: [{ vendedorId: 57 }] } as DadosGerais;
  // It has no dataEnvioPedido, which is what makes confere wait. For an order already sent, a
  // quotation missing from the list would set cotacao to null instead.
  await insere('pedido_temp', { id: 3, cotacao: EnumCotacao.FORA });
  await insere('pedido_temp_multiempresa', { pedidoTempId: 3, pedidoZeltUUID: 'a' });
  const pedidos = TestBed.inject(PedidoTempRepository);
  await TestBed.inject(PedidoDaCotacao).confere((await pedidos.findOne(3))!);
  expect((await pedidos.findOne(3))?.cotacao).toBe(EnumCotacao.FORA);
});
