import { Component, computed, inject, resource } from '@angular/core';
import { EscolhaComponent } from '../../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../../public/lib/zumel/toque';
import { DadosPedidoBase, SEM_PROMOCAO } from '../base/dados-pedido.base';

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

  private readonly promocoes = resource({
    params: () => this.dados.cliente()?.id,
    loader: ({ params: clienteId }) => this.dados.promocoesDoPedido(clienteId),
    defaultValue: [],
  });
  protected readonly promocaoId = computed(() => this.dados.pedidoTemp()?.[this.dados.colunaDaPromocao] ?? 0);
  protected readonly opcoes = computed(() => [
    ...(this.promocaoId() ? [{ valor: 0, texto: 'Nenhuma' }] : []),
    ...(this.promocoes.hasValue() ? this.promocoes.value() : []).map(({ id, descricao }) => {
      return { valor: id, texto: `${id} - ${descricao}` };
    }),
  ]);

  protected readonly touchPromocao = toque('escolher a promoção!', (promocaoId: number) => {
    const coluna = this.dados.colunaDaPromocao;
    return this.dados.salvarPedidoTemp({ [coluna]: promocaoId || SEM_PROMOCAO[coluna] });
  });
}
