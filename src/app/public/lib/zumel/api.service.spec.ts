/*
 * Checks how ApiService turns answers of the server into results or errors. An interceptor that
 * never calls the next handler plays the server, so no request leaves the test. The first tests
 * cover refusals and answers that are no use to the caller; the last group counts the tries of a
 * request that insists, on fake timers.
 */
import {
  HttpErrorResponse,
  HttpHeaders,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { mergeMap, of, throwError, timer } from 'rxjs';
import { ApiService, type OpcoesDaChamada } from './api.service';

const recusa = { mensagem: 'A tabela não existe.' };
/**
 * The same JSON in each row's form, because Angular hands over the body of an error in the type
 * that was asked for. The message must be found in all four.
 */
const texto = JSON.stringify(recusa);

it.each([
  { tipo: 'json', error: recusa },
  { tipo: 'arraybuffer', error: new TextEncoder().encode(texto).buffer },
  { tipo: 'blob', error: new Blob([texto]) },
  { tipo: 'text', error: texto },
] as const)("tells a refusal in the server's words where $tipo was asked for", async ({ tipo, error }) => {
  const recusado = () => throwError(() => new HttpErrorResponse({ status: 404, error }));
  TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([recusado]))] });
  const pedido = TestBed.inject(ApiService).get('http://fabricante.test/x', { tipo });
  await expect(pedido).rejects.toMatchObject({ status: 404, message: recusa.mensagem });
});

it.each([
  { caso: 'no answer at all', body: null },
  { caso: 'an empty object', body: {} },
  { caso: 'a text of somebody else', body: 'ok' },
])('$caso is no success where a number has to come back', async ({ body }) => {
  const responde = () => of(new HttpResponse({ status: 200, body }));
  TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([responde]))] });
  // `exige` names the field that the answer must hold. Each of the bodies comes with status 200,
  // so the status alone would let them pass.
  const pedido = TestBed.inject(ApiService).post('http://fabricante.test/x', {}, { exige: 'id' });
  // Not a refusal by the server, but an answer that cannot be used; callers can tell the two apart
  // by these flags.
  await expect(pedido).rejects.toMatchObject({ recusado: false, ilegivel: true });
});

it('the login page of a hotspot is no picture', async () => {
  // Status and blob look like a success; this header shows that it is a web page instead of a
  // picture.
  const headers = new HttpHeaders({ 'Content-Type': 'text/html; charset=utf-8' });
  const responde = () => of(new HttpResponse({ status: 200, body: new Blob(['<html>']), headers }));
  TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([responde]))] });
  const pedido = TestBed.inject(ApiService).get('http://fabricante.test/x.png', { tipo: 'blob' });
  await expect(pedido).rejects.toMatchObject({ ilegivel: true });
});

describe('a request that insists', () => {
  // Angular reports a request that got no answer with status 0.
  const semResposta = new HttpErrorResponse({ status: 0 });
  let pedidos = 0;

  /** Each try takes a second. */
  function pede(respostas: HttpErrorResponse[], opcoes: OpcoesDaChamada = {}) {
    pedidos = 0;
    const responde = () => {
      // Counts the try and picks its outcome in one step. Past the end of the list there is no
      // failure, so the try succeeds: with three failures the fourth try answers 'ok'.
      const falha = respostas[pedidos++];
      return timer(1000).pipe(
        mergeMap(() => (falha ? throwError(() => falha) : of(new HttpResponse({ status: 200, body: 'ok' })))),
      );
    };
    TestBed.configureTestingModule({ providers: [provideHttpClient(withInterceptors([responde]))] });
    return TestBed.inject(ApiService)
      .get('http://fabricante.test/x', { insiste: true, ...opcoes })
      .catch((erro: unknown) => erro);
  }

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // Nine failures are more than it will take: it stops after the fourth try and passes on the last
  // error. A status of 500 is an answer, so it is not asked again.
  it.each([
    { caso: 'goes again until an answer comes', respostas: Array(3).fill(semResposta), vezes: 4, fim: 'ok' },
    { caso: 'gives up at last', respostas: Array(9).fill(semResposta), vezes: 4, fim: { status: 0 } },
    { caso: 'takes a refusal', respostas: [new HttpErrorResponse({ status: 500 })], vezes: 1, fim: { status: 500 } },
    {
      caso: 'waits once for a server that never answers',
      respostas: [semResposta],
      espera: 1000,
      vezes: 1,
      fim: { status: 0 },
    },
  ])('$caso', async ({ respostas, espera, vezes, fim }) => {
    // In the last row `espera` is as long as one try takes. A second try would find the list empty
    // and end in 'ok', so status 0 shows that there was none.
    const resposta = pede(respostas, { espera });
    // Also runs timers that are set only along the way, such as the pauses between tries.
    await vi.runAllTimersAsync();
    expect(await resposta).toEqual(typeof fim === 'string' ? fim : expect.objectContaining(fim));
    expect(pedidos).toBe(vezes);
  });

  it('ends in its pause when it is cancelled', async () => {
    const cancelamento = new AbortController();
    const resposta = pede([semResposta], { sinal: cancelamento.signal });
    // The first try fails at 1000 ms, so 1500 ms falls into the pause before the second.
    await vi.advanceTimersByTimeAsync(1500);
    cancelamento.abort();
    expect(await resposta).toMatchObject({ name: 'AbortError' });
    // Lets any timer left over run out, so a try that still came after the abort would be counted.
    await vi.runAllTimersAsync();
    expect(pedidos).toBe(1);
  });
});
