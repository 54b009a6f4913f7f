/*
 * Follows price requests from the window into the order, with a test database and a fake server:
 * asked for, sent, granted or refused, taken over and deleted. `abre` prepares an order with one
 * product and returns the steps `pede`, `envia` and `leva`. They build on each other in this
 * order, since a request has to be saved before it is sent and answered before its items can enter
 * the order.
 */
import { TestBed } from '@angular/core/testing';
import { insere } from '../../../../testes/abre-banco-de-teste';
import { abrePedidoComProduto, type Situacao } from '../../../../testes/abre-pedido-com-produto';
import { ServidorFalso } from '../../../../testes/servidor-falso';
import { SQLiteBrivaloProvider } from '../../../public/providers/sqlite-brivalo.provider';
import { InsercaoDaConta } from '../../precos/insercao-da-conta';
import { GravaNegociacao } from './repositories/grava-negociacao';
import { ItemPedidoNegociacaoTempRepository } from './repositories/item-pedido-negociacao-temp.repository';
import { PedidoNegociacaoTempRepository } from './repositories/pedido-negociacao-temp.repository';
import { EnvioDaNegociacao } from './envio-da-negociacao';
import { ItensConcedidos } from './itens-concedidos';
import ModuloNegociacaoComponent from './modulo-negociacao';
import { PEDIDO_DE_NEGOCIACAO } from './sankhya';

const ENDERECO = 'POST http://fabricante.test/api/pedidoTemp/negociacao/salvar';
const CONCEDIDA = { codNeg: '0042', mensagem: 'Negociação concedida!', observacao: 'Até amanhã.' };

/** Table 11 is open to requests: the product stands there at 80, and costs 57. */
async function abre(situacao: Situacao = {}) {
  // Requests are granted unless a test replaces `servidor.respostas` later on.
  const servidor = new ServidorFalso({ [ENDERECO]: CONCEDIDA });
  TestBed.configureTestingModule({ providers: [servidor.provedores] });
  const aberto = await abrePedidoComProduto({ emTipoIntegracao: 'SANKHYA', ...situacao });
  await insere('TABELA_PRECO_NEGOCIACAO', { id: 1, produtoId: 1, empresaId: 1, tabelaPrecoId: 11 });
  const insercao = await TestBed.inject(InsercaoDaConta).insercao(PEDIDO_DE_NEGOCIACAO);
  const negociacoes = TestBed.inject(PedidoNegociacaoTempRepository);
  const pedidos = TestBed.inject(ItemPedidoNegociacaoTempRepository);
  return {
    ...aberto,
    servidor,
    negociacoes,
    pedidos,
    // Sends request 1 in every case. A second request, opened after the first was answered, stays
    // unsent.
    envia: () => TestBed.inject(EnvioDaNegociacao).postDataNegociacao(1),
    async pede(precoVenda: number, quantidade = 3) {
      // Every call opens a new window, so a second `pede` meets what the first has saved.
      const p = await aberto.janela({ insercao }, ModuloNegociacaoComponent);
      p.touchDigitar('quantidadeInserida', quantidade);
      p.touchDigitar('precoVenda', precoVenda);
      await p.touchSalvarItemPedidoTemp();
    },
    async leva() {
      // Hands over the items of every request in the table; the tests call it while there is just
      // one.
      return TestBed.inject(ItensConcedidos).insere(await pedidos.findAll());
    },
  };
}

it('asks for any price, in one open request that leaves the order as it is', async () => {
  const { pede, itens, negociacoes, pedidos, avisos } = await abre({ flags: { precoMinimoMercadoria: 50 } });
  await pede(0);
  // A price of 0 is stopped with a message. The 20 below goes through although the minimum price
  // is set to 50.
  expect(avisos).toEqual(['<b>O preço de venda precisa ser maior que 0.</b>']);
  await pede(20);
  await pede(60, 4);
  // The second price for the same product replaces the first: one item at 60, and 4 × 60 = 240 in
  // total.
  expect(await pedidos.findAll()).toMatchObject([{ produtoId: 1, valorLiquidoItem: 60, quantidadeComprada: 4 }]);
  const daNegociacao = { pedidoTempId: 1, clienteId: 5, tabelaPrecoId: 11, quantidadeItens: 1, valorTotal: 240 };
  expect(await negociacoes.findAll()).toMatchObject([daNegociacao]);
  expect(await itens.findAll()).toEqual([]);
});

