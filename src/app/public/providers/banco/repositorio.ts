/*
 * Builds the statements for one table and hands them to the database provider, which runs them.
 * Reads end in `findGeneric`; conditions given as objects pass through `getWhere` first, and most
 * selects with them are put together in `seleciona`. Writes are composed as pieces by `sqlInsert`
 * and `sqlUpdate`, which can also be taken without running them, and the stored row is then read
 * back by its id. Nothing is kept between calls but the provider and the name of the table.
 */
import type { BancoSqlite } from './banco-sqlite';
import type { LinhaSql } from './driver-sqlite';
import { atribui, comoTrecho, fixo, juntaTrechos, onde, sql, type Trecho, valor, type ValorSql } from './trecho';
import { condicaoDe, type Condicao, type Operador } from './condicao';

/** A table joined by `findAllJoiningBy`. */
export interface Juncao {
  table: string;
  /**
   * Left out, the table is joined but gives no columns; a `*` among the names takes them all.
   */
  select?: readonly string[];
  type?: 'INNER' | 'LEFT';
  /**
   * Column to column, both written into the text as they are, so neither side can be a bound
   * value.
   */
  on?: Readonly<Record<string, string>>;
  /**
   * Stands between the two sides of every pair in `on`; `=` if left out.
   */
  operator?: string;
}

/** The ordinary operations on one table. Texts of conditions are the program's own; every value is bound. */
export class Repositorio<L extends { id: number }> {
  constructor(
    protected readonly sqliteProvider: BancoSqlite,
    readonly tableName: string,
  ) {}

  /** Its name, to be put into a statement. */
  protected get tabela(): Trecho {
    return fixo(this.tableName);
  }

  findGeneric<R = LinhaSql>(comando: string | Trecho, valores?: readonly ValorSql[]): Promise<R[]> {
    return this.sqliteProvider.findGeneric<R>(comando, valores);
  }

  /**
   * Adds no LIMIT of its own: the callers here write `LIMIT 1`, else all rows would be fetched for
   * the first one.
   */
  async findGenericSingle<R = LinhaSql>(
    comando: string | Trecho,
    valores?: readonly ValorSql[],
  ): Promise<R | undefined> {
    return (await this.findGeneric<R>(comando, valores))[0];
  }

  findAll(): Promise<L[]> {
    return this.findGeneric(`SELECT * FROM ${this.tableName}`);
  }

  findAllOrderingBy(ordem: readonly string[]): Promise<L[]> {
    return this.findAllByOrderingBy(ordem);
  }

  findFirst(): Promise<L | undefined> {
    return this.findGenericSingle(`SELECT * FROM ${this.tableName} LIMIT 1`);
  }

  findOne(id: number): Promise<L | undefined> {
    return this.findGenericSingle(`SELECT * FROM ${this.tableName} WHERE id = ? LIMIT 1`, [id]);
  }

  /**
   * The values belong to a condition given as text; a piece brings its own and they are ignored.
   * `LIMIT 1` follows directly, so the condition may end with an ORDER BY but not with a LIMIT.
   */
  findOneWithWhere(condicao: string | Trecho, valores?: readonly ValorSql[]): Promise<L | undefined> {
    return this.findGenericSingle(sql`SELECT * FROM ${this.tabela} WHERE ${comoTrecho(condicao, valores)} LIMIT 1`);
  }

  /** The condition may go on with GROUP BY and ORDER BY. */
  findAllWithWhere(condicao: string | Trecho, valores?: readonly ValorSql[]): Promise<L[]> {
    return this.findGeneric(sql`SELECT * FROM ${this.tabela} WHERE ${comoTrecho(condicao, valores)}`);
  }

  /**
   * The cast holds because `*` selects every column, while the method called promises only some.
   */
  findOneBy(condicao: Condicao<L>): Promise<L | undefined> {
    return this.findOneSelectingBy(['*'], condicao) as Promise<L | undefined>;
  }

