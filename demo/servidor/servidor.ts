/*
 * Runs the demo's HTTP server. A request waits out the optional delay, gets its CORS headers and,
 * unless it is a preflight, goes to atende, which checks the origin, reads the body, asks for a
 * planned fault and calls the route. The route's value or the error thrown on the way then becomes
 * the answer, except when the fault says that the answer gets lost.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { setTimeout as espera } from 'node:timers/promises';
import type { Demonstracao } from './demonstracao.ts';
import { leCorpo } from '../../http/corpo.ts';
import { Recusa, responde } from '../../http/resposta.ts';
import { escolhedor, type Rotas } from './rotas.ts';

const CORS = {
  'Access-Control-Allow-Methods': 'GET, POST, PUT, DELETE',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type, Idempotency-Key, x-frase-sec, x-token-vtx',
  'Access-Control-Expose-Headers': 'sqlCreateTable, size, totalPages, timeTotal',
  'Access-Control-Max-Age': '600',
};

/**
 * A fresh symbol equals no value that a route could return by itself.
 */
const RESPOSTA_PERDIDA = Symbol();

interface Opcoes {
  origens: readonly string[];
  atraso?: number;
}

export function criaServidor(demo: Demonstracao, rotas: Rotas, { origens, atraso }: Opcoes): Server {
  const escolhe = escolhedor(rotas);

  async function atende(pedido: IncomingMessage): Promise<unknown> {
    const { origin } = pedido.headers;
    // The pages that clients get from this server send their forms back to it.
    if (origin && ![...origens, new URL(demo.endereco).origin].includes(origin))
      throw new Recusa(403, 'Esta página não pode usar o servidor de demonstração.');
    const endereco = new URL(pedido.url ?? '/', 'http://localhost');
    const metodo = pedido.method ?? 'GET';
    const caminho = endereco.pathname.slice(1);
    const corpo = await leCorpo(pedido);
    // A fault with a status stops the request before its route runs; one with only perdeResposta
    // lets the route do its work first, so the client cannot tell that it was done.
    const falha = demo.falhas.proxima(metodo, endereco, corpo);
    if (falha?.status) throw new Recusa(falha.status, falha.mensagem ?? 'O servidor não está disponível.');
    const { rota, partes } = escolhe(metodo, caminho) ?? naoEncontrada();
    const query = Object.fromEntries(endereco.searchParams);
    const valor = await rota({ demo, metodo, caminho, partes, query, cabecalhos: pedido.headers, corpo });
    return falha?.perdeResposta ? RESPOSTA_PERDIDA : valor;
  }

  return createServer(async (pedido, resposta) => {
    if (atraso) await espera(atraso);
    // Set before anything can be refused, so that a page of the app can read the refusals too.
    permiteOrigem(pedido, resposta, origens);
    // A preflight ends here and so uses up no planned fault.
    if (pedido.method === 'OPTIONS') return void resposta.writeHead(204).end();
    atende(pedido).then(
      (valor) => (valor === RESPOSTA_PERDIDA ? perde(resposta) : responde(resposta, valor)),
      (erro: unknown) => responde(resposta, erro instanceof Recusa ? erro : falhaInterna(erro)),
    );
  });
}

/** The beginning goes out, or else a browser would quietly send the request again by itself. */
function perde(resposta: ServerResponse): void {
  // 100 bytes are promised and none follow, so the client sees a broken transfer instead of an
  // empty success.
  resposta.writeHead(200, { 'Content-Length': 100 }).flushHeaders();
  resposta.socket?.end();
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
