import { spawn } from 'node:child_process';
import { mkdtempSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { preparaNavegador } from '../e2e/navegador.ts';
import { compila } from './compila.ts';

/* `npm test`: everything that must hold before a change goes in. */

await preparaNavegador();
// What the tests send to SQLite has to run on SQL Server too.
process.env.COMANDOS_SQL = join(mkdtempSync(join(tmpdir(), 'brivalo-')), 'comandos.jsonl');
// The build checks the types of the app and of its templates.
await Promise.all([
  passo('Estilo', 'eslint', '.'),
  passo('Formatação', 'prettier', '--check', '--log-level=warn', '.'),
  passo('Tipos dos servidores', 'tsc', '-p', 'tsconfig.servidores.json'),
  passo('Testes de unidade', 'ng', 'test', '--watch=false'),
]);
await passo('Comandos para SQL Server', process.execPath, 'scripts/confere-sql-server.ts', process.env.COMANDOS_SQL);
compila();
await passo('Testes dos servidores', process.execPath, '--test', 'backend/**/*.teste.ts', 'demo/**/*.teste.ts');
// Each journey has a browser and servers of its own.
const juntas = `--test-concurrency=${availableParallelism()}`;
await passo('Jornadas no navegador', process.execPath, '--test', juntas, 'e2e/**/*.teste.ts');

/** A step that passes takes a line; one that fails shows all that it has said. */
async function passo(nome: string, comando: string, ...argumentos: string[]): Promise<void> {
  const inicio = performance.now();
  const filho = spawn(comando, argumentos, { shell: process.platform === 'win32' });
  process.on('exit', () => filho.kill());
  const partes: Buffer[] = [];
  for (const saida of [filho.stdout, filho.stderr]) saida.on('data', (parte: Buffer) => partes.push(parte));
  const codigo = await new Promise<number | null>((fim) => filho.on('close', fim));
  const segundos = Math.round((performance.now() - inicio) / 1000);
  if (codigo === 0) return console.log(`✔ ${nome} (${segundos} s)`);
  console.log(`${Buffer.concat(partes).toString()}\n✖ ${nome} (${segundos} s)`);
  process.exit(codigo ?? 1);
}
