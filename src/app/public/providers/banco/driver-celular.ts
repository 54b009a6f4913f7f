import type { capSQLiteSet, SQLiteConnection, SQLiteDBConnection } from '@capacitor-community/sqlite';
import { DriverSqlite, type LinhaSql, type ResultadoSql } from './driver-sqlite';
import { Fila } from '../../util/fila';
import { mensagemDe } from '../../util/mensagem-de';
import type { Trecho, ValorSql } from './trecho';

/** Characters of the statements that cross the bridge to the plugin at once. */
const POR_REMESSA = 500_000;

/**
 * The plugin takes the id of a last row -1, which ERPs like for "none", for a failure, and where a full device has ended
 * the transaction already it hides the cause. Neither happens one by one.
 */
const SEM_CAUSA = /lastId equals -1|Failed in rollbackTransaction/;

const E_CONSULTA = /^\s*(SELECT|WITH|PRAGMA|EXPLAIN)\b/i;

/** The databases as files of the phone. */
export class DriverCelular extends DriverSqlite {
  readonly noAparelho = true;
  private readonly abertos = new Map<string, SQLiteDBConnection>();
  /** One connection serves all screens: while a batch runs, no other statement may get into its transaction. */
  private readonly fila = new Fila();

  constructor(private readonly plugin: Promise<SQLiteConnection>) {
    super();
  }

  /** In turn too: the plugin closes what another opening has not yet entered on both sides. */
  abrir(banco: string): Promise<void> {
    return this.fila.naVez(() => this.conecta(banco));
  }

  fechar(banco: string): Promise<void> {
    return this.fila.naVez(() => this.desconecta(banco));
  }

  /** The plugin fails when there are none. */
  override async nomes(): Promise<string[]> {
    const { values = [] } = await (await this.plugin).getDatabaseList().catch(() => ({ values: [] }));
    return (values as string[]).map((arquivo) => arquivo.replace(/SQLite\.db$/, '.db'));
  }

  /** Runs a step on the closed file, given its address. Statements wait meanwhile. */
  comArquivo<R>(banco: string, passo: (endereco: string) => Promise<R>): Promise<R> {
    return this.fila.naVez(async () => {
      const { url = '' } = await this.conexao(banco).getUrl();
      await this.desconecta(banco);
      try {
        return await passo(url);
      } finally {
        await this.conecta(banco);
      }
    });
  }

  excluir(banco: string): Promise<void> {
    return this.fila.naVez(async () => {
      await this.conecta(banco);
      await this.conexao(banco).delete();
      await this.desconecta(banco);
    });
  }

  async executar(banco: string, { sql, valores }: Trecho): Promise<ResultadoSql> {
    if (E_CONSULTA.test(sql)) return this.consulta(banco, sql, valores);
    return this.fila.naVez(async () => {
      const { changes } = await this.conexao(banco).run(semVistoria(sql), valores, false);
      return { linhas: [], insertId: changes?.lastId, rowsAffected: changes?.changes ?? 0 };
    });
  }

  /** The plugin takes one call after the other: what only reads has had its turn once it is on its way. */
  private async consulta(banco: string, sql: string, valores: readonly ValorSql[]): Promise<ResultadoSql> {
    const { resposta } = await this.fila.naVez(async () => ({
      resposta: this.conexao(banco).query(sql, [...valores]),
    }));
    return { linhas: ((await resposta).values ?? []) as LinhaSql[], rowsAffected: 0 };
  }

  async executarLote(banco: string, comandos: readonly Trecho[]): Promise<void> {
    const todos = comandos.map(({ sql, valores }) => ({ statement: semVistoria(sql), values: valores }));
    await this.fila.naVez(async () => {
      const conexao = this.conexao(banco);
      try {
        const juntas = remessas(todos);
        // What crosses at once gets its transaction from the plugin: two ways less.
        if (juntas.length === 1) await conexao.executeSet(juntas[0], true);
        else await emTransacao(conexao, juntas, (remessa) => conexao.executeSet(remessa, false));
      } catch (erro) {
        if (!SEM_CAUSA.test(mensagemDe(erro))) throw erro;
        await emTransacao(conexao, todos, ({ statement, values }) => conexao.run(statement, values, false));
      }
    });
  }

  private async conecta(banco: string): Promise<void> {
    if (this.abertos.has(banco)) return;
    const sqlite = await this.plugin;
    // After a reload of the web view the plugin still holds the former connections.
    await sqlite.checkConnectionsConsistency();
    const conexao = (await sqlite.isConnection(banco, false)).result
      ? await sqlite.retrieveConnection(banco, false)
      : await sqlite.createConnection(banco, false, 'no-encryption', 1, false);
    await conexao.open();
    this.abertos.set(banco, conexao);
  }

  private async desconecta(banco: string): Promise<void> {
    if (this.abertos.delete(banco)) await (await this.plugin).closeConnection(banco, false);
  }

  private conexao(banco: string): SQLiteDBConnection {
    const conexao = this.abertos.get(banco);
    if (!conexao) throw new Error(`O banco ${banco} não está aberto`);
    return conexao;
  }
}

/** The plugin looks through all tables, some 200, before each statement whose first word is DELETE. */
function semVistoria(sql: string): string {
  return sql.replace(/^\s*(?=DELETE\b)/i, '/**/');
}

/** All steps or none. */
async function emTransacao<P>(
  conexao: SQLiteDBConnection,
  passos: readonly P[],
  executa: (passo: P) => Promise<unknown>,
): Promise<void> {
  await conexao.beginTransaction();
  try {
    for (const passo of passos) await executa(passo);
    await conexao.commitTransaction();
  } catch (erro) {
    // A full device has ended the transaction already.
    await conexao.rollbackTransaction().catch(() => undefined);
    throw erro;
  }
}

function remessas(comandos: readonly capSQLiteSet[]): capSQLiteSet[][] {
  const todas: capSQLiteSet[][] = [];
  let cabe = 0;
  for (const comando of comandos) {
    if (cabe <= 0) {
      todas.push([]);
      cabe = POR_REMESSA;
    }
    todas[todas.length - 1].push(comando);
    cabe -= comando.statement?.length ?? 0;
  }
  return todas;
}
