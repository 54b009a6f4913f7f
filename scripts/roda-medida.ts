/*
 * Runs a measurement in a process of its own, blocking until it ends, and hands its figures over
 * through a file in a temporary folder that is removed even after a failure.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** Runs `src/testes/{nome}.medida.ts` inside the app and answers the figures that it writes to MEDIDA_SAIDA. */
export function rodaMedida<M>(nome: string, ambiente: NodeJS.ProcessEnv = {}): M[] {
  const pasta = mkdtempSync(join(tmpdir(), 'brivalo-medida-'));
  try {
    const saida = join(pasta, 'medidas.json');
    const { status, stdout } = spawnSync('ng', ['test', '--watch=false', `--include=src/testes/${nome}.medida.ts`], {
      encoding: 'utf8',
      env: { ...process.env, ...ambiente, MEDIDA_SAIDA: saida },
      shell: process.platform === 'win32',
    });
    // The output of the run becomes the error's message, as nothing of it has been shown until
    // then.
    if (status !== 0) throw new Error(stdout);
    return JSON.parse(readFileSync(saida, 'utf8')) as M[];
  } finally {
    rmSync(pasta, { recursive: true });
  }
}

export function casas(valor: number): number {
  // Keeps one decimal: 12.34 becomes 12.3.
  return Math.round(valor * 10) / 10;
}
