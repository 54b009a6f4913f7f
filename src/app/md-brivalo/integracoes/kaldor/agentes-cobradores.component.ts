/*
 * Shows one choice of charging agent for each part of the order, two at the most, and saves each
 * in a column of the order itself. The agents are read once, by description, and every choice
 * offers the same list, completed with its own present value. An account without agents sees no
 * card.
 */
import { Component, computed, inject, resource } from '@angular/core';
import { EscolhaComponent } from '../../../public/formulario/escolha/escolha.component';
import { toque } from '../../../public/lib/zumel/toque';
import { comNenhum } from '../../pages/pedido/base/dados-opcoes';
import { DadosPedidoBase } from '../../pages/pedido/base/dados-pedido.base';
import { AgenteCobradorRepository } from './repositories/repositorios-simples';

/**
 * The position decides: the first part uses the first column, the second part the second.
 */
const COLUNAS = ['agenteCobradorUm', 'agenteCobradorDois'] as const;

/** Who collects the money for each company part of an order, where the account has charging agents. */
@Component({
  selector: 'agentes-cobradores',
  template: `
    @if (opcoes().length) {
      <div class="cartao formulario">
        @for (agente of agentes(); track agente.coluna) {
          <app-escolha
            [rotulo]="agente.rotulo"
            [opcoes]="agente.opcoes"
            [valor]="agente.id"
            [travada]="dados.enviado()"
            (escolhe)="setAgenteCobrador(agente.coluna, $event)"
          />
        }
      </div>
    }
  `,
  imports: [EscolhaComponent],
})
export class AgentesCobradoresComponent {
  protected readonly dados = inject(DadosPedidoBase);
  private readonly agenteCobradorRepository = inject(AgenteCobradorRepository);

  private readonly lidos = resource({ loader: () => this.agenteCobradorRepository.findAllOrderingBy(['descricao']) });
  /**
   * Empty while the read is running and also when it has failed, since `value()` of a failed
   * resource throws.
   */
  protected readonly opcoes = computed(() =>
    (this.lidos.hasValue() ? this.lidos.value() : []).map(({ id, descricao }) => ({ valor: id, texto: descricao })),
  );
  protected readonly agentes = computed(() => {
    const pedido = this.dados.pedidoTemp();
    // An order without parts still gets one choice, and the slice ends at the two columns: 0 or 1
    // parts give one, 2 or more give two.
    return COLUNAS.slice(0, Math.max(this.dados.partes().length, 1)).map((coluna, n) => ({
      coluna,
      rotulo: n ? 'Agente cobrador 2' : 'Agente cobrador',
      id: pedido?.[coluna],
      opcoes: comNenhum(this.opcoes(), pedido?.[coluna]),
    }));
  });

  /**
   * The key is computed, so only the column of the touched choice is sent and the other agent is
   * not mentioned.
   */
  readonly setAgenteCobrador = toque('escolher o agente cobrador!', (coluna: (typeof COLUNAS)[number], id: number) =>
    this.dados.salvarPedidoTemp({ [coluna]: id }),
  );
}
