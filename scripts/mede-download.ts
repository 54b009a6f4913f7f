/// <reference lib="dom" />
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { gzipSync } from 'node:zlib';
import { chromium } from 'playwright-core';
import { ClienteDeTeste } from '../demo/cliente-de-teste.ts';
import { entra, escolhe } from '../e2e/app.ts';
import { encontraNavegador } from '../e2e/navegador.ts';
import { comContaGrande, type ContaGrande } from './conta-grande.ts';
import { avaliaSozinho } from './navegador-sozinho.ts';
import { casas } from './roda-medida.ts';

/** Milliseconds to the server and back over a mobile network. */
const REDE_MOVEL = 80;

/**
 * The download of the large account as a seller sees it, beside the same statements run straight through SQLite; and
 * what the first screen loads.
 */
export async function medeDownload(): Promise<void> {
  await comContaGrande(async (conta) => {
    const programas = await primeiraTela(conta);
    const download = await baixa(conta);
    const direto = await semOApp(conta);
    console.table([
      { nome: 'Download da conta grande, s', valor: casas(download / 1000) },
      { nome: 'Os mesmos comandos no SQLite, s', valor: casas(direto / 1000) },
      { nome: 'Razão', valor: Math.round((download / direto) * 100) / 100 },
      { nome: 'JavaScript da primeira tela, KB comprimidos', valor: casas(programas / 1000) },
    ]);
  });
  await comContaGrande(async (conta) => {
    console.log(`Com ${REDE_MOVEL} ms até o servidor: ${casas((await baixa(conta)) / 1000)} s`);
  }, REDE_MOVEL);
}

async function primeiraTela({ pagina, origem }: ContaGrande): Promise<number> {
  const programas: Promise<number>[] = [];
  pagina.on('response', (resposta) => {
    if (resposta.url().endsWith('.js')) programas.push(resposta.body().then((corpo) => gzipSync(corpo).length));
  });
  await pagina.goto(origem, { waitUntil: 'networkidle' });
  return (await Promise.all(programas)).reduce((a, b) => a + b, 0);
}

/** From the tap on the home screen to the message that all is there, in ms. */
async function baixa({ origem, pasta }: ContaGrande): Promise<number> {
  const perfil = join(pasta, 'perfil');
  const contexto = await chromium.launchPersistentContext(perfil, { executablePath: encontraNavegador() });
  const [pagina] = contexto.pages();
  await pagina.goto(origem);
  await entra(pagina, 'demo', 'demo');
  await escolhe(pagina, 'MARINA');
  await pagina.getByText('Baixar meus dados').waitFor();
  await contexto.close();
  return avaliaSozinho(`${origem}/home`, perfil, `(${toca})('Baixar meus dados', 'Dados atualizados!')`);
}

/** Runs in the page: taps on a text and answers how long another one takes to show, in ms. */
async function toca(botao: string, resposta: string): Promise<number> {
  const acha = async (texto: string) => {
    while (performance.now() < 300_000) {
      const elementos = [...document.querySelectorAll<HTMLElement>('ion-app *')];
      const achado = elementos.findLast(({ textContent }) => textContent.includes(texto));
      if (achado) return achado;
      await new Promise((passa) => setTimeout(passa, 50));
    }
    throw new Error(`Não apareceu: ${texto}`);
  };
  (await acha(botao)).click();
  const inicio = performance.now();
  await acha(resposta);
  return performance.now() - inicio;
}

/** Fetches every table first, so that only SQLite is timed. */
async function semOApp({ pasta, demonstracao }: ContaGrande): Promise<number> {
  const cliente = await new ClienteDeTeste(demonstracao).entra();
  const tabelas = await cliente.tabelas();
  const banco = new DatabaseSync(join(pasta, 'direto.db'));
  banco.exec('PRAGMA journal_mode = WAL');
  let soma = 0;
  for (const { descricao } of tabelas) {
    const paginas: string[][] = [];
    let createTable = '';
    for (let total = 1; paginas.length < total;) {
      const resposta = await cliente.pagina(descricao, paginas.length);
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
