import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { LoaderService } from './loader.service';
import { ZumelJWTInterceptor } from './zumel-jwt.interceptor';

const CRIACAO_MS = 50;
/** An overlay fades out, and longer so on a slow phone. */
const SUMICO_MS = 500;

const passam = (ms: number) => new Promise((fim) => setTimeout(fim, ms));

let abertas: number;
let criadas: number;
let janela: { message: string };

beforeEach(() => {
  vi.useFakeTimers();
  abertas = criadas = 0;
  const create = async ({ message }: { message: string }) => {
    criadas++;
    await passam(CRIACAO_MS);
    const dismiss = async () => {
      await passam(SUMICO_MS);
      abertas--;
    };
    return (janela = Object.assign({ message }, { present: async () => abertas++, dismiss }));
  };
  TestBed.configureTestingModule({ providers: [{ provide: LoadingController, useValue: { create } }] });
});

afterEach(() => vi.useRealTimers());

it('shows nothing for a request that is over at once', async () => {
  const interceptor = TestBed.inject(ZumelJWTInterceptor);
  interceptor.showLoader();
  await vi.advanceTimersByTimeAsync(150);
  interceptor.hideLoader();
  await vi.advanceTimersByTimeAsync(2000);
  expect(criadas).toBe(0);
});

it('shows one overlay for requests that overlap, until 800 ms after the last one', async () => {
  const interceptor = TestBed.inject(ZumelJWTInterceptor);
  interceptor.showLoader();
  interceptor.showLoader();
  await vi.advanceTimersByTimeAsync(500);
  interceptor.hideLoader();
  await vi.advanceTimersByTimeAsync(1000);
  interceptor.hideLoader();
  await vi.advanceTimersByTimeAsync(700);
  expect([criadas, abertas]).toEqual([1, 1]);
  await vi.advanceTimersByTimeAsync(200 + SUMICO_MS);
  expect(abertas).toBe(0);
});

it('shows the next overlay once the former has gone, and only if there is still work', async () => {
  const loader = TestBed.inject(LoaderService);
  const trabalha = async (ms: number) => {
    loader.showLoader();
    await vi.advanceTimersByTimeAsync(ms);
  };
  await trabalha(300);
  loader.hideLoader();
  await trabalha(SUMICO_MS - 100);
  expect([criadas, abertas]).toEqual([1, 1]);
  await vi.advanceTimersByTimeAsync(200);
  expect([criadas, abertas]).toEqual([2, 1]);
  loader.hideLoader();
  await trabalha(300);
  loader.hideLoader();
  await vi.advanceTimersByTimeAsync(2 * SUMICO_MS);
  expect([criadas, abertas]).toEqual([2, 0]);
});

it('closes an overlay that was still being made when the work ended', async () => {
  const loader = TestBed.inject(LoaderService);
  loader.showLoader();
  await vi.advanceTimersByTimeAsync(200);
  loader.hideLoader();
  await vi.advanceTimersByTimeAsync(1000);
  expect([criadas, abertas]).toEqual([1, 0]);
});

it('says what takes long, also where the overlay is there already, and no longer than it takes', async () => {
  const loader = TestBed.inject(LoaderService);
  loader.showLoader();
  await vi.advanceTimersByTimeAsync(300);
  const busca = loader.durante(() => passam(1000), 'Buscando a sua posição.');
  await vi.advanceTimersByTimeAsync(500);
  expect(janela.message).toBe('Buscando a sua posição.');
  await vi.advanceTimersByTimeAsync(500);
  await busca;
  expect(janela.message).toBe('Carregando...');
});
