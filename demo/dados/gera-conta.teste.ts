/*
 * Generates whole accounts in memory and checks the rows with SQL. A shared database for the first
 * account, built once before the tests, serves those that only read; the tests on references and
 * on repeatability generate further ones. Most checks count the rows that break a rule and expect
 * 0, while the test of screen cases expects at least one row for each. The date literals in the
 * queries are tied to HOJE and have to move with it.
 */
import assert from 'node:assert/strict';
import { DatabaseSync } from 'node:sqlite';
import { before, test } from 'node:test';
import { AGENDA_SERVIDOR } from '../../src/app/esquema/agenda.ts';
import { VENDAS_SERVIDOR } from '../../src/app/esquema/vendas-servidor.ts';
import { CONTAS } from './contas.ts';
import { geraConta } from './gera-conta.ts';

/**
 * Months count from 0, so this is 17 March 2027.
 */
const HOJE = new Date(2027, 2, 17);
let banco: DatabaseSync;

before(() => {
  banco = gera(HOJE);
});

/**
 * One database plays both parts, sales and agenda, so that a query can join tables of either.
 */
function gera(hoje: Date, conta = CONTAS[0]): DatabaseSync {
  const novo = new DatabaseSync(':memory:');
  geraConta({ vendas: novo, agenda: novo }, { conta, escala: 'normal', hoje });
  return novo;
}

/**
 * The text goes right after FROM, so it may bring an alias, joins and a WHERE. count(*) returns a
 * row even when nothing matches, which is why the result is never undefined.
 */
function conta(sql: string, de = banco): number {
  return Number(de.prepare(`SELECT count(*) AS linhas FROM ${sql}`).get()!.linhas);
}

/**
 * Reads the tables that really exist, since an account lacks those that its integration does not
 * send. SQLite's own tables are left out.
 */
function tabelas(de = banco): { nome: string; colunas: string[] }[] {
  const nomes = de.prepare("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'").all();
  return nomes.map(({ name }) => {
    const colunas = de.prepare('SELECT name FROM pragma_table_info(?)').all(name);
    return { nome: String(name), colunas: colunas.map((c) => String(c.name)) };
  });
}

/** Column → the table whose id it holds. */
const DONOS: Record<string, string> = {
  clienteId: 'CLIENTE',
  cliente_id: 'CLIENTE',
  produtoId: 'PRODUTO',
  vendedorId: 'VENDEDOR',
  empresaId: 'empresa',
  fabricanteId: 'fabricante',
  pedidoTemp_id: 'pedido',
  noticiaId: 'NOTICIA',
  verbaId: 'VERBA',
  kitId: 'KIT',
  promocaoId: 'promocao',
  objetivoVisita_id: 'OBJETIVO_VISITA',
  justificativa_id: 'JUSTIFICATIVA',
};

/** No part of the app reads these. */
const SEM_LEITOR = [
  'DADOS_RETENCAO',
  'DADOS_RETENCAO_MT',
  'DADOS_RETENCAO_MT_2',
  'DESCONTOS',
  'FEIRA_DIVISAO_VALOR',
  'MARGEM_RENTABILIDADE',
  'PASSO',
  'TABELA_DESCONTO',
  'TABELA_PRECO_VENDEDOR',
];
/** Without a row the net price is the base. */
const OPCIONAIS = ['SBT_VORLAN_TRIBUTACAO_PRECO_BASE'];

test('what a row refers to exists, and the accounts together fill every table', () => {
  // Starts with all the server's tables and strikes out each one that has rows in some account.
  const vazias = new Set(Object.keys({ ...VENDAS_SERVIDOR, ...AGENDA_SERVIDOR }));
  for (const outra of CONTAS) {
    const dela = gera(HOJE, outra);
    for (const { nome, colunas } of tabelas(dela)) {
      if (conta(nome, dela)) vazias.delete(nome);
      for (const coluna of colunas.filter((c) => c in DONOS)) {
        // Zero means no reference, as it is what insere writes for a number left out. A null fails
        // the comparison too, so neither is reported.
        const solta = `${coluna} > 0 AND ${coluna} NOT IN (SELECT id FROM ${DONOS[coluna]})`;
        assert.equal(conta(`${nome} WHERE ${solta}`, dela), 0, `${outra.identificadorConta}: ${nome}.${coluna}`);
      }
    }
  }
  // An exact match: the test also fails when a table listed as unread or optional gains rows, and
  // the list then has to be shortened.
  assert.deepEqual([...vazias].sort(), [...SEM_LEITOR, ...OPCIONAIS].sort());
});

