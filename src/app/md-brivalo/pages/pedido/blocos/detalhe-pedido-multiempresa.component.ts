/*
 * Shows one card of total lines per company part of the open order. The parts come as a signal
 * from PedidoUtil and the totals from a single repository read; a computed joins them by empresaId
 * and has linhasDosTotais make the lines.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { ItemPedidoTempRepository } from '../../../repositories/item-pedido-temp.repository';
import { PedidoUtil } from '../../../util/pedido.util';
import { linhasDosTotais } from '../base/totais-linhas';
import { LinhasDeTotaisComponent } from './linhas-de-totais.component';

/** What each company's part of the open order comes to, as far as it has lines. */
@Component({
  selector: 'detalhe-pedido-multiempresa',
  template: `
    @for (parte of partes(); track parte.id) {
      <section class="cartao">
        <h2>{{ parte.empresaDescricaoStr }}</h2>
        <linhas-de-totais [linhas]="parte.linhas" />
      </section>
    }
  `,
  imports: [LinhasDeTotaisComponent],
})
export class DetalhePedidoMultiempresaComponent {
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly pedidosTempMultiempresa = inject(PedidoUtil).pedidosTempMultiempresa;

  private readonly totais = resource({
    // The first part's pedidoTempId serves for the whole read. Without parts this is undefined, so
    // the loader does not run and the default empty list stands.
    params: () => this.pedidosTempMultiempresa().at(0),
    loader: ({ params: { pedidoTempId } }) => this.itemPedidoTempRepository.getTotalPedido(pedidoTempId, true),
    defaultValue: [],
  });
  protected readonly partes = computed(() =>
    this.pedidosTempMultiempresa().flatMap((parte) => {
      // A part without a total returns an empty array, which flatMap drops: with parts for
      // companies 1 and 2 but a total for 2 alone, one card is left.
      const total = this.totais.value().find(({ empresaId }) => empresaId === parte.empresaId);
      return total ? { ...parte, linhas: linhasDosTotais(total, parte.valorTotal) } : [];
    }),
  );
}
