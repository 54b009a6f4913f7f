import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { gzipSync } from 'node:zlib';
import { chromium } from 'playwright-core';
import { iniciaBackend } from '../backend/principal.ts';
import { ClienteDeTeste } from '../demo/cliente-de-teste.ts';
import { entra, escolhe } from '../e2e/app.ts';
import { encontraNavegador } from '../e2e/navegador.ts';
import { compila } from './compila.ts';
import { casas } from './roda-medida.ts';
import { serveApp } from './serve-app.ts';

const APP = 8110;
const DEMONSTRACAO = 8112;

/**
 * The download of the large account as a seller sees it, beside the same statements run straight through SQLite; and
 * what the first screen loads.
 */
export async function medeDownload(): Promise<void> {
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
    const programas: Promise<number>[] = [];
    pagina.on('response', (resposta) => {
      if (resposta.url().endsWith('.js')) programas.push(resposta.body().then(tamanhoComprimido));
    });
    await pagina.goto(origem, { waitUntil: 'networkidle' });
    const primeiraTela = (await Promise.all(programas)).reduce((a, b) => a + b, 0) / 1000;

    await entra(pagina, 'demo', 'demo');
    await escolhe(pagina, 'MARINA');
    await pagina.getByText('Baixar meus dados').click();
    const inicio = performance.now();
    await pagina.getByText('Dados atualizados!').waitFor({ timeout: 300_000 });
    const download = performance.now() - inicio;
    const direto = await semOApp(join(pasta, 'direto.db'));
    console.table([
      { nome: 'Download da conta grande, s', valor: casas(download / 1000) },
      { nome: 'Os mesmos comandos no SQLite, s', valor: casas(direto / 1000) },
      { nome: 'Razão', valor: casas(download / direto) },
      { nome: 'JavaScript da primeira tela, KB comprimidos', valor: casas(primeiraTela) },
    ]);
  } finally {
    await navegador.close();
    app.closeAllConnections();
    app.close();
    demonstracao.kill();
    await backEnd.fecha();
    rmSync(pasta, { recursive: true, force: true });
  }
}

function tamanhoComprimido(corpo: Buffer): number {
  return gzipSync(corpo).length;
}

/** Fetches every table first, so that only SQLite is timed. */
async function semOApp(arquivo: string): Promise<number> {
  const cliente = await new ClienteDeTeste(DEMONSTRACAO).entra();
  const tabelas = await cliente.json<{ descricao: string }[]>('GET api/sync/tabelas');
  const banco = new DatabaseSync(arquivo);
  banco.exec('PRAGMA journal_mode = WAL');
  let soma = 0;
  for (const { descricao } of tabelas) {
    const paginas: string[][] = [];
    let createTable = '';
    for (let total = 1; paginas.length < total;) {
      const endereco = `api/sync/tabela?banco=brivalo&tabela=${descricao}&pagina=${paginas.length}`;
      const resposta = await cliente.chama(`GET ${endereco}`);
      createTable = resposta.headers.get('sqlCreateTable') ?? '';
      total = Number(resposta.headers.get('totalPages'));
      paginas.push(await cliente.inserts(resposta));
    }
    const inicio = performance.now();
    banco.exec('BEGIN');
    banco.exec(createTable);
    for (const linha of paginas.flat()) banco.exec(linha);
    banco.exec('COMMIT');
    soma += performance.now() - inicio;
  }
  banco.close();
  return soma;
}
