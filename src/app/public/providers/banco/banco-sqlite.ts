import { inject } from '@angular/core';
import { SINCRONIZACAO } from '../../../esquema/sincronizacao';
import { adicionaColunas, criaIndices, criaTabela, type Colunas } from '../../../esquema/tabela';
import { AdaptStringSqlProvider } from './adapt-string-sql.provider';
import { DriverSqlite, type LinhaSql, type ResultadoSql } from './driver-sqlite';
import { explicaFalha } from './falha-do-banco';
import type { PaginaZipada } from './pagina-zipada';
import { comoTrecho, emLista, sql, type Trecho, valor, type ValorSql } from './trecho';

/** Tables that are created together; the first one tells whether the group is there. */
export interface GrupoDeTabelas {
  tabelas: Readonly<Record<string, Colunas>>;
  indices?: Readonly<Record<string, readonly string[]>>;
  /** Statements that follow when the group is new. */
  inicio?: readonly string[];
}

/** Says when the database was last filled. What earlier versions of the app have downloaded, this table with it, counts too. */
export function marcaDaSync(tabela: string): GrupoDeTabelas {
  const marca = `INSERT INTO SINCRONIZACAO (dataUltimaSync)
    SELECT '' FROM sqlite_master WHERE type = 'table' AND tbl_name = '${tabela}' COLLATE NOCASE`;
  return { tabelas: { SINCRONIZACAO }, inicio: [marca] };
}

/** Column that marks a table without rows, made in the place of one that the account lacks. */
export const NAO_BAIXADA = 'naoBaixada';

/** The tables that a download fills begin with it, until they take the place of the old ones. */
export const BAIXANDO = 'baixando_';

/** One local database. Statements that depend on each other are awaited one by one, or go into one batch. */
export abstract class BancoSqlite {
  protected readonly driver = inject(DriverSqlite);
  /** Rewrites the app's statements on their way to a back end. */
  protected readonly adaptador?: AdaptStringSqlProvider = inject(AdaptStringSqlProvider);

  /** File of the chosen seller; empty until somebody has logged in. */
  nomeDataBase = '';
  /** True when the open database is a file of this device. */
  isDeviceMode = false;
  /** Whether the last opening succeeded. */
  dbReady = false;

  /** Which tables the open database has, as far as anybody has asked, until some come or go. */
  private readonly vistas = new Map<string, Promise<boolean>>();
  /** Grows whenever tables go or a download ends: rows that only a download brings are others from then on. */
  geracao = 0;

  constructor() {
    this.driver.ouveOutrasAbas((banco) => {
      if (banco === this.nomeDataBase) this.esquece();
    });
  }

  /** The tables that the app itself creates in this database. */
  protected abstract readonly gruposDeTrabalho: readonly GrupoDeTabelas[];

  /** The tables of the server's making, with the columns that the app reads. */
  protected async tabelasDoServidor(): Promise<GrupoDeTabelas['tabelas']> {
    return {};
  }

  /** The columns that the app reads of one of them; the server may write its name in other letters. */
  async colunasDoServidor(tabela: string): Promise<Colunas> {
    const tabelas = Object.entries(await this.tabelasDoServidor());
    return tabelas.find(([nome]) => nome.toLowerCase() === tabela.toLowerCase())?.[1] ?? {};
  }

  /** On a device a failure only shows in `dbReady`; in a browser the caller gets it too. */
  async initDatabase(): Promise<void> {
    this.isDeviceMode = this.driver.noAparelho;
    try {
      const abertura = this.openDb();
      // A back end may refuse to create a database that it has.
      await (this.isDeviceMode ? abertura : abertura.catch(() => undefined));
      // Another tab that starts too may add the same columns in between.
      await this.completa().catch(() => this.completa());
      await abertura;
      this.dbReady = true;
      await this.descartaSobras();
    } catch (erro) {
      this.dbReady = false;
      console.error(`Não abriu ${this.nomeDataBase}`, erro);
      if (!this.isDeviceMode) throw erro;
    }
  }

  private async completa(): Promise<void> {
    await this.createTempTables();
    await this.completaTabelas();
  }

  async openDb(): Promise<void> {
    this.esquece();
    await this.driver.abrir(this.nomeDataBase);
  }

  private esquece(): void {
    this.vistas.clear();
    this.geracao++;
  }

  async fechar(): Promise<void> {
    if (this.dbReady) await this.driver.fechar(this.nomeDataBase);
    this.dbReady = false;
  }

