/*
 * Shows one line with the last stock count for the client and product under negotiation. The
 * resource reads again whenever the negotiation's data changes.
 */
import { Component, inject, resource } from '@angular/core';
import { NegociacaoBase } from '../../components/negociacao/negociacao-base';
import { ClienteContagemEstoqueRepository } from '../../repositories/cliente-contagem-estoque.repository';

/** How much of the product was last counted on the client's shelves. */
@Component({
  selector: 'ultima-contagem',
  template: `
    <p class="cartao">
      Última Contagem: <strong>{{ contagem.hasValue() ? contagem.value().qnt + ' un.' : 'INDISPONÍVEL' }}</strong>
    </p>
  `,
})
export class UltimaContagemComponent {
  private readonly p = inject(NegociacaoBase);
  private readonly contagemRepository = inject(ClienteContagemEstoqueRepository);

  protected readonly contagem = resource({
    params: () => this.p.dados(),
    loader: async ({ params: { pedido, produto } }) => {
      const daDupla = { clienteId: pedido.clienteId, produtoId: produto.id };
      // The last row counts as the latest, so this relies on the order of the repository. An empty
      // list gives undefined, and the template then says INDISPONÍVEL.
      return (await this.contagemRepository.findAllBySeExiste(daDupla)).at(-1);
    },
  });
}
