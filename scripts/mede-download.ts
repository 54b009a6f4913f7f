import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { gzipSync } from 'node:zlib';
import { ClienteDeTeste } from '../demo/cliente-de-teste.ts';
import { baixaContaGrande, comContaGrande } from './conta-grande.ts';
import { casas } from './roda-medida.ts';

/**
 * The download of the large account as a seller sees it, beside the same statements run straight through SQLite; and
 * what the first screen loads. Playwright has the browser copy every request body: a seller waits about half as long.
 */
export async function medeDownload(): Promise<void> {
  await comContaGrande(async ({ pagina, origem, pasta, demonstracao }) => {
    const programas: Promise<number>[] = [];
    pagina.on('response', (resposta) => {
      if (resposta.url().endsWith('.js')) programas.push(resposta.body().then(tamanhoComprimido));
    });
    await pagina.goto(origem, { waitUntil: 'networkidle' });
    const primeiraTela = (await Promise.all(programas)).reduce((a, b) => a + b, 0) / 1000;

    const download = await baixaContaGrande(pagina);
    const direto = await semOApp(join(pasta, 'direto.db'), demonstracao);
    console.table([
      { nome: 'Download da conta grande, s', valor: casas(download / 1000) },
      { nome: 'Os mesmos comandos no SQLite, s', valor: casas(direto / 1000) },
      { nome: 'Razão', valor: casas(download / direto) },
      { nome: 'JavaScript da primeira tela, KB comprimidos', valor: casas(primeiraTela) },
    ]);
  });
}

function tamanhoComprimido(corpo: Buffer): number {
  return gzipSync(corpo).length;
}

/** Fetches every table first, so that only SQLite is timed. */
async function semOApp(arquivo: string, demonstracao: number): Promise<number> {
  const cliente = await new ClienteDeTeste(demonstracao).entra();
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
