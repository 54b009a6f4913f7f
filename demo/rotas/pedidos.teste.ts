/*
 * Sends orders to a demonstration server and reads the result back through the same downloads that
 * a device uses. The tests cover repeated and simultaneous sends, refusals, the split by stock
 * location, payment terms, negotiated prices and boxes. They share one server and leave their
 * orders there, so each test has keys of its own and looks only at the ids it got back.
 */
import assert from 'node:assert/strict';
import { test } from 'node:test';
import { abreDemonstracao } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

/** Of seller 57. */
const CLIENTE = 1001;
const PRODUTO = 101;
const SALVAR = 'POST api/pedidoTemp/salvar';

/**
 * `dados` replaces whole top-level fields, so a test that passes `itemPedidoDTOs` gets none of the
 * default line. The total of 30 is the 3 units at 10.
 */
const pedido = (dados: object = {}) => ({
  ...{
    id: 7,
    tipoEnvio: 'PEDIDO',
    clienteId: CLIENTE,
    vendedorId: 57,
    empresaId: 1,
    dataPedido: '23/12/2026',
    valorTotal: 30,
  },
  dataEnvioPedido: '23/12/2026 14:05:09',
  itemPedidoDTOs: [{ id: 70, produtoId: PRODUTO, quantidadeComprada: 3, valor: 11, valorLiquidoItem: 10 }],
  ...dados,
});

/** How many rows of a table the next download has for an order. */
async function baixados(tabela: string, coluna: string, id: number): Promise<unknown> {
  // Downloads again on each call, so the count shows what the server holds now.
  const banco = await cliente.baixa(tabela);
  return banco.prepare(`SELECT count(*) AS linhas FROM ${tabela} WHERE ${coluna} = ?`).get(id)?.linhas;
}

test('an order whose answer got lost is there exactly once', async () => {
  const chave = 'pedido-perdido';
  // The server stores the order but its answer is lost, once, so the next send goes through.
  const falha = { metodo: 'POST', caminho: 'api/pedidoTemp/salvar', vezes: 1, perdeResposta: true };
  await cliente.json('POST demo/falhas', { corpo: falha });
  await assert.rejects(cliente.json(SALVAR, { corpo: pedido(), chave }));
  // The device sends again with a later time and a visit. Neither makes it a different order: the
  // key still leads to the first one.
  const corpo = pedido({ dataEnvioPedido: '23/12/2026 18:40:00', agendaId: 1 });
  const { id } = await cliente.json<{ id: number }>(SALVAR, { corpo, chave });
  assert.equal(await baixados('pedido', 'id', id), 1);
  assert.equal(await baixados('item_pedido', 'pedidoId', id), 1);
  assert.equal(await baixados('retorno_status_pedido', 'pedidoTempId', id), 1);
  assert.deepEqual(await cliente.json('GET api/pedidoTemp/auditoria?uuid=pedido-perdido'), { id, statusPedido: 17 });
  // An unknown key is no error. The empty answer tells the device that the order never arrived.
  assert.deepEqual(await cliente.json('GET api/pedidoTemp/auditoria?uuid=outro'), {});
});

test('two sends at the same time are one order', async () => {
  // All three requests start inside `map`, before the first is awaited.
  const envios = [1, 2, 3].map(() =>
    cliente.json<{ id: number }>(SALVAR, { corpo: pedido(), chave: 'ao-mesmo-tempo' }),
  );
  const ids = (await Promise.all(envios)).map(({ id }) => id);
  assert.equal(new Set(ids).size, 1);
});

test('a key stays with its content, and a refused order binds none', async () => {
  const chave = 'pedido-mudado';
  // Refused for having no lines; the same key is then accepted with a proper order.
  const semItens = await cliente.chama(SALVAR, { corpo: pedido({ itemPedidoDTOs: [] }), chave });
  assert.equal(semItens.status, 400);
  const { id } = await cliente.json<{ id: number }>(SALVAR, { corpo: pedido(), chave });
  // Another total under a used key is a conflict, and the answer names the order that holds the
  // key.
  const mudado = await cliente.chama(SALVAR, { corpo: pedido({ valorTotal: 31 }), chave });
  assert.equal(mudado.status, 409);
  assert.equal(((await mudado.json()) as { id: number }).id, id);
  // Without a key the server could not recognise a repeat, so it refuses the order.
  assert.equal((await cliente.chama(SALVAR, { corpo: pedido() })).status, 400);
});

test('an order of kits alone comes without lines', async () => {
  const soKits = { itemPedidoDTOs: [], valorTotal: 0 };
  assert.ok((await cliente.json<{ id: number }>(SALVAR, { corpo: pedido(soKits), chave: 'so-kits' })).id);
  // `uuidPrincipal` makes this the sub-order of a kit, which must have lines even when its value
  // is 0.
  const kitVazio = pedido({ ...soKits, uuidPrincipal: 'so-kits' });
  assert.equal((await cliente.chama(SALVAR, { corpo: kitVazio, chave: 'so-kits-KIT-1' })).status, 400);
});

test('orders of sellers and clients of somebody else are refused', async () => {
  const heitor = await entra('heitor');
  const chave = 'pedido-alheio';
  // Seller 57 is not one of this login's.
  assert.equal((await heitor.chama(SALVAR, { corpo: pedido(), chave })).status, 403);
  // The seller is now his own, but client 1001 still is not.
  const deOutroCliente = pedido({ vendedorId: 58 });
  assert.equal((await heitor.chama(SALVAR, { corpo: deOutroCliente, chave })).status, 403);
});

