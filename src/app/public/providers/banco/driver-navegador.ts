/*
 * Sends the statements of the app as SQL text to a back end that holds the databases. In executar
 * and executarLote a statement goes through textoDe, which writes its values into the text and
 * lets the adapter rewrite it, while executarLigado sends the Trecho as it is. The reply to a
 * single statement takes its common shape in resultadoDe. Call abrir first: it decides whether the
 * single statements of that database go through ComandosJuntos.
 */
import { inject } from '@angular/core';
import { ComandosJuntos } from './comandos-juntos';
import { comLiterais } from './condicao';
import { ConnectorExternoProvider, type RespostaSql } from '../connector-externo.provider';
import type { AdaptStringSqlProvider } from './adapt-string-sql.provider';
import { DriverSqlite, type ResultadoSql } from './driver-sqlite';
import type { PaginaZipada } from './pagina-zipada';
import type { Trecho } from './trecho';

/** The databases behind the back end of the browser mode, which takes statements as texts. */
export class DriverNavegador extends DriverSqlite {
  readonly noAparelho = false;
  private readonly connector = inject(ConnectorExternoProvider);
  /** By database; none for a back end other than ours, which takes statements one by one. */
  private readonly juntos = new Map<string, ComandosJuntos>();

  /**
   * A channel object does not hear its own messages, so the tab that posts here is not told of its
   * own change.
   */
  private readonly abas = new BroadcastChannel('TABELAS_NOVAS');

  override avisaOutrasAbas(banco: string): void {
    this.abas.postMessage(banco);
  }

  override ouveOutrasAbas(mudou: (banco: string) => void): void {
    this.abas.addEventListener('message', ({ data }: MessageEvent<string>) => mudou(data));
  }

  async abrir(banco: string): Promise<void> {
    await this.connector.sendToBackNodeJs(banco, 'create');
    if (await this.recebePaginas()) this.juntos.set(banco, new ComandosJuntos(this.connector, banco));
  }

  async fechar(): Promise<void> {
    // The back end keeps its databases open.
  }

  async executar(banco: string, comando: Trecho, adaptador?: AdaptStringSqlProvider): Promise<ResultadoSql> {
    const sql = await textoDe(comando, adaptador);
    const juntos = this.juntos.get(banco);
    // A database without an entry, be it never opened or behind a back end that takes no pages,
    // has each statement posted alone.
    const resultado = resultadoDe(await (juntos ? juntos.executa(sql) : this.connector.executePost(sql, banco)));
    console.debug(sql, resultado.linhas.length || resultado.rowsAffected);
    return resultado;
  }

  override async executarLigado(banco: string, comando: Trecho): Promise<ResultadoSql> {
    return resultadoDe(await this.connector.sendToBackNodeJs(comando, 'insert', banco));
  }

  async executarLote(banco: string, comandos: readonly Trecho[], adaptador?: AdaptStringSqlProvider): Promise<void> {
    // Promise.all keeps the order of comandos, whichever text is ready first.
    const textos = await Promise.all(comandos.map((comando) => textoDe(comando, adaptador)));
    await this.connector.executePost(textos, banco);
  }

  override recebePaginas(): Promise<boolean> {
    return this.connector.recebePaginas();
  }

  /** Unzipped over there: the pages are the largest part of what a download moves. */
  override inserirPagina(banco: string, pagina: PaginaZipada): Promise<void> {
    return this.connector.enviaPagina(banco, pagina);
  }
}

async function textoDe(comando: Trecho, adaptador?: AdaptStringSqlProvider): Promise<string> {
  const texto = comLiterais(comando);
  return adaptador ? adaptador.adaptSQLServer(texto) : texto;
}

function resultadoDe(resposta?: RespostaSql): ResultadoSql {
  // An array is the rows of a query. Anything else is laid over the defaults: { insertId: 3 }
  // gives no rows, rowsAffected 0 and insertId 3, and no reply gives the defaults alone.
  return Array.isArray(resposta) ? { linhas: resposta, rowsAffected: 0 } : { linhas: [], rowsAffected: 0, ...resposta };
}
