/*
 * Shows the gifts handed in by the parent as a two-column table, quantity before product name, and
 * gives the table a sentence to use when an order's promotions bring no gifts.
 */
import { Component, input } from '@angular/core';
import { QuadroComponent } from '../../../../public/lista/quadro.component';
import type { Brinde } from '../../../repositories/promocao-produto.repository';

/** The gifts that come with the promotions of an order. */
@Component({
  selector: 'app-brindes-disponiveis',
  template: `<app-quadro
    [colunas]="colunas"
    [linhas]="brindesDisponiveis()"
    vazio="As promoções do pedido não dão brindes."
  />`,
  imports: [QuadroComponent],
})
export class BrindesDisponiveisComponent {
  readonly brindesDisponiveis = input<readonly Brinde[]>([]);

  /**
   * The constant assertion keeps the field names as literal types instead of widening them to
   * string.
   */
  protected readonly colunas = [
    { campo: 'quantidadeBrinde', titulo: 'Qtd.' },
    { campo: 'nome', titulo: 'Produto' },
  ] as const;
}
