import type { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { PedidoTempModel } from '../../md-brivalo/model/pedido.model';
import { EnvioDeRecebimentos } from '../../md-brivalo/pages/titulo/recebimento/envio-de-recebimentos';
import { PedidoTempUtil } from '../../md-brivalo/util/pedido-temp.util';
import { DriverMemoria } from '../../../testes/driver-memoria';
import { type Respostas, ServidorFalso } from '../../../testes/servidor-falso';
import { html } from '../lib/zumel/html';
import { MessageService, type Pergunta } from '../lib/zumel/message.service';
import { BaseStorageProvider, EmStorage } from '../providers/base-storage.provider';
import { DriverSqlite } from '../providers/banco/driver-sqlite';
import { SQLiteBrivaloProvider } from '../providers/sqlite-brivalo.provider';
import type { DadosGerais } from './carga-inicial.util';
import { CargaInicialUtil } from './carga-inicial.util';
import { DateUtil } from '../util/date.util';
import { LoginUtil } from './login.util';
import { TrabalhoDeixado } from './trabalho-deixado';
import { ValidaFlagsUtil } from './valida-flags.util';

const ANA = { vendedorId: 57, vendedorNome: 'Ana', usuarioId: 157 };
const BETO = { vendedorId: 58, vendedorNome: 'Beto', usuarioId: 158 };
const SESSAO = 'sessao-secreta'.repeat(10);

const conta = (flags = {}) => ({ idConta: 12, identificadorConta: 'acme', nome: 'Acme', flags });
const dadosGerais = (dados: Partial<DadosGerais> = {}) => ({
  contaId: 12,
  identificadorConta: 'acme',
  usuarioNome: 'Ana',
  usuarioVendedores: [ANA, BETO],
  vendedorEscolhido: ANA,
  diasTrabalho: [],
  ...dados,
});
const LOGIN = 'GET http://fabricante.test/api/usuarioConta/dadosGerais';
const NO_AR: Respostas = {
  'GET http://nuvem.test/appConfig/acme.json': conta({ casasDecimais: 3, usaFaixa: true }),
  'POST http://fabricante.test/api/usuarioConta/login': { token: SESSAO },
  [LOGIN]: dadosGerais(),
};

const avisos: string[] = [];

/** Keeps a database that is closed. */
class DriverDeTeste extends DriverMemoria {
  override fechar = async () => undefined;
}

/** The app as it starts on the same device: everything in memory is new, what was stored is still there. */
async function liga(respostas: Respostas): Promise<LoginUtil> {
  TestBed.resetTestingModule();
  const servidor = new ServidorFalso(respostas);
  TestBed.configureTestingModule({
    providers: [
      servidor.provedores,
      { provide: DriverSqlite, useClass: DriverDeTeste },
      {
        provide: MessageService,
        useValue: {
          usaToast: async () => undefined,
          pergunta: async ({ texto }: Pergunta) => {
            avisos.push(html`${texto}`.texto);
            return { botao: 'Ok', valores: {} };
          },
        },
      },
      { provide: MenuController, useValue: { enable: async () => undefined } },
      { provide: Router, useValue: { url: '/home' } },
      { provide: NavController, useValue: { navigateRoot: async () => true } },
    ],
  });
  const loginUtil = TestBed.inject(LoginUtil);
  await loginUtil.inicia();
  return loginUtil;
}

async function entra(loginUtil: LoginUtil, vendedor = ANA): Promise<void> {
  await loginUtil.escolheVendedor(await loginUtil.entra('acme', 'ana', 'senha'), vendedor);
}

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  avisos.length = 0;
});

/** In the database of the chosen seller. */
async function recebeTitulo(): Promise<void> {
  const sql = 'INSERT INTO recebimento_titulos_cliente (enviado) VALUES (0)';
  await TestBed.inject(SQLiteBrivaloProvider).executeSql(sql);
}

it('starts without a connection as the last login left it, flags included', async () => {
  await entra(await liga(NO_AR), BETO);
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
  await entra(await liga({ ...NO_AR, 'GET http://nuvem.test/appConfig/acme.json': conta({ casasDecimais: 4 }) }));
  expect(TestBed.inject(ValidaFlagsUtil)).toMatchObject({ casasDecimais: 4, usaFaixa: false });
});

