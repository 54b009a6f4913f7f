/*
 * A button that opens the stock window for the current product and swaps in the product chosen
 * there. It takes the negotiation from the injector instead of an input, so it works only below
 * something that provides NegociacaoBase. It is hidden while there is no product.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { addIcons } from 'ionicons';
import { cubeOutline } from 'ionicons/icons';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { IconeComponent } from '../../../../public/lista/icone.component';
import { NegociacaoBase } from '../negociacao-base';

addIcons({ cubeOutline });

/** Where the seller finds a product that takes the place of the one he negotiates. */
@Component({
  selector: 'app-estoque-regulador-botao',
  template: `
    @if (p.produto()) {
      <ion-button aria-label="Estoque regulador" (click)="touchAbreEstoqueRegulador()">
        <app-icone icone="cube-outline" nome="Estoque" />
      </ion-button>
    }
  `,
  imports: [IconeComponent, IonButton],
})
export class EstoqueReguladorBotaoComponent {
  private readonly janelaService = inject(JanelaService);

  protected readonly p = inject(NegociacaoBase);

  protected readonly touchAbreEstoqueRegulador = toque('abrir o estoque regulador!', async () => {
    const { EstoqueReguladorComponent } = await import('../../estoque-regulador/estoque-regulador.component');
    // Read after the import has finished; without a product the && skips the window and leaves
    // escolha undefined.
    const produto = this.p.produto();
    const escolha =
      produto &&
      (await this.janelaService.abreJanela(EstoqueReguladorComponent, {
        produto,
        destino: this.p.destino(),
      }));
    // The quantity found in the window goes along with the new product; closing without a choice
    // changes nothing.
    if (escolha) this.p.trocaProduto(escolha.produto, escolha.qutEstoque);
  });
}
