/*
 * Lets a web page in a Playwright context believe that it runs inside an Android app. The page's
 * bridge hands each message as JSON text to a Node function, which looks up the plugin method,
 * runs it on real files and SQLite databases below one temporary folder, and returns the answer as
 * JSON. Connections, preferences and delivered files belong to the instance, so they outlive a
 * page load. The context must be connected before the app is opened in it, and switching off
 * closes the databases and deletes the folder.
 */
import {
  appendFileSync,
  cpSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { basename, dirname, join, relative } from 'node:path';
import { DatabaseSync, type SQLInputValue } from 'node:sqlite';
import { fileURLToPath, pathToFileURL } from 'node:url';
import type { BrowserContext } from 'playwright-core';
import { bancoDeVendas } from './banco-de-vendas.ts';

/* The phone around the web view: Capacitor's own bridge, and plugins that answer as their Android sources do. */

const PONTE = readFileSync('node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js', 'utf8');

/**
 * One message of the bridge. The callbackId goes back unchanged, since by it the bridge finds the
 * promise that waits.
 */
interface Chamada {
  pluginId: string;
  methodName: string;
  callbackId: string;
  options: never;
}

interface Arquivo {
  path: string;
  directory?: string;
}

interface Copia {
  from: string;
  to: string;
  directory?: string;
  toDirectory?: string;
}

interface Comando {
  statement: string;
  values: (SQLInputValue | boolean)[];
}

export class Celular {
  /**
   * The process id keeps test files that run in processes of their own apart. Two instances in one
   * process would share the folder.
   */
  readonly pasta = join(tmpdir(), `celular-${process.pid}`);
  /** The app asks when it starts. */
  conectado = true;
  /** Files that were opened or sent on. */
  readonly entregues: string[] = [];
  /**
   * Connections by database name, from createConnection until closeConnection. An entry may exist
   * while its database is not open.
   */
  private readonly bancos = new Map<string, DatabaseSync>();
  private readonly preferencias = new Map<string, string>();

  /**
   * Init scripts act on documents loaded afterwards, so call this before the app's page is opened.
   */
  async liga(contexto: BrowserContext): Promise<void> {
    for (const pasta of ['databases', 'DATA', 'CACHE', 'EXTERNAL', 'EXTERNAL_STORAGE/Download']) {
      mkdirSync(join(this.pasta, pasta), { recursive: true });
    }
    await contexto.exposeFunction('chamaPlugin', (texto: string) => this.chama(JSON.parse(texto) as Chamada));
    // The headers tell the bridge which methods exist. They are derived from the plugin table, so
    // a method added there becomes callable without a change here.
    const plugins = Object.entries(this.plugins).map(([name, metodos]) => ({
      name,
      methods: [
        ...Object.keys(metodos).map((metodo) => ({ name: metodo, rtype: 'promise' })),
        { name: 'addListener' },
        { name: 'removeListener' },
      ],
    }));
    // The bridge's source comes last because the globals above it must be in place when it runs.
    // An empty answer is not passed on to onmessage.
    await contexto.addInitScript(`
      window.Capacitor = { Plugins: {}, PluginHeaders: ${JSON.stringify(plugins)} };
      window.CapacitorNativeConfig = { cookiesEnabled: false, httpEnabled: false };
      window.WEBVIEW_SERVER_URL = location.origin;
      window.androidBridge = {
        postMessage: (texto) =>
          chamaPlugin(texto).then((data) => data && window.androidBridge.onmessage({ data })),
      };
      ${PONTE}`);
    await contexto.route('**/_capacitor_file_/**', (pedido) => {
      const arquivo = decodeURIComponent(new URL(pedido.request().url()).pathname.replace('/_capacitor_file_', ''));
      // Capacitor does not serve the databases.
      const permitido = arquivo.startsWith(this.pasta) && !arquivo.includes('/databases/');
      // With throwIfNoEntry off, a missing file gives undefined and so a 404 instead of an
      // exception in the route handler.
      return permitido && statSync(arquivo, { throwIfNoEntry: false })
        ? pedido.fulfill({ body: readFileSync(arquivo) })
        : pedido.fulfill({ status: 404 });
    });
  }

  desliga(): void {
    // Closing comes first, as some systems refuse to delete a file that is still open.
    for (const banco of this.bancos.values()) banco.close();
    rmSync(this.pasta, { recursive: true, force: true });
  }

  /** Marina's sales database, beside the app that uses it. */
  vendas(): DatabaseSync {
    // This is a second connection to the same file. It is not kept in the map, so whoever asks for
    // it has to close it.
    return new DatabaseSync(this.arquivo(bancoDeVendas()));
  }

  /** All files of the app, as in "databases/57_1_zeriviri_brivaloSQLite.db". */
  arquivos(): string[] {
    const todos = readdirSync(this.pasta, { recursive: true, withFileTypes: true });
    return todos.flatMap((e) => (e.isFile() ? relative(this.pasta, join(e.parentPath, e.name)) : [])).sort();
  }

  /**
   * Runs one plugin call and wraps its result for the bridge. Whatever a method throws becomes an
   * answer with success false, so the page sees a rejected call and the test process goes on.
   */
  private chama({ pluginId, methodName, callbackId, options }: Chamada): string | undefined {
    // No plugin here emits events, so a listener gets no answer.
    if (methodName === 'addListener') return undefined;
    const resposta = { pluginId, methodName, callbackId, save: false };
    try {
      // Methods must work synchronously: a promise would be serialized as {}. A method that
      // returns nothing answers with an empty object.
      const data = this.plugins[pluginId][methodName](options) ?? {};
      return JSON.stringify({ ...resposta, success: true, data });
    } catch (erro) {
      return JSON.stringify({ ...resposta, success: false, error: { message: (erro as Error).message } });
    }
  }

  /**
   * Plugin name, then method name, then handler. The parameter type never lets handlers with
   * different options share one table. They read the instance's fields when called, so a test can
   * change conectado between two calls.
   */
  private readonly plugins: Record<string, Record<string, (opcoes: never) => unknown>> = {
    App: { minimizeApp: () => undefined },
    SplashScreen: { hide: () => undefined },
    SystemBars: { setStyle: () => undefined },
    KeepAwake: { keepAwake: () => undefined, allowSleep: () => undefined },
    Network: { getStatus: () => ({ connected: this.conectado, connectionType: this.conectado ? 'wifi' : 'none' }) },
    Geolocation: { getCurrentPosition: () => ({ coords: { latitude: -23.55, longitude: -46.63, accuracy: 12 } }) },
    Device: {
      getId: () => ({ identifier: 'celular' }),
      getInfo: () => ({ platform: 'android', osVersion: '16', model: 'Celular' }),
    },
    Preferences: {
      // JSON drops undefined, so a missing key has to be answered with an explicit null.
      get: ({ key }: { key: string }) => ({ value: this.preferencias.get(key) ?? null }),
      set: ({ key, value }: { key: string; value: string }) => void this.preferencias.set(key, value),
      remove: ({ key }: { key: string }) => void this.preferencias.delete(key),
    },
    FileOpener: { open: ({ filePath }: { filePath: string }) => this.entrega(filePath) },
    Share: { share: ({ files }: { files: string[] }) => files.forEach((arquivo) => this.entrega(arquivo)) },
    Filesystem: {
      getUri: (arquivo: Arquivo) => ({ uri: String(pathToFileURL(this.onde(arquivo))) }),
      stat: (arquivo: Arquivo) => ({ size: statSync(this.onde(arquivo)).size }),
      readdir: (arquivo: Arquivo) => ({
        files: readdirSync(this.onde(arquivo), { withFileTypes: true }).map((entrada) => ({
          name: entrada.name,
          type: entrada.isDirectory() ? 'directory' : 'file',
        })),
      }),
      // Fails if the folder exists or its parent is missing, and the page gets that as a rejected
      // call.
      mkdir: (arquivo: Arquivo) => void mkdirSync(this.onde(arquivo)),
      rmdir: (arquivo: Arquivo) => rmSync(this.onde(arquivo), { recursive: true }),
      deleteFile: (arquivo: Arquivo) => rmSync(this.onde(arquivo)),
      // The data arrives as base64 and is written as bytes. Missing parent folders are created
      // only when recursive is set; otherwise the write fails.
      writeFile: ({ data, recursive, ...arquivo }: Arquivo & { data: string; recursive?: boolean }) => {
        if (recursive) mkdirSync(dirname(this.onde(arquivo)), { recursive });
        writeFileSync(this.onde(arquivo), Buffer.from(data, 'base64'));
      },
      appendFile: ({ data, ...arquivo }: Arquivo & { data: string }) =>
        appendFileSync(this.onde(arquivo), Buffer.from(data, 'base64')),
      copy: (copia: Copia) => cpSync(...this.deAte(copia)),
      rename: (copia: Copia) => renameSync(...this.deAte(copia)),
    },
    CapacitorSQLite: {
      // Only the number of names is compared. One name with one connection gives true; an empty
      // list or a different number gives false, and then all connections are closed and forgotten.
      checkConnectionsConsistency: ({ dbNames }: { dbNames: string[] }) => {
        const result = dbNames.length > 0 && dbNames.length === this.bancos.size;
        if (!result) for (const database of [...this.bancos.keys()]) this.fecha(database);
        return { result };
      },
      createConnection: ({ database }: { database: string }) => {
        if (this.bancos.has(database)) throw new Error(`CreateConnection: Connection ${database} already exists`);
        // Nothing is opened yet; the open call does that.
        this.bancos.set(database, new DatabaseSync(this.arquivo(database), { open: false }));
      },
      open: ({ database }: { database: string }) => this.banco(database).open(),
      closeConnection: ({ database }: { database: string }) => this.fecha(database),
      // The file goes but the connection's entry stays, so the name cannot be created again until
      // closeConnection has removed it.
      deleteDatabase: ({ database }: { database: string }) => {
        this.banco(database).close();
        rmSync(this.arquivo(database));
      },
      getDatabaseList: () => {
        // The ending also leaves out SQLite's side files, such as those on "-wal" or "-journal".
        const values = readdirSync(join(this.pasta, 'databases')).filter((nome) => nome.endsWith('SQLite.db'));
        // Having no databases is an error here, not an empty list.
        if (!values.length) throw new Error('GetDatabaseList: No databases available');
        return { values };
      },
      getUrl: ({ database }: { database: string }) => ({ url: `file://${this.arquivo(database)}` }),
      beginTransaction: ({ database }: { database: string }) => this.banco(database).exec('BEGIN'),
      commitTransaction: ({ database }: { database: string }) => this.banco(database).exec('COMMIT'),
      rollbackTransaction: ({ database }: { database: string }) => this.banco(database).exec('ROLLBACK'),
      query: ({ database, ...comando }: Comando & { database: string }) => ({
        values: this.banco(database)
          .prepare(comando.statement)
          .all(...comando.values.map(ligado)),
      }),
      run: ({ database, ...comando }: Comando & { database: string }) => this.grava(database, [comando]),
      // With transaction set, either all statements take effect or none. Without it, those before
      // a failing one remain.
      executeSet: ({ database, set, transaction }: { database: string; set: Comando[]; transaction: boolean }) => {
        const banco = this.banco(database);
        if (transaction) banco.exec('BEGIN');
        try {
          const feito = this.grava(database, set);
          if (feito.changes.lastId === -1) throw new Error('ExecuteSet: lastId equals -1');
          if (transaction) banco.exec('COMMIT');
          return feito;
        } finally {
          // After a COMMIT isTransaction is false, so this rolls back only when something above
          // has thrown.
          if (transaction && banco.isTransaction) banco.exec('ROLLBACK');
        }
      },
    },
  };

  /**
   * Runs the statements in order, adding up the changes but keeping only the last row id. Two
   * single-row inserts that get ids 7 and 8 give changes 2 and lastId 8; an empty list gives 0 and
   * 0.
   */
  private grava(database: string, comandos: Comando[]) {
    let changes = 0;
    let lastId = 0;
    for (const { statement, values } of comandos) {
      const feito = this.banco(database)
        .prepare(statement)
        .run(...values.map(ligado));
      changes += Number(feito.changes);
      lastId = Number(feito.lastInsertRowid);
    }
    return { changes: { changes, lastId, values: [] } };
  }

  /**
   * Finds a connection, open or not, and throws for an unknown name.
   */
  private banco(database: string): DatabaseSync {
    const banco = this.bancos.get(database);
    if (!banco) throw new Error(`No available connection for database ${database}`);
    return banco;
  }

  private fecha(database: string): void {
    const banco = this.banco(database);
    // After deleteDatabase the connection is already closed, and closing it twice would throw.
    if (banco.isOpen) banco.close();
    this.bancos.delete(database);
  }

  private arquivo(database: string): string {
    return join(this.pasta, 'databases', `${database}SQLite.db`);
  }

  /**
   * With a directory, the path is relative to that folder: DATA and "a/b.pdf" lead to DATA/a/b.pdf
   * inside pasta. Without one, it has to be a file: URL or a complete path.
   */
  private onde({ path, directory }: Arquivo): string {
    if (directory) return join(this.pasta, directory, path);
    return path.startsWith('file:') ? fileURLToPath(path) : path;
  }

  /**
   * The target falls back to the source's directory when toDirectory is left out.
   */
  private deAte({ from, to, directory, toDirectory = directory }: Copia): [string, string] {
    return [this.onde({ path: from, directory }), this.onde({ path: to, directory: toDirectory })];
  }

  private entrega(uri: string): void {
    const arquivo = fileURLToPath(uri);
    // Throws for a missing file, so opening or sharing it fails and it is not recorded as
    // delivered.
    statSync(arquivo);
    this.entregues.push(basename(arquivo));
  }
}

/**
 * node:sqlite binds a number as REAL and refuses booleans. Whole numbers therefore go in as BigInt
 * to be bound as INTEGER: 5 becomes 5n, true becomes 1n, while 2.5, text and null pass unchanged.
 */
function ligado(valor: SQLInputValue | boolean): SQLInputValue {
  if (typeof valor === 'boolean') return valor ? 1n : 0n;
  return Number.isSafeInteger(valor) ? BigInt(valor as number) : valor;
}
