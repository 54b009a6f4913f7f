/*
 * Carries out the app's SQL on the SQLite that is built into Node. Each open name stands for one
 * connection; `executar` and `executarLote` look it up through `banco`, which throws for a name
 * that isn't open, and pass their statements to `executa`. That one binds the values through
 * `ligado` and brings the result into the app's shape. A subclass may override `arquivo` to work
 * on a file instead of memory.
 */
import { DatabaseSync, type SQLInputValue } from 'node:sqlite';
import { DriverSqlite, type LinhaSql, type ResultadoSql } from '../app/public/providers/banco/driver-sqlite';
import type { AdaptStringSqlProvider } from '../app/public/providers/banco/adapt-string-sql.provider';
import type { Trecho, ValorSql } from '../app/public/providers/banco/trecho';
import { anotaComandos } from './anota-comandos';

/** Real SQLite in memory. Whole numbers are bound as such, as the phone's plugin does it. */
export class DriverMemoria extends DriverSqlite {
  readonly noAparelho = true;
  protected readonly arquivo: string = ':memory:';
  private readonly bancos = new Map<string, DatabaseSync>();

  async abrir(nome: string): Promise<void> {
    // An open name keeps its connection: a second one on `:memory:` would be another, empty
    // database.
    if (this.bancos.has(nome)) return;
    const banco = new DatabaseSync(this.arquivo);
    banco.exec('PRAGMA synchronous = OFF');
    this.bancos.set(nome, banco);
  }

  async fechar(nome: string): Promise<void> {
    this.bancos.get(nome)?.close();
    this.bancos.delete(nome);
  }

  override async nomes(): Promise<string[]> {
    return [...this.bancos.keys()];
  }

  async executar(nome: string, comando: Trecho, adaptador?: AdaptStringSqlProvider): Promise<ResultadoSql> {
    const resultado = this.executa(this.banco(nome), comando);
    if (adaptador) anotaComandos([comando]);
    return resultado;
  }

  async executarLote(nome: string, comandos: readonly Trecho[], adaptador?: AdaptStringSqlProvider): Promise<void> {
    const banco = this.banco(nome);
    banco.exec('BEGIN');
    try {
      for (const comando of comandos) this.executa(banco, comando);
      banco.exec('COMMIT');
      if (adaptador) anotaComandos(comandos);
    } catch (erro) {
      // SQLite ends the transaction by itself on some errors. A ROLLBACK would then throw too and
      // hide the first error.
      if (banco.isTransaction) banco.exec('ROLLBACK');
      throw erro;
    }
  }

  private executa(banco: DatabaseSync, { sql, valores }: Trecho): ResultadoSql {
    const comando = banco.prepare(sql);
    // A statement with result columns is a query, whatever its first word is, so an INSERT with
    // RETURNING gives rows as well.
    if (comando.columns().length) {
      return { linhas: comando.all(...valores.map(ligado)).map((l) => ({ ...l }) as LinhaSql), rowsAffected: 0 };
    }
    const { lastInsertRowid, changes } = comando.run(...valores.map(ligado));
    return { linhas: [], insertId: Number(lastInsertRowid), rowsAffected: Number(changes) };
  }

  private banco(nome: string): DatabaseSync {
    const banco = this.bancos.get(nome);
    if (!banco) throw new Error(`O banco ${nome} não está aberto`);
    return banco;
  }
}

function ligado(valor: ValorSql): SQLInputValue {
  // A plain number is bound as a floating-point value, so 5 could be stored as 5.0 where the
  // column has no integer affinity; 5n stays whole. Fractions, text and null fail the test below
  // and go through as they are.
  if (typeof valor === 'boolean') return valor ? 1n : 0n;
  return Number.isSafeInteger(valor) ? BigInt(valor as number) : valor;
}
