/*
 * Lists the invoices of the order's client and stores the key of the chosen one in the draft
 * order. The list follows the client id, and the mark is derived from the key in the order, so no
 * separate selection has to be kept in step. Choosing an invoice saves the order, from which the
 * marks are worked out again.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { toque } from '../../../public/lib/zumel/toque';
import { FalhaComponent } from '../../../public/lista/falha.component';
import { ItensPedidoBase } from '../../pages/pedido/base/itens-pedido.base';
import { ClienteNfeRepository } from './repositories/repositorios-simples';

/** Which invoice of the client an order refers to, if any. */
@Component({
  selector: 'notas-do-cliente',
  templateUrl: './notas-do-cliente.component.html',
  styles: `
    :host {
      display: block;
      height: 100%;
      overflow-y: auto;
    }
    ion-checkbox {
      width: 100%;
      min-height: 44px;
      padding-block: 8px;
    }
    small {
      display: block;
      font-variant-numeric: tabular-nums;
      white-space: normal;
    }
  `,
  imports: [FalhaComponent, IonCheckbox],
})
export class NotasDoClienteComponent {
  protected readonly itens = inject(ItensPedidoBase);
  private readonly clienteNfeRepository = inject(ClienteNfeRepository);

  /**
   * Without an order or a client the params are undefined, and the loader then doesn't run.
   */
  protected readonly clienteNfes = resource({
    params: () => this.itens.pedidoTemp()?.clienteId,
    loader: ({ params: clienteId }) => this.clienteNfeRepository.findAllBySeExiste({ clienteId }),
  });
  /**
   * The slice takes the nine characters at 25 to 33, and Number drops leading zeros: 000000123
   * becomes 123. For reading, the key gets a space after every four characters except at its end,
   * so 44 digits make eleven groups.
   */
  protected readonly notas = computed(() => {
    const doPedido = this.itens.pedidoTemp()?.clienteNfe;
    const chaves = this.clienteNfes.hasValue() ? this.clienteNfes.value().map(({ chnfe }) => chnfe) : [];
    return chaves.map((chnfe) => ({
      chnfe,
      // The key holds the number of the invoice.
      numero: Number(chnfe.slice(25, 34)),
      chave: chnfe.replace(/.{4}(?=.)/g, '$& '),
      checked: chnfe === doPedido,
    }));
  });

  /** A key takes the place of the one marked before; the marked one goes. */
  protected readonly setNfe = toque('escolher a NF-e!', ({ chnfe, checked }: { chnfe: string; checked: boolean }) =>
    this.itens.pedidoUtil.salvarPedidoTemp(
      { clienteNfe: checked ? null : chnfe },
      this.itens.pedidoUtil.pedidosTempMultiempresa(),
    ),
  );
}
