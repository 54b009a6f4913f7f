/*
 * Renders the groups of a summary object that the parent owns: the list and the grouping are read
 * from it, and nothing is loaded here. The grouping decides whether a row is headed by the
 * manufacturer or by the price policy. An undefined budget marks a group valued at table price and
 * shows no budget line, while zero or null says that no budget was generated. Other amounts are
 * shown, negative ones in the danger colour.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { ListaComponent } from '../../../public/lista/lista.component';
import { ContaPipe } from '../../../public/util/conta.pipe';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import { contaTemSaldoDeVerba } from '../../regras/verba';
import type { ResumoDosItens } from './resumo-dos-itens';

/** In the place of an order's lines: what they add up to. */
@Component({
  selector: 'app-resumo-dos-itens',
  template: `
    <app-lista [lista]="resumo().lista" [altura]="88" vazia="Nenhum item para resumir.">
      <ng-template let-grupo>
        <div class="grupo">
          <strong class="duas-linhas">{{
            resumo().agrupamento() === 'fab.nome' ? grupo.nomeFabricante : grupo.nomePolitica
          }}</strong>
          <strong class="numero">{{ grupo.valorTotalItens | currency }}</strong>
          <span class="secundario-texto">
            {{ grupo.itens | conta: 'item' : 'itens' }} · {{ grupo.qutPedidos | number }} un.
            @if (grupo.totalVerbaGeradaConsumida === undefined) {
              · a preço de tabela
            } @else if (grupo.valorST) {
              · sem ST
            }
            @if (grupo.empresa) {
              · {{ grupo.empresa }}
            }
          </span>
          @if (!comVerba) {
          } @else if (grupo.totalVerbaGeradaConsumida) {
            <span [class.negativa]="grupo.totalVerbaGeradaConsumida < 0">
              Verba do pedido: {{ grupo.totalVerbaGeradaConsumida | currency }}
            </span>
          } @else if (grupo.totalVerbaGeradaConsumida !== undefined) {
            <span class="secundario-texto">Sem verba gerada!</span>
          }
        </div>
      </ng-template>
    </app-lista>
  `,
  styles: `
    :host {
      display: contents;
    }

    .grupo {
      display: grid;
      grid-template-columns: minmax(0, 1fr) auto;
      gap: 0 12px;
      align-content: center;
      height: 100%;
      padding: 0 var(--margem);
    }

    .grupo > span {
      grid-column: 1 / -1;
    }

    .numero {
      text-align: end;
      font-variant-numeric: tabular-nums;
    }

    .negativa {
      color: var(--ion-color-danger);
    }
  `,
  imports: [ContaPipe, CurrencyPipe, DecimalPipe, ListaComponent],
})
export class ResumoDosItensComponent {
  /**
   * Worked out once at creation, since `inject` may be called only there. When false, the empty
   * first branch of the template leaves out the budget line whatever the group holds.
   */
  protected readonly comVerba = contaTemSaldoDeVerba(inject(IntegracaoDaConta).atual, inject(ValidaFlagsUtil));

  /**
   * Its `lista` and `agrupamento` belong together: a group carries the name for the grouping it
   * was loaded by.
   */
  readonly resumo = input.required<ResumoDosItens>();
}
