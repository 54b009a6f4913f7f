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
const juntas = Math.max(1, Math.round(availableParallelism() / 2));
await passo('Jornadas no navegador', process.execPath, '--test', `--test-concurrency=${juntas}`, 'e2e/**/*.teste.ts');

/** Shows what the command has said once it ends, so that those that run together don't mix. */
async function passo(nome: string, comando: string, ...argumentos: string[]): Promise<void> {
  console.log(`${nome}…`);
  const filho = spawn(comando, argumentos, { shell: process.platform === 'win32' });
  process.on('exit', () => filho.kill());
  const partes: Buffer[] = [];
  for (const saida of [filho.stdout, filho.stderr]) saida.on('data', (parte: Buffer) => partes.push(parte));
  const codigo = await new Promise<number | null>((fim) => filho.on('close', fim));
  console.log(`\n== ${nome}\n${Buffer.concat(partes).toString()}`);
  if (codigo !== 0) process.exit(codigo ?? 1);
}
