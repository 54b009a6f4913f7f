import { inject, Service } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';

/** Work that is over sooner shows nothing. */
const ESPERA_MS = 200;

/** The one overlay "Carregando..." that all running requests share. */
@Service()
export class LoaderService {
  private readonly loading = inject(LoadingController);
  private emCurso = 0;
  private janela?: Promise<HTMLIonLoadingElement>;
  private espera?: ReturnType<typeof setTimeout>;
  /** Of the overlay before: it fades out first, so that two never show. */
  private fechamento: Promise<unknown> = Promise.resolve();

  get aberto(): boolean {
    return this.janela !== undefined;
  }

  showLoader(): void {
    if (this.emCurso++ === 0) this.espera = setTimeout(() => void this.abre(), ESPERA_MS);
  }

  /** Each show is matched by one hide. */
  hideLoader(): void {
    if (--this.emCurso > 0) return;
    clearTimeout(this.espera);
    if (this.janela) this.fechamento = this.janela.then((l) => l.dismiss());
    this.janela = undefined;
  }

  /** For work that is no request, or one that shows nothing itself. */
  async durante<R>(trabalho: () => Promise<R>): Promise<R> {
    this.showLoader();
    try {
      return await trabalho();
    } finally {
      this.hideLoader();
    }
  }

  private async abre(): Promise<void> {
    await this.fechamento;
    if (!this.emCurso || this.janela) return;
    this.janela = this.loading.create({ message: 'Carregando...' }).then(async (l) => {
      await l.present();
      return l;
    });
  }
}
