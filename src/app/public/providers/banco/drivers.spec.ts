/*
 * Runs the same tests against a database in memory, a fake of the phone's plugin and a real test
 * back end, first through the driver itself and then through the providers built on it. Before
 * each test a new driver comes out of TestBed, opens suite.db and makes table t anew; tests that
 * need another state use a database name of their own. The two tests at the end concern the
 * browser alone and replace the connector's executePost, so that they see or skip what would be
 * sent.
 */
import type { SQLiteConnection } from '@capacitor-community/sqlite';
import { strToU8, zipSync } from 'fflate';
import { TestBed } from '@angular/core/testing';
import { iniciaBackEndDeTeste } from '../../../../testes/back-end-de-teste';
import { DriverMemoria } from '../../../../testes/driver-memoria';
import { espera } from '../../../../testes/espera';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { ExternoUtil } from '../../conta/externo.util';
import { ConnectorExternoProvider } from '../connector-externo.provider';
import { SQLiteBrivaloProvider } from '../sqlite-brivalo.provider';
import { SQLiteCormeloProvider } from '../sqlite-cormelo.provider';
import { DriverCelular } from './driver-celular';
import { DriverNavegador } from './driver-navegador';
import { DriverSqlite } from './driver-sqlite';
import type { Trecho, ValorSql } from './trecho';

/* One suite for all places where a database can be, so that phone and browser give the same results. */

let backEnd: Awaited<ReturnType<typeof iniciaBackEndDeTeste>>;

// One back end serves the whole file, so what a test leaves in it may meet the next one.
beforeAll(async () => {
  backEnd = await iniciaBackEndDeTeste();
});
afterAll(() => backEnd.fecha());

/** The phone's plugin, as far as the driver uses it, with what it cannot do. */
function pluginFalso(): SQLiteConnection {
  // All connections of one fake share this memory, so a database opened again under the same name
  // is looked up in the same place.
  const memoria = new DriverMemoria();
  const conexao = (nome: string) => {
    const executa = (metodo: string, sql: string, valores: ValorSql[] = []) =>
      memoria.executar(nome, { sql, valores }).catch((erro: unknown) => {
        // The reason given by SQLite stays inside the longer message. Tests look for parts of it,
        // such as "UNIQUE" or "no such table: nenhuma", and so hold for every driver.
        throw new Error(`${metodo}: ${(erro as Error).message} (code 1): , while compiling: ${sql}`);
      });
    const grava = async (metodo: string, sql: string, valores: ValorSql[]) => {
      // Both run and executeSet come through here, so a DELETE gets past this fake only by way of
      // query.
      if (/^DELETE\b/i.test(sql.trim())) throw new Error('vistoria de todas as tabelas');
      const { linhas, insertId, rowsAffected } = await executa(metodo, sql, valores);
      // The statement has already run when this is thrown. Only a rollback takes its effect back.
      if (linhas.length) throw new Error(`${metodo}: Queries can be performed using query or rawQuery methods only.`);
      return { lastId: insertId, changes: rowsAffected };
    };
    return {
      open: () => memoria.abrir(nome),
      query: async (sql: string, valores: ValorSql[]) => {
        const { linhas } = await executa('Query', sql, valores);
        // A label with a dot, such as "t.id", makes the whole query fail. The first row is enough
        // to look at, as all rows of a result have the same labels; a result without rows passes.
        const rotulo = Object.keys(linhas[0] ?? {}).find((r) => r.includes('.'));
        if (rotulo) throw new Error(`Query: in selectSQL cursor Couldn't read row 0, col -1: ${rotulo}`);
        return { values: linhas };
      },
      run: async (sql: string, valores: ValorSql[]) => ({ changes: await grava('Run', sql, valores) }),
      executeSet: async (comandos: { statement: string; values: ValorSql[] }[], transacao: boolean) => {
        // Without transacao, what ran before a failing statement stays, unless the caller has
        // opened a transaction with beginTransaction.
        if (transacao) await executa('ExecuteSet', 'BEGIN');
        try {
          for (const { statement, values } of comandos) {
            const { lastId } = await grava('ExecuteSet', statement, values);
            // A row whose own id is -1 cannot be told from a failure here, and with transacao the
            // whole set is undone because of it. The test with the row -1 rests on this.
            if (lastId === -1) throw new Error('ExecuteSet: lastId equals -1');
          }
          if (transacao) await executa('ExecuteSet', 'COMMIT');
        } catch (erro) {
          // Awaited before the error goes on, so that the next statement on this connection does
          // not land in a transaction that is still open.
          if (transacao) await executa('ExecuteSet: Failed in rollbackTransaction', 'ROLLBACK');
          throw erro;
        }
      },
      beginTransaction: () => executa('BeginTransaction', 'BEGIN'),
      commitTransaction: () => executa('CommitTransaction', 'COMMIT'),
      rollbackTransaction: () => executa('RollbackTransaction', 'ROLLBACK'),
    };
  };
  // Only these four methods exist behind the cast; a driver that calls another one fails at once.
  // As isConnection answers no every time, the driver is never told of a connection that it could
  // take up again.
  return {
    checkConnectionsConsistency: async () => ({ result: true }),
    isConnection: async () => ({ result: false }),
    createConnection: async (nome: string) => conexao(nome),
    closeConnection: (nome: string) => memoria.fechar(nome),
  } as unknown as SQLiteConnection;
}