  /** Drops the new tables that no download fills any more. What can't be dropped now goes the next time. */
  async descartaSobras(): Promise<void> {
    try {
      const tabelas = await this.findGeneric<{ name: string }>(
        `SELECT name FROM sqlite_master WHERE type = 'table' AND name GLOB '${BAIXANDO}*'`,
      );
      const emUso = (await navigator.locks?.query())?.held ?? [];
      const sobras = tabelas.filter(({ name }) => !emUso.some((trava) => trava.name && name.startsWith(trava.name)));
      await this.executeBatch(sobras.map(({ name }) => `DROP TABLE IF EXISTS ${name}`));
    } catch (erro) {
      console.warn('Ficou uma tabela pela metade', erro);
    }
  }

  executeSql(comando: string | Trecho, valores?: readonly ValorSql[]): Promise<ResultadoSql> {
    return this.driver.executar(this.nomeDataBase, comoTrecho(comando, valores), this.adaptador).catch(explicaFalha);
  }

  executeBatch(comandos: readonly (string | Trecho)[]): Promise<void> {
    return this.executaLote(comandos, this.adaptador);
  }

  /** Statements that a server wrote for the databases of its account. */
  executaComoVieram(comandos: readonly string[]): Promise<void> {
    return this.executaLote(comandos);
  }

  private async executaLote(comandos: readonly (string | Trecho)[], adaptador?: AdaptStringSqlProvider): Promise<void> {
    if (!comandos.length) return;
    const lote = comandos.map((comando) => comoTrecho(comando));
    const trocaTabelas = lote.some(({ sql }) => /^\s*(CREATE TABLE|DROP)\b/i.test(sql));
    if (trocaTabelas) this.esquece();
    await this.driver.executarLote(this.nomeDataBase, lote, adaptador).catch(explicaFalha);
    if (!trocaTabelas) return;
    // Whoever has asked meanwhile may have been answered before.
    this.esquece();
    this.driver.avisaOutrasAbas(this.nomeDataBase);
  }

  /** Whether `inserirPagina` works here. A back end other than ours only knows statements. */
  recebePaginas(): Promise<boolean> {
    return this.driver.recebePaginas();
  }

  /** Rows of the download, in one transaction. */
  async inserirPagina(pagina: PaginaZipada): Promise<void> {
    await this.driver.inserirPagina(this.nomeDataBase, pagina).catch(explicaFalha);
  }

  /** The caller names the columns of the rows that its statement gives. */
  async findGeneric<L = LinhaSql>(comando: string | Trecho, valores?: readonly ValorSql[]): Promise<L[]> {
    return (await this.executeSql(comando, valores)).linhas as L[];
  }

  /**
   * Whether the table was downloaded or belongs to the device. Letter case does not count: the server may send `cliente`
   * for `CLIENTE`.
   */
  async existeTabela(tabela: string): Promise<boolean> {
    const chave = `${this.nomeDataBase}/${tabela.toLowerCase()}`;
    const vista = this.vistas.get(chave) ?? this.procuraTabela(tabela);
    this.vistas.set(chave, vista);
    return vista.catch((erro: unknown) => {
      this.vistas.delete(chave);
      throw erro;
    });
  }

  private async procuraTabela(tabela: string): Promise<boolean> {
    const linhas = await this.findGeneric(
      `SELECT 1 AS existe FROM sqlite_master tab
        WHERE tab.type = 'table' AND tab.tbl_name = ? COLLATE NOCASE
          AND NOT EXISTS (SELECT 1 FROM pragma_table_info(tab.name) col WHERE col.name = '${NAO_BAIXADA}') LIMIT 1`,
      [tabela],
    );
    return linhas.length > 0;
  }

  async colunasDe(tabela: string): Promise<string[]> {
    const linhas = await this.findGeneric<{ name: string }>('SELECT col.name FROM pragma_table_info(?) col', [tabela]);
    return linhas.map((l) => l.name);
  }

  /** False when there is no such table. A column that is already there is an error on a device. */
  async alterTable(tabela: string, coluna: string, tipo: string): Promise<boolean> {
    if (!(await this.existeTabela(tabela))) return false;
    if (!this.isDeviceMode && !backEndLocal() && (await this.colunasDe(tabela)).includes(coluna)) return false;
    await this.executeSql(`ALTER TABLE ${tabela} ADD COLUMN ${coluna} ${tipo}`);
    return true;
  }

