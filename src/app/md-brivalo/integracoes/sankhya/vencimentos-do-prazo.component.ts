import { Component, computed, inject } from '@angular/core';
import { Relogio } from '../../../public/relogio';
import { dataBrasileira } from '../../../public/util/dia';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { diasDoPrazo } from './dias-do-prazo';

/** When the instalments of the chosen term fall due, unless the seller types them. */
@Component({
  selector: 'vencimentos-do-prazo',
  template: `
    @if (tipoParcelas().length) {
      <section class="cartao">
        <table>
          <thead>
            <tr>
              <th scope="col">Dias</th>
              <th scope="col">Data</th>
            </tr>
          </thead>
          <tbody>
            @for (parcela of tipoParcelas(); track parcela.dias) {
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

  protected readonly tipoParcelas = computed(() => {
    const prazo = this.p.prazoSelecionado();
    if (!prazo || this.p.parcelarPedido()) return [];
    return diasDoPrazo(prazo).map((dias) => {
      const data = this.relogio.agora();
      data.setDate(data.getDate() + dias);
      return { dias, data: dataBrasileira(data) };
    });
  });
}