// Each entry holds a function rather than a driver, so that a test never gets the instance, or the
// memory, of the one before.
describe.each([
  { onde: 'in memory', cria: () => new DriverMemoria() },
  { onde: 'on the phone', cria: () => new DriverCelular(Promise.resolve(pluginFalso())) },
  { onde: 'behind the back end', cria: () => new DriverNavegador() },
])('database $onde', ({ cria }) => {
  let driver: DriverSqlite;
  const nome = 'suite.db';
  const sql = (texto: string, ...valores: ValorSql[]): Trecho => ({ sql: texto, valores });
  const linhas = async (texto: string, ...valores: ValorSql[]) =>
    (await driver.executar(nome, sql(texto, ...valores))).linhas;

  beforeEach(async () => {
    // DriverNavegador writes each statement to console.debug, which would bury the test report.
    for (const nivel of ['debug', 'warn'] as const) vi.spyOn(console, nivel).mockReturnValue();
    // The factory runs in Angular's injection context. DriverNavegador needs one, since its
    // connector field calls inject while the object is being made.
    TestBed.configureTestingModule({ providers: [{ provide: DriverSqlite, useFactory: cria }] });
    await backEnd.entra();
    driver = TestBed.inject(DriverSqlite);
    await driver.abrir(nome);
    // The DROP comes first because CREATE TABLE would fail on a t that is still there.
    await driver.executarLote(nome, [
      sql('DROP TABLE IF EXISTS t'),
      sql('CREATE TABLE t (id INTEGER PRIMARY KEY AUTOINCREMENT, valor UNIQUE)'),
    ]);
  });

  // Value written, type that SQLite reports, value read back. The column valor has no declared
  // type, so SQLite converts nothing on storing: '007' keeps its zeros as text, and true has to
  // arrive as the integer 1 already.
  it.each([
    [5, 'integer', 5],
    [-0.1, 'real', -0.1],
    [0.1 + 0.2, 'real', 0.1 + 0.2],
    [1e-7, 'real', 1e-7],
    [1e21, 'real', 1e21],
    [Number.MAX_SAFE_INTEGER, 'integer', Number.MAX_SAFE_INTEGER],
    [true, 'integer', 1],
    [false, 'integer', 0],
    [null, 'null', null],
    ['', 'text', ''],
    ['007', 'text', '007'],
    [`Água d'Oeste "?" \\ %\n-- ação 🙂`, 'text', `Água d'Oeste "?" \\ %\n-- ação 🙂`],
  ])('keeps %j as it is', async (valor, tipo, lido) => {
    await driver.executar(nome, sql('INSERT INTO t (valor) VALUES (?)', valor));
    // The '?' in quotes is text of the query. A driver that took it for a placeholder would look
    // for a value that was never given.
    expect(await linhas(`SELECT typeof(valor) AS tipo, valor, '?' AS texto FROM t`)).toEqual([
      { tipo, valor: lido, texto: '?' },
    ]);
  });

  it('divides whole numbers as SQLite does', async () => {
    // Whole numbers must arrive as integers: 5 / 2 is 2, but 5.0 / 2 would be 2.5. With 5.5 the
    // division is a real one and gives 2.75.
    expect(await linhas('SELECT ? / ? AS inteira, ? / ? AS real', 5, 2, 5.5, 2)).toEqual([{ inteira: 2, real: 2.75 }]);
  });

  it('answers each of several statements for itself', async () => {
    const insere = (valor: string) => driver.executar(nome, sql('INSERT INTO t (valor) VALUES (?)', valor));
    // None is awaited before the next is called, so a driver may send them together. Each promise
    // must still settle with its own answer.
    const comandos = [insere('a'), insere('a'), insere('b'), driver.executar(nome, sql('SELECT valor FROM t'))];
    const [primeira, repetida, outra, leitura] = await Promise.allSettled(comandos);
    expect(primeira).toMatchObject({ status: 'fulfilled', value: { insertId: 1 } });
    expect(String((repetida as PromiseRejectedResult).reason)).toContain('UNIQUE');
    // The refused 'a' uses up no id, so 'b' gets 2 and not 3.
    expect(outra).toMatchObject({ status: 'fulfilled', value: { insertId: 2 } });
    expect(leitura).toMatchObject({ value: { linhas: [{ valor: 'a' }, { valor: 'b' }] } });
  });

  it('tells the new id and the number of changed rows', async () => {
    await driver.executarLote(
      nome,
      ['a', 'b'].map((valor) => sql('INSERT INTO t (valor) VALUES (?)', valor)),
    );
    // The batch has taken the ids 1 and 2.
    expect(await driver.executar(nome, sql('INSERT INTO t (valor) VALUES (?)', 'c'))).toMatchObject({ insertId: 3 });
    // Changes the rows 2 and 3, hence 2. The DELETE below then takes the rows 1 and 2, again 2.
    const mudanca = await driver.executar(nome, sql('UPDATE t SET valor = id WHERE id > ?', 1));
    expect(mudanca).toMatchObject({ linhas: [], rowsAffected: 2 });
    expect(await driver.executar(nome, sql('DELETE FROM t WHERE id < ?', 3))).toMatchObject({ rowsAffected: 2 });
  });

  it('answers a query without rows with none, and a wrong statement with the reason', async () => {
    expect(await linhas('SELECT * FROM t')).toEqual([]);
    await expect(linhas('SELECT * FROM nenhuma')).rejects.toThrow('no such table: nenhuma');
  });

  it('a batch that fails leaves nothing behind, while others go through', async () => {
    const lote = (...valores: ValorSql[]) =>
      driver.executarLote(
        nome,
        valores.map((valor) => sql('INSERT INTO t (valor) VALUES (?)', valor)),
      );
    // All five start at once. The second 'c' breaks UNIQUE, which must undo the first 'c' and the
    // 'd' of its batch without touching the batches and the single insert around it.
    const resultados = await Promise.allSettled([
      lote('a', 'b'),
      lote('c', 'd', 'c'),
      linhas('SELECT valor FROM t'),
      driver.executar(nome, sql('INSERT INTO t (valor) VALUES (?)', 'e')),
      lote('f', 'g'),
    ]);
    expect(resultados.map(({ status }) => status)).toEqual([
      'fulfilled',
      'rejected',
      'fulfilled',
      'fulfilled',
      'fulfilled',
    ]);
    // Asked while the others are under way, it sees whole batches only.
    expect(resultados[2]).toMatchObject({ value: [{ valor: 'a' }, { valor: 'b' }] });
    // Neither c nor d is there, while e, f and g were written after the failure.
    expect((await linhas('SELECT valor FROM t ORDER BY valor')).map(({ valor }) => valor)).toEqual([...'abefg']);
  });

  it('a batch may end with a row -1, as ERPs number what stands for "none"', async () => {
    const comandos = [
      "INSERT INTO t VALUES (7, 'a')",
      "INSERT INTO t VALUES (-1, 'NÃO INFORMADO')",
      'DELETE FROM t WHERE id = 7',
    ];
    // The fake plugin's executeSet refuses both the row -1 and the DELETE, so the phone has to run
    // this batch another way. That only row -1 remains shows that all three statements took
    // effect, the DELETE after the insert of row 7.
    await driver.executarLote(
      nome,
      comandos.map((comando) => sql(comando)),
    );
    expect(await linhas('SELECT * FROM t')).toEqual([{ id: -1, valor: 'NÃO INFORMADO' }]);
  });

  it('a page fills another table than the one that it names, whole or not at all', async () => {
    await driver.executar(nome, sql("INSERT INTO t (valor) VALUES ('antiga')"));
    const pagina = (destino: string, ...inserts: string[]) =>
      driver.inserirPagina(nome, {
        // Not compressed: a server may leave that out.
        zip: zipSync({ 't.json': strToU8(JSON.stringify(inserts)) }, { level: 0 }).buffer as ArrayBuffer,
        tabela: 't',
        destino,
      });
    // Without a key or UNIQUE in nova, the refusals below can only come from the statements
    // themselves.
    await driver.executarLote(nome, [sql('DROP TABLE IF EXISTS nova'), sql('CREATE TABLE nova (id, valor)')]);
    // The first value reads like the start of an insert. Only the name in the table's place may be
    // changed, or the text would come out as "INSERT INTO nova".
    await pagina('nova', "INSERT INTO t VALUES(1,'INSERT INTO t')", "INSERT INTO t VALUES(2,'água')");
    // The second statement gives two values for one column and fails. The row 3 before it is good
    // by itself, and must vanish with it.
    await expect(pagina('nova', 'INSERT INTO t VALUES(3,3)', 'INSERT INTO t (id) VALUES(4,4)')).rejects.toThrow();
    // A page may only fill its table. Passed on as it stands, this DELETE would empty t, which is
    // in use.
    await expect(pagina('nova', 'INSERT INTO t VALUES(3,3)', 'DELETE FROM t')).rejects.toThrow('Comando inesperado');
    // No row 3: neither refused page has left anything.
    expect(await linhas('SELECT valor FROM nova ORDER BY id')).toEqual([{ valor: 'INSERT INTO t' }, { valor: 'água' }]);
    expect(await linhas('SELECT valor FROM t')).toEqual([{ valor: 'antiga' }]);
  });

  it('tells the seller that the device is full, and keeps what was there', async () => {
    const vendas = TestBed.inject(SQLiteBrivaloProvider);
    vendas.nomeDataBase = nome;
    const [{ page_count: paginas }] = await linhas('PRAGMA page_count');
    // With the limit at the present size the file cannot grow. The short 'a' may still find room,
    // the 100,000 characters of the second insert cannot, and the failure has to undo both.
    await linhas(`PRAGMA max_page_count = ${paginas as number}`);
    const insere = (valor: string) => sql('INSERT INTO t (valor) VALUES (?)', valor);
    await expect(vendas.executeBatch([insere('a'), insere('b'.repeat(1e5))])).rejects.toThrow('Libere espaço');
    // The limit belongs to the open connection and the back end keeps its databases open, so it
    // would otherwise last beyond this test.
    await linhas('PRAGMA max_page_count = 4294967294');
    expect(await linhas('SELECT * FROM t')).toEqual([]);
  });

  it('a provider opens its file, creates its tables, adds columns and drops what a killed download has left', async () => {
    const vendas = TestBed.inject(SQLiteBrivaloProvider);
    vendas.nomeDataBase = nome;
    // Stands for the table of a download that was cut off; initDatabase has to remove it.
    await driver.executar(nome, sql('CREATE TABLE baixando_1_7 (id)'));
    await vendas.initDatabase();
    expect(vendas.dbReady).toBe(true);
    expect(await vendas.existeTabela('baixando_1_7')).toBe(false);
    expect(await vendas.existeTabela('CHECKOUT_TEMP')).toBe(true);
    // A missing table is answered with false, not with an error.
    expect(await vendas.alterTable('nenhuma', 'nova', 'TEXT')).toBe(false);
    // Table names are compared without regard to case: 'T' finds t. The same column asked for
    // again on the next line is already there, so the answer is false.
    expect(await vendas.adicionaColunaInexistente('T', 'nova', 'TEXT')).toBe(true);
    expect(await vendas.adicionaColunaInexistente('t', 'nova', 'TEXT')).toBe(false);
    expect(await vendas.colunasDe('t')).toEqual(['id', 'valor', 'nova']);
    // Dropping a table that does not exist must pass quietly.
    await vendas.dropTable('nenhuma');
  });

  it('a table that the server of the account lacks has no rows, once a full download has ended', async () => {
    const vendas = TestBed.inject(SQLiteBrivaloProvider);
    // A name of its own, because this test needs a database in which no download has ended yet.
    vendas.nomeDataBase = 'sem-tabela.db';
    await vendas.initDatabase();
    const sugestoes = () => vendas.findGeneric('SELECT * FROM produto_sugestao');
    await expect(sugestoes()).rejects.toThrow('no such table');
    // Half of the first download: what did not come may hold taxes and blocks.
    await vendas.executeSql('CREATE TABLE CLIENTE (id INTEGER)');
    await expect(sugestoes()).rejects.toThrow('no such table');
    // Marks the end of a full download. From here on the missing table reads as empty instead of
    // failing.
    await vendas.guardaUltimaSync('19/12/2026');
    // Asked twice at once, as the two reads may run into the missing table together.
    expect(await Promise.all([sugestoes(), sugestoes()])).toEqual([[], []]);
    // The empty answer must not come from a table made on the side, which would pass for one that
    // the server has.
    expect(await vendas.existeTabela('PRODUTO_SUGESTAO')).toBe(false);
    await vendas.executeBatch(['DELETE FROM retorno_status_pedido', 'DELETE FROM NFE']);
    // The DROP finds no table and must not stop the CREATE after it in the same batch.
    await vendas.executeBatch(['DROP TABLE produto_sugestao', 'CREATE TABLE produto_sugestao (id INTEGER)']);
    expect(await vendas.existeTabela('PRODUTO_SUGESTAO')).toBe(true);
    // Not every unknown name reads as empty: a misspelt table still fails.
    await expect(vendas.findGeneric('SELECT * FROM nenhuma')).rejects.toThrow('no such table: nenhuma');
  });

  it('a database that an earlier version has made counts as filled, and gets the columns that are new since', async () => {
    const vendas = TestBed.inject(SQLiteBrivaloProvider);
    vendas.nomeDataBase = 'antigo.db';
    await driver.abrir('antigo.db');
    // Tables with few columns and some rows, made through the driver before the provider first
    // opens the file, so that initDatabase meets them as they are.
    const antes = [
      'CREATE TABLE cliente (ID INTEGER PRIMARY KEY, razaoSocial TEXT)',
      'CREATE TABLE cliente_empresa (id INTEGER PRIMARY KEY)',
      'CREATE TABLE item_pedido_temp (id INTEGER PRIMARY KEY AUTOINCREMENT, pedidoTempId INTEGER)',
      'INSERT INTO item_pedido_temp (pedidoTempId) VALUES (7)',
      'CREATE TABLE pedido_temp_ol (id INTEGER PRIMARY KEY AUTOINCREMENT, pedidoTempId INTEGER)',
      'INSERT INTO pedido_temp_ol (pedidoTempId) VALUES (7)',
    ];
    await driver.executarLote(
      'antigo.db',
      antes.map((comando) => sql(comando)),
    );
    await vendas.initDatabase();
    expect([vendas.dbReady, await vendas.jaSincronizado()]).toEqual([true, true]);
    const [item] = await vendas.findGeneric('SELECT * FROM item_pedido_temp');
    // The row from before is kept and gets the default of each new column: 0 for a number, an
    // empty text, or null.
    expect(item).toMatchObject({ pedidoTempId: 7, vlrCusto: 0, produtoNomeStr: '', promocaoId: null });
    expect(await vendas.findGeneric('SELECT valorTotal FROM pedido_temp_ol')).toEqual([{ valorTotal: 0 }]);
    expect(await vendas.colunasDe('cliente')).toContain('cpfCnpj');
    // The program asks for this one, and takes its absence for an answer.
    expect(await vendas.colunasDe('cliente_empresa')).not.toContain('formaPagamento');
  });

  it('the visits database keeps the bytes of a file', async () => {
    const visitas = TestBed.inject(SQLiteCormeloProvider);
    visitas.nomeDataBase = 'visitas.db';
    await visitas.initDatabase();
    // About 357,000 characters of JSON, with each value from 0 to 255 among them. The text must
    // come back exactly as it went in.
    const bytes = JSON.stringify(Array.from({ length: 100_000 }, (_, i) => i % 256));
    await visitas.executeSqlBlob('INSERT INTO arquivos_visitas (codigo, nome, arquivo) VALUES (?, ?, ?)', [
      7,
      'foto',
      bytes,
    ]);
    const lida = await firstValueFrom(visitas.queryUnic('SELECT codigo, arquivo FROM arquivos_visitas'));
    expect(lida).toEqual({ codigo: 7, arquivo: bytes });
    // lastValueFrom rejects when nothing is emitted, so this also proves that queryUnic emits
    // undefined for no row instead of just completing.
    expect(await lastValueFrom(visitas.queryUnic('SELECT * FROM visitas'))).toBeUndefined();
    expect(await lastValueFrom(visitas.queryAll('SELECT * FROM visitas'))).toEqual([]);
  });
});