it('changes the seller together with his database, into which no order of the former one is written', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil);
  const banco = TestBed.inject(SQLiteBrivaloProvider);
  expect(banco.nomeDataBase).toBe('57_12_zeriviri_brivalo.db');
  const { pedidoTemp } = TestBed.inject(PedidoTempUtil);
  pedidoTemp.set({ id: 1 } as PedidoTempModel);
  const usuario = loginUtil.usuarioLogado();
  if (usuario) await loginUtil.escolheVendedor(usuario, BETO);
  expect(banco.nomeDataBase).toBe('58_12_zeriviri_brivalo.db');
  expect(pedidoTemp()).toBeUndefined();
  expect(TestBed.inject(CargaInicialUtil).dadosGerais.vendedorEscolhido).toEqual(BETO);
});

it('notes an answer at the seller whose receipt was sent, though he changes before it comes', async () => {
  let responde!: (corpo: unknown) => void;
  const resposta = new Promise((chega) => (responde = chega));
  const loginUtil = await liga({ ...NO_AR, 'POST http://fabricante.test/api/titulo/recebimento': () => resposta });
  const recebidos = async () =>
    TestBed.inject(SQLiteBrivaloProvider).findGeneric('SELECT id, enviado FROM recebimento_titulos_cliente');
  await entra(loginUtil, BETO);
  await recebeTitulo();
  await entra(loginUtil, ANA);
  await recebeTitulo();
  const envio = TestBed.inject(EnvioDeRecebimentos).enviaGuardados();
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
  expect(depois.usuariosSalvos()).toMatchObject([{ login: 'ana', token: '' }]);
});

it('comes back to a saved login without a connection when only the account was changed', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil, BETO);
  await loginUtil.trocaDeConta();
  const depois = await liga({});
  expect(depois.usuarioLogado()).toBeNull();
  await depois.entraSalvo(depois.usuariosSalvos()[0]);
  expect(depois.usuarioLogado()).toMatchObject({ login: 'ana', dadosGerais: { vendedorEscolhido: BETO } });
});

it('stores no session that could be read', async () => {
  await entra(await liga(NO_AR));
  expect(JSON.stringify({ ...localStorage })).not.toContain('sessao-secreta');
});

it('forgets a saved login together with the date of its last sync', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil);
  const dateUtil = TestBed.inject(DateUtil);
  dateUtil.salvaDataUltimaSyncBrivalo(57, '19/12/2026');
  await loginUtil.excluiSalvo(loginUtil.usuariosSalvos()[0]);
  expect(dateUtil.verificaDataUltimaSyncBrivalo()).toBeNull();
  expect((await liga({})).usuariosSalvos()).toEqual([]);
});

it('keeps the data of a seller as whom another login may work', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil);
  TestBed.inject(DateUtil).salvaDataUltimaSyncBrivalo(57, '19/12/2026');
  await loginUtil.escolheVendedor(await loginUtil.entra('acme', 'rui', 'senha'), BETO);
  await loginUtil.excluiSalvo(loginUtil.usuariosSalvos()[1]);
  expect(loginUtil.usuariosSalvos()).toMatchObject([{ login: 'rui' }]);
  expect(localStorage.getItem('ulimaSyncVendedorBrivalo')).toContain('19/12/2026');
});

it('names what was not sent of each seller whose data would go with a login', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil, ANA);
  await recebeTitulo();
  await entra(loginUtil, BETO);
  await recebeTitulo();
  await recebeTitulo();
  const [ana] = loginUtil.usuariosSalvos();
  expect(await loginUtil.perdasAoExcluir(ana)).toEqual(['Vendedor 57: 1 recebimento', 'Vendedor 58: 2 recebimentos']);
  // The server gives the second login one of them only.
  const rui = { ...ana, login: 'rui', dadosGerais: dadosGerais({ usuarioVendedores: [BETO] }) as DadosGerais };
  await loginUtil.escolheVendedor(rui, BETO);
  expect(await loginUtil.perdasAoExcluir(ana)).toEqual(['Vendedor 57: 1 recebimento']);
});

it('takes up new rights at the next start', async () => {
  await entra(await liga(NO_AR));
  const loginUtil = await liga({ ...NO_AR, [LOGIN]: dadosGerais({ isUsuarioSupervisor: true }) });
  await vi.waitFor(() => expect(loginUtil.usuarioLogado()?.dadosGerais.isUsuarioSupervisor).toBe(true));
});