  findAllBy(condicao: Condicao<L>): Promise<L[]> {
    return this.findAllByOrderingBy([], condicao);
  }

  /** None also where the account has no such table. */
  async findAllBySeExiste(condicao: Condicao<L>): Promise<L[]> {
    // Asked first because a SELECT from a missing table fails instead of giving no rows.
    return (await this.tableExists()) ? this.findAllBy(condicao) : [];
  }

  findAllByOrderingBy(ordem: readonly string[], condicao?: Condicao<L>): Promise<L[]> {
    return this.seleciona('*', condicao, ordem);
  }

  /**
   * Rows count as equal only when all the named columns agree. At least one column is needed, or
   * the SELECT has nothing to list.
   */
  findAllDistinctSelectingBy<C extends keyof L>(colunas: readonly C[], condicao?: Condicao<L>): Promise<Pick<L, C>[]> {
    return this.seleciona(`DISTINCT ${colunas.join(', ')}`, condicao);
  }

  findAllDistinctSelectingByOrderingBy<C extends keyof L>(
    colunas: readonly C[],
    condicao: Condicao<L> | undefined,
    ordem: readonly string[],
  ): Promise<Pick<L, C>[]> {
    return this.seleciona(`DISTINCT ${colunas.join(', ')}`, condicao, ordem);
  }

  /**
   * An empty condition drops the WHERE, so some row of the table comes back; without an order the
   * database decides which.
   */
  async findOneSelectingBy(colunas: readonly string[], condicao: Condicao<L>): Promise<Partial<L> | undefined> {
    const nomes = fixo(colunas.join(', '));
    return this.findGenericSingle(sql`SELECT ${nomes} FROM ${this.tabela}${onde([this.getWhere(condicao)])} LIMIT 1`);
  }

  /** The row as stored, under an id that the database gives. */
  async insert(registro: Partial<L>): Promise<L> {
    // An id in the record is dropped here. Reading back by `insertId` brings in the defaults of
    // the columns that were not named.
    const { insertId } = await this.sqliteProvider.executeSql(this.sqlInsert(registro));
    return (await this.findOne(insertId as number)) as L;
  }

  /**
   * With `{ id: 5, nome: 'A' }` only `nome` is written, as one `?` with the value 'A'; `comId`
   * adds the 5 as well. Names and values come from the same list, which keeps them in step.
   */
  sqlInsert(registro: Partial<L>, comId = false): Trecho {
    const campos = camposDe(registro, comId);
    if (!campos.length) return sql`INSERT INTO ${this.tabela} DEFAULT VALUES`;
    const colunas = fixo(campos.map(([coluna]) => coluna).join(', '));
    return sql`INSERT INTO ${this.tabela} (${colunas}) VALUES (${valor(...campos.map(([, v]) => v))})`;
  }

  /** The row as stored. Columns that the record does not name keep their value. */
  async update(registro: Partial<L> & { id: number }): Promise<L> {
    const comando = this.sqlUpdate(registro);
    // A record with nothing but its id would give a SET without columns, so no statement is run
    // and the row is only read.
    if (comando.sql) await this.sqliteProvider.executeSql(comando);
    return (await this.findOne(registro.id)) as L;
  }

  /** Empty when the record names no column but its id. */
  sqlUpdate(registro: Partial<L> & { id: number }): Trecho {
    const campos = camposDe(registro);
    if (!campos.length) return fixo('');
    return sql`UPDATE ${this.tabela} SET ${atribui(campos)} WHERE id = ${valor(registro.id)}`;
  }

  save(registro: Omit<Partial<L>, 'id'> & { id?: number | null }): Promise<L> {
    const { id } = registro;
    // Null and undefined both insert; 0 and negative ids update. An id that no row has is not
    // inserted.
    return id == null
      ? this.insert(registro as Partial<L>)
      : this.update({ ...registro, id } as Partial<L> & { id: number });
  }

  async delete(id: number): Promise<void> {
    await this.deleteWithWhere('id = ?', [id]);
  }

