/*
 * Shows the cash discount of the item under negotiation and passes on what is typed, keeping no
 * value of its own: digitaDescontoFinanceiro takes an empty field as 0 and stops at 100.
 */
import { Component, inject } from '@angular/core';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { CampoNumeroComponent } from '../../../public/formulario/campo-numero/campo-numero.component';
import type NegociacaoPirethComponent from './negociacao-pireth';

/** What the client saves by paying in cash. */
@Component({
  selector: 'app-campo-desconto-financeiro',
  template: `
    <app-campo-numero
      nome="inputDescontoFinanceiro"
      rotulo="Desconto financeiro %"
      [mantem]="true"
      [valor]="p.negociacao()?.campos?.percentualDescontoFinanceiro"
      [bloqueado]="p.touchSalvarItemPedidoTemp.ocupado()"
      (digita)="p.digitaDescontoFinanceiro($event)"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
  imports: [CampoNumeroComponent],
})
export class CampoDescontoFinanceiroComponent {
  /**
   * The token is the base class. The cast gives access to digitaDescontoFinanceiro, and nothing
   * checks it at run time.
   */
  protected readonly p = inject(NegociacaoBase) as NegociacaoPirethComponent;
}
