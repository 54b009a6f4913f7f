/*
 * Writes orders straight into a seller's database, so that tests needn't click them together. An
 * order is a row in pedido_temp, a part in pedido_temp_multiempresa and, for finished ones, lines
 * in item_pedido_temp, tied together by the row ids that insere returns. That is why the rows are
 * written from the order down to its lines.
 */
import type { DatabaseSync } from 'node:sqlite';

type Colunas = Record<string, string | number | null>;

/**
 * Values for whatever a test doesn't name; status 0 stands for a finished order, while
 * criaRascunho writes 2 for an open one.
 */
const PADRAO = {
  clienteId: 1002,
  vendedorId: 57,
  empresaId: 1,
  agendaId: 0,
  statusPedido: 0,
  dataPedido: '23/12/2026',
  dataEnvioPedido: '',
  mensagemDeErro: '',
  quantidadeItens: 2,
  valorTotal: 12345.67,
  valorSt: 0,
  tabelaPrecoId: 1,
};

/** Puts orders with two lines each into a seller's database, finished ones unless told otherwise, and gives their ids. */
export function guardaPedidos(banco: DatabaseSync, ...pedidos: Colunas[]): number[] {
  banco.exec('BEGIN');
  // The products must have been downloaded already: with an empty PRODUTO the orders would have no
  // lines.
  const produtos = banco.prepare('SELECT id, nome FROM PRODUTO LIMIT 2').all() as { id: number; nome: string }[];
  const ids = pedidos.map((colunas) => {
    const pedido = { ...PADRAO, ...colunas };
    // clienteIdStr is taken from the merged values, so a test that changes clienteId gets the
    // matching text as well.
    const pedidoTempId = insere(banco, 'pedido_temp', { ...pedido, clienteIdStr: String(pedido.clienteId) });
    const parte = { pedidoTempId, empresaId: 1, tabelaPrecoId: 1 };
    const pedidoTempMultiempresaId = insere(banco, 'pedido_temp_multiempresa', {
      ...parte,
      pedidoZeltUUID: crypto.randomUUID(),
    });
    for (const { id, nome } of produtos) {
      const produto = { produtoId: id, produtoNomeStr: nome, quantidadeComprada: 1, valorLiquidoItem: 10, valorSt: 0 };
      insere(banco, 'item_pedido_temp', { ...parte, pedidoTempMultiempresaId, ...produto });
    }
    return pedidoTempId;
  });
  banco.exec('COMMIT');
  // The handle is used up here; a caller that wants to read on has to open another. criaRascunho
  // leaves its handle open.
  banco.close();
  return ids;
}

/** An open order of the seller's first client, without lines; its id. */
export function criaRascunho(banco: DatabaseSync, vendedorId: number): number {
  // The client must also belong to company 1. If the seller has none, get() gives undefined and
  // the destructuring throws.
  const { clienteId } = banco
    .prepare(
      `SELECT cv.clienteId FROM CLIENTE_VENDEDOR cv JOIN cliente_empresa ce ON ce.clienteId = cv.clienteId AND ce.empresaId = 1
        WHERE cv.vendedorId = ? ORDER BY cv.clienteId`,
    )
    .get(vendedorId) as { clienteId: number };
  const comum = { empresaId: 1, tabelaPrecoId: 1, valorTotal: 0 };
  const pedidoTempId = insere(banco, 'pedido_temp', {
    ...comum,
    clienteId,
    clienteIdStr: String(clienteId),
    vendedorId,
    statusPedido: 2,
    dataPedido: new Date().toLocaleDateString('pt-BR'),
  });
  insere(banco, 'pedido_temp_multiempresa', {
    ...comum,
    pedidoTempId,
    tipoOperacaoId: 1,
    tipoOperacaoIdStr: '1',
    pedidoZeltUUID: crypto.randomUUID(),
  });
  return pedidoTempId;
}

function insere(banco: DatabaseSync, tabela: string, linha: Colunas): number {
  // Object.keys and Object.values share one order, so each value meets its column. Names go into
  // the SQL as they are, values are bound.
  const nomes = Object.keys(linha);
  const sql = `INSERT INTO ${tabela} (${nomes.join()}) VALUES (${nomes.map(() => '?').join()})`;
  return Number(banco.prepare(sql).run(...Object.values(linha)).lastInsertRowid);
}
