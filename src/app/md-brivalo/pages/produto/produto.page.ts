/*
 * Searches and lists products, lets the user pick them, and sends them on to a basket, an order or
 * a price window. Inputs, segment and units make up alcance, from which BuscaDeProdutos works; its
 * rows, or the picked ones instead, pass through SelecaoDeProdutos and become produtos. What has
 * gone in comes back through noPedido. State is held in signals, so the title, row height and
 * actions follow without being told. Fields are initialised from top to bottom: a signal handed to
 * a constructor has to be declared above it.
 */
import { CurrencyPipe } from '@angular/common';
import {
  afterNextRender,
  Component,
  computed,
  inject,
  Injector,
  input,
  linkedSignal,
  type OnInit,
  signal,
  viewChild,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonIcon } from '@ionic/angular/ion-icon';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonSelect } from '@ionic/angular/ion-select';
import { IonSelectOption } from '@ionic/angular/ion-select-option';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { addIcons } from 'ionicons';
import {
  barcodeOutline,
  cubeOutline,
  documentTextOutline,
  eyeOffOutline,
  eyeOutline,
  filterOutline,
  giftOutline,
  pricetagsOutline,
  star,
} from 'ionicons/icons';
import { BotaoVozComponent } from '../../../public/aparelho/botao-voz.component';
import { CabecalhoComponent } from '../../../public/lib/zumel/cabecalho.component';
import { html } from '../../../public/lib/zumel/html';
import { Janela, JanelaService } from '../../../public/lib/zumel/janela.service';
import { MessageService } from '../../../public/lib/zumel/message.service';
import { toque } from '../../../public/lib/zumel/toque';
import { FichaComponent } from '../../../public/lista/ficha.component';
import { type Ficha, FichasComponent } from '../../../public/lista/fichas.component';
import { IconeComponent } from '../../../public/lista/icone.component';
import { type AcaoDaLinha, LinhaComponent } from '../../../public/lista/linha.component';
import { ListaComponent } from '../../../public/lista/lista.component';
import { ValidaFlagsUtil } from '../../../public/conta/valida-flags.util';
import { LeitorCodigoBarras } from '../../../public/aparelho/leitor-codigo-barras';
import { mensagemDe } from '../../../public/util/mensagem-de';
import { TocavelDirective } from '../../../public/lista/tocavel.directive';
import { BuscaProdutoComponent } from '../../components/busca-produto/busca-produto.component';
import { KitsDoPedidoComponent } from '../../components/kit/kits-do-pedido.component';
import {
  alturaDaOrigem,
  alturaDoProduto,
  ProdutoListagemComponent,
} from '../../components/produto-listagem/produto-listagem.component';
import { IntegracaoDaConta } from '../../contrato/integracao-da-conta';
import type { EmpresaModel } from '../../model/cliente.model';
import type { PedidoTempModel } from '../../model/pedido.model';
import type { ProdutoListagemDto } from '../../model/produto-listagem.dto';
import { eCodigoDeBarras } from '../../regras/opcoes-da-busca';
import { recusaDaPromocaoFechada } from '../../regras/promocao';
import type { Destino } from '../../repositories/linhas-do-destino';
import { PedidoUtil } from '../../util/pedido.util';
import { ProdutoUtil } from '../../util/produto.util';
import { listaDeProdutos, listaDePromocoes } from '../../documentos/documento-dos-produtos';
import { RelatorioUtil } from '../../documentos/relatorio.util';
import type { CestaOl } from '../pedido/base/itens-cesta';
import { type AlcanceDaBusca, BuscaDeProdutos } from './busca-de-produtos';
import { EscolhaDaPromocaoComponent } from './escolha-da-promocao.component';
import { PrecosDoProdutoComponent } from './precos-do-produto.component';
import { ProdutoNoPedido } from './produto-no-pedido';
import { SelecaoDeProdutos } from './selecao-de-produtos';
import { UnidadesDaBusca } from './unidades-da-busca';
import { ContaPipe } from '../../../public/util/conta.pipe';

// Registers the icons by name, so that ion-icon can draw them without fetching an SVG file.
addIcons({
  barcodeOutline,
  cubeOutline,
  documentTextOutline,
  eyeOffOutline,
  eyeOutline,
  filterOutline,
  giftOutline,
  pricetagsOutline,
  star,
});

