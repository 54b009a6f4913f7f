/** What SQLite stores. True and false travel as 1 and 0. */
export type ValorSql = string | number | boolean | null;

/** A piece of SQL together with the values of its `?`, in order. Only constants of the program stand in the text. */
export interface Trecho {
  sql: string;
  valores: ValorSql[];
}

/** Joins pieces with AND, OR or a comma. The result is empty when there is none. */
export function juntaTrechos(trechos: readonly Trecho[], ligacao: string): Trecho {
  return { sql: trechos.map((t) => t.sql).join(ligacao), valores: trechos.flatMap((t) => t.valores) };
}

/** The WHERE of a statement, or nothing when there is no condition. */
export function onde(condicoes: readonly Trecho[]): Trecho {
  if (!condicoes.length) return { sql: '', valores: [] };
  const { sql, valores } = juntaTrechos(
    condicoes.map((c) => ({ ...c, sql: `(${c.sql})` })),
    ' AND ',
  );
  return { sql: ` WHERE ${sql}`, valores };
}

/** An empty list matches no row. */
export function emLista(coluna: string, valores: readonly ValorSql[]): Trecho {
  if (!valores.length) return { sql: '0 = 1', valores: [] };
  return { sql: `${coluna} IN (${valores.map(() => '?').join(', ')})`, valores: [...valores] };
}

/** An ORDER BY text for a key that a screen chose or stored; an unknown key gives the one named first. */
export function ordemDe<C extends string>(mapa: Readonly<Record<C, string>>, chave: string | null | undefined): string {
  return Object.hasOwn(mapa, chave ?? '') ? mapa[chave as C] : (Object.values<string>(mapa)[0] ?? '');
}

const FAMILIAS = ['aáàâãä', 'eéèêë', 'iíìîï', 'oóòôõö', 'uúùûü', 'cç', 'nñ', '.,'];
const FAMILIA = new Map(FAMILIAS.flatMap((f) => [...f].map((letra) => [letra, `[${f}${f.toUpperCase()}]`] as const)));

/**
 * The text anywhere in one of the columns, or at its start. Neither case nor accents count, "0.5" is "0,5", and every
 * other character that was typed stands for itself. GLOB knows classes of letters, which LIKE does not; LIKE is the faster one and looks
 * first, with any character in the place of a letter that may carry an accent.
 */
export function contem(colunas: readonly string[], texto: string, noInicio = false): Trecho {
  const letras = [...texto.trim().toLowerCase()];
  const rapido = letras.map((l) => (FAMILIA.has(l) || l > '~' ? '_' : l.replace(/[%_\\]/, '\\$&'))).join('');
  const exato = letras
    .map((l) => FAMILIA.get(l) ?? (l === l.toUpperCase() ? l.replace(/[*?[]/, '[$&]') : `[${l}${l.toUpperCase()}]`))
    .join('');
  const valores = noInicio ? [`${rapido}%`, `${exato}*`] : [`%${rapido}%`, `*${exato}*`];
  return juntaTrechos(
    colunas.map((coluna) => ({ sql: `(${coluna} LIKE ? ESCAPE '\\' AND ${coluna} GLOB ?)`, valores })),
    ' OR ',
  );
}
