import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { entra, escolhe } from '../e2e/app.ts';
import { encontraNavegador } from '../e2e/navegador.ts';
import { compila } from './compila.ts';
import { serveApp } from './serve-app.ts';

const APP = 8110;
const BACK_END = 8111;
const DEMONSTRACAO = 8112;

/** How much slower than this machine a seller's phone is. */
export const LENTIDAO = 4;

export interface ContaGrande {
  pagina: Page;
  /** Address of the app. */
  origem: string;
  /** Where the back end keeps its files. */
  pasta: string;
  /** Port of the demonstration server. */
  demonstracao: number;
}

/** The built app in a browser, with servers of its own that serve an account of 30,000 products. */
export async function comContaGrande(mede: (conta: ContaGrande) => Promise<void>, atraso = 0): Promise<void> {
  compila();
  const pasta = mkdtempSync(join(tmpdir(), 'brivalo-medida-'));
  const origem = `http://localhost:${APP}`;
  const { chaveSecreta } = JSON.parse(readFileSync('public/perfil.json', 'utf8')) as { chaveSecreta: string };
  const servidores = [
    await inicia(['backend/principal.ts'], {
      BACKEND_PORTA: String(BACK_END),
      BACKEND_PASTA: pasta,
      BACKEND_ORIGENS: origem,
      BACKEND_CHAVE_SECRETA: chaveSecreta,
    }),
    await inicia(['demo/principal.ts', '--escala', 'grande'], {
      DEMO_PORTA: String(DEMONSTRACAO),
      DEMO_ORIGENS: origem,
      DEMO_ATRASO: String(atraso),
    }),
  ];
  const app = await serveApp(resolve('dist'), APP, { backEnd: BACK_END, demonstracao: DEMONSTRACAO });
  const navegador = await chromium.launch({ executablePath: encontraNavegador() });
  try {
    const pagina = await navegador.newPage({ viewport: { width: 390, height: 844 } });
    await mede({ pagina, origem, pasta, demonstracao: DEMONSTRACAO });
  } finally {
    await navegador.close();
    app.closeAllConnections();
    app.close();
    for (const servidor of servidores) {
      servidor.kill();
      await once(servidor, 'exit');
    }
    rmSync(pasta, { recursive: true, force: true });
  }
}

/** A server of its own program, as a seller has it. It prints its address once it listens. */
async function inicia(argumentos: string[], ambiente: Record<string, string>): Promise<ChildProcess> {
  const env = { ...process.env, ...ambiente };
  const servidor = spawn(process.execPath, argumentos, { stdio: ['ignore', 'pipe', 'inherit'], env });
  await once(servidor.stdout, 'data');
  return servidor;
}

/** From the login on. */
export async function baixaContaGrande(pagina: Page): Promise<void> {
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await pagina.getByText('Baixar meus dados').click();
  await pagina.getByText('Dados atualizados!').waitFor({ timeout: 300_000 });
}
