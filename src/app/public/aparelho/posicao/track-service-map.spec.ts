/*
 * Tests `TrackServiceMap` together with the real `EnviaPosicoes`; only the reading of the position
 * and the post to the server are replaced, by `atual` and `post`. Each test starts with a good
 * reading at `SE`, a server that accepts, and a seller who must be within 100 metres of the
 * client. The tests cover the distance, failed and late readings, and the positions that wait for
 * the next sending.
 */
import { TestBed } from '@angular/core/testing';
import { CargaInicialUtil, type DadosGerais } from '../../conta/carga-inicial.util';
import { ValidaFlagsUtil } from '../../conta/valida-flags.util';
import { ApiService, FalhaServidor } from '../../lib/zumel/api.service';
import { FalhaAparelho } from '../falha-aparelho';
import { EnviaPosicoes } from './envia-posicoes';
import { PosicaoService, type Posicao } from './posicao';
import { TrackServiceMap } from './track-service-map';
import { espera } from '../../../../testes/espera';

const SE = { latitude: -23.55052, longitude: -46.633308 };
const lida = (ponto = SE): Posicao => ({ coords: { ...ponto, accuracy: 8 } });

describe('TrackServiceMap', () => {
  // Made once for all tests, so `beforeEach` has to reset both the calls and the answers.
  const atual = vi.fn<PosicaoService['atual']>();
  const post = vi.fn<ApiService['post']>();
  let track: TrackServiceMap;

  beforeEach(() => {
    // No test may find what an earlier one has stored.
    localStorage.clear();
    atual.mockReset().mockResolvedValue(lida());
    post.mockReset().mockResolvedValue({});
    TestBed.configureTestingModule({
      providers: [
        { provide: PosicaoService, useValue: { atual } },
        { provide: ApiService, useValue: { post } },
      ],
    });
    track = TestBed.inject(TrackServiceMap);
    // The radius in metres. Of the measured cases only the same place lies within it; the nearest
    // other one is 111 metres away.
    TestBed.inject(ValidaFlagsUtil).define({ distanciaVendedorClienteAgenda: 100 });
    TestBed.inject(CargaInicialUtil).dadosGerais = {
      contaId: 12,
      isDesabilitaGps: false,
      vendedorEscolhido: { vendedorId: 57 },
      usuarioVendedores: [{ vendedorId: 57 }],
    } as DadosGerais;
  });

  // A degree of latitude is about 111,195 metres, so a thousandth makes 111. Across the date line
  // the longitudes differ by 359.998 degrees, yet the way is only 0.002 degrees, or 222 metres.
  it.each([
    { caso: 'one thousandth of a degree north', cliente: { ...SE, latitude: -23.54952 }, metros: 111 },
    { caso: 'the same place', cliente: SE, metros: 0 },
    { caso: 'Rio de Janeiro', cliente: { latitude: -22.906847, longitude: -43.172897 }, metros: 360_750 },
    {
      caso: 'across the date line',
      de: { latitude: 0, longitude: 179.999 },
      cliente: { latitude: 0, longitude: -179.999 },
      metros: 222,
    },
  ])('measures the way to $caso', ({ de = SE, cliente, metros }) => {
    track.getPositionVendedorClienteAgenda(de.latitude, de.longitude, cliente.latitude, cliente.longitude);
    const { distancia, estaNoLocal, informacao } = track.posicaoAtualVendedorCliente;
    // Half a percent either way is what `distancia` promises. For the same place it leaves no
    // room: the result must be 0.
    expect(distancia).toBeGreaterThanOrEqual(metros * 0.995);
    expect(distancia).toBeLessThanOrEqual(metros * 1.005);
    expect(estaNoLocal).toBe(metros <= 100);
    expect(informacao).toBe(
      metros <= 100
        ? 'Você está no raio aceitável de 100 metros do cliente!'
        : 'Sua posição não está de acordo com a do cliente!',
    );
  });

  it('blames the phone, not the seller, for a place that is only approximate', async () => {
    atual.mockResolvedValue({ coords: { ...SE, accuracy: 2000 } });
    // 0.012 degrees north, about 1,334 metres: outside the radius, but less than the 2,000 metres
    // by which the reading may be wrong.
    const cliente = { ...SE, latitude: -23.53852 };
    expect(await track.registraPosicao({ cliente })).toMatchObject({
      estaNoLocal: false,
      informacao: expect.stringContaining('erro de até 2.000 metros. Permita a localização exata'),
    });
  });

  it('forgets the old position when the permission is refused', async () => {
    await track.localizacaoAtualDispositivo();
    expect(track.position).toEqual(lida());
    atual.mockRejectedValue(new FalhaAparelho('gpsNegado'));
    // Does not reject when the reading fails; the cause is found in `falha` afterwards.
    await track.localizacaoAtualDispositivo();
    expect(track.position).toBeNull();
    expect(track.falha?.motivo).toBe('gpsNegado');
  });

  it('gives up after 30 seconds, and a late answer no longer counts', async () => {
    vi.useFakeTimers();
    try {
      let responde: (posicao: Posicao) => void = () => undefined;
      // Hands the resolver to the test, which can then answer when it likes.
      atual.mockReturnValue(new Promise((pronto) => (responde = pronto)));
      const leitura = track.localizacaoAtualDispositivo();
      // The replaced `atual` has no time limit of its own, so only one inside `TrackServiceMap`
      // can end this reading.
      await vi.advanceTimersByTimeAsync(30_000);
      await leitura;
      responde(lida());
      await vi.runAllTimersAsync();
      expect(track.position).toBeNull();
      expect(track.falha?.motivo).toBe('gpsSemSinal');
    } finally {
      // In `finally`, so that a failed expectation does not leave the next tests with a stopped
      // clock.
      vi.useRealTimers();
    }
  });

  it('keeps nothing without a position, and 0 and 0 for a user without GPS', async () => {
    const guarda = vi.fn(() => Promise.resolve());
    atual.mockRejectedValue(new FalhaAparelho('gpsDesligado'));
    expect(await track.registraPosicao({ guarda })).toBeUndefined();
    expect(guarda).not.toHaveBeenCalled();

    TestBed.inject(CargaInicialUtil).dadosGerais.isDesabilitaGps = true;
    // `atual` still rejects here, so the zeros cannot come from a reading. With GPS disabled,
    // `guarda` is called all the same.
    await track.registraPosicao({ cliente: SE, guarda });
    expect(guarda).toHaveBeenCalledWith(
      expect.objectContaining({ latitudeUsuario: 0, longitudeUsuario: 0, estaNoLocal: false }),
      0,
    );
    // Holds for both halves: neither a failed reading nor the zeros go to the server.
    expect(post).not.toHaveBeenCalled();
  });

  it('sends a position that did not get through with the next one', async () => {
    // Only the first post fails; the next falls back to the answer set in `beforeEach`.
    post.mockRejectedValueOnce(new FalhaServidor(0, 'Sem conexão'));
    await track.registraPosicao({ cliente: SE });
    await track.registraPosicao({ cliente: SE });
    // The sending may still be under way when `registraPosicao` is done, hence the wait.
    await espera(() => expect(post).toHaveBeenCalledTimes(2));
    // The first post carries its own position, the second that one again and the new one.
    expect(post.mock.calls.map(([, corpo]) => (corpo as unknown[]).length)).toEqual([1, 2]);
    // The one that waited comes first. The empty object only asks for a second entry, whatever it
    // holds.
    expect(post.mock.calls[1][1]).toMatchObject([{ vendedorId: 57, latitude: SE.latitude, precisao: 8 }, {}]);
  });

  it('forgets where a seller was when he leaves the device', async () => {
    post.mockRejectedValueOnce(new FalhaServidor(0, 'Sem conexão'));
    await track.registraPosicao({ cliente: SE });
    // Account and seller as set in `beforeEach`. It takes its turn in the same queue as the
    // sendings, so it cannot cut into one that is still running.
    await TestBed.inject(EnviaPosicoes).esquece(12, 57);
    await track.registraPosicao({ cliente: SE });
    await espera(() => expect(post).toHaveBeenCalledTimes(2));
    // Without `esquece` there would be two, as in the test before.
    expect(post.mock.calls[1][1]).toHaveLength(1);
  });
});