type Segmento = 'produtos' | 'promocoes' | 'kits';

/**
 * The labels double as keys: opcoes, SAIDAS, ESTREITAM and touchOpcao know an option by this text.
 * saidas offers these two while they are on, as turning them off widens the search, but Desc and
 * P.A while they are off.
 */
const COM_ESTOQUE = 'Com estoque';
const COMECA_COM = 'Começa com';

/** What a search that has found nothing can still do, by the option that a tap changes. */
const SAIDAS: Record<string, string> = {
  [COM_ESTOQUE]: 'Mostrar também sem estoque',
  [COMECA_COM]: 'Procurar em qualquer parte do nome',
  Desc: 'Procurar no nome',
  'P.A': 'Procurar no princípio ativo',
};

/** They leave products out while they are on; the others add some. */
const ESTREITAM = [COM_ESTOQUE, COMECA_COM];

/** More rows than a seller looks through: he narrows the search first. */
const MAXIMO_DA_SELECAO = 200;
/**
 * Printing may take more rows than picking. The limit goes to the search, and pedeFiltro names it
 * to the user.
 */
const MAXIMO_DO_PDF = 2000;

/**
 * The product search: a window of the order wizards, through which products go into the order, or a page of the menu,
 * where prices and stock can be looked up.
 */
@Component({
  selector: 'app-produto',
  templateUrl: './produto.page.html',
  styleUrl: './produto.page.css',
  imports: [
    BotaoVozComponent,
    CabecalhoComponent,
    ContaPipe,
    CurrencyPipe,
    EscolhaDaPromocaoComponent,
    FichaComponent,
    FichasComponent,
    IconeComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    IonIcon,
    IonLabel,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonSelect,
    IonSelectOption,
    IonToolbar,
    KitsDoPedidoComponent,
    LinhaComponent,
    ListaComponent,
    ProdutoListagemComponent,
    TocavelDirective,
  ],
})
export class ProdutoPage implements OnInit {
  /**
   * For afterNextRender in tirarFoco, which runs outside an injection context.
   */
  private readonly injector = inject(Injector);
  private readonly integracaoDaConta = inject(IntegracaoDaConta);
  private readonly janelaService = inject(JanelaService);
  private readonly messageService = inject(MessageService);
  private readonly leitor = inject(LeitorCodigoBarras);
  private readonly produtoNoPedido = inject(ProdutoNoPedido);
  private readonly relatorioUtil = inject(RelatorioUtil);
  protected readonly pedidoUtil = inject(PedidoUtil);
  /** Over an order. */
  protected readonly janela = inject(Janela, { optional: true });
  protected readonly validaFlagsUtil = inject(ValidaFlagsUtil);
  protected readonly produtoUtil = inject(ProdutoUtil);

  /** The open order; a page of the menu has none. */
  readonly pedidoTemp = input<PedidoTempModel>();
  /** Products that the order holds, those of the logistics-operator basket included. */
  readonly itensPedidoTemp = input<readonly { id: number }[]>();
  /**
   * Left out, the flag of the account decides; an explicit false wins over that flag.
   */
  readonly exibePrecoListaProduto = input<boolean>();
  readonly exibeListaMultiItensPedido = input<boolean>();
  /** Where the products go from here. */
  readonly destino = input('venda', { transform: (destino?: Destino): Destino => destino ?? 'venda' });
  /** Of the logistics operator, when the products go there. */
  readonly cesta = input<CestaOl>();

  protected readonly segmentValue = signal<Segmento>('produtos');
  /**
   * Gets the input signal and not its value, because inputs are not set yet while the fields are
   * initialised.
   */
  protected readonly unidades = new UnidadesDaBusca(this.pedidoTemp);
  /** Empty for all of them. */
  protected readonly promocoesSelecionadas = signal<readonly number[]>([]);

