/*
 * Shows one paragraph for each promotion that the negotiated line has, and nothing at all without
 * a negotiation or promotions. The list is computed from the shared negotiation, so it follows the
 * signals read there.
 */
import { Component, computed, inject } from '@angular/core';
import { agrupaPor } from '../../../public/util/agrupa-por';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { chaveDaPromocao } from '../../precos/le-promocoes';
import { formaDaOferta, promocoesDaLinha } from '../../precos/passos-da-negociacao';
import { opcaoDaPromocao } from '../../regras/promocao';

/** Every promotion that the company of the price has for the product. */
@Component({
  selector: 'app-promocoes-do-produto',
  template: `
    @if (promocoes().length) {
      <section class="cartao">
        <h2>Promoções do produto</h2>
        @for (promocao of promocoes(); track promocao.id) {
          <p>{{ promocao.texto }}</p>
        }
      </section>
    }
  `,
})
export class PromocoesDoProdutoComponent {
  private readonly p = inject(NegociacaoBase);

  /**
   * Entries with the same key become one paragraph. `formaDaOferta` picks the entry that stands
   * for its group, and the price in the text is worked out for that one.
   */
  protected readonly promocoes = computed(() => {
    const negociacao = this.p.negociacao();
    if (!negociacao) return [];
    return agrupaPor(promocoesDaLinha(negociacao), chaveDaPromocao).map((formas) => {
      const promocao = formaDaOferta(formas)!;
      const precoVenda = this.p.passos().precoNaPromocao(negociacao, promocao);
      return { id: promocao.id, texto: opcaoDaPromocao({ ...promocao, precoVenda }) };
    });
  });
}
