/*
 * Runs the login from server answer to open seller database, and checks what survives a restart.
 * Each test calls liga with the answers its server will give, logs in through entra, and then
 * reads signals, providers or the saved logins. A second liga within a test stands for a new start
 * of the app on the same device, so what it finds must come from storage. Passing an empty object
 * there means nothing can be fetched. Several tests change the answers after liga, which works
 * only while they are looked up at request time.
 */
import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import {
  ANA,
  BETO,
  LOGIN,
  NO_AR,
  aparelhoNovo,
  conta,
  dadosGerais,
  entra,
  liga,
  recebeTitulo,
  salvos,
} from '../../../testes/login-de-teste';
import { espera } from '../../../testes/espera';
import type { Respostas } from '../../../testes/servidor-falso';
import type { PedidoTempModel } from '../../md-brivalo/model/pedido.model';
import { EnvioDeRecebimentos } from '../../md-brivalo/pages/titulo/recebimento/envio-de-recebimentos';
import { PedidoTempUtil } from '../../md-brivalo/repositories/pedido-temp.util';
import { ApiService } from '../lib/zumel/api.service';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { SQLiteBrivaloProvider } from '../providers/sqlite-brivalo.provider';
import { CargaInicialUtil } from './carga-inicial.util';
import { ExternoUtil } from './externo.util';
import { ValidaFlagsUtil } from './valida-flags.util';

// Stored logins outlive a liga within one test, so the device has to be renewed between tests, or
// counts such as the single saved login further down would depend on test order.
beforeEach(aparelhoNovo);

it('starts without a connection as the last login left it, flags included', async () => {
  await entra(await liga(NO_AR), BETO);
  // With no answers to fetch, the seller, the database name and the flags below can only be what
  // the first login stored.
  const loginUtil = await liga({});
  expect(loginUtil.usuarioLogado()?.dadosGerais.vendedorEscolhido).toEqual(BETO);
  expect(TestBed.inject(SQLiteBrivaloProvider)).toMatchObject({
    nomeDataBase: '58_12_zeriviri_brivalo.db',
    dbReady: true,
  });
  expect(TestBed.inject(ValidaFlagsUtil)).toMatchObject({ casasDecimais: 3, usaFaixa: true, validaEstoque: true });
});

it('works with changed flags from the next login on, and a flag taken away is off', async () => {
  await entra(await liga(NO_AR));
  const loginUtil = await liga({});
  await loginUtil.logoutTelevendas();
  // This configuration leaves usaFaixa out. The expected false shows that entra replaces the
  // stored flags as a whole instead of merging them into the former ones.
  await entra(await liga({ ...NO_AR, 'GET http://nuvem.test/appConfig/acme.json': conta({ casasDecimais: 4 }) }));
  expect(TestBed.inject(ValidaFlagsUtil)).toMatchObject({ casasDecimais: 4, usaFaixa: false });
});

it('changes the seller together with his database, into which no order of the former one is written', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil);
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  expect(banco.nomeDataBase).toBe('57_12_zeriviri_brivalo.db');
  const { pedidoTemp } = TestBed.inject(PedidoTempUtil);
  // An order left open in memory would be saved into the next seller's database, over the order
  // with the same number there. That is why abre drops open work before it opens the other
  // databases.
  pedidoTemp.set({ id: 1 } as PedidoTempModel);
  const usuario = loginUtil.usuarioLogado();
  if (usuario) await loginUtil.escolheVendedor(usuario, BETO);
  expect(banco.nomeDataBase).toBe('58_12_zeriviri_brivalo.db');
  expect(pedidoTemp()).toBeUndefined();
  expect(TestBed.inject(CargaInicialUtil).dadosGerais.vendedorEscolhido).toEqual(BETO);
});

it('opens one seller after the other, though the way to the first one is slow', async () => {
  const respostas = { ...NO_AR };
  const loginUtil = await liga(respostas);
  await entra(loginUtil);
  // Only Beto is delayed. Ana's entry is undefined, which setTimeout treats as 0, so without the
  // queue in naVez her change would finish first and Beto's, 30 ms later, would win.
  const demora = { [BETO.vendedorId]: 30 } as Record<number, number>;
  // The delay sits in the token request because abre awaits it before opening the databases, so a
  // change is held up halfway.
  respostas[`POST ${TestBed.inject(ExternoUtil).endpointServidor}/authToken`] = async ({
    body,
  }: HttpRequest<unknown>) => {
    await new Promise((passa) => setTimeout(passa, demora[(body as { vendedorLogado: number }).vendedorLogado]));
    return [{ token: 'web' }];
  };
  const [ana] = salvos();
  await Promise.all([BETO, ANA].map((vendedor) => loginUtil.escolheVendedor(ana, vendedor)));
  expect(loginUtil.usuarioLogado()?.dadosGerais.vendedorEscolhido).toEqual(ANA);
  expect(TestBed.inject(CargaInicialUtil).dadosGerais.vendedorEscolhido).toEqual(ANA);
  expect(TestBed.inject(SQLiteBrivaloProvider).nomeDataBase).toBe('57_12_zeriviri_brivalo.db');
});