  /** What was searched for is in the order. */
  private achou = false;
  /** Put into the logistics-operator basket from this list. */
  private readonly naCesta = signal<readonly { id: number }[]>([]);
  /** What is sold can be given as a bonus besides. */
  protected readonly linhas = computed(() => this.cesta()?.porEnviar() ?? this.pedidoUtil.linhas[this.destino()]());
  /**
   * Ids of what counts as already in the order. A plain sale joins three sources: the input, the
   * lines of the open order and what this list has put into the basket. For another destination or
   * an open basket just its own lines count, so a product that is sold can still be taken there.
   */
  private readonly noPedido = computed(() => {
    const itens =
      this.destino() === 'venda' && !this.cesta()
        ? [...(this.itensPedidoTemp() ?? []), ...this.pedidoUtil.produtosInseridosPedido(), ...this.naCesta()]
        : this.linhas();
    // A product that stands in two of the sources counts once.
    return new Set(itens.map(({ id }) => id));
  });
  protected readonly selecao = new SelecaoDeProdutos(this.noPedido);
  /** Shows what is picked instead of the search, until another search begins or nothing is picked any more. */
  protected readonly produtoPreSelecionado = linkedSignal<string | undefined, boolean>({
    // Undefined while nothing is picked, else segment and search text, such as 'produtos
    // dipirona'.
    source: () =>
      this.selecao.multiProdutos().length ? `${this.segmentValue()} ${this.busca.textoDoFiltro()}` : undefined,
    // Picking a second product runs this again with the same source, so the switch keeps its
    // value. Another word or segment changes the source and gives false. The first test is needed
    // because an undefined source would equal the missing one of the first run, where antes has no
    // value to read.
    computation: (busca, antes) => busca !== undefined && busca === antes?.source && antes.value,
  });
  private readonly lista = viewChild(ListaComponent);
  /**
   * Undefined until there are units, and in the kits segment, where KitsDoPedidoComponent has its
   * own list.
   */
  private readonly alcance = computed((): AlcanceDaBusca | undefined => {
    if (!this.unidades.listadas().length || this.segmentValue() === 'kits') return undefined;
    // promocoesIds tells two cases apart: undefined for a search outside the promotions, an empty
    // list for promotions with none singled out. Units 1 and 2 become '1,2' in listaIdsEmpresas.
    return {
      pedidoTemp: this.pedidoTemp(),
      destino: this.destino(),
      naCesta: !!this.cesta(),
      exibePrecoListaProduto: this.exibePrecoListaProduto() ?? this.validaFlagsUtil.exibePrecoListaProduto,
      listaIdsEmpresas: this.unidades.empresasIds().join(),
      promocoesIds: this.segmentValue() === 'promocoes' ? this.promocoesSelecionadas() : undefined,
    };
  });
  /**
   * The list is looked up at the time of the call, since viewChild has no result until the view is
   * rendered.
   */
  protected readonly busca = new BuscaDeProdutos(this.alcance, () => this.lista()?.aoTopo());
  /**
   * The search rows and the picked ones both pass through marca, so switching the view changes
   * which rows appear, not how they are marked.
   */
  protected readonly produtos = computed(() =>
    this.selecao.marca(this.produtoPreSelecionado() ? this.selecao.multiProdutos() : this.busca.linhas()),
  );

  /**
   * The first two options live in busca and the rest in produtoUtil; touchOpcao splits them the
   * same way.
   */
  protected readonly opcoes = computed((): Ficha[] => [
    { val: COM_ESTOQUE, isChecked: this.busca.filtro().estoqueZero },
    { val: COMECA_COM, isChecked: this.busca.comecaCom() },
    ...this.produtoUtil.opcoesDeFiltro(),
  ]);

  /** Kits are only sold. */
  protected readonly temKits = computed(() => {
    const { atual } = this.integracaoDaConta;
    // A refusal hides the kits before destination and flags are looked at.
    if (recusaDaPromocaoFechada(this.pedidoTemp(), atual)) return false;
    // An account with kitsPorCondicao needs usaKitVorlan as well; for one without it, the sale is
    // enough.
    return this.destino() === 'venda' && (!atual.kitsPorCondicao || this.validaFlagsUtil.usaKitVorlan);
  });
  /**
   * This and the next one give titulo its counts. They are undefined while their component is not
   * rendered, which titulo counts as 0.
   */
  private readonly listaDeKits = viewChild(KitsDoPedidoComponent);
  private readonly promocoes = viewChild(EscolhaDaPromocaoComponent);
  /** Locked by an order. */
  protected readonly exibeUnidade = computed(() =>
    this.pedidoTemp()
      ? this.segmentValue() === 'kits' && this.unidades.listadas().length === 1
      : this.unidades.oferecidas().length > 1,
  );

