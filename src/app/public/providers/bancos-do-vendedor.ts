import { inject, Service } from '@angular/core';
import { SQLiteAgendaProvider } from './sqlite-agenda.provider';
import { SQLiteBrivaloProvider } from './sqlite-brivalo.provider';
import { SQLiteCormeloProvider } from './sqlite-cormelo.provider';

/** File of one of the three databases of a seller. */
export function nomeDoBanco(banco: 'brivalo' | 'agenda' | 'cormelo', vendedorId: number, idConta: number): string {
  return `${vendedorId}_${idConta}_zeriviri_${banco}.db`;
}

/** The three databases of the seller who works on this device. */
@Service()
export class BancosDoVendedor {
  private readonly vendas = inject(SQLiteBrivaloProvider);
  private readonly agenda = inject(SQLiteAgendaProvider);
  private readonly visitas = inject(SQLiteCormeloProvider);

  /** Closes those of the former seller first, so that nothing is written there any more. False when one did not open. */
  async abre(vendedorId: number, idConta: number): Promise<boolean> {
    const bancos = [this.vendas, this.agenda, this.visitas];
    const nomes = (['brivalo', 'agenda', 'cormelo'] as const).map((banco) => nomeDoBanco(banco, vendedorId, idConta));
    await Promise.all(bancos.map((banco) => banco.fechar()));
    await Promise.all(
      bancos.map(async (banco, i) => {
        banco.nomeDataBase = nomes[i];
        // A failure shows in `dbReady`, which is looked at below.
        await banco.initDatabase().catch(() => undefined);
      }),
    );
    return bancos.every((banco) => banco.dbReady);
  }
}
