/*
 * Holds the client screen together: the record, the orders and the bills are three separate lists,
 * loaded again each time the view is entered. The chosen segment is the source of the filter
 * signals, so changing it clears the search text, the period and the group. The orders are a merge
 * of what the ERP has given back and what was sent from here today. The same class works as a
 * routed page and as a window, and the optional `Janela` tells which.
 */
import {
  Component,
  computed,
  ElementRef,
  inject,
  input,
  linkedSignal,
  numberAttribute,
  signal,
  viewChild,
} from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonButton } from '@ionic/angular/ion-button';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import { addOutline, createOutline, documentTextOutline, searchOutline } from 'ionicons/icons';
import { CargaInicialUtil } from '../../../../public/conta/carga-inicial.util';
import { soAgenda } from '../../../../public/conta/edicao';
import { CabecalhoComponent } from '../../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../../public/lib/zumel/html';
import { Janela } from '../../../../public/lib/zumel/janela.service';
import { MessageErroSuporteUtil } from '../../../../public/lib/zumel/mensagem-erro-suporte.util';
import { MessageService } from '../../../../public/lib/zumel/message.service';
import { toque } from '../../../../public/lib/zumel/toque';
import { CargaComponent } from '../../../../public/lista/carga.component';
import { FichaComponent } from '../../../../public/lista/ficha.component';
import { Lista } from '../../../../public/lista/lista';
import { PeriodoComponent } from '../../../../public/lista/periodo/periodo.component';
import { carimboDoDia } from '../../../../public/util/dia';
import type { Periodo } from '../../../../public/util/periodo';
import { DocumentoDosTitulos } from '../../../documentos/documento-dos-titulos';
import { RelatorioUtil } from '../../../documentos/relatorio.util';
import { EnumStatusPedido } from '../../../model/pedido.model';
import { aPagar } from '../../../regras/a-pagar';
import { ItemPedidoRepository, type PedidoDoRelatorio } from '../../../repositories/item-pedido.repository';
import { PedidoTempRepository } from '../../../repositories/pedido-temp.repository';
import { RetornosDosPedidos, situacaoNoErp } from '../../../repositories/retornos-dos-pedidos';
import { TituloRepository } from '../../../repositories/titulo.repository';
import { AbrePedido } from '../../pedido/abre-pedido';
import { AtualizaCliente } from '../../cadastro/atualiza-cliente';
import { type GrupoDeTitulos, TitulosDoClienteComponent } from '../../titulo/titulos/titulos-do-cliente.component';
import { DadosDoClienteComponent } from './dados-do-cliente.component';
import { LeFicha } from './le-ficha';
import { type PedidoDoCliente, PedidosDoClienteComponent } from './pedidos-do-cliente.component';

addIcons({ addOutline, createOutline, documentTextOutline, searchOutline });

export type SegmentoDoCliente = 'DADOS' | 'PEDIDOS' | 'TITULOS';

const GRUPOS: Record<GrupoDeTitulos, string> = {
  vencidos: 'Por Títulos Vencidos',
  avencer: 'Por Títulos A Vencer',
};

/** One client: his data, his orders, his bills. A screen of its own, or a window over the order header and the reports. */
@Component({
  selector: 'app-detalhe-cliente',
  templateUrl: './detalhe-cliente.page.html',
  styleUrl: './detalhe-cliente.page.css',
  imports: [
    CabecalhoComponent,
    CargaComponent,
    DadosDoClienteComponent,
    FichaComponent,
    IonButton,
    IonContent,
    IonFooter,
    IonIcon,
    IonLabel,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    PedidosDoClienteComponent,
    PeriodoComponent,
    TitulosDoClienteComponent,
  ],
})
export class DetalheClientePage implements ViewWillEnter {
  /**
   * Worked out once, when the page is built; a later change of the account's general data shows
   * only in a new instance.
   */
  protected readonly comVendas = !soAgenda(inject(CargaInicialUtil).dadosGerais);
  private readonly atualizaCliente = inject(AtualizaCliente);
  private readonly abrePedido = inject(AbrePedido);
  /**
   * Null when no window provides it, as on the routed page; `touchNovoPedido` then has nothing to
   * close.
   */
  protected readonly janela = inject(Janela, { optional: true });
  private readonly leFicha = inject(LeFicha);
  private readonly itemPedidoRepository = inject(ItemPedidoRepository);
  private readonly pedidoTempRepository = inject(PedidoTempRepository);
  private readonly retornosDosPedidos = inject(RetornosDosPedidos);
  private readonly tituloRepository = inject(TituloRepository);
  private readonly relatorioUtil = inject(RelatorioUtil);
  private readonly documentoDosTitulos = inject(DocumentoDosTitulos);
  private readonly messageService = inject(MessageService);
  private readonly erroSuporte = inject(MessageErroSuporteUtil);

