/*
 * Defines the data and totals pages of this integration and the routes that lead to them. Both
 * pages take their behaviour from the shared bases and pass themselves to the shared components as
 * p. The data page adds a block for the type of order and offers the ethical terms that the chosen
 * client may use.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { DadosPedidoComponent } from '../../pages/pedido/base/dados-pedido.component';
import { TotaisPedidoBase } from '../../pages/pedido/base/totais-pedido.base';
import { TotaisPedidoComponent } from '../../pages/pedido/base/totais-pedido.component';
import { rotasDoPedido } from '../../pages/pedido/rotas-do-pedido';
import { PrazoPagamentoRepository } from '../../repositories/prazo-pagamento.repository';
import { TipoDoPedidoComponent } from './tipo-do-pedido.component';

@Component({ selector: 'app-dados-wendro', imports: [DadosPedidoComponent], template: '<dados-pedido [p]="this" />' })
export class DadosWendroPage extends DadosPedidoBase {
  private readonly prazoPagamentoRepository = inject(PrazoPagamentoRepository);

  override readonly blocos = [TipoDoPedidoComponent];

  /** Those that the client is not forbidden. */
  private readonly permitidas = resource({
    // Without a client the id is undefined and nothing is loaded. As the id is a plain value,
    // other changes to the same client do not start a new query.
    params: () => this.cliente()?.id,
    loader: ({ params: clienteId }) => this.prazoPagamentoRepository.findAllPermitidos(clienteId),
  });
  /**
   * While loading, after a failure or without a client the list is empty; the hasValue check also
   * keeps value() from throwing after an error.
   */
  override readonly prazosEticos = computed(() => (this.permitidas.hasValue() ? this.permitidas.value() : []));
}

@Component({
  selector: 'app-totais-wendro',
  imports: [TotaisPedidoComponent],
  template: '<totais-pedido [p]="this" />',
})
export class TotaisWendroPage extends TotaisPedidoBase {}

/**
 * Names just the two pages that differ here and leaves the others to rotasDoPedido.
 */
export default rotasDoPedido({ dados: DadosWendroPage, totais: TotaisWendroPage });
