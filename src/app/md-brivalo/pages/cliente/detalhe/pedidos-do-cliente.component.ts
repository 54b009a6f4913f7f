/*
 * Narrows a client's orders by period and text and opens the one that is touched. The parent owns
 * the `Lista` and loads it; this component only reads its rows, so the filtered list follows each
 * reload and each change of the two filters.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input } from '@angular/core';
import { JanelaService } from '../../../../public/lib/zumel/janela.service';
import type { Lista } from '../../../../public/lista/lista';
import { ListaComponent } from '../../../../public/lista/lista.component';
import { contemTexto } from '../../../../public/util/contem-texto';
import { DateUtil } from '../../../../public/util/date.util';
import { noPeriodo, type Periodo } from '../../../../public/util/periodo';
import { DetalhePedidoComponent } from '../../../components/pedido-leitura/detalhe-pedido.component';
import type { PedidoDoRelatorio } from '../../../repositories/item-pedido.repository';
import { StatusPedidoUtil } from '../../../util/status-pedido.util';

/** As the distributor has it, or as this device has sent it. */
export type PedidoDoCliente =
  | (PedidoDoRelatorio & { retornoPedidoId?: undefined })
  | (Pick<PedidoDoRelatorio, 'id' | 'dataPedido' | 'valor' | 'statusPedido' | 'descricaoStatus'> & {
      /**
       * The fields typed as undefined on either side let the code read them on any order without
       * first finding out which kind it is.
       */
      retornoPedidoId: number | null;
      quantidadeCortada?: undefined;
      obsNota?: undefined;
    });

/** The orders of a client. */
@Component({
  selector: 'app-pedidos-do-cliente',
  templateUrl: './pedidos-do-cliente.component.html',
  styleUrl: './pedidos-do-cliente.component.css',
  imports: [CurrencyPipe, DecimalPipe, ListaComponent],
})
export class PedidosDoClienteComponent {
  private readonly janelaService = inject(JanelaService);
  private readonly statusPedidoUtil = inject(StatusPedidoUtil);
  protected readonly dateUtil = inject(DateUtil);

  readonly lista = input.required<Lista<PedidoDoCliente>>();
  readonly texto = input('');
  readonly periodo = input<Periodo>();

  /**
   * An order must pass both filters. The text is looked for in one number and in the situation:
   * with `id` 12 and `retornoPedidoId` 9050 the search gets 9050 and not 12, while null, undefined
   * or 0 falls back to 12.
   */
  protected readonly pedidos = computed(() =>
    this.lista()
      .linhas()
      .filter(
        (pedido) =>
          noPeriodo(pedido.dataPedido, this.periodo()) &&
          contemTexto(this.texto(), pedido.retornoPedidoId || pedido.id, this.situacao(pedido)),
      ),
  );

  /**
   * The order's own description wins, and an empty one gives way to the text for its status. The
   * filter above searches this same text.
   */
  protected situacao({ descricaoStatus, statusPedido }: PedidoDoCliente): string {
    return descricaoStatus || this.statusPedidoUtil.atualizarStatusSemCor(statusPedido);
  }

  protected touchDetalharPedido(pedidoSelecionado: PedidoDoCliente): Promise<unknown> {
    return this.janelaService.mostraJanela(DetalhePedidoComponent, { pedidoSelecionado });
  }
}
