import { HttpClient, HttpContext, HttpContextToken, HttpErrorResponse, type HttpResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom, fromEvent, type MonoTypeOperatorFunction, retry, takeUntil, throwError, timer } from 'rxjs';
import { barradoSemHttps } from '../../util/sem-https';
import { FalhaExplicada } from './falha-explicada';

/** Sent as `Idempotency-Key`: the server carries a repeated request out only once. */
export const CHAVE_DO_PEDIDO = new HttpContextToken<string | undefined>(() => undefined);
/** For work in the background and for screens that show their own progress. */
export const SEM_LOADER = new HttpContextToken<boolean>(() => false);

/** A bad connection may swallow a request, and the seller must not wait for it for ever. */
export const ESPERA_MS = 60_000;

/** Before each further try of a request that got no answer. */
const PAUSAS_MS = [1000, 3000, 9000];

export const SEM_CONEXAO = 'Sem conexão com o servidor.';
const ILEGIVEL = 'A resposta do servidor não pôde ser lida.';

export type Parametros = Record<string, string | number | boolean | null | undefined>;

export interface OpcoesDaChamada {
  /** Query values; those that nobody has set stay out. */
  params?: Parametros;
  headers?: Record<string, string>;
  chave?: string;
  semLoader?: boolean;
  /** With the cookies of the address. */
  comCookies?: boolean;
  /** How the answer is read; JSON unless given. */
  tipo?: 'json' | 'text' | 'blob' | 'arraybuffer';
  /** A member that the answer must have; without it nothing was settled, whatever the status says. */
  exige?: string;
  /** A page is what was asked for. */
  pagina?: boolean;
  /** Drops the request. */
  sinal?: AbortSignal;
  /** Milliseconds after which it counts as unanswered; 0 for never. */
  espera?: number;
  /**
   * For what only reads: asked again when no answer comes. A phone that changes its network, or was asleep, loses the
   * requests under way, not the connection.
   */
  insiste?: boolean;
}

/** A request that a server refused (`status` as in HTTP), or that got no answer (`status` 0). */
export class FalhaServidor extends FalhaExplicada {
  constructor(
    readonly status: number,
    mensagem: string,
    /** The body of the refusal. */
    readonly corpo?: unknown,
  ) {
    super(mensagem);
  }

  get semConexao(): boolean {
    return this.status === 0;
  }

  /** No other request would go either: there is no connection, or the session is over. */
  get impedeTodos(): boolean {
    return this.semConexao || this.status === 401;
  }

  /** The server did not carry the request out. Without an answer, or with an error of its own, it may have. */
  get recusado(): boolean {
    return this.status >= 400 && this.status < 500;
  }

  /** The refusal says why, as only the server itself can. Others on the way to it may refuse as well. */
  get explicado(): boolean {
    return this.recusado && mensagemDoServidor(this.corpo) !== undefined;
  }

  /** The server carried the request out, but its answer makes no sense. */
  get ilegivel(): boolean {
    return this.status >= 200 && this.status < 300;
  }
}

/** The one client for all servers. */
@Service()
export class ApiService {
  private readonly http = inject(HttpClient);

  async get<R>(url: string, opcoes?: OpcoesDaChamada): Promise<R> {
    return (await this.chama<R>('GET', url, undefined, opcoes)).body as R;
  }

  async post<R>(url: string, corpo: unknown, opcoes?: OpcoesDaChamada): Promise<R> {
    return (await this.chama<R>('POST', url, corpo, opcoes)).body as R;
  }

  async put<R>(url: string, corpo?: unknown, opcoes?: OpcoesDaChamada): Promise<R> {
    return (await this.chama<R>('PUT', url, corpo, opcoes)).body as R;
  }

  async delete<R>(url: string, opcoes?: OpcoesDaChamada): Promise<R> {
    return (await this.chama<R>('DELETE', url, undefined, opcoes)).body as R;
  }

  /** The whole answer, for those who read its headers. */
  async chama<R>(metodo: string, url: string, corpo?: unknown, opcoes: OpcoesDaChamada = {}): Promise<HttpResponse<R>> {
    const { params = {}, headers, chave, semLoader = false, comCookies, tipo = 'json', exige, sinal, insiste } = opcoes;
    // Files take as long as they take.
    const { espera = corpo instanceof Blob || corpo instanceof FormData ? 0 : ESPERA_MS } = opcoes;
    const dados = Object.entries(params).filter(([, valor]) => valor != null) as [string, string | number | boolean][];
    try {
      sinal?.throwIfAborted();
      const pedido = this.http.request<R>(metodo, url, {
        body: corpo,
        params: Object.fromEntries(dados),
        headers,
        withCredentials: comCookies,
        responseType: tipo as 'json',
        observe: 'response',
        timeout: espera || undefined,
        context: new HttpContext().set(CHAVE_DO_PEDIDO, chave).set(SEM_LOADER, semLoader),
      });
      const resposta = insiste ? pedido.pipe(deNovo(espera)) : pedido;
      const recebida = await firstValueFrom(sinal ? resposta.pipe(takeUntil(fromEvent(sinal, 'abort'))) : resposta);
      // Nobody has asked for a page: a hotspot wants its login.
      const pagina = !opcoes.pagina && recebida.headers.get('Content-Type')?.startsWith('text/html');
      if (pagina || (exige && (recebida.body as Record<string, unknown> | null)?.[exige] == null)) {
        throw new FalhaServidor(recebida.status, ILEGIVEL);
      }
      return recebida;
    } catch (erro) {
      sinal?.throwIfAborted();
      throw await falhaDe(erro, tipo, url);
    }
  }
}

/** A server that has once let the whole time pass is not waited for again. */
function deNovo<R>(espera: number): MonoTypeOperatorFunction<R> {
  const ate = Date.now() + espera;
  const delay = (erro: unknown, vez: number) =>
    erro instanceof HttpErrorResponse && erro.status === 0 && vez <= PAUSAS_MS.length && Date.now() < ate
      ? timer(PAUSAS_MS[vez - 1])
      : throwError(() => erro);
  return retry({ delay });
}

async function falhaDe(erro: unknown, tipo: OpcoesDaChamada['tipo'], url: string): Promise<unknown> {
  if (!(erro instanceof HttpErrorResponse)) return erro;
  if (erro.status === 0) return semResposta(url);
  if (erro.status < 300) return new FalhaServidor(erro.status, ILEGIVEL);
  return recusa(erro.status, tipo === 'json' ? (erro.error as unknown) : await comoJson(erro.error as BlobPart));
}

export function semResposta(url: string): FalhaServidor {
  if (!barradoSemHttps(url)) return new FalhaServidor(0, SEM_CONEXAO);
  const semHttps = `O servidor ${new URL(url).host} não usa HTTPS, e este aparelho não aceita outra conexão. Fale com a distribuidora.`;
  return new FalhaServidor(0, semHttps);
}

/** In the server's words, when it has any. */
export function recusa(status: number, corpo: unknown): FalhaServidor {
  const texto = mensagemDoServidor(corpo) ?? `O servidor respondeu com o erro ${status}.`;
  return new FalhaServidor(status, texto, corpo);
}

function mensagemDoServidor(corpo: unknown): string | undefined {
  const mensagem = (corpo as { mensagem?: unknown } | null | undefined)?.mensagem;
  return typeof mensagem === 'string' ? mensagem : undefined;
}

/** A refusal is JSON also where a file was asked for. */
async function comoJson(corpo: BlobPart): Promise<unknown> {
  try {
    return JSON.parse(await new Blob([corpo]).text());
  } catch {
    return undefined;
  }
}
