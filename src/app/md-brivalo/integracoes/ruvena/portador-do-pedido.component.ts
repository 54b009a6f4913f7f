import { Component, computed, inject, resource } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../public/lib/zumel/toque';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { PortadorRepository } from './repositories/repositorios-simples';

/** By whom the order is paid for. The first company part keeps it. */
@Component({
  selector: 'portador-do-pedido',
  template: `
    @if (flags.utilizaPortadorPedido && opcoes().length && dados.partes()[0]?.empresaId) {
      <div class="cartao formulario">
        <app-escolha
          rotulo="Portador"
          [opcoes]="opcoes()"
          [valor]="dados.partes()[0].condicaoPagamentoIdStr"
          [travada]="dados.enviado()"
          (escolhe)="setPortador($event)"
        />
      </div>
    }
  `,
  imports: [EscolhaComponent],
})
export class PortadorDoPedidoComponent {
  protected readonly dados = inject(DadosPedidoBase);
  protected readonly flags = inject(ValidaFlagsUtil);
  private readonly portadorRepository = inject(PortadorRepository);

  private readonly portadores = resource({ loader: () => this.portadorRepository.findAllBySeExiste({}) });
  protected readonly opcoes = computed(() =>
    (this.portadores.hasValue() ? this.portadores.value() : []).map(({ portadorId, nome }) => {
      return { valor: String(portadorId), texto: nome };
    }),
  );

  protected readonly setPortador = toque('escolher o portador!', (condicaoPagamentoIdStr: string) => {
    const { partes } = this.dados;
    partes.update(([primeira, ...outras]) => [{ ...primeira, condicaoPagamentoIdStr }, ...outras]);
    return this.dados.salvarPedidoTemp();
  });
}
