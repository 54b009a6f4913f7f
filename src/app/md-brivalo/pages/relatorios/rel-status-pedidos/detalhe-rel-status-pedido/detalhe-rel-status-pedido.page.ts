/*
 * Shows the items of one order, handed in as a required input, through the shared report
 * component. The report is computed from that input, so its title and its search follow when
 * another order is set.
 */
import { Component, computed, inject, input } from '@angular/core';
import { textoDe } from '../../../../../public/arquivos/documento';
import { reais } from '../../../../../public/util/reais';
import type { LinhaDe } from '../../../../model/linha';
import type { PedidoStatus } from '../../../../repositories/pedidos-status.repository';
import { ItensPedidosStatusRepository } from '../../../../repositories/repositorios-simples';
import type { Relatorio } from '../../base/relatorio';
import { RelatorioBaseComponent } from '../../base/relatorio-base.component';

/** The lines of an order of the status report. */
@Component({
  selector: 'app-detalhe-rel-status-pedido',
  template: '<app-relatorio [relatorio]="relatorio()" />',
  imports: [RelatorioBaseComponent],
})
export class DetalheRelStatusPedidoPage {
  private readonly itensPedidosStatusRepository = inject(ItensPedidosStatusRepository);

  readonly pedidoStatus = input.required<PedidoStatus>();

  /**
   * Computed and not a plain field, because a required input cannot be read yet while the fields
   * are being initialized.
   */
  protected readonly relatorio = computed<Relatorio<LinhaDe<'itens_pedidos_status'>>>(() => ({
    titulo: `Pedido ${this.pedidoStatus().cod_pedido}`,
    vazio: 'Nenhum item encontrado para este pedido.',
    altura: 92,
    busca: () => this.itensPedidosStatusRepository.findAllBy({ COD_PEDIDO: this.pedidoStatus().cod_pedido }),
    // The value of the row is quantity times unit price: 3 pieces at 2.5 give 7.5, and both
    // factors stand in the first fact.
    linha: ({ produtoId, nomeProduto, quantidade, valor, situacao }) => ({
      titulo: nomeProduto,
      valor: quantidade * valor,
      fatos: [`${textoDe(quantidade, 'numero')} × ${reais(valor)}`, `${produtoId} · ${situacao}`],
    }),
  }));
}
