/* What a CREATE TABLE text says, however its server writes it. */

/** What stands between two commas: those of DECIMAL(10,2) or of a text are none. */
const ENTRE_VIRGULAS = /(?:'[^']*'|\([^()]*\)|[^,'(])+/g;
const COLUNA = /^\s*["`[]?(\w+)["`\]]?\s*(\w*(?:\s*\([^)]*\))?)/;
const RESTRICAO = /^\s*(PRIMARY|FOREIGN) KEY\b|^\s*(UNIQUE|CHECK|CONSTRAINT)\b/i;
const DE_UMA_COLUNA = /\(\s*["`[]?(\w+)["`\]]?\s*\)/;

/** Name and type of each column. */
export function colunasDoCreate(comando: string): [string, string][] {
  return partesDe(comando).flatMap((parte) => {
    const [, nome, tipo] = COLUNA.exec(parte) ?? [];
    return nome && !RESTRICAO.test(parte) ? [[nome, tipo]] : [];
  });
}

/** The column that is the primary key; none when there are several. */
export function chaveDoCreate(comando: string): string | undefined {
  const parte = partesDe(comando).find((outra) => /\bPRIMARY KEY\b/i.test(outra)) ?? '';
  return (RESTRICAO.test(parte) ? DE_UMA_COLUNA : COLUNA).exec(parte)?.[1];
}

function partesDe(comando: string): string[] {
  return comando.slice(comando.indexOf('(') + 1, comando.lastIndexOf(')')).match(ENTRE_VIRGULAS) ?? [];
}
