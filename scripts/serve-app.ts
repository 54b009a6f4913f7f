import { readFile } from 'node:fs/promises';
import { createServer, type Server } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';

const TIPOS: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
};

/** Ports of the app's two servers when they are not the usual ones. */
export interface Portas {
  backEnd: number;
  demonstracao: number;
}

/** Shows the built app. Every address without a file of its own is one of the app's screens. */
export async function serveApp(pasta: string, porta: number, portas?: Portas): Promise<Server> {
  const servidor = createServer((pedido, resposta) => {
    void (async () => {
      const caminho = normalize(decodeURIComponent(new URL(pedido.url ?? '/', 'http://app').pathname));
      const arquivo = join(pasta, caminho);
      const conteudo = arquivo.startsWith(pasta + sep) && extname(caminho) ? await le(arquivo) : undefined;
      if (!conteudo && extname(caminho)) return void resposta.writeHead(404).end();
      const tipo = TIPOS[conteudo ? extname(caminho) : '.html'] ?? 'application/octet-stream';
      const texto =
        caminho === `${sep}perfil.json` && portas && conteudo ? comPortas(String(conteudo), portas) : conteudo;
      const corpo = texto ?? (await readFile(join(pasta, 'index.html')));
      const comHash = /-[\w-]{8}\.(js|css)$/.test(caminho);
      resposta.writeHead(200, {
        'Content-Type': tipo,
        'Cache-Control': comHash ? 'max-age=31536000, immutable' : 'no-cache',
      });
      resposta.end(corpo);
    })().catch(() => resposta.writeHead(500).end());
  });
  await new Promise<void>((abriu, falhou) => servidor.once('error', falhou).listen(porta, 'localhost', abriu));
  return servidor;
}

async function le(arquivo: string): Promise<Buffer | undefined> {
  return readFile(arquivo).catch(() => undefined);
}

function comPortas(perfil: string, { backEnd, demonstracao }: Portas): string {
  // In this order: the second port may have the digits of the first one.
  return perfil.replace('8101', String(backEnd)).replaceAll('localhost:8102', `localhost:${demonstracao}`);
}
