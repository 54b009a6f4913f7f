/*
 * Shares one read among all who ask for the same key, until the `geracao` of the database changes
 * and everything read is dropped.
 */
import { inject, Service } from '@angular/core';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';

/** For rows that only a download changes. */
@Service()
export class LeUmaVez {
  private readonly banco = inject(SQLiteBrivaloProvider);
  private readonly lidos = new Map<string, Promise<unknown>>();
  private geracao = 0;

  le<R>(chave: string, busca: () => Promise<R>): Promise<R> {
    if (this.geracao !== this.banco.geracao) this.lidos.clear();
    this.geracao = this.banco.geracao;
    const lido = (this.lidos.get(chave) as Promise<R> | undefined) ?? busca();
    this.lidos.set(chave, lido);
    // A failed read is forgotten, so the next call searches again; whoever holds `lido` still gets
    // the rejection.
    lido.catch(() => this.lidos.delete(chave));
    return lido;
  }
}
