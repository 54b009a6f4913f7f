/*
 * Starts the app in a test as on a device and logs a seller in against a fake server. A test calls
 * `aparelhoNovo` once, then `liga` with the answers of the server, then `entra`; a second `liga`
 * plays a restart, because it renews the injector but leaves the browser's storage alone. The
 * questions of the app are answered at once and gathered in `avisos`, which all tests of a file
 * share until `aparelhoNovo` empties it.
 */
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { MenuController } from '@ionic/angular/menu-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { DadosGerais } from '../app/public/conta/carga-inicial.util';
import { iniciaApp } from '../app/public/conta/inicia-app';
import { LoginUtil } from '../app/public/conta/login.util';
import { LoginsSalvos, type UsuarioLogado } from '../app/public/conta/logins-salvos';
import { html } from '../app/public/lib/zumel/html';
import { MessageService, type Pergunta } from '../app/public/lib/zumel/message.service';
import { DriverSqlite } from '../app/public/providers/banco/driver-sqlite';
import { SQLiteBrivaloProvider } from '../app/public/providers/sqlite-brivalo.provider';
import { DriverMemoria } from './driver-memoria';
import { type Respostas, ServidorFalso } from './servidor-falso';

export const ANA = { vendedorId: 57, vendedorNome: 'Ana', usuarioId: 157 };
export const BETO = { vendedorId: 58, vendedorNome: 'Beto', usuarioId: 158 };

export const conta = (flags = {}) => ({ idConta: 12, identificadorConta: 'acme', nome: 'Acme', flags });
/**
 * A new object at each call, so that a test may change its own. What the caller passes stands last
 * and wins.
 */
export const dadosGerais = (dados: Partial<DadosGerais> = {}) => ({
  contaId: 12,
  identificadorConta: 'acme',
  usuarioNome: 'Ana',
  usuarioVendedores: [ANA, BETO],
  vendedorEscolhido: ANA,
  diasTrabalho: [],
  ...dados,
});
export const LOGIN = 'GET http://fabricante.test/api/usuarioConta/dadosGerais';
/**
 * The keys are method and address. `LOGIN` has a name of its own so that a test can spread these
 * answers and replace that one.
 */
export const NO_AR: Respostas = {
  'GET http://nuvem.test/appConfig/acme.json': conta({ casasDecimais: 3, usaFaixa: true }),
  'POST http://fabricante.test/api/usuarioConta/login': { token: 'sessao-secreta'.repeat(10) },
  [LOGIN]: dadosGerais(),
};

/** What the app has asked; it gets an "Ok". */
export const avisos: string[] = [];

/** Nobody has logged in here yet. */
export function aparelhoNovo(): void {
  localStorage.clear();
  sessionStorage.clear();
  // Emptied in place, because the tests hold this same array through their import.
  avisos.length = 0;
}

/** Keeps a database that is closed. */
class DriverDeTeste extends DriverMemoria {
  /**
   * Closing a database in memory would lose its rows. As it stays in the driver's map, opening the
   * same name again finds them, until the next `liga` makes another driver.
   */
  override fechar = async () => undefined;
}

/** The app as it starts on the same device: everything in memory is new, what was stored is still there. */
export async function liga(respostas: Respostas): Promise<LoginUtil> {
  // Angular refuses a new configuration once something was injected, so the former module has to
  // go first.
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
            // Only the text is kept, without markup. The answer comes without a wait, so whatever
            // the app does after an "Ok" goes on inside the same call.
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
  // Awaited before the caller gets `LoginUtil`, so that the test meets an app that has finished
  // its start.
  await TestBed.runInInjectionContext(iniciaApp);
  return TestBed.inject(LoginUtil);
}

export async function entra(loginUtil: LoginUtil, vendedor = ANA): Promise<void> {
  // The login has to be through first: its answer is what the choice of the seller works on.
  await loginUtil.escolheVendedor(await loginUtil.entra('acme', 'ana', 'senha'), vendedor);
}

export function salvos(): readonly UsuarioLogado[] {
  return TestBed.inject(LoginsSalvos).lista();
}

/** In the database of the chosen seller. */
export async function recebeTitulo(): Promise<void> {
  const sql = 'INSERT INTO recebimento_titulos_cliente (enviado) VALUES (0)';
  await TestBed.inject(SQLiteBrivaloProvider).executeSql(sql);
}
