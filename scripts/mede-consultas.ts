/*
 * Measures the heaviest queries on a generated account in a temporary database. `rodaMedida` gets
 * the path of that file and gives back the times together with the statements behind them. Each
 * statement is then run again directly on SQLite, so that a row of the table shows both times and
 * the big tables that are read without an index.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync, type SQLInputValue } from 'node:sqlite';
import { CONTAS } from '../demo/dados/contas.ts';
import { geraConta } from '../demo/dados/gera-conta.ts';
import { casas, rodaMedida } from './roda-medida.ts';

/** Tables from this size on are worth an index. */
const GRANDE = 5_000;

interface Medida {
  nome: string;
  linhas: number;
  ms: number;
  comandos: { sql: string; valores: SQLInputValue[] }[];
}

/** The heaviest lists and searches on an account of 30,000 products, beside the same statements without the app. */
export function medeConsultas(): void {
  const pasta = mkdtempSync(join(tmpdir(), 'brivalo-medida-'));
  try {
    const arquivo = join(pasta, 'grande.db');
    const banco = new DatabaseSync(arquivo);
    geraConta({ vendas: banco, agenda: banco }, { conta: CONTAS[0], escala: 'grande', hoje: new Date() });
    // Has to be done before `rodaMedida`, whose measurement gets this same file.
    criaPedidosDoAparelho(banco);
    const medidas = rodaMedida<Medida>('consultas', { MEDIDA_BANCO: arquivo });
    console.table(medidas.map((medida) => linhaDaTabela(banco, medida)));
    banco.close();
  } finally {
    rmSync(pasta, { recursive: true });
  }
}

/** Returned orders taken for orders of the device, which the generator leaves out. */
function criaPedidosDoAparelho(banco: DatabaseSync): void {
  // The second statement joins the orders that the first has just copied, so it adds items for
  // those 500 at most and depends on the order of the two.
  banco.exec(`
    INSERT INTO pedido_temp (id, clienteId, clienteIdStr, vendedorId, empresaId, statusPedido, dataPedido, tabelaPrecoId)
      SELECT id, clienteId, clienteId, vendedorId, empresaId, 1, strftime('%d/%m/%Y', dataPedido),
             (SELECT tabelaPrecoId FROM item_pedido WHERE pedidoId = pedido.id LIMIT 1)
        FROM pedido ORDER BY dataPedido DESC LIMIT 500;
    INSERT INTO item_pedido_temp (pedidoTempId, empresaId, produtoId, tabelaPrecoId, quantidadeComprada, valorLiquidoItem)
      SELECT it.pedidoId, ped.empresaId, it.produtoId, it.tabelaPrecoId, it.quantidade, it.valorLiquidoItem
        FROM pedido_temp ped JOIN item_pedido it ON it.pedidoId = ped.id`);
}

function linhaDaTabela(banco: DatabaseSync, { nome, linhas, ms, comandos }: Medida) {
  // Runs all the statements five times, preparing them anew each time; the third of the sorted
  // times is the median.
  const tempos = Array.from({ length: 5 }, () => {
    const inicio = performance.now();
    for (const { sql, valores } of comandos) banco.prepare(sql).all(...valores);
    return performance.now() - inicio;
  });
  const semApp = tempos.sort((a, b) => a - b)[2];
  // A set, since several statements may scan the same table.
  const varre = new Set(comandos.flatMap(({ sql, valores }) => tabelasVarridas(banco, sql, valores)));
  return { nome, linhas, ms: casas(ms), 'ms sem o app': casas(semApp), 'lê inteira': [...varre].join(', ') };
}

/** The big tables that a statement reads from end to end, without an index. */
function tabelasVarridas(banco: DatabaseSync, sql: string, valores: SQLInputValue[]): string[] {
  const plano = banco.prepare(`EXPLAIN QUERY PLAN ${sql}`).all(...valores) as { detail: string }[];
  return plano.flatMap(({ detail }) => {
    // The end anchor lets just a plain 'SCAN it' through; 'SCAN it USING INDEX …' and 'SEARCH …'
    // do not match.
    const apelido = /^SCAN (\w+)$/.exec(detail)?.[1];
    if (!apelido) return [];
    // The plan names the alias: 'FROM item_pedido it' turns `it` into `item_pedido`. Without an
    // alias the name is already that of the table.
    const tabela = new RegExp(`(?:FROM|JOIN)\\s+(\\w+)\\s+${apelido}\\b`).exec(sql)?.[1] ?? apelido;
    // A subquery can be scanned too, but has no entry in `sqlite_master`; it counts as 0 rows,
    // where the COUNT would fail.
    const existe = banco.prepare('SELECT 1 FROM sqlite_master WHERE name = ?').get(tabela);
    const tamanho = existe ? (banco.prepare(`SELECT COUNT(*) AS linhas FROM ${tabela}`).get()?.linhas as number) : 0;
    return tamanho >= GRANDE ? tabela : [];
  });
}
