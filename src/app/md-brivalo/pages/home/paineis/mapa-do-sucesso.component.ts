/*
 * Draws the projected commission of the month and, where the account has a map, one folding
 * section for each class with its goals and premiums. It only lays out what LeitorDoMapa has put
 * together: order, grouping and totals arrive ready in the input.
 */
import { CurrencyPipe } from '@angular/common';
import { Component, input } from '@angular/core';
import { MetaComponent } from '../../../components/meta/meta.component';
import type { MapaDoSucesso } from './mapa-do-sucesso';

/** What the month's commission may come to and, at a tap, the goals and premiums behind it. */
@Component({
  selector: 'app-mapa-do-sucesso',
  template: `
    <section class="cartao">
      <h2>Mapa do sucesso</h2>
      <small>Projeção de comissão do mês</small>
      <div class="valor">{{ mapa().totalComissao | currency }}</div>
      @if (mapa().mapa; as m) {
        @for (classe of m.classes; track classe.classe) {
          <details>
            <summary>{{ classe.classe }}</summary>
            @for (linha of classe.linhas; track $index) {
              <div class="linha">
                <strong
                  >{{ linha.fornecedor || 'Toda a classe' }}
                  <small>Prêmio: {{ linha.premio | currency }}</small></strong
                >
                <app-meta [meta]="linha.meta" />
              </div>
            }
          </details>
        } @empty {
          <p>Nenhum lançamento encontrado!</p>
        }
        @if (m.classes.length) {
          <p class="total">
            <span>Total: {{ m.totalGeral | currency }}</span>
            <span>Prêmios possíveis: {{ m.totalPremio | currency }}</span>
          </p>
        }
      }
    </section>
  `,
  styles: `
    details {
      border-top: 1px solid var(--linha);
    }

    .valor {
      margin-bottom: 12px;
    }

    .linha {
      display: flex;
      flex-direction: column;
      gap: 8px;
      padding-bottom: 16px;
    }

    strong,
    .total {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      justify-content: space-between;
      gap: 4px 12px;
    }

    .total {
      padding-top: 12px;
      border-top: 1px solid var(--linha);
      font-weight: 600;
      font-variant-numeric: tabular-nums;
    }
  `,
  imports: [CurrencyPipe, MetaComponent],
})
export class MapaDoSucessoComponent {
  /**
   * Two levels can be missing. Without the inner mapa only the commission shows; with one whose
   * classes are empty, a message takes the place of the sections and the totals are left out.
   * Classes are tracked by name, so a name may occur only once, which LeitorDoMapa ensures; the
   * lines within a class are tracked by position, as a line without fornecedor has no name to go
   * by and reads "Toda a classe".
   */
  readonly mapa = input.required<MapaDoSucesso>();
}
