/*
 * Draws a button that makes the PDF of the client's best prices. It reads the open order to decide
 * whether to show itself, and leaves the work to MelhoresPrecos, which reads the same order again
 * through PedidoUtil.
 */
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { addIcons } from 'ionicons';
import { pricetagsOutline } from 'ionicons/icons';
import { toque } from '../../../public/lib/zumel/toque';
import { IconeComponent } from '../../../public/lista/icone.component';
import { MelhoresPrecos } from './melhores-precos';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';

addIcons({ pricetagsOutline });

/** The best prices of the client as PDF, once the order has a company that sells to him. */
@Component({
  selector: 'melhores-precos-botao',
  template: `
    @if (dados.pedidoTemp()?.id && dados.cliente()) {
      <ion-button aria-label="PDF dos melhores preços" (click)="touchGerarPdf()">
        <app-icone icone="pricetags-outline" nome="Preços" />
      </ion-button>
    }
  `,
  imports: [IconeComponent, IonButton],
})
export class MelhoresPrecosBotaoComponent {
  /**
   * Both an order with an id and a client are required by the template, because
   * getProdutosMelhorPrecoPdf reads the client and the order without checking for null.
   */
  protected readonly dados = inject(DadosPedidoBase);
  private readonly melhoresPrecos = inject(MelhoresPrecos);

  protected readonly touchGerarPdf = toque('gerar o PDF dos melhores preços!', () =>
    this.melhoresPrecos.getProdutosMelhorPrecoPdf(),
  );
}
