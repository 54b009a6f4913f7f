import { emLista, fixo, sql, type Trecho, type ValorSql } from './trecho';

/** What a column is compared with when equality is not enough. */
export type Operador =
  | { operator: 'BETWEEN'; values: readonly [ValorSql, ValorSql] }
  | { operator: 'LIKE'; value: string; not?: boolean }
  | { operator: 'IN'; values: readonly ValorSql[]; not?: boolean }
  | { operator: 'GT' | 'LT'; value: ValorSql; equal?: boolean }
  /** A condition that the program writes; its column is ignored. */
  | { operator: 'RAW'; value: string };

/** Columns and what they must hold; all of it must be true. */
export type Condicao<L = Record<string, unknown>> = { readonly [coluna in keyof L]?: ValorSql | Operador };

function checkOperator(valor: unknown): valor is Operador {
  return typeof valor === 'object' && valor !== null && 'operator' in valor;
}

/** `findAllBy({ id: paramIn(ids) })` */
export function paramIn(values: readonly ValorSql[]): Operador {
  return { operator: 'IN', values };
}

export function condicaoDe(coluna: string, valor: ValorSql | Operador): Trecho {
  if (valor === null) return { sql: `${coluna} IS NULL`, valores: [] };
  if (!checkOperator(valor)) return { sql: `${coluna} = ?`, valores: [valor] };
  switch (valor.operator) {
    case 'BETWEEN':
      return { sql: `${coluna} BETWEEN ? AND ?`, valores: [...valor.values] };
    case 'LIKE':
      return nega({ sql: `${coluna} LIKE ?`, valores: [valor.value] }, coluna, valor.not);
    case 'IN':
      return nega(emLista(coluna, valor.values), coluna, valor.not);
    case 'GT':
    case 'LT':
      return {
        sql: `${coluna} ${valor.operator === 'GT' ? '>' : '<'}${valor.equal ? '=' : ''} ?`,
        valores: [valor.value],
      };
    case 'RAW':
      return { sql: valor.value, valores: [] };
  }
}

/** An empty column differs from every value, which NOT alone would not say. */
function nega(condicao: Trecho, coluna: string, not = false): Trecho {
  return not ? sql`(${fixo(coluna)} IS NULL OR NOT (${condicao}))` : condicao;
}

function sqlScape(texto: string): string {
  return `'${texto.replaceAll("'", "''")}'`;
}

/** A value as SQL text, for the back end that takes statements only as text. */
function sqlValue(valor: ValorSql): string {
  if (typeof valor === 'string') return sqlScape(valor);
  if (typeof valor === 'boolean') return valor ? '1' : '0';
  if (valor === null || !Number.isFinite(valor)) return 'NULL';
  const texto = String(valor);
  // An exponent is no plain decimal; the formatter that avoids it is a hundred times slower.
  return texto.includes('e') ? valor.toLocaleString('en-US', { useGrouping: false, maximumFractionDigits: 20 }) : texto;
}

/** Writes the values into their `?`; a question mark inside a text of the statement is none. */
export function comLiterais({ sql, valores }: Trecho): string {
  if (!valores.length) return sql;
  let i = 0;
  return sql.replace(/'(?:[^']|'')*'|\?/g, (parte) => (parte === '?' ? sqlValue(valores[i++] ?? null) : parte));
}
