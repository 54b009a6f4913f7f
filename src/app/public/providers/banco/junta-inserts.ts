/** Rows that one statement takes at most, and its length in characters. */
const LINHAS = 500;
const TAMANHO = 100_000;

const INICIO = /^INSERT INTO [\w"`[\]]+ ?(?:\([\w ,"`[\]]+\) ?)?VALUES ?(?=\()/i;
/** What stands before the name of the table that a statement makes or fills, and that name. */
const TABELA = /^(\s*(?:CREATE TABLE(?: IF NOT EXISTS)?|INSERT(?: OR \w+)? INTO|REPLACE INTO) )["`[]?(\w+)["`\]]?/i;

/** The statement with `destino` where `tabela` stands as its table, and nowhere else: a value may hold the same word. */
export function comDestino(comando: string, tabela: string, destino: string): string {
  const [inicio, antes, nome] = TABELA.exec(comando) ?? ['', '', ''];
  // Any other statement would change rows that are in use.
  if (nome.toLowerCase() !== tabela.toLowerCase()) throw new Error(`Comando inesperado para a tabela ${tabela}.`);
  return antes + destino + comando.slice(inicio.length);
}

/**
 * The rows of `tabela` for `destino` in fewer statements: those that follow each other and differ only in their values
 * become one. That is several times faster than a statement for each row.
 */
export function juntaInserts(comandos: readonly string[], tabela: string, destino: string): string[] {
  const juntos: string[] = [];
  let inicio = '';
  let valores: string[] = [];
  let tamanho = 0;
  const fecha = () => {
    if (valores.length) juntos.push(comDestino(inicio, tabela, destino) + valores.join());
    valores = [];
    tamanho = 0;
  };
  for (const comando of comandos) {
    const [novo] = INICIO.exec(comando) ?? [''];
    if (novo !== inicio || valores.length >= LINHAS || tamanho > TAMANHO) fecha();
    inicio = novo;
    if (novo) {
      valores.push(comando.slice(novo.length).replace(/\s*;\s*$/, ''));
      tamanho += comando.length;
    } else {
      juntos.push(comDestino(comando, tabela, destino));
    }
  }
  fecha();
  return juntos;
}

/** The same for SQLite, where of rows with the same key the last one counts. */
export function juntaSubstituindo(comandos: readonly string[], tabela: string, destino: string): string[] {
  return juntaInserts(comandos, tabela, destino).map((sql) =>
    sql.replace(/^\s*INSERT INTO/i, 'INSERT OR REPLACE INTO'),
  );
}
