/*
 * Runs `ng build` when a source is at least as new as `dist/index.html`, and ends the process if
 * that fails.
 */
import { spawnSync } from 'node:child_process';
import { existsSync, readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';

const FONTES = ['src', 'public', 'scripts/construtor', 'angular.json', 'package-lock.json', 'tsconfig.json'];

/** `dist` is newer than everything it is made of. */
export function estaCompilado(): boolean {
  const pronto = 'dist/index.html';
  return existsSync(pronto) && statSync(pronto).mtimeMs > Math.max(...FONTES.map(maisNovo));
}

/** Builds the app unless that is done. */
export function compila(): void {
  if (estaCompilado()) return;
  console.log('Compilando o aplicativo…');
  const { status, stdout, stderr } = spawnSync('ng', ['build'], {
    encoding: 'utf8',
    shell: process.platform === 'win32',
  });
  // The status is null when `ng` could not be started, which counts as a failure too.
  if (status === 0) return;
  console.error(stdout, stderr);
  process.exit(1);
}

function maisNovo(caminho: string): number {
  const { mtimeMs } = statSync(caminho);
  if (!statSync(caminho).isDirectory()) return mtimeMs;
  // The time of the folder itself counts because deleting a file changes no other time.
  return Math.max(mtimeMs, ...readdirSync(caminho).map((nome) => maisNovo(join(caminho, nome))));
}
