/*
 * Shows the margin of the open order and of its items, and lets the user open an item to negotiate
 * it again. One resource loads both figures, the title is computed from the order's part of the
 * result, and a tap on an item calls the handler that was passed in as an input. When that handler
 * is done the resource is reloaded, which brings the list and the title up to date together.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, resource } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { toque } from '../../../public/lib/zumel/toque';
import { FalhaComponent } from '../../../public/lista/falha.component';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { ItemDaLista } from '../../repositories/repositorio-itens';
import { PedidoUtil } from '../../util/pedido.util';
import { RentabilidadeUtil } from '../../util/rentabilidade.util';

const PERCENTUAL = new Intl.NumberFormat('pt-BR', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** The order's items by their margin, each open to a new negotiation. */
@Component({
  selector: 'app-rentabilidade-modal',
  templateUrl: './rentabilidade-modal.component.html',
  styleUrl: './rentabilidade-modal.component.css',
  imports: [CabecalhoComponent, CurrencyPipe, DecimalPipe, FalhaComponent, IonContent],
})
export class RentabilidadeModalComponent {
  private readonly pedidoUtil = inject(PedidoUtil);
  private readonly rentabilidadeUtil = inject(RentabilidadeUtil);
  private readonly flags = inject(ValidaFlagsUtil);

  /** Opens a line of the order for editing. */
  readonly touchAbrirItem = input.required<(produto: ItemDaLista, pedido: PedidoTempModel) => Promise<unknown>>();

  protected readonly carga = resource({
    loader: async () => {
      // Both figures arrive as one value, so the title and the list come from the same load; if
      // one of them fails, the whole resource fails.
      const [produtos, doPedido] = await Promise.all([
        this.rentabilidadeUtil.getItensRentabilidade7(),
        this.rentabilidadeUtil.rentabilidadeDoPedido(),
      ]);
      return { produtos, doPedido };
    },
  });
  protected readonly titulo = computed(() => {
    // hasValue comes first because value() throws once the load has failed. Until there is a
    // value, 0 leads to the plain title.
    const doPedido = this.carga.hasValue() ? this.carga.value().doPedido : 0;
    if (!this.pedidoUtil.exibeValorRentabilidade() || !doPedido) return 'MARGEM';
    // The title shows the distance from the configured percentage, not the margin itself: 12.5
    // against 3 reads "MARGEM: 9,50%", and a margin below that percentage gives a negative number.
    return `MARGEM: ${PERCENTUAL.format(doPedido - this.flags.percentualRentabilidadeSete)}%`;
  });

  protected readonly touchAbrirItemRentabilidade = toque('abrir o item!', async (produtoId: number) => {
    const pedido = this.pedidoUtil.pedidoTemp();
    // The tap brings a product id, but the handler needs the full line of the order, so it is
    // looked up in PedidoUtil. If the line or the order is gone, nothing happens.
    const produto = this.pedidoUtil.produtosInseridosPedido().find(({ id }) => id === produtoId);
    if (!produto || !pedido) return;
    await this.touchAbrirItem()(produto, pedido);
    // Runs after the handler's promise has resolved; if it rejects, the figures stay as they were.
    this.carga.reload();
  });
}
