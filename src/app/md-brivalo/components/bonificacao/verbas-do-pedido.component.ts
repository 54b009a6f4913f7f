/*
 * Offers a button that opens the window for bonus units paid by budget, and below it the number of
 * such units already in the order. Both the button's state and the number are computed from what
 * `PedidoUtil` holds. A tap refreshes the budgets first and passes the result on to the window.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { JanelaService } from '../../../public/lib/zumel/janela.service';
import { toque } from '../../../public/lib/zumel/toque';
import { EnumStatusPedido } from '../../model/pedido.model';
import { unidadesBonificadas } from '../../regras/unidades';
import { PedidoUtil } from '../../util/pedido.util';
import { BonificacaoPorVerba } from './bonificacao-por-verba';
import { TipoBonificacaoKaldorComponent } from './tipo-bonificacao-kaldor.component';

/** The way to the bonus units that the budgets of the order pay. */
@Component({
  selector: 'verbas-do-pedido',
  template: `
    <ion-button
      class="secundario"
      fill="outline"
      expand="block"
      [disabled]="enviado() || navigateTipoComponent.ocupado()"
      (click)="navigateTipoComponent()"
      >Bonificar por verba</ion-button
    >
    @if (bonificadas(); as unidades) {
      <p class="secundario-texto">
        {{ unidades | number }} un. {{ unidades === 1 ? 'bonificada' : 'bonificadas' }} por verba, junto aos itens do
        pedido.
      </p>
    }
  `,
  styles: `
    :host {
      flex: none;
      padding: 12px var(--beira) 0;
    }

    p {
      margin: 8px 0 0;
    }
  `,
  imports: [DecimalPipe, IonButton],
})
export class VerbasDoPedidoComponent {
  private readonly flags = inject(ValidaFlagsUtil);
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly janelaService = inject(JanelaService);
  private readonly bonificacaoPorVerba = inject(BonificacaoPorVerba);

  /**
   * With no order at hand the comparison is with undefined, so the button stays enabled.
   */
  protected readonly enviado = computed(() => this.pedidoUtil.pedidoTemp()?.statusPedido === EnumStatusPedido.ENVIADO);

  protected readonly bonificadas = computed(() =>
    unidadesBonificadas(this.pedidoUtil.produtosInseridosPedido(), this.flags),
  );

  /**
   * The window opens only after `atualizaVerba` has resolved, because its result is the window's
   * input; a rejection leaves it closed. Meanwhile the template reads `ocupado()` to disable the
   * button.
   */
  readonly navigateTipoComponent = toque('abrir as verbas!', async () => {
    const verbasPedido = await this.bonificacaoPorVerba.atualizaVerba();
    await this.janelaService.abreJanela(TipoBonificacaoKaldorComponent, { verbasPedido });
  });
}