  sqlExcluir(id: number): Trecho {
    return sql`DELETE FROM ${this.tabela} WHERE id = ${valor(id)}`;
  }

  /**
   * The WHERE is fixed text and does not come from `onde`, which would drop it for an empty
   * condition. So `deleteBy({})` ends in a bare `WHERE` and fails instead of emptying the table.
   * Keep it that way.
   */
  async deleteWithWhere(condicao: string | Trecho, valores?: readonly ValorSql[]): Promise<void> {
    await this.sqliteProvider.executeSql(sql`DELETE FROM ${this.tabela} WHERE ${comoTrecho(condicao, valores)}`);
  }

  async deleteBy(condicao: Condicao<L>): Promise<void> {
    await this.deleteWithWhere(this.getWhere(condicao));
  }

  tableExists(): Promise<boolean> {
    return this.sqliteProvider.existeTabela(this.tableName);
  }

  existsOthersTables(tabela: string): Promise<boolean> {
    return this.sqliteProvider.existeTabela(tabela);
  }

  /** Letter case counts, as it does in the rows. */
  async columnExists(coluna: string, tabela = this.tableName): Promise<boolean> {
    return (await this.sqliteProvider.colunasDe(tabela)).includes(coluna);
  }

  /**
   * A field that is undefined searches for null here, while in a record to be written it is left
   * out. No fields give an empty piece.
   */
  getWhere(condicao: Condicao<L> | Condicao = {}): Trecho {
    const pares = Object.entries(condicao) as [string, ValorSql | Operador | undefined][];
    return juntaTrechos(
      pares.map(([coluna, valor]) => condicaoDe(coluna, valor ?? null)),
      '\n AND ',
    );
  }

  /**
   * The columns and the order go into the text as they are: `['nome', 'id DESC']` becomes ` ORDER
   * BY nome, id DESC`. The WHERE brings its own leading blank.
   */
  private seleciona<R>(colunas: string, condicao?: Condicao<L>, ordem: readonly string[] = []): Promise<R[]> {
    const ordenado = fixo(ordem.length ? ` ORDER BY ${ordem.join(', ')}` : '');
    return this.findGeneric<R>(
      sql`SELECT ${fixo(colunas)} FROM ${this.tabela}${onde([this.getWhere(condicao)])}${ordenado}`,
    );
  }

  // For integrations: the app itself calls none of these

  findAllJoiningBy<R = L>(juncoes: readonly Juncao[], condicao?: Condicao): Promise<R[]> {
    const colunas = juncoes.flatMap(({ table, select = [] }) =>
      select.includes('*') ? [`${table}.*`] : select.map((coluna) => `${table}.${coluna}`),
    );
    const juntadas = juncoes.map(({ table, type = 'INNER', on, operator = '=' }) => {
      const pares = Object.entries(on ?? {}).map(([a, b]) => `${a} ${operator} ${b}`);
      return ` ${type} JOIN ${table}${pares.length ? ` ON ${pares.join(' AND ')}` : ''}`;
    });
    const inicio = `SELECT ${[...colunas, `${this.tableName}.*`].join(', ')} FROM ${this.tableName}${juntadas.join('')}`;
    // Columns of the condition carry no table name unless the caller writes one, so a name found
    // in several joined tables has to be qualified.
    return this.findGeneric<R>(sql`${fixo(inicio)}${onde([this.getWhere(condicao)])}`);
  }

  /** Every column with its alias: SQL Server wants all of them grouped. */
  async GroupByColumnTable(alias: string, tabela = this.tableName): Promise<string> {
    return (await this.sqliteProvider.colunasDe(tabela)).map((coluna) => `${alias}.${coluna}`).join(',');
  }
}

/** What is written: null empties a column, a field that nobody has set is left out. */
function camposDe(registro: object, comId = false): [string, ValorSql][] {
  return Object.entries(registro).filter(([coluna, valor]) => (comId || coluna !== 'id') && valor !== undefined);
}
