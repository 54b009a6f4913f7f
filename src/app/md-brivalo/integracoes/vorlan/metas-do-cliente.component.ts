/*
 * Lists the goals that belong to the order's client and seller. The resource follows the signals
 * of the order page: once there is a client it queries the repository, and the template shows the
 * goals, a failure text or an empty text.
 */
import { Component, inject, resource } from '@angular/core';
import { MetaComponent } from '../../components/meta/meta.component';
import { MetaClienteRepository } from '../../repositories/meta-cliente.repository';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';

/** What the order's seller has agreed with the client, and how far they are. */
@Component({
  selector: 'metas-do-cliente',
  template: `
    <section class="cartao">
      <h2>Metas do cliente</h2>
      @if (metas.error()) {
        <p>As metas não carregaram.</p>
      } @else {
        @for (meta of metas.value(); track meta.id) {
          <app-meta [meta]="meta" />
        } @empty {
          <p>{{ metas.isLoading() ? '' : 'Nenhuma meta encontrada!' }}</p>
        }
      }
    </section>
  `,
  styles: `
    p {
      margin: 0;
    }

    app-meta + app-meta {
      margin-top: 12px;
    }
  `,
  imports: [MetaComponent],
})
export class MetasDoClienteComponent {
  private readonly dados = inject(DadosPedidoBase);
  private readonly metaClienteRepository = inject(MetaClienteRepository);

  /**
   * The template asks for error() before value(), because reading the value of a failed resource
   * throws.
   */
  protected readonly metas = resource({
    params: () => {
      const cliente = this.dados.cliente();
      // Without a client this yields no params and the loader does not run. Otherwise the object
      // is new each time, so a change in either signal loads the goals again.
      return cliente && { clienteId: cliente.id, vendedorId: this.dados.pedidoTemp()?.vendedorId };
    },
    loader: ({ params }) => this.metaClienteRepository.findAllBySeExiste(params),
  });
}
