import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { DatabaseSync, type SQLInputValue, type StatementSync } from 'node:sqlite';
import { promisify } from 'node:util';
import { inflateRaw } from 'node:zlib';
import { Arquivo, Recusa } from '../http/resposta.ts';
import { juntaSubstituindo } from '../src/app/public/providers/banco/junta-inserts.ts';
import {
  conteudoDoZip,
  PAGINA_INCOMPLETA,
  type PaginaZipada,
} from '../src/app/public/providers/banco/pagina-zipada.ts';

/** A statement with its values beside it. */
export interface Comando {
  sql: string;
  valores: SQLInputValue[];
}

const infla = promisify(inflateRaw);

/** For a lock of another program; nobody else is answered meanwhile. */
const ESPERA_MS = 2000;

/** The databases of the back end, each opened once. */
export class Bancos {
  private readonly pasta: string;
  private readonly abertos = new Map<string, DatabaseSync>();

  constructor(pasta: string) {
    this.pasta = pasta;
  }

  /** Opens the file, or creates it. */
  abre(nome: unknown): DatabaseSync {
    if (typeof nome !== 'string' || !/^[\w-]+\.db$/.test(nome)) throw new Recusa(400, 'Nome de banco inválido.');
    let banco = this.abertos.get(nome);
    if (!banco) {
      // Without attached databases a statement reaches no other file. Another program may hold the file for a moment.
      banco = new DatabaseSync(join(this.pasta, nome), { limits: { attach: 0 }, timeout: ESPERA_MS });
      banco.exec('PRAGMA journal_mode = WAL');
      this.abertos.set(nome, banco);
    }
    return banco;
  }

  /** Rows for a query, `insertId` and `rowsAffected` for another statement, `total` for a list. */
  executa(nome: unknown, dados: string | string[] | Comando): unknown {
    const banco = this.abre(nome);
    try {
      if (Array.isArray(dados)) return { total: executaLote(banco, dados) };
      return typeof dados === 'string' ? executa(banco, dados) : executa(banco, dados.sql, dados.valores);
    } catch (erro) {
      throw new Recusa(400, (erro as Error).message);
    }
  }

  /** Each for itself: what one is refused for stands in its own answer. `emColunas`: rows without the names of their columns. */
  executaCada(
    nome: unknown,
    comandos: readonly string[],
    emColunas: boolean,
  ): { resposta?: unknown; mensagem?: string }[] {
    const banco = this.abre(nome);
    return comandos.map((sql) => {
      try {
        return { resposta: executa(banco, sql, [], emColunas) };
      } catch (erro) {
        return { mensagem: (erro as Error).message };
      }
    });
  }

  /** The rows of a page of the download, in one transaction. */
  async inserePagina(nome: string, { zip, tabela, destino }: PaginaZipada): Promise<{ total: number }> {
    const banco = this.abre(nome);
    if (![tabela, destino].every((t) => /^\w+$/.test(t))) throw new Recusa(400, 'Nome de tabela inválido.');
    const comandos = await comandosDaPagina(zip);
    // A power cut may take rows of the new table, which only counts once a later transaction gives it its place.
    banco.exec('PRAGMA synchronous = NORMAL');
    try {
      executaLote(banco, juntaSubstituindo(comandos, tabela, destino));
      return { total: comandos.length };
    } catch (erro) {
      throw new Recusa(400, (erro as Error).message);
    } finally {
      banco.exec('PRAGMA synchronous = FULL');
    }
  }

  /** A whole database, for support. */
  arquivo(nome: string): Arquivo {
    // Otherwise the last changes would still stand in a file of their own.
    this.abre(nome).exec('PRAGMA wal_checkpoint(TRUNCATE)');
    return new Arquivo('application/octet-stream', readFileSync(join(this.pasta, nome)));
  }

  fecha(): void {
    for (const banco of this.abertos.values()) banco.close();
    this.abertos.clear();
  }
}

async function comandosDaPagina(zip: ArrayBuffer): Promise<string[]> {
  try {
    const { bytes, comprimido } = conteudoDoZip(zip);
    return JSON.parse(String(comprimido ? await infla(bytes) : Buffer.from(bytes))) as string[];
  } catch {
    throw new Recusa(400, PAGINA_INCOMPLETA);
  }
}

function executa(banco: DatabaseSync, sql: string, valores: SQLInputValue[] = [], emColunas = false): unknown {
  const comando = banco.prepare(sql);
  const colunas = comando.columns().map(({ name }) => name);
  if (colunas.length && emColunas) {
    comando.setReturnArrays(true);
    return { colunas, linhas: linhas(comando, valores) };
  }
  if (colunas.length) return linhas(comando, valores);
  const { lastInsertRowid, changes } = comando.run(...valores);
  return { insertId: Number(lastInsertRowid), rowsAffected: Number(changes) };
}

/** Whole numbers that JavaScript can't hold exactly come rounded, as they do on a phone. */
function linhas(comando: StatementSync, valores: SQLInputValue[]): unknown[] {
  try {
    return comando.all(...valores);
  } catch (erro) {
    if ((erro as NodeJS.ErrnoException).code !== 'ERR_OUT_OF_RANGE') throw erro;
    comando.setReadBigInts(true);
    const arredonda = (valor: unknown) => (typeof valor === 'bigint' ? Number(valor) : valor);
    return comando.all(...valores).map((linha) => {
      if (Array.isArray(linha)) return linha.map(arredonda);
      return Object.fromEntries(Object.entries(linha).map(([coluna, valor]) => [coluna, arredonda(valor)]));
    });
  }
}

/** All or nothing. */
function executaLote(banco: DatabaseSync, comandos: string[]): number {
  banco.exec('BEGIN');
  try {
    for (const sql of comandos) banco.exec(sql);
    banco.exec('COMMIT');
    return comandos.length;
  } catch (erro) {
    // A full disk has ended the transaction already.
    if (banco.isTransaction) banco.exec('ROLLBACK');
    throw erro;
  }
}
