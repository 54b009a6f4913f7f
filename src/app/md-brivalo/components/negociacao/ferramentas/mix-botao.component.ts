/*
 * Draws a button into the negotiation window while the loaded product data hold at least one entry
 * in promocoes, and opens the product mix window on a tap. The condition reads the injected
 * NegociacaoBase, so the button comes and goes with the data of the product under negotiation.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { addIcons } from 'ionicons';
import { albumsOutline } from 'ionicons/icons';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { IconeComponent } from '../../../../public/lista/icone.component';
import { NegociacaoBase } from '../negociacao-base';

addIcons({ albumsOutline });

/** What the promotions of the order still ask for. */
@Component({
  selector: 'app-mix-botao',
  template: `
    @if (p.dados()?.promocoes?.length) {
      <ion-button aria-label="Mix de produtos" (click)="touchOpenPodutoMix()">
        <app-icone icone="albums-outline" nome="Mix" />
      </ion-button>
    }
  `,
  imports: [IconeComponent, IonButton],
})
export class MixBotaoComponent {
  private readonly janelaService = inject(JanelaService);

  protected readonly p = inject(NegociacaoBase);

  protected readonly touchOpenPodutoMix = toque('abrir o mix de produtos!', async () => {
    // Imported on the tap, so that the code of the mix window is not loaded along with this
    // button.
    const { ProdutoMixComponent } = await import('../../produto-mix/produto-mix.component');
    await this.janelaService.mostraJanela(ProdutoMixComponent);
  });
}
