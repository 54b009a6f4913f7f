/*
 * Tests that `PosicaoService` turns the error codes of browser and phone into a `motivo`, by way
 * of a stubbed `navigator.geolocation` that fails at once.
 */
import { TestBed } from '@angular/core/testing';
import { PosicaoService } from './posicao';

describe('PosicaoService', () => {
  afterEach(() => vi.unstubAllGlobals());

  // The codes 2, 3 and "OS-PLUG-GLOC-0010" are not in `CAUSAS`, so they show the fallback
  // "gpsSemSinal".
  it.each([
    { caso: 'a browser that may not tell', code: 1, motivo: 'gpsNegado' },
    { caso: 'a browser without a signal', code: 2, motivo: 'gpsSemSinal' },
    { caso: 'a browser that took too long', code: 3, motivo: 'gpsSemSinal' },
    { caso: 'a phone that may not tell', code: 'OS-PLUG-GLOC-0003', motivo: 'gpsNegado' },
    { caso: 'a phone with its GPS off', code: 'OS-PLUG-GLOC-0007', motivo: 'gpsDesligado' },
    { caso: 'a phone that took too long', code: 'OS-PLUG-GLOC-0010', motivo: 'gpsSemSinal' },
  ])('names the cause for $caso', async ({ code, motivo }) => {
    // The second argument is the callback for errors; the one for success is never called.
    const getCurrentPosition = (_: unknown, falhou: (erro: object) => void) => falhou({ code });
    vi.stubGlobal('navigator', { geolocation: { getCurrentPosition } });
    await expect(TestBed.inject(PosicaoService).atual()).rejects.toMatchObject({ motivo });
  });
});
