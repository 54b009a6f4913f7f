/*
 * Shows a switch that makes the order a cash sale and back. Its position follows the order and not
 * the tap: setPedidoAvista asks first if there are items, saves through DadosPedidoBase, and the
 * computed avista then moves the switch.
 */
import { Component, computed, inject } from '@angular/core';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { html } from '../../../public/lib/zumel/html';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';

/** Makes the order a cash sale, which may open its items with other discounts. */
@Component({
  selector: 'venda-avista',
  template: `
    <div class="cartao">
      <ion-toggle
        justify="space-between"
        [checked]="avista()"
        [disabled]="dados.enviado() || setPedidoAvista.ocupado()"
        (ionChange)="setPedidoAvista($event.target)"
        >Venda à vista</ion-toggle
      >
    </div>
  `,
  styles: `
    ion-toggle {
      width: 100%;
      height: 44px;
    }
  `,
  imports: [IonToggle],
})
export class VendaAvistaComponent {
  protected readonly dados = inject(DadosPedidoBase);
  private readonly messageService = inject(MessageService);

  protected readonly avista = computed(() => this.dados.pedidoTemp()?.avista === 1);

  /** The switch moves once the order is stored with its new prices. */
  readonly setPedidoAvista = toque('mudar a forma de venda!', async (chave: { checked: boolean }) => {
    const avista = this.avista();
    // The toggle has already flipped itself when ionChange arrives, so it is put back to the state
    // of the order. If the user declines or saving fails, it is then right as it stands.
    chave.checked = avista;
    // An order without items has no prices to change, so it switches without a question.
    if (this.dados.pedidoTemp()?.quantidadeItens) {
      const muda = avista ? 'Vender a prazo' : 'Vender à vista';
      const texto = html`Os itens mudam de preço. Os preços que você digitou ficam.<br /><br />${muda}?`;
      if (!(await this.messageService.alertaComRetorno('atencao', texto, muda))) return;
    }
    await this.dados.salvarPedidoTemp({ avista: Number(!avista) });
  });
}