it('writes what the app sends for SQL Server, alone or in a batch, and leaves a download as it came', async () => {
  TestBed.configureTestingModule({ providers: [{ provide: DriverSqlite, useClass: DriverNavegador }] });
  TestBed.inject(ExternoUtil).instanceDbServerName = 'sqlServer';
  const enviados: unknown[] = [];
  vi.spyOn(console, 'debug').mockReturnValue();
  // No database is opened here, so DriverNavegador has no ComandosJuntos for it and single
  // statements come through executePost as well. Each call is recorded as one entry.
  vi.spyOn(TestBed.inject(ConnectorExternoProvider), 'executePost').mockImplementation(async (data) => {
    enviados.push(data);
    return [];
  });
  const vendas = TestBed.inject(SQLiteBrivaloProvider);
  const comando = 'ALTER TABLE pedido_temp ADD COLUMN obs TEXT';
  await vendas.executeSql(comando);
  await vendas.executeBatch([comando, { sql: 'DELETE FROM KIT WHERE nome = ?', valores: ['pão'] }]);
  await vendas.executaComoVieram([comando]);
  const traduzido = 'ALTER TABLE pedido_temp ADD obs NVARCHAR(MAX)';
  // A single statement goes as a text, a batch as an array. Both lose COLUMN and turn TEXT into
  // NVARCHAR(MAX), and the value gets the N that SQL Server needs for Unicode text. What
  // executaComoVieram sends is unchanged.
  expect(enviados).toEqual([traduzido, [traduzido, `DELETE FROM KIT WHERE nome = N'pão'`], [comando]]);
});

