import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input, resource } from '@angular/core';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { ItemPedidoTempRepository } from '../../../repositories/item-pedido-temp.repository';
import { PedidoUtil } from '../../../util/pedido.util';
import { LinhasDeTotaisComponent } from '../blocos/linhas-de-totais.component';
import { linhasDosTotais } from './totais-linhas';

/** What the open order's total is made of. Closes with 'verba' when the seller wants to see the budget by supplier. */
@Component({
  selector: 'valores-do-pedido',
  template: `
    @if (linhas().length) {
      <linhas-de-totais [linhas]="linhas()" />
      <button type="button" (click)="janela.fecha('verba')">
        Verba <b>{{ verba() | currency }}</b>
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
      min-height: 220px;
      padding: 4px;
    }

    button {
      display: flex;
      align-items: center;
      justify-content: space-between;
      width: 100%;
      min-height: 44px;
      padding: 0 12px;
      font-variant-numeric: tabular-nums;
    }

    b {
      text-decoration: underline;
    }
  `,
  imports: [CurrencyPipe, LinhasDeTotaisComponent],
})
export class ValoresDoPedidoComponent {
  protected readonly janela = inject<Janela<'verba'>>(Janela);
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly pedidoUtil = inject(PedidoUtil);
  readonly superOferta = input(0);
  private readonly pedidoTemp = this.pedidoUtil.pedidoTemp;

  private readonly total = resource({
    params: () => this.pedidoTemp()?.id,
    loader: async ({ params: id }) => (await this.itemPedidoTempRepository.getTotalPedido(id))[0],
  });
  protected readonly linhas = computed(() =>
    this.total.hasValue()
      ? linhasDosTotais(
          this.total.value(),
          this.pedidoTemp()?.valorTotal ?? 0,
          this.pedidoUtil.kits(),
          this.superOferta(),
        )
      : [],
  );
  protected readonly verba = computed(
    () => (this.pedidoTemp()?.verbaGerada ?? 0) + (this.pedidoTemp()?.verbaConsumida ?? 0),
  );
}