it.each([
  {
    caso: 'refuses the seller',
    resposta: ({ params }: HttpRequest<unknown>) => (params.has('vendedorId') ? 403 : BETO),
  },
  { caso: 'answers with another one', resposta: () => BETO },
])('goes on as another seller when the server $caso, and names what stays behind', async ({ resposta }) => {
  const respostas = { ...NO_AR };
  const loginUtil = await liga(respostas);
  await entra(loginUtil);
  await recebeTitulo();
  respostas[LOGIN] = (pedido: HttpRequest<unknown>) => {
    const vendedor = resposta(pedido);
    return typeof vendedor === 'number'
      ? vendedor
      : dadosGerais({ usuarioVendedores: [BETO], vendedorEscolhido: BETO });
  };
  const { pedidoTemp } = TestBed.inject(PedidoTempUtil);
  const trabalhaComo = () => [
    loginUtil.usuarioLogado()?.dadosGerais.vendedorEscolhido.vendedorNome,
    TestBed.inject(SQLiteBrivaloProvider).nomeDataBase,
  ];
  pedidoTemp.set({ id: 1 } as PedidoTempModel);
  expect(await loginUtil.atualizaDadosGerais()).toBe(false);
  await new Promise((passa) => setTimeout(passa, 20));
  expect(avisos).toEqual([]);
  expect(trabalhaComo()).toEqual(['Ana', '57_12_zeriviri_brivalo.db']);
  pedidoTemp.set(undefined);
  await vi.waitFor(async () => {
    await loginUtil.atualizaDadosGerais();
    expect(trabalhaComo()).toEqual(['Beto', '58_12_zeriviri_brivalo.db']);
  });
  expect(avisos).toHaveLength(1);
  expect(avisos.pop()).toMatch(
    /não trabalha mais como <b>57 - Ana.*1 recebimento.*Agora você trabalha como <b>58 - Beto/s,
  );
  expect(TestBed.inject(TrabalhoDeixado).lista()).toMatchObject([{ vendedorId: 57, porEnviar: ['1 recebimento'] }]);
});

it('leads to the login screen when the server leaves the login no seller at all', async () => {
  const respostas = { ...NO_AR };
  const loginUtil = await liga(respostas);
  await entra(loginUtil);
  respostas[LOGIN] = dadosGerais({ usuarioVendedores: [], vendedorEscolhido: undefined });
  await loginUtil.atualizaDadosGerais();
  await vi.waitFor(() => expect(loginUtil.usuarioLogado()).toBeNull());
  expect(avisos).toEqual([expect.stringContaining('Fale com a distribuidora.')]);
  expect((await liga({})).usuariosSalvos()).toMatchObject([{ login: 'ana', dadosGerais: { vendedorEscolhido: ANA } }]);
});

it('refuses a login that has no seller yet, and stores nothing of it', async () => {
  const respostas = { ...NO_AR };
  const loginUtil = await liga(respostas);
  await entra(loginUtil);
  await loginUtil.trocaDeConta();
  respostas[LOGIN] = dadosGerais({ usuarioVendedores: [], vendedorEscolhido: undefined });
  await expect(loginUtil.entra('acme', 'rui', 'senha')).rejects.toThrow('Seu login ainda não tem um vendedor.');
  expect((await liga({})).usuariosSalvos()).toMatchObject([{ login: 'ana' }]);
});

it('opens the login screen, not an empty page, with a login that was stored without a seller', async () => {
  const loginUtil = await liga(NO_AR);
  await entra(loginUtil);
  const [ana] = loginUtil.usuariosSalvos();
  const rui = { ...ana, login: 'rui', dadosGerais: { ...ana.dadosGerais, vendedorEscolhido: undefined } };
  const storage = TestBed.inject(BaseStorageProvider);
  await storage.setItem(rui, EmStorage.USUARIO_LOGADO);
  await storage.setItem([rui, ana], EmStorage.LISTA_USUARIOS);
  sessionStorage.clear();
  const depois = await liga({});
  expect([depois.usuarioLogado(), depois.usuariosSalvos().map(({ login }) => login)]).toEqual([null, ['ana']]);
});

describe('several tabs', () => {
  /** What a tab keeps for itself, put away while another one is in front. */
  const trocaDeAba = (guardada: Record<string, string> = {}) => {
    const desta = { ...sessionStorage } as Record<string, string>;
    sessionStorage.clear();
    for (const [chave, valor] of Object.entries(guardada)) sessionStorage.setItem(chave, valor);
    return desta;
  };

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

  it('end their session together, and take up a new one', async () => {
    const loginUtil = await liga(NO_AR);
    await entra(loginUtil);
    const storage = TestBed.inject(BaseStorageProvider);
    const outraAbaGuarda = async (token: string) => {
      await storage.setItem([{ ...loginUtil.usuariosSalvos()[0], token }], EmStorage.LISTA_USUARIOS);
      dispatchEvent(new StorageEvent('storage', { key: 'CapacitorStorage.LISTA_USUARIOS' }));
    };
    await outraAbaGuarda('nova');
    await vi.waitFor(() => expect(loginUtil.token).toBe('nova'));
    await outraAbaGuarda('');
    await vi.waitFor(() => expect(loginUtil.usuarioLogado()).toBeNull());
  });
});
