/*
 * Plays several browser tabs within one test by swapping the content of sessionStorage and by
 * writing the shared login list straight to storage. Each test logs in, changes what a tab would
 * find there, and checks which seller and token the login then has. What follows a storage event
 * is asynchronous, so those checks are wrapped in espera.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { ANA, BETO, NO_AR, aparelhoNovo, entra, liga, salvos } from '../../../testes/login-de-teste';
import { espera } from '../../../testes/espera';
import { ApiService } from '../lib/zumel/api.service';
import { ToquesEmCurso } from '../lib/zumel/toque';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';

beforeEach(aparelhoNovo);

describe('several tabs', () => {
  /** What a tab keeps for itself, put away while another one is in front. */
  const trocaDeAba = (guardada: Record<string, string> = {}) => {
    // The spread makes a plain copy, which the clear on the next line can't empty. Handing the
    // returned copy back later puts that tab in front again.
    const desta = { ...sessionStorage } as Record<string, string>;
    sessionStorage.clear();
    for (const [chave, valor] of Object.entries(guardada)) sessionStorage.setItem(chave, valor);
    return desta;
  };

  // The second login leaves BETO in USUARIO_LOGADO. The restored tab entry still names ANA and
  // takes precedence; without an entry the lookup falls back to BETO.
  it('go on with their own sellers after a reload; a new one begins with the last', async () => {
    await entra(await liga(NO_AR), ANA);
    const primeira = trocaDeAba();
    await entra(await liga(NO_AR), BETO);
    const vendedor = async () => (await liga({})).usuarioLogado()?.dadosGerais.vendedorEscolhido;
    trocaDeAba(primeira);
    expect(await vendedor()).toEqual(ANA);
    trocaDeAba();
    expect(await vendedor()).toEqual(BETO);
  });

  /** `avisa`: this tab is awake, and hears of it. */
  const outraAbaGuarda = async (token: string, avisa = true) => {
    // Replaces the whole list by one entry, past LoginsSalvos, so the list this tab holds in
    // memory stays old until it is loaded again.
    await TestBed.inject(BaseStorageProvider).setItem([{ ...salvos()[0], token }], EmStorage.LISTA_USUARIOS);
    // Browsers send this event only to the tabs that did not write, so it has to be dispatched by
    // hand. The key bears the prefix that Capacitor gives its entries on the web.
    if (avisa) dispatchEvent(new StorageEvent('storage', { key: 'CapacitorStorage.LISTA_USUARIOS' }));
  };

  it('end their session together, and take up a new one, also after a while without any', async () => {
    const loginUtil = await liga(NO_AR);
    await entra(loginUtil, BETO);
    await outraAbaGuarda('nova');
    await espera(() => expect(loginUtil.token).toBe('nova'));
    await outraAbaGuarda('');
    await espera(() => expect(loginUtil.usuarioLogado()).toBeNull());
    // Nobody is logged in by now, so the way back leads through the tab's own entry in
    // sessionStorage, which must have outlived the end of the session.
    await outraAbaGuarda('terceira');
    await espera(() => expect(loginUtil.usuarioLogado()?.token).toBe('terceira'));
    expect(loginUtil.usuarioLogado()?.dadosGerais.vendedorEscolhido).toEqual(BETO);
  });

  it('wait for their own login after a reload too, though somebody else works in another one', async () => {
    await entra(await liga(NO_AR), BETO);
    const [ana] = salvos();
    await outraAbaGuarda('', false);
    // This login still has a token. A reload that ignored the empty token of the tab's own login
    // would start as rui.
    await TestBed.inject(BaseStorageProvider).setItem({ ...ana, login: 'rui' }, EmStorage.USUARIO_LOGADO);
    const loginUtil = await liga({});
    expect(loginUtil.usuarioLogado()).toBeNull();
    await outraAbaGuarda('nova');
    await espera(() => expect(loginUtil.usuarioLogado()).toMatchObject({ login: 'ana', token: 'nova' }));
  });

  it('do not come back while somebody logs in here', async () => {
    const loginUtil = await liga(NO_AR);
    await entra(loginUtil, BETO);
    await outraAbaGuarda('');
    await espera(() => expect(loginUtil.usuarioLogado()).toBeNull());
    let entrou!: () => void;
    // As long as this promise is open, a login counts as under way and the return from another tab
    // waits for it.
    const aqui = TestBed.inject(ToquesEmCurso).segue(new Promise<void>((pronto) => (entrou = pronto)));
    await outraAbaGuarda('nova');
    // Checking for no change would succeed at once, so the tab first gets 30 ms in which it could
    // wrongly come back.
    await new Promise((passa) => setTimeout(passa, 30));
    expect(loginUtil.usuarioLogado()).toBeNull();
    entrou();
    await aqui;
    await espera(() => expect(loginUtil.usuarioLogado()?.token).toBe('nova'));
  });

  it('ask again with the new session what the server has refused to the former one', async () => {
    // The former token gets a 401, so only a repeated request with the new one can bring the id.
    const porSessao = ({ headers }: HttpRequest<unknown>) =>
      headers.get('Authorization') === 'Bearer nova' ? { id: 1 } : 401;
    const loginUtil = await liga({ ...NO_AR, 'POST http://fabricante.test/api/x': porSessao });
    await entra(loginUtil);
    // Without an event, the new token has to be found in storage while the request is being
    // handled.
    await outraAbaGuarda('nova', false);
    const resposta = TestBed.inject(ApiService).post('http://fabricante.test/api/x', {}, { semLoader: true });
    expect(await resposta).toEqual({ id: 1 });
    expect(loginUtil.usuarioLogado()?.token).toBe('nova');
  });
});