  /** The options are those of the last time: whoever has forgotten them believes that the product is not sold. */
  protected readonly saidas = computed(() =>
    this.busca.textoDoFiltro().trim()
      ? this.opcoes().filter(({ val, isChecked }) => val in SAIDAS && isChecked === ESTREITAM.includes(val))
      : [],
  );

  protected readonly titulo = computed(() => {
    if (this.segmentValue() === 'kits') return existem(this.listaDeKits()?.kits().length ?? 0, 'kit', 'kits');
    if (this.segmentValue() === 'promocoes') {
      return existem(this.promocoes()?.promocoesDisponiveis().length ?? 0, 'promoção', 'promoções');
    }
    const { lista, estreitada } = this.busca;
    // The total of produtoUtil fits just the unrestricted list. With a narrowed search, the picked
    // products, a basket or superOferta it is replaced by 0, which makes the title count the rows
    // at hand.
    const todos =
      this.destino() !== 'superOferta' && !this.cesta() && !estreitada() && !this.produtoPreSelecionado()
        ? this.produtoUtil.qutProdutos()
        : 0;
    // The picked products are complete, so they get no plus sign.
    const temMais = lista.temMais() && !this.produtoPreSelecionado();
    // A total of 1234 gives 'Existem 1.234 produtos'. Without a total, 50 rows with more to load
    // give 'Existem 50+ produtos'.
    return existem(todos || this.produtos().length, 'produto', 'produtos', !todos && temMais);
  });
  protected readonly SAIDAS = SAIDAS;
  /** Some accounts want more rows on the screen. */
  protected readonly alturaBaixa = computed(
    () => this.integracaoDaConta.atual.alturaDoProduto ?? (this.validaFlagsUtil.ocultaEstoqueGeral ? 74 : undefined),
  );
  /**
   * The best-price filter counts just over an order; the other three cases are enough by
   * themselves.
   */
  protected readonly comOrigem = computed(
    () =>
      this.segmentValue() === 'promocoes' ||
      this.destino() === 'superOferta' ||
      !!this.cesta() ||
      (!!this.pedidoTemp() && this.busca.filtro().exibeMelhorPreco),
  );
  /**
   * The height set for the account wins, then 74 where the general stock is hidden, then that of
   * the component. A low row with its origin is thus 74 plus alturaDaOrigem().
   */
  protected readonly alturaDaLinha = computed(
    () => (this.alturaBaixa() ?? alturaDoProduto()) + (this.comOrigem() ? alturaDaOrigem() : 0),
  );
  /** A sub-order of its own takes one product after the other, from the whole list. */
  protected readonly soProdutos = computed(() => !!this.cesta() || ['troca', 'superOferta'].includes(this.destino()));
  /**
   * Picking several needs an open order, a caller that asks for it and an account that allows it;
   * soProdutos overrules them.
   */
  protected readonly selecionaVarios = computed(
    () =>
      !this.soProdutos() &&
      !!this.pedidoTemp() &&
      !!this.exibeListaMultiItensPedido() &&
      this.integracaoDaConta.atual.variosItens,
  );

  /**
   * The action leads into the order, so it is left out where there is none. A basket has its own
   * way in, through touchAbrirPolitica.
   */
  private readonly regulador = computed((): AcaoDaLinha<ProdutoListagemDto>[] =>
    this.pedidoTemp() && !this.cesta()
      ? [{ texto: 'Est. regulador', faz: (produto) => this.touchAbreEstoqueRegulador(produto) }]
      : [],
  );
  /** Of the rows with an active ingredient, and of the others. */
  protected readonly acoes = computed(() => ({
    comSimilares: [
      { texto: 'Similares', faz: (produto: ProdutoListagemDto) => this.busca.touchBuscaProdutosSimilares(produto) },
      ...this.regulador(),
    ],
    outras: this.regulador(),
  }));

  /**
   * The inputs are set by now, and the first count depends on them.
   */
  ngOnInit(): Promise<void> {
    this.produtoUtil.filtrosDisponiveis();
    return this.abre();
  }

