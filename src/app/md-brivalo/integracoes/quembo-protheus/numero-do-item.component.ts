/*
 * Shows a whole-number field for accounts with the delivery routine. It keeps no value of its own:
 * it reads the signal of the surrounding negotiation window and writes what is typed back into it.
 */
import { Component, inject } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import type { NegociacaoQuemboProtheusComponent } from './negociacao-quembo-protheus';

/** Asks where the product stands in the client's own order. */
@Component({
  selector: 'numero-do-item',
  template: `
    @if (flags.usaRotinaPedidosClienteEntrega) {
      <app-campo-numero
        nome="inputNItem"
        rotulo="Número do item"
        [inteiro]="true"
        [mantem]="true"
        [vazio]="0"
        [valor]="p.nItem()"
        (digita)="p.nItem.set($event)"
      />
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  imports: [CampoNumeroComponent],
})
export class NumeroDoItemComponent {
  protected readonly flags = inject(ValidaFlagsUtil);
  /**
   * The cast holds because this field is listed in the content of the sale window and of the bonus
   * window derived from it. The class is imported as a type only, which avoids a circular import
   * at run time.
   */
  protected readonly p = inject(NegociacaoBase) as NegociacaoQuemboProtheusComponent;
}
