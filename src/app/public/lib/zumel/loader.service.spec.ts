import { TestBed } from '@angular/core/testing';
import { LoadingController } from '@ionic/angular/loading-controller';
import { LoaderService } from './loader.service';
import { ZumelJWTInterceptor } from './zumel-jwt.interceptor';

let abertas: number;
let criadas: number;

beforeEach(() => {
  vi.useFakeTimers();
  abertas = criadas = 0;
  const create = async () => {
    criadas++;
    return { present: async () => abertas++, dismiss: async () => abertas-- };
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
  await vi.advanceTimersByTimeAsync(200);
  expect(abertas).toBe(0);
});

it('closes an overlay that was still being made when the work ended', async () => {
  const loader = TestBed.inject(LoaderService);
  loader.showLoader();
  vi.advanceTimersByTime(200);
  loader.hideLoader();
  await vi.advanceTimersByTimeAsync(1000);
  expect([criadas, abertas]).toEqual([1, 0]);
});
