/*
 * Shows the files of a visit as tiles whose contents arrive one after another. An effect watches
 * the input list and hands names not yet asked for to the loader, which tries the device, then the
 * server, and files the outcome by name in a signal. The tiles are computed from the list and that
 * signal: a tile has undefined content while loading, null after a failure, and a blob with its
 * object URL on success.
 */
import { Component, computed, DestroyRef, effect, inject, input, output, signal, untracked } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { addIcons } from 'ionicons';
import { closeCircle, cloudOfflineOutline, documentOutline } from 'ionicons/icons';
import { toque } from '../../../public/lib/zumel/toque';
import type { ArquivoDaVisita } from '../../model/visitas.model';
import { CormeloService } from '../../service/cormelo.service';
import { StorageCormeloService } from '../../service/storage-cormelo.service';
import { AbreArquivo, extensaoDe } from '../../util/abre-arquivo';

addIcons({ closeCircle, cloudOfflineOutline, documentOutline });

interface Conteudo {
  blob: Blob;
  /** Of the page, for as long as the tiles show. */
  url: string;
}

/** The files of a visit as tiles, read from the device or else from the server. A tap opens one. */
@Component({
  selector: 'app-arquivos-da-visita',
  templateUrl: './arquivos-da-visita.component.html',
  styleUrl: './arquivos-da-visita.component.css',
  imports: [IonIcon, IonSpinner],
})
export class ArquivosDaVisitaComponent {
  private readonly abreArquivo = inject(AbreArquivo);
  private readonly cormeloService = inject(CormeloService);
  private readonly storage = inject(StorageCormeloService);

  protected readonly extensaoDe = extensaoDe;

  readonly arquivos = input.required<readonly ArquivoDaVisita[]>();
  readonly podeRemover = input(false);
  readonly remove = output<ArquivoDaVisita>();

  /** By name; null where the file is out of reach. */
  private readonly conteudos = signal<ReadonlyMap<string, Conteudo | null>>(new Map());
  protected readonly ladrilhos = computed(() =>
    this.arquivos().map((arquivo) => ({ arquivo, conteudo: this.conteudos().get(arquivo.nome) })),
  );
  /**
   * Names already asked for, marked before the first read, so a list that changes during a load
   * does not fetch the same file twice. A plain set, because marking a name must not run the
   * effect again.
   */
  private readonly pedidos = new Set<string>();

  constructor() {
    effect(() => {
      const novos = this.arquivos().filter(({ nome }) => !this.pedidos.has(nome));
      // Up to its first await the load runs inside the effect; untracked keeps signals read on the
      // way from becoming triggers.
      untracked(() => void this.carrega(novos));
    });
    inject(DestroyRef).onDestroy(() => {
      // An object URL keeps its blob in memory until it is revoked.
      for (const conteudo of this.conteudos().values()) if (conteudo) URL.revokeObjectURL(conteudo.url);
    });
  }

  protected readonly openFile = toque('abrir o arquivo!', async ({ nome }: ArquivoDaVisita) => {
    const conteudo = this.conteudos().get(nome);
    if (conteudo) await this.abreArquivo.abre({ nome, ...conteudo });
    else if (conteudo === null) await this.carrega(this.arquivos().filter((arquivo) => arquivo.nome === nome));
  });

  private async carrega(arquivos: readonly ArquivoDaVisita[]): Promise<void> {
    for (const { nome } of arquivos) this.pedidos.add(nome);
    for (const arquivo of arquivos) {
      const blob = await this.le(arquivo).catch((erro: unknown) => console.warn('Arquivo fora de alcance', erro));
      const conteudo = blob ? { blob, url: URL.createObjectURL(blob) } : null;
      this.conteudos.update((antes) => new Map(antes).set(arquivo.nome, conteudo));
    }
  }

  private async le({ nome, tipo, url }: ArquivoDaVisita): Promise<Blob | undefined> {
    const guardado = await this.storage.getFile(nome);
    if (guardado || !url) return guardado?.blob;
    return new Blob([await this.cormeloService.downloadFile(url, tipo)], { type: tipo });
  }
}
