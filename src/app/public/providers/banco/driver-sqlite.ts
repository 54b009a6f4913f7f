import type { AdaptStringSqlProvider } from './adapt-string-sql.provider';
import { Fila } from '../../util/fila';
import { juntaSubstituindo } from './junta-inserts';
import { comandosDaPagina, type PaginaZipada } from './pagina-zipada';
import type { Trecho } from './trecho';

export type LinhaSql = Record<string, unknown>;

export interface ResultadoSql {
  /** The rows of a query, keyed by column label; empty for any other statement. */
  linhas: LinhaSql[];
  /** The id given to a new row. */
  insertId?: number;
  rowsAffected: number;
}

/** Where the databases are: a plugin on the phone, the local back end in a browser, memory in tests. */
export abstract class DriverSqlite {
  /** True when the databases are files of this device. */
  abstract readonly noAparelho: boolean;
  private readonly paginas = new Fila();

  /** Opens the file, or creates it. */
  abstract abrir(banco: string): Promise<void>;
  abstract fechar(banco: string): Promise<void>;
  /** The databases that are files of this device, open or not. */
  async nomes(): Promise<string[]> {
    return [];
  }
  /** A database of this device needs no `adaptador`. */
  abstract executar(banco: string, comando: Trecho, adaptador?: AdaptStringSqlProvider): Promise<ResultadoSql>;
  /** With the values beside the text, whatever their size. */
  executarLigado(banco: string, comando: Trecho): Promise<ResultadoSql> {
    return this.executar(banco, comando);
  }
  /** All in one transaction: a failure leaves nothing of it behind. */
  abstract executarLote(banco: string, comandos: readonly Trecho[], adaptador?: AdaptStringSqlProvider): Promise<void>;

  /** In a browser several tabs read one database. The others hear that its tables are new ones. */
  avisaOutrasAbas(_banco: string): void {
    // A phone has one screen.
  }
  ouveOutrasAbas(_mudou: (banco: string) => void): void {
    // Nobody else is there.
  }

  /** Whether a table can be filled page by page under another name. */
  async recebePaginas(): Promise<boolean> {
    return true;
  }

  /** The rows of a page in one transaction. Only one page at a time is unzipped. */
  inserirPagina(banco: string, { zip, tabela, destino }: PaginaZipada): Promise<void> {
    return this.paginas.naVez(async () => {
      const comandos = juntaSubstituindo(await comandosDaPagina(zip), tabela, destino);
      await this.executarLote(
        banco,
        comandos.map((sql) => ({ sql, valores: [] })),
      );
    });
  }
}
