/*
 * Offers the PORTADOR rows as the order's form of payment and keeps the choice as a string id in
 * the first part. The rows load once into a resource, from which the options and the chosen one
 * are derived. A choice changes the parts in memory first, then stores the order, then passes the
 * old and the new payer on to the repository of the order's places.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../public/lib/zumel/toque';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import type { LinhaDe } from '../../model/linha';
import { PedidoNEmpresaTempRepository } from '../../repositories/pedido-n-empresa-temp.repository';
import { PortadorRepository } from './repositories/repositorios-simples';

/** By whom the order is paid for. The first company part keeps it. */
@Component({
  selector: 'portador-do-pedido',
  template: `
    @if (flags.utilizaPortadorPedido && opcoes().length && dados.partes()[0]?.empresaId) {
      <div class="cartao formulario">
        <app-escolha
          rotulo="Forma de pagamento"
          [opcoes]="opcoes()"
          [valor]="escolhido()"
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
  private readonly locaisRepository = inject(PedidoNEmpresaTempRepository);
  private readonly portadorRepository = inject(PortadorRepository);

  private readonly portadores = resource({ loader: () => this.portadorRepository.findAllBySeExiste({}) });
  /**
   * Until the rows have loaded, or if loading fails, the list is empty and the template shows no
   * card.
   */
  protected readonly opcoes = computed(() =>
    (this.portadores.hasValue() ? this.portadores.value() : []).map((portador) => {
      return { valor: portador, texto: portador.nome };
    }),
  );
  /**
   * Reads the first part unguarded: the template asks for this only after finding a part with an
   * empresaId.
   */
  protected readonly escolhido = computed(() => {
    const portadorId = this.dados.partes()[0].condicaoPagamentoIdStr;
    return this.opcoes().find(({ valor }) => String(valor.portadorId) === portadorId)?.valor;
  });

  protected readonly setPortador = toque('escolher a forma de pagamento!', async (portador: LinhaDe<'PORTADOR'>) => {
    const { partes } = this.dados;
    // Read before the update overwrites it, because mudaPortador needs the former payer too.
    const anterior = partes()[0].condicaoPagamentoIdStr ?? '';
    const condicaoPagamentoIdStr = String(portador.portadorId);
    partes.update(([primeira, ...outras]) => [{ ...primeira, condicaoPagamentoIdStr }, ...outras]);
    await this.dados.salvarPedidoTemp();
    await this.locaisRepository.mudaPortador(this.dados.pedidoTemp()?.id ?? 0, anterior, portador);
  });
}
