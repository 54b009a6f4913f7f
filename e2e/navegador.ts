import { chmodSync, existsSync, mkdtempSync, renameSync, rmSync, writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { basename, delimiter, dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const NOMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe'];
const LUGARES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

/** What a package brings for a Linux machine that has neither: the browser, the libraries that it needs, and letters. */
const PACOTE = '@sparticuz/chromium';
const CONTEUDO = ['chromium.br', 'al2023.tar.br', 'fonts.tar.br'];
const DO_PACOTE = fileURLToPath(new URL('../node_modules/.chromium/navegador', import.meta.url));

/** The Chromium or Chrome of this machine, or the one that CHROMIUM names. */
export function encontraNavegador(): string {
  const achado = procura();
  if (achado) return achado;
  console.error(
    'Instale o Chromium ou o Chrome, ou diga onde um deles está em CHROMIUM=/caminho. No Linux, "npm test" traz um.',
  );
  process.exit(1);
}

/** Unpacks a browser where there is none. */
export async function preparaNavegador(): Promise<void> {
  if (procura() || process.platform !== 'linux') return;
  console.log('Desembrulhando um navegador…');
  const pasta = dirname(DO_PACOTE);
  // Several may begin at once, and an interrupted one must not leave half a browser.
  const nova = mkdtempSync(`${pasta}-`);
  const { TMPDIR = '' } = process.env;
  // The package unpacks where temporary files go.
  process.env.TMPDIR = nova;
  const { inflate } = await import(PACOTE);
  const origem = join(dirname(createRequire(import.meta.url).resolve(PACOTE)), '..', 'bin');
  await Promise.all(CONTEUDO.map((arquivo) => inflate(join(origem, arquivo))));
  process.env.TMPDIR = TMPDIR;
  // Its own list of fonts names the folders of another machine.
  writeFileSync(join(nova, 'letras.conf'), `<fontconfig><dir>${join(pasta, 'fonts')}</dir></fontconfig>`);
  const comando = 'LD_LIBRARY_PATH="$PWD/al2023/lib" FONTCONFIG_FILE="$PWD/letras.conf" exec ./chromium "$@"';
  const programa = join(nova, basename(DO_PACOTE));
  writeFileSync(programa, `#!/bin/sh\ncd "$(dirname "$0")"\n${comando}\n`);
  chmodSync(programa, 0o755);
  try {
    renameSync(nova, pasta);
  } catch {
    // Another one was faster.
    rmSync(nova, { recursive: true });
  }
}

function procura(): string | undefined {
  const pastas = (process.env.PATH ?? '').split(delimiter);
  const doSistema = pastas.flatMap((pasta) => NOMES.map((nome) => join(pasta, nome)));
  const candidatos = [process.env.CHROMIUM ?? '', ...doSistema, ...LUGARES, DO_PACOTE];
  return candidatos.find((caminho) => caminho && existsSync(caminho));
}
