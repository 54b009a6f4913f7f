import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { chromium, type Page } from 'playwright-core';
import { iniciaBackend } from '../backend/principal.ts';
import { entra, escolhe } from '../e2e/app.ts';
import { encontraNavegador } from '../e2e/navegador.ts';
import { compila } from './compila.ts';
import { serveApp } from './serve-app.ts';

const APP = 8110;
const DEMONSTRACAO = 8112;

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
export async function comContaGrande(mede: (conta: ContaGrande) => Promise<void>): Promise<void> {
  compila();
  const pasta = mkdtempSync(join(tmpdir(), 'brivalo-medida-'));
  const origem = `http://localhost:${APP}`;
  const { chaveSecreta } = JSON.parse(readFileSync('public/perfil.json', 'utf8')) as { chaveSecreta: string };
  const backEnd = await iniciaBackend({ porta: 0, pasta, origens: [origem], chaveSecreta });
  const demonstracao = spawn(process.execPath, ['demo/principal.ts', '--escala', 'grande'], {
    stdio: ['ignore', 'pipe', 'inherit'],
    env: { ...process.env, DEMO_PORTA: String(DEMONSTRACAO), DEMO_ORIGENS: origem },
  });
  await once(demonstracao.stdout, 'data');
  const app = await serveApp(resolve('dist'), APP, { backEnd: backEnd.porta, demonstracao: DEMONSTRACAO });
  const navegador = await chromium.launch({ executablePath: encontraNavegador() });
  try {
    const pagina = await navegador.newPage({ viewport: { width: 390, height: 844 } });
    await mede({ pagina, origem, pasta, demonstracao: DEMONSTRACAO });
  } finally {
    await navegador.close();
    app.closeAllConnections();
    app.close();
    demonstracao.kill();
    await backEnd.fecha();
    rmSync(pasta, { recursive: true, force: true });
  }
}

/** From the login on; answers how long the download took, in ms. */
export async function baixaContaGrande(pagina: Page): Promise<number> {
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await pagina.getByText('Baixar meus dados').click();
  const inicio = performance.now();
  await pagina.getByText('Dados atualizados!').waitFor({ timeout: 300_000 });
  return performance.now() - inicio;
}
