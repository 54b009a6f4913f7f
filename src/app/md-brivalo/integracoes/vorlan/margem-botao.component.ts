/*
 * Draws a button that opens the margins of the order's items in a modal window. It shows up when
 * the usaRentabilidade flag is on and the items page has 'venda' as its destino. A tap goes
 * through toque to JanelaService, which gets the modal's class together with the page's own
 * handler for changing a product, so the modal can open a line without knowing the page.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { addIcons } from 'ionicons';
import { trendingUpOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { IconeComponent } from '../../../public/lista/icone.component';
import { RentabilidadeModalComponent } from './rentabilidade-modal.component';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';

// The template names the icon by a string, so it must be registered before the button is drawn.
addIcons({ trendingUpOutline });

/** The items of the order by their margin, each open to a new negotiation. */
@Component({
  selector: 'margem-botao',
  template: `
    @if (flags.usaRentabilidade && itens.destino() === 'venda') {
      <ion-button aria-label="Margem dos itens" (click)="touchAbrirModalRentabilidade()">
        <app-icone icone="trending-up-outline" nome="Margem" />
      </ion-button>
    }
  `,
  imports: [IconeComponent, IonButton],
})
export class MargemBotaoComponent {
  private readonly janelaService = inject(JanelaService);
  protected readonly flags = inject(ValidaFlagsUtil);
  protected readonly itens = inject(ItensPedidoBase);

  /**
   * The handler is passed on as a value, not called here: the modal calls it later with the line
   * that was tapped.
   */
  protected readonly touchAbrirModalRentabilidade = toque('abrir a margem dos itens!', () =>
    this.janelaService.mostraJanela(RentabilidadeModalComponent, {
      touchAbrirItem: this.itens.touchAlterarProdutoSelecionado,
    }),
  );
}
