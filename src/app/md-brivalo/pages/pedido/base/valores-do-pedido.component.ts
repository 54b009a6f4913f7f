import { CurrencyPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { ValidaFlagsUtil } from '../../../../public/conta/valida-flags.util';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { IntegracaoDaConta } from '../../../contrato/integracao-da-conta';
import { contaTemSaldoDeVerba } from '../../../regras/verba';
import type { TotalPedido } from '../../../repositories/repositorio-itens';
import { PedidoUtil } from '../../../util/pedido.util';
import { LinhasDeTotaisComponent } from '../blocos/linhas-de-totais.component';
import { linhasDosTotais } from './totais-linhas';

/** What the open order's total is made of. Closes with 'verba' when the seller wants to see the budget by supplier. */
@Component({
  selector: 'valores-do-pedido',
  template: `
    <linhas-de-totais [linhas]="linhas()" />
    @if (comSaldo) {
      <button type="button" (click)="janela.fecha('verba')">
        Verba <b>{{ pedidoUtil.verba() | currency }}</b>
      </button>
    }
  `,
  styles: `
    :host {
      display: block;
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
  readonly janela = inject<Janela<'verba'>>(Janela);
  protected readonly pedidoUtil = inject(PedidoUtil);
  protected readonly comSaldo = contaTemSaldoDeVerba(inject(IntegracaoDaConta).atual, inject(ValidaFlagsUtil));

  /** Read before: a window on a button finds its place once, by the height that it has then. */
  readonly total = input.required<TotalPedido>();
  protected readonly linhas = computed(() =>
    linhasDosTotais(
      this.total(),
      this.pedidoUtil.pedidoTemp()?.valorTotal ?? 0,
      this.pedidoUtil.kits(),
      this.pedidoUtil.superOferta(),
    ),
  );
}
