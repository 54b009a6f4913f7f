import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { Component, computed, inject, input, type OnInit, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { addIcons } from 'ionicons';
import { pieChartOutline } from 'ionicons/icons';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { Lista } from '../../../public/lista/lista';
import { ListaComponent } from '../../../public/lista/lista.component';
import { DateUtil } from '../../../public/util/date.util';
import { ItemPedidoRepository, type PedidoDoRelatorio } from '../../repositories/item-pedido.repository';
import { MediasComponent } from '../medias/medias.component';
import { ProdutoListagemComponent } from '../produto-listagem/produto-listagem.component';
import { ResumoDosItens } from '../resumo-dos-itens/resumo-dos-itens';
import { ResumoDosItensComponent } from '../resumo-dos-itens/resumo-dos-itens.component';

addIcons({ pieChartOutline });

/** An order as the server returned it, or one of the device, whose own id is another than the server's. */
interface PedidoSelecionado {
  id: number;
  retornoPedidoId?: number | null;
}

/** An order to read, with what the ERP made of each line. */
@Component({
  selector: 'app-detalhe-pedido-leitura',
  templateUrl: './detalhe-pedido.component.html',
  styleUrl: './detalhe-pedido.component.css',
  imports: [
    CabecalhoComponent,
    CurrencyPipe,
    DecimalPipe,
    FichaComponent,
    IonContent,
    IonIcon,
    ListaComponent,
    MediasComponent,
    ProdutoListagemComponent,
    ResumoDosItensComponent,
  ],
})
export class DetalhePedidoComponent implements OnInit {
  private readonly itemPedidoRepository = inject(ItemPedidoRepository);
  protected readonly dateUtil = inject(DateUtil);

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
  /** Shown once the ERP has answered. */
  protected readonly exibeRetornoStatusItensPedido = computed(() =>
    this.produtosInseridosPedido.linhas().some(({ quantidadeFaturada }) => quantidadeFaturada !== null),
  );
  protected readonly resumo = new ResumoDosItens((agrupamento) =>
    this.itemPedidoRepository.findAllResumoItensPoliticasFornecedor(agrupamento, this.pedidoId()),
  );

  ngOnInit(): void {
    void this.produtosInseridosPedido.carrega();
  }
}
