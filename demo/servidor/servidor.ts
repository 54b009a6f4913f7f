import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { Demonstracao } from './demonstracao.ts';
import { leCorpo } from './corpo.ts';
import { Recusa, responde } from './resposta.ts';
import { escolhedor, type Rotas } from './rotas.ts';

const CORS = {
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type, Idempotency-Key, x-frase-sec, x-token-vtx',
  'Access-Control-Expose-Headers': 'sqlCreateTable, size, totalPages, timeTotal',
  'Access-Control-Max-Age': '600',
};

export function criaServidor(demo: Demonstracao, rotas: Rotas, origens: readonly string[]): Server {
  const escolhe = escolhedor(rotas);

  async function atende(pedido: IncomingMessage): Promise<unknown> {
    const { pathname, searchParams } = new URL(pedido.url ?? '/', 'http://localhost');
    const metodo = pedido.method ?? 'GET';
    const caminho = pathname.slice(1);
    const corpo = await leCorpo(pedido);
    const { rota, partes } = escolhe(metodo, caminho) ?? naoEncontrada();
    const query = Object.fromEntries(searchParams);
    return rota({ demo, metodo, caminho, partes, query, cabecalhos: pedido.headers, corpo });
  }

  return createServer((pedido, resposta) => {
    permiteOrigem(pedido, resposta, origens);
    if (pedido.method === 'OPTIONS') return void resposta.writeHead(204).end();
    atende(pedido).then(
      (valor) => responde(resposta, valor),
      (erro: unknown) => responde(resposta, erro instanceof Recusa ? erro : falhaInterna(erro)),
    );
  });
}

function permiteOrigem({ headers }: IncomingMessage, resposta: ServerResponse, origens: readonly string[]): void {
  if (!headers.origin || !origens.includes(headers.origin)) return;
  resposta.setHeaders(
    new Map(Object.entries({ ...CORS, 'Access-Control-Allow-Origin': headers.origin, Vary: 'Origin' })),
  );
}

function naoEncontrada(): never {
  throw new Recusa(404, 'Endereço não encontrado.');
}

function falhaInterna(erro: unknown): Recusa {
  console.error(erro);
  return new Recusa(500, 'O servidor de demonstração falhou.');
}
