import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import { criaIndices, criaTabela } from '../../src/app/esquema/tabela.ts';
import { INDICES_VENDAS } from '../../src/app/esquema/indices-vendas.ts';
import { VENDAS_MANTIDAS } from '../../src/app/esquema/vendas-aparelho.ts';
import { type CONTAS, geraConta } from '../provisorio.ts';
import { Recusa } from './resposta.ts';

export type Conta = (typeof CONTAS)[number];
export type Linha = Record<string, SQLInputValue>;

/** Rows that came in through requests are numbered from here, apart from the generated ones. */
const PRIMEIRO_ID_RECEBIDO = 5_000_001;

/** What the server keeps beside the tables that it sends. */
const TABELAS_DO_SERVIDOR = [
  'CREATE TABLE token (token TEXT PRIMARY KEY, uso TEXT, login TEXT, vence INTEGER)',
  'CREATE TABLE chave (caminho TEXT, chave TEXT, conteudo TEXT, resposta TEXT, PRIMARY KEY (caminho, chave))',
  'CREATE TABLE documento (id INTEGER PRIMARY KEY, tipo TEXT, chave TEXT, dados TEXT, UNIQUE (tipo, chave))',
  'CREATE TABLE arquivo (caminho TEXT PRIMARY KEY, tipo TEXT, conteudo BLOB)',
];

export interface OrigemDosDados {
  escala: string;
  hoje: Date;
}

/** Everything that the server knows of an account: the tables of the download and what came in. */
export class BancoDaConta {
  readonly conta: Conta;
  readonly banco: DatabaseSync;
  private readonly comandos = new Map<string, StatementSync>();

  constructor(conta: Conta, origem: OrigemDosDados, arquivo = ':memory:') {
    this.conta = conta;
    this.banco = new DatabaseSync(arquivo);
    this.banco.exec('PRAGMA synchronous = OFF');
    // No table of the agenda has the name of one of the sales tables.
    geraConta({ vendas: this.banco, agenda: this.banco }, { conta, ...origem });
    for (const comando of [...TABELAS_DO_SERVIDOR, ...criaIndices('CLIENTE_VENDEDOR', INDICES_VENDAS.CLIENTE_VENDEDOR)])
      this.banco.exec(comando);
    for (const [nome, colunas] of Object.entries(VENDAS_MANTIDAS)) this.banco.exec(criaTabela(nome, colunas));
  }

  linhas<L = Linha>(sql: string, ...valores: SQLInputValue[]): L[] {
    return this.comando(sql).all(...valores) as L[];
  }

  linha<L = Linha>(sql: string, ...valores: SQLInputValue[]): L | undefined {
    return this.comando(sql).get(...valores) as L | undefined;
  }

  executa(sql: string, ...valores: SQLInputValue[]): void {
    this.comando(sql).run(...valores);
  }

  /** Stores the members that the table has a column for, and answers the row's id. */
  insere(tabela: string, dados: object): number {
    const linha = Object.entries({ id: this.proximoId(tabela), ...dados }).filter(([c]) =>
      this.colunas(tabela).includes(c),
    );
    const sql = `INSERT OR REPLACE INTO ${tabela} (${linha.map(([c]) => c).join()}) VALUES (${linha.map(() => '?').join()})`;
    return Number(this.comando(sql).run(...linha.map(([, valor]) => valor as SQLInputValue)).lastInsertRowid);
  }

  colunas(tabela: string): string[] {
    return this.linhas<{ name: string }>('SELECT name FROM pragma_table_info(?)', tabela).map(({ name }) => name);
  }

  /** Keeps a record that no table of the download has room for, in place of the one with its id or its key. */
  guarda(tipo: string, { id = null, ...dados }: { id?: number | null }, chave: string | number | null = null): number {
    const sql = `INSERT INTO documento VALUES (?, ?, ?, ?)
      ON CONFLICT DO UPDATE SET dados = excluded.dados WHERE tipo = excluded.tipo RETURNING id`;
    const guardado = this.linha<{ id: number }>(sql, id || null, tipo, chave, JSON.stringify(dados));
    if (!guardado) throw new Recusa(404, 'O registro a alterar não existe mais.');
    return guardado.id;
  }

  /** The records of a kind, oldest first; with a key at most one. */
  documentos<D>(tipo: string, chave?: string | number): (D & { id: number })[] {
    const sql = 'SELECT id, dados FROM documento WHERE tipo = ?1 AND chave IS coalesce(?2, chave) ORDER BY id';
    return this.linhas<{ id: number; dados: string }>(sql, tipo, chave ?? null).map(({ id, dados }) => ({
      ...(JSON.parse(dados) as D),
      id,
    }));
  }

  /** All or nothing. */
  transacao<R>(passos: () => R): R {
    this.banco.exec('BEGIN');
    try {
      const resultado = passos();
      this.banco.exec('COMMIT');
      return resultado;
    } catch (erro) {
      this.banco.exec('ROLLBACK');
      throw erro;
    }
  }

  private proximoId(tabela: string): number {
    const { id } = this.linha<{ id: number }>(`SELECT coalesce(max(id), 0) + 1 AS id FROM ${tabela}`)!;
    return Math.max(id, PRIMEIRO_ID_RECEBIDO);
  }

  private comando(sql: string): StatementSync {
    let comando = this.comandos.get(sql);
    if (!comando) this.comandos.set(sql, (comando = this.banco.prepare(sql)));
    return comando;
  }
}
