/*
 * Shows a card on the order where another client can be picked to receive the goods, if the flag
 * for this routine is on. The component holds no choice itself: both actions save
 * `clienteEntregaId` on the temporary order, and the resource looks up the client for whatever id
 * the order then has. Once the order is sent, the card is disabled and the button that removes the
 * choice is gone.
 */
import { Component, inject, resource } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { chevronForwardOutline } from 'ionicons/icons';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { toque } from '../../../public/lib/zumel/toque';
import { EscolheClientes } from '../../pages/cliente/escolhe-clientes';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { ClienteRepository } from '../../repositories/cliente.repository';

// The template refers to the icon by name, which ionicons can resolve only after it is registered.
addIcons({ chevronForwardOutline });

/** Who receives the goods, where that is another client than the one who buys them. */
@Component({
  selector: 'cliente-de-entrega',
  template: `
    @if (flags.usaRotinaPedidosClienteEntrega) {
      <button type="button" class="cartao" [disabled]="dados.enviado()" (click)="getClienteEntrega()">
        <span>
          <small class="secundario-texto">Cliente de entrega, se for outro</small>
          @if (cliente.hasValue()) {
            <strong>{{ cliente.value().id }} - {{ cliente.value().razaoSocial }}</strong>
          } @else if (dados.enviado()) {
            <strong>O próprio cliente</strong>
          } @else {
            <strong>Clique aqui para selecionar um Cliente!</strong>
          }
        </span>
        @if (!dados.enviado()) {
          <ion-icon name="chevron-forward-outline" aria-hidden="true" />
        }
      </button>
      @if (cliente.hasValue() && !dados.enviado()) {
        <ion-button fill="clear" (click)="tiraClienteEntrega()">Entregar ao próprio cliente</ion-button>
      }
    }
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 8px;
      width: 100%;
      text-align: start;
      color: inherit;
    }
    span {
      display: grid;
      gap: 2px;
    }
  `,
  imports: [IonButton, IonIcon],
})
export class ClienteDeEntregaComponent {
  protected readonly flags = inject(ValidaFlagsUtil);
  protected readonly dados = inject(DadosPedidoBase);
  private readonly escolheClientes = inject(EscolheClientes);
  private readonly clienteRepository = inject(ClienteRepository);

  /**
   * While the lookup runs, or after it fails, `hasValue()` is false and the card shows the text
   * for no choice. The template asks it before `value()`, which throws if the lookup failed.
   */
  protected readonly cliente = resource({
    // With undefined the resource stays idle and the loader does not run. The `||` turns null and
    // 0 into undefined as well, so an order without a delivery client causes no query.
    params: () => this.dados.pedidoTemp()?.clienteEntregaId || undefined,
    loader: ({ params: id }) => this.clienteRepository.findOne(id),
  });

  protected readonly getClienteEntrega = toque('escolher o cliente de entrega!', async () => {
    // The picker gets the seller of the order, or undefined while there is no order.
    const escolhido = await this.escolheClientes.um(this.dados.pedidoTemp()?.vendedorId);
    // Leaving the picker without a client keeps the one chosen before; removal has its own button.
    if (escolhido) await this.dados.salvarPedidoTemp({ clienteEntregaId: escolhido.id });
  });

  /**
   * An explicit null marks the field as cleared, and `cliente` goes back to idle when the order
   * carries it.
   */
  protected readonly tiraClienteEntrega = toque('tirar o cliente de entrega!', () =>
    this.dados.salvarPedidoTemp({ clienteEntregaId: null }),
  );
}