test('each stock location becomes an order of its own, with its term and its note', async () => {
  // Location A gets 2 × 10 = 20, and B gets 2 × 11 + 2 × 12 = 46.
  const itens = ['A', 'B', 'B'].map((codLocal, i) => {
    return { produtoId: PRODUTO + i, quantidadeComprada: 2, valorLiquidoItem: 10 + i, codLocal };
  });
  const locais = [
    { id: 3, codLocal: 'A', codigoPrazo: 3, observacaoPedido: 'Entregar de manhã' },
    { id: 4, codLocal: 'B', codigoPrazo: 6 },
  ];
  const assinatura = 'data:image/png;base64,AAAA';
  const corpo = pedido({ itemPedidoDTOs: itens, pedidosNEmpresas: locais, observacaoPedido: 'Urgente', assinatura });
  const chave = 'pedido-por-local';
  // Leaves out location B, which two of the lines name. The refusal does not use up the key, which
  // the complete order takes next.
  const semLocal = { ...corpo, pedidosNEmpresas: [locais[0]] };
  assert.equal((await cliente.chama(SALVAR, { corpo: semLocal, chave })).status, 400);
  const { pedidosNEmpresas } = await cliente.json<{ pedidosNEmpresas: { id: number; retornoPedidoId: number }[] }>(
    SALVAR,
    { corpo, chave },
  );
  const ids = pedidosNEmpresas.map(({ retornoPedidoId }) => retornoPedidoId);
  assert.deepEqual(
    pedidosNEmpresas.map(({ id }) => id),
    [3, 4],
  );
  // The order of A is stored first and has the lower id. `IN` alone promises no order of rows.
  const pedidosDosLocais = (await cliente.baixa('pedido')).prepare(
    'SELECT valor, prazoMedio, obsNota FROM pedido WHERE id IN (?, ?) ORDER BY id',
  );
  // The rows come without a prototype, which a strict comparison tells apart from a plain object,
  // hence the copy. B has no note of its own and takes that of the header.
  assert.deepEqual(
    pedidosDosLocais.all(...ids).map((linha) => ({ ...linha })),
    [
      { valor: 20, prazoMedio: 28, obsNota: 'Entregar de manhã' },
      { valor: 46, prazoMedio: 60, obsNota: 'Urgente' },
    ],
  );
  // The signature is kept once, under the first of the orders.
  const assinado = await cliente.json<{ imagem: string }>(`GET demo/assinatura/${ids[0]}`);
  assert.equal(assinado.imagem, assinatura);
  const { pedidos } = await cliente.json<{ pedidos: unknown[] }>(`GET api/pedidoTemp/status?pedidosIds=${ids.join()}`);
  assert.equal(pedidos.length, 2);
});

test("the term of a company's part counts before the header's, and of several instalments their mean", async () => {
  // A company's part names its term by id, not by code, so the id is looked up first.
  const [{ id: aVista }] = (await cliente.baixa('prazo'))
    .prepare("SELECT id FROM prazo WHERE descricao = 'À VISTA'")
    .all();
  const prazoDo = async (chave: string, codigoPrazo: unknown) => {
    // Code 4 in the header stands for 35 days, so a result of 0 can only come from the company's
    // part.
    const corpo = pedido({ codigoPrazo: 4, pedidosTempMultiempresa: [{ codigoPrazo }] });
    const { id } = await cliente.json<{ id: number }>(SALVAR, { corpo, chave });
    return (await cliente.baixa('pedido')).prepare('SELECT prazoMedio FROM pedido WHERE id = ?').get(id)?.prazoMedio;
  };
  assert.equal(await prazoDo('prazo-da-parte', aVista), 0);
  // A part without a term leaves the choice to the header.
  assert.equal(await prazoDo('prazo-do-cabecalho', null), 35);
});

test('a price is granted down to the cost, once for a request', async () => {
  const banco = await cliente.baixa('TABELA_PRECO_PRODUTO');
  const sql = 'SELECT precoCusto FROM TABELA_PRECO_PRODUTO WHERE produtoId = ? AND empresaId = 1 AND tabelaPrecoId = 1';
  const custo = banco.prepare(sql).get(PRODUTO)?.precoCusto as number;
  const item = { produtoId: PRODUTO, empresaId: 1, tabelaPrecoId: 1, produtoNomeStr: 'SORO' };
  // The key is the same for each request, also after the refusal, which does not bind it.
  const pede = (valorLiquidoItem: number) =>
    cliente.chama('POST api/pedidoTemp/negociacao/salvar', {
      corpo: { clienteId: CLIENTE, produtosNegociacao: [{ ...item, valorLiquidoItem }] },
      chave: 'pedido-NEG-1',
    });
  // One cent below the cost is too low; the cost itself is granted.
  const recusa = await pede(custo - 0.01);
  assert.equal(recusa.status, 422);
  assert.match(((await recusa.json()) as { mensagem: string }).mensagem, /SORO fica abaixo do custo/);
  const concedida = (await (await pede(custo)).json()) as { codNeg: number };
  assert.ok(concedida.codNeg);
  // The repeat gets the first answer, with the same `codNeg`, and no second negotiation.
  assert.deepEqual(await (await pede(custo)).json(), concedida);
});

test('boxes come back as the units that their price is for', async () => {
  const sankhya = await entra('sankhya', 'sankhya');
  // 3 boxes of 12 are 36 units, and 36 × 10 gives the total of 360.
  const caixas = { produtoId: PRODUTO, quantidadeComprada: 3, fatorConversao: 12, valor: 11, valorLiquidoItem: 10 };
  const corpo = pedido({ valorTotal: 360, itemPedidoDTOs: [caixas] });
  const { id } = await sankhya.json<{ id: number }>(SALVAR, { corpo, chave: 'em-caixas' });
  const itens = (await sankhya.baixa('item_pedido')).prepare('SELECT quantidade FROM item_pedido WHERE pedidoId = ?');
  assert.equal(itens.get(id)?.quantidade, 36);
});
