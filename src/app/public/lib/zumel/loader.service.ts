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

  get aberto(): boolean {
    return this.janela !== undefined;
  }

  showLoader(): void {
    if (this.emCurso++ === 0 && !this.janela) this.espera = setTimeout(() => this.abre(), ESPERA_MS);
  }

  /** Each show is matched by one hide. */
  hideLoader(): void {
    if (--this.emCurso > 0) return;
    clearTimeout(this.espera);
    const janela = this.janela;
    this.janela = undefined;
    void janela?.then((l) => l.dismiss());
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

  private abre(): void {
    this.janela = this.loading.create({ message: 'Carregando...' }).then(async (l) => {
      await l.present();
      return l;
    });
  }
}
