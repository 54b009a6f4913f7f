// Runs a script of this project with the Node.js that the project brings, after installing what is missing.
// It is the only file that the machine's own Node.js has to understand, however old that is.
import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const raiz = join(dirname(fileURLToPath(import.meta.url)), '..');
const instalado = join(raiz, 'node_modules', '.instalado');
const pedido = createHash('sha256')
  .update(readFileSync(join(raiz, 'package-lock.json')))
  .digest('hex');

if (!existsSync(instalado) || readFileSync(instalado, 'utf8') !== pedido) {
  console.log('Instalando as dependências…');
  const npm = process.env.npm_execpath;
  const [comando, args] = npm ? [process.execPath, [npm]] : ['npm', []];
  const { status } = spawnSync(comando, [...args, 'ci', '--no-audit', '--no-fund', '--loglevel=error'], {
    cwd: raiz,
    stdio: 'inherit',
  });
  if (status !== 0) process.exit(status || 1);
  writeFileSync(instalado, pedido);
}

const bin = join(raiz, 'node_modules', '.bin');
const node = join(raiz, 'node_modules', 'node', 'bin', process.platform === 'win32' ? 'node.exe' : 'node');
const programa = spawn(node, process.argv.slice(2), {
  cwd: raiz,
  // The channel closes when this process ends, however it ends: what runs on then knows it.
  stdio: ['inherit', 'inherit', 'inherit', 'ipc'],
  env: { ...process.env, PATH: bin + delimiter + process.env.PATH },
});
for (const sinal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(sinal, () => programa.kill(sinal));
// npm starts this through a shell, which keeps signals to itself.
const pai = process.ppid;
setInterval(() => process.ppid === pai || process.exit(1), 500).unref();
programa.on('exit', (status) => process.exit(status === null ? 1 : status));
