/*
 * Lists the days and dates on which the instalments of the order fall due, as one table for ticked
 * days or one for each company. All input comes from the signals of the surrounding totals page,
 * so the tables follow each change there. The dates count from the current day of the injected
 * clock.
 */
import { Component, computed, inject } from '@angular/core';
import { Relogio } from '../../../public/relogio';
import { dataBrasileira } from '../../../public/util/dia';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { diasDoPrazo } from './dias-do-prazo';

/** When the instalments fall due, unless the seller types them: on the ticked days, else on those of each company's term. */
@Component({
  selector: 'vencimentos-do-prazo',
  template: `
    @for (vencimento of vencimentos(); track $index) {
      <section class="cartao">
        @if (vencimento.empresa) {
          <h2>{{ vencimento.empresa }}</h2>
        }
        <table>
          <thead>
            <tr>
              <th scope="col">Dias</th>
              <th scope="col">Data</th>
            </tr>
          </thead>
          <tbody>
            @for (parcela of vencimento.parcelas; track parcela.dias) {
              <tr>
                <td>{{ parcela.dias }}</td>
                <td>{{ parcela.data }}</td>
              </tr>
            }
          </tbody>
        </table>
      </section>
    }
  `,
  styles: `
    table {
      width: 100%;
      border-collapse: collapse;
      font-variant-numeric: tabular-nums;
    }

    th,
    td {
      padding: 8px 12px;
      text-align: start;
    }

    th:last-child,
    td:last-child {
      text-align: end;
    }

    tbody tr:nth-child(odd) {
      background: var(--fundo);
    }
  `,
})
export class VencimentosDoPrazoComponent {
  private readonly p = inject(TotaisPedidoBase);
  private readonly relogio = inject(Relogio);

  /**
   * The first source that applies wins: typed instalments show no table, ticked days one without a
   * company name, and otherwise each part's term counts.
   */
  protected readonly vencimentos = computed(() => {
    if (this.p.parcelarPedido()) return [];
    const marcados = this.p.diasParcela().flatMap(({ dias, isChecked }) => (isChecked ? dias : []));
    if (this.p.ofereceDias() && marcados.length) return [{ empresa: '', parcelas: this.parcelas(marcados) }];
    // The first part stays even without items, so an empty order still shows its term; further
    // parts need items.
    const partes = this.p.partesComPrazo().filter(({ quantidadeItens }, i) => !i || quantidadeItens);
    return partes.flatMap(({ titulo, prazoSelecionado }) => {
      const parcelas = this.parcelas(prazoSelecionado ? diasDoPrazo(prazoSelecionado) : []);
      // Terms without days give no table. The company name depends on the number of parts, not of
      // tables, so a single table can still carry one.
      return parcelas.length ? { empresa: partes.length > 1 ? titulo : '', parcelas } : [];
    });
  });

  private parcelas(dias: readonly number[]) {
    return dias.map((quantos) => {
      // setDate changes the date in place, so each instalment asks the clock anew. It also carries
      // over months: 25 December plus 30 days gives 24 January.
      const data = this.relogio.agora();
      data.setDate(data.getDate() + quantos);
      return { dias: quantos, data: dataBrasileira(data) };
    });
  }
}
