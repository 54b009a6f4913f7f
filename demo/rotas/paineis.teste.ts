/*
 * Recomputes the figures of the home screen from the raw tables that the same login downloads, and
 * compares the two. `confere` loads every table of one login into a database in memory, checks
 * each indicator by SQL and returns the sales of the month. The test runs it for three logins,
 * sends an order and a receipt as one of them, and runs it again to see that the panels followed.
 */
import assert from 'node:assert/strict';
import { DatabaseSync } from 'node:sqlite';
import { test } from 'node:test';
import { abreDemonstracao, type ClienteDeTeste } from '../cliente-de-teste.ts';

const { cliente, entra } = await abreDemonstracao();

const TABELAS = [
  ...['pedido', 'item_pedido', 'pedidos_status', 'CLIENTE', 'TITULO', 'VENDEDOR_COMISSAO', 'META_PRODUTO'],
  ...['COCKPIT', 'COCKPIT_FINANCEIRO', 'COCKPIT_VENDA_CANAL', 'COCKPIT_VENDA_PAINEL', 'CARD_CATEGORIA_VENDA'],
];
/**
 * The Swedish locale writes yyyy-mm-dd, in local time, so the text can be compared with stored
 * dates and its first seven characters are the month.
 */
const HOJE = new Date().toLocaleDateString('sv');
const NO_MES = `LIKE '${HOJE.slice(0, 7)}%'`;
const A_FATURAR = `situacao IN ('ANÁLISE DE CRÉDITO', 'EM SEPARAÇÃO')`;

/**
 * The indicators are compared as text, so this must give the very same characters as the server,
 * down to the space after the currency sign.
 */
const reais = (valor: number) => valor.toLocaleString('pt-BR', { style: 'currency', currency: 'BRL' });
/**
 * One decimal at most: 1 of 3 becomes 333.33, then 333, then "33,3%".
 */
const parte = (valor: number, todo: number) => `${(Math.round((valor / todo) * 1000) / 10).toLocaleString('pt-BR')}%`;

