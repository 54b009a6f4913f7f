/*
 * Shows the credit text from the client's record on the order data page. Where the record, its
 * financial part or the text is missing, the whole card stays away.
 */
import { Component, computed, inject } from '@angular/core';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';

/** What the ERP says about the client's credit. */
@Component({
  selector: 'informacao-de-credito',
  template: `
    @if (texto(); as texto) {
      <section class="cartao">
        <h2>Informação de crédito</h2>
        <strong>{{ texto }}</strong>
      </section>
    }
  `,
})
export class InformacaoDeCreditoComponent {
  private readonly dados = inject(DadosPedidoBase);

  protected readonly texto = computed(() => this.dados.ficha()?.clienteFinanceiro?.descricaoInformacaoCredito);
}
