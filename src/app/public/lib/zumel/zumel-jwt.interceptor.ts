import {
  HttpErrorResponse,
  type HttpEvent,
  type HttpHandlerFn,
  type HttpInterceptorFn,
  type HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { inject, Injector, Service } from '@angular/core';
import { catchError, defer, finalize, type Observable, switchMap, tap, throwError } from 'rxjs';
import { ConexaoUtil } from '../../conta/conexao.util';
import { CargaInicialUtil } from '../../conta/carga-inicial.util';
import { ExternoUtil } from '../../conta/externo.util';
import { DireitosDoLogin } from '../../conta/direitos-do-login';
import { LoginUtil } from '../../conta/login.util';
import { mesmoLogin, type UsuarioLogado } from '../../conta/logins-salvos';
import { OutrasAbas } from '../../conta/outras-abas';
import { APP_CONFIG_DEFAULT } from '../../perfil';
import { CHAVE_DO_PEDIDO, SEM_LOADER } from './api.service';
import { fraseDeSeguranca } from './assinatura';
import { LoaderService } from './loader.service';
import { MessageService } from './message.service';

type Destino = 'api' | 'gateway';

const SEM_SESSAO = /\/(api\/usuarioConta\/login|open\/)/;
/** Where both servers share an address; a refused renewal must not wait for itself. */
const RENOVACAO = /\/api\/tokentovtx\//;
/** Asked to find out why another request was refused. */
const SOBRE_O_LOGIN = /\/api\/usuarioConta\//;
const PAGINA_DE_TABELA = ['size', 'totalPages', 'sqlCreateTable', 'timeTotal'];
const BANCO_INTEIRO = ['mensagem', 'dbName'];

/** What every request of the app passes through. */
@Service()
export class ZumelJWTInterceptor {
  private readonly externoUtil = inject(ExternoUtil);
  private readonly loaderService = inject(LoaderService);
  private readonly assinatura = inject(APP_CONFIG_DEFAULT).assinatura;
  /** The login needs requests and requests need the login, so these are looked up while a request runs. */
  private readonly injector = inject(Injector);
  private renovacao?: Promise<void>;

  intercept(pedido: HttpRequest<unknown>, proximo: HttpHandlerFn): Observable<HttpEvent<unknown>> {
    const destino = this.destino(pedido);
    if (!destino) return proximo(pedido);
    const comLoader = !pedido.context.get(SEM_LOADER);
    if (comLoader) this.showLoader();
    return this.envia(pedido, proximo, destino).pipe(
      // The gateway's token may have ended while the app was open.
      catchError((erro: unknown) =>
        destino === 'gateway' && recusouCom(erro, 403) && !RENOVACAO.test(pedido.url)
          ? defer(() => this.renovaGateway()).pipe(switchMap(() => this.envia(pedido, proximo, destino)))
          : throwError(() => erro),
      ),
      catchError((erro: unknown) => {
        // The seller may not be this login's any more.
        if (recusouCom(erro, 403) && !SOBRE_O_LOGIN.test(pedido.url)) {
          void this.injector.get(DireitosDoLogin).atualiza();
        }
        return throwError(() => erro);
      }),
      tap((evento) => this.setLocalStorage(evento)),
      finalize(() => comLoader && this.hideLoader()),
    );
  }

  showLoader(): void {
    this.loaderService.showLoader();
  }

  /** The next request may follow at once, and then keeps the overlay. */
  hideLoader(): void {
    setTimeout(() => this.loaderService.hideLoader(), this.loaderService.aberto ? 800 : 0);
  }

  /** The headers of a table page, as texts, for those who look them up later. */
  setLocalStorage(evento: HttpEvent<unknown>): void {
    if (!(evento instanceof HttpResponse)) return;
    const guarda = (nomes: string[]) => nomes.forEach((n) => localStorage.setItem(n, String(evento.headers.get(n))));
    if (evento.headers.get('sqlCreateTable')) guarda(PAGINA_DE_TABELA);
    if (evento.headers.get('dbName')) guarda(BANCO_INTEIRO);
  }

  presentToast(mensagem: string): Promise<void> {
    return this.injector.get(MessageService).usaToast(mensagem, 'danger');
  }

  private envia(
    pedido: HttpRequest<unknown>,
    proximo: HttpHandlerFn,
    destino: Destino,
  ): Observable<HttpEvent<unknown>> {
    const preparado = this.prepara(pedido, destino);
    const usuario = this.injector.get(LoginUtil).usuarioLogado();
    return proximo(preparado).pipe(
      catchError((erro: unknown) => {
        const sessao = preparado.headers.get('Authorization');
        if (!recusouCom(erro, 401) || !sessao) return throwError(() => erro);
        return defer(() => this.temOutraSessao(sessao, usuario)).pipe(
          switchMap((outra) => (outra ? this.envia(pedido, proximo, destino) : throwError(() => erro))),
        );
      }),
    );
  }

  /** Once for all requests that are refused together. */
  private renovaGateway(): Promise<void> {
    return (this.renovacao ??= this.injector
      .get(ConexaoUtil)
      .refreshTokenVtx(this.injector.get(CargaInicialUtil).dadosGerais)
      .finally(() => (this.renovacao = undefined)));
  }

  /** Only our server and the account's gateway get the app's own headers. */
  private destino(pedido: HttpRequest<unknown>): Destino | undefined {
    if (pedido.params.get('isHeader') === 'no') return undefined;
    const { enderecoVtx } = this.injector.get(CargaInicialUtil);
    if (enderecoVtx && pedido.url.startsWith(enderecoVtx)) return 'gateway';
    return pedido.url.startsWith(this.externoUtil.ipZeltTecnologia) ? 'api' : undefined;
  }

  private prepara(pedido: HttpRequest<unknown>, destino: Destino): HttpRequest<unknown> {
    const setHeaders: Record<string, string> = {};
    const chave = pedido.context.get(CHAVE_DO_PEDIDO);
    if (chave) setHeaders['Idempotency-Key'] = chave;
    const token = this.injector.get(LoginUtil).token;
    if (token && !SEM_SESSAO.test(pedido.url)) {
      setHeaders['Authorization'] = `Bearer ${token}`;
      setHeaders['x-frase-sec'] = fraseDeSeguranca(token, this.assinatura);
      const tokenToVtx = this.injector.get(CargaInicialUtil).dadosGerais?.tokenToVtx;
      if (destino === 'gateway' && tokenToVtx) setHeaders['x-token-vtx'] = tokenToVtx;
    }
    return pedido.clone({ setHeaders, body: comDatasDeslocadas(pedido.body) });
  }

  /**
   * Whether the login goes on with a session that another tab has opened. Otherwise it ends: several requests may fail
   * together, and some after the login has changed, so that only the first of its session counts.
   */
  private async temOutraSessao(sessao: string, usuario: UsuarioLogado | null): Promise<boolean> {
    const loginUtil = this.injector.get(LoginUtil);
    await this.injector.get(OutrasAbas).segue();
    if (sessao === `Bearer ${loginUtil.token}`) {
      void this.presentToast('Sua sessão terminou. Entre de novo.');
      void loginUtil.perdeSessao();
      return false;
    }
    const agora = loginUtil.usuarioLogado();
    return usuario !== null && agora !== null && mesmoLogin(usuario, agora);
  }
}

export const interceptaPedidos: HttpInterceptorFn = (pedido, proximo) =>
  inject(ZumelJWTInterceptor).intercept(pedido, proximo);

function recusouCom(erro: unknown, status: number): boolean {
  return erro instanceof HttpErrorResponse && erro.status === status;
}

function comDatasDeslocadas(corpo: unknown): unknown {
  if (typeof corpo !== 'object' || corpo === null || corpo instanceof FormData || corpo instanceof Blob) return corpo;
  const copia: unknown = structuredClone(corpo);
  convertDates(copia);
  return copia;
}

/** Moves the date-times after 12:59 by the device's offset from UTC, each once. Texts that look like dates stay. */
function convertDates(corpo: unknown): void {
  if (typeof corpo !== 'object' || corpo === null) return;
  const membros = corpo as Record<string, unknown>;
  for (const [nome, valor] of Object.entries(membros)) {
    if (!(valor instanceof Date)) convertDates(valor);
    else if (valor.getHours() > 12) membros[nome] = new Date(valor.getTime() - valor.getTimezoneOffset() * 60_000);
  }
}
