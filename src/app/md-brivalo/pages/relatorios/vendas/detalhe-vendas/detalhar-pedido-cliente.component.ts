/*
 * Lists the orders of one client in a window, below a header with his details and averages. The
 * caller hands over the period, the filters it already had and the client's row, and `relatorio`
 * turns them into the description that the base component works from. Both computed values follow
 * the inputs, and an order in the list opens in a further window.
 */
import { Component, computed, inject, input } from '@angular/core';
import { JanelaService } from '../../../../../public/lib/zumel/janela.service';
import type { Periodo } from '../../../../../public/util/periodo';
import { codigoENome } from '../../../../../public/util/codigo-e-nome';
import { MediasComponent } from '../../../../components/medias/medias.component';
import { DetalhePedidoComponent } from '../../../../components/pedido-leitura/detalhe-pedido.component';
import { type FiltroDeVendas, type Venda, VendasRepository } from '../../../../repositories/vendas.repository';
import type { Relatorio } from '../../base/relatorio';
import { RelatorioBaseComponent } from '../../base/relatorio-base.component';
import { LISTA_DE_VENDAS } from '../relatorio-de-vendas';

/** The orders of one client, or what they hold of a supplier. */
@Component({
  selector: 'app-detalhar-pedido-cliente',
  template: `
    <app-relatorio [relatorio]="relatorio()">
      <div class="cliente">
        Fantasia: {{ dadosCliente().detalhe || 'NÃO DECLARADO' }}
        <div>{{ parte() }}</div>
        <app-medias class="secundario-texto" [medias]="dadosCliente()" />
      </div>
    </app-relatorio>
  `,
  styles: '.cliente { padding: 12px var(--beira); }',
  imports: [MediasComponent, RelatorioBaseComponent],
})
export class DetalharPedidoClienteComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly vendasRepository = inject(VendasRepository);

  readonly periodo = input.required<Periodo>();
  readonly filtros = input<FiltroDeVendas['filtros']>();
  /** His row in the sales report. */
  readonly dadosCliente = input.required<Venda>();

  /** What alone counts here of his orders. */
  protected readonly parte = computed(() => {
    // Without filters the empty object keeps the destructuring from failing; all four names are
    // then undefined and the header line stays blank.
    const { fornecedor, marca, politica, politicaFornecedor } = this.filtros() ?? {};
    // The first one present gives the text, but the query below still applies all the filters.
    const nome = fornecedor ?? marca ?? politica ?? politicaFornecedor;
    // A key of two parts split by a line break is shown on one line: 'A\nB' becomes 'Somente A ·
    // B'.
    return nome && `Somente ${String(nome).replace('\n', ' · ')}`;
  });
  protected readonly relatorio = computed<Relatorio<Venda>>(() => {
    const { chave, rotulo } = this.dadosCliente();
    return {
      ...LISTA_DE_VENDAS,
      titulo: codigoENome(chave, rotulo),
      campos: undefined,
      // `cliente` comes after the spread, so the row's own key wins over a client already in the
      // filters.
      busca: () =>
        this.vendasRepository.vendas({
          agrupa: 'pedido',
          periodo: this.periodo(),
          filtros: { ...this.filtros(), cliente: chave },
        }),
      // Rows are grouped by order here, so `chave` is the order's id. The window opens only when
      // the returned function is called.
      abre: (pedido) => () =>
        this.janelaService.mostraJanela(DetalhePedidoComponent, { pedidoSelecionado: { id: Number(pedido.chave) } }),
    };
  });
}
