/** Rows that one statement takes at most, and its length in characters. */
const LINHAS = 500;
const TAMANHO = 100_000;

const INICIO = /^INSERT INTO \w+ ?(?:\([\w ,]+\) ?)?VALUES ?(?=\()/i;

/**
 * The same rows in fewer statements: those that follow each other and differ only in their values become one. That is
 * several times faster than a statement for each row. Other statements stay as they are.
 */
export function juntaInserts(comandos: readonly string[]): string[] {
  const juntos: string[] = [];
  let inicio = '';
  let valores: string[] = [];
  let tamanho = 0;
  const fecha = () => {
    if (valores.length) juntos.push(inicio + valores.join());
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
      juntos.push(comando);
    }
  }
  fecha();
  return juntos;
}
