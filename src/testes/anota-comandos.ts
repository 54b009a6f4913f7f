import { appendFileSync } from 'node:fs';
import { comLiterais } from '../app/public/providers/banco/condicao';
import { paraSqlServer } from '../app/public/providers/banco/para-sql-server';
import type { Trecho } from '../app/public/providers/banco/trecho';

/** Set by `npm test`, which then reads the file with a parser of SQL Server. */
const arquivo = process.env['COMANDOS_SQL'];
const anotados = new Set<string>();

/** Keeps each statement of the app as a back end on SQL Server would get it. */
export function anotaComandos(comandos: readonly Trecho[]): void {
  if (!arquivo) return;
  for (const comando of comandos.filter(({ sql }) => !anotados.has(sql))) {
    anotados.add(comando.sql);
    appendFileSync(arquivo, `${JSON.stringify([comando.sql, paraSqlServer(comLiterais(comando))])}\n`);
  }
}
