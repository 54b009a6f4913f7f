import { inject, Service } from '@angular/core';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { Fila } from '../../public/util/fila';

/** Each tab of a browser has a queue of its own, and all of them have the same orders. */
@Service()
export class UmEnvioPorVez {
  private readonly banco = inject(SQLiteBrivaloProvider);

  /** An order keeps its turn here until what hangs on it has gone too, and the seller has read how it went. */
  readonly nestaAba = new Fila();

  async naVez<R>(passos: () => Promise<R>): Promise<R> {
    return navigator.locks ? navigator.locks.request(`envio ${this.banco.nomeDataBase}`, passos) : passos();
  }
}
