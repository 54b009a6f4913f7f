/*
 * Shows the combos of the open order with what has been taken of each and what it has earned, and
 * emits the one that is tapped. The rows are derived from the signal in `PedidoUtil`, so they
 * follow each recount of the order without being told. A combo can show more taken than earned,
 * and its figure is then marked.
 */
import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, output } from '@angular/core';
import { ListaComponent } from '../../../public/lista/lista.component';
import type { ComboDoPedido } from '../../util/combo-pedido-bonificacao.util';
import { PedidoUtil } from '../../util/pedido.util';

/** The combos that the open order has earned, and how much of each it has taken. */
@Component({
  selector: 'combos-do-pedido',
  template: `
    <app-lista [visiveis]="combos()" [altura]="92" vazia="Nenhum combo disponível para o pedido.">
      <ng-template let-combo>
        <button type="button" (click)="escolhe.emit(combo)">
          <span>
            <strong class="duas-linhas">{{ combo.descricao }}</strong>
            <small class="duas-linhas">{{ combo.escolhidos || 'Toque para escolher os produtos.' }}</small>
          </span>
          <b [class.demais]="combo.quantidadeUtilizada > combo.quantidadeDisponivel">
            {{ combo.quantidadeUtilizada | number }} de {{ combo.quantidadeDisponivel | number }}
            <small>un/cx</small>
          </b>
        </button>
      </ng-template>
    </app-lista>
  `,
  styleUrl: './combos-do-pedido.component.css',
  imports: [DecimalPipe, ListaComponent],
})
export class CombosDoPedidoComponent {
  private readonly pedidoUtil = inject(PedidoUtil);

  /**
   * Emits the row as it is shown, that is, the combo with its `escolhidos` text added.
   */
  readonly escolhe = output<ComboDoPedido>();

  protected readonly combos = computed(() => {
    // Without combos worked out for the order both lists are empty, and the text for an empty list
    // shows.
    const { combos = [], produtos = [] } = this.pedidoUtil.combos() ?? {};
    return combos.map((combo) => {
      // The products of all combos lie in one list and are told apart by the combo's code. Two
      // rows of 3 GEL and 1 SORO give "3 GEL, 1 SORO"; no rows give an empty text, which the
      // template replaces with a prompt.
      const doCombo = produtos.filter(({ codigoCombo }) => codigoCombo === combo.codigoCombo);
      return { ...combo, escolhidos: doCombo.map((p) => `${p.quantidadeComprada} ${p.nome}`).join(', ') };
    });
  });
}
