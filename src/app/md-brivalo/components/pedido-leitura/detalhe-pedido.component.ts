/*
 * Loads an order for reading, from the server's rows if there are any lines, else from the
 * device's own. Loading the lines drives the rest: it works out the server's numbers, picks the
 * source and fills the header, and the summary later reads those same signals. So the lines have
 * to be loaded before the summary. The protected `busca` methods and the two labels are the points
 * where a subclass puts in another kind of document.
 */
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
import { paramIn } from '../../../public/providers/banco/condicao';
import { DateUtil } from '../../../public/util/date.util';
import { ItemPedidoRepository, type PedidoDoRelatorio } from '../../repositories/item-pedido.repository';
import { ItemPedidoTempRepository } from '../../repositories/item-pedido-temp.repository';
import { PedidoTempRepository } from '../../repositories/pedido-temp.repository';
import { RetornosDosPedidos } from '../../repositories/retornos-dos-pedidos';
import { type Medias, MediasComponent } from '../medias/medias.component';
import {
  alturaDosItens,
  type ProdutoDaLinha,
  ProdutoListagemComponent,
} from '../produto-listagem/produto-listagem.component';
import type { Agrupamento, ResumoItens } from '../../repositories/resumo-de-itens';
import { ResumoDoPedido } from '../resumo-dos-itens/resumo-do-pedido';
import { ResumoDosItens } from '../resumo-dos-itens/resumo-dos-itens';
import { ResumoDosItensComponent } from '../resumo-dos-itens/resumo-dos-itens.component';

addIcons({ pieChartOutline });

/** An order as the server returned it, or one of the device, whose own id is another than the server's. */
interface PedidoSelecionado {
  id: number;
  /**
   * The key itself marks an order of the device, even when its value is null or 0. Leave it out
   * for an order of the server.
   */
  retornoPedidoId?: number | null;
}

export type CabecalhoDoPedido = Medias &
  Pick<PedidoDoRelatorio, 'id' | 'dataPedido' | 'pesoBruto' | 'valor' | 'obsNota'> & {
    /** A quotation names him. */
    cliente?: string;
  };

type LinhaDoDetalhe = Omit<ProdutoDaLinha, 'principioAtivo'>;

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
  private readonly itemPedidoTempRepository = inject(ItemPedidoTempRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly retornosDosPedidos = inject(RetornosDosPedidos);
  private readonly resumoDoPedido = inject(ResumoDoPedido);
  protected readonly dateUtil = inject(DateUtil);

  readonly pedidoSelecionado = input.required<PedidoSelecionado>();

  /**
   * Typed as `string` on purpose: a readonly field would otherwise take the literal as its type,
   * and a subclass couldn't override it with another text.
   */
  protected readonly titulo: string = 'Detalhe do Pedido #';
  protected readonly observacao: string = 'Obs. Nota:';
  /**
   * The server's number, or 0 while there is none. `{ id: 7, retornoPedidoId: 900 }` gives 900, `{
   * id: 7, retornoPedidoId: null }` gives 0, and `{ id: 900 }` gives 900.
   */
  protected readonly pedidoId = computed(() => {
    const pedido = this.pedidoSelecionado();
    return 'retornoPedidoId' in pedido ? (pedido.retornoPedidoId ?? 0) : pedido.id;
  });
  /** Of the server: an order of the device may have become several there. */
  private readonly numeros = signal<readonly number[]>([]);
  /**
   * A list, because several server numbers bring several headers. It is empty when no order was
   * found.
   */
  protected readonly pedidoTemp = signal<readonly CabecalhoDoPedido[]>([]);
  /** A sent order comes back with the next download. Until then the device's own is all there is. */
  private readonly soNoAparelho = signal(false);
  /**
   * Returns the lines and, on the way, sets the signals that header and summary depend on. Each
   * reload decides the source anew, so an order moves from the device's rows to the server's once
   * these have been downloaded.
   */
  readonly produtosInseridosPedido = new Lista(async (): Promise<readonly LinhaDoDetalhe[]> => {
    const pedido = this.pedidoSelecionado();
    const doAparelho = 'retornoPedidoId' in pedido;
    const partes = doAparelho ? await this.retornosDosPedidos.noServidor(pedido.id) : [];
    // With no parts on record the order's single number is used, so there is at least one number
    // to ask for, even if it is 0.
    const numeros = partes.length ? partes.map(({ retornoPedidoId }) => retornoPedidoId) : [this.pedidoId()];
    this.numeros.set(numeros);
    // `Promise.all` keeps the order of the numbers, whichever query ends first: the lines of 900
    // stand before those of 901.
    const itens = (await Promise.all(numeros.map((numero) => this.buscaItens(numero)))).flat();
    // The device's copy is used only if none of the numbers brought a line. If 900 has lines and
    // 901 has none yet, the screen shows those of 900 alone.
    this.soNoAparelho.set(!itens.length && doAparelho);
    // The header comes from the same source as the lines, so that its total and the lines belong
    // together.
    this.pedidoTemp.set(
      this.soNoAparelho()
        ? await this.doAparelho(pedido.id)
        : (await Promise.all(numeros.map((numero) => this.buscaPedido(numero)))).flat(),
    );
    return this.soNoAparelho() ? this.itemPedidoTempRepository.findAllItemPedidoTemp(pedido.id) : itens;
  });
  /** Shown once the ERP has answered. */
  protected readonly exibeRetornoStatusItensPedido = computed(() =>
    this.produtosInseridosPedido
      .linhas()
      .some((item) => 'quantidadeFaturada' in item && (item.quantidadeFaturada ?? null) !== null),
  );
  private readonly alturaDoItem = alturaDosItens();
  protected readonly altura = computed(() => {
    const atendimento = this.exibeRetornoStatusItensPedido() ? 28 : 0;
    return (item: LinhaDoDetalhe) => this.alturaDoItem(item) + atendimento + (item.observacao ? 20 : 0);
  });
  /**
   * The signals are read at the moment of each query, not when the field is made, so a summary
   * follows the latest load of the lines.
   */
  readonly resumo = new ResumoDosItens((agrupamento) =>
    this.soNoAparelho()
      ? this.resumoDoPedido.le(this.pedidoSelecionado().id, agrupamento)
      : this.buscaResumo(agrupamento, this.numeros()),
  );

  ngOnInit(): void {
    void this.produtosInseridosPedido.carrega();
  }

  private async doAparelho(pedidoTempId: number): Promise<readonly CabecalhoDoPedido[]> {
    const pedido = await this.pedidoTempRepository.findOne(pedidoTempId);
    if (!pedido) return [];
    const { id, dataPedido, valorTotal: valor, observacaoPedido: obsNota } = pedido;
    // The device's row is given the shape of a server header. The weight is a fixed 0, not a
    // measured one, and `id` is the device's, the number to show while the server's is missing.
    return [{ id, dataPedido, valor, obsNota, pesoBruto: 0 }];
  }

  protected buscaPedido(pedidoId: number): Promise<readonly CabecalhoDoPedido[]> {
    return this.itemPedidoRepository.findAllByPedido(pedidoId);
  }

  protected buscaItens(pedidoId: number): Promise<readonly LinhaDoDetalhe[]> {
    return this.itemPedidoRepository.findAllRetornoItemPedido(pedidoId);
  }

  protected buscaResumo(agrupamento: Agrupamento, numeros: readonly number[]): Promise<readonly ResumoItens[]> {
    // All the numbers go into one query, so an order that became several on the server is summed
    // up as one.
    return this.itemPedidoRepository.findAllResumoItensPoliticasFornecedor(agrupamento, paramIn(numeros));
  }
}