  /**
   * The address gives text and the queries want a number: '42' becomes 42, and text that is no
   * number becomes NaN.
   */
  readonly clienteId = input.required({ transform: numberAttribute });
  /** Shown first. */
  readonly segmentValue = input('DADOS', { transform: (valor?: SegmentoDoCliente) => valor ?? 'DADOS' });

  /** Of a window: over an order it only shows. */
  readonly comNovoPedido = input<boolean>();

  /**
   * Starts with the input and can then be set freely; a new value of `segmentValue` replaces the
   * choice made on the screen.
   */
  protected readonly segmento = linkedSignal(() => this.segmentValue());
  /** The filters end with the segment that they were made for. */
  protected readonly textoDoFiltro = linkedSignal({ source: this.segmento, computation: () => '' });
  /**
   * The source serves only as a trigger: its value is ignored, and each change of segment brings
   * back undefined, which stands for no period chosen.
   */
  protected readonly periodo = linkedSignal<SegmentoDoCliente, Periodo | undefined>({
    source: this.segmento,
    computation: () => undefined,
  });
  protected readonly grupo = linkedSignal<SegmentoDoCliente, GrupoDeTitulos | undefined>({
    source: this.segmento,
    computation: () => undefined,
  });
  /**
   * Undefined while no group is chosen; the group 'vencidos' gives 'Por Títulos Vencidos'.
   */
  protected readonly textoDoTitulo = computed(() => {
    const grupo = this.grupo();
    return grupo && GRUPOS[grupo];
  });
  protected readonly searchBarVisible = signal(false);
  /**
   * Read as an element because `setFocus` is called on the native search bar; without `read` the
   * query would give the Angular component.
   */
  private readonly search = viewChild<IonSearchbar, ElementRef<HTMLIonSearchbarElement>>(IonSearchbar, {
    read: ElementRef,
  });
  /**
   * Undefined while the template does not render the bills, so whoever reads it needs a fallback.
   */
  private readonly titulosDoCliente = viewChild(TitulosDoClienteComponent);

  /**
   * The record is wrapped as a list of one, so that it loads and reloads in the same way as the
   * orders and bills.
   */
  protected readonly ficha = new Lista(async () => [await this.leFicha.le(this.clienteId())]);
  /**
   * Takes the client back out of that list of one. It is undefined before the first load, and also
   * for a record that has no client row.
   */
  protected readonly cliente = computed(() => this.ficha.linhas().at(0)?.cliente);
  protected readonly pedidos = new Lista(() => this.buscaPedidos());
  /**
   * The number and the instalment come after the due date, so that bills due on the same day keep
   * a steady order.
   */
  protected readonly titulos = new Lista(() =>
    this.tituloRepository.findAllByOrderingBy(['dataVencimento', 'numeroTitulo', 'tituloParcela'], {
      clienteId: this.clienteId(),
    }),
  );

  /**
   * Ionic keeps a page alive under the next one and calls this at each return, so changes made on
   * another screen show up. The three loads start together and none is awaited, so a slow one does
   * not hold up the others.
   */
  ionViewWillEnter(): void {
    for (const lista of [this.ficha, this.pedidos, this.titulos]) void lista.carrega();
  }

  protected touchExibleSearchBar(): void {
    // Updated first, because the lines below already read the new state.
    this.searchBarVisible.update((visivel) => !visivel);
    // The focus waits 400 ms so that the bar can be rendered, and `?.` covers a bar that is gone
    // by then. Closing the bar clears the filters in the bills segment only.
    if (this.searchBarVisible()) setTimeout(() => void this.search()?.nativeElement.setFocus(), 400);
    else if (this.segmento() === 'TITULOS') this.touchLimparFiltros();
  }

  /** An empty search shows everything again, whatever the period was. */
  protected filtrarItens(texto: string): void {
    if (texto) this.textoDoFiltro.set(texto);
    else this.touchLimparFiltros();
  }

