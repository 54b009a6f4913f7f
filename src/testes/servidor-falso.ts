import {
  HttpErrorResponse,
  type HttpInterceptorFn,
  type HttpRequest,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { type EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { from, mergeMap, of, throwError } from 'rxjs';
import { Rede } from '../app/public/aparelho/rede';
import { interceptaPedidos } from '../app/public/lib/zumel/zumel-jwt.interceptor';

/**
 * Answers by "METHOD address", without the query. A number is a refusal with that status; 0 is no connection. A function
 * gets the request and answers in the same way, at once or later, or with the refusal itself.
 */
export type Respostas = Record<string, unknown>;

/** All servers of the app behind its real interceptor. An address without an answer is out of reach. */
export class ServidorFalso {
  readonly pedidos: HttpRequest<unknown>[] = [];

  constructor(public respostas: Respostas = {}) {}

  /** Without it nothing new is tried. */
  aoAlcance = true;

  readonly provedores: EnvironmentProviders = makeEnvironmentProviders([
    provideHttpClient(withInterceptors([interceptaPedidos, (pedido) => this.responde(pedido)])),
    { provide: Rede, useFactory: () => Object.assign(new Rede(), { alcanca: async () => this.aoAlcance }) },
  ]);

  private responde(pedido: Parameters<HttpInterceptorFn>[0]): ReturnType<HttpInterceptorFn> {
    this.pedidos.push(pedido);
    return from(Promise.resolve(this.respostaDe(pedido))).pipe(
      mergeMap((corpo) => {
        const recusa = typeof corpo === 'number' ? new HttpErrorResponse({ status: corpo, url: pedido.url }) : corpo;
        return recusa instanceof HttpErrorResponse
          ? throwError(() => recusa)
          : of(new HttpResponse({ status: 200, body: corpo }));
      }),
    );
  }

  protected respostaDe(pedido: HttpRequest<unknown>): unknown {
    const escolhida = this.respostas[`${pedido.method} ${pedido.url}`] ?? 0;
    return typeof escolhida === 'function' ? (escolhida(pedido) as unknown) : escolhida;
  }
}