  private readonly abre = toque('abrir a lista de produtos!', async () => {
    // The units come first, because the count takes their ids.
    await this.unidades.carregarUnidades();
    await this.contaProdutos();
  });

  /**
   * Promotions picked under the previous unit are cleared, or they would go on limiting the search
   * under the new one. The unit is set before the count, which reads the ids.
   */
  protected async mudaUnidade(unidade: EmpresaModel): Promise<void> {
    this.unidades.selecionada.set(unidade);
    this.promocoesSelecionadas.set([]);
    await this.contaProdutos();
  }

  /**
   * Takes the same ids as alcance, so that the total and the search cover the same units.
   */
  private contaProdutos(): Promise<void> {
    return this.produtoUtil.countQutProdutosExistentes(
      this.pedidoTemp(),
      this.destino() === 'bonificacao',
      this.unidades.empresasIds().join(),
    );
  }

  /**
   * The segment is set first, so that the restarted search meets an alcance that already belongs
   * to it.
   */
  protected touchSegmentChanged(segmento: unknown): void {
    this.segmentValue.set(segmento as Segmento);
    this.busca.recomeca();
  }

  protected touchGetProdutosLancamentos(): void {
    this.busca.produtoLancamento.update((ligado) => !ligado);
  }

  /**
   * A label other than the two constants goes on to produtoUtil, so a further option from there
   * needs no branch here.
   */
  protected touchOpcao(val: string): void {
    if (val === COM_ESTOQUE) this.busca.touchSelecionaFiltroComEstoque();
    else if (val === COMECA_COM) this.busca.comecaCom.update((comeca) => !comeca);
    else this.produtoUtil.checkIfFiltroSelecionado(val);
  }

  /** After a product has gone into the order, the next word takes the place of the one that found it. */
  protected touchBuscar({ target }: Event): void {
    // touchDetalharProduto sets achou once a negotiation has an outcome. It is cleared on the
    // first tap, so the next one leaves the cursor where it was placed, for correcting a word.
    if (!this.achou) return;
    this.achou = false;
    // Once the tap has placed its cursor.
    setTimeout(() => (target as HTMLElement).querySelector('input')?.select());
  }

  /** On to the first product found, which the next Enter opens. */
  protected async tirarFoco({ target }: Event): Promise<void> {
    const campo = target as HTMLElement;
    campo.blur();
    // Until this settles, the rows on the screen may still be those of the previous search.
    await this.busca.procurando;
    // Looks from the page around the field, as the document may hold other pages with rows of
    // their own. Without a result nothing takes the focus.
    const foca = () =>
      campo.closest('.pagina')?.querySelector<HTMLElement>('produto-listagem')?.focus({ preventScroll: true });
    // The rows found are drawn in the next render; focusing earlier could hit an old row or none.
    afterNextRender(foca, { injector: this.injector });
  }

  /** Codes that a scanner types go through the search field and are found the same way. */
  protected readonly touchAbrirLeitorCodigoBarras = async () => {
    // No code ends quietly, while a reader that fails leads to the alert with its message.
    try {
      const codigo = await this.leitor.buscandoCodigo();
      if (!codigo) return;
      // A code that passes goes to the search like typed text; another one leaves the search as it
      // was.
      if (eCodigoDeBarras(codigo.text)) this.busca.filtrarItens(codigo.text);
      else await this.messageService.usaToast('Código de barras incompleto ou padrão divergente!');
    } catch (erro) {
      await this.messageService.alertaComOk(
        'atencao',
        html`<b>O código de barras não foi lido.</b><br /><br />${mensagemDe(erro)}`,
      );
    }
  };

  protected readonly filtroPopoverItens = toque('abrir o filtro!', async () => {
    // A window closed without a result leaves the filter alone, and so does a result without
    // 'filtros'.
    const filtro = await this.janelaService.abreJanela(BuscaProdutoComponent, { comCliente: !!this.pedidoTemp() });
    if (filtro && 'filtros' in filtro) this.busca.filtro.set(filtro);
  });

