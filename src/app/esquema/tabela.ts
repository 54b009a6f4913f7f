/* What the lists of columns mean: CREATE texts for SQLite, and the type of a row for the compiler. */

/**
 * Column name → its type and constraint as SQLite writes them. Without NULL the program may rely on a value. One that is
 * OPCIONAL says something by its absence, so that the program asks for it first.
 */
export type Colunas = Readonly<Record<string, string>>;

type Nulo<D extends string> = D extends `${string} NULL` ? null : never;
type Valor<D extends string> = (D extends `TEXT${string}` ? string : number) | Nulo<D>;

/** A row of the table with these columns. */
export type Linha<C extends Colunas> = { id: number } & {
  -readonly [coluna in Exclude<keyof C, 'id'>]: Valor<C[coluna]>;
};

/** What stands in a column that nobody has set. */
function valorVazio(definicao: string): null | '' | 0 {
  return / NULL$/.test(definicao) ? null : definicao.startsWith('TEXT') ? '' : 0;
}

/** A row in which nobody has set anything. Its id 0 says that it is not stored. */
export function linhaVazia<C extends Colunas>(colunas: C): Linha<C> {
  return Object.fromEntries(Object.entries(colunas).map(([nome, d]) => [nome, valorVazio(d)])) as Linha<C>;
}

function tipoDe(definicao: string): string {
  return definicao.replace(/( OPCIONAL)? NULL$/, '');
}

const DIA = /^(data(?![a-z])|validade)/;

/**
 * The text columns, each with its content as every reader counts on it: no blanks around it, one form of an empty one,
 * states in capitals. Days stay as they came, since a missing one says something else than an empty one. SQLite and SQL
 * Server both understand it.
 */
export function textosLimpos(colunas: Colunas): [coluna: string, limpo: string][] {
  return Object.entries(colunas)
    .filter(([coluna, definicao]) => definicao.startsWith('TEXT') && !DIA.test(coluna))
    .map(([coluna, definicao]) => {
      const texto = `trim(${coluna})`;
      const limpo = valorVazio(definicao) === null ? `nullif(${texto}, '')` : `coalesce(${texto}, '')`;
      return [coluna, coluna === 'uf' ? `upper(${limpo})` : limpo];
    });
}

export function criaTabela(nome: string, colunas: Colunas): string {
  const partes = Object.entries(colunas).map(([coluna, definicao]) => `${coluna} ${tipoDe(definicao)}`);
  return `CREATE TABLE ${nome} (${partes.join(', ')})`;
}

/** The columns that a table lacks, given to the rows that it has. `existentes` in small letters: "ID" and "id" are one. */
export function adicionaColunas(tabela: string, colunas: Colunas, existentes: ReadonlySet<string>): string[] {
  return Object.entries(colunas)
    .filter(([coluna, tipo]) => !existentes.has(coluna.toLowerCase()) && !/PRIMARY KEY|OPCIONAL/.test(tipo))
    .map(([coluna, definicao]) => {
      const vazio = valorVazio(definicao);
      const valor = vazio === null ? '' : ` DEFAULT ${vazio === 0 ? 0 : "''"}`;
      return `ALTER TABLE ${tabela} ADD COLUMN ${coluna} ${tipoDe(definicao)}${valor}`;
    });
}

/** One index for each list of columns, such as "produtoId, empresaId" or "semAcento(nome), fabricanteId". */
export function criaIndices(tabela: string, indices: readonly string[]): string[] {
  return indices.map((colunas) => {
    const expressoes = colunas.replace(/semAcento\((\w+)\)/g, (_, coluna: string) => semAcento(coluna));
    return `CREATE INDEX IND_${tabela}_${colunas.replace(/\W+/g, '_')} ON ${tabela} (${expressoes})`;
  });
}

const LETRAS = { A: 'ÁÀÂÃáàâã', E: 'ÉÊéê', I: 'Íí', O: 'ÓÔÕóôõ', U: 'ÚÜúü', C: 'Çç' };

/**
 * A text as lists are sorted by it, so that "ÁGUA" stands before "Z": SQLite compares bytes. With an index on it a page
 * of a list costs nothing; without one, 30,000 rows take some 50 ms more.
 */
export function semAcento(coluna: string): string {
  const trocas = Object.entries(LETRAS).flatMap(([letra, acentuadas]) => [...acentuadas].map((a) => [a, letra]));
  // Codes instead of letters: CREATE texts travel in a header, which takes only ASCII for certain.
  return `upper(${trocas.reduce((texto, [a, letra]) => `replace(${texto}, char(${a.charCodeAt(0)}), '${letra}')`, coluna)})`;
}
