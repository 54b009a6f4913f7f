import { inject, Service } from '@angular/core';
import { LoadingController } from '@ionic/angular/loading-controller';

/** Work that is over sooner shows nothing. */
const ESPERA_MS = 200;

const CARREGANDO = 'Carregando...';

/** The one overlay "Carregando..." that all running requests share. */
@Service()
export class LoaderService {
  private readonly loading = inject(LoadingController);
  private emCurso = 0;
  private texto = CARREGANDO;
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

  /** For work that is no request, or one that shows nothing itself. `texto`: what is awaited, where that may take long. */
  async durante<R>(trabalho: () => Promise<R>, texto = CARREGANDO): Promise<R> {
    this.showLoader();
    this.diz(texto);
    try {
      return await trabalho();
    } finally {
      this.hideLoader();
      this.diz(CARREGANDO);
    }
  }

  private diz(texto: string): void {
    this.texto = texto;
    void this.janela?.then((janela) => (janela.message = texto));
  }

  private async abre(): Promise<void> {
    await this.fechamento;
    if (!this.emCurso || this.janela) return;
    this.janela = this.loading.create({ message: this.texto }).then(async (l) => {
      await l.present();
      return l;
    });
  }
}
