import { inject, Service, signal } from '@angular/core';
import { ImagensGuardadas } from '../../public/aparelho/imagens-guardadas';
import { CargaInicialUtil } from '../../public/conta/carga-inicial.util';

/** Which products have a picture on the device, so that a list asks for no other. */
@Service()
export class FotosGuardadas {
  private readonly imagensGuardadas = inject(ImagensGuardadas);
  private readonly cargaInicialUtil = inject(CargaInicialUtil);
  private vendedor = '';

  readonly nomes = signal<ReadonlySet<string>>(new Set());

  /** Reads the chosen seller's folder, once until pictures come in. */
  async carrega(): Promise<void> {
    const { chaveDoVendedor } = this.cargaInicialUtil;
    if (chaveDoVendedor === this.vendedor) return;
    this.vendedor = chaveDoVendedor;
    try {
      await this.imagensGuardadas.criaPasta('imgAws');
      this.nomes.set(new Set(await this.imagensGuardadas.nomes('imgAws')));
    } catch (erro) {
      console.warn('As fotos guardadas não foram lidas', erro);
      this.nomes.set(new Set());
    }
  }

  esquece(): void {
    this.vendedor = '';
  }
}
