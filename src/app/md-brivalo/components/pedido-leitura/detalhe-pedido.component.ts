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
import {
  ItemPedidoRepository,
  type ItemRetornado,
  type PedidoDoRelatorio,
} from '../../repositories/item-pedido.repository';
import { type Medias, MediasComponent } from '../medias/medias.component';
import { ProdutoListagemComponent } from '../produto-listagem/produto-listagem.component';
import type { Agrupamento, ResumoItens } from '../../repositories/resumo-de-itens';
import { ResumoDosItens } from '../resumo-dos-itens/resumo-dos-itens';
import { ResumoDosItensComponent } from '../resumo-dos-itens/resumo-dos-itens.component';

addIcons({ pieChartOutline });

/** An order as the server returned it, or one of the device, whose own id is another than the server's. */
interface PedidoSelecionado {
  id: number;
  retornoPedidoId?: number | null;
}

export type CabecalhoDoPedido = Medias &
  Pick<PedidoDoRelatorio, 'id' | 'dataPedido' | 'pesoBruto' | 'valor' | 'obsNota'>;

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

  protected readonly titulo: string = 'Detalhe do Pedido #';
  protected readonly observacao: string = 'Obs. Nota:';
  protected readonly pedidoId = computed(() => {
    const pedido = this.pedidoSelecionado();
    return 'retornoPedidoId' in pedido ? (pedido.retornoPedidoId ?? 0) : pedido.id;
  });
  protected readonly pedidoTemp = signal<readonly CabecalhoDoPedido[]>([]);
  protected readonly produtosInseridosPedido = new Lista(async () => {
    this.pedidoTemp.set(await this.buscaPedido(this.pedidoId()));
    return this.buscaItens(this.pedidoId());
  });
  /** Shown once the ERP has answered. */
  protected readonly exibeRetornoStatusItensPedido = computed(() =>
    this.produtosInseridosPedido.linhas().some(({ quantidadeFaturada }) => (quantidadeFaturada ?? null) !== null),
  );
  protected readonly resumo = new ResumoDosItens((agrupamento) => this.buscaResumo(agrupamento, this.pedidoId()));

  ngOnInit(): void {
    void this.produtosInseridosPedido.carrega();
  }

  protected buscaPedido(pedidoId: number): Promise<readonly CabecalhoDoPedido[]> {
    return this.itemPedidoRepository.findAllByPedido(pedidoId);
  }

  protected buscaItens(pedidoId: number): Promise<readonly Partial<ItemRetornado>[]> {
    return this.itemPedidoRepository.findAllRetornoItemPedido(pedidoId);
  }

  protected buscaResumo(agrupamento: Agrupamento, pedidoId: number): Promise<readonly ResumoItens[]> {
    return this.itemPedidoRepository.findAllResumoItensPoliticasFornecedor(agrupamento, pedidoId);
  }
}
