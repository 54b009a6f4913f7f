/*
 * Shows a product's picture as a button that opens it large. The barcode drives a resource that
 * asks for a stored picture first and turns to the server's when there is none and the device is
 * online. The placeholder stands in until the resource has a value, and again when the image
 * itself fails to load.
 */
import { Component, inject, input, resource } from '@angular/core';
import { SEM_IMAGEM } from '../../../public/aparelho/imagens-guardadas';
import { Rede } from '../../../public/aparelho/rede';
import { toque } from '../../../public/lib/zumel/toque';
import { CormeloService } from '../../service/cormelo.service';
import { VisitasUtil } from '../../util/visitas.util';

/** The small picture of a product in a list; a tap shows it large. */
@Component({
  selector: 'app-imagem-da-visita',
  template: `
    <button type="button" [attr.aria-label]="'Ver a imagem de ' + produto().nome" (click)="touchAbrir()">
      <img #foto alt="" [src]="imagem.hasValue() ? imagem.value() : vazia" (error)="foto.src = vazia" />
    </button>
  `,
  styles: `
    :host {
      flex: none;
    }

    button {
      display: block;
      padding: 0;
    }

    img {
      display: block;
      width: 52px;
      height: 52px;
      border-radius: 8px;
      object-fit: contain;
    }
  `,
})
export class ImagemDaVisitaComponent {
  private readonly cormeloService = inject(CormeloService);
  private readonly rede = inject(Rede);
  private readonly visitasUtil = inject(VisitasUtil);

  readonly produto = input.required<{ nome: string; codigoBarra: string }>();

  protected readonly vazia = SEM_IMAGEM;
  protected readonly imagem = resource({
    // A new barcode starts a new load, so a component reused for another product gets that
    // product's picture.
    params: () => this.produto().codigoBarra,
    loader: async ({ params: codigoBarra }) => {
      const guardada = await this.cormeloService.getProdutoImageUrl({ codigoBarra });
      // Signals read in a loader are not followed, so a returning connection alone does not load
      // the picture again.
      const busca = guardada === SEM_IMAGEM && this.rede.conectada();
      return busca ? this.cormeloService.getUrlProduto(codigoBarra) : guardada;
    },
  });

  protected readonly touchAbrir = toque('abrir a imagem!', () => this.visitasUtil.openImgProduto(this.produto()));
}
