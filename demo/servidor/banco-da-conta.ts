import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import type { Conta } from '../dados/contas.ts';
import { Gerador } from '../dados/gerador.ts';
import type { Anexo } from '../../http/corpo.ts';
import { Arquivo, Recusa } from '../../http/resposta.ts';

export type Linha = Record<string, SQLInputValue>;

/** Rows that came in through requests are numbered from here, apart from the generated ones. */
export const PRIMEIRO_ID_RECEBIDO = 5_000_001;

/** What the server keeps beside the tables that it sends. */
export const TABELAS_DO_SERVIDOR = {
  token: 'token TEXT PRIMARY KEY, uso TEXT, login TEXT, vence INTEGER',
  chave: 'caminho TEXT, chave TEXT, conteudo TEXT, resposta TEXT, PRIMARY KEY (caminho, chave)',
  documento: 'id INTEGER PRIMARY KEY, tipo TEXT, chave TEXT, dados TEXT, UNIQUE (tipo, chave)',
  arquivo: 'caminho TEXT PRIMARY KEY, tipo TEXT, conteudo BLOB',
  /** The generated rows that a request has changed or deleted. */
  mudanca: 'tabela TEXT, linha INTEGER, PRIMARY KEY (tabela, linha)',
};

interface Identidade {
  chave?: string | number | null;
  id?: number | null;
}

/** Everything that the server knows of an account: the tables of the download and what came in. */
export class BancoDaConta {
  readonly conta: Conta;
  readonly banco: DatabaseSync;
  private readonly comandos = new Map<string, StatementSync>();

  constructor(conta: Conta, arquivo = ':memory:') {
    this.conta = conta;
    this.banco = new DatabaseSync(arquivo);
    this.banco.exec('PRAGMA synchronous = OFF');
  }

  get versao(): number {
    return this.linha<{ user_version: number }>('PRAGMA user_version')!.user_version;
  }

  set versao(versao: number) {
    this.banco.exec(`PRAGMA user_version = ${versao}`);
  }

  /** Writes rows as they are made for a new account. */
  gerador(hoje: Date): Gerador {
    return new Gerador({ vendas: this.banco, agenda: this.banco }, { conta: this.conta, escala: 'normal', hoje });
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

  /** Stores a new row, or one in place of that with its id, which is answered. What the table lacks is left out. */
  insere(
    tabela: string,
    { id = this.proximoId(tabela), ...dados }: { id?: number; [coluna: string]: unknown },
  ): number {
    const linha = this.linhas<{ name: string; type: string }>(
      'SELECT name, type FROM pragma_table_info(?)',
      tabela,
    ).map(({ name, type }) => [name, name === 'id' ? id : valorDe(dados[name], type)]);
    this.copia(tabela, Object.fromEntries(linha) as Linha);
    return id;
  }

  copia(tabela: string, linha: Linha): void {
    const colunas = this.colunas(tabela).filter((coluna) => coluna in linha);
    const sql = `INSERT OR REPLACE INTO ${tabela} (${colunas.join()}) VALUES (${colunas.map(() => '?').join()})`;
    this.executa(sql, ...colunas.map((coluna) => linha[coluna]));
  }

  colunas(tabela: string): string[] {
    return this.linhas<{ name: string }>('SELECT name FROM pragma_table_info(?)', tabela).map(({ name }) => name);
  }

  /** Keeps a record that no table of the download has room for. It replaces the one with the same key or id. */
  guarda(tipo: string, dados: object, { chave = null, id = null }: Identidade = {}): number {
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

  guardaArquivo(caminho: string, { tipo, conteudo }: Omit<Anexo, 'nome'>): void {
    this.executa('INSERT OR REPLACE INTO arquivo VALUES (?, ?, ?)', caminho, tipo, conteudo);
  }

  arquivo(caminho: string): Arquivo {
    const sql = 'SELECT tipo, conteudo FROM arquivo WHERE caminho = ?';
    const achado = this.linha<{ tipo: string; conteudo: Uint8Array }>(sql, caminho);
    if (!achado) throw new Recusa(404, 'Arquivo não encontrado.');
    return new Arquivo(achado.tipo, achado.conteudo);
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

/** The app relies on a value in every column. */
function valorDe(valor: unknown, tipo: string): SQLInputValue {
  if (typeof valor === 'boolean') return Number(valor);
  if (typeof valor === 'object' && valor) throw new Recusa(400, 'Um campo tem um conteúdo que o servidor não guarda.');
  return (valor ?? (tipo === 'TEXT' ? '' : 0)) as SQLInputValue;
}
