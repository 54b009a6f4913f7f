import { spawnSync } from 'node:child_process';
import { mkdtempSync } from 'node:fs';
import { availableParallelism, tmpdir } from 'node:os';
import { join } from 'node:path';
import { encontraNavegador } from '../e2e/navegador.ts';
import { compila } from './compila.ts';

/* `npm test`: everything that must hold before a change goes in. */

encontraNavegador();
passo('Estilo', 'eslint', '.');
passo('Formatação', 'prettier', '--check', '--log-level=warn', '.');
passo('Tipos do aplicativo', 'tsc', '-p', 'tsconfig.app.json', '--noEmit');
passo('Tipos dos servidores', 'tsc', '-p', 'tsconfig.servidores.json');
// What the tests send to SQLite has to run on SQL Server too.
process.env.COMANDOS_SQL = join(mkdtempSync(join(tmpdir(), 'brivalo-')), 'comandos.jsonl');
passo('Testes de unidade', 'ng', 'test', '--watch=false');
passo('Comandos para SQL Server', process.execPath, 'scripts/confere-sql-server.ts', process.env.COMANDOS_SQL);
passo('Testes dos servidores', process.execPath, '--test', 'backend/**/*.teste.ts', 'demo/**/*.teste.ts');
compila();
// Each journey has a browser and servers of its own.
const juntas = Math.max(1, Math.round(availableParallelism() / 3));
passo('Jornadas no navegador', process.execPath, '--test', `--test-concurrency=${juntas}`, 'e2e/**/*.teste.ts');

function passo(nome: string, comando: string, ...argumentos: string[]): void {
  console.log(`\n== ${nome}`);
  const { status } = spawnSync(comando, argumentos, { stdio: 'inherit', shell: process.platform === 'win32' });
  if (status !== 0) process.exit(status ?? 1);
}
