/*
 * Posts lists of news ids to the server, with one path for news read and another for news removed.
 * Both ask for no loader, and a rejected post reaches the caller.
 */
import { inject, Service } from '@angular/core';
import { ExternoUtil } from '../../public/conta/externo.util';
import { ApiService } from '../../public/lib/zumel/api.service';

/** Tells the server what became of its news. */
@Service()
export class ZeltViewNoticiaAmazonService {
  private readonly api = inject(ApiService);
  private readonly url = `${inject(ExternoUtil).ipZeltTecnologia}api/noticia/`;

  async noticiaLida(ids: readonly number[]): Promise<void> {
    await this.api.post(`${this.url}lida`, ids, { semLoader: true });
  }

  async removerNoticiaLida(ids: readonly number[]): Promise<void> {
    await this.api.post(`${this.url}excluida`, ids, { semLoader: true });
  }
}
