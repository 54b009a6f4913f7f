/** What SQLite stores. True and false travel as 1 and 0. */
export type ValorSql = string | number | boolean | null;

/** A piece of SQL together with the values of its `?`, in order. Only constants of the program stand in the text. */
export interface Trecho {
  sql: string;
  valores: ValorSql[];
}

/** What `condition && piece` gives. Without the piece nothing is put in. */
export type Opcional = Trecho | undefined | null | false | '' | 0;

/**
 * sql`SELECT * FROM pedido${onde(condicoes)} LIMIT ${valor(limite)}` is one piece, with all values in their order. A bare
 * text or number does not compile: it is either a `valor` or `fixo`.
 */
export function sql(textos: TemplateStringsArray, ...trechos: readonly Opcional[]): Trecho {
  const alternados = textos.flatMap((texto, i) => [fixo(texto), trechos[i]]);
  return juntaTrechos(alternados, '');
}

/** Bound to the statement, several joined by commas. */
export function valor(...valores: readonly ValorSql[]): Trecho {
  return { sql: valores.map(() => '?').join(', '), valores: [...valores] };
}

/** A text of the program's own, such as the name of a table; never what was typed or received. */
export function fixo(texto: string): Trecho {
  return { sql: texto, valores: [] };
}

/** Short statements are a text with `?`, and their values beside it. */
export function comoTrecho(texto: string | Trecho, valores: readonly ValorSql[] = []): Trecho {
  return typeof texto === 'string' ? { sql: texto, valores: [...valores] } : texto;
}

/** Joins pieces with AND, OR or a comma. The result is empty when there is none. */
export function juntaTrechos(opcionais: readonly Opcional[], ligacao: string): Trecho {
  const trechos = opcionais.filter((trecho) => !!trecho);
  return { sql: trechos.map((t) => t.sql).join(ligacao), valores: trechos.flatMap((t) => t.valores) };
}

/** The WHERE of a statement, or nothing when there is no condition. */
export function onde(condicoes: readonly Opcional[]): Trecho {
  const todas = condicoes.map((condicao) => condicao && condicao.sql && sql`(${condicao})`);
  const juntas = juntaTrechos(todas, ' AND ');
  return juntas.sql ? sql` WHERE ${juntas}` : juntas;
}

/** The LIMIT of a page; without one the list has no end. */
export function umaPagina({ limite = -1, offset = 0 }: { limite?: number; offset?: number }): Trecho {
  return sql`LIMIT ${valor(limite)} OFFSET ${valor(offset)}`;
}

/** An empty list matches no row. */
export function emLista(coluna: string, valores: readonly ValorSql[]): Trecho {
  return valores.length ? sql`${fixo(coluna)} IN (${valor(...valores)})` : sql`0 = 1`;
}

/** The columns of an UPDATE with their new values. */
export function atribui(campos: readonly (readonly [coluna: string, valor: ValorSql])[]): Trecho {
  return juntaTrechos(
    campos.map(([coluna, novo]) => sql`${fixo(coluna)} = ${valor(novo)}`),
    ', ',
  );
}

/** An ORDER BY text for a key that a screen chose or stored; an unknown key gives the one named first. */
export function ordemDe<C extends string>(mapa: Readonly<Record<C, string>>, chave: string | null | undefined): Trecho {
  return fixo(Object.hasOwn(mapa, chave ?? '') ? mapa[chave as C] : (Object.values<string>(mapa)[0] ?? ''));
}

const FAMILIAS = ['aáàâãä', 'eéèêë', 'iíìîï', 'oóòôõö', 'uúùûü', 'cç', 'nñ', '.,'];
const FAMILIA = new Map(FAMILIAS.flatMap((f) => [...f].map((letra) => [letra, `[${f}${f.toUpperCase()}]`] as const)));

/**
 * The text anywhere in one of the columns, or at its start. Neither case nor accents count, "0.5" is "0,5", and every
 * other character that was typed stands for itself. GLOB knows classes of letters, which LIKE does not; LIKE is the faster one and looks
 * first, with any character in the place of a letter that may carry an accent.
 */
export function contem(colunas: readonly string[], texto: string, noInicio = false): Trecho {
  const { rapido, exato } = padroesDe(texto);
  const [like, glob] = noInicio ? [`${rapido}%`, `${exato}*`] : [`%${rapido}%`, `*${exato}*`];
  return juntaTrechos(
    colunas
      .map(fixo)
      .map((coluna) => sql`(${coluna} LIKE ${valor(like)} ESCAPE '\\' AND ${coluna} GLOB ${valor(glob)})`),
    ' OR ',
  );
}

/** The same as a whole word of letters. Most stand between blanks, which LIKE finds at once. */
export function contemPalavra(coluna: string, palavra: string): Trecho {
  const { rapido, exato } = padroesDe(palavra);
  // None begins with "ç".
  const parecida = `%${rapido.replace(/^_/, palavra.startsWith('c') ? 'c' : '_')}%`;
  const [entreEspacos, glob] = [`% ${palavra} %`, `*[^a-zA-ZÀ-ÿ]${exato}[^a-zA-ZÀ-ÿ]*`];
  const nome = fixo(coluna);
  return sql`(${nome} LIKE ${valor(parecida)}
    AND (${nome} LIKE ${valor(entreEspacos)} OR ' ' || ${nome} || ' ' GLOB ${valor(glob)}))`;
}

function padroesDe(texto: string) {
  const letras = [...texto.trim().toLowerCase()];
  const rapido = letras.map((l) => (FAMILIA.has(l) || l > '~' ? '_' : l.replace(/[%_\\]/, '\\$&'))).join('');
  const exato = letras
    .map((l) => FAMILIA.get(l) ?? (l === l.toUpperCase() ? l.replace(/[*?[]/, '[$&]') : `[${l}${l.toUpperCase()}]`))
    .join('');
  return { rapido, exato };
}
