/*
 * Answers the HTTP requests of the app by handing them to the databases, the files or the
 * sessions. A request passes the checks of machine, page and session in `atende`, then its method
 * and path pick an entry of `ROTAS`. What the route returns, or the `Recusa` thrown on the way,
 * becomes the answer in one place, `criaServidor`.
 */
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import { leCorpo } from '../http/corpo.ts';
import { Recusa, responde } from '../http/resposta.ts';
import type { Arquivos } from './arquivos.ts';
import type { Bancos, Comando } from './bancos.ts';
import type { Sessoes } from './sessoes.ts';

interface Servicos {
  bancos: Bancos;
  arquivos: Arquivos;
  sessoes: Sessoes;
  /** Pages that may call the back end. */
  origens: readonly string[];
}

/** The query or the JSON body. */
type Dados = Record<string, string>;

/**
 * With credentials a browser accepts no `*` as the allowed origin, so `atende` adds the one that
 * asked, and `Vary` keeps caches from giving that answer to another page.
 */
const CORS = {
  'Access-Control-Allow-Credentials': 'true',
  'Access-Control-Allow-Methods': 'GET, POST',
  'Access-Control-Allow-Headers': 'Content-Type, x-access-token',
  'Access-Control-Max-Age': '7200',
  Vary: 'Origin',
};

/**
 * Anchored at both ends: `localhost:8101` passes, `localhost.example` doesn't. A foreign name that
 * resolves to this machine still shows in `Host`.
 */
const ESTA_MAQUINA = /^(localhost|127\.0\.0\.1)(:\d+)?$/;

/** Each stands below `api/` and below `televenda/`. */
const ROTAS: Record<string, (servicos: Servicos, dados: Dados, arquivo?: ArrayBuffer) => unknown> = {
  'POST banco/executeSql': ({ bancos }, { operacao, data, dbForUse }) => {
    // For `create`, `data` is the name of the database, and opening it creates the file. Any other
    // operation runs `data` on `dbForUse`.
    if (operacao !== 'create') return bancos.executa(dbForUse, data as string | string[] | Comando);
    bancos.abre(data);
    return {};
  },
  'POST banco/cada': ({ bancos }, { data, dbForUse, emColunas }) =>
    bancos.executaCada(dbForUse, data as unknown as string[], Boolean(emColunas)),
  'POST banco/pagina': ({ bancos }, { dbForUse, tabela, destino }, zip) =>
    zip ? bancos.inserePagina(dbForUse, { zip, tabela, destino }) : { total: 0 },
  'GET banco/arquivo': ({ bancos }, { nome }) => bancos.arquivo(nome),
  'POST arquivos/checkFile': ({ arquivos }, { nomeArquivo }) => arquivos.existe(nomeArquivo),
  'POST arquivos/getListDir': ({ arquivos }, { nomePasta }) => arquivos.lista(nomePasta),
  'POST arquivos/gerenciarPastas': async ({ arquivos }, { pasta, acao }) => {
    if (acao === 'criarPasta') await arquivos.criaPasta(pasta);
    else if (acao === 'deletarPasta') await arquivos.deletaPasta(pasta);
    else throw new Recusa(400, 'Ação desconhecida.');
    return { status: 'ok' };
  },
  'POST arquivos/arquivoGeral': ({ arquivos }, { vendedorLogado, pasta, nomeArquivo, conteudo, codificacao }) =>
    arquivos.guarda(`${vendedorLogado}/${pasta}/${nomeArquivo}`, conteudo, codificacao),
  'GET arquivos/getFile': ({ arquivos }, { path }) => arquivos.le(path),
  'GET arquivos/getImg': ({ arquivos }, { img }) => arquivos.le(img),
  'GET updateApp': () => undefined,
};

export function criaServidor(servicos: Servicos): Server {
  return createServer((pedido, resposta) => {
    atende(pedido, resposta, servicos).then(
      (valor) => responde(resposta, valor),
      (erro: unknown) => responde(resposta, erro instanceof Recusa ? erro : falhaInterna(erro)),
    );
  });
}

async function atende(pedido: IncomingMessage, resposta: ServerResponse, servicos: Servicos): Promise<unknown> {
  const { headers, method, url = '/' } = pedido;
  if (!ESTA_MAQUINA.test(headers.host ?? '')) throw new Recusa(403, 'O servidor local só atende esta máquina.');
  // Requests without an `Origin` go on to the session check.
  if (headers.origin) {
    if (!servicos.origens.includes(headers.origin))
      throw new Recusa(403, 'Esta página não pode usar o servidor local.');
    // Set before the remaining checks, so that the page can also read a 401 or 404.
    resposta.setHeaders(new Map(Object.entries({ ...CORS, 'Access-Control-Allow-Origin': headers.origin })));
    // A preflight carries no token, so it must be answered before the session is asked for.
    if (method === 'OPTIONS') return undefined;
  }
  const { pathname, searchParams } = new URL(url, 'http://localhost');
  // This path stands before the session check because it is where a session begins.
  if (pathname === '/authToken') return abreSessao(resposta, servicos.sessoes, (await leCorpo(pedido)) as Dados);
  if (!servicos.sessoes.aberta(headers)) throw new Recusa(401, 'Entre de novo para usar o servidor local.');
  // `POST /api/banco/cada` and `POST /televenda/banco/cada` both give the key `POST banco/cada`. A
  // path of another shape gives `POST undefined`, which matches no route.
  const rota = ROTAS[`${method} ${/^\/(?:api|televenda)\/(.+)$/.exec(pathname)?.[1]}`];
  if (!rota) throw new Recusa(404, 'Endereço não encontrado.');
  const corpo = method === 'GET' ? {} : await leCorpo(pedido);
  const query = Object.fromEntries(searchParams);
  // A binary body leaves no room for fields, so these come from the query alone. Otherwise a field
  // of the body wins over one of the same name in the query.
  return corpo instanceof Uint8Array
    ? rota(servicos, query, corpo.buffer as ArrayBuffer)
    : rota(servicos, { ...query, ...(corpo as Dados) });
}

/**
 * The same token goes out twice: in the body for the header, and as a cookie for requests that
 * can't send one.
 */
function abreSessao(resposta: ServerResponse, sessoes: Sessoes, { chaveSecreta }: Dados): { token: string }[] {
  const token = sessoes.cria(chaveSecreta);
  if (!token) throw new Recusa(401, 'A chave do servidor local não confere.');
  resposta.setHeader('Set-Cookie', sessoes.cookie(token));
  return [{ token }];
}

/**
 * The details stay on the console; the caller gets a fixed text.
 */
function falhaInterna(erro: unknown): Recusa {
  console.error(erro);
  return new Recusa(500, 'O servidor local falhou.');
}
