/*
 * Lets the seller classify an order by a type read from the device's repository. The choice is
 * saved into the order that DadosPedidoBase holds, and the selected value is read back from there,
 * so the component keeps no copy. Nothing is shown until there are options and the first part of
 * the order has a company.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../public/lib/zumel/toque';
import { comNenhum } from '../../pages/pedido/base/dados-opcoes';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { TipoPedidoRepository } from './repositories/repositorios-simples';

/** The code under which the ERP books the order. */
@Component({
  selector: 'tipo-do-pedido',
  template: `
    @if (opcoes().length && dados.partes()[0]?.empresaId) {
      <div class="cartao formulario">
        <app-escolha
          rotulo="Classificação do pedido"
          [opcoes]="opcoes()"
          [valor]="dados.pedidoTemp()?.codigoTipoPedido"
          [travada]="dados.enviado()"
          (escolhe)="setTipoPedido($event)"
        />
      </div>
    }
  `,
  imports: [EscolhaComponent],
})
export class TipoDoPedidoComponent {
  private readonly tipoPedidoRepository = inject(TipoPedidoRepository);
  protected readonly dados = inject(DadosPedidoBase);

  /**
   * The loader reads no signal, so the types are loaded once per component; until then the empty
   * list stands in for them.
   */
  private readonly tipos = resource({ loader: () => this.tipoPedidoRepository.findAll(), defaultValue: [] });
  protected readonly opcoes = computed(() => {
    const tipos = this.tipos.value().map(({ cod, nome }) => ({ valor: cod, texto: nome }));
    return comNenhum(tipos, this.dados.pedidoTemp()?.codigoTipoPedido, 'Nenhuma');
  });

  /**
   * Hands over this one field as a partial change of the order.
   */
  protected readonly setTipoPedido = toque('escolher a classificação do pedido!', (codigoTipoPedido: number) =>
    this.dados.salvarPedidoTemp({ codigoTipoPedido }),
  );
}