it('notes an answer at the seller whose receipt was sent, though he changes before it comes', async () => {
  // The promise executor runs at once, so responde is set before anyone can call it, which the
  // compiler cannot see.
  let responde!: (corpo: unknown) => void;
  const resposta = new Promise((chega) => (responde = chega));
  const loginUtil = await liga({ ...NO_AR, 'POST http://fabricante.test/api/titulo/recebimento': () => resposta });
  // Reads from whichever database is open at the time of the call, so the same query shows Beto's
  // receipts first and Ana's later.
  const recebidos = async () =>
    TestBed.inject(SQLiteBrivaloProvider).findGeneric('SELECT id, enviado FROM recebimento_titulos_cliente');
  await entra(loginUtil, BETO);
  await recebeTitulo();
  await entra(loginUtil, ANA);
  // Both sellers now hold a receipt with id 1. A mark written to the wrong database would
  // therefore hit Beto's row and show up below.
  await recebeTitulo();
  const envio = TestBed.inject(EnvioDeRecebimentos).enviaGuardados();
  // Not awaited yet, because the answer to the sending is held back until responde. The 20 ms let
  // the change get under way first.
  const troca = entra(loginUtil, BETO);
  await new Promise((passa) => setTimeout(passa, 20));
  responde({ id: 1 });
  await Promise.all([envio, troca]);
  expect(await recebidos()).toEqual([{ id: 1, enviado: 0 }]);
  await entra(loginUtil, ANA);
  expect(await recebidos()).toEqual([{ id: 1, enviado: 1 }]);
});

it('asks for the password after a logout, also when the app was started again', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil);
  await loginUtil.logoutTelevendas();
  const depois = await liga({});
  expect(depois.usuarioLogado()).toBeNull();
  // The login stays in the list with an empty token, so it can still be picked but needs its
  // password.
  expect(salvos()).toMatchObject([{ login: 'ana', token: '' }]);
});

it('asks only the login for its password whose session the server has ended', async () => {
  const respostas: Respostas = { ...NO_AR, 'POST http://fabricante.test/api/x': 401 };
  const loginUtil = await liga(respostas);
  await loginUtil.escolheVendedor(await loginUtil.entra('acme', 'rui', 'senha'), BETO);
  // perdeSessao picks the logins to end by comparing tokens. Ana needs a token different from
  // Rui's, or his session would be ended with hers.
  respostas['POST http://fabricante.test/api/usuarioConta/login'] = { token: 'de-ana'.repeat(20) };
  await entra(loginUtil);
  await expect(TestBed.inject(ApiService).post('http://fabricante.test/api/x', {})).rejects.toThrow();
  // The rejected request does not wait for the logout. usuarioLogado turns null only after the
  // saved tokens were emptied, so the list can be read safely after this.
  await espera(() => expect(loginUtil.usuarioLogado()).toBeNull());
  expect(salvos().map(({ login, token }) => [login, token !== ''])).toEqual([
    ['ana', false],
    ['rui', true],
  ]);
});

it('comes back to a saved login without a connection when only the account was changed', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil, BETO);
  await loginUtil.trocaDeConta();
  const depois = await liga({});
  expect(depois.usuarioLogado()).toBeNull();
  const [ana] = salvos();
  // The saved entry still has its token, and a failed request for the web token is only logged, so
  // no server is needed.
  await depois.escolheVendedor(ana, ana.dadosGerais.vendedorEscolhido);
  expect(depois.usuarioLogado()).toMatchObject({ login: 'ana', dadosGerais: { vendedorEscolhido: BETO } });
});

it('stores no session that could be read', async () => {
  await entra(await liga(NO_AR));
  // Checked first, since with nothing stored the search below would pass without proving anything.
  expect(salvos()).toHaveLength(1);
  expect(JSON.stringify({ ...localStorage })).not.toContain('sessao-secreta');
});

it('refuses a login that has no seller yet, and stores nothing of it', async () => {
  const respostas = { ...NO_AR };
  const loginUtil = await liga(respostas);
  await entra(loginUtil);
  await loginUtil.trocaDeConta();
  respostas[LOGIN] = dadosGerais({ usuarioVendedores: [], vendedorEscolhido: undefined });
  // entra throws before it stores the flags, and saving the login is left to escolheVendedor,
  // which is never reached.
  await expect(loginUtil.entra('acme', 'rui', 'senha')).rejects.toThrow('Seu login ainda não tem um vendedor.');
  await liga({});
  expect(salvos()).toMatchObject([{ login: 'ana' }]);
});

it('opens the login screen, not an empty page, with a login that was stored without a seller', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil);
  const [ana] = salvos();
  // Such an entry cannot be opened: abre reads vendedorId from the chosen seller and would throw
  // on undefined.
  const rui = { ...ana, login: 'rui', dadosGerais: { ...ana.dadosGerais, vendedorEscolhido: undefined } };
  const storage = TestBed.inject(BaseStorageProvider);
  await storage.setItem(rui, EmStorage.USUARIO_LOGADO);
  await storage.setItem([rui, ana], EmStorage.LISTA_USUARIOS);
  sessionStorage.clear();
  const depois = await liga({});
  // Only the unusable login is dropped. Ana's stays in the list, ready to be chosen.
  expect([depois.usuarioLogado(), salvos().map(({ login }) => login)]).toEqual([null, ['ana']]);
});
