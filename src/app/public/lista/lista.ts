import { signal } from '@angular/core';

/** Without a limit the whole list is asked for. */
export interface Pagina {
  limite?: number;
  offset?: number;
}

/**
 * The rows of a list and how far it is. The answer to an older search is dropped once a newer one has started; the rows
 * on display stay until the new ones are there.
 */
export class Lista<L> {
  readonly linhas = signal<readonly L[]>([]);
  readonly estado = signal<'carregando' | 'pronta' | 'falhou'>('carregando');
  /** Further pages are left to fetch. */
  readonly temMais = signal(false);
  private corrida = 0;
  private completa = false;

  constructor(
    private readonly busca: (pagina: Pagina) => Promise<readonly L[]>,
    private readonly porPagina?: number,
  ) {}

  carrega(): Promise<void> {
    // No page follows the rows on display any more.
    this.completa = true;
    return this.pede([]);
  }

  /** The next page, when there is one. */
  async mais(): Promise<void> {
    if (this.completa || this.estado() !== 'pronta') return;
    this.completa = true;
    await this.pede(this.linhas());
  }

  private async pede(antes: readonly L[]): Promise<void> {
    const corrida = ++this.corrida;
    if (!this.linhas().length) this.estado.set('carregando');
    try {
      const novas = await this.busca({ limite: this.porPagina, offset: antes.length });
      if (corrida !== this.corrida) return;
      this.completa = this.porPagina === undefined || novas.length < this.porPagina;
      this.temMais.set(!this.completa);
      this.linhas.set([...antes, ...novas]);
      this.estado.set('pronta');
    } catch (erro) {
      if (corrida !== this.corrida) return;
      console.error(erro);
      this.estado.set('falhou');
    }
  }
}