test('totals agree with their lines', () => {
  // Rounds the sum as the header is rounded; the tolerance of 0.011 lets the two differ by one
  // cent.
  const soma = 'round(sum(quantidade * (valorLiquidoItem + valorSt)), 2)';
  for (const [cabecalho, itens] of [
    ['pedido', 'item_pedido'],
    ['ORCAMENTO', 'ITEM_ORCAMENTO'],
  ])
    assert.equal(
      conta(`${cabecalho} p WHERE abs(valor - (SELECT ${soma} FROM ${itens} WHERE pedidoId = p.id)) > 0.011`),
      0,
      itens,
    );
  // The details carry full dates: 2027-03-17 is cut to 2027-03 and becomes 202703, the form of
  // mes_ano_int.
  assert.equal(
    conta(`VENDEDOR_COMISSAO c WHERE abs(valor_comissao - (SELECT sum(valor_comissao) FROM VENDEDOR_COMISSAO_DETALHE d
      WHERE d.vendedorId = c.vendedorId AND replace(substr(data, 1, 7), '-', '') = mes_ano_int)) > 0.001`),
    0,
  );
  // The instalments of a recent order are all open.
  assert.equal(
    conta(`NFE n JOIN pedido p ON p.id = n.pedidoId WHERE p.dataPedido > '2027-03-12' AND p.prazoMedio >= 28
      AND abs(n.valor - (SELECT sum(saldo) FROM TITULO WHERE numeroTitulo = printf('%09d', p.id))) > 0.001`),
    0,
  );
});

test('the companies share ids, never prices', () => {
  for (const [tabela, mesmo, valor] of [
    ['TABELA_PRECO_PRODUTO', 'a.tabelaPrecoId = b.tabelaPrecoId AND a.produtoId = b.produtoId', 'precoProduto'],
    ['promocao_produto', 'a.promocaoId = b.promocaoId AND a.produtoId = b.produtoId', 'percentualDesconto'],
    ['KIT', 'a.id = b.id', 'valor'],
  ]) {
    // With < each pair of companies counts once and no row is paired with itself.
    const pares = `${tabela} a JOIN ${tabela} b ON ${mesmo} AND a.empresaId < b.empresaId`;
    // Without this check the next one would pass even if the companies had no ids in common.
    assert.ok(conta(pares) > 0, tabela);
    assert.equal(conta(`${pares} AND a.${valor} = b.${valor}`), 0, tabela);
  }
});

test('the screens meet every case', () => {
  // Each entry is the tail of a count query and its key is the message on failure. The dates lie
  // around HOJE: 2027-03-17 is today and 2027-05-17 two months ahead.
  const casos = {
    'blocked client': 'CLIENTE WHERE statusAtivo = 1',
    'client without trade name': "CLIENTE WHERE fantasia = ''",
    'client without contact': 'CLIENTE WHERE id NOT IN (SELECT clienteId FROM cliente_contato)',
    'client without limit': 'cliente_financeiro WHERE limiteCredito = 0',
    'client beyond his limit': 'cliente_financeiro WHERE limiteDisponivel < 0 AND limiteCredito > 0',
    'client that never bought': "cliente_financeiro WHERE dataUltimaVenda = ''",
    'expired permit': "cliente_documento WHERE dataVencimento < '2027-03-17'",
    'bill a little overdue': "TITULO WHERE dataVencimento BETWEEN '2027-02-20' AND '2027-03-16'",
    'bill long overdue': "TITULO WHERE dataVencimento < '2027-02-01'",
    'order of today': "pedido WHERE dataPedido LIKE '2027-03-17%'",
    'product without stock': 'PRODUTO WHERE id NOT IN (SELECT produtoId FROM estoque_lote WHERE quantidade > 0)',
    'batch near its expiry': "estoque_lote WHERE quantidade > 0 AND validadeLote < '2027-05-17'",
    'product without barcode': "PRODUTO WHERE codigoBarra = ''",
    'controlled product': 'PRODUTO WHERE controlado = 1',
    'long name': 'PRODUTO WHERE length(nome) > 70',
    'visit of today': "AGENDA WHERE dataAgenda = '2027-03-17' AND emStatusAgendamento = 0",
    'missed visit': 'AGENDA WHERE emStatusAgendamento = 3 AND justificativa_id > 0',
  };
  for (const [caso, sql] of Object.entries(casos)) assert.ok(conta(sql) > 0, caso);
});

test('the same day gives the same data, the next day later ones', () => {
  // The table names come from the shared database for both sides, so the contents are compared in
  // the same order.
  const conteudo = (de: DatabaseSync) =>
    tabelas().map(({ nome }) => JSON.stringify(de.prepare(`SELECT * FROM ${nome}`).all()));
  const antes = conteudo(banco);
  // Another time on the same day must change nothing, because dates are built from year, month and
  // day only.
  assert.deepEqual(conteudo(gera(new Date(2027, 2, 17, 23, 59))), antes);
  assert.notDeepEqual(conteudo(gera(new Date(2027, 2, 18))), antes);
});
