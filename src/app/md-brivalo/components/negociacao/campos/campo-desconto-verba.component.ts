/*
 * Offers the budget discount as an input where the context of the negotiation allows it. The field
 * keeps no value itself: typing and leaving go to the window, and the item it recalculates comes
 * back as the value.
 */
import { Component, inject } from '@angular/core';
import { CampoNumeroComponent } from '../../../../public/formulario/campo-numero/campo-numero.component';
import { NegociacaoBase } from '../negociacao-base';

/** Discount beyond the maximum, paid from the budget of the price table. */
@Component({
  selector: 'app-campo-desconto-verba',
  template: `
    @let negociacao = p.negociacao();
    @if (negociacao?.contexto?.ofereceDescontoVerba) {
      <app-campo-numero
        nome="inputDescontoVerba"
        rotulo="Desconto da verba %"
        [mantem]="true"
        [valor]="negociacao!.item.descontoVerbaInserido"
        [bloqueado]="p.travado()"
        (digita)="p.touchDigitar('descontoVerbaInserido', $event)"
        (deixa)="p.touchDeixar('descontoVerbaInserido', $event)"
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
export class CampoDescontoVerbaComponent {
  /**
   * Resolved from the window around it, so this component works only inside one.
   */
  protected readonly p = inject(NegociacaoBase);
}
