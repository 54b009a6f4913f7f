import { Component, inject, input, resource } from '@angular/core';
import { SEM_IMAGEM } from '../../../public/aparelho/imagens-guardadas';
import { toque } from '../../../public/lib/zumel/toque';
import { CormeloService } from '../../service/cormelo.service';
import { VisitasUtil } from '../../util/visitas.util';

/** The small picture of a product in a list; a tap shows it large. */
@Component({
  selector: 'app-imagem-da-visita',
  template: `
    <button type="button" [attr.aria-label]="'Ver a imagem de ' + produto().nome" (click)="touchAbrir()">
      <img alt="" [src]="imagem.hasValue() ? imagem.value() : vazia" />
    </button>
  `,
  styles: `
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
  private readonly visitasUtil = inject(VisitasUtil);

  readonly produto = input.required<{ nome: string; codigoBarra: string }>();

  protected readonly vazia = SEM_IMAGEM;
  protected readonly imagem = resource({
    params: () => this.produto().codigoBarra,
    loader: ({ params: codigoBarra }) => this.cormeloService.getProdutoImageUrl({ codigoBarra }),
  });

  protected readonly touchAbrir = toque('abrir a imagem!', () => this.visitasUtil.openImgProduto(this.produto()));
}
