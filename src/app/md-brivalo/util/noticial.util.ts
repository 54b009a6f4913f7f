/*
 * Keeps the seller's news in the local database: lists what is not deleted, records read and
 * deleted marks, and reports them to the server. Marks are written locally first and sent later in
 * one go, so the rows themselves are the queue. A download would overwrite them, hence it has to
 * run inside the wrapper that reads the marks before and restores them after. Everything that
 * reads the table checks first that it exists, or goes through a lookup by id.
 */
import { inject, Service, signal } from '@angular/core';
import { MessageService } from '../../public/lib/zumel/message.service';
import { SQLiteBrivaloProvider } from '../../public/providers/sqlite-brivalo.provider';
import { agrupaPor } from '../../public/util/agrupa-por';
import type { NoticiaModel } from '../model/cliente.model';
import type { LinhaDe } from '../model/linha';
import { ImagemNoticiaRepository, NoticiaRepository } from '../repositories/repositorios-simples';
import { ZeltViewNoticiaAmazonService } from './zelt-view-noticia-amazon.service';

/** The news that the server sends to the sellers. */
@Service()
export class NoticialUtil {
  private readonly noticiaRepository = inject(NoticiaRepository);
  private readonly imagemNoticiaRepository = inject(ImagemNoticiaRepository);
  private readonly servidor = inject(ZeltViewNoticiaAmazonService);
  private readonly messageService = inject(MessageService);
  private readonly banco = inject(SQLiteBrivaloProvider);

  /** Those that the seller has not deleted. */
  readonly listaNoticiaVendedor = signal<NoticiaModel[]>([]);

  /**
   * A failure is logged and gives an empty list instead of an error, so callers can't tell it from
   * having no news. The signal gets the same list that is returned.
   */
  async carregaNoticiaVendedor(): Promise<NoticiaModel[]> {
    let noticias: NoticiaModel[] = [];
    try {
      if (await this.noticiaRepository.tableExists()) {
        const [todas, imagens] = await Promise.all([
          this.noticiaRepository.findAllWithWhere('isExcluida = 0 OR isExcluida IS NULL'),
          this.imagemNoticiaRepository.findAll(),
        ]);
        noticias = comImagens(todas, imagens);
      }
    } catch (erro) {
      console.error('As notícias não carregaram', erro);
    }
    this.listaNoticiaVendedor.set(noticias);
    return noticias;
  }

  async atualizarStatusNoticia(noticiaId: number, isLida: boolean, isExcluida: boolean): Promise<void> {
    // The item may be gone by now; stopping here avoids saving a row that holds nothing but marks.
    if (!(await this.noticiaRepository.findOne(noticiaId))) return;
    await this.noticiaRepository.save({ id: noticiaId, isLida: Number(isLida), isExcluida: Number(isExcluida) });
    await this.messageService.sucssesLoading(isExcluida ? 'Notícia excluída!' : 'Notícia lida!');
    // Reloads so that a deleted item leaves the shared list.
    await this.carregaNoticiaVendedor();
  }

  /** Reports every mark set so far; the server takes the same one twice. */
  async montaListaNoticiasParaEnvio(): Promise<void> {
    const marcadas = await this.marcadas();
    // An item with both marks goes into both lists: read 1 and 3, deleted 2 and 3 make two calls
    // that share id 3.
    const lidas = marcadas.filter((n) => n.isLida).map((n) => n.id);
    const excluidas = marcadas.filter((n) => n.isExcluida).map((n) => n.id);
    try {
      // One call after the other: if the read marks fail, the deleted ones are not sent. Nothing
      // is cleared in the table, so the next run reports them all again.
      if (lidas.length) await this.servidor.noticiaLida(lidas);
      if (excluidas.length) await this.servidor.removerNoticiaLida(excluidas);
    } catch (erro) {
      console.error('Erro ao atualizar noticia Vendedor', erro);
      // Passed on after logging, so that the caller learns that the marks were not delivered.
      throw erro;
    }
  }

  /** A download replaces the news; marks that the server does not know yet are set again afterwards. */
  async mantemMarcas(baixa: () => Promise<void>): Promise<void> {
    // Must come before the download, which may overwrite the marks.
    const marcadas = await this.marcadas();
    try {
      await baixa();
    } finally {
      // Runs even when the download throws, and its error still reaches the caller. A mark of 0 or
      // null becomes undefined and leaves its column alone: with 1 and 0 stored before and 0 and 1
      // downloaded, the row ends as 1 and 1.
      await this.banco.executeBatch(
        marcadas.map(({ id, isLida, isExcluida }) =>
          this.noticiaRepository.sqlUpdate({ id, isLida: isLida || undefined, isExcluida: isExcluida || undefined }),
        ),
      );
    }
  }

  private async marcadas(): Promise<NoticiaModel[]> {
    // Before the first download there is no table to query, which counts as no marks.
    if (!(await this.noticiaRepository.tableExists())) return [];
    return this.noticiaRepository.findAllWithWhere('isLida = 1 OR isExcluida = 1');
  }
}

function comImagens(noticias: NoticiaModel[], todas: readonly LinhaDe<'IMAGEM_NOTICIA'>[]): NoticiaModel[] {
  // One group for each news id, so the first picture of a group is enough to tell whose it is.
  const imagens = agrupaPor(todas, (imagem) => imagem.noticiaId);
  return noticias.map((noticia) => {
    const dela = imagens.find(([primeira]) => primeira.noticiaId === noticia.id);
    // Pictures without an address are dropped, since `flatMap` flattens the empty array away.
    return dela ? { ...noticia, imagens: dela.flatMap((imagem) => imagem.urlImage || []) } : noticia;
  });
}