  /**
   * Clears the text and the period but leaves the group, which ends only with the segment.
   */
  protected touchLimparFiltros(): void {
    this.textoDoFiltro.set('');
    this.periodo.set(undefined);
  }

  protected readonly touchNovoPedido = toque(
    'abrir um novo pedido!',
    async (cliente: { id: number; razaoSocial: string }) => {
      // Closed and awaited before the order opens, so that the window does not stay over the new
      // screen.
      await this.janela?.fecha();
      await this.abrePedido.novoPedido(cliente);
    },
  );

  protected readonly touchAtualizarCliente = toque('atualizar o cliente!', async () => {
    const cliente = this.cliente();
    // The update is awaited before the record is read again; the other way round the screen would
    // keep the old data. Orders and bills are not reloaded.
    if (cliente) await this.atualizaCliente.touchAlertaAtualizaCliente(cliente);
    await this.ficha.carrega();
  });

  /** Every bill of the period, whatever the search or the group leaves on the screen. */
  protected readonly touchGerarRelatorioTitulos = toque('gerar o PDF dos títulos!', async () => {
    // Asked of the child component, which holds the bills of the period, while `this.titulos` has
    // those of all dates. With no child rendered the list is empty, and the alert appears instead
    // of a PDF.
    const titulos = this.titulosDoCliente()?.titulos() ?? [];
    if (!titulos.length) {
      return this.messageService.alertaComOk('atencao', html`<b>Não existem dados para gerar o PDF!</b>`);
    }
    const { inicio = '', fim = '' } = this.periodo() ?? {};
    const forma = this.documentoDosTitulos;
    await this.relatorioUtil.montarRelatorioPdf(titulos, 'Títulos', 0, inicio, fim, undefined, forma);
  });

  /** Those that the ERP gives back with the next download only: who misses them sells twice. */
  private async enviadosHoje(doErp: readonly PedidoDoRelatorio[]): Promise<PedidoDoCliente[]> {
    // Asked first, because a query on a table that does not exist would fail and take the whole
    // list of orders with it.
    if (!(await this.pedidoTempRepository.tableExists())) return [];
    const enviados = await this.pedidoTempRepository.findAllPedidosEnviadosHoje(String(this.clienteId()));
    // The returned parts are read only when there is a sent order to match them with, which spares
    // a query.
    const partes = enviados.length ? await this.retornosDosPedidos.partesRetornadas() : [];
    // Each seller's device counts its orders from 1.
    const oMesmo = (enviado: (typeof enviados)[number]) => (pedido: PedidoDoRelatorio) =>
      pedido.pedidoTempId === enviado.id &&
      pedido.vendedorId === enviado.vendedorId &&
      carimboDoDia(pedido.dataPedido) === carimboDoDia(enviado.dataPedido);
    // Orders that the ERP already gave back are dropped, so none is listed twice. Number, seller
    // and day must all agree: order 7 of seller 3 does not hide order 7 of seller 5, nor an order
    // 7 that seller 3 sent on another day. What remains gets the fixed status ENVIADO and a
    // situation made from its own parts alone.
    return enviados
      .filter((enviado) => !doErp.some(oMesmo(enviado)))
      .map((pedido) => ({
        id: pedido.id,
        retornoPedidoId: pedido.retornoPedidoId,
        dataPedido: pedido.dataPedido,
        valor: aPagar(pedido),
        statusPedido: EnumStatusPedido.ENVIADO,
        descricaoStatus: situacaoNoErp({ retornos: partes.filter(({ pedidoTempId }) => pedidoTempId === pedido.id) }),
      }));
  }

  /** Of all days, with the averages that the order's detail shows. */
  private async buscaPedidos(): Promise<PedidoDoCliente[]> {
    try {
      // Must be read before `enviadosHoje`, which compares the sent orders with this result. In
      // the merged list the orders sent today then stand first.
      const doErp = await this.itemPedidoRepository.findAllByRelatorioVendaPedidoCliente('', '9999', this.clienteId());
      return [...(await this.enviadosHoje(doErp)), ...doErp];
    } catch (erro) {
      // Not awaited, so the message does not delay the failure of the load.
      void this.erroSuporte.mensagemErroSuporte('Buscar cliente pedidos', erro);
      // Thrown on so that the list learns of the failure; swallowed here, it would leave the load
      // without a result and without a reason.
      throw erro;
    }
  }
}