  /** For upgrades, where a column that is already there is no error. */
  async adicionaColunaInexistente(tabela: string, coluna: string, tipo: string): Promise<boolean> {
    try {
      return await this.alterTable(tabela, coluna, tipo);
    } catch (erro) {
      console.warn(`Coluna ${coluna} não entrou em ${tabela}`, erro);
      return false;
    }
  }

  /** The day of the data, dd/mm/yyyy; none before the first full download. */
  async ultimaSync(): Promise<string | undefined> {
    const [linha] = await this.findGeneric<{ dataUltimaSync: string }>('SELECT dataUltimaSync FROM SINCRONIZACAO');
    return linha?.dataUltimaSync;
  }

  /** For which sellers the data came, their ids joined by commas; none where an earlier version fetched them. */
  async vendedoresDosDados(): Promise<string | null> {
    const [linha] = await this.findGeneric<{ vendedores: string | null }>('SELECT vendedores FROM SINCRONIZACAO');
    return linha?.vendedores ?? null;
  }

  async guardaUltimaSync(data: string | undefined, vendedores: string | null = null): Promise<void> {
    const marca = sql`INSERT INTO SINCRONIZACAO (dataUltimaSync, vendedores) VALUES (${valor(data ?? '', vendedores)})`;
    await this.executeBatch(['DELETE FROM SINCRONIZACAO', ...(data === undefined ? [] : [marca])]);
    this.esquece();
  }

  async createTempTables(): Promise<void> {
    await this.criaGrupos(this.gruposDeTrabalho);
  }

  /**
   * Creates the missing groups. Tables of an earlier version of the app get the columns that are new since; a group
   * that lacks one of its later tables stays as it is.
   */
  async criaGrupos(grupos: readonly GrupoDeTabelas[]): Promise<void> {
    const existentes = await this.colunasPorTabela(grupos.flatMap((g) => Object.keys(g.tabelas)));
    const comandos = grupos.flatMap(({ tabelas, indices = {}, inicio = [] }) => {
      const nomes = Object.keys(tabelas);
      if (existentes.has(nomes[0].toLowerCase())) return colunasQueFaltam(tabelas, existentes);
      return [
        ...nomes.flatMap((nome) => [criaTabela(nome, tabelas[nome]), ...criaIndices(nome, indices[nome] ?? [])]),
        ...inicio,
      ];
    });
    await this.executeBatch(comandos);
  }

  /**
   * Gives the server's tables the columns that they lack: another server may not know them, and those of an earlier
   * version of the app could not.
   */
  async completaTabelas(): Promise<void> {
    const tabelas = await this.tabelasDoServidor();
    await this.executeBatch(colunasQueFaltam(tabelas, await this.colunasPorTabela(Object.keys(tabelas))));
  }

  /** All names in small letters. */
  private async colunasPorTabela(tabelas: string[]): Promise<ColunasPorTabela> {
    const nomes = tabelas.map((t) => t.toLowerCase());
    const linhas = await this.findGeneric<{ tabela: string; coluna: string }>(
      sql`SELECT lower(tab.name) AS tabela, col.name AS coluna
            FROM sqlite_master tab JOIN pragma_table_info(tab.name) col
           WHERE tab.type = 'table' AND ${emLista('lower(tab.name)', nomes)}`,
    );
    const mapa: ColunasPorTabela = new Map();
    for (const { tabela, coluna } of linhas) {
      mapa.set(tabela, (mapa.get(tabela) ?? new Set()).add(coluna.toLowerCase()));
    }
    return mapa;
  }

  // For integrations: the app itself does not call this

  async dropTable(tabela: string): Promise<void> {
    this.esquece();
    await this.executeSql(`DROP TABLE IF EXISTS ${tabela}`);
  }
}

type ColunasPorTabela = Map<string, Set<string>>;

/** Of tables that are there. */
function colunasQueFaltam(tabelas: GrupoDeTabelas['tabelas'], existentes: ColunasPorTabela): string[] {
  return Object.entries(tabelas).flatMap(([nome, colunas]) => {
    const tem = existentes.get(nome.toLowerCase());
    return tem ? adicionaColunas(nome, colunas, tem) : [];
  });
}

/** Set by the login screen: the local back end, or the one of the telesales desk. */
export function backEndLocal(): boolean {
  return localStorage.getItem('backEndLocalAplication') === 'true';
}
