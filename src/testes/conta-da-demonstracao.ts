/*
 * Runs the app's real SQLite provider in a test, on a database that a child process has written
 * for one demonstration account. `faz` starts that process, `grava` waits for it and reads the
 * account's figures from its standard output, and `abre` points a fresh driver at the finished
 * file before it sets up the injector, the seller and the flags. The promises and the temporary
 * folder belong to one instance, so a test file keeps a single instance for its whole run and
 * calls `apaga` at the end.
 */
import { execFile, execFileSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';
import { TestBed } from '@angular/core/testing';
import { NavController } from '@ionic/angular/nav-controller';
import { DetalhePedidoPage } from '../app/md-brivalo/pages/pedido/base/detalhe-pedido.page';
import { CargaInicialUtil, type DadosGerais, type VendedorDoLogin } from '../app/public/conta/carga-inicial.util';
import type { FlagsDaConta } from '../app/public/conta/flags-da-conta';
import { ValidaFlagsUtil } from '../app/public/conta/valida-flags.util';
import { DriverSqlite } from '../app/public/providers/banco/driver-sqlite';
import { SQLiteBrivaloProvider } from '../app/public/providers/sqlite-brivalo.provider';
import { CelularDeTeste } from './celular-de-teste';
import { DriverMemoria } from './driver-memoria';

interface Conta {
  idConta: number;
  identificadorConta: string;
  emTipoIntegracao: string;
  flags: Partial<FlagsDaConta>;
  logins: { vendedores: VendedorDoLogin[] }[];
}

/** The names of all that sell. */
export function contasDeVendas(): readonly string[] {
  // Runs in a child process and waits for it, because the callers need the names while their tests
  // are still being registered, before anything can be awaited. The path is relative, so the
  // working directory has to be the root of the project.
  const nomes =
    "import('./demo/dados/contas.ts').then((m) => console.log(m.CONTAS.map((c) => c.identificadorConta).join()))";
  const contas = execFileSync(process.execPath, ['-e', nomes], { encoding: 'utf8' }).trim().split(',');
  return contas.filter((conta) => !conta.startsWith('agenda'));
}

/** Accounts of the demonstration as a device has them after its download. Each is made in a process of its own. */
export class ContasDaDemonstracao {
  private readonly pasta = mkdtempSync(join(tmpdir(), 'brivalo-contas-'));
  private readonly feitas = new Map<string, Promise<Conta>>();
  /** Of the running app. */
  celular = new CelularDeTeste();

  /** Begins with the next ones while the test is busy with the first. */
  faz(identificadorConta: string): Promise<Conta> {
    // What is kept is the promise, not its result: two callers that ask for the same name at once
    // share one process and one file. A rejected promise stays in the map as well.
    const feita = this.feitas.get(identificadorConta) ?? this.grava(identificadorConta);
    this.feitas.set(identificadorConta, feita);
    return feita;
  }

  /** The running app is that of Marina, who works for the account. */
  async abre(identificadorConta: string): Promise<SQLiteBrivaloProvider> {
    const { idConta, emTipoIntegracao, flags, logins } = await this.faz(identificadorConta);
    const arquivo = this.arquivo(identificadorConta);
    this.celular = new CelularDeTeste();
    // Made anew in each call, because Angular constructs the driver itself and this is how the
    // path of the account gets into it. Whatever name is opened later, the base class opens
    // `arquivo`.
    class DriverDaConta extends DriverMemoria {
      protected override readonly arquivo = arquivo;
    }
    TestBed.configureTestingModule({
      providers: [
        { provide: DriverSqlite, useClass: DriverDaConta },
        { provide: NavController, useValue: {} },
        { provide: DetalhePedidoPage, useFactory: () => new DetalhePedidoPage() },
        this.celular.provedores,
      ],
    });
    const banco = TestBed.inject(SQLiteBrivaloProvider);
    banco.nomeDataBase = identificadorConta;
    await banco.initDatabase();
    await banco.guardaUltimaSync(new Date().toLocaleDateString('pt-BR'));
    // Takes the first login and, below, its first seller, so an account needs at least one login.
    const [{ vendedores }] = logins;
    TestBed.inject(CargaInicialUtil).dadosGerais = {
      contaId: idConta,
      identificadorConta,
      emTipoIntegracao,
      usuarioVendedores: vendedores,
      vendedorEscolhido: vendedores[0],
    } as DadosGerais;
    TestBed.inject(ValidaFlagsUtil).define(flags);
    return banco;
  }

  apaga(): void {
    rmSync(this.pasta, { recursive: true, force: true });
  }

  private async grava(identificadorConta: string): Promise<Conta> {
    const argumentos = ['demo/grava-conta.ts', identificadorConta, this.arquivo(identificadorConta)];
    // The promise rejects when the process ends with an error. Its standard output has to be one
    // JSON text and nothing else, so a stray log line in the script would break the parsing.
    const { stdout } = await promisify(execFile)(process.execPath, argumentos);
    return JSON.parse(stdout) as Conta;
  }

  private arquivo(identificadorConta: string): string {
    return join(this.pasta, `${identificadorConta}.db`);
  }
}