  protected readonly touchGerarRelatorioDeProdutos = toque('gerar o PDF dos produtos!', async () => {
    // No list means that more than the limit were found, and an empty list that nothing was. The
    // first asks for a narrower search, the second has its own message.
    const produtos = await this.busca.todos(MAXIMO_DO_PDF);
    if (!produtos) return this.pedeFiltro(MAXIMO_DO_PDF);
    if (!produtos.length) {
      return this.messageService.alertaComOk('atencao', html`<b>Não existem dados para gerar o PDF!</b>`);
    }
    // Promotions have a layout and a title of their own.
    if (this.segmentValue() === 'promocoes') return this.getRelatorioProdutosPromocionais(produtos);
    const forma = listaDeProdutos(this.validaFlagsUtil, this.unidades.nomes());
    await this.relatorioUtil.montarRelatorioPdf(produtos, 'Relatório Produtos', 0, '', '', undefined, forma);
  });

  private getRelatorioProdutosPromocionais(produtos: readonly ProdutoListagemDto[]): Promise<void> {
    const forma = listaDePromocoes(this.validaFlagsUtil, this.unidades.nomes());
    return this.relatorioUtil.montarRelatorioPdf(produtos, 'Produtos em promoção', 0, '', '', undefined, forma);
  }

  protected readonly selecionarTodosProdutos = toque('selecionar os produtos!', async () => {
    // Asks the search for the products instead of taking the rows on the screen; above 200 nothing
    // is picked and the user is asked to filter.
    const produtos = await this.busca.todos(MAXIMO_DA_SELECAO);
    if (produtos) this.selecao.alternaTodos(produtos);
    else await this.pedeFiltro(MAXIMO_DA_SELECAO);
  });

  /**
   * The limit is written in the Brazilian way: 2000 becomes '2.000'.
   */
  private pedeFiltro(maximo: number): Promise<void> {
    const texto = html`São mais de ${maximo.toLocaleString('pt-BR')} produtos. Procure ou filtre antes.`;
    return this.messageService.alertaComOk('atencao', texto);
  }

  protected readonly touchDetalharProduto = toque('abrir o produto!', async (produto: ProdutoListagemDto) => {
    // The order of the cases counts: a basket takes the tap even over an open order, and the price
    // window is left for the page that has neither.
    const cesta = this.cesta();
    if (cesta) return cesta.touchAbrirPolitica(produto);
    if (this.pedidoTemp()) {
      const desfecho = await this.produtoNoPedido.negocia(produto, this.destino());
      // A negotiation given up later does not undo this: what was found before is in the order all
      // the same, until touchBuscar clears it.
      this.achou ||= desfecho !== undefined;
      // A new array, because pushing into the old one would not notify the signal; noPedido then
      // counts the product as taken.
      if (desfecho === 'cesta') this.naCesta.update((produtos) => [...produtos, produto]);
      return;
    }
    // Without an order, the prices are those of the selected unit.
    const empresaId = this.unidades.selecionada()?.id;
    await this.janelaService.mostraJanela(PrecosDoProdutoComponent, { produto, empresaId });
  });

  /**
   * This way gives no outcome back, so achou stays as it was.
   */
  protected readonly touchAbreEstoqueRegulador = toque('abrir o estoque regulador!', (produto: ProdutoListagemDto) =>
    this.produtoNoPedido.peloEstoqueRegulador(produto, this.destino()),
  );

  /**
   * negociaVarios gives no outcome either, so tiraInseridos is called however the window ended;
   * the selection holds noPedido and can tell from it what went in.
   */
  protected readonly touchDetalharMultiItensTelevendas = toque('inserir os produtos!', async () => {
    await this.produtoNoPedido.negociaVarios(this.selecao.multiProdutos(), this.destino());
    this.selecao.tiraInseridos();
  });

  /**
   * The switch outlasts further picks and goes back by itself once nothing is picked, through its
   * linkedSignal.
   */
  protected getProdutosPreSelecionados(): void {
    this.produtoPreSelecionado.update((exibe) => !exibe);
  }
}

/**
 * None gives the bare plural with a capital, such as 'Kits' for 0, and 1 gives the singular
 * without a plus sign, even if more could be loaded.
 */
function existem(quantos: number, um: string, varios: string, temMais = false): string {
  if (!quantos) return varios[0].toUpperCase() + varios.slice(1);
  if (quantos === 1) return `Existe 1 ${um}`;
  return `Existem ${quantos.toLocaleString('pt-BR')}${temMais ? '+' : ''} ${varios}`;
}
