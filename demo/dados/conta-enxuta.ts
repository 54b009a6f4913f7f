/*
 * Decides which tables and columns the reduced account receives and writes their CREATE TABLE
 * statements with another database's type names. The column filter is shared, so rows cut down
 * with it match the created table.
 */
import type { Colunas } from '../../src/app/esquema/tabela.ts';
import { VENDAS_MANTIDAS } from '../../src/app/esquema/vendas-aparelho.ts';
import { VENDAS_SERVIDOR } from '../../src/app/esquema/vendas-servidor.ts';

/*
 * The account whose server sends only what nobody can sell without, as another database than ours describes it, in
 * archives that are not compressed.
 */

export const CONTA_ENXUTA = 'enxuta';

const TABELAS = [
  'CLIENTE',
  'cliente_empresa',
  'cliente_endereco',
  'CLIENTE_VENDEDOR',
  'empresa',
  'VENDEDOR',
  'PRODUTO',
  'fabricante',
  'estoque_lote',
  'TABELA_PRECO',
  'TABELA_PRECO_PRODUTO',
  'prazo',
  'pedido',
  'item_pedido',
  'retorno_status_pedido',
  'retorno_status_item_pedido',
  ...Object.keys(VENDAS_MANTIDAS),
];
/**
 * Dropped by name from whichever table has them.
 */
const SEM_COLUNAS = ['formaPagamento', 'itensPlanilha', 'percentualReducaoVendedor', 'perfilProduto'];
const TIPOS: Record<string, string> = { TEXT: 'VARCHAR(4000)', REAL: 'DECIMAL(18,4)', INTEGER: 'INT' };

export function tabelaEnxuta(tabela: string): boolean {
  return TABELAS.includes(tabela);
}

export function colunasEnxutas(colunas: readonly string[]): string[] {
  return colunas.filter((coluna) => !SEM_COLUNAS.includes(coluna));
}

export function createTableEnxuto(tabela: string): string {
  // On a shared name the definition from VENDAS_MANTIDAS wins, being spread last. A name in
  // neither fails at Object.keys.
  const definicoes = ({ ...VENDAS_SERVIDOR, ...VENDAS_MANTIDAS } as Record<string, Colunas>)[tabela];
  const colunas = colunasEnxutas(Object.keys(definicoes)).map((coluna) => {
    // A primary key keeps its definition whole; otherwise only the first word counts, so 'TEXT NOT
    // NULL' would become VARCHAR(4000).
    const definicao = definicoes[coluna];
    return `"${coluna}" ${definicao.includes('PRIMARY KEY') ? definicao : TIPOS[definicao.split(' ')[0]]}`;
  });
  return `CREATE TABLE "${tabela}" (${colunas.join(', ')})`;
}
