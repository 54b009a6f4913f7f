import { DecimalPipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';

/** The averages that a row of the sales reports carries. A quotation has no column for some, which then do not show. */
export interface Medias {
  prazoMedidoTotal?: number | null;
  descontoMedioTotal?: number | null;
  comissaoMediaTotal?: number | null;
}

/** Average term, discount and commission, each where the account shows it. */
@Component({
  selector: 'app-medias',
  template: `
    @if (flags.exibePrazoMedioRelatoriosDeVendas && medias().prazoMedidoTotal !== undefined) {
      <span>Prazo: {{ medias().prazoMedidoTotal ?? 0 | number: '1.0-1' }} dias</span>
    }
    @if (flags.exibeDescontoMedioRelatoriosDeVendas && medias().descontoMedioTotal !== undefined) {
      <span>Desconto: {{ medias().descontoMedioTotal ?? 0 | number: '1.0-2' }} %</span>
    }
    @if (flags.exibeComissaoMediaRelatoriosDeVendas && medias().comissaoMediaTotal !== undefined) {
      <span>Comissão: {{ medias().comissaoMediaTotal ?? 0 | number: '1.0-2' }} %</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 4px 16px;
      font-variant-numeric: tabular-nums;
    }

    span {
      white-space: nowrap;
    }
  `,
  imports: [DecimalPipe],
})
export class MediasComponent {
  protected readonly flags = inject(ValidaFlagsUtil);

  readonly medias = input.required<Medias>();
}
