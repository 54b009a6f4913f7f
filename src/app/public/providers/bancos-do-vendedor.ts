import { inject, Service } from '@angular/core';
import { DriverSqlite } from './banco/driver-sqlite';
import { bancosLivres } from './bancos-em-uso';
import { SQLiteAgendaProvider } from './sqlite-agenda.provider';
import { SQLiteBrivaloProvider } from './sqlite-brivalo.provider';
import { SQLiteCormeloProvider } from './sqlite-cormelo.provider';

/** The databases that hold tables of the server: sales, and the visit agenda. */
export type TipoDeBanco = 'brivalo' | 'agenda';

export const TODOS_OS_BANCOS = ['brivalo', 'agenda', 'cormelo'] as const;

/** File of one of the three databases of a seller. */
export function nomeDoBanco(banco: (typeof TODOS_OS_BANCOS)[number], vendedorId: number, idConta: number): string {
  return `${vendedorId}_${idConta}_zeriviri_${banco}.db`;
}

/** The three databases of the seller who works on this device. */
@Service()
export class BancosDoVendedor {
  private readonly driver = inject(DriverSqlite);
  readonly brivalo = inject(SQLiteBrivaloProvider);
  readonly agenda = inject(SQLiteAgendaProvider);
  readonly cormelo = inject(SQLiteCormeloProvider);

  /** In a browser they stand behind a back end, which deletes none. */
  get noAparelho(): boolean {
    return this.driver.noAparelho;
  }

  /** Whose data this device keeps, of an account. */
  async vendedoresNoAparelho(idConta: number): Promise<number[]> {
    const vendas = new RegExp(`^(\\d+)_${idConta}_zeriviri_brivalo\\.db$`);
    return (await this.driver.nomes()).flatMap((nome) => vendas.exec(nome)?.slice(1).map(Number) ?? []);
  }

  /** Closes those of the former seller first, so that nothing is written there any more. False when one did not open. */
  async abre(vendedorId: number, idConta: number): Promise<boolean> {
    await bancosLivres();
    await Promise.all(TODOS_OS_BANCOS.map((nome) => this[nome].fechar()));
    await Promise.all(
      TODOS_OS_BANCOS.map(async (nome) => {
        this[nome].nomeDataBase = nomeDoBanco(nome, vendedorId, idConta);
        // A failure shows in `dbReady`, which is looked at below.
        await this[nome].initDatabase().catch(() => undefined);
      }),
    );
    return TODOS_OS_BANCOS.every((nome) => this[nome].dbReady);
  }
}
