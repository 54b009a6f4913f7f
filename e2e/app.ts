import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { after } from 'node:test';
import { type BrowserContext, chromium, type Page } from 'playwright-core';
import { iniciaBackend } from '../backend/principal.ts';
import { ClienteDeTeste } from '../demo/cliente-de-teste.ts';
import { iniciaDemonstracao } from '../demo/principal.ts';
import type { Falha } from '../demo/servidor/falhas.ts';
import { serveApp } from '../scripts/serve-app.ts';
import { encontraNavegador } from './navegador.ts';

export const TELEFONE = { width: 390, height: 844 };
export const TABLET = { width: 1024, height: 768 };

/** The built app with its two servers and fresh databases, for one file of tests. */
export async function abreApp() {
  const pasta = mkdtempSync(join(tmpdir(), 'brivalo-'));
  const porta = await portaLivre();
  const endereco = `http://localhost:${porta}`;
  const { chaveSecreta } = JSON.parse(readFileSync('public/perfil.json', 'utf8')) as { chaveSecreta: string };
  const backEnd = await iniciaBackend({ porta: 0, pasta, origens: [endereco], chaveSecreta });
  const demonstracao = await iniciaDemonstracao({ porta: 0, origens: [endereco] });
  const portas = { backEnd: backEnd.porta, demonstracao: demonstracao.porta };
  const servidor = await serveApp(resolve('dist'), porta, portas);
  const navegador = await chromium.launch({ executablePath: encontraNavegador() });
  after(async () => {
    await navegador.close();
    servidor.closeAllConnections();
    servidor.close();
    await Promise.all([backEnd.fecha(), demonstracao.fecha()]);
    rmSync(pasta, { recursive: true, force: true });
  });

  return {
    /** A device of its own: nothing stored, nobody logged in. */
    async aparelho(tamanho = TELEFONE, prepara?: (contexto: BrowserContext) => Promise<void>): Promise<Page> {
      const contexto = await navegador.newContext({
        viewport: tamanho,
        hasTouch: true,
        locale: 'pt-BR',
        deviceScaleFactor: 2,
        reducedMotion: 'reduce',
      });
      contexto.setDefaultTimeout(8000);
      await prepara?.(contexto);
      const pagina = await contexto.newPage();
      pagina.on('pageerror', (erro) => console.error('Na página:', erro));
      await pagina.goto(endereco);
      return pagina;
    },

    /** The sales database of a seller, such as "57_12", beside the app that uses it. */
    vendas(vendedor: string): DatabaseSync {
      return new DatabaseSync(join(pasta, 'bancos', `${vendedor}_zeriviri_brivalo.db`));
    },

    /** A table as the server holds it now, for the login `demo` or that of another account. */
    async noServidor(tabela: string, conta = 'demo'): Promise<DatabaseSync> {
      return (await new ClienteDeTeste(demonstracao.porta).entra(conta, conta)).baixa(tabela);
    },

    /** The next requests of that kind fail. */
    async falha(falha: Falha): Promise<void> {
      const { ok } = await fetch(`http://localhost:${demonstracao.porta}/demo/falhas`, {
        method: 'POST',
        headers: { 'Content-Type': 'application/json' },
        body: JSON.stringify(falha),
      });
      if (!ok) throw new Error('A falha não foi aceita');
    },
  };
}

export async function entra(pagina: Page, login: string, senha: string, conta = 'demo'): Promise<void> {
  await pagina.getByLabel('Conta').fill(conta);
  await pagina.getByLabel('Login').fill(login);
  await pagina.getByLabel('Senha', { exact: true }).fill(senha);
  await pagina.getByRole('button', { name: 'Entrar' }).click();
}

/** Answers the question which seller code to work as. */
export async function escolhe(pagina: Page, vendedor: string): Promise<void> {
  await pagina.getByRole('radio', { name: vendedor }).click();
  await pagina.getByRole('button', { name: 'Continuar' }).click();
}

/** The first download of a login. */
export async function baixa(pagina: Page): Promise<void> {
  await pagina.waitForURL('**/home');
  await pagina.getByText('Baixar meus dados').click();
  await pagina.waitForURL('**/conexao?**');
  await pagina.waitForURL('**/home', { timeout: 60_000 });
  await pagina.getByText('Dados de').waitFor();
}

/** Chooses in a field of an order's header; `parte` is the company's number. */
export async function marca(pagina: Page, campo: string, opcao: string, parte = 1): Promise<void> {
  await pagina
    .locator('app-escolha', { hasText: campo })
    .nth(parte - 1)
    .locator('ion-select:not(.select-disabled)')
    .click();
  const opcoes = pagina.locator('ion-action-sheet');
  await opcoes.getByText(opcao, { exact: true }).click();
  await opcoes.waitFor({ state: 'detached' });
}

/** A picture to look at, in `e2e/imagens`. */
export async function fotografa(pagina: Page, nome: string): Promise<void> {
  await pagina.waitForTimeout(250);
  await pagina.screenshot({ path: `e2e/imagens/${nome}-${pagina.viewportSize()?.width}.png` });
}

/** On a tablet, then on a phone, which the screen stays. */
export async function fotografaNosDois(pagina: Page, nome: string): Promise<void> {
  for (const tamanho of [TABLET, TELEFONE]) {
    await pagina.setViewportSize(tamanho);
    await fotografa(pagina, nome);
  }
}

function portaLivre(): Promise<number> {
  return new Promise((resposta) => {
    const teste = createServer().listen(0, '127.0.0.1', () => {
      const { port } = teste.address() as { port: number };
      teste.close(() => resposta(port));
    });
  });
}
