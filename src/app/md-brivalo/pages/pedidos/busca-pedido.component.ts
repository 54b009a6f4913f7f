/*
 * Offers the filter window of the order list: a section for the status and one for the sort order.
 * The current choices come in through `escolhas` and go on to the shared filter component together
 * with the sections.
 */
import { Component, inject, input } from '@angular/core';
import { Janela } from '../../../public/lib/zumel/janela.service';
import { FiltroComponent } from '../../../public/lista/filtro.component';
import type { Escolhas, SecaoDeFiltro } from '../../../public/lista/secoes.component';
import { EnumStatusPedido } from '../../model/pedido.model';
import { StatusPedidoUtil } from '../../util/status-pedido.util';
import { ORDENS } from './recorta-pedidos';

const { ABERTO, FINALIZADO, ENVIADO } = EnumStatusPedido;

/** Which orders the list shows, and in which order: a choice each, under `status` and `ordem`. */
@Component({
  selector: 'app-busca-pedido',
  template: `<app-filtro titulo="Filtro de pedidos" [secoes]="secoes" [escolhas]="escolhas()" />`,
  styles: 'app-filtro { display: contents; }',
  imports: [FiltroComponent],
})
export class BuscaPedidoComponent {
  private readonly statusPedidoUtil = inject(StatusPedidoUtil);
  readonly janela = inject<Janela<Escolhas>>(Janela);

  readonly escolhas = input<Escolhas>({});

  protected readonly secoes: readonly SecaoDeFiltro[] = [
    {
      chave: 'status',
      titulo: 'Situação',
      opcoes: [ABERTO, FINALIZADO, ENVIADO].map((status) => {
        // The label is also the value, so the list has to compare an order by this same text and
        // not by its status number.
        const texto = this.statusPedidoUtil.atualizarStatusSemCor(status);
        return { valor: texto, texto };
      }),
    },
    { chave: 'ordem', titulo: 'Ordenar por', opcoes: Object.keys(ORDENS).map((texto) => ({ valor: texto, texto })) },
  ];
}
