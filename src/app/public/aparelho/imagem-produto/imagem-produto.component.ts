import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, input, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronBackOutline, chevronForwardOutline, closeOutline } from 'ionicons/icons';
import { ImagensGuardadas, SEM_IMAGEM } from '../imagens-guardadas';
import { Janela } from '../../lib/zumel/janela.service';
import { PassaEAmplia } from './passa-e-amplia';

addIcons({ chevronBackOutline, chevronForwardOutline, closeOutline });

/** The viewer for all pictures of the app, as a window or in a screen, and the product picture inside the negotiation windows. */
@Component({
  selector: 'imagem-produto',
  templateUrl: './imagem-produto.component.html',
  styleUrl: './imagem-produto.component.css',
  imports: [NgTemplateOutlet, IonButton, IonContent, IonFooter, IonIcon],
  host: { '[class.embutida]': 'isDetalheProduto()' },
})
export class ImagemProdutoComponent {
  private readonly imagensGuardadas = inject(ImagensGuardadas);
  protected readonly janela = inject<Janela>(Janela, { optional: true });

  /** Pictures handed over as data. */
  readonly imagemCadastro = input<string | readonly string[]>();
  /** Pictures just taken. */
  readonly img = input<readonly string[]>();
  /** The position of the one that shows first. */
  readonly primeira = input(0);
  readonly comBase64 = input(false);
  /** The texts are complete data URLs; otherwise they are JPEG in Base64. */
  readonly isPreenchidoBase64 = input(false);
  readonly urlBlob = input<string>();
  /** Stored pictures of the seller: folder and base name. */
  readonly nomePasta = input<string>();
  readonly nomeArquivo = input<string>();
  /** Shown while none is stored. */
  readonly noServidor = input<string | null>();
  /** Inside a negotiation window: nothing to close, and a double tap belongs to the window. */
  readonly isDetalheProduto = input(false);

  protected readonly placeholder = SEM_IMAGEM;
  private readonly guardadas = resource({
    params: () => ({ pasta: this.nomePasta(), nome: this.nomeArquivo() }),
    loader: async ({ params: { pasta, nome } }) =>
      pasta && nome ? this.imagensGuardadas.enderecosDe(pasta, nome) : [],
    defaultValue: [],
  });
  protected readonly carregando = this.guardadas.isLoading;
  protected readonly imagens = computed(() => {
    const url = this.urlBlob();
    if (url) return [url];
    if (!this.comBase64()) {
      const guardadas = this.guardadas.hasValue() ? this.guardadas.value() : [];
      const noServidor = this.noServidor()?.startsWith('http') ? this.noServidor()! : undefined;
      return guardadas.length || !noServidor || this.carregando() ? guardadas : [noServidor];
    }
    const prefixo = this.isPreenchidoBase64() ? '' : 'data:image/jpeg;base64,';
    return [this.imagemCadastro() ?? this.img() ?? []].flat().map((texto) => prefixo + texto);
  });
  protected readonly gestos = new PassaEAmplia(
    () => this.imagens().length,
    () => !this.isDetalheProduto(),
    () => this.primeira(),
  );

  protected semImagem(foto: HTMLImageElement): void {
    if (foto.getAttribute('src') !== SEM_IMAGEM) foto.src = SEM_IMAGEM;
  }

  protected async close(): Promise<void> {
    await this.janela?.fecha();
  }
}