/** What the login downloads, with the figures of its home screen and those of its reports. */
async function confere(c: ClienteDeTeste): Promise<number> {
  // New for each call, so the second round sees only what was downloaded after the order.
  const banco = new DatabaseSync(':memory:');
  for (const tabela of TABELAS) await c.baixa(tabela, banco);
  // Takes the first column of the first row. The queries use `total`, which gives 0 on no rows
  // where `sum` would give null.
  const numero = (sql: string) => Number(Object.values(banco.prepare(`SELECT ${sql}`).get()!)[0]);
  const indicadores = Object.fromEntries(
    banco
      .prepare('SELECT status, descricao FROM COCKPIT UNION ALL SELECT status, descricao FROM COCKPIT_FINANCEIRO')
      .all()
      .map(({ status, descricao }) => [status, descricao]),
  ) as Record<string, string>;

  const vendas = numero(`total(valor) FROM pedido WHERE dataPedido ${NO_MES}`);
  const positivados = numero(`count(DISTINCT clienteId) FROM pedido WHERE dataPedido ${NO_MES}`);
  const aberto = numero('total(saldo) FROM TITULO');
  const vencido = numero(`total(saldo) FROM TITULO WHERE dataVencimento < '${HOJE}'`);
  // A second figure follows the slash; only the first is compared.
  assert.equal(indicadores['VENDAS NO MÊS'].split(' / ')[0], reais(vendas));
  // Orders stored with a value of 0, such as gifts and exchanges, are not counted here, though
  // their clients count among the CLIENTES POSITIVADOS.
  assert.equal(indicadores['PEDIDOS'], String(numero(`count(*) FROM pedido WHERE valor > 0 AND dataPedido ${NO_MES}`)));
  assert.equal(
    indicadores['CLIENTES POSITIVADOS'],
    `${positivados} / ${parte(positivados, numero('count(*) FROM CLIENTE'))}`,
  );
  assert.equal(
    indicadores['A FATURAR'],
    reais(numero(`total(valor_total) FROM pedidos_status WHERE data_digitacao ${NO_MES} AND ${A_FATURAR}`)),
  );
  // The month as a number: "2026-12" becomes 202612.
  const comissao = `total(valor_comissao) FROM VENDEDOR_COMISSAO WHERE mes_ano_int = ${HOJE.slice(0, 7).replace('-', '')}`;
  assert.equal(indicadores['COMISSÃO'], reais(numero(comissao)));
  assert.equal(indicadores['TÍTULOS EM ABERTO'], reais(aberto));
  assert.equal(indicadores['VENCIDOS'], `${reais(vencido)} / ${parte(vencido, aberto)}`);
  assert.equal(
    indicadores['CLIENTES EM ATRASO'],
    String(numero(`count(DISTINCT clienteId) FROM TITULO WHERE dataVencimento < '${HOJE}'`)),
  );
  // Five other ways to the same sales. They add up differently grouped amounts, so a difference
  // below 0.1 passes.
  for (const sql of [
    `total(valor_total) FROM pedidos_status WHERE data_digitacao ${NO_MES}`,
    'total(vendacanal) FROM COCKPIT_VENDA_CANAL',
    'total(vendacanal) FROM COCKPIT_VENDA_PAINEL',
    'vendatotal FROM COCKPIT_VENDA_PAINEL',
    'total(valor) FROM CARD_CATEGORIA_VENDA',
  ])
    assert.ok(Math.abs(numero(sql) - vendas) < 0.1, `${sql}: ${numero(sql)}, not ${vendas}`);
  // Some accounts show the goals against what the device itself finds in the orders.
  const vendido = `SELECT total(CASE emQuantidade WHEN 1 THEN quantidade ELSE quantidade * valorLiquidoItem END)
    FROM item_pedido JOIN pedido p ON p.id = pedidoId
   WHERE produtoNome = produto AND p.vendedorId = META_PRODUTO.vendedorId AND dataPedido ${NO_MES}`;
  // Counts the goals whose `venda` is more than a cent away from the orders, in units or in money
  // as `emQuantidade` says.
  assert.equal(numero(`count(*) FROM META_PRODUTO WHERE abs(venda - (${vendido})) > 0.01`), 0);
  return vendas;
}

test('the home screen of each login agrees with his reports, also once an order and a receipt came in', async () => {
  const heitor = await entra('heitor');
  const logins = [cliente, heitor, await entra('supervisor')];
  const antes: number[] = [];
  for (const login of logins) antes.push(await confere(login));
  // With equal figures, a login that sees the data of another would go unnoticed.
  assert.equal(new Set(antes).size, logins.length, 'each has figures of his own');

  const dia = HOJE.split('-').reverse().join('/');
  const item = { produtoId: 101, quantidadeComprada: 2, valorLiquidoItem: 50, valorSt: 0, valorComissao: 3 };
  const [{ clienteId }] = (await heitor.baixa('CLIENTE_VENDEDOR')).prepare('SELECT * FROM CLIENTE_VENDEDOR').all();
  const pedido = { clienteId, vendedorId: 58, dataPedido: dia, valorTotal: 100, itemPedidoDTOs: [item] };
  await heitor.json('POST api/pedidoTemp/salvar', { corpo: pedido, chave: 'painel' });
  // More than 10 is open, so the receipt of 10 leaves a balance.
  const [titulo] = (await heitor.baixa('TITULO')).prepare('SELECT * FROM TITULO WHERE saldo > 10').all();
  await heitor.json('POST api/titulo/recebimento', { corpo: { ...titulo, valorPago: 10 }, chave: 'painel' });
  // The order of 100 has to reach the sales of all three logins. The receipt leaves sales alone;
  // the checks on open titles inside `confere` cover it.
  for (const [i, login] of logins.entries()) assert.equal(Math.round(await confere(login)), Math.round(antes[i] + 100));
});
