/*
 * Edits two values of the surrounding negotiation: a competitor's price and a note on the item. It
 * keeps no state of its own; both fields read and write signals of the negotiation. A price of 0
 * is shown as an empty field, and emptying the field sets 0 again.
 */
import { Component, inject } from '@angular/core';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import type ModuloNegociacaoComponent from './modulo-negociacao';

/** What speaks for the price that the seller asks for. */
@Component({
  selector: 'app-concorrente',
  template: `
    <app-campo-numero
      nome="inputValorConcorrente"
      rotulo="Preço do concorrente R$"
      [valor]="p.valorConcorrente() || null"
      [casas]="flags.casasDecimais"
      [vazio]="0"
      (digita)="p.valorConcorrente.set($event ?? 0)"
    />
    <ion-textarea
      fill="outline"
      label="Observação do item"
      labelPlacement="floating"
      autoGrow
      rows="1"
      maxlength="100"
      [value]="p.observacaoNegItem()"
      (ionInput)="p.observacaoNegItem.set($event.detail.value ?? '')"
    />
  `,
  styles: `
    :host {
      display: contents;
    }

    ion-textarea {
      grid-column: 1 / -1;
    }
  `,
  imports: [CampoNumeroComponent, IonTextarea],
})
export class ConcorrenteComponent {
  protected readonly flags = inject(ValidaFlagsUtil);
  /**
   * The cast isn't checked at run time: this component works only inside a negotiation that has
   * valorConcorrente and observacaoNegItem.
   */
  protected readonly p = inject(NegociacaoBase) as ModuloNegociacaoComponent;
}
