/*
 * Starts everything for local use: it checks the ports, builds if needed, spawns the two servers
 * as child processes and serves `dist` once both have printed something. They end together: when a
 * child exits, so does this process, and its exit kills the children.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { resolve } from 'node:path';
import { compila } from './compila.ts';
import { serveApp } from './serve-app.ts';

/* `npm start`: the app with its two servers. Further arguments go to the demonstration server (--escala grande). */

const APP = 8100;
const BACK_END = 8101;
const DEMONSTRACAO = 8102;

for (const porta of [APP, BACK_END, DEMONSTRACAO]) {
  // Stands before the build and the children, so a taken port stops the run while nothing has been
  // started.
  if (await livre(porta)) continue;
  console.error(`A porta ${porta} já está em uso. Encerre o programa que a ocupa e rode "npm start" de novo.`);
  process.exit(1);
}

compila();

const origem = `http://localhost:${APP}`;
const { chaveSecreta } = JSON.parse(readFileSync('public/perfil.json', 'utf8')) as { chaveSecreta: string };
const filhos = [
  inicia('backend/principal.ts', [], {
    BACKEND_PORTA: BACK_END,
    BACKEND_ORIGENS: origem,
    BACKEND_CHAVE_SECRETA: chaveSecreta,
  }),
  inicia('demo/principal.ts', process.argv.slice(2), { DEMO_PORTA: DEMONSTRACAO, DEMO_ORIGENS: origem }),
];
await Promise.all(filhos.map(pronto));
await serveApp(resolve('dist'), APP);
console.log(`
  Brivalo em ${origem}

  Conta demo · Login demo · Senha demo
  (supervisor: supervisor / supervisor)

  Ctrl+C encerra tudo.
`);

function inicia(arquivo: string, argumentos: string[], ambiente: Record<string, string | number>): ChildProcess {
  const env = { ...process.env, ...Object.fromEntries(Object.entries(ambiente).map(([n, v]) => [n, String(v)])) };
  // stdout is piped because `pronto` waits for its first output. The 'ipc' channel closes when
  // this process dies, even by a kill that runs no exit handler.
  const filho = spawn(process.execPath, [arquivo, ...argumentos], { stdio: ['ignore', 'pipe', 'inherit', 'ipc'], env });
  filho.on('exit', (codigo) => {
    console.error(`${arquivo} terminou (${codigo ?? 'interrompido'}).`);
    // The code is null when a signal ended the child; this process then exits with 0.
    process.exit(codigo ?? 0);
  });
  process.on('exit', () => filho.kill());
  return filho;
}

/** A server prints its address once it listens. */
function pronto(filho: ChildProcess): Promise<unknown> {
  return new Promise((resolve) => filho.stdout?.once('data', resolve));
}

function livre(porta: number): Promise<boolean> {
  return new Promise((resposta) => {
    const teste = createServer();
    // A port in use raises 'error'. Otherwise the answer waits until the probe has closed, or the
    // probe itself would still hold the port.
    teste.once('error', () => resposta(false));
    teste.listen(porta, '127.0.0.1', () => teste.close(() => resposta(true)));
  });
}

// By default a signal ends Node without its 'exit' handlers, and those kill the children.
for (const sinal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(sinal, () => process.exit(0));
process.on('disconnect', () => process.exit(0));
