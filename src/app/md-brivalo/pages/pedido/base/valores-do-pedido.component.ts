import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, resource } from '@angular/core';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { ItemPedidoTempRepository } from '../../../repositories/item-pedido-temp.repository';
import { PedidoUtil } from '../../../util/pedido.util';

/** What the open order's total is made of. Closes with 'verba' when the seller wants to see the budget by supplier. */
@Component({
  selector: 'valores-do-pedido',
  template: `
    @if (totais.hasValue() && totais.value(); as valores) {
      <div>
        Bruto <b>{{ valores.totalBruto ?? 0 | currency }}</b>
      </div>
      <div>
        Líquido <b>{{ valores.valorLiquido ?? 0 | currency }}</b>
      </div>
      <div>
        ST <b>{{ valores.valorST ?? 0 | currency }}</b>
      </div>
      <div>
        Com ST <b>{{ (valores.valorLiquido ?? 0) + (valores.valorST ?? 0) | currency }}</b>
      </div>
      <button type="button" (click)="janela.fecha('verba')">
        Verba <b>{{ verba() | currency }}</b>
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
      min-height: 220px;
      padding: 4px var(--margem);
    }

    div,
    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      min-height: 44px;
      padding: 0;
      font-variant-numeric: tabular-nums;
    }

    button b {
      text-decoration: underline;
    }
  `,
  imports: [CurrencyPipe],
})
export class ValoresDoPedidoComponent {
  protected readonly janela = inject<Janela<'verba'>>(Janela);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly pedidoTemp = inject(PedidoUtil).pedidoTemp;

  protected readonly totais = resource({
    params: () => this.pedidoTemp()?.id,
    loader: async ({ params: id }) => (await this.itemPedidoTempRepository.getTotalPedido(id))[0],
  });
  protected readonly verba = computed(
    () => (this.pedidoTemp()?.verbaGerada ?? 0) + (this.pedidoTemp()?.verbaConsumida ?? 0),
  );
}
