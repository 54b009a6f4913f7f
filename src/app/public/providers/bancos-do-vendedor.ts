import { inject, Service } from '@angular/core';
import { SQLiteAgendaProvider } from './sqlite-agenda.provider';
import { SQLiteBrivaloProvider } from './sqlite-brivalo.provider';
import { SQLiteCormeloProvider } from './sqlite-cormelo.provider';

/** The databases that hold tables of the server: sales, and the visit agenda. */
export type TipoDeBanco = 'brivalo' | 'agenda';

const TODOS = ['brivalo', 'agenda', 'cormelo'] as const;

/** File of one of the three databases of a seller. */
export function nomeDoBanco(banco: (typeof TODOS)[number], vendedorId: number, idConta: number): string {
  return `${vendedorId}_${idConta}_zeriviri_${banco}.db`;
}

/** The three databases of the seller who works on this device. */
@Service()
export class BancosDoVendedor {
  readonly brivalo = inject(SQLiteBrivaloProvider);
  readonly agenda = inject(SQLiteAgendaProvider);
  readonly cormelo = inject(SQLiteCormeloProvider);

  /** Closes those of the former seller first, so that nothing is written there any more. False when one did not open. */
  async abre(vendedorId: number, idConta: number): Promise<boolean> {
    await Promise.all(TODOS.map((nome) => this[nome].fechar()));
    await Promise.all(
      TODOS.map(async (nome) => {
        this[nome].nomeDataBase = nomeDoBanco(nome, vendedorId, idConta);
        // A failure shows in `dbReady`, which is looked at below.
        await this[nome].initDatabase().catch(() => undefined);
      }),
    );
    return TODOS.every((nome) => this[nome].dbReady);
  }
}
