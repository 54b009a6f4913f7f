/*
 * Offers the promotions open to the client and the first company part, and passes the choice to
 * the page's DadosPedidoBase. The block stays visible when nothing is offered but the order
 * already has a promotion, so that it can still be seen.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { EscolhaComponent } from '../../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../../public/lib/zumel/toque';
import { DadosPedidoBase } from '../base/dados-pedido.base';

/** The promotion that an order is made under, of those that its client may have. */
@Component({
  selector: 'promocao-do-pedido',
  template: `
    @if (opcoes().length || promocaoId()) {
      <div class="cartao formulario">
        <app-escolha
          rotulo="Promoção"
          vazia="Nenhuma"
          [opcoes]="opcoes()"
          [valor]="promocaoId()"
          [travada]="dados.enviado()"
          (escolhe)="touchPromocao($event)"
        />
      </div>
    }
  `,
  imports: [EscolhaComponent],
})
export class PromocaoDoPedidoComponent {
  protected readonly dados = inject(DadosPedidoBase);

  /**
   * These three narrow the client and the first part down to plain ids, so the promotions are read
   * again when an id changes and not whenever another field of those objects does.
   */
  private readonly clienteId = computed(() => this.dados.cliente()?.id);
  private readonly empresaId = computed(() => this.dados.partes().at(0)?.empresaId);
  private readonly tabelaPrecoId = computed(() => this.dados.partes().at(0)?.tabelaPrecoId);
  private readonly promocoes = resource({
    params: () => {
      const clienteId = this.clienteId();
      const parte = { empresaId: this.empresaId(), tabelaPrecoId: this.tabelaPrecoId() };
      // Without a client the resource stays idle and the default empty list holds.
      return clienteId ? { clienteId, parte } : undefined;
    },
    loader: ({ params }) => this.dados.promocoesDoPedido(params.clienteId, params.parte),
    defaultValue: [],
  });
  /**
   * The value of a failed read throws when asked for, so a failure is treated as no promotions.
   */
  private readonly oferecidas = computed(() => (this.promocoes.hasValue() ? this.promocoes.value() : []));
  protected readonly promocaoId = computed(() => this.dados.pedidoTemp()?.promocaoId ?? 0);
  /**
   * The entry for none is added when there is a promotion to take off; 0 stands for an order
   * without one.
   */
  protected readonly opcoes = computed(() => [
    ...(this.promocaoId() ? [{ valor: 0, texto: 'Nenhuma' }] : []),
    ...this.oferecidas().map(({ id, descricao }) => {
      return { valor: id, texto: `${id} - ${descricao}` };
    }),
  ]);

  /**
   * The page wants the promotion itself, not its id. For "Nenhuma" the id is 0, and when no
   * offered promotion has that id it gets undefined.
   */
  protected readonly touchPromocao = toque('escolher a promoção!', (promocaoId: number) =>
    this.dados.escolherPromocao(this.oferecidas().find(({ id }) => id === promocaoId)),
  );
}
