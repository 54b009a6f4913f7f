import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { Lista } from '../../../public/lista/lista';
import { ItemPedidoRepository, type PedidoDoRelatorio } from '../../repositories/item-pedido.repository';
import type { Agrupamento } from '../../repositories/resumo-de-itens';
import { PedidoLeituraComponent } from './pedido-leitura.component';

/** An order as the server returned it, or one of the device, whose own id is another than the server's. */
interface PedidoSelecionado {
  id: number;
  retornoPedidoId?: number | null;
}

/** An order to read, with what the ERP made of each line. */
@Component({
  selector: 'app-detalhe-pedido-leitura',
  templateUrl: './detalhe-pedido.component.html',
  imports: [CabecalhoComponent, IonContent, PedidoLeituraComponent],
})
export class DetalhePedidoComponent implements OnInit {
  private readonly itemPedidoRepository = inject(ItemPedidoRepository);

  readonly pedidoSelecionado = input.required<PedidoSelecionado>();

  protected readonly pedidoId = computed(() => {
    const pedido = this.pedidoSelecionado();
    return 'retornoPedidoId' in pedido ? (pedido.retornoPedidoId ?? 0) : pedido.id;
  });
  protected readonly pedidoTemp = signal<readonly PedidoDoRelatorio[]>([]);
  protected readonly produtosInseridosPedido = new Lista(async () => {
    this.pedidoTemp.set(await this.itemPedidoRepository.findAllByPedido(this.pedidoId()));
    return this.itemPedidoRepository.findAllRetornoItemPedido(this.pedidoId());
  });
  protected readonly resume = (agrupamento: Agrupamento) =>
    this.itemPedidoRepository.findAllResumoItensPoliticasFornecedor(agrupamento, this.pedidoId());

  ngOnInit(): void {
    void this.produtosInseridosPedido.carrega();
  }
}
