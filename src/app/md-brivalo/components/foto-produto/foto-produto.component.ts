/*
 * Picks the address of a product's small picture and moves on to the next candidate when one fails
 * to load. The stored names decide whether a local picture is looked up, and the image's error
 * event advances a counter into the list of candidates.
 */
import { Component, computed, inject, input, linkedSignal, resource } from '@angular/core';
import { ImagensGuardadas, SEM_IMAGEM } from '../../../public/aparelho/imagens-guardadas';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { FotosGuardadas } from '../../util/fotos-guardadas';

/** The small picture in a product row: the stored one, else the server's, else a placeholder of the same size. */
@Component({
  selector: 'app-foto-produto',
  template: `<img alt="" loading="lazy" decoding="async" width="56" height="56" [src]="src()" (error)="proxima()" />`,
  styles: `
    :host {
      display: block;
      flex: none;
      width: 56px;
      height: 56px;
    }

    img {
      width: 100%;
      height: 100%;
      border-radius: 8px;
      object-fit: contain;
    }
  `,
})
export class FotoProdutoComponent {
  private readonly imagensGuardadas = inject(ImagensGuardadas);
  private readonly fotosGuardadas = inject(FotosGuardadas);
  private readonly validaFlagsUtil = inject(ValidaFlagsUtil);

  readonly produtoId = input.required<number>();
  readonly imagemProdutoUlr = input<string | null>();

  private readonly nome = computed(() => `prod-${this.produtoId()}-1`);
  private readonly guardada = resource({
    // Undefined params keep the loader from running, so a product without a stored picture causes
    // no lookup.
    params: () => (this.fotosGuardadas.nomes().has(this.nome()) ? this.nome() : undefined),
    loader: ({ params: nome }) => this.imagensGuardadas.endereco('imgAws', nome),
  });
  /** A row that shows another product begins anew. */
  private readonly tentativa = linkedSignal({ source: this.produtoId, computation: () => 0 });
  protected readonly src = computed(() => {
    // While the stored picture is being looked up the placeholder stands in, so the server isn't
    // asked needlessly.
    if (!this.validaFlagsUtil.exibeImgProd || this.guardada.isLoading()) return SEM_IMAGEM;
    // Reading value() of a failed resource throws, hence the hasValue check.
    const guardada = this.guardada.hasValue() ? this.guardada.value() : undefined;
    const noServidor = this.imagemProdutoUlr()?.startsWith('http') ? this.imagemProdutoUlr() : undefined;
    const enderecos = [guardada, noServidor].filter(Boolean);
    // With both addresses, 0 is the stored one, 1 the server's, and 2 runs past the end and gives
    // the placeholder.
    return enderecos[this.tentativa()] ?? SEM_IMAGEM;
  });

  constructor() {
    if (this.validaFlagsUtil.exibeImgProd) void this.fotosGuardadas.carrega();
  }

  protected proxima(): void {
    this.tentativa.update((n) => n + 1);
  }
}