it('tabs of a browser tell each other that a download has replaced tables', async () => {
  TestBed.configureTestingModule({ providers: [{ provide: DriverSqlite, useClass: DriverNavegador }] });
  vi.spyOn(TestBed.inject(ConnectorExternoProvider), 'executePost').mockResolvedValue([]);
  const vendas = TestBed.inject(SQLiteBrivaloProvider);
  vendas.nomeDataBase = '57_1.db';
  const ouvidos: unknown[] = [];
  // A second channel object plays the other tab, since the driver's own channel does not hear what
  // it posts itself.
  const outraAba = new BroadcastChannel('TABELAS_NOVAS');
  outraAba.onmessage = ({ data }) => ouvidos.push(data);
  await vendas.executeBatch(['DELETE FROM KIT', 'DROP TABLE CLIENTE']);
  // One message for the whole batch, naming the database.
  await espera(() => expect(ouvidos).toEqual(['57_1.db']));
  const { geracao } = vendas;
  // Messages arrive in the order in which they were posted. Once 57_1.db has raised geracao,
  // 58_1.db has been heard too, so a rise of exactly 1 shows that the name of another database is
  // ignored.
  for (const banco of ['58_1.db', '57_1.db']) outraAba.postMessage(banco);
  await espera(() => expect(vendas.geracao).toBe(geracao + 1));
  // Left open, it would go on hearing what later tests post.
  outraAba.close();
});
