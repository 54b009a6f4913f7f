import { type Colunas, textosLimpos } from '../../../esquema/tabela';
import { chaveDoCreate, colunasDoCreate } from './le-create';

/* Rows come as an ERP has them: some twice, texts filled up with blanks. What their readers count on is made here, once. */

/**
 * Of rows with the same key the last one counts; those without one stay as they are. For databases other than SQLite,
 * which have no common words for it.
 */
export function semRepetidas(inserts: readonly string[], createTable: string): string[] {
  const chave = chaveDoCreate(createTable);
  if (!chave || colunasDoCreate(createTable)[0][0] !== chave) return [...inserts];
  // The columns may be named. Then too the key has to be the first one.
  const colunas = String.raw`(?:\(["\`[]?${chave}\b[^)]*\) ?)?`;
  const valor = new RegExp(String.raw`^INSERT INTO \S+ ?${colunas}VALUES ?\( *('(?:[^']|'')*'|[^,)]+)`, 'i');
  const chaveDe = (sql: string, linha: number) => {
    const achada = valor.exec(sql)?.[1].trim() ?? 'NULL';
    return achada.toUpperCase() === 'NULL' ? linha : achada;
  };
  return [...new Map(inserts.map((sql, linha) => [chaveDe(sql, linha), sql])).values()];
}

/**
 * The statement that cleans the texts of a new table; none where the app reads no text. Most rows are clean: for SQLite
 * alone (`soSujas`) the others are looked for, which takes half as long as to write all of them anew.
 */
export function limpaTextos(
  tabela: string,
  colunas: Colunas,
  { createTable, soSujas = false }: { createTable: string; soSujas?: boolean },
): string[] {
  const existentes = colunasDoCreate(createTable).map(([nome]) => nome.toLowerCase());
  const textos = textosLimpos(colunas).filter(([coluna]) => existentes.includes(coluna.toLowerCase()));
  if (!textos.length) return [];
  const sujas = ` WHERE ${textos.map((texto) => texto.join(' IS NOT ')).join(' OR ')}`;
  return [`UPDATE ${tabela} SET ${textos.map((texto) => texto.join(' = ')).join(', ')}${soSujas ? sujas : ''}`];
}
