import type { BancoSqlite } from './banco-sqlite';
import type { LinhaSql } from './driver-sqlite';
import { juntaTrechos, onde, type Trecho, type ValorSql } from './trecho';
import { condicaoDe, type Condicao, type Operador } from './condicao';

/** A table joined by `findAllJoiningBy`. */
export interface Juncao {
  table: string;
  select?: readonly string[];
  type?: 'INNER' | 'LEFT';
  on?: Readonly<Record<string, string>>;
  operator?: string;
}

/** The ordinary operations on one table. Texts of conditions are the program's own; every value is bound. */
export class Repositorio<L extends { id: number }> {
  constructor(
    protected readonly sqliteProvider: BancoSqlite,
    readonly tableName: string,
  ) {}

  findGeneric<R = LinhaSql>(sql: string, valores: readonly ValorSql[] = []): Promise<R[]> {
    return this.sqliteProvider.findGeneric<R>(sql, valores);
  }

  async findGenericSingle<R = LinhaSql>(sql: string, valores: readonly ValorSql[] = []): Promise<R | undefined> {
    return (await this.findGeneric<R>(sql, valores))[0];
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

  findOneWithWhere(condicao: string, valores: readonly ValorSql[] = []): Promise<L | undefined> {
    return this.findGenericSingle(`SELECT * FROM ${this.tableName} WHERE ${condicao} LIMIT 1`, valores);
  }

  /** The condition may go on with GROUP BY and ORDER BY. */
  findAllWithWhere(condicao: string, valores: readonly ValorSql[] = []): Promise<L[]> {
    return this.findGeneric(`SELECT * FROM ${this.tableName} WHERE ${condicao}`, valores);
  }

  findOneBy(condicao: Condicao<L>): Promise<L | undefined> {
    return this.findOneSelectingBy(['*'], condicao) as Promise<L | undefined>;
  }

  findAllBy(condicao: Condicao<L>): Promise<L[]> {
    return this.findAllByOrderingBy([], condicao);
  }

  /** None also where the account has no such table. */
  async findAllBySeExiste(condicao: Condicao<L>): Promise<L[]> {
    return (await this.tableExists()) ? this.findAllBy(condicao) : [];
  }

  findAllByOrderingBy(ordem: readonly string[], condicao?: Condicao<L>): Promise<L[]> {
    return this.seleciona('*', condicao, ordem);
  }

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

  async findOneSelectingBy(colunas: readonly string[], condicao: Condicao<L>): Promise<Partial<L> | undefined> {
    const { sql, valores } = onde([this.getWhere(condicao)].filter((t) => t.sql));
    return this.findGenericSingle(`SELECT ${colunas.join(', ')} FROM ${this.tableName}${sql} LIMIT 1`, valores);
  }

  findAllJoiningBy<R = L>(juncoes: readonly Juncao[], condicao?: Condicao): Promise<R[]> {
    const colunas = juncoes.flatMap(({ table, select = [] }) =>
      select.includes('*') ? [`${table}.*`] : select.map((coluna) => `${table}.${coluna}`),
    );
    const juntadas = juncoes.map(({ table, type = 'INNER', on, operator = '=' }) => {
      const pares = Object.entries(on ?? {}).map(([a, b]) => `${a} ${operator} ${b}`);
      return ` ${type} JOIN ${table}${pares.length ? ` ON ${pares.join(' AND ')}` : ''}`;
    });
    const { sql, valores } = onde([this.getWhere(condicao)].filter((t) => t.sql));
    return this.findGeneric<R>(
      `SELECT ${[...colunas, `${this.tableName}.*`].join(', ')} FROM ${this.tableName}${juntadas.join('')}${sql}`,
      valores,
    );
  }

  /** The row as stored, under an id that the database gives. */
  async insert(registro: Partial<L>): Promise<L> {
    const { sql, valores } = this.sqlInsert(registro);
    const { insertId } = await this.sqliteProvider.executeSql(sql, valores);
    return (await this.findOne(insertId as number)) as L;
  }

  sqlInsert(registro: Partial<L>, comId = false): Trecho {
    const campos = camposDe(registro, comId);
    if (!campos.length) return { sql: `INSERT INTO ${this.tableName} DEFAULT VALUES`, valores: [] };
    return {
      sql: `INSERT INTO ${this.tableName} (${campos.map(([c]) => c).join(', ')}) VALUES (${campos.map(() => '?').join(', ')})`,
      valores: campos.map(([, valor]) => valor),
    };
  }

  /** The row as stored. Columns that the record does not name keep their value. */
  async update(registro: Partial<L> & { id: number }): Promise<L> {
    const { sql, valores } = this.sqlUpdate(registro);
    if (sql) await this.sqliteProvider.executeSql(sql, valores);
    return (await this.findOne(registro.id)) as L;
  }

  /** Empty when the record names no column but its id. */
  sqlUpdate(registro: Partial<L> & { id: number }): Trecho {
    const campos = camposDe(registro);
    if (!campos.length) return { sql: '', valores: [] };
    return {
      sql: `UPDATE ${this.tableName} SET ${campos.map(([c]) => `${c} = ?`).join(', ')} WHERE id = ?`,
      valores: [...campos.map(([, valor]) => valor), registro.id],
    };
  }

  save(registro: Omit<Partial<L>, 'id'> & { id?: number | null }): Promise<L> {
    const { id } = registro;
    return id == null
      ? this.insert(registro as Partial<L>)
      : this.update({ ...registro, id } as Partial<L> & { id: number });
  }

  async delete(id: number): Promise<void> {
    await this.deleteWithWhere('id = ?', [id]);
  }

  sqlExcluir(id: number): Trecho {
    return { sql: `DELETE FROM ${this.tableName} WHERE id = ?`, valores: [id] };
  }

  async deleteWithWhere(condicao: string, valores: readonly ValorSql[] = []): Promise<void> {
    await this.sqliteProvider.executeSql(`DELETE FROM ${this.tableName} WHERE ${condicao}`, valores);
  }

  async deleteBy(condicao: Condicao<L>): Promise<void> {
    const { sql, valores } = this.getWhere(condicao);
    await this.deleteWithWhere(sql, valores);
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

  /** Every column with its alias: SQL Server wants all of them grouped. */
  async GroupByColumnTable(alias: string, tabela = this.tableName): Promise<string> {
    return (await this.sqliteProvider.colunasDe(tabela)).map((coluna) => `${alias}.${coluna}`).join(',');
  }

  getWhere(condicao: Condicao<L> | Condicao = {}): Trecho {
    const pares = Object.entries(condicao) as [string, ValorSql | Operador | undefined][];
    return juntaTrechos(
      pares.map(([coluna, valor]) => condicaoDe(coluna, valor ?? null)),
      '\n AND ',
    );
  }

  private seleciona<R>(colunas: string, condicao?: Condicao<L>, ordem: readonly string[] = []): Promise<R[]> {
    const { sql, valores } = onde([this.getWhere(condicao)].filter((t) => t.sql));
    const ordenado = ordem.length ? ` ORDER BY ${ordem.join(', ')}` : '';
    return this.findGeneric<R>(`SELECT ${colunas} FROM ${this.tableName}${sql}${ordenado}`, valores);
  }
}

/** What is written: null empties a column, a field that nobody has set is left out. */
function camposDe(registro: object, comId = false): [string, ValorSql][] {
  return Object.entries(registro).filter(([coluna, valor]) => (comId || coluna !== 'id') && valor !== undefined);
}