it('takes what was granted into the order, at the price granted and with the cost of the product', async () => {
  const { pede, envia, leva, itens, negociacoes, pedidoUtil } = await abre();
  await pede(60);
  await envia();
  // The server gives the number as the text '0042'; it is stored as the number 42.
  expect(await negociacoes.findAll()).toMatchObject([{ statusPedido: 1, statusNeg: 'L', codNeg: 42 }]);
  const linha = { pedidoTempId: 1, produtoId: 1, quantidadeComprada: 3, valorLiquidoItem: 80 };
  // The product already stands in the order at 80. Taking the grant in has to change this line,
  // not add another, and keep its bonus quantity and `codLocal`.
  await insere('item_pedido_temp', { ...linha, quantidadeBonificada: 2, codLocal: '7' });
  expect(await leva()).toEqual({ entraram: 1, recusados: [] });
  // `valor` stays at the table price of 80 while the net price becomes 60. `vlrCusto` is the cost
  // of 57, although the same column of a request holds what a competitor charges.
  expect(await itens.findAll()).toMatchObject([
    {
      quantidadeBonificada: 2,
      codLocal: '7',
      quantidadeComprada: 3,
      valor: 80,
      valorLiquidoItem: 60,
      tabelaPrecoId: 11,
      vlrCusto: 57,
    },
  ]);
  await pedidoUtil.atualizarCabecalhoPedidoTemp();
  // 3 × 60 = 180.
  expect(pedidoUtil.pedidoTemp()?.valorTotal).toBe(180);

  // Request 1 has been answered, so another price opens a second request with status 2 and leaves
  // the first at 1.
  await pede(55);
  expect((await negociacoes.findAll()).map(({ statusPedido }) => statusPedido)).toEqual([1, 2]);
});

it('changes a granted line at the price granted, also under a table that the order does not offer', async () => {
  const { pede, envia, leva, janela, itens } = await abre();
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  // Takes table 11 away from the order. The granted line must still keep its table and price when
  // only the quantity changes.
  await banco.executeSql('UPDATE TABELA_PRECO SET acessivelOutrasCondicoes = 0 WHERE id = 11');
  await pede(60);
  await envia();
  await leva();
  const p = await janela();
  p.touchDigitar('quantidadeInserida', 5);
  await p.touchSalvarItemPedidoTemp();
  expect(await itens.findAll()).toMatchObject([{ quantidadeComprada: 5, valorLiquidoItem: 60, tabelaPrecoId: 11 }]);
});

it('a new request begins at the price of the window that it was opened from', async () => {
  const { janela } = await abre();
  const insercao = await TestBed.inject(InsercaoDaConta).insercao(PEDIDO_DE_NEGOCIACAO);
  const entradas = { insercao, precoAtual: 70, qutEstoqueRegulador: 3 };
  const p = await janela(entradas, ModuloNegociacaoComponent);
  // 70 against the table price of 80 is a discount of 10 / 80 = 12.5 %.
  expect(p.negociacao()?.item).toMatchObject({ precoVenda: 70, quantidadeInserida: 3, descontoInserido: 12.5 });
});

// The line is 10 at 80 when the request is made, and the grant is 3 at 60. A price of 55 is
// already better than the grant, and a quantity of 20 has grown since the request, so replacing
// either needs a confirmation. The unchanged line is replaced without one.
it.each([
  { caso: 'cheaper by now', depois: { valorLiquidoItem: 55 }, pergunta: true },
  { caso: 'larger by now', depois: { quantidadeComprada: 20 }, pergunta: true },
  { caso: 'as it was', depois: {}, pergunta: false },
])('a line that is $caso: asks before it goes = $pergunta', async ({ depois, pergunta }) => {
  const { pede, envia, leva, itens, avisos, responde } = await abre();
  const linha = { pedidoTempId: 1, produtoId: 1, quantidadeComprada: 10, valorLiquidoItem: 80, kitId: 0 };
  await insere('item_pedido_temp', linha);
  await pede(60);
  await envia();
  // Changed only after the answer, so that the line differs from what it was at the time of the
  // request.
  await itens.update({ id: 1, ...depois });
  responde('Voltar');
  // An item that the seller holds back counts neither as entered nor as refused.
  expect(await leva()).toEqual({ entraram: pergunta ? 0 : 1, recusados: [] });
  expect(avisos).toHaveLength(pergunta ? 1 : 0);
  if (!pergunta) return;
  expect(await itens.findAll()).toMatchObject([{ ...linha, ...depois }]);
  responde('Trocar');
  expect(await leva()).toEqual({ entraram: 1, recusados: [] });
  expect(await itens.findAll()).toMatchObject([{ quantidadeComprada: 3, valorLiquidoItem: 60 }]);
});

