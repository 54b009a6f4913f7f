import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const NOMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome.exe'];
const LUGARES = [
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
  'C:\\Program Files\\Google\\Chrome\\Application\\chrome.exe',
];

/** The Chromium or Chrome of this machine, or the one that CHROMIUM names. */
export function encontraNavegador(): string {
  const pastas = (process.env.PATH ?? '').split(delimiter);
  const candidatos = [
    process.env.CHROMIUM ?? '',
    ...pastas.flatMap((p) => NOMES.map((nome) => join(p, nome))),
    ...LUGARES,
  ];
  const achado = candidatos.find((caminho) => caminho && existsSync(caminho));
  if (achado) return achado;
  console.error(
    'Os testes precisam do Chromium ou do Chrome. Instale um deles (no Debian: apt-get install chromium) ou diga onde está em CHROMIUM=/caminho.',
  );
  process.exit(1);
}