it('a granted request that is deleted leaves the order, but its price stays the client’s alone', async () => {
  const { pede, envia, pedidos } = await abre();
  await pede(60);
  await envia();
  // The first request is closed by its answer, so this one becomes request 2 and is never sent.
  await pede(50);
  const grava = TestBed.inject(GravaNegociacao);
  await grava.excluir(1);
  await grava.excluir(2);
  expect(await pedidos.findAllPedidosParaOCliente(1)).toEqual([]);
  // Only the granted 60 is left for client 5; the 50 was never answered and is gone with its
  // request.
  expect(await pedidos.findAllConcedidosAoCliente(5)).toEqual([{ produtoId: 1, valorLiquidoItem: 60 }]);
});

it('leaves out what the stock no longer covers', async () => {
  // A stock of 2 cannot cover the 3 that are asked for. The request itself still passes, and the
  // item is held back only on its way into the order.
  const { pede, envia, leva, itens } = await abre({ estoque: 2 });
  await pede(60);
  await envia();
  expect(await leva()).toMatchObject({ entraram: 0, recusados: [{ nome: 'DIPIRONA' }] });
  expect(await itens.findAll()).toEqual([]);
});

it('gives the price to the client and the company that it was granted for, and to no other', async () => {
  const { pede, envia, leva, itens, negociacoes, pedidos, pedidoUtil } = await abre();
  await pede(60);
  await envia();
  const [parte] = pedidoUtil.pedidosTempMultiempresa();
  // Moves the only part of the order to another company, so the grant finds no part that it
  // belongs to.
  await pedidoUtil.salvarPedidoTemp({}, [{ ...parte, empresaId: 2 }]);
  expect(String((await leva()).recusados[0].motivo)).toContain('não compra mais do estabelecimento');
  // The same company in another part.
  await pedidoUtil.salvarPedidoTemp({}, [parte]);
  // No part has the id 99, so the item can be placed only by its company. The line must then carry
  // the id of the present part.
  await pedidos.update({ id: 1, pedidoTempMultiempresaId: 99 });
  expect(await leva()).toEqual({ entraram: 1, recusados: [] });
  expect(await itens.findAll()).toMatchObject([{ pedidoTempMultiempresaId: parte.id, valorLiquidoItem: 60 }]);

  await insere('CLIENTE', { id: 6, razaoSocial: 'Drogaria' });
  expect(await pedidos.findAllConcedidos(1)).toHaveLength(1);
  // The same order now belongs to client 6, and the grant of client 5 no longer counts for it.
  await pedidoUtil.salvarPedidoTemp({ clienteId: 6 }, [parte]);
  expect(await pedidos.findAllConcedidos(1)).toEqual([]);
  await pede(50);
  expect(await negociacoes.findAll()).toMatchObject([{ clienteId: 5 }, { clienteId: 6, quantidadeItens: 1 }]);
});

it('keeps a refused request open with the reason, to be changed and sent again', async () => {
  const { pede, envia, negociacoes, servidor } = await abre();
  await pede(20);
  servidor.respostas = { [ENDERECO]: 422 };
  await expect(envia()).rejects.toThrow();
  // The refusal sets the request back to status 2 without a sending date, so that it can be
  // changed.
  expect(await negociacoes.findAll()).toMatchObject([{ statusPedido: 2, dataEnvioPedido: '' }]);
  expect((await negociacoes.findAll())[0].mensagemDeErro).not.toBe('');
  await pede(60);
  servidor.respostas = { [ENDERECO]: CONCEDIDA };
  await envia();
  // 3 × 60 = 180: the total follows the new price, and the old reason is cleared.
  expect(await negociacoes.findAll()).toMatchObject([{ statusPedido: 1, valorTotal: 180, mensagemDeErro: '' }]);
});

it('sends the same request again after a lost answer, which nothing may change meanwhile', async () => {
  const { pede, envia, pedidos, servidor, avisos } = await abre();
  await pede(60);
  // A refusal of the second try says nothing about the first.
  for (const falha of [0, 429]) {
    // 0 plays the lost answer. The server may have the request from then on, so it stays locked
    // after the 429 as well.
    servidor.respostas = { [ENDERECO]: falha };
    await expect(envia()).rejects.toThrow();
  }
  await pede(50);
  expect(avisos.at(-1)).toContain('pode já ter chegado');
  // Deleting an item is barred for the same reason as changing it.
  await expect(TestBed.inject(GravaNegociacao).excluirItem((await pedidos.findAll())[0])).rejects.toThrow();
  expect(await pedidos.findAll()).toMatchObject([{ valorLiquidoItem: 60 }]);
  servidor.respostas = { [ENDERECO]: CONCEDIDA };
  await envia();
  const [primeiro, , ultimo] = servidor.pedidos;
  // Of the three requests, the first and the last must have the same body except for the sending
  // date.
  expect(ultimo.body).toEqual({ ...(primeiro.body as object), dataEnvioPedido: expect.any(String) as string });
});
